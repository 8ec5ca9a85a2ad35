/*
 * Covers the march planner, the windows about map cells and cities, and the map's tools with two
 * checkScreens tables. Small helpers fetch the singletons, choose a cell near the current city and
 * prepare the data that a window looks up by id. Closing takes one of three ways: the common
 * frame, its third-level popups, or a method of the screen itself.
 */
#include "game/data/NpcCityInfo.h"
#include "game/data/UserGrid.h"
#include "game/data/kinds.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/march/UI_BuildCity.h"
#include "game/ui/march/UI_ChangeCapital.h"
#include "game/ui/march/UI_GameOver.h"
#include "game/ui/march/UI_LostCapital.h"
#include "game/ui/march/UI_MarchDead.h"
#include "game/ui/march/UI_March_Declare.h"
#include "game/ui/march/UI_March_Resouce.h"
#include "game/ui/march/UI_March_Terrain.h"
#include "game/ui/march/UI_Mining.h"
#include "game/ui/march/UI_MoveCity.h"
#include "game/ui/march/UI_NPCCity.h"
#include "game/ui/march/UI_PassInfo.h"
#include "game/ui/march/UI_Zhushou.h"
#include "support/screens.h"

namespace {

// Dereferences getInstance() at once, so it suits just those classes whose instance is never null
// here.
template<class Screen> Screen& the() { return *Screen::getInstance(); }
void closeFrame() { the<UI_Commonbg>().closemenu(false); }
void closePopups() { the<UI_Commonbg>().closeAll3rdMenu(); }
// Works from the city's cell at the time of the call: a city on cell 500 gives 502. The rows call
// it inside their lambdas, so a current city is needed when a row runs, not when the table is
// built.
int nearCell() { return currentCity()->cell() + 2; }

void openPlanner() {
    // The target is set before the menu opens, so the planner has a cell to work with when it
    // moves on to the conquest page.
    the<UIMarch>().selectedGrid = nearCell();
    the<UIMarch>().showmarchmenu();
    the<UIMarch>().showmarchmenu_conquer();
}

void hearOfFamousCity() {
    // Takes the lowest key of the table, which must not be empty, as begin() of an empty one can't
    // be dereferenced. The store entry and the refresh use this same id.
    const int id = tables().All<GameNpcCity>().begin()->first;
    store().InsertNpcCityInfoByID(id, std::make_unique<NpcCityInfo>());
    the<UI_NPCCity>().onRefreshNpcCityInfo(id);
}

} // namespace

TEST(Screens, OfMarches) {
    // The map tool menu has no closing call in its row: it is opened by a click on the city's own
    // cell and dismissed by telling the screen that the map has moved.
    checkScreens({
        {"ui_Maptoolmenu", [] { hub().DoClickGrid(currentCity()->cell()); },
         [] { the<UIMarch>().onmapmoved(); }, [] { the<UIMarch>().ongriddatarefresh(nearCell(), 2); }},
        {"march_menu", openPlanner, closeFrame,
         [] {
             the<UIMarch>().onlabelchanged();
             the<UIMarch>().ResetMarchOfficer(0, 1);
             the<UIMarch>().onrefreshcitywildlist();
             the<UIMarch>().onDoSureOnlyFlightMarch();
         }},
        {"march_add_resource", [] { the<UI_March_Resouce>().showmenu(0); }, closePopups},
        {"ui_zhujun", [] { the<UI_Zhushou>().showmanagemenu(nearCell()); }, closeFrame,
         [] { the<UI_Zhushou>().onrefresharmydata(); }},
        {"march_terraininfo", [] { the<UI_March_Terrain>().showmenu(nearCell()); }, closeFrame},
        {"ui_mining", [] { the<UI_Mining>().showmining(); }, closePopups,
         [] {
             the<UI_Mining>().onMiningLoaded();
             the<UI_Mining>().onstartminingcallback();
             the<UI_Mining>().simulategain();
         }},
        {"ui_famouscityinfo", hearOfFamousCity, closePopups},
        {"ui_famouscity",
         [] {
             // The refresh handler is also what opens the information window, as the row above
             // shows. It is therefore closed again before the full city menu is opened.
             hearOfFamousCity();
             the<UI_NPCCity>().closeinfomenu();
             the<UI_NPCCity>().showmenu();
         },
         closeFrame, [] { the<UI_NPCCity>().onRefreshTroopDetail(); }},
    });
}

TEST(Screens, OfTheMapsTools) {
    checkScreens({
        {"ui_Buildcity", [] { the<UI_BuildCity>().showmenu(city::Base, nearCell()); }, closePopups},
        {"ui_abandon", [] { the<UI_MarchDead>().showmenu(0); }, closePopups},
        {"ui_xuanzhan",
         [] {
             // The declaration window gets nothing but a player id, so an entry under 7 has to be
             // in the store first. The entry is default-made, and its unique pointer passes
             // ownership out of the test.
             store().InsertUserPlayerInfoByID(7, std::make_unique<UserPlayerInfo>());
             self().timerList.clear(); // who is protected declares no war
             the<UI_March_Declare>().showmenu(7);
         },
         closePopups},
        {"ui_capitalmove", [] { the<UI_ChangeCapital>().showmenu(currentCityId()); }, closePopups},
        {"ui_qiancheng", [] { the<UI_MoveCity>().showmenu(nearCell()); }, closePopups},
        {"ui_capitalfall", [] { the<UI_LostCapital>().showmenu(currentCityId(), ""); }, closePopups},
        {"ui_gameover", [] { the<UI_GameOver>().showGameOver(0, ""); },
         [] { the<UI_GameOver>().closemenu(); }},
        {"ui_aikouinfo", [] { the<UI_PassInfo>().ShowMenu(nearCell()); }, closePopups,
         [] { the<UI_PassInfo>().OnRefreshPassTroop(); }},
        {"ui_aikouzhujun", [] { the<UI_PassStation>().ShowMenu(0); },
         [] { the<UI_PassStation>().closemenu(); }},
    });
}
