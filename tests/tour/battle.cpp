/*
 * Plays battles by touches and checks what the client shows and holds, in places against the
 * server's own line. Three of the areas set up sieges in the server's world, enter them, and
 * repeat one cycle: orders, then hurry, which makes the server play the turn at once, then
 * watching it to its end. Another area goes the whole way from a march to the replay of its
 * report, and the last follows the battle of the numbered tutorial. Each area has a game of its
 * own, so state passes between its steps but not between areas.
 */
#include "support/BattlePlayer.h"

#include "engine/core/store.h"
#include "game/data/UserIntelligence.h"
#include "game/data/vocabulary.h"
#include "game/fight/LocalReportCache.h"
#include "game/fight/scene/CU_OfficerInfo.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/net/CMainLoop.h"
#include "game/ui/HUD.h"
#include "game/ui/kit/order.h"
#include "server/world/Game.h"
#include "support/Front.h"
#include "support/IntelPlayer.h"
#include "support/numberedTutorial.h"

using namespace fight;
using namespace server;

// Turns between two players last their full time: the server plays this one now.
static void hurry(Tour& tour, BattlePlayer& player) {
    // Takes the first fight in the world, so there has to be one, and it has to be the one on the
    // screen. The client then waits for the result to reach it.
    tour.server.with([](Game& game) { game.playTurn(game.world.fights.begin()->second); });
    player.awaitTurn();
}

// No button of the game leads to these two.
static void showUnusedPanels(Tour& tour, BattlePlayer& player) {
    const CU_Mainpanel& panel = player.battle().panel;
    // The card belongs to this function and not to the game's own panel, so it is opened and
    // released by hand, the release coming after its closing has been seen.
    CU_OfficerInfo card;
    card.showmenu(panel.top.officers[0].info, panel.root);
    tour.run(0.6);
    tour.shot("officer-card");
    tour.tap("ui_combat_officer:1000/9");
    tour.closes("ui_combat_officer");
    card.releasemenu();

    player.battle().playSkillAnimationTest(1021);
    // Two waits, because a skill that hasn't come in yet is as little in sight as one that has
    // left.
    tour.until([&] { return panel.skills[0].view->pos().x > 0; }, "a skill flies in by itself");
    tour.until([&] { return !panel.skills[0].view.shown(); }, "and out");

    CU_FightResult pages;
    pages.showmenu(player.battle().fightId);
    tour.tap("ui_combat_report:20");
    tour.opens("ui_combat_report:2000");
    tour.shot("blank-result");
    tour.tap("ui_combat_report:10");
    tour.opens("ui_combat_report:1000");
    tour.tap("ui_combat_report:40");
    tour.closes("ui_combat_report");
}

