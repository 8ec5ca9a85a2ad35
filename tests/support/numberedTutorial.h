#pragma once

#include "engine/core/store.h"
#include "game/ui/tutorial/UI_Guide.h"

inline void leaveNumberedTutorial() {
    if (UI_Guide* guide = UI_Guide::existing()) guide->widgets().remove();
    delete UI_Guide::existing();
    eng::store::setInt("guardid", 0);
}

// Nothing in the game starts the tutorial, so a test does. The step isn't shown yet.
inline UI_Guide& takeUpNumberedTutorial(int step) {
    leaveNumberedTutorial();
    eng::store::setInt("guardid", 1);
    UI_Guide& guide = *UI_Guide::getInstance();
    guide.setguidemodeflag();
    while (guide.getguideid() < step) guide.finishguide();
    return guide;
}
