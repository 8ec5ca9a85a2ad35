/*
 * Opens the quest, event, notice, shop, item and payment screens through two checkScreens tables.
 * Most rows close the common frame, while the month card closes third-level popups and the notice
 * uses its own call. The third actions run the handlers for refreshed data, purchases and rewards,
 * with small or empty arguments.
 */
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/shop/UI_Emall.h"
#include "game/ui/shop/UI_GoldShop.h"
#include "game/ui/shop/UI_Item.h"
#include "game/ui/shop/UI_MonthCard.h"
#include "game/ui/shop/UI_Pay.h"
#include "game/ui/shop/UI_VIP.h"
#include "game/ui/shop/quest/UI_Event.h"
#include "game/ui/shop/quest/UI_Overlord.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "support/screens.h"

static void closeFrame() { UI_Commonbg::getInstance()->closemenu(false); }

TEST(Screens, OfQuestsAndEvents) {
    checkScreens({
        {"ui_renwu", [] { UI_Quest::getInstance()->showquestlayout(); }, closeFrame,
         [] {
             UI_Quest::getInstance()->setquestlist();
             UI_Quest::getInstance()->questjudge();
         }},
        {"ui_bawang", [] { UI_Overlord::getInstance()->showmenu(); }, closeFrame,
         [] {
             // The overlord screen is refreshed before the reward handler runs, so the latter
             // finds data already set.
             UI_Overlord::getInstance()->onRefreshOverlord({1}, {}, 1);
             UI_Overlord::getInstance()->onRewardOverlord();
         }},
        {"ui_huodong", [] { UI_Event::getInstance()->showmenu(); }, closeFrame,
         [] {
             UI_Event::getInstance()->checkEventTasks(3);
             UI_Event::getInstance()->onFinishEventTask(1);
         }},
        {"ui_Notice",
         [] {
             // The static counter gives every opening a later time than the one before:
             // 2,000,000,001 first, then 2,000,000,002. A notice with a repeated time could pass
             // for one already seen. The values still fit a 32-bit int, whose limit is
             // 2,147,483,647.
             static int time = 2000000000;
             UI_Event::getInstance()->notices = {{"Title", "Words", "Staff", ++time}};
             // The row uses showNotice for opening and closing alike, so the method has to work as
             // a switch. One call too many would leave the notice in the opposite state.
             UI_Event::getInstance()->showNotice();
         },
         [] { UI_Event::getInstance()->showNotice(); }, [] { UI_Event::getInstance()->checkNewNotice(); }},
    });
}

TEST(Screens, OfShopsAndItems) {
    // The payment and VIP rows open with the same call but name different layouts, so showpaymenu
    // is expected to bring up both.
    checkScreens({
        {"ui_shangcheng", [] { UI_Emall::getInstance()->showemallmenu(); }, closeFrame,
         [] {
             UI_Emall::getInstance()->OnDataRefresh();
             UI_Emall::getInstance()->OnFirstChargeRefresh();
         }},
        {"ui_junbeisuo", [] { UI_GoldShop::getInstance()->showmenu(); }, closeFrame,
         [] {
             UI_GoldShop::getInstance()->OnDataRefresh();
             UI_GoldShop::getInstance()->refreshGold();
         }},
        {"ui_monthcard", [] { UI_MonthCard::getInstance()->showmonth(); },
         [] { UI_Commonbg::getInstance()->closeAll3rdMenu(); },
         [] {
             UI_MonthCard::getInstance()->OnBuyMonthCard();
             UI_MonthCard::getInstance()->OnGetCallback(true);
         }},
        {"ui_item", [] { UI_Item::getInstance()->showItem(); }, closeFrame,
         [] {
             UI_Item::getInstance()->onRefreshItem();
             // Runs the handler with an empty argument, so it must manage without any details of
             // the used item.
             UI_Item::getInstance()->onUseItem({});
         }},
        {"ui_chongzhi", [] { UI_Pay::getInstance()->showpaymenu(); }, closeFrame},
        {"ui_vip", [] { UI_Pay::getInstance()->showpaymenu(); }, closeFrame,
         [] { UI_VIP::getInstance()->ondatarefresh(); }},
    });
}
