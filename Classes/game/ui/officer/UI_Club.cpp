/*
 * Runs the club, where the player buys drinks, hears the waiter and the officers, and goes on to
 * hiring. buy serves a free beer at once and asks for confirmation otherwise; both ways end in
 * serve, which sends the order. OnDrink takes the answer and asks for fresh data, and
 * OnRefreshData then shows the new purse and how much the friendship has grown. drinkType and
 * hasDrunk carry the state between these steps, so their order matters. The time until the next
 * free beer is worked out from the drink timer and the server's clock.
 */
#include "game/ui/officer/UI_Club.h"

#include "engine/core/clock.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/figures/item.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/staff.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/steps.h"

using namespace eng::act;
using formulas::Beer, formulas::Wine;

namespace {

enum { BeerCard = 400, BuyBeer = 2201, WineCard = 500, BuyWine = 222, Reward = 700, Purse = 30 };

// 01:02:03 gives 3723.
int secondOfDay(const tm& time) { return time.tm_hour * 3600 + time.tm_min * 60 + time.tm_sec; }

} // namespace

void UI_Club::initcontrols() {
    const View bar = ui[Room][Bar], drinks = ui[Room][Drinks];
    ui[20].onTap([] { UI_Commonbg::getInstance()->closemenu(false); });
    bar[DrinkButton].onTap([this, bar] {
        lesson::touched(bar[DrinkButton], step::DrinkButton);
        turnTo(Drinks);
    });
    bar[HireButton].onTap([this, bar] {
        turnTo(Hiring);
        lesson::touched(bar[HireButton], step::HireButton);
        lesson::show(step::Hiring);
    });
    drinks[5343].onTap([this] { turnTo(Bar); });
    drinks[BeerCard][BuyBeer].onTap([this] { buy(Beer); })[5720].text(formulas::BeerPrice);
    drinks[WineCard][BuyWine].onTap([this] { buy(Wine); })[5716].text(formulas::WinePrice);
    drinks[Reward][71].onTap([drinks] { drinks[Reward].hide(); });
    initHiring();
    initGuest();
}

void UI_Club::showclubmenu() {
    UI_Chat::getInstance()->OnlyShowCheerMsg();
    UI_Commonbg::getInstance()->showmenubg(FrameClub);
    show();
    // An answer from an earlier visit must not make the first refresh show a gain.
    hasDrunk = false;
    // turnTo does nothing before the layout is loaded, so show has to come first.
    turnTo(Bar);
    showlefttime();
    lesson::show(step::Club);
    ShowRandomWaiterTalk();
}

void UI_Club::closeclubmenu() {
    // Before unload, since the badge is put on a button of this layout.
    UI_Remind::getInstance()->hideremindbytype(badge::Drinks);
    unload();
    UI_Chat::getInstance()->ShowAll();
    openHeadquartersOnce();
}

void UI_Club::turnTo(Part panel) {
    if (!isLoaded()) return;
    for (Part each : {Bar, Drinks, Hiring}) ui[Room][each].hide();
    UI_Commonbg::ShowWidgetIn(ui[Room][panel].widget());
    // Coming back to the bar points the lesson at the hire button again.
    if (panel == Bar) lesson::pointAt(ui[Room][Bar][HireButton], step::HireButton);
}

eng::Widget* UI_Club::guideWidget(const std::string& step) const {
    if (step == step::DrinkButton) return ui[Room][Bar][DrinkButton].widget();
    // While the hiring panel is shown the guide points at the first offer, otherwise at the button
    // that leads there.
    return (ui[Room][Hiring].shown() ? firstOffer() : ui[Room][Bar][HireButton]).widget();
}

// A city without a club counts as having one of level 1.
int UI_Club::clubLevel() { return std::max(staff::levelOf(series::Club), 1); }

void UI_Club::OnRefreshData() {
    if (!isLoaded()) return;
    const int friendship = std::max(self().getOfficerFriendShip(), 0);
    ui[Purse][2].text(friendship);
    ui[Purse][5].text(self().getPlayerMoney());
    showlefttime();
    UI_Mask::getInstance()->hidemask(2);
    // The flag is cleared at the first refresh after a drink, whether or not the friendship grew,
    // so a gain is shown once. From 120 to 135 the number is 15; growth from other causes is not
    // shown.
    if (std::exchange(hasDrunk, false) && friendship > shownFriendship)
        showGain(friendship - shownFriendship);
    // Only now, as the gain is measured against the old value. It is updated without a drink too,
    // so that the next gain starts from what the player last saw.
    shownFriendship = friendship;
    showChooseOfficerStar();
    ShowEventOfficer();
}