// Two players, all 33 slots.
static const Area siege("siege", 15, [](Tour& tour) {
    Client bob(tour.server), bobsLine(tour.server);
    bob.enter("Bob");
    // The second client doesn't enter but borrows Bob's player, so what it sends counts as his.
    bobsLine.player = bob.player;
    BattlePlayer player(tour);
    const int64_t fight = player.besiege(BattlePlayer::fullSiege());
    player.enter(fight);
    tour.shot("all-slots");
    player.expect(!tour.shows(player.place("20001")), "nobody ends a turn between two players");

    const View field = player.battle().panel.field;
    const float whole = field->pos().y;
    tour.tap(player.place("90000/100024/14"));
    tour.run(0.4);
    tour.shot("last-row");
    player.expect(player.battle().armies.image(14).view->worldPos().y > 290, "it stands above the orders");
    tour.tap(player.place("1500/4"));
    tour.tap(player.place("1500/5"));
    tour.run(0.4);
    player.expect(field->pos().y == whole, "all rows are in sight again");
    tour.rig->down(0, {960, 700});
    // The finger goes up from 700 to 500 in two steps, so the field must end 200 above where it
    // stood.
    for (const float y : {600.f, 500.f}) tour.rig->move(0, {960, y}), tour.run(0.1);
    tour.rig->up(0);
    tour.run(0.4);
    player.expect(field->pos().y == whole + 200, "the field follows the finger");

    Json::Value orders = object({{"fid", Json::Int64(fight)}});
    orders["slist"].append(15);
    bobsLine.send(cmd::FinishFightStep, orders);
    player.order(0, StandBy);
    hurry(tour, player);
    tour.run(1.6);
    tour.shot("skills");
    player.watch();
    tour.shot("new-turn");
    player.expectTheServersLine(fight);
    const BattleLine& line = player.battle().line;
    // Slot 0 was told to stand by and stays at 0, slot 15 keeps to the far end, and slot 1, which
    // got no order here, has moved off.
    player.expect(line.slots[0].position == 0 && line.slots[15].position == line.distance &&
                      line.slots[1].position > 0,
                  "the orders of both players count");

    for (int turn = 2; turn <= 3; ++turn) hurry(tour, player), player.watch();
    tour.run(1);
    tour.tap(player.army(5));
    tour.shot("target");
    player.expect(!player.battle().panel.commands.launch.as<eng::Button>()->usable(),
                  "only a carrier launches");
    tour.tap(player.place("1500/5"));
    showUnusedPanels(tour, player);
    hurry(tour, player);
    for (const char* name : {"fire", "more-fire"}) tour.run(2.4), tour.shot(name);
    player.watch();
    player.expectTheServersLine(fight);
    // Here watching comes before hurrying, so that turn 6 is still running when the picture below
    // is taken.
    for (int turn = 5; turn <= 6; ++turn) player.watch(), hurry(tour, player);
    tour.run(1);
    tour.shot("skill-ends");
    player.watch();

    // The money changes in the server's world, so the client has to be refreshed before it is
    // spent.
    tour.server.with("Ada", [](Game&, Player& ada) { ada.umoney = 5000; });
    refreshPlayer();
    tour.tap(player.place("100032"));
    tour.run(0.6);
    tour.shot("end-for-diamonds");
    tour.tap(player.place("2100/2"));
    tour.opens("ui_combat_report");
    tour.run(1);
    tour.shot("ended");
    tour.tap("ui_combat_report:20");
    tour.opens("ui_combat_report:2000");
    player.expect(tour.at("ui_combat_report:2000/100/115") && tour.at("ui_combat_report:2000/200/118"),
                  "all armies and defences are counted");
    tour.tap("ui_combat_report:40");
    tour.closes("ui_combat_field");
    player.expect(tour.shows("ui_hud"), "the display is back");

    player.enter(
        player.besiege({"Ada", "Bob", {{30101, 500}, {31101, 20}, {31301, 5}}, {{30102, 9}, {31202, 9}}}));
    tour.shot("at-sea");
    // Image 16 is the second army of the right side, as 1 is of the left: equal heights mean a
    // shared row.
    player.expect(player.battle().armies.image(1).view->pos().y ==
                      player.battle().armies.image(16).view->pos().y,
                  "ships sail side by side");
    player.leave();
});

