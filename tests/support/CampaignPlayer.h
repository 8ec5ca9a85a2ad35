/*
 * Leads a player to the battles he fights alone: campaign battles, practice fights and a scouted
 * city. Progress and scouts are arranged at the server, then the client is made to fetch the news,
 * and from there it goes on by touches. For a campaign battle the order is reach, brief,
 * hearThemOut, which ends on the field where the methods of BattlePlayer take over.
 */
#pragma once

#include "game/data/vocabulary.h"
#include "game/net/CMainLoop.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "support/BattlePlayer.h"

// The ways into the battles that a player fights alone, by touches.
class CampaignPlayer : public BattlePlayer {
public:
    // The tour is kept a second time because the base class holds its own privately.
    explicit CampaignPlayer(Tour& tour) : BattlePlayer(tour), tour(tour) {}

    // He has come this far: the battles before it are won.
    void reach(int battle) {
        // Earlier battles are those of his faction with a lower id. The battle must be in the
        // tables, as its record is used unchecked, and its task replaces the tasks he had.
        tour.server.with("Ada", [&](server::Game& game, server::Player& player) {
            for (const auto& [id, record] : game.rules.tables.All<GameBattle>())
                if (id < battle && record.camp == player.faction) player.finishedTasks.insert(record.task);
            player.tasks = {game.rules.tables.GetGameBattleByID(battle)->task};
        });
        // The change was made behind the client's back, so it has to ask before the battle can
        // appear open.
        hub().DoGetTaskInfo();
        tour.until([&] { return self().getBattleState(battle) == 2; }, "the battle is open");
    }
    void choose(int battle) {
        // The page is the id without its last four digits: 30012 would be looked for on page 3.
        tour.tap("ui_zhanyi:10000/" + std::to_string(battle / 10000) + "/400/" + std::to_string(battle));
    }
    void brief(int battle) {
        tour.tap("ui_hud:1400");
        choose(battle);
        tour.tap("ui_zhanyi:5757/20000/9000");
        tour.opens("ui_battle");
    }
    // From the first line that is said to the field.
    void hearThemOut() {
        // Stops after five lines even if the talk goes on; awaitField then decides whether the
        // field came.
        for (int lines = 0; lines < 5 && tour.shows("ui_battle"); ++lines) {
            tour.readBox();
            tour.run(0.5);
        }
        awaitField();
    }

    void openPractice() {
        tour.tap("ui_hud:1400");
        tour.tap("ui_zhanyi:10000/3/#practice");
        tour.opens("ui_invitefight");
    }
    static std::string card(int kind) { return "ui_invitefight:142/" + std::to_string(1000 + kind); }
    void muster(int kind, int count) { tour.enterNumber(card(kind) + "/4984", count); }
    // His scouts have looked at the city of Bob, whom `prepare` has made ready.
    void spyOnBob(const std::function<void(server::Player&, server::City&)>& prepare) {
        // Bob enters first so that he and his city exist when they are looked up below.
        Client(tour.server).enter("Bob");
        tour.server.with("Ada", [&](server::Game& game, server::Player& player) {
            server::Player& bob = *game.playerNamed("Bob");
            server::City &home = *game.cities(player).front(), &city = *game.cities(bob).front();
            prepare(bob, city);
            const server::Troop& scouts =
                game.setOut({.cid = home.cityid, .tat = server::Troop::Spy, .army = {{30701, 500}}},
                            {home.cell, city.cell});
            // Makes the scouts due at once, sparing the march. setOut's result is const, so the
            // troop is looked up again to be changed.
            game.world.troops.at(scouts.tid).tftime = game.now();
        });
        tour.run(0.5);
        // Asked for only after the server had time to let the scouts arrive; the second wait is
        // for the answer.
        hub().DoGetFightResultList(0, 0);
        tour.run(0.5);
    }

private:
    Tour& tour;
};
