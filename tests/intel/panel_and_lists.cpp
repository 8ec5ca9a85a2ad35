/*
 * Plays the client against a test server and checks what the small intelligence panel and the
 * menu's lists show. Both suites are aliases of one fixture, so googletest reports two names for
 * tests that share its helpers. A test sends troops through theatre, moves time on or touches
 * widgets through tour, and then reads the widgets by path or asks the client's own objects. Many
 * checks read countdowns that run while the test plays, so their patterns leave a few seconds of
 * room, and a step added before one can push it out of range.
 */
#include "intel/AtWar.h"

#include "game/intel/common.h"
#include "game/map/CMap.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "support/CityPlayer.h"
#include "support/MarchPlayer.h"

using testing::MatchesRegex;

using Panel = AtWar;
using Lists = AtWar;

TEST_F(Panel, AnnouncesAnAttackUntilItIsSeenAndLeadsToItsPlace) {
    // Looks at the button four times, a quarter of a second apart, and calls it blinking if it saw
    // more than one look. Each call therefore uses up a second of the countdowns below.
    const auto blinks = [&] {
        std::set<int> looks;
        for (int tick = 0; tick < 4; ++tick, tour.run(0.25))
            looks.insert(View(tour.at(panel + "1000")).as<eng::Button>()->look());
        return looks.size() > 1;
    };
    EXPECT_FALSE(blinks());
    theatre.send({.errand = Troop::Transport, .target = theatre.home, .commander = "Bob"});
    EXPECT_FALSE(blinks()) << "goods are no threat";
    theatre.send({.errand = Troop::Rob, .target = theatre.secondCity, .seconds = 77, .commander = "Bob"});
    EXPECT_TRUE(blinks());
    EXPECT_TRUE(hasBadge(22));

    theatre.openPanel();
    tour.tap(panel + "4000");
    // 77 seconds are 1:17, so the pattern leaves two to four seconds for the blink check and the
    // taps before it.
    EXPECT_THAT(tour.text(panel + "2000/10000/10/2"), MatchesRegex("1:1[3-5]"));
    EXPECT_FALSE(tour.shows(panel + "2000/10000/20"));
    // Opening the panel on the warning counts as having seen it. News replace the entries, so that
    // knowledge has to outlive them.
    theatre.tellNews();
    EXPECT_FALSE(blinks()) << "the same warning again";
    EXPECT_FALSE(hasBadge(22));

    tour.goToCity();
    tour.tap(panel + "2000/10000/10");
    tour.run(1);
    EXPECT_TRUE(hub().hud->showsMap);
    EXPECT_NEAR(hub().map->m_ptViewCentre.x, cellX(theatre.secondCity), 2);
}

TEST_F(Panel, ShowsTickedMarchesThenFightsThenWarnings) {
    // Names what the first four rows show: a fight by the cell it is fought on, another entry by
    // its subject, here the id of the troop. A row without an entry is skipped.
    const auto news = [&] {
        std::vector<int64_t> subjects;
        for (int row = 0; row < 4; ++row)
            if (const auto* entry = intelligence().panel.GetIntelByRow(intelligence().panel.GetRow(row)))
                subjects.push_back(entry->isFight() ? entry->targetCell : entry->subjectId);
        return subjects;
    };
    std::vector<int64_t> raids, own;
    for (int i = 0; i < 3; ++i)
        raids.push_back(theatre.send({.errand = Troop::Rob, .target = theatre.home, .commander = "Bob"}));
    for (int i = 0; i < 2; ++i) theatre.arrive(theatre.send({Troop::Rob, theatre.wildLand(i)}));
    // Five entries compete for four rows. The fights come first, the later one on top, then the
    // warnings in the order they were sent, so raids[2] finds no place.
    EXPECT_THAT(news(), testing::ElementsAre(theatre.wildLand(1), theatre.wildLand(0), raids[0], raids[1]));
    EXPECT_EQ(intelligence().panel.GetIntelByBtn(intelligence().panel.menuButton), nullptr);

    for (int i = 0; i < 5; ++i) own.push_back(theatre.send({Troop::Spy, theatre.bobsCity}));
    theatre.openMenu(Theatre::Enemy);
    tour.tap(menu + "1/600/1");
    // Row i holds own[i]. The fifth tick goes beyond the four that fit and costs the oldest,
    // own[0], its tick, as the box of row 0 shows afterwards.
    for (int row = 0; row < 5; ++row) tour.tap(Theatre::row(row) + "/11/12");
    EXPECT_THAT(news(), testing::ElementsAre(own[4], own[3], own[2], own[1]));
    EXPECT_FALSE(View(tour.at(Theatre::row(0) + "/11/12")).as<eng::CheckBox>()->selected());
    tour.tap(Theatre::row(3) + "/11/12");
    EXPECT_THAT(news(), testing::ElementsAre(own[4], own[2], own[1], theatre.wildLand(1)));
}

