// The numbered tutorial in the city. Nothing in the game starts it, so each stretch is begun by its step's
// number. PICTURES names a folder for a picture of every step.
#include "engine/ui/TouchRouter.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "support/CityPlayer.h"
#include "support/OfficerPlayer.h"
#include "support/numberedTutorial.h"

#include <gtest/gtest.h>

namespace {

using At = OfficerPlayer;
// Paths into the widget tree. Those that end in a slash are beginnings, to which a test adds an id
// or a child: Entry with 10201 is that building's entry in the menu.
const std::string Build = "ui_hud:2100", Enter = "ui_hud:100/1", Order = "ui_hud:100/2",
                  Haste = "ui_hud:100/2200", Entry = "ui_buildmenu:1000/", Key = "ui_numberpad:10000/",
                  Factory = "ui_armsfactory:31000/", Centre = "TechCenter_1:10000/",
                  Close = "ui_menu_bg:10000/2";

// Each test enters a fresh game, starts a stretch with begin() and walks through it with follow(),
// which checks where the guide points and then touches that spot.
struct NumberedSteps : testing::Test {
    Tour tour{{.pictures = getenv("PICTURES") ? getenv("PICTURES") : "", .speed = 1}};
    CityPlayer town{tour};
    OfficerPlayer staff{tour};

    // A warning left open would take the touches, so it is closed before the city is entered.
    NumberedSteps() {
        tour.enterGame();
        UI_Warning::getInstance()->closemenu();
        tour.goToCity();
    }
    static UI_Guide& guide() { return *UI_Guide::getInstance(); }

    void begin(int step) {
        takeUpNumberedTutorial(step);
        HUD::getInstance()->doinguidemode();
    }
    // Puts finished buildings straight into the server's city, on the lots 0, 1 and so on in the
    // order given. The city on the screen has to load its data again, or it would not show them.
    void standing(std::vector<int> ids) {
        staff.change([&](server::Game& game, server::Player& me) {
            for (int lot = 0; const int id : ids) {
                const eng::Point at = CityPlayer::lot(lot++);
                game.city(me, me.uccid)->blist.push_back({game.world.newId(), id, int(at.x), int(at.y)});
            }
        });
        town.city().loadbuildingdata();
    }

    // The step's words stand beside a gap in the shade, in which the widget lies.
    void pointsAt(int step, View target) {
        tour.shot("step-" + std::to_string(step));
        const View shade = guide().widgets()[1000];
        ASSERT_TRUE(guide().isShown() && target);
        const View words = shade[1011].shown() ? shade["1011/1012"] : shade["1021/1022"];
        EXPECT_EQ(words.as<eng::Label>()->text(), tables().GetGameGuideByID(step)->text);
        // x comes from one piece of the shade and y from another, each as position plus half the
        // size: 300 with a width of 200 gives 400. This must lie within 8 of the target's middle
        // in both directions.
        gap = {shade[1004]->pos().x + shade[1004]->size().w / 2,
               shade[1002]->pos().y + shade[1002]->size().h / 2};
        const eng::Point middle = eng::middleOf(target.widget());
        EXPECT_NEAR(gap.x, middle.x, 8);
        EXPECT_NEAR(gap.y, middle.y, 8);
    }
    // Takes a function and not a widget, because the target may appear only during the 1.5 seconds
    // that are run first. The touch goes to the gap and not to the target, so a gap in the wrong
    // place is noticed.
    void follow(int step, const std::function<View()>& find) {
        SCOPED_TRACE("step " + std::to_string(step));
        tour.run(1.5);
        const View target = find(), shade = guide().widgets()[1000];
        pointsAt(step, target);
        const View met = eng::widgetAt(gap);
        if (tables().GetGameGuideByID(step)->finish == 0)
            EXPECT_TRUE(met == shade) << "a touch anywhere goes on";
        else if (target.parent() == tour.at("bg_city:24999")) // the city takes what no widget wants
            EXPECT_TRUE(!met && target->hit(gap));
        else
            EXPECT_TRUE(met == target || met.parent() == target) << "it meets " << met->tag();
        tour.rig->tap(eng::inView(gap));
    }
    void follow(int step, const std::string& place) {
        follow(step, [&] { return tour.at(place); });
    }
    void followToBuilding(int step, int id) {
        follow(step, [&] { return town.city().placedBuilding(id); });
    }

    // Set by pointsAt() and touched by follow() right afterwards.
    eng::Point gap;
};

} // namespace

TEST_F(NumberedSteps, LeadThroughBuilding) {
    // The numbers are steps, and 0 means that there is no such step for this building. Where entry
    // and order are equal, as with 14, one step leads through two touches. The first row goes 1,
    // 2, 3 and then simply waits.
    const struct {
        int menu, tab, entry, order, haste, id;
    } works[] = {{1, 0, 2, 3, 0, 10201},
                 {12, 13, 14, 14, 15, 10301},
                 {16, 17, 18, 18, 19, 10501},
                 {20, 21, 22, 22, 24, 10401},
                 {25, 26, 27, 27, 0, 10701}};
    staff.change([](server::Game& game, server::Player& me) { // as after the upgrades
        for (auto& building : game.city(me, me.uccid)->blist)
            if (building.series() == series::Government) ++building.bid;
    });
    for (const auto& work : works) {
        begin(work.menu);
        follow(work.menu, Build);
        begin(work.menu + 1);
        if (work.tab) follow(work.tab, "ui_buildmenu:2");
        follow(work.entry, Entry + std::to_string(work.id));
        // Noted while the building is still selected, because it has to be touched again at this
        // place for the haste.
        const eng::Point site = View(town.city().selectedBuilding)->pos();
        follow(work.order, Order);
        leaveNumberedTutorial();
        tour.run(1);
        if (work.haste) {
            town.tap(site);
            begin(work.haste);
            follow(work.haste, Haste);
            leaveNumberedTutorial();
        }
        // With haste the building must stand almost at once, without it the work may take its
        // time.
        tour.until([&] { return town.stands(work.id); }, "the building stands", work.haste ? 2 : 30);
    }
    begin(4);
    follow(4, "ui_hud:1200");
    tour.opens("ui_renwu");
}

