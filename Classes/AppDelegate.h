#pragma once

#include "engine/host/App.h"

// What the game does when the program starts, leaves the screen and comes back.
class AppDelegate : public eng::App {
public:
    AppDelegate();
    const char* title() const override { return "Iron Meridian"; }
    bool launched() override;
    void toBackground() override;
    void toForeground() override;
    void ended() override;
};
