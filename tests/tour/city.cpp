/*
 * Walks through a player's own city: the build menu, the first buildings, a city far along, and
 * the weather. The early steps are played against the server, but the grown city is made by
 * changing the client's own copy, after which the HUD is told to take it up and draw it. From then
 * on the script relies on the building ids that growCity leaves behind. Opening a panel means
 * tapping the building and then a tool.
 */
#include "support/CityPlayer.h"

#include "game/data/QV7UserDataSys.h"
#include "game/data/UI_DataSimulate.h"
#include "game/data/UserSelfInfo.h"
#include "game/net/Section.h"
#include "game/ui/city/UI_SpeedUp.h"

static void lookAtMenu(Tour& tour) {
    tour.tap("ui_hud:2100");
    for (int tab : {1, 2, 3}) {
        tour.tap("ui_buildmenu:" + std::to_string(tab));
        tour.run(0.7);
        tour.shot("menu-" + std::to_string(tab));
    }
    // A tap on free space beside the menu has to close it.
    tour.rig->tap({960, 200});
    tour.closes("ui_buildmenu");
}

static void buildFirst(Tour& tour, CityPlayer& player) {
    player.choose(1, 10201);
    // The new building is carried over taken ground first and then over free ground, with a
    // picture of each. The upgrade tool then confirms the place, so the last drag has to end on
    // free ground.
    tour.shot("new-building");
    player.drag({880, 816});
    tour.shot("taken-ground");
    player.drop();
    player.drag({760, 576});
    tour.shot("free-ground");
    player.drop();
    player.useTool(HUD::UpgradeTool);
    tour.until([&] { return player.stands(10201); }, "the dwelling stands");
    player.build(1, 11501, {1240, 616});
    player.build(2, 10301, {640, 716});
    tour.until([&] { return player.stands(10301); }, "the headquarters stand");
    tour.run(0.5);
    tour.shot("first-buildings");
}

// What months of play would bring, as if the server had told so.
static void growCity(UserCity& city) {
    static constexpr int ids[] = {10505, 10204, 10703, 10206, 10405, 11507, 11604, 10210, 11703, 10305,
                                  11801, 10903, 10806, 11405, 10603, 11004, 10201, 11102, 10507};
    // The grown city gets its own dwellings, farm and headquarters from the list above, so the
    // ones just built make room.
    city.buildingList.remove_if([](auto& building) {
        return building.series() == series::Dwelling || building.series() == series::Farm ||
               building.series() == series::Headquarters;
    });
    // The last two digits of an id are the level, so adding to it raises the building within its
    // series: 10101 becomes 10108, which the script looks for later.
    for (UserBuilding& building : city.buildingList) building.id += building.series() == series::Wall ? 5 : 7;
    int64_t uniqueId = 900000;
    // Timers count in milliseconds, hence the factor 1000. Factory 10507, of series 105, gets
    // 6,300,000 - 5,500,000 = 800,000 ms to go, a little over 13 minutes, and has been at work for
    // 15.
    const int64_t now = UI_DataSimulate::serverTime() * 1000;
    for (const int id : ids) {
        // The lot is reckoned before uniqueId goes up: the first building takes lot 0 and id
        // 900001, the last of the 19 lot 18 and id 900019.
        const eng::Point place = CityPlayer::lot(int(uniqueId - 900000));
        city.buildingList.push_back({id, int(place.x), int(place.y), ++uniqueId});
    }
    // The city wall grows, and a factory.
    for (const UserBuilding& building : city.buildingList)
        if (building.series() == series::Wall || building.id == 10507)
            city.timerList.push_back({.id = building.uniqueId,
                                      .begin = now - 900'000,
                                      .finish = now + 60'000 * building.series() - 5'500'000,
                                      .kind = TimerBuild,
                                      .para1 = building.id + 1});
}

static void openPanel(Tour& tour, CityPlayer& player, int building) {
    player.tap(player.city().placedBuilding(building)->pos());
    player.useTool(HUD::UpgradeTool);
    tour.opens("ui_accelerator");
    tour.run(0.3);
}

static const Area ownCity("city", 3, [](Tour& tour) {
    CityPlayer player(tour);
    tour.goToCity();
    tour.shot("empty");
    lookAtMenu(tour);
    buildFirst(tour, player);

    openPanel(tour, player, 11501);
    tour.shot("upgrade");
    tour.tap("ui_accelerator:10000/1000/6");

    // This is the client's copy, held by reference to the end of the script. Nothing on the screen
    // follows a change to it until the HUD is told.
    UserCity& own = *QV7UserDataSys::GetInstance()->GetCurrentCity();
    growCity(own);
    HUD::getInstance()->onrefreshdata(section::Buildings | section::CityTimers);
    HUD::getInstance()->showcity();
    tour.run(0.5);
    tour.shot("grown");
    own.steel = 1200;
    openPanel(tour, player, 10108);
    tour.shot("upgrade-too-dear");
    tour.tap("ui_accelerator:10000/1000/6");
    player.tap(player.city().placedBuilding(10108)->pos());
    tour.run(0.5); // the tools come in
    tour.shot("selected");
    player.tap(player.city().placedBuilding(11102)->pos());
    tour.run(0.5);
    tour.shot("tools");
    player.touchGround();
    player.tap(player.city().placedBuilding(10507)->pos());
    tour.run(0.5);
    tour.shot("tools-at-work");
    player.useTool(HUD::SpeedUp);
    tour.opens("ui_speedup:10000/1000/400/100000");
    tour.tap("ui_speedup:10000/1000/400/100000");
    tour.run(1);
    tour.shot("speed-up");
    // The items are taken away while the panel is open, so it has to be asked to draw its rows
    // anew.
    QV7UserDataSys::GetInstance()->GetSelfInfo()->itemCounts.clear();
    UI_SpeedUp::getInstance()->RefreshItems();
    tour.run(0.2);
    tour.shot("speed-up-without-items");
    tour.tap("ui_speedup:10000/6000");
    player.city().TouchHUDToCloseBuildMode();

    for (const auto& [weather, name] : {std::pair{2, "wind"}, {3, "rain"}, {4, "snow"}}) {
        own.weather = weather;
        HUD::getInstance()->showcity();
        tour.run(6);
        tour.shot(name);
    }
});
