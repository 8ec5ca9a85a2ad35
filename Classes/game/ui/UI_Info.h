/*
 * Declares a pop-up opened by kind, or for production.
 */
#pragma once

#include "game/ui/Single.h"

// The information pop-up.
class UI_Info : public Single<UI_Info> {
public:
    void showinfo(int kind);
    void showProduceInfo();
    void closemenu();
};