// The second raid is sent later but needs 90 seconds against 900, so panel and list have to sort
// by arrival and not by sending. The pattern admits 1:30 down to 1:20.
TEST_F(Panel, NamesTheThreatFirstThatComesFirst) {
    theatre.send({.errand = Troop::Rob, .target = theatre.home, .seconds = 900, .commander = "Bob"});
    theatre.send({.errand = Troop::Rob, .target = theatre.secondCity, .seconds = 90, .commander = "Bob"});
    theatre.openPanel();
    tour.tap(panel + "4000");
    EXPECT_THAT(tour.text(panel + "2000/10000/10/2"), MatchesRegex("1:[23][0-9]"));
    theatre.openMenu(Theatre::Enemy);
    EXPECT_EQ(tour.text(Theatre::row(0) + "/5"), "City " + cellText(theatre.secondCity));
    EXPECT_EQ(tour.text(Theatre::row(1) + "/5"), "City " + cellText(theatre.home));
}

TEST_F(Panel, GivesEachTroopItsOwnTime) {
    // The thirty seconds above the full hour keep the first two times from falling a minute lower
    // while the test runs: 3630 reads 01:00 and 7230 reads 02:00. Five hours of practice have no
    // such reserve and read 04:59.
    theatre.send({.errand = Troop::Spy, .target = theatre.bobsCity, .seconds = 3630});
    theatre.send({.errand = Troop::Spy, .target = theatre.bobsCity, .seconds = 7230});
    theatre.practise(5, false);
    theatre.openPanel();
    self().troopIdList.push_front(99); // one that the store doesn't hold
    tour.run(2);
    std::string times;
    // The unknown id in front would shift the times by a row if rows and troops were matched by
    // position. Three times in the result show that it gets no row either.
    for (eng::Node* row : tour.at(panel + "2000/20000/1000")->children())
        times += View(static_cast<eng::Widget*>(row))[5].as<eng::Label>()->text().substr(0, 5) + " ";
    EXPECT_EQ(times, "01:00 02:00 04:59 ");
}

TEST_F(Panel, IsDraggedWithinTheScreenAndStaysThereAfterARestart) {
    const auto place = [&] { return tour.at(panel + "1000")->pos(); };
    // A move of 31 units is too short for a drag: the button keeps its place and the touch opens
    // the panel.
    drag({200, 200}, {231, 200});
    EXPECT_EQ(place(), eng::Point(200, 200));
    EXPECT_TRUE(tour.shows(panel + "2000")) << "so little is a tap";

    // The button keeps 108 units from each edge of the 1920 by 1080 screen: {0, 500} ends at (108,
    // 500) and {1919, 1079} at (1812, 972). The last target needs no clamping and is the place
    // expected after the restart, so both have to be changed together.
    for (const eng::Point to : {eng::Point{0, 500}, {1919, 1079}, {900, 560}, {1500, 0}, {1700, 900}}) {
        drag(place(), to);
        EXPECT_EQ(place(), eng::Point(std::clamp(to.x, 108.f, 1812.f), std::clamp(to.y, 108.f, 972.f)));
        const eng::Widget* body = tour.at(panel + "2000");
        EXPECT_TRUE(body->visible() && body->pos().x >= 0 && body->pos().y >= 0 &&
                    body->pos().x + body->size().w <= 1920 && body->pos().y + body->size().h <= 1080);
        EXPECT_EQ(tour.at(panel + "2000/1")->worldPos(), place() + eng::Point(42, -74));
    }

    hub().restartGame(false);
    tour.takeUp();
    EXPECT_EQ(place(), eng::Point(1700, 900));
    theatre.openMenu(Theatre::Troops);
}