// The player on the right, one army against one, by the clock.
static const Area defence("defence", 16, [](Tour& tour) {
    BattlePlayer player(tour);
    // Ada is named second, as the defender, so her first army stands in slot 15.
    const int64_t fight = player.besiege({"Bob", "Ada", {{30902, 40}}, {{30901, 90}, {31701, 30}}});
    player.enter(fight);
    tour.tap(player.place("90000/100017/0"));
    tour.shot("get-ready");
    tour.tap(player.place("1500/1"));
    // Nobody ends the turn by hand, so the wait has to outlast the countdown.
    tour.until([&] { return player.isIn(FightLayer::Waiting); }, "the orders go out", 30);
    tour.run(0.8);
    tour.shot("waiting");
    player.awaitTurn();
    player.watch();
    player.expect(player.battle().line.slots[15].position == player.battle().line.distance,
                  "the order went out when the time was up");
    tour.until([&] { return player.text("100043") == "Orders: 19"; }, "the countdown runs");
    player.order(15, Advance);
    // Starts at 2, since the clock has already brought on the first turn, and ends early once
    // endState is set.
    for (int turn = 2; turn < LastTurn && !player.battle().endState; ++turn) {
        hurry(tour, player);
        tour.run(2.3);
        if (turn == 2) tour.shot("dogfight");
        player.watch();
    }
    tour.opens("ui_combat_report");
    player.expect(player.battle().won(), "the city is held");
    tour.run(1);
    tour.shot("held");
    tour.tap("ui_combat_report:40");

    player.enter(player.besiege({"Bob", "Ada", {{30802, 250}}, {{31501, 20}, {31601, 20}, {31701, 10}}}));
    for (int turn = 1; turn < LastTurn && !player.battle().endState; ++turn) {
        hurry(tour, player);
        // Three pictures of one turn, after 1.15, 2.3 and 3.45 seconds; watch sees the rest.
        if (turn == 2)
            for (const char* name : {"bombs", "guns", "more-guns"}) tour.run(1.15), tour.shot(name);
        player.watch();
    }
    tour.opens("ui_combat_report");
    player.expect(player.battle().endState == FightLayer::DefenderGone, "the defences have fallen");
    tour.run(1);
    tour.shot("fallen");
});

// The first defence looks down at the last row, the third up at the first.
static const Area cannons("cannons", 19, [](Tour& tour) {
    BattlePlayer player(tour);
    BattlePlayer::Siege siege{.army = {}, .garrison = {{31502, 9000}, {31602, 9000}, {31702, 9000}}};
    for (int kind : {301, 304, 305, 306, 309}) siege.army[kind * 100 + 1] = 300;
    const int64_t fight = player.besiege(siege);
    // Arranges the line on the server, and so has to run before the client enters and draws it.
    // Slot 0 is put back to 0 first, because the round before has left it at the wall; when slot 0
    // is itself the one chosen, the next line overrides that. The million hit points are there so
    // that the target outlives the turn.
    const auto standAtTheWall = [&](int slot) {
        tour.server.with([&](Game& game) {
            Battle& battle = game.world.fights.at(fight).battle;
            for (int each = 0; each < SideSlots; ++each) battle.order(each, Local_Slot_Data::Stand);
            battle.at(0).position = 0;
            battle.at(slot).position = battle.distance;
            battle.at(slot).hitPoints = 1'000'000;
        });
    };
    for (const auto& [slot, defence, pose] : {std::tuple(0, 103, "3_315"), {4, 101, "1_45"}}) {
        standAtTheWall(slot);
        player.enter(fight);
        hurry(tour, player);
        // Looked up again in each round, since the battle is left and entered anew in between.
        const auto* cannon = View(tour.at(player.place("90000/100")))[defence][1].as<eng::ImageView>();
        tour.until([&] { return cannon->file().ends_with(pose + std::string(".png")); }, "the cannon turns");
        tour.run(0.15);
        tour.shot(slot ? "lowered" : "raised");
        player.watch();
        player.leave();
    }
});

