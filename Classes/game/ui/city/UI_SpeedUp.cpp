/*
 * Shortens a running timer, by items that take seconds off or by a diamond price that finishes it.
 * ShowMenu copies the timer's times, and Update counts them down each second and prices what is
 * left. A tap on an item sets the choice and the amount, which a second bar previews; useItems
 * sends the order and keeps its seconds in ordered until OnAccByItem takes them off. Both bar
 * animations run through step, one at a time, and hold busy, which blocks the buttons. closed
 * marks the moment between CloseMenu and the unloading, when the countdown stands still.
 */
#include "game/ui/city/UI_SpeedUp.h"

#include "game/data/formulas/haste.h"
#include "game/data/kinds.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/figures/item.h"
#include "game/ui/kit/kit.h"

#include <algorithm>

using namespace eng::act;

namespace {

constexpr int FirstItemTag = 100000, StepTag = 1, CloseTag = 2;
enum { Chooser = 300, List = 400, ChosenMark = 555 };            // of the items
enum { Glow = 800, ShineWindow = 900, Flash = 999, Time = 400 }; // of the progress

const GameItem* record(int id) { return tables().GetGameItemByID(id); }

// What a kind of work is called in the layout, and which items are made for it.
struct Kind {
    int caption, itemType;
    formulas::Work work;
};
using enum item::Type;
using formulas::Work;
// Indexed by kind, so the order must follow Accelerate_Type. Entry 0 serves kinds outside the
// enum, and its caption of 0 means that none is shown.
constexpr Kind kinds[] = {{0, AnySpeedUp, Work::Training},        {300, BuildingSpeedUp, Work::Building},
                          {200, ResearchSpeedUp, Work::Research}, {100, TrainingSpeedUp, Work::Training},
                          {100, TrainingSpeedUp, Work::Training}, {300, BuildingSpeedUp, Work::Building}};
const Kind& kindOf(int kind) { return kinds[kind > 0 && kind < int(std::size(kinds)) ? kind : 0]; }

// What the answer to used items brings up to date.
int sectionsOf(int kind) {
    switch (kind) {
    case UI_SpeedUp::Building:
    case UI_SpeedUp::OtherBuilding: return section::Buildings | section::CityTimers;
    case UI_SpeedUp::Research: return section::PlayerTimers;
    case UI_SpeedUp::Army:
    case UI_SpeedUp::Defence: return section::Armies | section::CityTimers;
    }
    return 0;
}

} // namespace

void UI_SpeedUp::initcontrols() {
    panel = ui[10000];
    items = panel[1000];
    progress = panel[3000];
    bar = progress[500];
    extra = progress[700];
    cells = Rows(items[List], items[List][10], FirstItemTag, panel[100]);

    // busy is read at the tap, not when the handler is set. CloseMenu sets it too, so these
    // buttons are dead while the window waits to go.
    const auto unlessBusy = [this](View control, std::function<void()> call) {
        control.onTap([this, call] {
            if (!busy) call();
        });
    };
    unlessBusy(items[Chooser][10], [this] { setAmount(amount - 1); });
    unlessBusy(items[Chooser][30], [this] { setAmount(amount + 1); });
    unlessBusy(items[Chooser][40], [this] { typeAmount(); });
    unlessBusy(items[500], [this] { useItems(); });
    unlessBusy(panel["4000/200"], [this] { payDiamonds(); });
    unlessBusy(panel[6000], [this] { CloseMenuNow(); });
    UI_Commonbg::show3rdmenubg(panel);
}

// -- Opening and closing

void UI_SpeedUp::ShowMenu(int kind, const _timer& timer, std::function<void()> onPaid, int caller) {
    this->caller = caller;
    // Both ends are cut to whole seconds before they are subtracted: from 4900 to 10500 ms gives
    // 10 - 4 = 6.
    ShowMenu(kind, UI_DataSimulate::remainingSeconds(timer.finish), timer.finish / 1000 - timer.begin / 1000,
             timer.id);
    this->onPaid = std::move(onPaid);
}

void UI_SpeedUp::ShowMenu(int kind, int64_t left, int64_t total, int64_t timerId) {
    // total is the divisor in percentOf, so zero must not get past here.
    if (total <= 0 || timerId <= 0) return;
    unload(); // with what it was still doing
    if (!show()) return;
    this->kind = kind;
    this->left = left;
    this->total = total;
    this->timerId = timerId;
    end = UI_DataSimulate::serverTime() + left;
    InitShow();
}

void UI_SpeedUp::InitShow() {
    chosenItem = -1;
    amount = most = extraPercent = 0;
    ordered = 0;
    busy = closed = false;
    RefreshTime();
    ShowCost();
    if (const int caption = kindOf(kind).caption) progress[caption].show();
    refreshPlayer(then::Items);
}

