#pragma once

#include "engine/core/Geometry.h"

#include <functional>
#include <string>

namespace eng {

class Node;

// Places are VIEW points: design units from the upper left, y DOWN.
struct Touch {
    int id = 0;
    Point at, before, start;
};
struct TouchInfo {
    Node* target = nullptr; // the layer being called
};

enum { Began = 0, Moved = 1, Ended = 2, Cancelled = 3 };

enum class Key { Enter, Backspace, Delete, Left, Right, Home, End, Escape, Tab };

namespace input {

// The widgets' side. A finger for which `Began` was answered true is theirs to the end: all its later events
// go there and no layer hears of it.
using Router = bool (*)(int event, Touch&);
void route(Router);

// Who is typed at: one at a time, null ends it.
struct Typing {
    std::function<void(const std::string& utf8)> text;
    std::function<void(Key)> key;
};
void typeAt(Typing*);
Typing* typedAt();

// The host's side: what fingers and keys did since the last frame, in order.
void finger(int event, int id, Point view);
void text(const std::string& utf8);
void key(Key);
void deliver();              // once a frame
Point lastPlace(int finger); // also of one not delivered yet
bool isTouched();            // a finger is down

} // namespace input
} // namespace eng
