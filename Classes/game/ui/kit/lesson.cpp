/*
 * Passes a screen's tutorial events on to the guide, and holds back those of steps already done.
 */
#include "game/ui/kit/lesson.h"

#include "game/ui/tutorial/UI_NewGuide.h"

bool lesson::isDone(const char* step) { return UI_NewGuide::getInstance()->getMGuideFlag(step); }

// Null for a finished step, which makes the callers below do nothing.
static UI_NewGuide* guideFor(const char* step) {
    return lesson::isDone(step) ? nullptr : UI_NewGuide::getInstance();
}

// No check for a finished step is made here; teach gets each one.
void lesson::show(const char* step) { UI_NewGuide::getInstance()->teach(step); }

void lesson::pointAt(View widget, const char* step) {
    if (UI_NewGuide* guide = guideFor(step)) guide->showGuideArrow(widget, step);
}

void lesson::touched(View widget, const char* step) {
    if (UI_NewGuide* guide = guideFor(step)) guide->GuideArrowIsClicked(widget, step);
}

void lesson::done(const char* step) {
    if (UI_NewGuide* guide = guideFor(step)) guide->setMGuideFlag(step);
}
