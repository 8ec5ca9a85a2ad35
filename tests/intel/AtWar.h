/*
 * Gives each test a game that Ada has entered, with a theatre set up in it, and short ways to read
 * labels, count requests and drag. Both are built anew for each test, as gtest makes a fixture for
 * every one.
 */
#pragma once

#include "engine/engine.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/kit/kit.h"
#include "server/world/Game.h"
#include "support/Theatre.h"

#include <gmock/gmock.h>

using server::Troop;

// Ada is in the game, and her neighbour no friend.
class AtWar : public testing::Test {
protected:
    static Tour& entered(Tour& tour) { return tour.enterGame(), tour; }
    static IntelligenceSystem& intelligence() { return *IntelligenceSystem::GetInstance(); }
    static bool hasBadge(int type) { return UI_Remind::getInstance()->isRemindShow(type); }
    static bool isMasked() { return UI_Mask::getInstance()->isShown(); }

    // The labels with these tags, "|" between them.
    std::string texts(const std::string& place, std::initializer_list<int> tags) {
        std::string all;
        for (int tag : tags) all += (all.empty() ? "" : "|") + tour.text(place + "/" + std::to_string(tag));
        return all;
    }
    // How many requests with all these words went out since the last look.
    int requests(std::initializer_list<const char*> words) {
        // A line counts when it holds each of the words, in any order; with no words, each "Raw
        // String" line counts.
        return int(std::ranges::count_if(tour.rig->log(), [&](const std::string& line) {
            const auto holds = [&](const char* word) { return line.find(word) != std::string::npos; };
            return line.starts_with("Raw String") && std::ranges::all_of(words, holds);
        }));
    }
    void drag(eng::Point from, eng::Point to) { // y upwards
        tour.rig->down(0, eng::inView(from));
        // Two moves with game time between them: from (0, 0) to (0, 100) the finger passes (0,
        // 50), so the game sees a path and not one leap.
        for (float share : {0.5f, 1.f}) {
            tour.run(0.05);
            tour.rig->move(0, eng::inView(from + (to - from) * share));
        }
        tour.run(0.05);
        tour.rig->up(0);
        tour.run(0.1);
    }

    const std::string panel = Theatre::Panel, menu = Theatre::Menu;
    Tour tour{{.home = "", .pictures = "", .peopled = false}};
    // Must stay below tour: members are built in this order, and entered brings Ada into the game
    // before Theatre gets the tour.
    Theatre theatre{entered(tour)};
};
