#pragma once

#include "engine/core/Geometry.h"

#include <functional>

namespace eng {

class Scene;

// The one picture shown and the frames that bring it forward.
namespace Stage {

void run(Scene*);
Scene* scene();
void designSize(float w, float h); // stretched to the window, both axes on their own
Size designSize();
Point visibleOrigin();
void interval(double secondsPerFrame);
double interval();
double time(); // seconds that the stage has run
void stats(bool show);
void halt(); // schedules, actions and drawing stand still; main-thread calls don't
void resume();
bool halted();
void end(); // of the program
bool ended();
int beforeDraw(std::function<void()> call); // each frame, before the scene is visited

// One frame: queued calls, touches and keys, schedules, actions, `beforeDraw`, the scene, freeing what nobody
// holds. The host calls it.
void frame(double dt, int targetW, int targetH);
void draw(int targetW, int targetH); // the scene as it is

} // namespace Stage
} // namespace eng
