#pragma once

#include "support/Tour.h"

// How a player follows his wars, by touches.
class IntelPlayer {
public:
    static constexpr const char *Panel = "IntelligenceSystem_Small:", *Menu = "IntelligenceSystem_1:110000/";
    enum Tab { Troops = 300, Reports = 400, Enemy = 500 };

    explicit IntelPlayer(Tour& tour) : tour(tour) {}

    // -- Touches
    void openPanel(); // on its troops
    void openMenu(Tab tab);
    void openRow(int index);
    void openReport(int index); // of the history, the newest first
    void back();                // from a report
    void closeMenu();

    // -- What is to be seen
    static std::string row(int index) { return Menu + ("1/900/#list/" + std::to_string(index)); }
    int rowCount() const;
    void waitForAnswers();

protected:
    Tour& tour;
};
