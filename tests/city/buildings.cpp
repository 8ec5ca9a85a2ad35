/*
 * Drives the city view with simulated touches and compares what it shows and asks of the server.
 * The City fixture puts buildings and running works into the player's data, lets the view load
 * them and turns ground positions into screen touches. Tests then select, drag, build or upgrade,
 * and read the marker, the tools, the warnings and the requests that were recorded. Answers from
 * the server are played by changing the data and calling the view or the hud by hand. Time passes
 * only where a test lets it run.
 */
#include "game/net/Section.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "support/Display.h"

#include <gtest/gtest.h>

namespace {

// The city of a player, and his finger on it.
class City : public Display {
public:
    // The numbers 1 to 300 go in as help the player has already had, before the main loop and the
    // city start.
    City() {
        std::set<int32_t> lessons;
        for (int page = 1; page <= 300; ++page) lessons.insert(page);
        self().takeHelpInfo(lessons);
        hub().InitMainLoop();
        hud->showsMap = false;
        view.showcity();
    }

    // The count of steps is cut to a whole number, so anything under 0.1 seconds does not run at
    // all.
    void run(double seconds) { rig->step(int(seconds * 10), 0.1); } // coarsely, for speed
    // Leaves build mode first, so that nothing selected or half moved by the last step gets in the
    // way of the new data. The final call to asked empties the record of requests, and a test then
    // sees just what it caused itself.
    void stand(std::list<UserBuilding> buildings, const std::list<_timer>& works = {}) {
        view.TouchHUDToCloseBuildMode();
        city->buildingList = std::move(buildings);
        city->setTimerList(works);
        view.loadbuildingdata();
        view.showupgradelist();
        asked();
    }
    eng::Widget* ground() { return at("bg_city:24999"); }
    eng::Point onScreen(eng::Point place) { return eng::inView(ground()->toWorld(place)); }
    // On the foot of the building that stands there.
    void touch(eng::Point building, eng::Point way = {}) {
        // The way is given in ground coordinates, where y grows upward, while touches count it
        // downward; hence the changed sign. Without a way no move is sent, and the view takes it
        // for a tap.
        const eng::Point from = onScreen(building - eng::Point{0, 60});
        view.shareTouchBegan(from);
        if (way != eng::Point{}) view.shareTouchMoved(from + eng::Point{way.x, -way.y});
        view.shareTouchEnded(from + eng::Point{way.x, -way.y});
        run(0.3);
    }
    // Counts the visible pictures directly on the ground. The number includes whatever else stands
    // there as a picture, so tests compare it with an earlier count.
    int images() {
        int count = 0;
        for (eng::Node* node : ground()->children())
            count += dynamic_cast<eng::ImageView*>(node) && node->visible();
        return count;
    }
    // The marker hangs on the selected building under the building's tag plus 3. It is "none" when
    // nothing is selected, and also when the marker is missing or hidden.
    std::string marker() {
        const auto* building = view.selectedBuilding;
        const auto* marker = building ? building->child<eng::ImageView>(building->tag() + 3) : nullptr;
        if (!marker || !marker->visible()) return "none";
        return marker->file() == "building/building_bg.png" ? "free" : "taken";
    }

    UI_City& view = *UI_City::getInstance();
};

// The Farm lies 240 to the left of the Dwelling and 120 below it, so a drag by {-240, -120} puts
// one exactly on the other.
constexpr eng::Point Dwelling{1000, 696}, Farm{760, 576}, Ground{1500, 700};

UserBuilding at(eng::Point place, int id, int64_t uniqueId) {
    return {id, int(place.x), int(place.y), uniqueId};
}

} // namespace