// The panel has to return with its body open and the arrow still on its button, after three frames
// in a row. A call to show it while a frame is up may not bring it out early.
TEST_F(Panel, MakesRoomForTheFrameAndComesBackAsItWas) {
    UI_Commonbg* frame = UI_Commonbg::getInstance();
    theatre.openPanel();
    UI_NewGuide::getInstance()->showGuideArrow(intelligence().panel.switchButton, "guide14");
    for (int type : {FrameTrade, FrameClub, FrameIntelligence}) {
        frame->showmenubg(type);
        intelligence().ShowIntelligenceSmallMenu(); // as a briefing does when it closes
        EXPECT_FALSE(tour.shows(panel + "1000") || tour.shows(panel + "2000")) << type;
        frame->closemenu(false);
        EXPECT_TRUE(tour.shows(panel + "2000") && tour.shows(panel + "1000/#guidearrow")) << type;
    }
    // Hiding it while the frame is up has to win over the state from before the frame, so closing
    // the frame leaves it hidden.
    frame->showmenubg(FrameTrade);
    intelligence().HideIntelligenceSmallMenu(); // and when it opens
    frame->closemenu(false);
    EXPECT_FALSE(tour.shows(panel + "1000"));
}

TEST_F(Panel, LiesBelowPopUpsAndFoldsUpForTools) {
    const auto isOpen = [&] { return tour.shows(panel + "2000"); };
    MarchPlayer scout(tour);
    theatre.openPanel();
    scout.tapCell(theatre.wildLand(0));
    EXPECT_TRUE(isOpen()) << "the tools stand beside it";
    tour.tap("ui_hud:2400");
    tour.run(1);
    EXPECT_FALSE(tour.rig->tap(tour.at(panel + "1000")));
    tour.tap("ui_mining:10000/#close");

    // From here the button stands in the middle of the screen, where the open panel would be in
    // the way of the cell's tools, so the tap on the cell has to fold it up.
    drag({200, 200}, {1010, 430});
    theatre.openPanel();
    scout.tapCell(theatre.wildLand(1));
    EXPECT_FALSE(isOpen());

    tour.goToCity();
    CityPlayer mayor(tour);
    const eng::Widget* government = mayor.city().placedBuilding(10101);
    drag({1010, 430}, government->worldPos() + eng::Point{100, -180});
    theatre.openPanel();
    mayor.tap(government->pos());
    EXPECT_EQ(mayor.city().selectedBuilding, government);
    EXPECT_FALSE(isOpen());
}

TEST_F(Panel, LeadsToATroopAndGivesTheRowOfAnArrivedOneToItsFight) {
    const int64_t raid = theatre.send({Troop::Rob, theatre.wildLand(2)});
    tour.server.with([=](server::Game& game) { game.world.troops.at(raid).tbtime -= 100'000'000; });
    theatre.openMenu(Theatre::Enemy);
    tour.tap(menu + "1/600/1");
    const int64_t march = IntelSystemUtil::GetIntelByTroopID(raid)->id;
    // Sets the box without a touch, so it takes reloadCheckList to carry the tick over. The list
    // has to be open for this.
    View(tour.at(Theatre::row(0) + "/11/12")).lit(true);
    intelligence().reloadCheckList();
    EXPECT_TRUE(intelligence().isChecked(march));
    theatre.closeMenu();
    theatre.tellNews();

    tour.goToCity();
    tour.tap(panel + "2000/20000/1000/" + std::to_string(theatre.wildLand(2)));
    tour.run(1);
    EXPECT_TRUE(hub().hud->showsMap);
    EXPECT_NEAR(hub().map->m_ptViewCentre.x, cellX(theatre.wildLand(2)), 2);

    auto fight = IntelSystemUtil::GetFakeFightIntelligence();
    const int64_t fightEntry = fight->id;
    ASSERT_EQ(intelligence().panel.GetIntelId(0), march);
    intel::replaceEntriesBy(std::move(fight));
    // The march gives its row up to the fight instead of standing beside it: row 0 changes from
    // march to fightEntry, and row 1 answers 0, which means no entry.
    intelligence().DoRefreshListTimeup();
    EXPECT_EQ(intelligence().panel.GetIntelId(0), fightEntry);
    EXPECT_EQ(intelligence().panel.GetIntelId(1), 0);
}

