/*
 * Declares the queries for the tutorial's progress and the calls that show and finish it.
 */
#pragma once

#include "game/ui/Single.h"

namespace eng {
class Widget;
}

// The numbered main tutorial.
class UI_Guide : public Single<UI_Guide> {
public:
    bool isguiding() const;
    int getguideid() const;
    bool getfailflag() const;
    void showguide(eng::Widget* widget);
    void finishguide();
};