TEST(CityView, ItsEdgesStayOutOfSight) {
    City game;
    const eng::Widget* ground = game.ground();
    // The first move goes 41 to the side, enough to count as a drag; the 39 tried further down
    // still count as a tap. The second move then goes the whole way.
    const auto drag = [&](eng::Point way) {
        game.view.shareTouchBegan({600, 900});
        game.view.shareTouchMoved(eng::Point{600, 900} + eng::Point{way.x < 0 ? -41.f : 41.f, 0});
        game.view.shareTouchMoved(eng::Point{600, 900} + way);
        game.view.shareTouchEnded(eng::Point{600, 900} + way);
    };
    EXPECT_EQ(ground->pos(), (eng::Point{0, 1080 - ground->size().h})) << "it opens at its upper left";
    game.view.shareTouchBegan({600, 900});
    game.view.shareTouchMoved({561, 900});
    game.view.shareTouchEnded({561, 900});
    EXPECT_EQ(ground->pos().x, 0) << "that was a tap";

    // The scale carries over from row to row and stays between 1 and 1.5, which the moves of 900
    // and -900 run into.
    for (const auto& [fingersMove, scale] :
         {std::pair{0.f, 1.f}, {150.f, 1.25f}, {900.f, 1.5f}, {-900.f, 1.f}}) {
        SCOPED_TRACE(fingersMove);
        const eng::Touch still{0, {400, 500}, {400, 500}, {400, 500}};
        game.view.shareTouchesMoved(still, {1, {1400 + fingersMove, 500}, {1400, 500}, {1400, 500}});
        EXPECT_FLOAT_EQ(ground->scale(), scale);
        // Both ways are far longer than the ground, so each drag ends at a limit. One leaves the
        // lower left corner of the ground at 0, the other its upper right corner at 1920 by 1080,
        // whatever the scale.
        for (eng::Point way : {eng::Point{-5000, 5000}, eng::Point{5000, -5000}}) {
            drag(way);
            const eng::Point low = ground->pos();
            const bool right = way.x > 0;
            EXPECT_FLOAT_EQ(low.x, right ? 0 : 1920 - ground->size().w * scale);
            EXPECT_FLOAT_EQ(low.y, right ? 0 : 1080 - ground->size().h * scale);
        }
    }
}

TEST(CityView, APinchGrowsItByTheShareThatTheFingersPart) {
    City game;
    game.view.shareTouchesEnded({0, 0}, {500, 0}); // it never began
    EXPECT_EQ(game.ground()->scale(), 1);
    // Each row multiplies the scale left by the one before: 500 / 400 gives 1.25. Fingers that
    // begin at the same point count as 10 apart, which avoids a division by zero: 1.25 * 11 / 10 =
    // 1.375. The last two rows run into the limits 1.5 and 1.
    for (const auto& [from, to, scale] :
         {std::tuple{400.f, 500.f, 1.25f}, {0, 11, 1.375f}, {100, 900, 1.5f}, {900, 0, 1}}) {
        game.view.shareTouchesBegan({0, 0}, {from, 0});
        game.view.shareTouchesEnded({0, 0}, {to, 0});
        EXPECT_FLOAT_EQ(game.ground()->scale(), scale);
    }
}

TEST(CityView, TheArrowOnNewWorkGoesWithTheWork) {
    City game;
    const int64_t soon = (eng::clk::sec() + 900) * 1000;
    // The work carries the id of the building it will become, 12, and its place in para2 and
    // para3. The view can thus put up a site before the building is in the list. Times are in
    // milliseconds.
    const _timer work{
        .id = 12, .finish = soon, .kind = TimerBuild, .para1 = 11501, .para2 = 760, .para3 = 576};
    game.stand({}, {work});
    eng::Node* site = nullptr;
    for (eng::Node* node : game.ground()->children())
        if (node->pos() == Farm) site = node;
    ASSERT_TRUE(site);
    UI_NewGuide::getInstance()->showGuideArrow(static_cast<eng::Widget*>(site), "guide64");
    // Loading the same work again must keep the arrow. The children are counted after that, so
    // that the later difference of one is the arrow alone.
    game.stand({}, {work});
    const size_t pointedAt = site->children().size();
    game.stand({at(Farm, 11501, 12)});
    // The site itself becomes the building, and the pointer taken before stays good.
    ASSERT_EQ(game.view.placedBuilding(11501), site);
    EXPECT_EQ(site->children().size(), pointedAt - 1);
}