TEST_F(Panel, IsAsHighAsItsRows) {
    const auto height = [&] { return tour.at(panel + "2000/#plate")->size().h; };
    theatre.openPanel();
    // 28 units of frame and 88 for each row make 116, 204, 292 and 380. The fifth troop adds
    // nothing, as the panel ends at four rows.
    for (float rows : {1, 2, 3, 4, 4}) {
        theatre.send({Troop::Spy, theatre.bobsCity});
        theatre.waitForAnswers();
        EXPECT_EQ(height(), 28 + 88 * rows);
    }
    tour.tap(panel + "4000");
    EXPECT_EQ(height(), 28 + 88);
}

TEST_F(Lists, OfferABattleOnTheTappedCellWhileItLasts) {
    const std::string watch = "ui_Maptoolmenu:4000/20";
    const int64_t raid = theatre.send({Troop::Rob, theatre.wildLand(0)});
    // The cell is tapped just once, so the button has to come and go in the open tools by itself.
    MarchPlayer(tour).tapCell(theatre.wildLand(0));
    EXPECT_FALSE(tour.shows(watch));
    theatre.arrive(raid);
    EXPECT_TRUE(tour.shows(watch));
    theatre.fightOut();
    EXPECT_FALSE(tour.shows(watch));
}

TEST_F(Lists, FollowATroopFromItsMarchIntoBattleByThemselves) {
    theatre.send({.errand = Troop::Rob, .target = theatre.wildLand(0), .seconds = 5});
    theatre.openMenu(Theatre::Troops);
    EXPECT_THAT(texts(Theatre::row(0), {6, 3, 4}), MatchesRegex("Plunder\\|200\\|00:00:0[2-4]"));
    tour.until([&] { return tour.text(Theatre::row(0) + "/6") == "In battle"; },
               "the row knows of the battle", 7);
    theatre.openMenu(Theatre::Enemy);
    EXPECT_EQ(texts(Theatre::row(0), {3, 6}), "Battle|Plunder");
}

TEST_F(Lists, HearWhoHasTurnedBackOrWasSentHome) {
    // Isolates one change: the heartbeat delivers what was still waiting, call alters the world,
    // and tellTime passes that on. Without the first step, older news could bring about the effect
    // that is expected from call.
    const auto advance = [&](const std::function<void(server::Game&)>& call) {
        tour.server.with("Ada", [&](server::Game& game, server::Player& ada) {
            game.heartbeat(ada); // what was told before
            call(game);
            game.tellTime(ada);
        });
        theatre.waitForAnswers();
    };
    for (const int errand : {Troop::Rob, Troop::Spy}) {
        const int64_t troop = theatre.send({.errand = errand, .target = theatre.home, .commander = "Bob"});
        theatre.openMenu(Theatre::Enemy);
        EXPECT_EQ(theatre.rowCount(), 1);
        advance([=](server::Game& game) { game.sendHome(game.world.troops.at(troop)); });
        EXPECT_EQ(theatre.rowCount(), 0);
        EXPECT_FALSE(tour.shows(menu + "1/500/10"));
    }

    const int32_t field = theatre.wildLand(0);
    const int64_t guard = theatre.send({Troop::Dispatch, field});
    tour.server.with("Ada", [=](server::Game& game, server::Player& ada) {
        game.claim(server::Game::Newcomers, field, *game.city(ada, ada.uccid));
    });
    theatre.arrive(guard);
    theatre.openMenu(Theatre::Troops);
    EXPECT_EQ(tour.text(Theatre::row(0) + "/6"), text("officer", "camp"));
    advance([=](server::Game& game) {
        game.land(server::Game::Newcomers, field)->owner = 0;
        game.breakCamps();
    });
    EXPECT_EQ(tour.text(Theatre::row(0) + "/6"), "Return");
}

