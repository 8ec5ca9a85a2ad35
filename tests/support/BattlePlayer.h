#pragma once

#include "engine/engine.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/scene/FightLayer.h"
#include "support/Tour.h"

// What a player does in a battle, by touches.
class BattlePlayer {
public:
    explicit BattlePlayer(Tour& tour) : tour(tour) {}

    static std::string place(const std::string& below) { return "ui_combat_field:100000/" + below; }
    static std::string army(int slot) { return place("90000/" + std::to_string(300 + slot)); }
    static FightLayer& battle() { return *FightSysManager::curFightlayer; }
    static bool isIn(FightLayer::Phase phase) {
        return FightSysManager::curFightlayer && battle().phase == phase;
    }

    // In the server's world: a troop of one commander stands before the other's city. Answers the fight's id.
    struct Siege {
        std::string attacker = "Ada", defender = "Bob";
        server::Counts army, garrison;
        int officers = 0; // a side, with a skill each
    };
    int64_t besiege(const Siege& siege);
    static Siege fullSiege(); // all 33 slots
    void enter(int64_t fight) {
        FightSysManager::StartNormalFight(fight);
        awaitField();
    }
    void awaitTurn() {
        tour.until([] { return isIn(FightLayer::Acting); }, "the server plays the turn", 45);
    }
    void expectTheServersLine(int64_t fight); // counts and places, and what his armies will do

    void awaitField() {
        tour.until([&] { return tour.shows("ui_combat_field") && !tour.shows("ui_loading"); },
                   "the field shows");
    }
    void order(int slot, int command) {
        tour.tap(army(slot));
        tour.tap(battle().panel.commands.buttonOf(command).widget(), "the order");
        tour.tap(place("1500/5"));
    }
    void endTurn() {
        tour.tap(place("20001"));
        tour.until([] { return isIn(FightLayer::Acting); }, "the armies act");
    }
    void watch() {
        tour.until([] { return !isIn(FightLayer::Acting) || battle().endState; }, "the acting ends");
        tour.run(0.25);
    }
    // With the orders that stand.
    void fightToTheEnd() {
        for (int turn = 0; turn < fight::LastTurn && !battle().endState && !tour.faults(); ++turn) {
            endTurn();
            watch();
        }
    }
    void leave() {
        tour.tap(place("100031/100048"));
        tour.closes("ui_combat_field");
    }

    void readLesson() {
        tour.tap("ui_guide:4533");
        tour.run(0.5);
    }
    std::string text(const std::string& below) { return tour.text(place(below)); }
    void expect(bool holds, const std::string& what) {
        if (!holds) tour.fail("not so: " + what);
    }

private:
    Tour& tour;
};
