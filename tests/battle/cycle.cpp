/*
 * Plays battles from the client's side against a server in the same process, and checks that both
 * agree on what happened. A test usually opens a siege with begin(), gives orders through the
 * player, moves the clock or plays a turn straight on the server, waits until the client has shown
 * it and compares the two lines. Others cut or silence the connection, leave and come back, or end
 * the battle at an awkward moment. The last two use no fixture, as they need a tour prepared in
 * their own way.
 */
#include "game/data/GridType.h"
#include "game/data/kinds.h"
#include "game/data/messages.h"
#include "game/fight/FightPresenter.h"
#include "game/fight/UI_FightResult.h"
#include "game/fight/scene/FightCommandCache.h"
#include "game/fight/scene/FightLayer.h"
#include "game/fight/scene/TutorialFightLayer.h"
#include "game/net/CMainLoop.h"
#include "game/ui/kit/order.h"
#include "server/world/Game.h"
#include "support/BattlePlayer.h"

#include <gtest/gtest.h>

using namespace fight;
using namespace server;

namespace {

// Ada has opened her battle for Bob's city.
struct ServerBattle : testing::Test {
    // The game has to be entered before the battle is opened. The id is kept because the later
    // steps on the server look the battle up by it.
    void begin(const BattlePlayer::Siege& siege = {
                   "Ada", "Bob", {{30101, 500}, {30501, 40}}, {{30102, 600}}}) {
        tour.enterGame();
        player.enter(id = player.besiege(siege));
    }
    // Plays the turn on the server at once, whether or not orders have come. The battle must still
    // exist, as at() throws for an unknown id. The client shows the turn only after awaitTurn().
    void playTurn() {
        tour.server.with([this](Game& game) { game.playTurn(game.world.fights.at(id)); });
    }
    // Moves only the clock. What has become due is noticed when the client runs next.
    void jump(double seconds) { tour.rig->setTime(tour.rig->time() + seconds); }
    // Counts the requests of one kind in the log. The comma behind the number keeps 12 from
    // matching 123.
    int requests(int command) {
        const std::string wanted = "\"CMD_ID\":" + std::to_string(command) + ",";
        return int(std::ranges::count_if(tour.rig->log(), [&](const std::string& line) {
            return line.starts_with("Raw String") && line.find(wanted) != std::string::npos;
        }));
    }

