/*
 * Checks for leaks in small overlays and in battle reports, which need more steps than a row of
 * opening and closing actions. Each scenario is a closure given to expectNoLeak that opens
 * something and puts it away again. The first test uses the city view; the second stages three
 * events through Theatre and then walks through their reports.
 */
#include "game/fight/scene/CU_OfficerInfo.h"
#include "game/ui/HUD.h"
#include "game/ui/HUDResourceBlockLayer.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/group/UI_Rank_Group.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "support/Theatre.h"
#include "support/screens.h"

// What has no line in the table, for it stays loaded or is reached by touches only.

TEST(Screens, SmallOnesLeakNothing) {
    Tour tour({.saved = false});
    tour.enterGame();
    tour.goToCity();
    // Entering the city and settling come before the first scenario, so that this loading isn't
    // part of what a scenario does.
    settle(tour);
    expectNoLeak(tour, [&] {
        HUDResourceBlockLayer::getInstance()->ShowGoldBlock();
        tour.opens("ui_hud_resource_block");
        tour.run(0.5);
        HUDResourceBlockLayer::getInstance()->HideAll();
    });
    expectNoLeak(tour, [&] {
        // One constant serves for showing, asking and hiding, so the reminder that is hidden is
        // the one that was shown.
        constexpr int Kind = 99;
        UI_Remind::getInstance()->showremindbytype(Kind, HUD::getInstance()->commanderButton());
        tour.run(0.1);
        EXPECT_TRUE(UI_Remind::getInstance()->isRemindShow(Kind));
        UI_Remind::getInstance()->hideremindbytype(Kind);
    });
    expectNoLeak(tour, [&] {
        delete UI_Guide::existing(); // only a new one begins the numbered tutorial
        // The stored number is set before the guide is made and put back to 0 at the end, so that
        // the scenarios below don't start inside the tutorial.
        eng::store::setInt("guardid", 1);
        UI_Guide::getInstance()->setguidemodeflag();
        UI_Guide::getInstance()->showguide(HUD::getInstance()->commanderButton());
        tour.opens("ui_guide");
        delete UI_Guide::existing();
        eng::store::setInt("guardid", 0);
    });
    expectNoLeak(tour, [&] {
        UI_Rank_Group::getInstance()->showmenu();
        // The second panel is reached by a tap on the first, which is why this screen needs a tour
        // and not a direct call.
        tour.tap("ui_guildpanel:90001");
        tour.opens("ui_guildpanel:90002");
        UI_Commonbg::getInstance()->closemenu(true);
    });
    expectNoLeak(tour, [&] {
        // The card is a local object, so releasemenu has to run before the closure ends and
        // destroys it.
        fight::CU_OfficerInfo card;
        card.showmenu({"Harwick", "officer/officer01_head.png"}, HUD::getInstance()->widgets());
        tour.opens("ui_combat_officer");
        card.releasemenu();
    });
}

TEST(Screens, ReportsLeakNothing) {
    using server::Troop;
    Tour tour({.saved = false});
    tour.enterGame();
    Theatre theatre(tour);
    // The events are staged outside the leak scenario, which then does no more than open and close
    // the reports.
    theatre.happen({Troop::Rob, theatre.wildLand(0), {{Theatre::Riflemen, 300}}, 0});
    theatre.happen({Troop::Spy, theatre.wildLand(1), {{Theatre::Scouts, 1}}, 0});
    theatre.happen({Troop::Transport, theatre.secondCity, {{Theatre::Riflemen, 20}}, 0, {500}});
    settle(tour);
    expectNoLeak(tour, [&] {
        theatre.openMenu(Theatre::Reports);
        for (int report = 0; report < 3; ++report) {
            theatre.openReport(report);
            // Index 0 is expected to be the transport, the last event staged above, so the list
            // runs from newest to oldest.
            if (report == 0) tour.opens("ui_transportreport");
            theatre.back();
        }
        theatre.closeMenu();
    });
}