TEST(CityView, ABuildingStaysWhereThereIsRoom) {
    struct Case {
        const char* name;
        eng::Point way; // along the streets
        bool room;
    };
    City game;
    // All ways go two across for one up or down, as the streets do. {-320, -160} ends at {680,
    // 536}, which is 80 and 40 past the Farm and still overlaps it.
    for (const auto& [name, way, room] :
         {Case{"a step", {40, 20}, true}, Case{"beyond a neighbour", {-480, -240}, true},
          Case{"on the neighbour", {-240, -120}, false}, Case{"a corner of him", {-320, -160}, false},
          Case{"the government's lot", {-120, 60}, false}, Case{"off the paving", {600, -300}, false}}) {
        SCOPED_TRACE(name);
        game.stand({at(Dwelling, 10201, 11), at(Farm, 11501, 12)});
        game.touch(Dwelling);
        EXPECT_EQ(game.marker(), "free");
        game.touch(Dwelling, way);
        const eng::Point there = Dwelling + way;
        // The building follows the finger even to a place that is taken; only the marker and the
        // hidden tools tell that it cannot stay.
        EXPECT_EQ(game.view.selectedBuilding->pos(), there);
        EXPECT_EQ(game.marker(), room ? "free" : "taken");
        EXPECT_EQ(game.hud->tool(HUD::UpgradeTool)->parent()->visible(), room);

        // A tap on the ground ends the move. With room, the new place goes to the server and the
        // selection ends. Without room, nothing is sent, and the building jumps back but stays
        // selected until a second tap.
        game.touch(Ground); // the ground
        EXPECT_EQ(game.view.selectedBuilding == nullptr, room);
        EXPECT_EQ(UI_Warning::getInstance()->isShowing(68), !room);
        EXPECT_EQ(game.asked(), room ? "58:0 " : "");
        if (!room) {
            EXPECT_EQ(game.view.selectedBuilding->pos(), Dwelling);
            game.touch(Ground);
            EXPECT_FALSE(game.view.selectedBuilding) << "back at its place it can stay";
            continue;
        }
        // The check above has emptied the record, so the 58 found at the end belongs to the way
        // back.
        game.touch(there);
        game.touch(there, way * -1);
        game.touch(Ground);
        EXPECT_EQ(game.asked(), "58:0 ") << "the server hears of the way back too";
    }
}

TEST(CityView, OffersTheToolsThatSuitTheBuilding) {
    struct Case {
        int id;
        bool works;
        std::string tools;
    };
    City game;
    // The last two digits are the level. 10210 and 10405 offer no further upgrade, and 10101 and
    // the 113 buildings cannot be demolished. A running work replaces upgrade and demolish by stop
    // and haste, but leaves enter.
    for (const auto& [id, works, tools] :
         {Case{10201, false, "upgrade demolish "}, Case{10210, false, "demolish "},
          Case{10201, true, "stop haste "}, Case{10302, false, "enter upgrade demolish "},
          Case{10302, true, "enter stop haste "}, Case{10405, false, "enter demolish "},
          Case{10101, false, "enter upgrade "}, Case{11301, false, "upgrade "},
          Case{11302, false, "enter upgrade "}}) {
        SCOPED_TRACE(id);
        const int64_t soon = (eng::clk::sec() + 900) * 1000;
        std::list<_timer> timers;
        // The timer has the unique id of the building, 11, which ties the two together, and names
        // the next level as its result.
        if (works) timers = {{.id = 11, .finish = soon, .kind = TimerBuild, .para1 = id + 1}};
        game.stand({at(Dwelling, id, 11)}, timers);
        game.view.selectedId = id;
        game.view.buildmanager(game.view.placedBuilding(id));
        std::string offered;
        // The names are joined in the order of this list, so the expected strings must keep to it.
        // Cancel is looked at too, although no row expects it.
        for (const auto& [tool, name] : {std::pair{int(HUD::EnterTool), "enter "},
                                         {int(HUD::UpgradeTool), "upgrade "},
                                         {int(HUD::StopTool), "stop "},
                                         {int(HUD::DemolishTool), "demolish "},
                                         {int(HUD::CancelTool), "cancel "},
                                         {int(HUD::SpeedUp), "haste "}})
            if (game.hud->tool(tool)->visible()) offered += name;
        EXPECT_EQ(offered, tools);
    }
}

