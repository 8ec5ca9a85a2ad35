/*
 * Checks the report sheets, from the row in the history to the replay, the sharing and the summary
 * after an absence. A report usually starts on the server, where theatre lets a troop finish its
 * errand; the client downloads it, keeps it in LocalReportCache and draws the sheet for its kind.
 * The fixture adds readers that turn a sheet into one string, and a way to put a made-up report
 * straight into the cache. Much depends on when an answer arrives, so several tests press a button
 * and change the page before they wait for the server.
 */
#include "intel/AtWar.h"

#include "game/data/GridType.h"
#include "game/fight/LocalReportCache.h"
#include "game/fight/model/InvestResultReport.h"
#include "game/fight/model/ReplayReport.h"
#include "game/intel/IntelSystemUtil.h"
#include "game/intel/UI_LoginReport.h"
#include "game/intel/reports/UI_ShareReport.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "support/BattlePlayer.h"
#include "support/GroupPlayer.h"

using server::Game;
using server::Player;
using testing::AllOf;
using testing::HasSubstr;
using testing::MatchesRegex;
using testing::Not;

namespace {

// The other paths are built from sheet, so it has to stay the first declarator.
const std::string sheet = "ui_fightreport:3000/3005/", attacker = sheet + "100001/10000",
                  defender = sheet + "100001/20000", booty = sheet + "100002/10000";

class Reports : public AtWar {
protected:
    // Name and value of each row.
    std::string lines(const std::string& list) {
        // Counts the row tags up from 0 and stops at the first that isn't shown, so a gap would
        // hide the rows behind it. One row reads like "Riflemen|20; ".
        std::string all;
        for (int row = 0; tour.shows(list + "/" + std::to_string(row)); ++row)
            all += texts(list + "/" + std::to_string(row), {1, 2}) + "; ";
        return all;
    }
    std::string buttons() {
        // Tries the buttons in a fixed order and puts a blank after each name, so a sheet with all
        // but delete gives "back play share ".
        std::string all;
        for (const auto& [tag, name] :
             {std::pair{"300", "back "}, {"400", "delete "}, {"500", "play "}, {"700", "share "}})
            if (tour.shows(menu + "3/" + tag)) all += name;
        return all;
    }
    int64_t newestReportOf(const std::string& nick) {
        // The newest report is the last in the player's past. There has to be one, as back() may
        // not be called on an empty list.
        int64_t id = 0;
        tour.server.with(nick, [&](Game&, Player& player) { id = player.past.back().uicid; });
        return id;
    }
    // As if a server had sent it.
    void show(std::shared_ptr<ReportBase> report) {
        // The report goes into the cache first, under the made-up id 77, so that
        // ShowReportFromOutside finds it there and needs no server. Later calls use the same id
        // again.
        LocalReportCache::getInstance()->SaveReport(77, report);
        intelligence().ShowReportFromOutside(77, report->getType());
        tour.run(0.1);
    }
};

} // namespace

TEST_F(Reports, TellOfAnAttackThatWasAnnouncedAndFought) {
    const int64_t raid =
        theatre.send({Troop::Rob, theatre.home, {{Theatre::Tanks + 1, 40}}, 2, {}, 600, "Bob"});
    theatre.openMenu(Theatre::Enemy);
    EXPECT_EQ(texts(Theatre::row(0), {3, 6}), "Warning|Unknown troops");
    theatre.arrive(raid);
    EXPECT_EQ(texts(Theatre::row(0), {3, 6}), "Warning|Warning");
    theatre.fightOut();
    EXPECT_EQ(theatre.rowCount(), 0);

    theatre.openMenu(Theatre::Reports);
    EXPECT_EQ(texts(Theatre::row(0), {3, 6, 5}),
              "[Defence] Report|Plunder report|City " + cellText(theatre.home));
    EXPECT_TRUE(tour.shows(Theatre::row(0) + "/#unread") && hasBadge(28));
    // The first round has to download the report and the second finds it in the cache. Both must
    // show the same sheet, and the unread mark must not come back.
    for (const char* time : {"downloaded", "from the cache"}) {
        SCOPED_TRACE(time);
        theatre.openRow(0);
        EXPECT_EQ(tour.text(attacker + "/1") + tour.text(defender + "/1"), "BobAda");
        // The columns after the name are strength, loss and rest: 150 - 150 = 0. The booty below
        // is negative because Ada is the one who was robbed.
        EXPECT_EQ(texts(defender + "/1000/0", {1, 2, 3, 4}), "Riflemen|150|-150|0");
        EXPECT_THAT(tour.text(booty + "/2"), MatchesRegex("-[1-9][0-9]+"));
        EXPECT_EQ(buttons(), "back play share ");
        theatre.back();
        EXPECT_FALSE(tour.shows(Theatre::row(0) + "/#unread") || hasBadge(28));
    }
}

