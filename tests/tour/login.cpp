/*
 * The area starts the game itself and stays at the log-in, feeding it servers, notices and states
 * of an update that would otherwise come from outside. From there it goes on to the masks, the
 * rules and the reconnecting screen. Each state is ended by its own call before the next is set
 * up, since all of them share one log-in.
 */
#include "support/Tour.h"

#include "MainScene.h"
#include "engine/engine.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UI_Register.h"

// What the log-in says of many servers, long names and news, the mask over it, and the rules.

static void fillServers() {
    UI_Login* login = UI_Login::getInstance();
    for (int id = 1; id <= 30; ++id) {
        // The remainders mix the cases without tying them together. Server 15 gets the long name,
        // state 15 % 4 + 1 = 4 and pn set; server 16 gets the short name, state 1 and pn unset.
        UI_Login::Server server;
        server.id = id;
        server.name = id % 3 ? "Verdun" : "The Gates of Constantinople";
        server.state = id % 4 + 1;
        server.pn = id % 5 == 0;
        login->addServerList(server);
    }
    login->addLoginNoticeList({1, "Maintenance on Thursday",
                               "The servers rest on Thursday from 3 to 5 in the morning. Marches go on."});
    std::string longText;
    for (int i = 1; i <= 12; ++i) longText += std::to_string(i) + ". Officers learn faster, and cheaper.\n";
    login->addLoginNoticeList({2, "What is new", longText});
    // Both lists are filled first and then reported as complete, the way an answer would arrive.
    login->refreshServerListSuccess();
    login->refreshLoginNoticeListSuccess();
}

static const Area login(
    "login", 2,
    [](Tour& tour) {
        tour.start();
        tour.run(2);
        g_pMainScene->StartCompanyLogo2();
        tour.run(1.5);
        tour.shot("second-logo");
        // The start button marks the end of the opening scenes. It is then hidden by hand, because
        // the picture is to show an update in progress, and updateSuccess ends that state again.
        tour.until([&] { return tour.shows("ui_login:57/#startmenu/#startgame"); }, "the start button shows");
        tour.at("ui_login:57/#startmenu/#startgame")->setVisible(false);
        UI_Login::getInstance()->setLoadingProgress(37);
        UI_Login::getInstance()->showUpdateState("Updating", true);
        tour.run(0.5);
        tour.shot("updating");
        UI_Login::getInstance()->updateSuccess();

        fillServers();
        tour.run(1);
        tour.shot("closed-server");
        tour.tap("ui_login:57/50");
        tour.run(1);
        tour.shot("news");
        tour.tap("ui_login:57/30000/50");
        tour.shot("long-news");
        tour.tap("ui_login:57/30000/50");
        tour.run(1);

        tour.tap("ui_login:57/40");
        // The list of thirty servers gets longer to settle than the other pages.
        tour.run(4);
        tour.shot("servers");
        tour.tap("ui_login:57/53/4445/51/3");
        tour.tap("ui_login:57/53/4720");
        tour.run(1);
        tour.shot("server-chosen");

        UI_Mask::getInstance()->showbigmask();
        tour.run(1.2);
        tour.shot("mask");
        // The argument tells the masks apart: 1 takes away the big one and 2 the small one. The
        // big one must go before the small one is looked at.
        UI_Mask::getInstance()->hidemask(1);
        UI_Mask::getInstance()->showsmallmask(CloseNothing, View(tour.at("ui_login:57/40")));
        tour.run(1.2);
        tour.shot("small-mask");
        UI_Mask::getInstance()->hidemask(2);

        UI_Register::getInstance()->showMenu(); // no button leads to the rules
        UI_Register::getInstance()->initrule();
        // The two pages are exchanged by hand: the form is hidden and the rules take its place.
        tour.at("ui_register:30000")->setVisible(false);
        tour.at("ui_register:10000")->setVisible(true);
        tour.run(1);
        tour.shot("rules");
        tour.tap("ui_register:10000/3000");
        // Both pages move when the rules are left, so both are checked: the form must rest at
        // exactly 540 and the rules must have sunk below 0. Only places are compared, so the form
        // hidden above does not disturb the test.
        tour.until(
            [&] {
                return tour.at("ui_register:30000")->pos().y == 540 &&
                       tour.at("ui_register:10000")->pos().y < 0;
            },
            "the rules lead back to the form");

        UI_Register::getInstance()->closeMenu();
        UI_Login::getInstance()->reconnectmode();
        tour.run(1);
        tour.shot("reconnecting");
    },
    false);