void UI_SpeedUp::CloseMenu() {
    if (!isLoaded() || closed) return;
    closed = busy = true;
    ui->play(after(1, [this] { CloseMenuNow(); }), CloseTag);
}

void UI_SpeedUp::CloseMenuNow() {
    closed = true;
    unload();
    onPaid = nullptr;
}

// -- Time and price

void UI_SpeedUp::Update() {
    if (!isLoaded() || closed) return;
    // With 100 seconds left and a pause of 40, the server's clock gives 60 and the smaller value
    // wins; taking the minimum also keeps left from growing.
    left = std::min(left - 1, end - UI_DataSimulate::serverTime()); // the program may have paused
    if (left <= 0) return CloseMenu();
    // A moving bar owns barPercent until it arrives; the price is still brought up to date.
    if (!busy) RefreshTime();
    ShowCost();
}

int UI_SpeedUp::percentOf(int64_t time) const { return int(std::clamp<int64_t>(time * 100 / total, 0, 100)); }

void UI_SpeedUp::RefreshTime() {
    progress[Time].text(durationText(left));
    bar.percent(barPercent = percentOf(total - left));
    showExtra(percentOf(saved()));
}

void UI_SpeedUp::ShowCost() {
    cost = formulas::hastePrice(kindOf(kind).work, left);
    panel["4000/100"].text(cost);
}

// -- Items

int64_t UI_SpeedUp::GetItemDecTime(int item) { return record(item) ? record(item)->iid : 0; }

int UI_SpeedUp::GetItemCountByID(int item) {
    const auto found = self().itemCounts.find(item);
    return found == self().itemCounts.end() ? 0 : found->second;
}

void UI_SpeedUp::RefreshItems() {
    if (!isLoaded()) return; // the items are also asked for by their own screen
    std::vector<int> usable;
    for (const auto& [id, count] : self().itemCounts)
        if (const GameItem* item = record(id);
            item && count > 0 && (item->type == kindOf(kind).itemType || item->type == AnySpeedUp))
            usable.push_back(id);
    cells.fill(usable, [this](View cell, int id) {
        showItem({.picture = cell[44818], .count = cell[7045]}, id, GetItemCountByID(id));
        cell.onTap([=, this] { touchitem(id, cell); });
    });
    items.show(!usable.empty());
    // The counts may have changed, so the choice is dropped; an id without a record sets amount
    // and most to 0 and clears the preview.
    items[List][ChosenMark].hide();
    ShowItemByID(chosenItem = -1);
}

int64_t UI_SpeedUp::saved() const { return GetItemDecTime(chosenItem) * amount; }

int UI_SpeedUp::mostOf(int item) const {
    const int64_t seconds = GetItemDecTime(item), owned = GetItemCountByID(item);
    // One more than the whole quotient, to cover the remainder: 1000 seconds left and items of 300
    // give 3 + 1 = 4, the last spent on 100. An item that takes off no time is limited by the
    // stock alone.
    return int(seconds > 0 ? std::min(owned, left / seconds + 1) : owned);
}

void UI_SpeedUp::ShowItemByID(int id) {
    const GameItem* item = record(id);
    most = item ? mostOf(id) : 0;
    amount = item ? 1 : 0;
    items[200].text(item ? item->desc : " ");
    ShowChoosedItem();
}

void UI_SpeedUp::ShowChoosedItem() {
    items[Chooser][20].text(amount);
    items[500].usable(amount > 0);
    items[Chooser][50].text(durationText(saved()));
    PlayExtraLoadingBarAnimation();
}

void UI_SpeedUp::touchitem(int item, View cell) {
    if (busy || item == chosenItem) return;
    items[List][ChosenMark].show()->setPos(cell->pos());
    ShowItemByID(chosenItem = item);
}

void UI_SpeedUp::typeAmount() {
    const auto heard = [this](int64_t typed) {
        amount = int(std::min<int64_t>(typed, most));
        OnChoosedItemAmountChanged();
    };
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls({}, heard, most, 1);
}

void UI_SpeedUp::OnChoosedItemAmountChanged() { ShowChoosedItem(); }

void UI_SpeedUp::setAmount(int wanted) {
    if (wanted < 1 || wanted > most) return;
    amount = wanted;
    ShowChoosedItem();
}

void UI_SpeedUp::useItems() {
    if (amount < 1) return;
    amount = std::min(amount, mostOf(chosenItem)); // time has passed since he chose
    ordered = saved();
    order([item = chosenItem, count = amount, screen = caller, timer = timerId, work = kind,
           city = currentCityId()] { return hub().DoUseItem(item, screen, city, 0, timer, work, count); });
}

void UI_SpeedUp::payDiamonds() {
    UI_DiamondConfirm::getInstance()->showConfirm([this] { OnCostSure(); }, cost);
}