// -- The beer on the house

int64_t UI_Club::secondsLeftToday() { return 86399 - secondOfDay(eng::clk::local(rules().serverTime())); }

// Returns a moment and not a duration: the timer's finish, turned from milliseconds into seconds,
// or 0 if the drink has no timer. count is written only if a timer is found, so the caller has to
// set it first.
int64_t UI_Club::lefttime(int drink, int& count) {
    if (!currentCity()) return staff::Never;
    for (const _timer& timer : self().timerList)
        if (timer.kind == TimerDrink && timer.para1 == drink) {
            count = int(timer.para2);
            return std::max<int64_t>(timer.finish / 1000, 0);
        }
    return 0;
}

int64_t UI_Club::NextDrinkFreeWaitTime() {
    int count = 0;
    const tm last = eng::clk::local(lefttime(Beer, count)), now = eng::clk::local(rules().serverTime());
    // A beer from an earlier day no longer counts. The year is compared first, as the day of the
    // year falls back to 0 on 1 January. With no timer, last lies at the start of the epoch and
    // the wait is 0 as well.
    if (std::pair(now.tm_year, now.tm_yday) > std::pair(last.tm_year, last.tm_yday)) return 0;
    // Both times are on the same day in the usual case, so their difference is the time since the
    // last beer: 10:00:00 and 10:05:00 give 300.
    return formulas::freeBeerWait(count, secondOfDay(now) - secondOfDay(last), secondsLeftToday());
}

void UI_Club::showlefttime() {
    const int64_t wait = NextDrinkFreeWaitTime();
    const View beer = ui[Room][Drinks][BeerCard], button = beer[BuyBeer];
    // The clock and the price belong together: as long as there is a wait, the beer costs
    // something and the label for a free one is hidden.
    for (const View& part : {beer["#clock"], beer["#again"], beer[106].text(durationText(wait))})
        part.show(wait > 0);
    button[4771].show(wait <= 0);
    for (int price : {5718, 5720}) button[price].show(wait > 0);
    ShowNextEventOfficerTime();
}

void UI_Club::showfreeremind() {
    if (!isLoaded()) openHeadquartersOnce(); // he may have left the game with his first officer's card
    UI_Remind* remind = UI_Remind::getInstance();
    if (IsDrinkFree()) {
        remind->showremindbytype(badge::Club, HUD::getInstance()->control(HUD::Club));
        remind->showremindbytype(badge::Drinks, ui[Room][Bar][DrinkButton].widget());
    } else {
        for (int type : {badge::Club, badge::Drinks}) remind->hideremindbytype(type);
        // With these badges gone, the reminder that sums up the others has to be worked out again.
        remind->checkManageRemind();
    }
}

// -- Drinking

static int priceOf(formulas::Drink drink) {
    return drink == Beer ? formulas::BeerPrice : formulas::WinePrice;
}

void UI_Club::buy(formulas::Drink drink) {
    // Noted before the dialog, as DrinkSure has only this to tell what was ordered. OnDrink reads
    // it too.
    drinkType = drink;
    if (drink == Beer && IsDrinkFree()) return serve(0);
    UI_DiamondConfirm::getInstance()->showConfirm([this] { DrinkSure(); }, priceOf(drink));
}

void UI_Club::DrinkSure() { serve(priceOf(drinkType)); }

void UI_Club::serve(int price) {
    // Price, drink and city are captured by value, so the request keeps what was ordered even if
    // the fields change before it runs.
    order([price, drink = drinkType, city = currentCityId()] { return hub().DoDrink(city, drink, price); });
    UI_Setting::getInstance()->PlaySE(drinkType == Beer ? "effect/se_cheer1.wav" : "effect/se_cheer2.wav");
}

