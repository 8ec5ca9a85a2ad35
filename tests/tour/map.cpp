#include "tour/Tour.h"

#include "game/map/CMap.h"
#include "game/net/CMainLoop.h"

static const Area map("map", 6, [](Tour& tour) {
    tour.shot("newcomers-island");
});
