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

} // namespace eng