TEST_F(Lists, KnowWithTheNewsWhoHasComeHome) {
    const auto away = [] {
        return std::ranges::count_if(currentCity()->officerIdList, [](int64_t id) {
            return store().GetUserOfficerByID(id)->state != UserOfficer::Idle;
        });
    };
    const int64_t troop = theatre.send({Troop::Withdraw, theatre.home});
    EXPECT_EQ(away(), 1);
    // Ends the journey now: tftime is set first, advance settles the arrival, and tellTime tells
    // of it. Officer and troop list have to be right after this one piece of news.
    tour.server.with("Ada", [=](server::Game& game, server::Player& ada) {
        game.world.troops.at(troop).tftime = game.now();
        game.advance(game.now());
        game.tellTime(ada);
    });
    tour.run(1);
    EXPECT_EQ(away(), 0);
    EXPECT_TRUE(self().troopIdList.empty());
}

TEST_F(Lists, AskALateServerEveryElevenSeconds) {
    theatre.send({.errand = Troop::Rob, .target = theatre.wildLand(0), .seconds = 600});
    theatre.openMenu(Theatre::Troops);
    requests({});
    // Fourteen seconds have room for two requests eleven seconds apart, but not for a third. The
    // march takes 600 seconds, so it doesn't end meanwhile.
    for (int second = 0; second < 14; ++second) {
        hub().hud->timeOffset = -1000;
        tour.run(1);
    }
    EXPECT_EQ(requests({"\"CMD_ID\":68", "\"uiindex\":45"}), 2);
}

