/*
 * Run() gets the length of each frame and hands out the periodic work: some of it every frame,
 * everySecond() about once a second, everyTwentySeconds() while the display is shown. The work of
 * a second renews countdowns, stocks and open screens and asks the server for timers that have
 * just ended. The longer round asks for reports, fights, the current city and one other city in
 * turn. Nothing runs while isRunning is false; playerinfoinit() sets it, and later sets
 * clockReady, without which systemtimerefresh() does nothing.
 */
#include "game/ui/HUD.h"

#include "engine/scene/touch.h"
#include "game/data/kinds.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_NewBuildMenu.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/city/army/UI_ArmyFactory.h"
#include "game/ui/city/army/UI_Wall.h"
#include "game/ui/city/techCenterMenu.h"
#include "game/ui/group/GroupLand.h"
#include "game/ui/group/UI_GroupShop.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UI_BuildCity.h"
#include "game/ui/march/UI_ChangeCapital.h"
#include "game/ui/march/UI_LostCapital.h"
#include "game/ui/march/UI_March_Declare.h"
#include "game/ui/march/UI_MoveCity.h"
#include "game/ui/march/UI_NPCCity.h"
#include "game/ui/officer/UI_Club.h"
#include "game/ui/officer/UI_Practice.h"
#include "game/ui/shop/UI_GoldShop.h"
#include "game/ui/shop/quest/UI_Event.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/tutorial/UI_LeaveNewbie.h"
#include "game/ui/tutorial/UI_Newbie.h"

using namespace section;

// Lets a screen, made on first use, do its work of every second.
template<class T> static T* madeFor(void (T::*)()) { return T::getInstance(); }
template<auto... Work> static void each() { ((madeFor(Work)->*Work)(), ...); }

// Shows on an open screen what has changed meanwhile.
template<class... Screens> static void renewOpen() {
    const auto renew = [](auto* screen) {
        // A screen that was never made gives null here and is skipped, so unlike each() this
        // doesn't create any.
        if (screen && screen->isLoaded()) screen->renew();
    };
    (renew(Screens::existing()), ...);
}

void HUD::Run(float dt) {
    if (!isRunning) return;
    // The fraction is carried over: with seconds at 0.95 and a frame of 0.1, everySecond() takes 1
    // off, leaving -0.05, and the next line brings it to 0.05. After a frame of 3 seconds the work
    // isn't repeated in a loop but runs once a frame until the count is below 1 again.
    if (seconds + dt >= 1) everySecond();
    seconds += dt;
    UI_Login::getInstance()->runstartmenu();
    IntelligenceSystem* reports = IntelligenceSystem::GetInstance();
    if (reports) reports->UpdateAlarm();

    // While the display is hidden the time goes on adding up, so the requests leave in the first
    // frame after it is shown again if 20 seconds have passed.
    if (sinceRequests + dt > 20 && isShown()) {
        sinceRequests = 0;
        everyTwentySeconds();
    } else {
        sinceRequests += dt;
    }
}

void HUD::everySecond() {
    systemtimerefresh();
    if (UI_Club* club = UI_Club::existing(); club && club->isLoaded()) club->showlefttime();
    seconds -= 1;
    refreshresource();
    each<&techCenterMenu::update>();
    if (UI_Login::getInstance()->getaccountexistflag()) UI_Quest::getInstance()->run();
    if (IntelligenceSystem* reports = IntelligenceSystem::GetInstance()) reports->refreshTimer();
    CheckAllHUDControllsEnable();
    UI_Wall::getInstance()->update();
    UI_ArmyFactory::getInstance()->update();
    each<&UI_Policy::update>();
    // onrefreshdata() sets updatesCity when the city's timers arrive.
    if (updatesCity) UI_City::getInstance()->update();
    each<&UI_March_Declare::update, &UI_LeaveNewbie::update, &UI_Chat::Update, &UI_ChangeCapital::update,
         &UI_LostCapital::update, &UI_Newbie::update, &UI_MoveCity::update, &UI_Practice::update,
         &UI_SpeedUp::Update, &UI_Setting::runCheckRecharge, &UI_Setting::runCheckOrder, &UI_GroupShop::run,
         &UI_NPCCity::run, &UI_GoldShop::run>();
    if (self().checkHelpInfo(function::Club)) UI_Club::getInstance()->showfreeremind();
    control(Notice).show(UI_Event::getInstance()->hasNewNotice);
    if (!eng::input::isTouched()) // nothing changes under a finger
        renewOpen<UI_Wall, UI_ArmyFactory, techCenterMenu, UI_NewBuildMenu, UI_Accelerator, UI_BuildCity,
                  UI_Quest>();
}

// Of a policy, a declared war, research ... that is over the server tells what came of it.
static void askForWhatIsOver(int64_t longestAgo) {
    // A timer counts from its end until longestAgo seconds after it. With 5, one that ended 3
    // seconds ago (left is -3) still asks, one that ended 6 seconds ago doesn't. This limits the
    // repeated requests for a timer that stays in the list, while INT64_MAX lets in every past end
    // and can still be negated.
    const auto isOver = [=](const _timer& timer) {
        if (timer.kind == TimerDrink) return false; // tells when the last one was
        const int64_t left = UI_DataSimulate::remainingSeconds(timer.finish);
        return left <= 0 && left >= -longestAgo;
    };
    if (std::ranges::any_of(self().timerList, isOver)) refreshCity(PlayerTimers);
}

void HUD::everyTwentySeconds() {
    askForWhatIsOver(INT64_MAX); // also what ended while the clock stood still, or whose news was lost
    hub().DoRefreshIntelligence(then::Intelligence);
    hub().DoGetFightResultList(0, then::Nothing);
    hub().DoRefreshData(CityState | CityOfficers | Armies | Troops, currentCity, then::CityAndTroops, 0);
    hub().DoRefreshGroupTech(then::Nothing);
    const GroupLand* land = GroupLand::existing(); // an answer would begin its open page anew
    if (self().getPlayerClubID() > 0 && !(land && land->isLoaded())) hub().DoRefreshGroupLand();
    refreshNextCity();
}

// The player's other cities go on, too: each has its turn.
void HUD::refreshNextCity() {
    std::set<int64_t> others;
    for (const _citydata& own : self().cityList)
        if (own.id != currentCity) others.insert(own.id);
    if (others.empty()) return;
    // The set is sorted, so the next id above the last one is taken, and after the highest it
    // starts again. With cities 3, 8 and 12, 8 is followed by 12 and 12 by 3. This also works when
    // the last city has left the list or has become the current one.
    const auto next = others.upper_bound(refreshedCity);
    refreshedCity = next == others.end() ? *others.begin() : *next;
    hub().DoRefreshData(CityState | CityOfficers | Buildings | Armies | CityTimers, refreshedCity,
                        then::Nothing, 0);
}

void HUD::resetdeltatime(int64_t serverMs) {
    // Local seconds minus server seconds, so a positive offset means the local clock is ahead. The
    // server's milliseconds are cut to whole seconds: 990500 becomes 990, and with a local time of
    // 1000 the offset is 10.
    timeOffset = eng::clk::sec() - serverMs / 1000;
    eng::logLine("current delta time: %lld", static_cast<long long>(timeOffset));
}

void HUD::systemtimerefresh() {
    if (!clockReady || !ui) return;
    control(CityTitle)[10502].text(CommmonOp::TimeToString(eng::clk::ms(), 2));

    if (UI_City::getInstance()->isShown()) showProtection(UI_Newbie::secondsLeft());
    askForWhatIsOver(5);
}
