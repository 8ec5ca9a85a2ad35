#include "tour/Tour.h"

#include "engine/engine.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"

static const Area city("city", 3, [](Tour& tour) {
    tour.run(1);
    HUD::getInstance()->showcity();
    tour.run(1);
    tour.shot("empty-city");
    tour.tap("ui_hud:2100");
    tour.opens("ui_buildmenu");
    tour.run(1);
    tour.shot("build-economy");
    tour.tap("ui_buildmenu:2");
    tour.run(1);
    tour.shot("build-command");
    tour.tap("ui_buildmenu:3");
    tour.run(1);
    tour.shot("build-services");
    tour.tap("ui_buildmenu:1");
    tour.run(1);
    tour.tap("ui_buildmenu:1000/10201");
    tour.run(1);
    tour.shot("new-building");
});
