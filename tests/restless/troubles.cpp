// Each trouble of the line at each step of the way in, and in the running game.
#include "game/net/NetCalls.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/kit.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_Register.h"
#include "lines.h"
#include "support/BattlePlayer.h"
#include "support/Governor.h"
#include "support/GroupPlayer.h"
#include "support/TestPeer.h"
#include "support/opening.h"

#include <gtest/gtest.h>

namespace {

// The values index TroubleNames, so both must keep the same order. LineCut stops the server and
// starts it again without letting time pass; GoneAndBack keeps it away for 55 seconds;
// ServerSilent leaves the lines up but unanswered for as long; Background leaves the game itself
// for that time.
enum Trouble { LineCut, ServerSilent, GoneAndBack, Background };
constexpr const char* TroubleNames[] = {"LineCut", "ServerSilent", "GoneAndBack", "Background"};
const std::string Name = "Adella"; // long enough for the account form
const std::string Form = "ui_register:30000/300", Start = "ui_login:57/#startmenu/#startgame",
                  Enter = "ui_login:57/20", Box = "ui_questwarning:4111/5218/12", Yes = Box + "/4816/81";

using Buttons = std::vector<std::string>;
// The first button that takes the tap wins, so the order counts: Yes lies inside Box and has to be
// tried before it.
const Buttons WayIn{Yes, Box, Form, Start, Enter};
using Deed = std::function<void()>;
using Goal = std::function<bool()>;

// A test brings the player to some step, lets the trouble of its parameter happen there and then
// plays on until the game stands. The parameter is read in suffer alone, so a plain TEST_F may use
// this class as long as it calls nothing that leads there.
class Troubles : public testing::TestWithParam<Trouble> {
protected:
    // Messages are noted after every frame because carryOnUntil presses them away, and a test that
    // asks later would find none.
    Troubles() {
        tour.afterFrame = [this] {
            for (const int message : {msg::NoAnswer, msg::AskReconnect, msg::AccountUnreachable})
                if (UI_Warning::getInstance()->isShowing(message)) heard.insert(message);
        };
    }
    void TearDown() override { tour.rig->log(); } // is full of complaints

    // -- The trouble

    void suffer(const Deed& meanwhile = [] {}) {
        constexpr int Long = 55; // seconds, more than any patience of the game
        // Silence comes before the cut and ends after the restart, so that no answer slips through
        // at either edge.
        tour.server.silent = true;
        const bool isCut = GetParam() == LineCut || GetParam() == GoneAndBack;
        // The restart has to use the same port, or the game would call a server that is not there.
        const uint16_t port = isCut ? cutTheLines(tour) : 0;
        // In the background nothing can be pressed, so what happens meanwhile follows the return,
        // with the server still silent.
        if (GetParam() == Background) tour.leave(Long);
        meanwhile();
        if (GetParam() == ServerSilent || GetParam() == GoneAndBack) tour.run(Long);
        if (isCut) tour.server.start(port);
        tour.server.silent = false;
    }

    // It begins while this answer is on its way, which never arrives.
    void sufferBefore(
        int command, const Buttons& buttons = WayIn, const Deed& first = [] {}) {
        const auto handleAnswer = netCalls.handleAnswer;
        bool lost = false;
        // Not just the awaited answer is dropped: lost stays set, so whatever follows it is
        // dropped too until the handler is put back.
        netCalls.handleAnswer = [&](LoginPresenter& game, const BaseResponse& answer) {
            lost |= answer.GetCommandId() == command;
            if (!lost) handleAnswer(game, answer);
        };
        // Runs with the handler already replaced, because the answer may arrive during this deed,
        // as it may while the first battle is fought.
        first();
        carryOnUntil([&] { return lost; }, "the answer comes", buttons);
        // Put back before the trouble, since the way out of it needs answers again, and since the
        // replacement refers to locals of this method.
        netCalls.handleAnswer = handleAnswer;
        suffer();
    }

    // -- The player

