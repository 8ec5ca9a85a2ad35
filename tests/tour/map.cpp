#include "tour/Tour.h"

#include "game/map/CMap.h"
#include "game/net/CMainLoop.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_Warning.h"

static const Area map("map", 6, [](Tour& tour) {
    UI_Warning::getInstance()->closemenu();
    tour.tap("ui_hud:1080");
    tour.run(1);
    tour.shot("newcomers-island");
    hub().map->setZoom(1.5f);
    tour.run(1);
    tour.shot("newcomers-island-near");
});
