/*
 * Declares the shared frame that screens ask for by type, the third-level pop-ups over it, and
 * widget effects that last 0.1 seconds unless told otherwise.
 */
#pragma once

#include "game/ui/Single.h"

namespace eng {
class Widget;
}

// The frame behind full screens, and the pop-ups over them.
class UI_Commonbg : public Single<UI_Commonbg> {
public:
    void showmenubg(int type);
    void closemenu(bool animate);
    // An int picks this overload and a bool the other, so closemenu(0) and closemenu(false) are
    // different calls.
    void closemenu(int type);
    void show3rdmenubg(eng::Widget* popup);
    void close3rdmenu();
    void closeAll3rdMenu();
    void ShowWidgetIn(eng::Widget* widget, float seconds = 0.1f);
    void ShowWidgetOut(eng::Widget* widget, float seconds = 0.1f);
    void TouchWidget(eng::Widget* widget, float seconds = 0.1f);
    void TouchWidgetEnd(eng::Widget* widget, float seconds = 0.1f);
    void TouchWidgetBeginAndEnd(eng::Widget* widget, float seconds = 0.1f);
    void TopButtonIn(eng::Widget* widget, float seconds = 0.1f);
};
