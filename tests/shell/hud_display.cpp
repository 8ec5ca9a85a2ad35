/*
 * Puts the city display into a known state through timers, buildings and learnt pages, lets it
 * refresh, and compares what it shows, where its widgets stand and what it asks of the server.
 * Time moves when a test says so, by Run(dt) on the display alone or by run() on the whole game.
 * The string from asked() holds the requests since the last call, so a bare asked() clears away
 * what the preparation caused. Changed data shows after a refresh such as showcity(), which the
 * tests call themselves.
 */
#include "support/Display.h"

#include "game/ui/HUDResourceBlockLayer.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/tutorial/UI_Guide.h"

#include <gtest/gtest.h>

TEST(HeadUpDisplay, TicksKeepPace) {
    Display game;
    // The work of every second puts the notice away again.
    const View notice = game.hud->control(HUD::Notice);
    std::string worked;
    // Time adds up until a whole second is there, and one call works off one second at most. The
    // fourth quarter completes the first second. After the 2.25 the sum is 2.5, so that call and
    // the next two each work once, leaving 1.5, 0.75 and then 0.
    for (float dt : {0.25f, 0.25f, 0.25f, 0.25f, 0.25f, 2.25f, 0.25f, 0.25f, 0.25f, 0.25f}) {
        notice->setVisible(true);
        game.hud->Run(dt);
        worked += notice->visible() ? '.' : 'X';
    }
    EXPECT_EQ(worked, "...X.XXX..") << "once a tick at most, and nothing is lost";
}

TEST(HeadUpDisplay, AsksAndRecountsEveryTwentySeconds) {
    Display game;
    game.build({10105, 11505});
    game.city->crop = 100;
    const auto tick = [&](int times) {
        for (; times > 0; --times) {
            // The rig's clock and the display move by the same quarter second, so both agree on
            // how much time has passed.
            game.rig->step(1, 0.25);
            game.hud->Run(0.25f);
        }
        return game.asked();
    };
    // Eighty quarters are exactly twenty seconds and still ask nothing; the next one does.
    EXPECT_EQ(tick(80), "");
    EXPECT_EQ(tick(1), "68:27 160:0 49:5 174:0 ");
    const int64_t crop = game.city->crop;
    game.hud->widgets().show(false);
    // Two hundred quarters are fifty seconds, well past the interval. The round missed meanwhile
    // is made up once, on the first tick after the display is shown again, and then the full wait
    // starts anew.
    EXPECT_EQ(tick(200), "") << "a hidden display waits";
    game.hud->widgets().show(true);
    EXPECT_NE(tick(1), "");
    EXPECT_EQ(tick(80), "");
    EXPECT_GT(game.city->crop, crop);
    EXPECT_EQ(game.text("ui_hud:1030/10312"), std::to_string(game.city->crop));
}

TEST(HeadUpDisplay, CountsTheProtectionDownAndAsksWhenItEnds) {
    Display game;
    game.hud->playerinfoinit();
    game.asked();
    struct Case {
        int secondsLeft;
        std::string shown, asked;
    };
    // From one day up just whole days are shown: 190800 seconds are 2 days, and the 5 hours left
    // over are dropped. Below that it is a clock, with 3725 as 1 hour, 2 minutes and 5 seconds. At
    // the end the line disappears, and the server is asked from 0 to 5 seconds late but no longer
    // at 6, so an old timer does not ask for ever.
    for (const auto& [secondsLeft, shown, asked] :
         {Case{2 * 86400 + 18000, "2 d ", ""}, Case{86400, "1 d ", ""}, Case{86399, "23:59:59", ""},
          Case{3725, "01:02:05", ""}, Case{0, "", "49:0 "}, Case{-5, "", "49:0 "}, Case{-6, "", ""}}) {
        SCOPED_TRACE(secondsLeft);
        // Timers end in the server's time and in milliseconds, hence the offset taken off the
        // local clock and the factor of 1000.
        const int64_t finish = eng::clk::sec() - game.hud->timeOffset + secondsLeft;
        self().timerList = {{.id = 1, .finish = finish * 1000, .kind = TimerState, .para1 = StateNewbie}};
        game.hud->showcity();
        EXPECT_EQ(game.shows("ui_hud:3600") ? game.text("ui_hud:3600/1") : "", shown);
        game.hud->systemtimerefresh();
        EXPECT_EQ(game.asked(), asked);
    }
}

