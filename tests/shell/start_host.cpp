/*
 * Tests the bridge between the game and Java in both directions against a hand-made Java machine.
 * Machine fills the function tables of a JNIEnv and a JavaVM; JNI_OnLoad receives the latter, and
 * the environment is then handed out by GetEnv. Calls coming from Java are made on a second thread
 * and may show in the hub only after eng::runMainCalls. Calls going to Java are written down by
 * Machine as lines of text, which the test compares.
 */
#include "engine/core/mainthread.h"
#include "engine/host/host.h"
#include "game/net/CMainLoop.h"

#include <cstdarg>
#include <gtest/gtest.h>
#include <jni.h>
#include <thread>

extern "C" {
// extern "C" keeps these names unmangled, so they link to the functions that Java finds by the
// same names.
jint JNI_OnLoad(JavaVM*, void*);
void Java_com_vemlo_qv7_TestNativeCode_setToken(JNIEnv*, jclass, jstring);
void Java_com_vemlo_qv7_TestNativeCode_onpause(JNIEnv*, jclass);
void Java_com_vemlo_qv7_TestNativeCode_onresume(JNIEnv*, jclass);
}

namespace {

// As much of a Java machine as the bridge calls on; its objects are texts. The real one of tests/host doesn't
// run under the sanitizers, has all methods, and can't tell on which thread a call takes effect.
struct Machine {
    // Static, because the entries of the JNI tables are plain function pointers and their lambdas
    // can't capture a Machine.
    static inline std::vector<std::string> calls;
    static inline bool thrown = false;

    static _jobject* object(const std::string& text) {
        // Classes, strings and method ids are all made here, so text() can read any of them back
        // with the same cast.
        return reinterpret_cast<_jobject*>(new std::string(text)); // lives as long as the test
    }
    static const std::string& text(jobject o) { return *reinterpret_cast<std::string*>(o); }

    Machine() {
        java.GetObjectClass = [](JNIEnv*, jobject) { return jclass(object("class")); };
        java.FindClass = [](JNIEnv*, const char* name) { return jclass(object(name)); };
        java.NewGlobalRef = [](JNIEnv*, jobject o) { return o; };
        java.PushLocalFrame = [](JNIEnv*, jint) { return jint(0); };
        java.PopLocalFrame = [](JNIEnv*, jobject) { return jobject(nullptr); };
        java.NewStringUTF = [](JNIEnv*, const char* bytes) { return jstring(object(bytes)); };
        java.GetMethodID = [](JNIEnv*, jclass, const char* name, const char*) {
            return jmethodID(object(name));
        };
        // The string itself is returned as its byte array; GetArrayLength and GetByteArrayRegion
        // then read its characters as bytes.
        java.CallObjectMethodV = [](JNIEnv*, jobject o, jmethodID, va_list) { return o; }; // getBytes
        java.GetArrayLength = [](JNIEnv*, jarray a) { return jsize(text(a).size()); };
        java.GetByteArrayRegion = [](JNIEnv*, jbyteArray a, jsize from, jsize count, jbyte* to) {
            text(a).copy(reinterpret_cast<char*>(to), count, from);
        };
        java.ExceptionCheck = [](JNIEnv*) { return jboolean(thrown); };
        java.ExceptionClear = [](JNIEnv*) { thrown = false; };
        java.GetStaticMethodID = [](JNIEnv*, jclass, const char* name, const char* signature) {
            // Behaves as Java does for a missing method: a null id and a pending exception, which
            // the caller has to clear.
            thrown = std::string(name) == "unknown";
            // The signature is kept in the id, as in "addNotify(II)V", because the call itself
            // brings only untyped values.
            return thrown ? nullptr : jmethodID(object(std::string(name) + signature));
        };
        java.CallStaticVoidMethodA = [](JNIEnv*, jclass, jmethodID id, const jvalue* args) {
            std::string call = text(reinterpret_cast<jobject>(id));
            const size_t open = call.find('('), close = call.find(')');
            const std::string kinds = call.substr(open + 1, close - open - 1);
            call.resize(open);
            for (size_t i = 0; i < kinds.size(); ++i, ++args) {
                call += " " + (kinds[i] == 'I' ? std::to_string(args->i) : text(args->l));
                if (kinds[i] == 'L') i = kinds.find(';', i);
            }
            calls.push_back(call);
        };
        env.functions = &java;
        // Gives the same environment to whichever thread asks, and JNI_OK tells the bridge that
        // the thread is already attached.
        invoke.GetEnv = [](JavaVM*, void** out, jint) {
            *out = &one->env;
            return jint(JNI_OK);
        };
        vm.functions = &invoke;
        one = this;
    }

    static inline Machine* one = nullptr;
    // Zeroed, so entries not set in the constructor are null: a bridge that starts using another
    // JNI function needs that function added there.
    JNINativeInterface java{};
    JNIInvokeInterface invoke{};
    JNIEnv env{};
    JavaVM vm{};
};

} // namespace

TEST(JavaHost, CallsReachTheGameOnItsOwnThread) {
    Machine machine;
    ASSERT_EQ(JNI_OnLoad(&machine.vm, nullptr), JNI_VERSION_1_6);
    for (const std::string token : {"first", "Grüße 将军", ""}) {
        const std::string before = hub().hostToken;
        std::thread([&] {
            Java_com_vemlo_qv7_TestNativeCode_setToken(&machine.env, nullptr,
                                                       jstring(Machine::object(token)));
        }).join();
        // The thread has been joined, so the unchanged token shows that the call waits in the
        // queue and isn't merely late.
        EXPECT_EQ(hub().hostToken, before);
        eng::runMainCalls();
        EXPECT_EQ(hub().hostToken, token);
    }
    std::thread([&] { Java_com_vemlo_qv7_TestNativeCode_onpause(&machine.env, nullptr); }).join();
    eng::runMainCalls();
    EXPECT_TRUE(hub().paused);
    std::thread([&] { Java_com_vemlo_qv7_TestNativeCode_onresume(&machine.env, nullptr); }).join();
    eng::runMainCalls();
    EXPECT_FALSE(hub().paused);
}

TEST(JavaHost, DoesWhatTheGameAsks) {
    Machine machine;
    // Each test builds its own Machine, so the bridge has to be given the new one before it calls
    // Java.
    JNI_OnLoad(&machine.vm, nullptr);
    const char* activity = "com/vemlo/qv7/MyNativeActivity";
    EXPECT_TRUE(eng::host::call(activity, "addNotify", "(II)V", {"3", "600"}));
    EXPECT_TRUE(eng::host::call(activity, "pay",
                                "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;)V",
                                {"d60", "7", "0.99", "60 diamonds"}));
    EXPECT_TRUE(eng::host::call(activity, "removeAllNotify", "()V", {}));
    EXPECT_FALSE(eng::host::call(activity, "unknown", "()V", {}));
    // The missing method set this flag, so finding it false shows that the bridge cleared the
    // exception. The failed call also leaves no line in the record below.
    EXPECT_FALSE(Machine::thrown);
    EXPECT_EQ(Machine::calls,
              (std::vector<std::string>{"addNotify 3 600", "pay d60 7 0.99 60 diamonds", "removeAllNotify"}));
}
