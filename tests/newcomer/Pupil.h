#pragma once

#include "game/ui/HUD.h"
#include "support/Tour.h"

// A player who reads all that he is told and touches what is pointed at.
class Pupil {
public:
    explicit Pupil(Tour& tour) : tour(tour) {}

    void listen(); // until the adviser is silent, rewards are taken and the server has answered
    void hearOneLine();
    // To the start menu, and into the game again, where a report stands when he was away for long.
    void leaveAndReturn();
    double away = 0;                    // seconds, each time
    void tap(const std::string& place); // and listens
    void tap(HUD::Control control);
    // An arrow must be in sight, on this widget or below it, and must go when he touches what it points at.
    void follow(const std::string& place);
    void follow(HUD::Control control);
    void closeFrame() { tap("ui_menu_bg:10000/2"); }
    void wait(double seconds); // the clock jumps

    int arrows() const; // in all the game, seen or not

private:
    void follow(eng::Widget* within, const std::string& name);
    eng::Widget* reach(HUD::Control control);

    Tour& tour;
};