TEST_F(Reports, CallACityACityThoughTheMapHasntShownIt) {
    int cell = 0;
    // The city is founded on the server behind the client's back, so the client has to learn from
    // the entry or the report that a city stands there.
    tour.server.with("Bob", [&](Game& game, Player& bob) {
        const server::City& capital = *game.city(bob, bob.uccid);
        cell =
            game.found(bob, capital.map, game.freePlace(), capital.tpid, server::City::Town, "Calais").cell;
    });
    const std::string place = "City " + cellText(cell);
    const int64_t raid = theatre.send({Troop::Rob, cell, {{Theatre::Tanks, 90}}});
    theatre.openMenu(Theatre::Troops);
    EXPECT_EQ(tour.text(Theatre::row(0) + "/5"), "City " + cellText(cell, 3)) << "on the march";
    theatre.arrive(raid);
    theatre.openMenu(Theatre::Enemy);
    EXPECT_EQ(tour.text(Theatre::row(0) + "/5"), place) << "in battle";
    theatre.fightOut();
    theatre.openMenu(Theatre::Reports);
    EXPECT_EQ(tour.text(Theatre::row(0) + "/5"), place) << "afterwards";
    theatre.openRow(0);
    tour.tap(menu + "3/700");
    EXPECT_THAT(tour.text("ui_share:10000/1050/500"), testing::HasSubstr(place));
}

TEST_F(Reports, PlayABattleAgainThatWasLedFromTheList) {
    BattlePlayer commander(tour);
    theatre.arrive(theatre.send({Troop::Rob, theatre.wildLand(0), {{Theatre::Tanks, 60}}}));
    theatre.openMenu(Theatre::Troops);
    // The row of a troop in battle leads to the battlefield, for which the menu has to give way.
    tour.tap(Theatre::row(0));
    commander.awaitField();
    EXPECT_FALSE(tour.shows("IntelligenceSystem_1"));
    commander.leave();
    theatre.fightOut();

    theatre.openReport(0);
    tour.tap(menu + "3/500");
    commander.awaitField();
    EXPECT_FALSE(tour.shows("IntelligenceSystem_1"));
    commander.leave();
    // Leaving the replay leads back to the report it was started from.
    EXPECT_EQ(tour.text(attacker + "/1"), "Ada");
    theatre.back();
    theatre.closeMenu();
    EXPECT_TRUE(tour.shows("ui_hud") && tour.shows(panel + "1000"));
}

