#include "engine/core/log.h"
#include "engine/core/mainthread.h"
#include "engine/host/host.h"
#include "game/net/CMainLoop.h"
#include "game/ui/UI_Setting.h"
#include "play.h"

#include <jni.h>

#include <cstdlib>
#include <cstring>
#include <string>
#include <vector>

// The bridge to the Java host: what it calls in the game, and what the game calls in it. The host has threads
// of its own; all it asks for happens on the game's.

namespace {

constexpr char Activity[] = "com/vemlo/qv7/MyNativeActivity";

JavaVM* machine = nullptr;
jclass activity = nullptr;

// The calling thread's way into the machine.
JNIEnv* environment() {
    JNIEnv* env = nullptr;
    if (machine->GetEnv(reinterpret_cast<void**>(&env), JNI_VERSION_1_6) == JNI_OK) return env;
    return machine->AttachCurrentThread(&env, nullptr) == JNI_OK ? env : nullptr;
}

bool failed(JNIEnv* env) {
    if (!env->ExceptionCheck()) return false;
    env->ExceptionClear();
    return true;
}

// Numbers go as texts and become numbers again where the signature says so.
std::vector<jvalue> values(JNIEnv* env, const char* signature, const std::vector<std::string>& args) {
    std::vector<jvalue> all;
    const char* kind = signature + 1;
    for (const std::string& arg : args) {
        jvalue value{};
        if (*kind == 'I')
            value.i = atoi(arg.c_str());
        else
            value.l = env->NewStringUTF(arg.c_str());
        if (*kind == 'L') kind = strchr(kind, ';');
        if (*kind != ')') ++kind;
        all.push_back(value);
    }
    return all;
}

bool callActivity(const char*, const char* method, const char* signature,
                  const std::vector<std::string>& args) {
    JNIEnv* env = environment();
    if (!env || env->PushLocalFrame(jint(args.size()) + 4) < 0) return false;
    const jmethodID id = env->GetStaticMethodID(activity, method, signature);
    const bool found = !failed(env) && id;
    if (found) env->CallStaticVoidMethodA(activity, id, values(env, signature, args).data());
    const bool done = found && !failed(env);
    env->PopLocalFrame(nullptr);
    return done;
}

// The UTF-8 bytes of a text; none of null.
std::string bytesOf(JNIEnv* env, jstring text) {
    if (!text) return "";
    const jmethodID getBytes =
        env->GetMethodID(env->GetObjectClass(text), "getBytes", "(Ljava/lang/String;)[B");
    auto* array = static_cast<jbyteArray>(env->CallObjectMethod(text, getBytes, env->NewStringUTF("utf-8")));
    if (failed(env) || !array) return "";
    std::string bytes(env->GetArrayLength(array), '\0');
    env->GetByteArrayRegion(array, 0, jsize(bytes.size()), reinterpret_cast<jbyte*>(bytes.data()));
    return bytes;
}

} // namespace

extern "C" {

JNIEXPORT jint JNI_OnLoad(JavaVM* vm, void*) {
    machine = vm;
    JNIEnv* env = environment();
    const jclass found = env ? env->FindClass(Activity) : nullptr;
    if (!found) return JNI_ERR;
    activity = static_cast<jclass>(env->NewGlobalRef(found));
    eng::host::carry(callActivity);
    return JNI_VERSION_1_6;
}

// Plays the game on the calling thread, with the options of the desktop program.
JNIEXPORT jint Java_com_vemlo_qv7_MyNativeActivity_run(JNIEnv* env, jclass, jobjectArray options) {
    constexpr int ReferencesAText = 4; // its own, and those of `bytesOf`
    std::vector<std::string> texts{"qv7"};
    const jsize count = options ? env->GetArrayLength(options) : 0;
    if (env->PushLocalFrame(count * ReferencesAText) < 0) return 1;
    for (jsize i = 0; i < count; ++i)
        texts.push_back(bytesOf(env, static_cast<jstring>(env->GetObjectArrayElement(options, i))));
    env->PopLocalFrame(nullptr);
    std::vector<char*> words;
    for (std::string& text : texts) words.push_back(text.data());
    return play(int(words.size()), words.data());
}

JNIEXPORT void Java_com_vemlo_qv7_TestNativeCode_setToken(JNIEnv* env, jclass, jstring token) {
    eng::onMain([bytes = bytesOf(env, token)] { hub().hostToken = bytes; });
}

JNIEXPORT void Java_com_vemlo_qv7_TestNativeCode_onpause(JNIEnv*, jclass) {
    eng::onMain([] {
        hub().pause();
        eng::logLine("pause!!!");
    });
}

JNIEXPORT void Java_com_vemlo_qv7_TestNativeCode_onresume(JNIEnv*, jclass) {
    eng::onMain([] {
        hub().resume();
        eng::logLine("resume!!!");
    });
}

JNIEXPORT void Java_com_vemlo_qv7_TestNativeCode_rechargesuccess(JNIEnv*, jclass) {
    eng::onMain([] { UI_Setting::getInstance()->buyProductSuccessCallBackAndroid(); });
}

} // extern "C"
