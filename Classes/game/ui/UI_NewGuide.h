/*
 * Keys the tutorial's steps by name: the flag, the arrow on a widget and the click on it all take
 * the step's string.
 */
#pragma once

#include "game/ui/Single.h"

#include <string>

namespace eng {
class Widget;
}

// The tutorial by named steps.
class UI_NewGuide : public Single<UI_NewGuide> {
public:
    bool getMGuideFlag(const std::string& step) const;
    void showNewGuide(const std::string& step);
    void showGuideArrow(eng::Widget* widget, const std::string& step);
    void GuideArrowIsClicked(eng::Widget* widget, const std::string& step);
    void closemenu();
};