TEST(HeadUpDisplay, FinishesForTheTutorialOnlyWhatIsFree) {
    constexpr int MarchBegun = 69;
    Display game;
    UI_Setting::getInstance()->saveguardid(1);
    for (int step = 1; step < MarchBegun; ++step) UI_Guide::getInstance()->finishguide();
    ASSERT_EQ(UI_Guide::getInstance()->getguideid(), MarchBegun);
    game.asked();

    const int64_t now = (eng::clk::sec() - game.hud->timeOffset) * 1000;
    // Timer 1 is construction but an hour from its end, timer 2 is a minute from its end but
    // training, so neither is finished. Timer 3 meets both conditions, and its id is the one sent.
    game.city->timerList = {{.id = 1, .finish = now + 3600'000, .kind = TimerBuild},
                            {.id = 2, .finish = now + 60'000, .kind = TimerTrain}};
    game.hud->doinguidemode();
    EXPECT_EQ(game.asked(), "");
    game.city->timerList.push_back({.id = 3, .finish = now + 60'000, .kind = TimerBuild});
    game.hud->doinguidemode();
    EXPECT_EQ(game.server.request()["CMD_BODY"]["timerid"].asInt(), 3);
}

TEST(HeadUpDisplay, OffersWhatThePlayerHasLearnt) {
    Display game;
    const auto offered = [&] {
        game.hud->CheckAllHUDControllsEnable();
        // Keyed by position, so the names come out in the order seen on the screen, whatever the
        // order of the tags below. Two buttons on the same spot would run together into one word
        // and fail the comparison.
        std::map<float, std::string> row; // the buildings' buttons from the left
        for (const auto& [tag, name] : {std::pair{HUD::Club, "club"},
                                        {HUD::Headquarters, "headquarters"},
                                        {HUD::ArmyFactory, "factory"},
                                        {HUD::TechCenter, "technology"},
                                        {HUD::Wall, "wall"},
                                        {HUD::GoldShop, "depot"},
                                        {HUD::Group, "group"}})
            if (game.hud->control(tag)->enabled()) row[game.hud->control(tag)->pos().x] += name;
        std::string all;
        for (const auto& [x, name] : row) all += name + " ";
        for (const auto& [tag, name] : {std::pair{HUD::Mining, "mining"},
                                        {HUD::Campaign, "campaign"},
                                        {HUD::Trade, "trade"},
                                        {HUD::Policies, "policies"},
                                        {HUD::Cities, "cities"}})
            if (game.hud->control(tag)->enabled()) all += std::string("+") + name;
        return all;
    };
    EXPECT_EQ(offered(), "");
    // The depot comes with a building, while the buttons added further down come with help pages.
    game.build({10601});
    EXPECT_EQ(offered(), "depot ");
    self().addHelpInfo(81);
    self().addHelpInfo(76);
    EXPECT_EQ(offered(), "factory depot group ");
    for (int page : {77, 82, 84}) self().addHelpInfo(page);
    EXPECT_EQ(offered(), "club factory technology depot group +campaign+trade+policies");
    for (int page : {73, 78, 80, 83}) self().addHelpInfo(page);
    EXPECT_EQ(offered(), "club headquarters factory technology wall depot group "
                         "+mining+campaign+trade+policies+cities");
}

TEST(HeadUpDisplay, ListsTheWorkOfTheCity) {
    Display game;
    struct Case {
        std::initializer_list<int> buildings;
        std::list<_timer> timers;
        std::string shown;
        float height;
    };
    // Cannons are not counted in the training row, which stays at 1/2 with both timers running.
    // Research is counted for the city in para2 alone, so the timer of city 2002 leaves the row at
    // 1/1.
    const _timer construction{.kind = TimerBuild}, soldiers{.kind = TimerTrain, .para1 = 30101},
        cannons{.kind = TimerTrain, .para1 = 31501}, research{.kind = TimerResearch, .para2 = 2001},
        elsewhere{.kind = TimerResearch, .para2 = 2002};
    for (const auto& [buildings, timers, shown, height] :
         {Case{{}, {}, "0/2 ", 40}, Case{{10101, 11301}, {construction}, "2/32 1/2 ", 75},
          Case{{10101, 10503, 10504}, {soldiers, cannons}, "3/32 0/2 1/2 ", 110},
          Case{{10101, 10701}, {research, elsewhere}, "2/32 0/2 1/1 ", 110},
          Case{{10101, 10503, 10701}, {}, "3/32 0/2 0/1 0/1 ", 145}}) {
        SCOPED_TRACE(shown);
        game.build(buildings);
        game.city->setTimerList(timers);
        game.hud->showcity();
        std::string seen;
        for (const char* row : {"1", "2", "3", "4"})
            if (const std::string place = std::string("ui_hud:3500/") + row; game.shows(place))
                seen += game.text(place) + " ";
        EXPECT_EQ(seen, shown);
        const View list = game.hud->control(HUD::Work);
        // The first row takes 40 and each further one 35, so four rows make 145. The list grows
        // downwards: its top stays at 990 while its lower edge moves from 950 to 845.
        EXPECT_EQ(list->size().h, height);
        EXPECT_EQ(list->pos().y + height, 990);
    }
}

TEST(HeadUpDisplay, AnArrowThatLeadsNowhereStaysDimWhenItIsTouched) {
    Display game;
    const auto look = [&](int arrow) { return game.hud->control(arrow).as<eng::Button>()->look(); };
    // The second touch finds the list at its end already and must leave both arrows looking as the
    // first did.
    for (int end : {HUD::ScrollDown, HUD::ScrollUp})
        for (int touch = 0; touch < 2; ++touch) {
            game.tap("ui_hud:" + std::to_string(end));
            game.run(0.5);
            EXPECT_EQ(look(end), eng::Button::Bright) << end << ", touch " << touch;
            // The sum of both tags less the touched one is the tag of the other arrow.
            EXPECT_EQ(look(HUD::ScrollUp + HUD::ScrollDown - end), eng::Button::Normal);
        }
}

TEST(HeadUpDisplay, ToolsStandBesideTheBuilding) {
    Display game;
    auto* building = eng::make<eng::ImageView>();
    hub().rootLayer->addWidget(building);
    struct Case {
        float x, width, barX, manageX; // of the building, the tools and the first of them
    };
    // The tools stand at the building's right edge, 800 + 120 = 920, as long as that edge is no
    // further than 1572. One point more and they change to the left edge, 1453 - 120 = 1333. A
    // building 502 wide keeps them on the right even so, held at 1700 instead of 1851.
    for (const auto& [x, width, barX, manageX] :
         {Case{800, 240, 920, 90}, Case{1452, 240, 1572, 90}, Case{1453, 240, 1333, -90},
          Case{1600, 500, 1350, -90}, Case{1600, 502, 1700, 90}}) {
        SCOPED_TRACE(x);
        building->setPos({x, 500});
        building->setSize({width, 240});
        game.hud->MoveTools(building);
        EXPECT_EQ(game.at("ui_hud:100")->pos().x, barX);
        EXPECT_EQ(game.hud->tool(HUD::EnterTool)->pos().x, manageX);
        EXPECT_LT(game.hud->tool(HUD::AboutTool)->pos().x * manageX, 0) << "on the other side";
    }

    game.hud->showtools(HUD::Managed, building);
    const View upgrade = game.hud->tool(HUD::UpgradeTool);
    EXPECT_EQ(upgrade->scale(), 0) << "they come in";
    game.run(0.7);
    // Another set of tools hides the upgrade button in between. When it returns it has its full
    // size at once, since the entrance is played the first time only.
    game.hud->showtools(HUD::PlainWorking, building);
    EXPECT_FALSE(upgrade->visible());
    EXPECT_TRUE(game.hud->tool(HUD::SpeedUp)->visible());
    game.hud->showtools(HUD::Managed, building);
    EXPECT_EQ(upgrade->scale(), 1) << "once";

    UI_City::getInstance()->selectedId = 10510;
    EXPECT_TRUE(game.rig->tap(upgrade.widget()));
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(45)) << "there is no eleventh level";
}

TEST(HeadUpDisplay, TaxIsSetBySliderAndNumberPad) {
    Display game;
    EXPECT_TRUE(game.tap("ui_hud:1030/#gold"));
    game.run(0.4);
    HUDResourceTaxChangeDialogue& tax = HUDResourceBlockLayer::getInstance()->tax;
    const std::string dialogue = "ui_hud_resource_block:5000";
    EXPECT_FALSE(game.shows(dialogue));
    tax.setVisible(true);
    auto* slider = dynamic_cast<eng::Slider*>(game.at(dialogue + "/3"));
    EXPECT_EQ(slider->percent(), 20) << "the city's";
    // The warning begins above 50. The 0 comes after the 51 to prove that the warning also goes
    // away again.
    for (const auto& [typed, warns] : {std::pair{"50", false}, {"51", true}, {"0", false}}) {
        game.tap(dialogue + "/5");
        game.run(0.5);
        // On the pad the digits 1 to 9 have their own value as tag, 0 has tag 10, and 12 confirms.
        for (char digit : std::string(typed))
            game.tap("ui_numberpad:10000/" + std::to_string(digit == '0' ? 10 : digit - '0'));
        game.tap("ui_numberpad:10000/12");
        game.run(0.5);
        EXPECT_EQ(slider->percent(), atoi(typed));
        EXPECT_EQ(game.text(dialogue + "/2"), std::string(typed) + "%");
        EXPECT_EQ(game.shows(dialogue + "/6"), warns) << typed;
    }
    tax.SetRate(35);
    game.asked();
    EXPECT_TRUE(game.tap(dialogue + "/4"));
    EXPECT_EQ(game.server.request()["CMD_BODY"]["tax"].asInt(), 35);
    EXPECT_FALSE(game.shows(dialogue));
}

TEST(Badges, OneOfATypeOnTheCornerOfItsWidget) {
    Display game;
    UI_Remind* badges = UI_Remind::getInstance();
    const auto widget = [] {
        auto* made = eng::make<eng::ImageView>();
        made->setSize({100, 60});
        hub().rootLayer->addWidget(made);
        return made;
    };
    const auto badgesOn = [](const eng::Widget* marked) { return marked->children().size(); };
    eng::Widget *first = widget(), *second = widget();
    badges->showremindbytype(4, first);
    badges->showremindbytype(4, second);
    ASSERT_EQ(badgesOn(first), 1u);
    EXPECT_EQ(badgesOn(second), 0u);
    // Measured from the middle of the 100 by 60 widget, the upper right corner is at (50, 30); the
    // badge sits 20 inside it both ways.
    EXPECT_EQ(first->children()[0]->pos(), (eng::Point{30, 10}));
    EXPECT_TRUE(badges->isRemindShow(4));

    // Nobody calls hideremindbytype here. If the type still counted as shown, the second widget
    // could not get its badge.
    first->detach(); // its screen closes without a word
    game.run(0.1);
    EXPECT_FALSE(badges->isRemindShow(4));
    badges->showremindbytype(4, second);
    EXPECT_EQ(badgesOn(second), 1u);
    badges->hideremindbytype(4);
    EXPECT_EQ(badgesOn(second), 0u);

    // The club's news shows on the way to it while the buildings' buttons are away.
    constexpr int Management = 23, Club = 24;
    game.hud->showcity();
    badges->showremindbytype(Club, game.hud->control(HUD::Club));
    EXPECT_TRUE(badges->isRemindShow(Management));
    // This button brings the row of buildings' buttons in and out, so the badge on it goes while
    // the club's own can be seen and returns afterwards.
    game.tap("ui_hud:4600");
    EXPECT_FALSE(badges->isRemindShow(Management));
    game.tap("ui_hud:4600");
    EXPECT_TRUE(badges->isRemindShow(Management));
}
