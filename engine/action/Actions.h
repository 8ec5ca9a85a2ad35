#pragma once

#include "engine/core/Geometry.h"
#include "engine/scene/Action.h"

#include <functional>
#include <vector>

namespace eng {

class Animation;

// Every timed change of a node, for `Node::play`. A null part is left out.
namespace act {

Action* wait(float seconds);
Action* call(std::function<void()> what);
Action* seq(std::vector<Action*> steps);  // one after another
Action* both(std::vector<Action*> parts); // all at once; takes as long as the longest
Action* times(int n, Action* round);
Action* forever(Action* round);
inline Action* after(float seconds, std::function<void()> what) {
    return seq({wait(seconds), call(std::move(what))});
}

Action* fadeIn(float seconds);
Action* fadeOut(float seconds);
Action* fadeTo(float seconds, int opacity);
Action* tintTo(float seconds, Color color);
Action* moveTo(float seconds, Point place);
Action* moveBy(float seconds, Point way);
Action* scaleTo(float seconds, float scale);
Action* scaleTo(float seconds, float x, float y);
Action* rotateTo(float seconds, float degrees); // the shorter way round
Action* rotateBy(float seconds, float degrees);
Action* jumpBy(float seconds, Point way, float height, int jumps);
Action* animate(Animation* animation); // on a sprite
Action* show();
Action* hide();

// The same change in the same time, at another pace.
Action* sineIn(Action* inner);
Action* sineOut(Action* inner);
Action* backIn(Action* inner);
Action* backOut(Action* inner);

} // namespace act
} // namespace eng