TEST_F(Reports, TellWhatSpiesSawToTheirCommanderAlone) {
    tour.server.with("Bob", [](Game& game, Player& bob) {
        for (int id : {10702, 10503, 10505})
            game.city(bob, bob.uccid)->blist.push_back({game.world.newId(), id});
        bob.techs = {20101, 20102, 20301, 20401};
    });
    EXPECT_FALSE(intelligence().ShowLatestCityInvestResult(theatre.bobsCity));
    // Three reports to tell apart: Ada's older one with nine scouts, her newer one with five, and
    // Bob's about Ada's own city, the newest of all. Asking for Bob's city has to find the one
    // with five.
    theatre.happen({Troop::Spy, theatre.bobsCity, {{Theatre::Scouts, 9}}});
    theatre.happen({Troop::Spy, theatre.bobsCity, {{Theatre::Scouts, 5}}});
    theatre.happen({Troop::Spy, theatre.home, {{Theatre::Scouts + 1, 1}}, 0, {}, 600, "Bob"});
    theatre.openReport(0);
    EXPECT_EQ(tour.text(attacker + "/1"), "Bob");
    // What was seen is for the side that sent the spies, so Ada learns who came but gets no
    // section 100003.
    EXPECT_FALSE(tour.shows(sheet + "100003"));
    theatre.closeMenu();

    ASSERT_TRUE(intelligence().ShowLatestCityInvestResult(theatre.bobsCity));
    theatre.waitForAnswers();
    EXPECT_EQ(texts(attacker + "/1000/0", {2, 3, 4}), "5|0|5");
    // The buildings 10503 and 10505 share one row with the levels 3 and 5. The technologies run on
    // into a second row, which has a blank for a name.
    EXPECT_THAT(
        lines(sheet + "100003/10000"),
        MatchesRegex(
            "Grenadiers\\|80; Medium Tank\\|4; Bunker\\|10; Crop\\|[0-9]+; .*Gold\\|[0-9]+; "
            "Government House\\|1; Arms Factory\\|3,5; [^;]*\\|2; .*Technologies\\| [^;]+;  \\| [^;]+; "
            "[^;]+\\|First Lieutenant; "));
    EXPECT_EQ(buttons(), "back ");

    // The view has to open with the technologies from the report, not with the reader's own; 20101
    // and 20102 together give level 2.
    intelligence().ShowTechViewOnTouch(nullptr, eng::Ended);
    tour.opens("TechCenter_1");
    EXPECT_FALSE(tour.shows("IntelligenceSystem_1"));
    EXPECT_EQ(tour.text("TechCenter_1:10000/1"), "Lv.2") << "Bob's centre; Ada has none";
}

