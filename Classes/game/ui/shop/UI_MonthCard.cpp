/*
 * Shows the state of the month card in a pop-up and sends the requests to buy it or to collect its
 * award. OnBuyMonthCard draws everything that changes, from the rules and timers the client
 * already holds, so it serves the opening as well as the answers.
 */
#include "game/ui/shop/UI_MonthCard.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/kit.h"
#include "game/ui/shop/offers.h"

#include <algorithm>

enum { Panel = 10000, Collected = 5000, Buy = 6000, Collect = 7000 };

// The one that has begun counts.
static int64_t daysLeft() {
    constexpr int64_t Day = 86400;
    const auto card = std::ranges::find(self().timerList, TimerMonthCard, &_timer::kind);
    // Rounds up to whole days: 86401 seconds give (86401 + 86399) / 86400 = 2, and a single second
    // gives 1. A card that ran out long ago would come out negative, so it is held at 0.
    return card == self().timerList.end()
               ? 0
               : std::max<int64_t>(0, (rules().remainingSeconds(card->finish) + Day - 1) / Day);
}

void UI_MonthCard::initcontrolls() {
    const View panel = ui[Panel];
    for (View way : {ui[6000], UI_Commonbg::popUp(panel)}) way.onTap([this] { closemenu(); });
    panel[Buy].onTap(doBuyProduction);
    panel[Collect].onTap([] { order([] { return hub().DoGetMonthCardAward(); }); });
    if (const GameEmall* card = tables().GetGameEmallByID(offer::TheMonthCard)) {
        panel[1000].text(card->diamondpd);
        panel[Buy][1].text(card->cstr);
    }
}

void UI_MonthCard::showmonth() {
    show();
    OnBuyMonthCard();
}

void UI_MonthCard::closemenu() { unload(); }

void UI_MonthCard::doBuyProduction() { offer::buyForMoney(offer::TheMonthCard); }

void UI_MonthCard::OnBuyMonthCard() {
    const View panel = ui[Panel];
    const bool runs = rules().CheckHasMonthCard(), collected = rules().CheckHasGetMonthCard();
    panel[3000].text(daysLeft());
    // Exactly one of these three holds at a time, so they can share one place.
    panel[Buy].show(!runs);
    panel[Collect].show(runs && !collected);
    panel[Collected].show(runs && collected);
}

void UI_MonthCard::OnGetCallback(bool success) {
    if (!isLoaded()) return;
    UI_Mask::getInstance()->hidemask(1);
    OnBuyMonthCard();
    say(success ? msg::MonthCardCollected : msg::MonthCardNotCollected);
}