TEST_F(NumberedSteps, LeadThroughUpgrades) {
    standing({10201});
    // One step covers both the tool and the upgrade button, so the numbers run 9, 10, 10 and then
    // 7, 8, 8.
    for (const auto& [step, id] : {std::pair{9, 10101}, {7, 10201}}) {
        begin(step);
        followToBuilding(step, id);
        follow(step + 1, Order);
        follow(step + 1, [] { return UI_Accelerator::getInstance()->getupgradebutton(); });
        leaveNumberedTutorial();
        tour.run(1);
    }
    begin(11);
    follow(11, Haste);
    tour.until([&] { return town.stands(10102); }, "the government house has grown", 2);
}

TEST_F(NumberedSteps, LeadThroughClubAndHeadquarters) {
    standing({10301, 10401});
    staff.enlist(1);
    begin(28);
    followToBuilding(28, 10401);
    follow(29, Enter);
    tour.opens("ui_club");
    leaveNumberedTutorial();
    staff.tap(At::Bar + "3959");
    // The way to the bar was made by plain touches, so the guide is set to the step that belongs
    // there.
    takeUpNumberedTutorial(32);
    staff.tap(At::Drinks + "400/2201");
    tour.run(1);
    if (const std::string box = "ui_questwarning:5111/5218/112"; tour.shows(box))
        tour.tap(box); // a guest may speak
    follow(33, At::Drinks + "500/222");
}

TEST_F(NumberedSteps, LeadToHiring) {
    const std::string offer = At::Hiring + "400";
    standing({10301, 10401});
    staff.change([](server::Game&, server::Player& me) { me.ofriend = 1000; });
    staff.openClub();
    staff.tap(At::Bar + "3960");
    takeUpNumberedTutorial(39).showguide(tour.at(offer)); // no screen shows this step
    follow(39, offer);
    follow(40, offer + "/201");
    leaveNumberedTutorial();
    tour.run(1);
    tour.answerBox(true);
    // Nobody was enlisted beforehand in this test, so one officer in the city can only be the one
    // just hired.
    tour.until([] { return currentCity()->officerIdList.size() == 1; }, "he is hired");
}

TEST_F(NumberedSteps, LeadToAnOfficer) {
    standing({10301});
    staff.enlist(1);
    begin(41);
    followToBuilding(41, 10301);
    follow(42, Enter);
    tour.run(1);
    // The guide must have moved on by itself after step 42. Otherwise the widget would be shown
    // for another step, so the test ends here.
    ASSERT_EQ(guide().getguideid(), 43);
    guide().showguide(tour.at(At::List + "50000")); // no screen shows this step
    follow(43, At::List + "50000");
    follow(44, At::List + "50000");
    follow(45, At::Page + "4044/4479");
    EXPECT_EQ(guide().getguideid(), 46);
}

TEST_F(NumberedSteps, LeadThroughTraining) {
    standing({10301, 10501});
    begin(52);
    followToBuilding(52, 10501);
    follow(53, Enter);
    follow(54, Factory + "2000/30101");
    follow(55, Factory + "20000/6");
    // Two keys belong to the same step, so the guide must still show 56 after the first.
    for (const char* key : {"1", "10"}) follow(56, Key + key);
    follow(57, Key + "12");
    follow(58, Factory + "8");
    tour.run(1.5);
    // This step is only looked at and not touched: the training has to end first, for which up to
    // 90 seconds are allowed.
    pointsAt(59, tour.at(Factory + "1000/100/4"));
    tour.until([] { return guide().getguideid() > 60; }, "the company is trained", 90);
    follow(60, Close);
    follow(61, "ui_hud:1080");
}

TEST_F(NumberedSteps, LeadThroughResearchToTheEnd) {
    standing({10301, 10701});
    // Step 79 points at the button that leads from the map to the city, so the stretch has to
    // begin outside.
    tour.goToMap();
    begin(79);
    follow(79, "ui_hud:1060");
    followToBuilding(80, 10701);
    follow(81, Enter);
    follow(82, Centre + "200");
    follow(83, Centre + "1000/20000/2070101");
    follow(84, Centre + "3000/400");
    tour.run(1);
    // Steps 85 and 86 are passed over. The step is set before the technologies are fetched, so
    // that it is already 87 when their screen opens.
    takeUpNumberedTutorial(87);
    refreshCity(section::Technologies, then::OpenTechnologies);
    follow(87, Close);
    tour.hears(msg::TutorialComplete);
    // No step is left once the tutorial has reported its end.
    EXPECT_EQ(guide().getguideid(), 0);
}