TEST_F(Reports, TellOfATransportAsItArrivedAndOfPractice) {
    theatre.happen(
        {Troop::Transport, theatre.secondCity, {{Theatre::Riflemen, 20}}, 1, {500, 0, 0, 0, 6'000'000'000}});
    // Practice ends after the transport, so it takes row 0 and the transport row 1.
    theatre.practise(3, true);
    theatre.openReport(1);
    const std::string transport = "ui_transportreport:5000/3005/";
    EXPECT_EQ(tour.text("ui_transportreport:5000/3002"), "Transport report");
    EXPECT_EQ(texts(transport + "100001", {1, 3, 5, 13, 22}),
              "Ada|Dover|" + cellText(theatre.secondCity, 3) + "|" +
                  tables().GetGameOfficerRankByID(1)->name + "|(none)");
    EXPECT_EQ(texts(transport + "100002/10000", {1, 2, 5}), "500|0|6000000000");
    EXPECT_EQ(lines(transport + "100003/#list"), "Riflemen|20; ");
    theatre.back();

    theatre.openRow(0);
    int level = 0;
    tour.server.with([&](Game& game) { level = game.terrain(Game::Newcomers)[theatre.wildLand(0)].level; });
    // The table holds the yield of one hour on land of this level. Three hours were practised,
    // hence the factor 3 below.
    const GamePractice& hourly = *tables().GetGamePracticeByID(level);
    EXPECT_EQ(texts("UI_PraticeReport:5000/3005/100001", {4, 5}),
              std::to_string(3 * hourly.honor) + "|" + std::to_string(3 * hourly.exp));
    EXPECT_NE(tour.text("UI_PraticeReport:5000/3005/100001/11/12"), "--");
    EXPECT_THAT(tour.text("UI_PraticeReport:5000/3005/100001/1"), HasSubstr("Lv." + std::to_string(level)));
    theatre.back();
    EXPECT_THAT(tour.text(Theatre::row(0) + "/5"), HasSubstr("Lv" + std::to_string(level)));

    // In Europe another land has the same cell.
    for (const auto& [id, entry] : store().GetIntelMap()) {
        // Gives each entry a kind other than the one it had: Oil for Steel, and Steel for anything
        // else. The land known for that cell then no longer matches, so neither its level nor a
        // yield worked out from it may be shown.
        entry->targetCellKind = entry->targetCellKind == ground::Steel ? ground::Oil : ground::Steel;
        EXPECT_THAT(IntelSystemUtil::TargetGridString(entry.get()), Not(HasSubstr("Lv")));
    }
    theatre.openRow(0);
    EXPECT_THAT(texts("UI_PraticeReport:5000/3005/100001", {1, 4, 5}),
                AllOf(Not(HasSubstr("Lv")), HasSubstr("|--|--")));
    theatre.back();
    EXPECT_FALSE(tour.shows("UI_PraticeReport") || hasBadge(28));
}

TEST_F(Reports, TellOfAMarchThatFoundNobodyToFight) {
    const int64_t troop =
        theatre.send({Troop::Rob, theatre.bobsCity, {{Theatre::Riflemen, 120}, {Theatre::Tanks, 35}}});
    // Bob comes under protection while the troop is already on its way, so it arrives without a
    // battle.
    tour.server.with("Bob", [](Game& game, Player& bob) { game.setState(bob, StateNewbie, 1); });
    theatre.arrive(troop);
    theatre.openReport(0);
    EXPECT_FALSE(tour.shows(menu + "3")) << "the adviser says it";
    tour.readBox();

    intelligence().ShowBattlefieldReport(newestReportOf("Ada"), intel::FleeRequest);
    theatre.waitForAnswers();
    // Opened by its id, the same report does get a sheet. A count is written with its change
    // behind it, so the 120 riflemen sent read "0(-120)".
    EXPECT_EQ(lines("ui_transportreport:5000/3005/100003/#list"),
              text("intel", "intel_type_fleereport_text") + "| ; Riflemen|0(-120); Medium Tank|0(-35); ");
}

TEST_F(Reports, StandWhateverAServerPutsIntoThem) {
    // Gathers odd input in one report: empty names, an unknown unit and item, a negative picture,
    // stars from 0 to 6, and far fewer result slots than start slots.
    auto battle = std::make_shared<ReplayReport>();
    battle->attackerId = self().getPlayerID();
    battle->attackerName = battle->defenderName = "";
    battle->startSlots.resize(34);
    battle->startSlots[2] = {Theatre::Riflemen, 10};
    battle->startSlots[9] = {12345, 1};
    battle->startSlots[31] = {31502, 7};
    battle->resultSlots = {{}, {}, {Theatre::Riflemen, 4}};
    for (int star : {4, 0, 6, 1, 1})
        battle->officers.push_back({.picture = -5, .level = 99, .star = star, .attacker = false});
    // INT64_MIN has no positive counterpart in 64 bits, so its sign has to be written without
    // negating the value. The sheet has a fifth place for which no amount is given, and that place
    // reads -1.
    battle->amounts = {500, -200, 0, INT64_MIN};
    battle->items = {{9999, 1}, {300401, 4}};
    battle->gridType = 1;
    battle->supportBefore = 300;
    battle->supportAfter = 250;
    show(battle);
    EXPECT_EQ(tour.text(attacker + "/1") + "|" + tour.text(defender + "/1"), "Ada|Unknown troops");
    // Slot 2 began with 10 and ended with 4, a loss of 6. Slot 31 lies beyond the three result
    // slots, and its seven count as unharmed.
    EXPECT_EQ(texts(attacker + "/1000/0", {2, 3, 4}), "10|-6|4");
    EXPECT_EQ(texts(defender + "/1000/0", {1, 3, 4}), "Bunker|0|7");
    EXPECT_EQ(tour.text(defender + "/33"), "Lv99");
    EXPECT_TRUE(tour.shows(defender + "/34"));
    EXPECT_FALSE(tour.shows(attacker + "/14")) << "the frame of an officer who wasn't there";
    EXPECT_EQ(tour.at(defender + "/12")->color(), (eng::Color{255, 160, 0}));
    EXPECT_EQ(tour.at(defender + "/32")->color(), (eng::Color{255, 255, 255}));
    EXPECT_EQ(texts(booty, {1, 2, 3, 4, 5}), "+500|-200|+0|-9223372036854775808|-1");
    // Support fell from 300 to 250, written as the new value with the old one and the change
    // behind it. The unknown item 9999 gets no row in the list below.
    const std::string support = "City support|250 (300-50); ";
    EXPECT_EQ(lines(sheet + "100003/10000"), tables().GetGameItemByID(300401)->name + "|4; " + support);
    EXPECT_EQ(buttons(), "back play ");
    const std::string watch = menu + "3/500";
    EXPECT_EQ(View(tour.at(watch)).as<eng::Button>()->look(), eng::Button::Off);
    tour.tap(watch);
    tour.readBox(); // no turns to watch

    battle->resultSlots[2].count = 0;
    show(battle);
    EXPECT_EQ(lines(sheet + "100003/10000"), support) << "nobody came back with the items";

    auto quest = std::make_shared<QuestReport>();
    quest->amounts = {120, -40};
    intelligence().DoLoadQuestReportData(quest);
    EXPECT_EQ(tour.text("ui_fightreport:3000/3002") + tour.text(attacker + "/#nameless"),
              "Campaign: Attacker");
    EXPECT_EQ(texts(booty, {1, 2}), "+120|-40");
    EXPECT_EQ(buttons(), "back delete play ");

    show(std::make_shared<InvestResultReport>());
    EXPECT_FALSE(tour.shows(sheet + "100003"));
    // Without data the sheet still opens and shows dashes, and a single step back has to close it
    // together with the menu.
    intelligence().DoLoadPracticeReportData(nullptr);
    EXPECT_EQ(tour.text("UI_PraticeReport:5000/3005/100001/4"), "--");
    theatre.back();
    EXPECT_FALSE(tour.shows("IntelligenceSystem_1") || tour.shows("UI_PraticeReport"));
}

TEST_F(Reports, ThatComeAfterTheMenuHasClosedOnlyTakeTheMaskDown) {
    theatre.happen({Troop::Transport, theatre.secondCity});
    theatre.practise(1, true);
    theatre.happen({Troop::Rob, theatre.wildLand(0)});
    theatre.send({Troop::Spy, theatre.bobsCity});
    // The history rows are the battle, the practice and the transport, newest first; the last pair
    // is the spying march. Each kind gets its own answer, which might open a sheet.
    for (const auto& [tab, row] : {std::pair{Theatre::Reports, 0},
                                   {Theatre::Reports, 1},
                                   {Theatre::Reports, 2},
                                   {Theatre::Troops, 0}}) {
        theatre.openMenu(tab);
        // The mask proves that the answer is still on its way when the menu is closed. Waiting
        // before the close would defeat the test.
        tour.at(Theatre::row(row))->deliver(eng::Ended, {});
        ASSERT_TRUE(isMasked());
        tour.at("ui_menu_bg:10000/2")->deliver(eng::Ended, {});
        theatre.waitForAnswers();
        EXPECT_FALSE(tour.shows("IntelligenceSystem_1") || tour.shows("UI_PraticeReport"));
    }
}

TEST_F(Reports, LetHimGoOnWhenTheReplayThatHeLeftComesOrIsRefused) {
    theatre.happen({Troop::Rob, theatre.wildLand(0), {{Theatre::Tanks, 60}}});
    const int64_t other = newestReportOf("Ada");
    theatre.openReport(0);
    theatre.closeMenu();
    theatre.happen({Troop::Rob, theatre.wildLand(1), {{Theatre::Tanks, 90}}});
    const int64_t asked = newestReportOf("Ada");
    const auto read = [&](int64_t id) { intelligence().ShowReportFromOutside(id, intel::BattleRequest); };
    // Opens the report, starts its replay and does something else before the replay can arrive.
    // The last wait lets the late answer, or the refusal, meet the changed page.
    const auto playAndTurnTo = [&](const std::function<void()>& something) {
        read(asked);
        theatre.waitForAnswers();
        tour.at(menu + "3/500")->deliver(eng::Ended, {});
        something();
        theatre.waitForAnswers();
    };
    const auto readOther = [&] { read(other); };
    playAndTurnTo(readOther);
    EXPECT_FALSE(UI_Warning::getInstance()->isShowing(msg::ReportIncomplete)) << "the other isn't played";

    BattlePlayer viewer(tour);
    playAndTurnTo([&] { viewer.awaitField(); });
    tour.tap(viewer.place("100001/100004"));
    // A second copy of the replay arrives while the first is playing. It must not start the battle
    // over, which the turn number would show.
    hub().DoDownloadReplay(asked, ReportBase::Battle, 0, then::Report); // as he had touched the button twice
    theatre.waitForAnswers();
    EXPECT_EQ(viewer.battle().turn, 2) << "the replay goes on";
    viewer.leave();

    // The order matters: the cached copy goes first, so that pressing play has to ask the server
    // again; then the bare report is fetched, and only then erased on the server. The sheet still
    // opens from the cache, but the replay is refused.
    LocalReportCache::getInstance()->RemoveReport(asked);
    read(asked);
    theatre.waitForAnswers();
    tour.server.with([&](Game& game) { game.world.reports.erase(asked); });
    // One refusal for each of the three calls of playAndTurnTo below.
    for (int time = 0; time < 3; ++time) tour.expect("CMD_STATUS\":2");
    playAndTurnTo(readOther);
    EXPECT_EQ(tour.text(attacker + "/1000/0/2"), "60");
    playAndTurnTo([] { intelligence().TurnToArmy(); });
    EXPECT_FALSE(tour.shows(menu + "1/800")) << "the history";
    playAndTurnTo([&] { tour.at("ui_menu_bg:10000/2")->deliver(eng::Ended, {}); });
    EXPECT_FALSE(tour.shows("IntelligenceSystem_1"));
}

TEST_F(Reports, OfAStrangersLineOpenOnlyAsBattleOrSpying) {
    theatre.happen({Troop::Rob, theatre.wildLand(0), {{Theatre::Tanks + 1, 40}}, 1, {}, 600, "Bob"});
    const int64_t id = newestReportOf("Bob");
    tour.server.with([&](Game& game) { game.world.closed.erase(id); }); // he has shown it
    // None of these kinds may open anything or even put up the mask, though the report itself
    // exists and opens below as kind 1.
    for (int kind : {0, 3, 4, 5, -1, 6}) {
        intelligence().ShowReportFromOutside(id, kind);
        EXPECT_FALSE(tour.shows("IntelligenceSystem_1") || isMasked()) << kind;
    }
    intelligence().ShowReportFromOutside(id, 1);
    theatre.waitForAnswers();
    EXPECT_EQ(tour.text(attacker + "/1"), "Bob");
    theatre.back();
    EXPECT_FALSE(tour.shows("IntelligenceSystem_1"));

    tour.expect("CMD_STATUS\":2");
    intelligence().ShowReportFromOutside(id + 1000, 1);
    theatre.waitForAnswers();
    EXPECT_TRUE(tour.shows(menu + "1/800")) << "there is none, so the history shows";
}

TEST_F(Reports, AreSharedWithTheGroupOnlyWithAComment) {
    // The assignment inside the index enters Ada in group 5 and creates the group in one step.
    tour.server.with("Ada", [](Game& game, Player& ada) { game.world.groups[ada.clubid = 5].clubid = 5; });
    theatre.happen({Troop::Rob, theatre.wildLand(0)});
    theatre.openReport(0);
    // Returns how often the adviser spoke meanwhile. After a refusal the dialog is still open, so
    // it is opened only when it is missing; ticking is a tap and would take an earlier tick off
    // again.
    const auto share = [&](bool ticked, const std::string& comment) {
        if (!tour.shows("ui_share")) tour.tap(menu + "3/700");
        tour.run(0.4);
        if (ticked) tour.tap("ui_share:10000/1000/300");
        if (!comment.empty()) tour.type("ui_share:10000/2", comment);
        const int spoken = UI_Warning::getInstance()->spoken;
        tour.tap("ui_share:10000/4000");
        tour.run(4);
        return UI_Warning::getInstance()->spoken - spoken;
    };
    EXPECT_FALSE(share(false, "to nobody"));
    EXPECT_FALSE(tour.shows("ui_share"));
    EXPECT_TRUE(share(true, ""));
    EXPECT_TRUE(tour.shows("ui_share"));
    // The tick from the call before is still set, hence false here.
    EXPECT_TRUE(share(false, std::string(30, 'W')));
    EXPECT_FALSE(tour.shows("ui_share"));
    const int64_t id = newestReportOf("Ada");
    tour.server.with([&](Game& game) {
        const auto& shared = game.world.groups[5].shared;
        ASSERT_EQ(shared.size(), 1u);
        EXPECT_EQ(shared[0].rid, id);
        EXPECT_THAT(shared[0].rc, MatchesRegex("W{15,29}")) << "as much as the box has room for";
    });

    tour.server.stop();
    tour.expect("connect");
    tour.run(3);
    EXPECT_EQ(share(true, "to nobody"), 1) << "that the server doesn't answer";
}

TEST_F(Reports, AreSharedWithoutACommentByTheDirectButtons) {
    Fellow cy(tour.server, "Cy");
    tour.server.with("Ada", [](Game& game, Player& ada) {
        game.world.groups[ada.clubid = game.playerNamed("Cy")->clubid = 5].clubid = 5;
    });
    // The group was made on the server alone, so the client's own copy is set by hand.
    self().setPlayerClubID(5);
    const auto share = [&](const char* button) {
        View(tour.at(menu + "3/4000")).show(); // no button of this layout brings them up
        tour.tap(menu + "3/4000/" + button);
        tour.run(1);
        EXPECT_FALSE(tour.shows(menu + "3/4000"));
    };
    // Buttons 1 and 2 speak in channels 1 and 3. Each round fights a new battle, so the line that
    // Cy has to hear carries an id of its own.
    for (const auto& [button, channel] : {std::pair{"1", "\"cchan\":1"}, {"2", "\"cchan\":3"}}) {
        theatre.happen({Troop::Rob, theatre.wildLand(0)});
        theatre.openReport(0);
        requests({});
        share(button);
        EXPECT_EQ(requests({"[SHR]", channel}), 1);
        EXPECT_TRUE(
            cy.heard(IntelSystemUtil::buildShareLine(newestReportOf("Ada"), 1, "Ada VS Unknown troops")));
        theatre.back();
    }
    theatre.openReport(0);
    share("3");
    const int64_t id = newestReportOf("Ada");
    tour.server.with([&](Game& game) {
        // One and not three: the two lines in the chat don't count as reports shared with the
        // group.
        ASSERT_EQ(game.world.groups[5].shared.size(), 1u);
        EXPECT_EQ(game.world.groups[5].shared[0].rid, id);
    });
}

TEST_F(Reports, KeepTheirKindWhenTheyAreOpenedWithoutTheirEntry) {
    const std::tuple<int32_t, int32_t, const char*> marches[] = {
        {Troop::Rob, theatre.wildLand(0), "Plunder report"},
        {Troop::Conquer, theatre.wildLand(1), "Conquest report"},
        {Troop::Rob, theatre.bobsCity, "Plunder report"},
        {Troop::Conquer, theatre.bobsCity, "Conquest report"}};
    for (const auto& [errand, target, title] : marches) {
        theatre.happen({errand, target, {{Theatre::Tanks, 90}}});
        // BattleRequest doesn't tell plundering from conquest, so the title has to come from the
        // report itself. Both errands are tried on land and on a city.
        intelligence().ShowReportFromOutside(newestReportOf("Ada"), intel::BattleRequest);
        theatre.waitForAnswers();
        EXPECT_EQ(tour.text("ui_fightreport:3000/3002"), title) << target;
        theatre.back();
    }
}

TEST_F(Reports, AreFetchedAgainWhenTheCacheHasLostThem) {
    theatre.happen({Troop::Rob, theatre.wildLand(0)});
    const int64_t id = newestReportOf("Ada");
    theatre.openReport(0);
    LocalReportCache::getInstance()->RemoveReport(id);
    tour.tap(menu + "3/700");
    // The sheet is still on show, but sharing needs the cached report. The client says so and
    // fetches it again, after which the same button works.
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::ReportIncomplete));
    tour.readBox();
    theatre.waitForAnswers();
    tour.tap(menu + "3/700");
    tour.tap("ui_share:10000/9000");

    // Takes the report out of the cache but leaves its row in the history, as the count at the end
    // shows.
    intelligence().ItemDelete();
    theatre.waitForAnswers();
    EXPECT_FALSE(LocalReportCache::getInstance()->find(id));
    theatre.openRow(0);
    intelligence().OnDownloadreportFail();
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::BattleCannotOpen));
    tour.readBox();
    theatre.waitForAnswers();
    EXPECT_EQ(theatre.rowCount(), 1);
}