    // He reads what he is told and presses the buttons that he is given.
    void carryOnUntil(const Goal& reached, const std::string& what, const Buttons& buttons = WayIn) {
        tour.until(
            [&] {
                // Asked before anything is pressed, so a button can itself be the goal:
                // carryOnTo(Enter) stops with Enter in view and not yet pressed, although WayIn
                // contains it.
                if (reached()) return true;
                // At most one tap each time round. A button that shows but does not take the tap
                // leaves the turn to the next in the list.
                for (const std::string& place : buttons)
                    if (tour.shows(place) && tour.rig->tap(tour.rig->at(place))) break;
                return false;
            },
            what, 60);
    }
    void carryOnTo(const std::string& place, const Buttons& buttons = WayIn) {
        carryOnUntil([&] { return tour.shows(place); }, place + " shows", buttons);
    }

    // He has a player with an officer, and has pressed nothing yet.
    void comeBack() {
        tour.enterGame(Name);
        hub().restartGame(false);
        // The officer is added at the server alone, after the game has been sent back to its
        // start. Seeing him later proves that the city's data came in on the new way in.
        tour.server.with(Name, [](server::Game&, server::Player& ada) {
            ada.officers.push_back({.offiid = OfficerId,
                                    .ofname = 1001,
                                    .olname = 2001,
                                    .oimage = 1,
                                    .lv = 1,
                                    .star = 1,
                                    .cityid = ada.uccid,
                                    .playerid = ada.id});
        });
        tour.opens(Start);
        // Drops the list kept from the first entry, so that it has to be requested again;
        // BeforeTheServerList waits for that very answer.
        UI_Login::getInstance()->clearServerList();
    }
    // He has a player, but the first battle is still before him.
    void comeAsARecruit() {
        Client(tour.server).enter(Name);
        rememberAccount();
        tour.start();
    }
    static void rememberAccount() {
        eng::store::setText("useraccount", Name);
        eng::store::setText("userpass", "secret");
    }

    // -- How it must end

    // The game stands, and what changes at the server comes to be seen.
    void expectTheGame() {
        // First the game's own state has to be right, then a sum changed at the server has to
        // arrive after a refresh. The second step tells a working line from a screen that merely
        // looks alive.
        carryOnUntil(
            [] {
                return hub().game->loggedIn && UI_Login::getInstance()->gameLoaded && hub().hud &&
                       !UI_Mask::getInstance()->isShown();
            },
            "the game stands");
        tour.run(3);
        tour.server.with(Name, [](server::Game&, server::Player& ada) { ada.umoney = 4321; });
        refreshPlayer();
        tour.until([] { return self().getPlayerUnbindingMoney() == 4321; }, "the server answers");
        EXPECT_TRUE(tour.shows("ui_hud"));
        EXPECT_FALSE(tour.shows("ui_login:57") || tour.shows("ui_loading"));
    }

    // Of the answers on the way in, only a lost token may lead to the message that the account is
    // unreachable.
    void expectTheWayIn(int lostAnswer) {
        comeBack();
        sufferBefore(lostAnswer);
        expectTheGame();
        expectHisWholeCity();
        EXPECT_TRUE(lostAnswer == cmd::RequestLoginToken || !heard.contains(msg::AccountUnreachable));
    }
    // Needs comeBack beforehand, which gives him the officer looked for here.
    void expectHisWholeCity() {
        tour.until([] { return store().GetUserOfficerByID(OfficerId) && !self().wildGridList.empty(); },
                   "his city is known");
    }

    // Given just before the trouble, and given in the middle of it.
    void expectNoOrderToVanish(const Deed& prepare, const Deed& give, const Goal& isCarriedOut) {
        // In the first round the order goes out to a silent server before the trouble starts; in
        // the second it is given while the trouble lasts. Being told counts as well as being
        // obeyed, but nothing happening at all does not.
        for (const bool before : {true, false}) {
            // Has to change what is ordered, so that the second round cannot be satisfied by the
            // result of the first.
            prepare();
            heard.clear();
            tour.server.silent = true;
            before ? (give(), suffer()) : suffer(give);
            tour.until([&] { return !heard.empty() || isCarriedOut(); },
                       std::string("the order is carried out or he is told, given ") +
                           (before ? "before" : "in it"));
            carryOnUntil([this] { return hub().game->loggedIn && !tour.shows(Box); }, "he is back");
            tour.run(25);
        }
    }
    // Copied while the server lends its world, because the original may change as soon as the call
    // is over.
    server::City capital() {
        server::City copy;
        tour.server.with(Name, [&](auto& game, auto& ada) { copy = *game.city(ada, ada.uccid); });
        return copy;
    }

