#pragma once

#include "game/ui/kit/View.h"

// Steps of the tutorial by their names in ui/tutorial/steps.h. One that the player has done does nothing.
namespace lesson {
void show(const char* step); // and what follows it
void pointAt(View widget, const char* step);
// The player touched a widget that may carry the step's arrow.
void touched(View widget, const char* step);
void done(const char* step);
bool isDone(const char* step);
} // namespace lesson
