/*
 * Passes the army and building screens of a city to checkScreens as two tables of names and
 * actions. The screens are singletons, so the rows need no captured state, and they share one
 * closing action because they sit in the common frame. Where a row has a third action, it calls
 * the handlers that refresh the screen.
 */
#include "game/data/vocabulary.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_Government.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/city/UI_TownHall.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/city/army/UI_ArmyFactory.h"
#include "game/ui/city/army/UI_CityDefence.h"
#include "game/ui/city/army/UI_Garrison.h"
#include "game/ui/city/army/UI_Wall.h"
#include "game/ui/city/techCenterMenu.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "support/screens.h"

static void closeFrame() { UI_Commonbg::getInstance()->closemenu(false); }
// The garrison and city defence rows call this before opening their own page, with the comma
// operator fixing that order: wall first, then the page. Swapping the two would open the page
// without the wall menu behind it.
static void openWall() { UI_Wall::getInstance()->showmanagemenu(1); }

TEST(Screens, OfTheArmy) {
    checkScreens({
        {"ui_armsfactory", [] { UI_ArmyFactory::getInstance()->showmanagemenu(1); }, closeFrame,
         [] { UI_ArmyFactory::getInstance()->onrefresharmydata(); }},
        {"ui_wall", openWall, closeFrame, [] { UI_Wall::getInstance()->onrefresharmydata_wall(); }},
        {"ui_garrison", [] { openWall(), UI_Garrison::getInstance()->showmanagemenu(); }, closeFrame,
         [] { UI_Garrison::getInstance()->onrefresharmydata(); }},
        {"ui_citydefence", [] { openWall(), UI_CityDefence::getInstance()->ShowMenu(); }, closeFrame,
         [] { UI_CityDefence::getInstance()->OnGetCityDefence({30101}); }},
    });
}

TEST(Screens, OfTheCitysBuildings) {
    checkScreens({
        {"TechCenter_1", [] { techCenterMenu::getInstance()->showmanagemenu(1); }, closeFrame,
         [] { techCenterMenu::getInstance()->onrefreshtechdata(); }},
        {"ui_policy", [] { UI_Policy::getInstance()->showmenubytype(1); }, closeFrame,
         [] { UI_Policy::getInstance()->onrefreshtimer(); }},
        {"ui_townhall", [] { UI_TownHall::getInstance()->showtownhall(); }, closeFrame},
        {"ui_shizheng_0", [] { UI_Government::getInstance()->showMenu(); }, closeFrame,
         [] {
             // These four calls run in sequence on the same government screen, so the officer and
             // wound pages are asked for between the tax and recovery handlers.
             UI_Government::getInstance()->OnTaxChanged();
             UI_Government::getInstance()->ShowCityOfficer();
             UI_Government::getInstance()->ShowWoundDetail();
             UI_Government::getInstance()->onRecovery(0, 0);
         }},
        {"ui_jiaoyihang", [] { UI_Trade::getInstance()->showTrade(1); }, closeFrame,
         [] {
             // Trade, sale, log and resources have separate handlers, so a new one needs its own
             // call here to be covered.
             UI_Trade::getInstance()->OnRefreshTrade();
             UI_Trade::getInstance()->OnRefreshSale();
             UI_Trade::getInstance()->OnRefreshLog({{}});
             UI_Trade::getInstance()->OnRefreshPlayerResource();
         }},
        {"ui_menu", [] { HUD::getInstance()->ShowCityInfo(0); }, closeFrame},
    });
}