TEST_F(Lists, LetATroopBeLookedAtAndRecalled) {
    // 5'000'000'000 doesn't fit into 32 bits, so the page shows whether amounts keep their width
    // from the order to the text.
    const int64_t troop = theatre.send({Troop::Transport,
                                        theatre.secondCity,
                                        {{Theatre::Riflemen, 30}, {Theatre::Tanks, 2}},
                                        2,
                                        {5'000'000'000, 0, 7}});
    theatre.openMenu(Theatre::Troops);
    theatre.openRow(0);
    theatre.tellNews(); // replaces the entry that the page is about
    EXPECT_EQ(texts(menu + "2/700", {2, 40, 42, 101, 102, 31}), "Transport|5000000000|7|+40%|+30%| ");
    EXPECT_THAT(tour.text(menu + "2/700/6"), MatchesRegex("00:09:5[0-9]"));
    EXPECT_EQ(texts(menu + "2/800/1", {3, 4}), "Medium Tank|2");

    tour.tap(menu + "2/600");
    tour.closes("IntelligenceSystem_1");
    tour.server.with([&](server::Game& game) {
        EXPECT_EQ(game.world.troops.at(troop).tat, Troop::Withdraw);
        // Adds a minute, in milliseconds, to the way back, so that the troop is still travelling
        // when its page is opened again.
        game.world.troops.at(troop).tftime += 60'000;
    });
    tour.run(3.5); // the adviser's word
    theatre.tellNews();
    theatre.openMenu(Theatre::Troops);
    theatre.openRow(0);
    EXPECT_EQ(tour.text(menu + "2/700/2"), "Return");
    EXPECT_FALSE(tour.shows(menu + "2/600"));

    for (const auto& [late, asked] : {std::pair{0, 0}, {1000, 1}}) {
        requests({});
        hub().hud->timeOffset = -late;
        intelligence().CheckIntelList();
        EXPECT_EQ(requests({"\"rdtype\":21"}), asked) << "for the city that it is due in";
    }
}

TEST_F(Lists, FetchTheHistoryPageByPageAndOnlyIntoItsTab) {
    // Fifteen batches of three reports make 45. The pause after each batch gives it a moment of
    // its own, so seven whole batches fill the first page of 21.
    for (int batch = 0; batch < 15; ++batch, tour.run(0.05))
        tour.server.with("Ada", [](server::Game& game, server::Player& ada) {
            for (int kind :
                 {server::Intel::PlunderReport, server::Intel::SpyReport, server::Intel::GarrisonResult})
                game.remember(ada, {.uitype = kind});
        });
    theatre.tellNews();
    theatre.openMenu(Theatre::Reports);
    EXPECT_EQ(theatre.rowCount(), 21) << "a page ends between two moments";
    EXPECT_EQ(tour.text(Theatre::row(0) + "/6"), "Garrison report");
    auto* list = View(tour.at(menu + "1/900/#list")).as<eng::ScrollView>();
    // Two pages of 21 make 42, the one batch left brings 45, and the last pull finds nothing more.
    // The mask has to come down even then.
    for (int rows : {42, 45, 45}) {
        list->toBottom();
        tour.run(0.1);
        drag({960, 300}, {960, 700});
        tour.run(1);
        EXPECT_EQ(theatre.rowCount(), rows);
        EXPECT_FALSE(isMasked());
    }
    tour.tap(menu + "1/800/2");
    EXPECT_EQ(theatre.rowCount(), 15);

    theatre.tellNews();
    // News put the list back to its first page, where one report in three is of the chosen kind:
    // 21 / 3 = 7.
    EXPECT_EQ(theatre.rowCount(), 7) << "of the first page; a new list doesn't leave the tab empty";
    // Asks for the history and turns to another tab at once, so the rows arrive while that tab is
    // showing and must not be put into it.
    tour.tap(menu + "1/400");
    tour.rig->at(menu + "1/300")->deliver(eng::Ended, {});
    theatre.waitForAnswers();
    EXPECT_EQ(theatre.rowCount(), 0) << "the history came late";
}

TEST_F(Lists, StayNarrowedToWhatThePlayerChoseWhenNewsCome) {
    theatre.send({Troop::Spy, theatre.bobsCity});
    theatre.openMenu(Theatre::Enemy);
    EXPECT_EQ(theatre.rowCount(), 0);
    tour.tap(menu + "1/600/1");
    EXPECT_EQ(theatre.rowCount(), 1);
    theatre.tellNews();
    EXPECT_EQ(theatre.rowCount(), 1) << "his own march";
    theatre.openMenu(Theatre::Enemy);
    EXPECT_EQ(theatre.rowCount(), 0) << "the tab begins anew";
}

TEST_F(Lists, AnswerTheButtonsThatThisLayoutLacks) {
    // The order counts, as each handler starts from the page that the one before has left. An
    // empty page means that none of the three shows. They are called without a widget, so they
    // must not use the sender.
    const struct {
        void (IntelligenceSystem::*button)(eng::Widget*, int);
        const char* page; // that shows afterwards
    } buttons[] = {{&IntelligenceSystem::TurnToEventDetailOnTouch, "3"},
                   {&IntelligenceSystem::closeEventDetailMenuOnTouch, ""},
                   {&IntelligenceSystem::TurnToIntelligenceSystemMenuOnTouch, "1"},
                   {&IntelligenceSystem::TurnToEventTypeOnTouch, ""}};
    theatre.openMenu(Theatre::Troops);
    for (const auto& [button, page] : buttons) {
        (intelligence().*button)(nullptr, eng::Ended);
        for (const std::string each : {"1", "2", "3"}) EXPECT_EQ(tour.shows(menu + each), each == page);
    }
    intelligence().closeIntelligenceSystemMenuOnTouch(nullptr, eng::Ended);
    EXPECT_FALSE(tour.shows("IntelligenceSystem_1") || tour.shows("ui_menu_bg"));
}

TEST_F(Lists, PlayTheTutorialsMarchAndFight) {
    // No troop is sent to the server: the tutorial supplies the entry, which turns from march to
    // battle by itself, and onTutorialFinal has to clear it away.
    intelligence().onTutorialMarchBegin();
    tour.tap(panel + "2000/1");
    EXPECT_EQ(texts(Theatre::row(0), {3, 6}), "March|Plunder");
    tour.until([&] { return tour.text(Theatre::row(0) + "/3") == "Battle"; }, "the march arrives", 4);
    intelligence().onTutorialFinal();
    EXPECT_TRUE(store().GetIntelMap().empty());
}
