#pragma once

#include "game/data/kinds.h"

#include <span>

// What opens to a newcomer one after the other: a row a button that comes with a function.
namespace function {
struct Way {
    Function function;
    int button;               // of the HUD; 0: none
    const char *icon, *title; // pictures in the news of it
    int series = 0;           // of the building behind the button
    int level = 0;            // of that building, which opens the function; 0: something else does
    const char* arrow = "";   // the step that points at the button
};
std::span<const Way> all();

void open(Function function); // unless it is: tells the player, and points at the button
} // namespace function
