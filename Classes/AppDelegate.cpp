#include "AppDelegate.h"

#include "MainScene.h"
#include "engine/engine.h"
#include "game/net/CMainLoop.h"

AppDelegate::AppDelegate() { eng::logLine("main: the application starts"); }

bool AppDelegate::launched() {
    eng::fonts::add("head", "fonts/head.otf");
    eng::Stage::stats(false);
    eng::Stage::interval(1 / 60.0);
    eng::Stage::run(MainScene::createScene());
    return true;
}

void AppDelegate::toBackground() {
    eng::Stage::halt();
    eng::audio::pauseMusic();
}

void AppDelegate::toForeground() {
    eng::Stage::resume();
    eng::audio::resumeMusic();
}

// The servers are left as in a pause: what is sent last goes out.
void AppDelegate::ended() { hub().pause(); }