    Tour tour{{}};
    BattlePlayer player{tour};
    int64_t id = 0;
};

TEST_F(ServerBattle, IsTakenUpAgainAfterACutLine) {
    begin();
    player.order(0, StandBy);
    jump(15);
    tour.until([&] { return player.isIn(FightLayer::Waiting); }, "the orders go out");
    hub().fight->Disconnect();
    tour.until([&] { return player.battle().turn == 2; }, "the battle is told anew");
    player.expectTheServersLine(id);
    // Army 1 got no order and has moved ahead, while army 0 stood by as told, so the turn missed
    // during the cut has arrived whole.
    EXPECT_GT(player.battle().line.slots[1].position, 0);
    EXPECT_EQ(player.battle().line.slots[0].command, StandBy);
    EXPECT_FALSE(tour.shows("ui_loading"));

    player.order(1, Retreat);
    playTurn();
    player.awaitTurn();
    // Position 0 is the army's own edge, and retreating has brought it back there.
    EXPECT_EQ(player.battle().line.slots[1].position, 0);
    player.expectTheServersLine(id);
}

TEST_F(ServerBattle, AsksASilentServerOnceInEightSeconds) {
    begin();
    // Takes away what begin() has logged, so that its own opening request isn't counted below.
    tour.rig->log();
    jump(40);
    // Sixty ticks of a quarter second are 15 seconds: one request at the start and one after
    // eight, while a third would be due only after sixteen.
    for (int tick = 0; tick < 60; ++tick, jump(0.25)) player.battle().Run(0.25f); // and no answer is read
    EXPECT_EQ(requests(cmd::OpenFight), 2);
}

TEST_F(ServerBattle, ThatEndedWhileTheLineWasCutLetsThePlayerGo) {
    begin();
    hub().fight->Disconnect();
    tour.run(0.5);
    // The battle ends while the client can't hear of it, so it learns this only by asking after
    // the line is back.
    tour.server.with([this](Game& game) { game.endFight(id); });
    jump(40);
    tour.until([&] { return tour.shows("ui_questwarning:4111/5218/12"); }, "the adviser tells");
    tour.expect("invalidcid");
    tour.readBox();
    tour.closes("ui_combat_field");
    EXPECT_TRUE(tour.shows("ui_hud"));
}

TEST_F(ServerBattle, ThatEndsInASilenceShowsItsLastTurnAndItsResult) {
    begin({"Ada", "Bob", {{30901, 500}}, {{30902, 5}}});
    jump(15);
    tour.until([&] { return player.isIn(FightLayer::Waiting); }, "the orders go out");
    tour.server.silent = true;
    // Longer than the eight seconds after which the client asks again.
    jump(10);
    tour.run(1); // she asks how it stands
    tour.server.silent = false;
    tour.expect("invalidcid");
    tour.opens("ui_combat_report");
    EXPECT_TRUE(player.battle().won());

    // The client must give up with a message here and not wait for an opening that can't come.
    FightSysManager::StartNormalFight(id + 1); // of which the server knows nothing
    tour.expect("invalidcid");
    tour.hears(msg::BattleCannotOpen);
}

TEST_F(ServerBattle, KeepsTheOrdersOfAPlayerWhoLeaves) {
    begin({"Ada", "Bob", {{30101, 500}, {30301, 40}}, {{30102, 600}}});
    // A reference, so each check reads the armies as they are after the latest return.
    const auto& slots = player.battle().line.slots;
    const auto comeBack = [&](int turn, bool afterARestart = false) {
        player.leave();
        // Empties the client's own memory of orders, as a restart would, so the commands seen
        // afterwards can only come from the server.
        if (afterARestart) FightCommandCache::getInstance()->removeCacheExept({});
        tour.run(0.5);
        // This turn is played while he is away, so the armies have to follow the orders the server
        // has kept.
        playTurn();
        player.enter(id);
        EXPECT_EQ(player.text("100031/100040/100041"), "Turn 0" + std::to_string(turn));
        player.expectTheServersLine(id);
    };
    player.order(0, StandBy);
    player.order(1, Advance);
    comeBack(2);
    EXPECT_EQ(slots[0].command, StandBy);
    EXPECT_EQ(slots[1].command, Advance);
    EXPECT_EQ(slots[0].position, 0);
    EXPECT_GT(slots[1].position, 0) << "howitzers, too, go on as they were told";

    const int before = slots[1].position;
    comeBack(3, true);
    EXPECT_EQ(slots[0].command, StandBy);
    EXPECT_EQ(slots[1].command, Advance);
    EXPECT_TRUE(std::ranges::none_of(slots, &fightArmyinfo::commanded)) << "he has touched nothing";
    comeBack(4);
    EXPECT_EQ(slots[0].position, 0);
    EXPECT_GT(slots[1].position, before);
}

// Of the armies that he hasn't touched it hears only what they can't know by themselves.
TEST_F(ServerBattle, IsFoughtOnAServerThatDoesNotTellTheStandingOrders) {
    begin({"Ada", "Bob", {{30101, 500}, {30301, 40}}, {{30102, 600}}});
    FightReport opening = *player.battle().GetFightReport();
    // A report without commands stands for a server that doesn't tell them.
    for (ReportArmyInfo& army : opening.resultSlots) army.command = 0;
    player.order(0, StandBy);
    player.leave();
    const auto comeBack = [&] {
        FightSysManager::StartNormalFight(id);
        // The changed report has to be handed over before the next tick reads the real one, or the
        // client would learn the orders after all.
        hub().onFightBeginResponse(std::make_shared<FightReport>(opening)); // before this server's own
        player.awaitField();
        return player.battle().line.ordersOf(t_side::Attacker);
    };
    // The cache brings back the order he gave, so it is shown, but there is nothing new to tell
    // the server.
    EXPECT_EQ(comeBack().standBy, std::vector<int>());
    EXPECT_EQ(player.battle().line.slots[0].command, StandBy) << "as he left it";
    player.leave();
    FightCommandCache::getInstance()->removeCacheExept({});
    // With the cache empty, army 1 falls back to its own first command. The server can't know of
    // it and must be told.
    const Orders first = comeBack();
    EXPECT_EQ(first.standBy, std::vector{1}) << "the howitzers";
    EXPECT_EQ(first.advance, std::vector<int>());
}

TEST_F(ServerBattle, ALoadedCarrierLaunchesAndThenAdvances) {
    begin({"Ada", "Bob", {{30901, 50}, {31301, 4}}, {{30102, 600}}});
    const fightArmyinfo &fighters = player.battle().line.slots[0], &carrier = player.battle().line.slots[1];
    // Kept from before the turn, so that the same button can be looked at again once the carrier
    // is empty.
    const View offer = player.battle().panel.commands.launch;
    const std::string sign = player.place("90000/100024/1/84");
    EXPECT_EQ(carrier.command, Launch);
    EXPECT_TRUE(tour.shows(sign));
    EXPECT_FALSE(tour.shows(player.army(1) + "/10")) << "the trail of one that stays";
    playTurn();
    player.awaitTurn();
    player.watch();
    EXPECT_FALSE(fighters.carried);
    EXPECT_EQ(carrier.command, Advance);
    // The turn of the launch is spent in place. Only the next one moves the carrier.
    EXPECT_EQ(carrier.position, 0);
    EXPECT_FALSE(tour.shows(sign)) << "it is empty";
    tour.tap(player.army(1));
    EXPECT_FALSE(offer.as<eng::Button>()->usable());
    playTurn();
    player.awaitTurn();
    EXPECT_GT(carrier.position, 0);
    player.expectTheServersLine(id);
}

// "New function" and where to touch: over the field neither could be followed.
TEST_F(ServerBattle, ThatBringsTheFirstLandIsLeftBeforeTheLandIsExplained) {
    begin();
    // The function is taken away on the server, and the client learns of it only by starting
    // again, hence the restart before the battle is entered.
    tour.server.with("Ada", [](Game&, Player& ada) { ada.hinfo.erase(function::Mining); });
    hub().restartGame(false);
    tour.takeUp();
    player.enter(id);
    tour.server.with("Ada", [](Game& game, Player& ada) {
        const City& home = *game.cities(ada).front();
        // Cells are numbered row by row, so this starts five rows beyond the city in the same
        // column. The loop then goes on to the first cell that yields something and belongs to
        // nobody.
        int32_t cell = home.cell + 5 * Terrain::Side;
        while (!ground::yieldsResource(game.terrain(home.map)[cell].type) || game.land(home.map, cell))
            ++cell;
        game.claim(home.map, cell, home);
    });
    // Makes the client hear of the new land while the field is still open, which is the moment
    // this test is about.
    refreshCity(section::WildLands);
    tour.run(1);
    EXPECT_FALSE(tour.shows("ui_jiangli") || tour.shows("ui_guide:4533"));
    player.leave();
    tour.until([&] { return tour.shows("ui_jiangli"); }, "the new function is shown");
}

TEST_F(ServerBattle, ATurnIsEndedByItsOnlyCommander) {
    begin({"Ada", "Bob", {{30601, 50}}, {{31501, 200}}});
    player.endTurn();
    EXPECT_EQ(player.battle().turn, 2) << "a city's defences need nobody's orders";
}

TEST_F(ServerBattle, TheWorldsOwnCommandersKeepNobodyWaiting) {
    tour.server.with([](Game& game) { game.newPlayer("Bob", 2).standIn = true; });
    begin();
    player.endTurn();
    EXPECT_EQ(player.battle().turn, 2);
}

TEST_F(ServerBattle, CanBeLeftWhenItsEndForDiamondsIsNeverAnswered) {
    begin();
    tour.server.with("Ada", [](Game&, Player& ada) { ada.umoney = 5000; });
    // The client now believes that she can pay and offers the purchase. The money is then taken
    // away on the server alone, so the request goes out and the battle is left waiting.
    refreshPlayer();
    tour.tap(player.place("100032"));
    tour.run(0.6);
    tour.server.with("Ada", [](Game&, Player& ada) { ada.umoney = ada.bmoney = 0; });
    tour.tap(player.place("2100/2"));
    tour.run(1);
    EXPECT_EQ(player.text("100031/100040/100041"), "Waiting for the server");
    tour.expect("invalidcid");
    player.leave();
}

TEST_F(ServerBattle, ShowsEveryShotOfALongTurnAndTheLossesAddUp) {
    begin(BattlePlayer::fullSiege());
    Turninfo turn;
    turn.turn = 1;
    // Fifty shots, each from one of five armies at army 15 with a loss of 7, so 350 in all.
    for (int round = 0; round < 10; ++round)
        for (int slot = 0; slot < 5; ++slot) turn.actions.push_back({slot, 0, 15, 7});
    turn.attackerSkills = {1011, 1012, 1013, 1014, 1015, 1021, 1022, 99999};
    const int before = player.battle().line.slots[15].count;
    tour.rig->sounds();
    // The turn is handed straight to the client and the server knows nothing of it, so the line
    // isn't compared with the server's here.
    player.battle().SetAction(&turn);
    player.awaitTurn();
    player.watch();
    tour.run(1);
    const std::vector<std::string> sounds = tour.rig->sounds();
    EXPECT_EQ(std::ranges::count_if(sounds, [](auto& file) { return file.starts_with("effect/se_fire"); }),
              50);
    EXPECT_EQ(player.text("90000/100017/0/100022"), std::to_string(before - 350));
    // Each character of the number is a child of its own: four for "-350", which means one sum and
    // not a row of single losses.
    EXPECT_EQ(tour.at(player.army(15) + "/3")->skin()->children().size(), std::string("-350").size());
}

TEST_F(ServerBattle, ThatEndsBehindTheLoadingScreenShowsItsResult) {
    tour.enterGame();
    FightSysManager::StartNormalFight(id = player.besiege({"Ada", "Bob", {{30901, 500}}, {{30902, 5}}}));
    tour.opens("ui_loading");
    // Plays the battle to its end while the loading screen is still up, so the result is there
    // before the field is. The loop stops when the server has removed the battle.
    tour.server.with([this](Game& game) {
        while (game.world.fights.contains(id)) game.playTurn(game.world.fights.at(id));
    });
    tour.opens("ui_combat_report");
    EXPECT_TRUE(player.battle().won());
}

TEST_F(ServerBattle, RowsThatSlideComeBackToTheirPlaces) {
    begin(BattlePlayer::fullSiege());
    CU_Mainpanel& panel = player.battle().panel;
    // The two lists mirror each other: inwards is to the right for the left one and to the left
    // for the right one. With a home of 100 on the left, the first row goes to 120 and the hidden
    // last row to -140.
    for (auto [list, inwards] : {std::pair<CArmyList*, float>(&panel.leftList, 1), {&panel.rightList, -1}}) {
        CArmyButton &first = list->buttons[0], &last = list->buttons[14];
        const float home = first.view->pos().x;
        list->ZoomUp(0);
        last.SetHidden();
        tour.run(0.4);
        EXPECT_NEAR(first.view->pos().x, home + 20 * inwards, 0.1);
        EXPECT_NEAR(last.view->pos().x, home - 240 * inwards, 0.1);
        // Both movements are undone, and each row must be back at its home within 0.4 seconds, or
        // the error would grow with each slide.
        list->ZoomDown();
        last.SlideInAnim();
        tour.run(0.4);
        for (const CArmyButton* row : {&first, &last}) EXPECT_NEAR(row->view->pos().x, home, 0.1);
        EXPECT_GE(last.view->worldPos().y, 0) << "the last row is on the screen";
    }
}

TEST_F(ServerBattle, ShowsTheLastFallBeforeItsResult) {
    begin({"Ada", "Bob", {{30101, 500}, {30201, 1}, {30401, 1}, {30501, 1}, {30601, 1}}, {{30302, 1}}});
    tour.server.with([this](Game& game) {
        Battle& battle = game.world.fights.at(id).battle;
        // Army 0 reaches the enemy from its starting place and acts after the others, so the only
        // defender can fall in the very last action before the result.
        battle.at(0).range = battle.distance;
        battle.at(0).currentSpeed = battle.at(0).speed = 1; // so they act last
    });
    playTurn();
    tour.opens("ui_combat_report");
    EXPECT_FALSE(tour.shows(player.army(15)));
}

TEST_F(ServerBattle, LoadsForElevenTicksHoweverLongOneTakes) {
    tour.enterGame();
    FightSysManager::StartNormalFight(player.besiege({"Ada", "Bob", {{30101, 5}}, {{30102, 5}}}));
    tour.until([] { return FightSysManager::curstate == FightSysManager::Loading; }, "it loads");
    // The first tick was used up by until(), so ten are left. Each claims to last five seconds,
    // which must not shorten the loading, as it counts ticks and not time.
    for (int tick = 2; tick <= 11; ++tick) {
        EXPECT_FALSE(tour.shows("ui_combat_field")) << tick;
        FightSysManager::Mainloop(5);
    }
    EXPECT_TRUE(tour.shows("ui_combat_field"));
}

TEST(TutorialBattle, CanBeLeftAtOnceWhenItsTablesAreBroken) {
    Tour tour({});
    tour.enterGame();
    const Scratch update;
    std::filesystem::create_directory(update.path + "/table");
    for (const std::string table : {"TutorialStep", "TutorialFightActions", "TutorialFightReportArmies"})
        eng::files::write(update.path + "/table/" + table + ".bct", "broken");
    // Puts the folder ahead of the others, so the broken tables are found in place of the good
    // ones. This has to happen before Start() reads them.
    eng::files::putFirst(update.path + "/");
    TutorialFightLayer::getInstance()->Start(1);
    tour.run(1);
    EXPECT_FALSE(tour.shows(BattlePlayer::place("2200")));
    BattlePlayer(tour).leave();
    EXPECT_TRUE(tour.shows("ui_hud"));
}

TEST(FirstBattle, BeginsAnewWithItsLessonsAfterARestart) {
    Tour tour{{}};
    BattlePlayer player{tour};
    Client(tour.server).enter("Ada"); // she has a name, and hasn't fought yet
    // Account, password and the mark for the opening have to be stored before start(), so that the
    // login already finds them.
    eng::store::setText("useraccount", "Ada");
    eng::store::setText("userpass", "secret");
    eng::store::setInt("Openinghasplayed", 1);
    tour.start();
    // The second round repeats the first step by step, which works only if the restart has left
    // nothing of the battle behind. After a fault it isn't begun, so the first error stays the one
    // reported.
    for (int attempt = 1; attempt <= 2 && !tour.faults(); ++attempt) {
        tour.tap("ui_login:57/#startmenu/#startgame");
        tour.tap("ui_login:57/20");
        for (int talk = 0; talk < 4; ++talk) tour.readBox();
        player.awaitField();
        EXPECT_EQ(player.battle().line.slots[0].position, 0);
        for (int lesson = 0; lesson < 6; ++lesson) player.readLesson();
        player.order(0, Advance);
        player.readLesson();
        tour.tap(player.place("20001"));
        for (int lesson = 0; lesson < 2; ++lesson) player.readLesson();
        player.awaitTurn();
        EXPECT_GT(player.battle().line.slots[0].position, 0);

        hub().restartGame(false);
        tour.run(1);
        // The restart comes in the middle of a running battle, so both the mode and the field have
        // to be cleared by it.
        EXPECT_EQ(FightSysManager::curmode, FightSysManager::NoFight);
        EXPECT_FALSE(tour.shows("ui_combat_field"));
    }
}

} // namespace