TEST_F(Reports, AreSharedInTheChatAndOpenedThereByAnother) {
    GroupPlayer ada(tour);
    auto cy = std::make_unique<Fellow>(tour.server, "Cy");
    tour.server.with("Cy", [](Game& game, Player& him) { him.hinfo = game.playerNamed("Ada")->hinfo; });
    theatre.happen({Troop::Rob, theatre.bobsCity, {{Theatre::Tanks, 90}}});
    const int64_t id = newestReportOf("Ada");
    theatre.openReport(0);
    tour.tap(menu + "3/700");
    tour.run(0.4);
    tour.tap("ui_share:10000/1000/100");
    tour.type("ui_share:10000/2", "Look!");
    tour.tap("ui_share:10000/4000");
    tour.hears(msg::ReportShared);
    EXPECT_TRUE(cy->heard(IntelSystemUtil::buildShareLine(id, 1, "Ada VS Bob")));
    // Cy leaves here, before the client itself signs in under that name.
    cy.reset();

    hub().restartGame(false);
    LocalReportCache::getInstance()->RemoveReport(id); // his is another phone
    // The name has to be set before takeUp, after which the client plays as Cy.
    eng::store::setText("useraccount", "Cy");
    tour.takeUp();
    ASSERT_EQ(self().getPlayerNick(), "Cy");
    tour.tap("ui_chat:4566");
    tour.tap("ui_mail:4441/4620/4669/4672/1219/100000/4514");
    theatre.waitForAnswers();
    EXPECT_EQ(tour.text(attacker + "/1") + tour.text(defender + "/1"), "AdaBob");
    EXPECT_EQ(texts(attacker + "/1000/0", {1, 2}), "Medium Tank|90");
    EXPECT_EQ(buttons(), "back play ");
}

