/*
 * Drives the map pages in one run: the small map, a jump to a typed place, the map of regions with
 * its groups, and the strategy map. Pages are awaited with opens or until and given time to settle
 * before a picture. Each part starts from the map that the last one left.
 */
#include "support/Tour.h"

#include "engine/engine.h"
#include "game/map/CMap.h"
#include "game/map/UI_GroupMap.h"
#include "game/map/UI_Mapmove.h"
#include "game/map/UI_StrategyMap.h"
#include "game/net/CMainLoop.h"
#include "game/net/CommandId.h"
#include "game/ui/dialogs/UI_Warning.h"

// What leads over the map of Europe: the small map, the regions, a place to go to. The player has left the
// newcomers' island.
static void play(Tour& tour) {
    constexpr int TransferOrder = 300206;
    // This separate connection uses the order as Ada before the game itself enters, so the game
    // finds the move already made.
    Client traveller(tour.server);
    traveller.enter("Ada");
    traveller.get(cmd::UseItem, object({{"iindex", TransferOrder}, {"uiindex", 0}}));
    tour.enterGame();
    UI_Warning::getInstance()->closemenu();
    if (!hub().map->m_pRoot->visible()) tour.tap("ui_hud:1080");
    tour.run(6); // until the region's name has faded
    tour.shot("mini-map");

    UI_Mapmove::getInstance()->startmapmove();
    tour.opens("ui_mapmove");
    tour.run(1);
    tour.shot("go-to");
    tour.enterNumber("ui_mapmove:10000/1", 250);
    tour.tap("ui_mapmove:10000/3");
    tour.closes("ui_mapmove");
    tour.run(2);
    tour.shot("region-announced");

    tour.run(5);
    tour.tap("ui_hud:3400");
    tour.opens("ui_groupmap");
    tour.run(1);
    tour.shot("regions");
    tour.rig->down(0, {805, 675}); // North Italy
    tour.rig->step();
    tour.shot("region-touched");
    tour.rig->up(0);
    tour.until([&] { return tour.shows("ui_groupmap:20000"); }, "a region opens");
    tour.run(1);
    tour.shot("region-empty");
    // Four groups are put straight into the page, and the refresh then draws them without the
    // server having any.
    UI_GroupMap::getInstance()->groups = {
        {7, "Anvils", 5, 0}, {8, "Hawks", 12, 1}, {9, "Owls", 3, 2}, {10, "Foxes", 1, 3}};
    UI_GroupMap::getInstance()->onRefreshRegionGroup();
    tour.run(1);
    tour.shot("region");
    tour.tap("ui_groupmap:20000/1050");
    // One touch held over three points, with a step after each so that every position is handled.
    tour.rig->down(0, {1047, 610});
    tour.rig->step();
    tour.rig->move(0, {966, 578});
    tour.rig->step();
    tour.rig->move(0, {1112, 562});
    tour.rig->step();
    tour.shot("regions-pointer");
    tour.rig->up(0);
    tour.tap("ui_groupmap:10000/1500/100");
    tour.closes("ui_groupmap");
    tour.run(2);
    tour.shot("arrived");

    UI_StrategyMap::getInstance()->showstrategymap();
    tour.opens("ui_Map");
    tour.run(1);
    tour.shot("strategy-map");
    tour.tap("ui_Map:7");
    tour.closes("ui_Map");
}

static const Area regions("regions", 7, play, false);
