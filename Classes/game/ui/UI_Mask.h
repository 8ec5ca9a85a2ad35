#pragma once

#include "game/ui/Single.h"

namespace eng {
class Widget;
}

// Blocks input while a request runs.
class UI_Mask : public Single<UI_Mask> {
public:
    void showbigmask();
    void showsmallmask(int closeType = 0, eng::Widget* area = nullptr);
    void showreconmask();
    void showfightmask();
    void hidemask(int kind);
    void closeanymenu(int type);
    bool isShown() const;

    int failures = 0; // of the reconnect watchdog
};
