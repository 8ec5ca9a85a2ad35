// What a phone's glass would tell the game, for TestHost. Places go from 0 to 1.
#include <SDL.h>
#include <jni.h>

JNIEXPORT void Java_TestHost_tap(JNIEnv* env, jclass host, jfloat x, jfloat y) {
    SDL_PushEvent(&(SDL_Event){.tfinger = {.type = SDL_FINGERDOWN, .x = x, .y = y}});
    SDL_PushEvent(&(SDL_Event){.tfinger = {.type = SDL_FINGERUP, .x = x, .y = y}});
}

JNIEXPORT void Java_TestHost_closeWindow(JNIEnv* env, jclass host) {
    SDL_PushEvent(&(SDL_Event){.type = SDL_QUIT});
}