// From the planner to the result, and from its report to the replay.
static void conquerLand(Tour& tour) {
    Front ada(tour);
    IntelPlayer war(tour);
    BattlePlayer player(tour);
    ada.use(ada.farm, tool::Conquer);
    tour.tap("march_menu:50002/200/1/105");
    ada.pickOfficer();
    for (const auto& [unit, count] : {std::pair(Rifles, 400), {30301, 20}, {Tanks, 12}})
        ada.choose(unit, count);
    ada.confirm();
    tour.closes("march_menu");
    const auto isFight = [](const auto& entry) { return entry.second->isFight(); };
    tour.until([&] { return std::ranges::any_of(store().GetIntelMap(), isFight); }, "the battle is reported",
               60);
    war.openMenu(IntelPlayer::Troops);
    war.openRow(0);
    player.awaitField();
    tour.shot("open-field");
    tour.tap(player.place("20001"));
    tour.run(0.3);
    tour.shot("orders-are-out");
    player.awaitTurn();
    player.watch();
    player.order(1, Advance);
    player.fightToTheEnd();
    tour.opens("ui_combat_report");
    player.expect(player.battle().won(), "the land is taken");
    // A copy, not a reference: the replay plays through the same line and would overwrite the
    // result it is compared with.
    const auto after = player.battle().line.slots;
    tour.run(1);
    tour.shot("victory");
    tour.tap("ui_combat_report:40");
    tour.closes("ui_combat_field");

    war.openReport(0);
    tour.tap(IntelPlayer::Menu + std::string("3/500"));
    player.awaitField();
    tour.shot("replay");
    const eng::Widget* nextTurn = tour.at(player.place("100001/100004"));
    // at() gives null after noting a fault, so faults() has to be asked before touchable(). The
    // loop ends when the button takes no more touches, or at LastTurn at the latest.
    for (int turn = 0; turn < LastTurn && !tour.faults() && nextTurn->touchable(); ++turn)
        tour.tap(player.place("100001/100004"));
    tour.tap(player.place("100001/100005"));
    tour.run(0.4);
    tour.tap(player.place("100001/100003"));
    tour.run(1.2);
    tour.shot("replay-end");
    for (int slot = 0; slot < LineSlots && !tour.faults(); ++slot)
        player.expect(player.battle().line.slots[slot].count == after[slot].count,
                      "the replay ends as the battle did");
    player.leave();
    player.expect(tour.shows("ui_hud"), "the display is back");
}
static const Area march("battle", 17, conquerLand, false, false);

// Nothing in the game starts the numbered tutorial: it is taken up at the step where its troop has set out.
static void takeUpTutorial() {
    constexpr int TroopIsOut = 69;
    // This only counts the guide up to 69 and shows nothing; the call below makes the display take
    // up the step.
    takeUpNumberedTutorial(TroopIsOut);
    HUD::getInstance()->doinguidemode();
}

static const Area lesson("tutorial-battle", 18, [](Tour& tour) {
    IntelPlayer war(tour);
    BattlePlayer player(tour);
    // Only the paths are kept here, as the battle doesn't stand yet; each tap looks its widget up
    // afresh.
    const std::string words = player.place("2200/50"), openList = war.Panel + std::string("2000/1");
    takeUpTutorial();
    tour.shot("troop-is-out");
    tour.tap(openList);
    tour.until([] { return UI_Guide::getInstance()->getguideid() == 71; }, "it has arrived");
    tour.run(0.5);
    tour.shot("arrived");
    tour.tap(war.row(0));
    player.awaitField();
    tour.tap(words);
    tour.shot("own-side");
    for (int i = 0; i < 2; ++i) tour.tap(words);
    tour.tap(words);
    // The order menu must stay away until the army itself has been touched.
    player.expect(!tour.shows(player.place("1500")), "it waits for a touch on the army");
    tour.shot("army");
    for (const std::string& place : {player.army(0), words}) tour.tap(place);
    tour.shot("range");
    for (const std::string& place : {words, player.place("1500/3")}) tour.tap(place);
    tour.until([&] { return player.text("100043") == "5s"; }, "the countdown runs", 2);
    for (int turn = 2; turn <= 4; ++turn) tour.tap(words);
    player.expect(!View(tour.at(player.place("100031/100048")))->touchable(), "the exit is shut");
    tour.until([&] { return player.text("90000/100017/0/100022") == "0"; }, "the enemy falls");
    tour.run(0.5);
    tour.shot("last-shots");
    tour.until([&] { return tour.shows(words); }, "the adviser speaks");
    tour.shot("victory");
    player.leave();
    // Report 111 must be in the client's cache and in its list of intelligence; either alone isn't
    // enough.
    player.expect(LocalReportCache::getInstance()->find(111) && store().GetIntelMap().contains(111),
                  "its report is listed");
    tour.shot("back");
    tour.tap(openList);
    war.openMenu(IntelPlayer::Reports);
    tour.shot("history");
    war.openRow(0);
    tour.shot("report");
    tour.tap("ui_guide:1000");
    player.expect(UI_Guide::getInstance()->getguideid() == 78, "the tutorial has gone on");
});
