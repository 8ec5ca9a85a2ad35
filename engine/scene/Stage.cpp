/*
 * Keeps the current scene and the game clock, and runs one frame at a time. `frame` advances the
 * time, delivers input, runs schedules and then actions, and draws the result. While halted it
 * skips all of these, but main thread calls and the freeing of unheld objects go on.
 */
#include "engine/scene/Stage.h"

#include "engine/core/mainthread.h"
#include "engine/gfx/canvas.h"
#include "engine/gfx/fonts.h"
#include "engine/scene/Layer.h"
#include "engine/scene/ticks.h"

#include <algorithm>
#include <cstdio>
#include <vector>

namespace eng {

static struct {
    Scene* scene = nullptr;
    Size design{1920, 1080};
    double interval = 1 / 60., time = 0, step = 0;
    bool stats = false, halted = false, resumed = false, ended = false;
    double pace = 0; // seconds a frame takes, smoothed
} state;
// Never deleted, so it outlasts the destructors of other statics at exit.
static std::vector<std::function<void()>>& beforeEachDraw = *new std::vector<std::function<void()>>;

void Stage::run(Scene* scene) {
    // Holding before dropping keeps the scene alive when it is run again while already current.
    if (scene) scene->hold();
    if (state.scene) state.scene->drop();
    state.scene = scene;
}

Scene* Stage::scene() { return state.scene; }
void Stage::designSize(float w, float h) { state.design = {w, h}; }
Size Stage::designSize() { return state.design; }
Point Stage::visibleOrigin() { return {}; }
void Stage::interval(double seconds) { state.interval = seconds; }
double Stage::interval() { return state.interval; }
double Stage::time() { return state.time; }
void Stage::stats(bool show) { state.stats = show; }
void Stage::halt() { state.halted = true; }
void Stage::resume() { state.resumed = std::exchange(state.halted, false); }
bool Stage::halted() { return state.halted; }
void Stage::end() { state.ended = true; }
bool Stage::ended() { return state.ended; }

int Stage::beforeDraw(std::function<void()> call) {
    beforeEachDraw.push_back(std::move(call));
    return int(beforeEachDraw.size());
}

static void drawStats() {
    // Moves a tenth of the way to the latest step: from 0.020 with a step of 0.010 to 0.019, shown
    // as 53 a second. The floor below avoids dividing by zero.
    state.pace += (state.step - state.pace) * 0.1;
    char text[64];
    snprintf(text, sizeof text, "%.0f a second, %d draw calls", 1 / std::max(state.pace, 1e-3),
             canvas::drawCalls());
    canvas::push({1, 0, 0, 1, 20, 20});
    fonts::draw(fonts::layout(text, "", 28), Color::White);
    canvas::pop();
}

void Stage::frame(double dt, int targetW, int targetH) {
    ticks::nextFrame();
    runMainCalls();
    if (!state.halted) {
        // The time passed may span the whole halt, so one ordinary step stands in for it.
        if (std::exchange(state.resumed, false)) dt = 1 / 60.;
        state.time += dt;
        input::deliver();
        ticks::schedules(dt);
        ticks::actions(dt);
    }
    state.step = dt;
    // A target width of 0 lets the game go on without a picture.
    if (!state.halted && targetW > 0) draw(targetW, targetH); // a handler may have halted it
    Ref::freeUnheld();
}

void Stage::draw(int targetW, int targetH) {
    // These calls run before the canvas begins the frame, so their work is done when the scene is
    // visited.
    for (size_t i = 0; i < beforeEachDraw.size(); ++i) beforeEachDraw[i]();
    canvas::beginFrame(targetW, targetH, state.design);
    if (state.scene) state.scene->visit();
    if (state.stats) drawStats();
    canvas::endFrame();
}

} // namespace eng