TEST_F(Reports, SumUpAnHourAwayButNotTenMinutes) {
    const std::string figures = "ui_denglubaogao:4434";
    // 590 seconds are nine minutes and fifty, just short of the ten that still bring no summary.
    tour.leave(590);
    EXPECT_FALSE(tour.shows(figures));

    // The three raids are over within the 3725 seconds of absence, which read 01:02:05. Two are
    // Ada's attacks and one is Bob's, hence "2|1" and three rows in the history.
    theatre.send({Troop::Rob, theatre.home, {{Theatre::Tanks + 1, 40}}, 1, {}, 600, "Bob"});
    theatre.send({Troop::Rob, theatre.wildLand(0), {{Theatre::Tanks, 30}}});
    theatre.send({Troop::Rob, theatre.wildLand(1), {{Theatre::Tanks, 30}}});
    tour.server.with("Ada", [](Game& game, Player& ada) {
        // The research ends a minute from now, in milliseconds, well within the absence, so the
        // summary has to name it.
        ada.ptlist.push_back(
            {.timerid = 1, .tftime = game.now() + 60'000, .ttype = TimerResearch, .tpara1 = 20101});
    });
    tour.leave(3725);
    tour.opens(figures);
    EXPECT_FALSE(tour.shows(panel + "1000"));
    EXPECT_THAT(tour.text("ui_denglubaogao:4640/4641"), MatchesRegex("01:02:0[56]"));
    EXPECT_EQ(texts(figures, {4622, 4620}), "2|1");
    EXPECT_THAT(tour.text(figures + "/4635/4495"), MatchesRegex("[1-9][0-9]+"));
    EXPECT_EQ(tour.text(figures + "/4639/5000/4406"), tables().GetGameBuildingByID(20101)->bname);
    EXPECT_EQ(texts(figures + "/4624/6000", {4406, 4407}), "30|Wounded 30");

    tour.tap(figures + "/4616");
    theatre.waitForAnswers();
    EXPECT_EQ(theatre.rowCount(), 3);
    theatre.closeMenu();
    EXPECT_TRUE(tour.shows(panel + "1000"));
}

TEST_F(Reports, OfAnAbsenceLeadToTheProtectionWhileItLasts) {
    currentCity()->region = 0;
    // With 0 the protection ends at this very moment, with 3600 it has an hour left. serverTime
    // counts seconds and finish milliseconds, hence the factor 1000.
    for (const int64_t left : {0, 3600}) {
        self().timerList = {
            {.finish = (rules().serverTime() + left) * 1000, .kind = TimerState, .para1 = StateNewbie}};
        hub().DosetLogoutTime(0); // he has just started the game
        UI_LoginReport::getInstance()->showLoginReport();
        tour.closeFrame();
        EXPECT_EQ(tour.shows("ui_newprotect"), left > 0);
        tour.run(0.5);
    }
}
