#include "tour/CityPlayer.h"

#include "game/data/QV7UserDataSys.h"

static void lookAtMenu(Tour& tour) {
    tour.tap("ui_hud:2100");
    for (int tab : {1, 2, 3}) {
        tour.tap("ui_buildmenu:" + std::to_string(tab));
        tour.run(0.7);
        tour.shot("menu-" + std::to_string(tab));
    }
    tour.rig->tap({960, 200});
    tour.closes("ui_buildmenu");
}

static const Area city("city", 3, [](Tour& tour) {
    CityPlayer player(tour);
    tour.goToCity();
    tour.shot("empty");
    lookAtMenu(tour);

    player.choose(1, 10201);
    tour.shot("new-building");
    player.drag({880, 816});
    tour.shot("taken-ground");
    player.drop();
    player.drag({760, 576});
    tour.shot("free-ground");
    player.drop();
    player.useTool(HUD::UpgradeTool);
    tour.run(2);
    tour.shot("work");
});