TEST(CityView, ANewBuildingWaitsForItsOrder) {
    City game;
    // Enough of everything to pay with, since a building that cannot be paid for gets no picture
    // on the ground.
    game.city->crop = game.city->steel = game.city->metal = game.city->oil = 1000;
    game.stand({at(Farm, 11501, 12)});
    const int before = game.images();
    game.view.buildnewbuilding(10201);
    EXPECT_EQ(game.images(), before + 1);
    game.touch(Farm);
    game.touch(Ground);
    EXPECT_EQ(game.view.selectedId, 10201) << "no other building and no ground takes it away";

    // The map does: it would come back to a city that is stuck.
    game.hud->showmap();
    game.view.showcity();
    EXPECT_EQ(game.images(), before);
    game.touch(Farm);
    EXPECT_EQ(game.view.selectedId, 11501);

    game.view.TouchHUDToCloseBuildMode();
    game.city->steel = 0;
    game.view.buildnewbuilding(10201);
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(3));
    EXPECT_EQ(game.images(), before);
    for (int i = 0; i < 31; ++i) game.city->buildingList.push_back(at({0, 0}, 10201, 100 + i));
    game.view.buildnewbuilding(10201);
    EXPECT_EQ(game.images(), before) << "the city is full";
    EXPECT_EQ(game.asked(), "");
}

TEST(CityView, WorkThatEndsIsAskedForOnceAndStands) {
    City game;
    // The hud keeps an offset to the clock, and the works must end by the time that the game
    // counts with.
    const int64_t now = eng::clk::sec() - game.hud->timeOffset;
    std::list<_timer> works;
    for (int i = 0; i < 6; ++i)
        works.push_back({.id = 50 + i,
                         .begin = now * 1000,
                         .finish = (now + 2) * 1000,
                         .kind = TimerBuild,
                         .para1 = 10201,
                         .para2 = 300 + 240 * i,
                         .para3 = 596});
    game.stand({at(Farm, 11501, 12)}, works);
    EXPECT_EQ(game.view.placedBuilding(10201), nullptr);
    game.view.update();
    EXPECT_EQ(game.asked(), "");
    game.run(3);
    // The second update must not ask again for works whose answer is still due.
    game.view.update();
    game.view.update();
    EXPECT_EQ(game.asked(), "49:143 49:143 49:143 49:143 49:143 ") << "five at once are enough";

    // The player has selected one of them meanwhile, and keeps it.
    game.touch({300, 596});
    eng::ImageView* selected = game.view.selectedBuilding;
    ASSERT_TRUE(selected);
    game.city->setTimerList({});
    // The answer: the works are gone, and buildings with the same ids stand at the same places.
    // The view can therefore keep the selected picture instead of making a new one.
    for (const _timer& work : works)
        game.city->buildingList.push_back({10201, int(work.para2), int(work.para3), work.id});
    game.view.SmartTimerFinish();
    game.view.update(); // asks for the sixth, whichever that is
    game.view.SmartTimerFinish();
    EXPECT_EQ(game.view.selectedBuilding, selected);
    // Six buildings with this id stand now, and the selected one is the one found.
    EXPECT_EQ(game.view.placedBuilding(10201), selected);
    EXPECT_TRUE(game.hud->tool(HUD::UpgradeTool)->visible()) << "it can grow now";
}

