#pragma once

#include "engine/scene/touch.h"

namespace eng {

class Widget;

// Gives each finger to the topmost widget under it, for as long as it is down. False: no widget there wants
// it.
bool routeTouch(int event, Touch& touch);
// A turn of the mouse wheel scrolls the list under the pointer. False: no widget lies there.
bool routeWheel(Point view, float steps);
// The widget that a finger coming down at this design point would reach.
Widget* widgetAt(Point world);
bool isReachable(const Widget* widget); // by a finger that comes down at its middle
// Presses the reachable widget that its layout gives this name ("81B#return"), as a finger would.
bool pressNamed(const std::string& name);

} // namespace eng