    static constexpr int64_t OfficerId = 900'001;
    Tour tour{{.speed = 1, .peopled = false}};
    std::set<int> heard; // messages about the line
};

} // namespace

// -- A player who has been here

TEST_P(Troubles, AsTheFirstLineOpens) {
    comeBack();
    // The connection may exist before it is open; cutTheLines allows for that by asking for its
    // response.
    carryOnUntil([] { return bool(hub().game->connection); }, "a server is called");
    suffer();
    expectTheGame();
}
TEST_P(Troubles, BeforeTheToken) { expectTheWayIn(cmd::RequestLoginToken); }
TEST_P(Troubles, BeforeTheServerList) { expectTheWayIn(cmd::RefreshServerList); }
TEST_P(Troubles, BeforeTheLogIn) { expectTheWayIn(cmd::Login); }
TEST_P(Troubles, BeforeThePlayerInformation) { expectTheWayIn(cmd::RefreshPlayerInfo); }
TEST_P(Troubles, BeforeTheFirstCity) { expectTheWayIn(cmd::RefreshData); }

TEST_P(Troubles, AtTheLogInsButtonsAndWhileItLoads) {
    comeBack();
    // The trouble strikes twice on one way in: with the button in view, and again while the game
    // loads.
    carryOnTo(Enter);
    suffer();
    carryOnTo("ui_loading");
    suffer();
    expectTheGame();
    expectHisWholeCity();
}

// -- A newcomer

TEST_P(Troubles, InTheRegistration) {
    const std::string fields = "ui_register:20000/500/", code = fields + "10",
                      submit = "ui_register:20000/400";
    tour.start();
    // Start alone is pressed here, because WayIn also holds Form, a button on the register screen
    // itself.
    carryOnTo("ui_register", {Start});
    tour.run(1);
    tour.tap("ui_register:30000/200/40");
    tour.run(3);
    tour.type(fields + "40", Name);
    for (const char* field : {"30", "20"}) tour.type(fields + field, "secret");
    tour.type(fields + "50", "1234");
    sufferBefore(cmd::RequestVerification, {code});
    carryOnUntil([] { return UI_Register::getInstance()->countsDown; }, "the code is sent", {Box, code});

    // The server has registered him although the answer is lost, so pressing submit again meets an
    // account that exists, and he goes on through the log in form.
    sufferBefore(cmd::RegisterNewuser, {Box, submit});
    carryOnTo("ui_register:40000", {Box, submit}); // which says that it is there already
    EXPECT_TRUE(heard.contains(msg::NoAnswer));
    tour.tap("ui_register:40000/10");
    tour.tap("ui_register:20000/300");
    tour.run(3);
    tour.type("ui_register:30000/200/20", Name);
    tour.type("ui_register:30000/200/10", "secret");
    carryOnTo("ui_NewUser");
}

TEST_P(Troubles, InTheIntroduction) {
    const std::string scene = "ui_NewUser:5231", card = scene + "/4500/4649/", confirm = card + "4745";
    // Only an account is made, without a player, so the way in leads to the introduction.
    Client(tour.server).get(cmd::RegisterNewuser, object({{"uname", Name}, {"upwd", "secret"}}));
    rememberAccount();
    tour.start();
    carryOnTo("ui_NewUser");
    suffer(); // in the story
    carryOnTo(scene + "/#next");
    for (const char* place : {"", "/5247", "/5253/5301"}) {
        tour.tap(scene + place);
        tour.run(2.2);
    }
    tour.run(1);
    tour.type(card + "4744", Name);
    // Both answers are lost in turn, first the one about the name and then the one about the new
    // player. Box stands before confirm, so that a message is closed before he tries again.
    for (const int command : {cmd::CheckUsername, cmd::NewUser}) sufferBefore(command, {Box, confirm});
    carryOnUntil([] { return UI_Warning::getInstance()->isShowing(msg::IntroductionTalk); },
                 "the general speaks", {Box, confirm});
    // The answer to his first attempt was dropped, yet he must end up with the name that he typed.
    EXPECT_EQ(self().getPlayerNick(), Name);
    suffer(); // in the general's talk
    carryOnTo("ui_combat_field");
}