TEST(CityView, TheUpgradePanelStaysWhileOtherWorkEnds) {
    City game;
    game.stand({at(Farm, 11501, 12)});
    game.touch(Farm);
    game.rig->tap(game.hud->tool(HUD::UpgradeTool).widget());
    ASSERT_TRUE(game.shows("ui_accelerator"));

    // Added at the end, so the Farm stays at the front of the list, where its level is raised
    // further down.
    game.city->buildingList.push_back(at(Dwelling, 10201, 13));
    game.hud->onrefreshdata(section::Buildings | section::CityTimers);
    game.view.SmartTimerFinish();
    EXPECT_TRUE(game.shows("ui_accelerator"));

    // Looks the widget up at each call, as a refresh may have rebuilt the panel.
    const auto metal = [&] { return game.at("ui_accelerator:10000/1000/100/6/101")->color(); };
    const eng::Color tooLittle = metal();
    game.city->metal = 9000;
    game.hud->onrefreshdata(section::CityState);
    EXPECT_NE(metal(), tooLittle) << "it has come meanwhile";

    game.city->buildingList.front().id = 11502;
    game.hud->onrefreshdata(section::Buildings);
    EXPECT_FALSE(game.shows("ui_accelerator")) << "it offers a level that stands";
}

TEST(CityView, WhatLeavesTheCityLeavesTheSelectionToo) {
    City game;
    game.stand({at(Dwelling, 10201, 11), at(Farm, 11501, 12)});
    game.touch(Dwelling);
    game.view.resetstatus(); // as for the upgrade panel, which needs the selection
    ASSERT_TRUE(game.view.selectedBuilding);
    game.stand({at(Farm, 11501, 12)});
    EXPECT_EQ(game.view.selectedBuilding, nullptr);
    EXPECT_EQ(game.view.getmanagebuilding(), nullptr);

    // Another city takes everything along, also a building that is being moved.
    game.touch(Farm);
    auto other = std::make_unique<UserCity>();
    other->id = 2002;
    other->type = 1;
    other->buildingList = {at(Dwelling, 11601, 21)};
    QV7UserDataSys::GetInstance()->InsertUserCityByID(2002, std::move(other));
    self().currentCityId = 2002;
    // Loads directly and not through stand, which would leave build mode first and so hide what
    // happens to a selected building.
    game.view.loadbuildingdata();
    EXPECT_EQ(game.view.selectedBuilding, nullptr);
    EXPECT_EQ(game.view.placedBuilding(11501), nullptr);
    EXPECT_TRUE(game.view.placedBuilding(11601));
}

TEST(CityView, AWorkingFactoryIsNotTornDown) {
    City game;
    const int64_t soon = (eng::clk::sec() + 900) * 1000;
    // The timer is for training, not for building, but it belongs to the factory by the same id
    // 11.
    game.stand({at(Dwelling, 10501, 11)}, {{.id = 11, .finish = soon, .kind = TimerTrain}});
    game.touch(Dwelling);
    game.run(1);
    EXPECT_TRUE(game.rig->tap(game.hud->tool(HUD::DemolishTool).widget()));
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(125));
    EXPECT_TRUE(game.hud->tool(HUD::DemolishTool)->parent()->visible()) << "only a question hides the tools";
}

TEST(CityView, TheGovernmentStandsAlsoBeforeItsDataArrive) {
    City game;
    // The place is taken from the picture that the ground has from the start. A touch there
    // selects nothing until the list holds a building for it.
    const eng::Point place = game.at("bg_city:24999/20101")->pos();
    game.stand({});
    game.touch(place);
    EXPECT_EQ(game.view.selectedBuilding, nullptr);
    game.stand({at(place, 10101, 11)});
    game.touch(place);
    EXPECT_EQ(game.view.selectedId, 10101);
}

TEST(CityView, AnOrderWaitsForTheAnswerToAnother) {
    City game;
    game.city->crop = game.city->steel = game.city->metal = game.city->oil = 1000;
    game.stand({at(Farm, 11501, 12)});
    hub().game->ready = false;
    game.view.buildnewbuilding(10201);
    // True although nothing can be sent yet: the order is kept and goes out once the game is ready
    // again.
    EXPECT_TRUE(game.view.buildupgrade(false));
    game.run(0.5);
    EXPECT_EQ(game.asked(), "");
    hub().game->ready = true;
    game.run(0.5);
    EXPECT_EQ(game.asked(), "31:0 ");
}