void UI_SpeedUp::OnCostSure() {
    if (!isLoaded()) return;
    flash(true);
    // The bar runs to the end without waiting for an answer. If the window isn't closing when it
    // gets there, finishCurLoadingBar redraws it from left.
    PlayCurLoadingBarAnimation(100);
    // A copy is called, because CloseMenuNow empties onPaid and a function must not be destroyed
    // while it runs.
    if (const auto pay = onPaid) pay();
}

void UI_SpeedUp::OnAccByItem(bool success) {
    if (!isLoaded()) return;
    if (success) {
        // The target is worked out while left still has its old value: of 3600 seconds with 1800
        // left, 600 ordered move the bar to 2400 * 100 / 3600 = 66.
        if (ordered && left > 0) PlayCurLoadingBarAnimation(percentOf(total - left + ordered));
        end -= ordered;
        // Clearing ordered keeps a second answer from taking the same seconds off again.
        left = std::max<int64_t>(left - std::exchange(ordered, 0), 0);
        if (left == 0) {
            if (const auto finish = onPaid) finish();
            CloseMenu();
        }
    }
    if (kind == Building) HUD::getInstance()->ItemAccelerateBuildingCallBack();
    if (const int sections = sectionsOf(kind)) refreshCity(sections, caller);
}

// -- The bars

void UI_SpeedUp::step(std::function<bool()> more) {
    // Both animations share StepTag, so a new one replaces the one under way and they can't fight
    // over busy.
    panel->stop(StepTag);
    panel->play(forever(seq({wait(0.01f), call([this, more = std::move(more)] {
                                 if (!more()) panel->stop(StepTag);
                             })})),
                StepTag);
}

void UI_SpeedUp::flash(bool on) {
    const View overlay = progress[Flash];
    overlay->stop();
    overlay->setOpacity(0);
    if (on) overlay->play(forever(seq({fadeIn(0.5f), fadeOut(0.5f)})));
}

// What the chosen items would add to the bar, behind what is done.
void UI_SpeedUp::showExtra(int percent) {
    // Done and extra together don't pass 100: with 80 done, 50 becomes 20.
    percent = std::min(percent, 100 - barPercent);
    const View window = progress[ShineWindow], shine = window[1];
    const bool shows = amount > 0;
    extra.show(shows);
    shine.show(shows);
    extra.percent(extraPercent = percent);
    extra->setPos({bar->size().w * bar->scaleX() * float(barPercent) / 100, extra->pos().y});
    const float width = extra->size().w * extra->scaleX();
    window->setSize({width * float(percent) / 100, window->size().h});
    window->setPos({extra->pos().x - width / 2, window->pos().y});
    // Uses the window's new width, so it must follow setSize.
    shine->setPos({window->size().w, shine->pos().y});
}

void UI_SpeedUp::PlayExtraLoadingBarAnimation() {
    const int room = 100 - barPercent, target = std::min(percentOf(saved()), room);
    flash(amount > 0 && target == room);
    if (amount < 1) return showExtra(0);
    busy = true;
    step([=, this] { return ExtraLoadingBarAnimationLoop(target); });
}

bool UI_SpeedUp::ExtraLoadingBarAnimationLoop(int target) {
    // One percent a call, up or down, from what is shown now. The target fits the room left by
    // barPercent, which Update doesn't move while busy; otherwise showExtra could cut the value
    // and the loop would not end.
    showExtra(extraPercent < target ? extraPercent + 1 : std::max(extraPercent - 1, target));
    return busy = extraPercent != target;
}

void UI_SpeedUp::PlayCurLoadingBarAnimation(int target) {
    busy = true;
    extra.hide();
    progress[ShineWindow][1].hide();
    const View glow = progress[Glow];
    glow->setOpacity(0);
    glow.show();
    glow->play(fadeIn(0.01f));
    step([=, this] { return CurLoadingBarAnimationLoop(target); });
}

bool UI_SpeedUp::CurLoadingBarAnimationLoop(int target) {
    // Two percent a call, cut at the target: 97, 99, 100. A target below the present value is
    // taken at once.
    bar.percent(barPercent = std::min(barPercent + 2, target));
    const View glow = progress[Glow];
    const float width = bar->size().w * bar->scaleX();
    // Measured from the middle of the bar: at 75 percent of a width of 400, x is 100 less half the
    // glow's width.
    glow->setPos({width * float(barPercent - 50) / 100 - glow->size().w / 2, glow->pos().y});
    if (barPercent < target) return true;
    finishCurLoadingBar();
    return false;
}

void UI_SpeedUp::finishCurLoadingBar() {
    // Must come before RefreshTime, whose showExtra would otherwise bring the preview back.
    amount = 0;
    busy = closed;
    progress[Glow]->play(fadeOut(0.01f));
    progress[Time].text(durationText(left));
    if (!closed) RefreshTime(); // else the bar stays full
    refreshPlayer(then::Items);
}