TEST_P(Troubles, InAndAfterTheFirstBattle) {
    comeAsARecruit();
    carryOnTo("ui_combat_field");
    suffer();
    tour.until([] { return hub().game->loggedIn; }, "he is back", 30);
    tour.run(1);
    tour.rig->log();
    sufferBefore(cmd::RefreshPlayerInfo, WayIn, [&] { fightFirstBattle(tour); });
    expectTheGame();
}

using OddServer = Troubles;
TEST_F(OddServer, ANewcomerOfAnUnknownSideHasArmiesInHisFirstBattle) {
    comeAsARecruit();
    // Changed before he presses a button, so the game meets the odd side on its first way in.
    tour.server.with(Name, [](server::Game&, server::Player& ada) { ada.faction = 7; });
    carryOnTo("ui_combat_field");
    fightFirstBattle(tour);
}

TEST_F(OddServer, APlayerWhoseCapitalIsNoneOfHisCitiesHasAMap) {
    comeBack();
    tour.server.with(
        Name, [](server::Game& game, server::Player& ada) { Governor::addCity(game, ada, "Harbour", 3); });
    const auto handleAnswer = netCalls.handleAnswer;
    // The real handler runs first, or its own work on the log in would overwrite the false
    // capital. Later answers pass unaltered.
    netCalls.handleAnswer = [&](LoginPresenter& game, const BaseResponse& answer) {
        handleAnswer(game, answer);
        if (answer.GetCommandId() == cmd::Login) self().capitalCityId = 987654; // it falls just now
    };
    expectTheGame();
    // The replacement refers to a local of this test and must not outlive it.
    netCalls.handleAnswer = handleAnswer;
    EXPECT_TRUE(hub().map);
    // The false id belongs to no city, so this holds only if the game has settled on a capital
    // that he owns.
    EXPECT_TRUE(store().GetUserCityByID(self().capitalCityId));
}

// -- In the game

TEST_P(Troubles, InTheRunningGame) {
    tour.enterGame(Name);
    suffer();
    expectTheGame();
}

TEST_P(Troubles, WithAnOrderUnderTheMask) {
    tour.enterGame(Name);
    int tax = 40;
    // The rounds order 41 and then 42. The order holds its own copy of the tax, while the check
    // reads the variable and so follows each round.
    expectNoOrderToVanish([&] { ++tax; },
                          [&] { order([=] { return hub().DoSetCityTax(currentCityId(), tax); }); },
                          [&] { return capital().tax == tax; });
    expectTheGame();
}

TEST_P(Troubles, WithAnOrderThatMasksNothing) {
    tour.enterGame(Name);
    std::string name = "Ald";
    expectNoOrderToVanish([&] { name += 'e'; }, [&] { hub().DoChangeCityName(name, currentCityId()); },
                          [&] { return capital().cname == name; });
    expectTheGame();
}

TEST_P(Troubles, InTheChat) {
    const std::string chat = "ui_mail:4441/4620/";
    tour.enterGame(Name);
    tour.tap("ui_chat:4566");
    std::string words = "Still there";
    const auto write = [&] { tour.type(chat + "4511/4513/4514", words += '?'); };
    const auto send = [&] { tour.tap(chat + "4511/3"); };
    const auto wasSaid = [&] {
        bool said = false;
        tour.server.with([&](server::Game& game) {
            for (const server::ChatLine& line : game.world.said) said |= line.mc.ends_with(words);
        });
        return said;
    };
    expectNoOrderToVanish(write, send, wasSaid);
    write();
    send();
    tour.until(wasSaid, "the next line is said");
}

