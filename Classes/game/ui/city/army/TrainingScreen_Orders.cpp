// Giving orders, and what becomes of them.
#include "game/ui/city/army/TrainingScreen.h"

#include "game/data/formulas/haste.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/city/techCenterMenu.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/steps.h"

using namespace section;

// The price depends on the seconds still left, so showRunning works it out again on each update
// instead of keeping it.
static int priceOfHaste(const _timer& timer) {
    return formulas::hastePrice(formulas::Work::Training, rules().remainingSeconds(timer.finish));
}

// The answers refresh the screen that has asked last.
void TrainingScreen::becomeSource() const { UI_Accelerator::getInstance()->source = kind.source; }

// Sends the chosen unit and count as one order. It stops without sending when no unit is chosen, a
// store check fails or no building takes the order.
void TrainingScreen::traindefence() const {
    const GameArmy* unit = tables().GetGameArmyByID(chosen);
    if (!unit) return;
    // The product is made in 64 bits and capped, because the checks take 32: a cost of 50,000 for
    // 100,000 units would be 5,000,000,000 and goes in as 2,147,483,647 instead of wrapping to a
    // smaller number.
    const auto all = [this](int64_t cost) { return int32_t(std::min<int64_t>(cost * count, INT32_MAX)); };
    if (!rules().cropcheck(all(unit->bccrop)) || !rules().steelcheck(all(unit->bcsteel)) ||
        !rules().oilcheck(all(unit->bcoil)) || !rules().metalcheck(all(unit->bcmetal)))
        return;
    const std::vector<int64_t> buildings = buildingsFor(*unit);
    if (buildings.empty()) return say(msg::NoRoomForOrder);
    becomeSource();
    // City, unit and number are copied into the call, so a later choice on the screen can't alter
    // this order.
    order([buildings, city = currentCityId(), id = chosen, number = count] {
        return hub().DoBuildArmy(city, buildings, id, number);
    });
}

void TrainingScreen::goToResearch() const {
    const GameArmy* unit = tables().GetGameArmyByID(chosen);
    if (!unit || !rules().GetBuildingUniqueIDbySeries(series::Laboratory))
        return say(msg::TroopsNeedResearch);
    UI_Commonbg::getInstance()->closemenu(false);
    techCenterMenu::getInstance()->showmanagemenufortrain(unit->adep);
}

// -- The running order and those that wait

const _timer* TrainingScreen::trainingIn(int64_t building) const {
    // The pointer leads into the city's own timer list, so use it at once and don't keep it past a
    // change of that list. Null means no city or nothing in training there.
    if (const UserCity* city = currentCity())
        for (const _timer& timer : city->timerList)
            if (timer.kind == TimerTrain && timer.para3 == building) return &timer;
    return nullptr;
}

void TrainingScreen::showtrainpage() {
    const _timer* timer = trainingIn(managed);
    running.show(timer);
    if (timer) showRunning(*timer);

    // This is a copy, so dropping the orders of other buildings leaves the city's list whole.
    std::list<_wait> waiting = currentCity() ? currentCity()->getWaitList() : std::list<_wait>();
    std::erase_if(waiting, [this](const _wait& wait) { return wait.para3 != managed; });
    queue.fill(waiting, [this](View item, const _wait& wait) {
        item[2].text(wait.para2);
        insertarmywaittimerlist(item[1].picture(unitIcon(int(wait.para1))), wait.id);
    });
}

void TrainingScreen::insertarmywaittimerlist(View icon, int64_t waitId) const {
    icon.onTap([=, this] {
        becomeSource();
        order([=] { return hub().DoCancleWait(waitId); });
    });
}

void TrainingScreen::showRunning(const _timer& timer) const {
    // The timer's times are in milliseconds, the rest in seconds: a begin of 1,000,000 and a
    // finish of 1,090,000 make a total of 90, and with 30 left the bar stands at 60 of 90.
    const int64_t left = rules().remainingSeconds(timer.finish), total = (timer.finish - timer.begin) / 1000;
    running[1].picture(unitIcon(int(timer.para1)));
    running[2].text(timer.para2);
    running[3].text(durationText(left));
    running[4]["#done"].part(total - left, total);
    running[5].text(priceOfHaste(timer));
}

void TrainingScreen::update() {
    const UserCity* city = currentCity();
    if (!city) return;
    if (const _timer* timer = trainingIn(managed)) showRunning(*timer);
    tick();
    // Looks at training in the whole city, not just in the managed building, so an order that ends
    // elsewhere also brings a refresh.
    const bool ended = std::ranges::any_of(city->timerList, [](const _timer& timer) {
        return timer.kind == TimerTrain && rules().remainingSeconds(timer.finish) <= 0;
    });
    if (ended) refreshCity(Armies | CityTimers, isShown() ? kind.screen : then::CityAndTroops);
}

// The wall, too, names the factory's screen: its answer refreshes both.
void TrainingScreen::finishNow() {
    // The callback keeps just the timer's id, since the pointer may no longer hold when the player
    // confirms.
    const _timer* timer = trainingIn(managed);
    if (!timer) return;
    lesson::touched(running[9], step::HasteButton);
    UI_SpeedUp::getInstance()->ShowMenu(
        kind.speedUp, *timer, [this, id = timer->id] { DiamondConfirmCallback(id); }, then::Factory);
    ResetInfoPage();
}

// By its id: the order may have ended meanwhile, and the next one has another price.
void TrainingScreen::DiamondConfirmCallback(int64_t timer) const {
    becomeSource();
    order([=, city = currentCityId()] { return hub().DoAccelerateTimer(timer, 0, city, TimerTrain); });
}

void TrainingScreen::DoCancel(int64_t timer) {
    const _timer* present = trainingIn(managed);
    // The order may have ended, or another building may be managed by now. Unless the same timer
    // still runs here, nothing is sent and the chosen unit stays.
    if (!isLoaded() || !present || present->id != timer) return;
    becomeSource();
    order([=] { return hub().DoCancleTime(timer); });
    ResetInfoPage();
}
