#pragma once

#include "support/Tour.h"

#include <gtest/gtest.h>

// A line of the table of all screens, which stands in tests/screens, a file a subject.
struct ScreenCase {
    const char* layout; // "ui_FAQ_0"
    std::function<void()> open, close;
    std::function<void()> refresh = [] {}; // all that late answers and the clock may call
};

// Calls these operations of the screens that they belong to.
template<class T, class R> T* screenOf(R (T::*)()) { return T::getInstance(); }
template<auto... Operations> void on() { ((screenOf(Operations)->*Operations)(), ...); }

// Until what follows a log-in is over: the quests are judged, and the map has let go of what it doesn't show.
void settle(Tour& tour);
// Ten visits must leave objects, textures and the heap as the first one left them.
void expectNoLeak(Tour& tour, const std::function<void()>& visit);

// Each screen is opened and closed, and must not leak; then it is refreshed and ticked while closed, and must
// stay away; then it is opened before a restart, which must leave nothing of it. `prepare` sets the scene
// once, for the player "Ada".
void checkScreens(const std::vector<ScreenCase>& screens,
                  const std::function<void(Tour&)>& prepare = nullptr);