TEST_P(Troubles, InABattle) {
    tour.enterGame(Name);
    BattlePlayer general(tour);
    // Equal and large armies, so that the battle outlasts the trouble.
    const int64_t fight =
        general.besiege({.attacker = Name, .army = {{30101, 9000}}, .garrison = {{30101, 9000}}});
    general.enter(fight);
    suffer();
    carryOnUntil([] { return BattlePlayer::isIn(FightLayer::Acting); }, "the next turn is played");
    if (tour.faults()) return;
    general.watch();
    general.expectTheServersLine(fight);
}

TEST_P(Troubles, WhenHePaysToEndABattle) {
    tour.enterGame(Name);
    tour.server.with(Name, [](server::Game&, server::Player& ada) { ada.umoney = 4000; });
    // The game has to learn of the money before he can pay with it.
    refreshPlayer();
    BattlePlayer general(tour);
    general.enter(general.besiege({.attacker = Name, .army = {{30101, 9000}}, .garrison = {{30101, 9000}}}));
    tour.tap(general.place("100032"));
    tour.run(1);
    // Silent before the tap, so that the payment cannot be answered ahead of the trouble.
    tour.server.silent = true;
    tour.tap(general.place("2100/2"));
    suffer();
    const auto hasEnded = [&] { return tour.shows("ui_combat_report") || !tour.shows("ui_combat_field"); };
    tour.until([&] { return hasEnded() || !heard.empty(); }, "it ends, or he is told");
    carryOnUntil([&] { return hasEnded() || BattlePlayer::isIn(FightLayer::Acting); }, "it ends or goes on");
}

using LongAbsence = Troubles;
TEST_F(LongAbsence, WhileTheFirstBattleLoadsCostsNoTurn) {
    comeAsARecruit();
    carryOnUntil([] { return FightSysManager::curstate == FightSysManager::Loading; }, "the battle loads");
    tour.leave(700);
    fightFirstBattle(tour);
}

TEST_F(LongAbsence, ABattleThatEndedMeanwhileGivesTheGameBack) {
    tour.enterGame(Name);
    BattlePlayer general(tour);
    // Nine thousand against ten: the battle is over at the server long before he returns.
    general.enter(general.besiege({.attacker = Name, .army = {{30101, 9000}}, .garrison = {{30101, 10}}}));
    tour.leave(3600);
    carryOnUntil([&] { return !tour.shows("ui_combat_field"); }, "the field goes");
    expectTheGame();
}

TEST_F(LongAbsence, OfTheWholeMachineLeavesTheBattleOn) {
    constexpr double Asleep = 150; // seconds, more than the patience of a server
    const uint16_t port = tour.server.port();
    tour.server.stop();
    tour.server.patience = 1;
    // The shorter patience is set while the server is stopped, and the old port lets the game find
    // it.
    tour.server.start(port);
    tour.enterGame(Name);
    BattlePlayer general(tour);
    general.enter(general.besiege({.attacker = Name, .army = {{30101, 9000}}, .garrison = {{30101, 9000}}}));
    // Works on the sockets beneath the connections, which stay in place here, unlike in
    // cutTheLines.
    const auto setAllReachable = [](bool reachable) {
        forEachPresenter([=](auto& each) { setReachable(each.connection->GetSendSocket(), reachable); });
    };
    const auto isForgotten = [&] {
        size_t lines = 0;
        tour.server.with([&](server::Game& game) {
            for (const auto channel : {server::Channel::Game, server::Channel::Fight})
                lines += game.present.listeners(channel).size();
        });
        return !lines;
    };
    setAllReachable(false);
    // The server must have dropped both lines before they are reachable again, or the old ones
    // would simply carry on.
    EXPECT_TRUE(soon(isForgotten));
    setAllReachable(true);
    // Server and game are moved on by the same 150 seconds, so their clocks stay in step.
    tour.server.pass(Asleep);
    tour.rig->setTime(tour.rig->time() + Asleep);
    tour.until([&] { return general.battle().turn > 5; }, "the battle is told anew");
}

// With an empty prefix a test is called Troubles.InTheChat/LineCut. The tests under the two other
// names run once, without a trouble.
INSTANTIATE_TEST_SUITE_P(, Troubles, testing::Values(LineCut, ServerSilent, GoneAndBack, Background),
                         [](const auto& info) { return TroubleNames[info.param]; });