void UI_Club::OnDrink(int, int, int eventId) {
    // If the player has left the club before the answer, nothing is shown and no data is asked
    // for.
    if (!isLoaded()) return;
    // Has to be set before askForPurse, whose answer leads to OnRefreshData.
    hasDrunk = true;
    UI_Guide* guide = UI_Guide::getInstance();
    // The step is read before finishguide. Steps 32 to 34 end with a drink, and only 32 leads on,
    // to the wine.
    if (const int step = guide->getguideid(); guide->isguiding() && step >= 32 && step <= 34) {
        guide->finishguide();
        if (step == 32) guide->showguide(ui[Room][Drinks][WineCard][BuyWine].widget());
    }
    askForPurse();
    OnOfficerEvent(eventId);
    // Makes the next call draw a new line.
    waiterTalk = 0;
    ShowRandomWaiterTalk();
    if (drinkType == Wine) SendCheerMsg(eventId);
}

// Under the mask: until the answer comes, a second beer would look free, too.
void UI_Club::askForPurse() {
    order([] {
        return hub().DoRefreshData(section::PlayerTimers | section::CityOfficers, currentCityId(), then::Club,
                                   self().getPlayerID());
    });
}

// The number rises from the counter and fades.
void UI_Club::showGain(int gain) const {
    constexpr int Green = 1, WithPlus = 2;
    const View number = ui[Room][4458];
    // A second drink may come while the last number is still rising, so the old movement and
    // digits are removed and the start values set again.
    number->stop();
    number->removeChildren();
    number->setPos({-66, -272});
    number->setOpacity(0);
    number->setScale(1);
    eng::Widget* digits = CommmonOp::GetArtNumbers(gain, Green, WithPlus, 0.5f);
    digits->setScale(2);
    number->addChild(digits);
    // Takes 1.3 seconds in all and rises by 600, from -272 to 328, fading over the last 100.
    number->play(seq({both({fadeIn(0.1f), scaleTo(0.1f, 1.2f)}), scaleTo(0.1f, 1), wait(0.1f),
                      sineIn(moveBy(0.8f, {0, 500})), both({moveBy(0.2f, {0, 100}), fadeOut(0.2f)})}));
}

void UI_Club::GetReward(int itemId, int count) {
    const GameItem* item = tables().GetGameItemByID(itemId);
    // An unknown item shows no panel. Otherwise the panel stays until its button is tapped.
    if (!item) return;
    const View reward = ui[Room][Drinks][Reward].show();
    reward[5726].picture(item->getItemImage());
    reward[5731].text(itemsText(*item, count));
    reward->setOpacity(0);
    reward->play(seq({both({fadeIn(0.1f), scaleTo(0.1f, 1.2f)}), scaleTo(0.1f, 1)}));
}

// -- What is said

void UI_Club::ShowRandomWaiterTalk() {
    // A line is kept until OnDrink sets it to 0. The remainder is raised by one because ids start
    // at 1: with 5 lines, 0 to 4 become 1 to 5. An empty table is ruled out first, as the
    // remainder by 0 is undefined.
    if (const int count = int(tables().GetGameClubWaiterTalkCount()); waiterTalk <= 0 && count > 0)
        waiterTalk = int(lrand48() % count) + 1;
    if (const GameClubWaiterTalk* line = tables().GetGameClubWaiterTalkByID(waiterTalk))
        ui[Room][Bar][1].text(line->talk);
}

void UI_Club::OnOfficerEvent(int eventId) {
    if (const GameClubOfficerSaying* said = tables().GetGameClubOfficerSayingByID(eventId))
        UI_Warning::getInstance()->showMessageBoxClub(said->saying, said->officername, said->officerhead);
}

void UI_Club::SendCheerMsg(int eventId) {
    constexpr int CheerChannel = 5;
    const GameClubOfficerSaying* said = tables().GetGameClubOfficerSayingByID(eventId);
    if (!said) return;
    std::string line = text("officer", "officersaying0") + "#" + said->officername + "#";
    // Only types 1 to 3 have a second part: type 2 adds the text "officersaying2". For another
    // type the line ends after the officer's name.
    if (said->sayingtype >= 1 && said->sayingtype <= 3)
        line += text("officer", "officersaying" + std::to_string(said->sayingtype));
    hub().DoChat(0, line, CheerChannel, "");
}
