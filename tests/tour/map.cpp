#include "tour/Tour.h"

#include "game/map/CMap.h"
#include "game/net/CMainLoop.h"
#include "game/ui/HUD.h"

static const Area map("map", 6, [](Tour& tour) {
    tour.goToMap();
    tour.shot("newcomers-island");
    hub().map->setZoom(1.5f);
    tour.run(1);
    tour.shot("newcomers-island-near");
});
