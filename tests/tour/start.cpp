#include "tour/Tour.h"

#include "engine/engine.h"
#include "game/net/CMainLoop.h"
#include "game/ui/UI_Login.h"

// The first start of all: from the company's logo to the new player's city.
static const Area start(
    "start", 1,
    [](Tour& tour) {
        tour.start();
        tour.run(2);
        tour.shot("logo");
        tour.opens("ui_login");
        tour.until([&] { return tour.shows("ui_login:57/#startmenu/#startgame"); }, "the start button shows");
        tour.run(0.5);
        tour.shot("start-menu");
        tour.tap("ui_login:57/#startmenu/#startgame");

        tour.opens("ui_register");
        tour.run(1);
        tour.shot("sign-in");
        tour.tap("ui_register:30000/300");
        tour.run(0.5);
        tour.shot("sign-in-without-account");
        tour.tap("ui_register:40000/10");
        tour.tap("ui_register:30000/200/40");
        tour.run(3);
        tour.type("ui_register:20000/500/40", "mustermann77");
        tour.type("ui_register:20000/500/30", "geheim12");
        tour.type("ui_register:20000/500/20", "geheim12");
        tour.tap("ui_register:20000/500/10");
        tour.run(1.5);
        tour.type("ui_register:20000/500/50", "1234");
        tour.shot("registration");
        tour.tap("ui_register:20000/400");

        tour.until([&] { return tour.shows("ui_login:57/20"); }, "the log-in shows");
        tour.run(1);
        tour.shot("log-in");
        tour.tap("ui_login:57/20");
        tour.opens("ui_NewUser");
        tour.run(9);
        tour.shot("introduction");
    },
    false);
