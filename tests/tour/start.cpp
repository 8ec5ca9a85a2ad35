#include "support/opening.h"

#include "game/net/CMainLoop.h"
#include "support/Tour.h"

// The first start of all: from the company's logo to the new player's city.
static const Area start(
    "start", 1,
    [](Tour& tour) {
        playOpening(tour);
        tour.readBox();
        tour.run(1);
        tour.shot("in-the-game");

        tour.leave(60);
        tour.shot("back-after-a-minute");
        tour.leave(3600);
        tour.run(25);
        tour.shot("back-after-an-hour");

        hub().restartGame(false);
        tour.run(1);
        tour.takeUp();
        tour.shot("second-start");
        tour.leave(3600);
        tour.shot("second-return");
    },
    false);
