#include "game/ui/city/UI_SpeedUp.h"

#include "engine/engine.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UI_DataSimulate.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/vocabulary.h"
#include "game/net/CMainLoop.h"
#include "game/net/Section.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/kit/CommmonOp.h"

#include <algorithm>

using namespace eng::act;

namespace {

constexpr int FirstItemTag = 100000, StepTag = 1, CloseTag = 2;
enum ButtonTag { Minus = 10, Plus = 30, Diamonds = 200, Use = 500, Close = 6000 };

const GameItem* record(int id) { return QV7GameDataSys::GetInstance()->GetGameItemByID(id); }
int64_t secondsOf(int item) { return record(item) ? record(item)->iid : 0; }
int owned(int item) {
    const auto found = self().itemCounts.find(item);
    return found == self().itemCounts.end() ? 0 : found->second;
}

// What a kind of work is called in the layout, and which items are made for it.
struct Kind {
    const char* caption;
    int itemType;
    int64_t free; // seconds at its end that cost nothing
};
constexpr int FitsAll = 10;
const Kind kinds[] = {{nullptr, FitsAll, 0}, {"300", 13, 300}, {"200", 12, 300},
                      {"100", 11, 0},        {"100", 11, 0},   {"300", 13, 300}};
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

void refreshItemCounts() {
    constexpr int ItemScreens = 84;
    hub().DoRefreshData(0, 0, ItemScreens, self().getPlayerID());
}

} // namespace

void UI_SpeedUp::initcontrols() {
    panel = root->need<eng::Widget>("10000");
    noItems = panel->need<eng::Widget>("100");
    items = panel->need<eng::Widget>("1000");
    description = items->need<eng::Label>("200");
    amountLabel = items->need<eng::Label>("300/20");
    savedLabel = items->need<eng::Label>("300/50");
    list = items->need<eng::ScrollView>("400");
    chosenMark = list->need<eng::ImageView>("555");
    itemModel = list->need<eng::Button>("10");
    const eng::Widget* time = panel->need<eng::Widget>("3000");
    timeLabel = time->need<eng::Label>("400");
    bar = time->need<eng::LoadingBar>("500");
    extra = time->need<eng::LoadingBar>("700");
    glow = time->need<eng::Widget>("800");
    overlay = time->need<eng::Widget>("999");
    window = time->need<eng::ScrollView>("900");
    shine = window->need<eng::ImageView>("1");
    costLabel = panel->need<eng::Label>("4000/100");
    for (const char* button : {"1000/300/10", "1000/300/30", "1000/500", "4000/200", "6000"})
        panel->need<eng::Button>(button)->onTouch(this, &UI_SpeedUp::touchbutton);
    items->need<eng::ImageView>("300/40")->onTouch(this, &UI_SpeedUp::touchimage);
}

// -- Opening and closing

void UI_SpeedUp::ShowMenu(int kind, const _timer& timer, std::function<void()> onPaid, int caller) {
    this->caller = caller;
    ShowMenu(kind, UI_DataSimulate::remainingSeconds(timer.finish), timer.finish / 1000 - timer.begin / 1000,
             timer.id);
    this->onPaid = std::move(onPaid);
}

void UI_SpeedUp::ShowMenu(int kind, int64_t left, int64_t total, int64_t timerId) {
    if (total <= 0 || timerId <= 0) return;
    unload(); // with what it was still doing
    if (!show()) return;
    this->kind = kind;
    this->left = left;
    this->total = total;
    this->timerId = timerId;
    chosenItem = -1;
    amount = most = 0;
    busy = closed = false;
    RefreshTime();
    ShowCost();
    UI_Commonbg::show3rdmenubg(panel);
    if (const char* caption = kindOf(kind).caption)
        panel->need<eng::Widget>("3000")->need<eng::Widget>(caption)->setVisible(true);
    refreshItemCounts();
}

void UI_SpeedUp::CloseMenu() {
    if (!root || closed) return;
    closed = busy = true;
    root->play(after(1, [this] { CloseMenuNow(); }), CloseTag);
}

void UI_SpeedUp::CloseMenuNow() {
    if (!root) return;
    closed = true;
    unload();
    onPaid = nullptr;
}

// -- Time and price

void UI_SpeedUp::Update() {
    if (!root || closed) return;
    if (--left <= 0) return CloseMenu();
    if (!busy) RefreshTime();
    ShowCost();
}

int UI_SpeedUp::percentOf(int64_t time) const { return int(std::clamp<int64_t>(time * 100 / total, 0, 100)); }

void UI_SpeedUp::RefreshTime() {
    timeLabel->setText(CommmonOp::LeftTimeToString(left));
    bar->setPercent(done());
    showExtra(percentOf(saved()));
}

void UI_SpeedUp::ShowCost() {
    constexpr int64_t SecondsOfADiamond = 180;
    const int64_t paid = std::max<int64_t>(left - kindOf(kind).free, 0);
    cost = int((paid + SecondsOfADiamond - 1) / SecondsOfADiamond);
    costLabel->setText(std::to_string(cost));
}

// -- Items

void UI_SpeedUp::RefreshItems() {
    if (!root) return;
    for (int tag = FirstItemTag; auto* button = list->child<eng::Widget>(tag); ++tag) button->detach();
    constexpr float Pitch = 180, Half = 93, Height = 113;
    int count = 0;
    for (const auto& [id, number] : self().itemCounts) {
        const GameItem* item = record(id);
        if (!item || number <= 0 || (item->type != kindOf(kind).itemType && item->type != FitsAll)) continue;
        auto* button = static_cast<eng::Button*>(itemModel->clone());
        button->setTag(FirstItemTag + count);
        button->setName(std::to_string(id));
        button->setPos({Pitch * float(count) + Half, Height});
        button->setVisible(true);
        button->need<eng::Label>("7045")->setText(std::to_string(number));
        button->need<eng::ImageView>("44818")->load(item->getItemImage());
        button->onTouch(this, &UI_SpeedUp::touchitem);
        list->addChild(button);
        ++count;
    }
    noItems->setVisible(count == 0);
    items->setVisible(count > 0);
    list->setInnerSize({Pitch * float(count) + 6, list->size().h});
    chosenItem = -1;
    chosenMark->setVisible(false);
    ShowItemByID(chosenItem);
}

int64_t UI_SpeedUp::saved() const { return secondsOf(chosenItem) * amount; }

// As many as the player has, and no more than the work can use.
void UI_SpeedUp::ShowItemByID(int id) {
    const GameItem* item = record(id);
    const int64_t seconds = secondsOf(id);
    most = item ? owned(id) : 0;
    if (seconds > 0) most = int(std::min<int64_t>(most, left / seconds + 1));
    amount = item ? 1 : 0;
    description->setText(item ? item->desc : " ");
    ShowChoosedItem();
}

void UI_SpeedUp::ShowChoosedItem() {
    amountLabel->setText(std::to_string(amount));
    savedLabel->setText(CommmonOp::LeftTimeToString(saved()));
    PlayExtraLoadingBarAnimation();
}

void UI_SpeedUp::touchitem(eng::Widget* sender, int event) {
    const int id = std::atoi(sender->name().c_str());
    if (event != eng::Ended || busy || id == chosenItem) return;
    chosenItem = id;
    chosenMark->setPos(sender->pos());
    chosenMark->setVisible(true);
    ShowItemByID(id);
}

void UI_SpeedUp::touchimage(eng::Widget*, int event) {
    if (event == eng::Ended && !busy)
        UI_NumberPad::getInstance()->onclicknumberinputcontrolls(
            amountLabel, [this](int64_t) { OnChoosedItemAmountChanged(); }, most, 1);
}

void UI_SpeedUp::OnChoosedItemAmountChanged() {
    if (root) setAmount(std::atoi(amountLabel->text().c_str()));
}

void UI_SpeedUp::setAmount(int wanted) {
    if (wanted < 1 || wanted > most) return;
    amount = wanted;
    ShowChoosedItem();
}

void UI_SpeedUp::touchbutton(eng::Widget* sender, int event) {
    if (event != eng::Ended || busy) return;
    switch (sender->tag()) {
    case Close: return CloseMenuNow();
    case Minus: return setAmount(amount - 1);
    case Plus: return setAmount(amount + 1);
    case Diamonds:
        if (!cost) return OnCostSure();
        return UI_DiamondConfirm::getInstance()->showConfirm([this] { OnCostSure(); }, cost);
    case Use:
        if (amount < 1) return;
        UI_Mask::getInstance()->showbigmask();
        hub().DoUseItem(chosenItem, caller, self().currentCityId, 0, timerId, kind, amount);
    }
}

void UI_SpeedUp::OnCostSure() {
    if (!root) return;
    flash(true);
    PlayCurLoadingBarAnimation(100);
    if (const auto pay = onPaid) pay();
}

void UI_SpeedUp::OnAccByItem(bool success) {
    if (!root) return;
    if (success) {
        if (amount && left > 0) PlayCurLoadingBarAnimation(percentOf(total - left + saved()));
        if (saved() >= left) {
            left = 0;
            if (const auto finish = onPaid) finish();
            CloseMenu();
        }
    }
    if (kind == Building) HUD::getInstance()->ItemAccelerateBuildingCallBack();
    if (const int sections = sectionsOf(kind)) hub().DoRefreshData(sections, self().currentCityId, caller, 0);
}

// -- The bars

void UI_SpeedUp::step(std::function<bool()> more) {
    panel->stop(StepTag);
    panel->play(forever(seq({wait(0.01f), call([this, more = std::move(more)] {
                                 if (!more()) panel->stop(StepTag);
                             })})),
                StepTag);
}

void UI_SpeedUp::flash(bool on) {
    overlay->stop();
    overlay->setOpacity(0);
    if (on) overlay->play(forever(seq({fadeIn(0.5f), fadeOut(0.5f)})));
}

// What the chosen items would add to the bar, behind what is done.
void UI_SpeedUp::showExtra(int percent) {
    percent = std::min(percent, 100 - bar->percent());
    const bool shows = amount > 0;
    extra->setVisible(shows);
    shine->setVisible(shows);
    extra->setPercent(percent);
    extra->setPos({bar->size().w * bar->scaleX() * float(bar->percent()) / 100, extra->pos().y});
    const float width = extra->size().w * extra->scaleX();
    window->setSize({width * float(percent) / 100, window->size().h});
    window->setPos({extra->pos().x - width / 2, window->pos().y});
    shine->setPos({window->size().w, shine->pos().y});
}

void UI_SpeedUp::PlayExtraLoadingBarAnimation() {
    const int room = 100 - bar->percent(), target = std::min(percentOf(saved()), room);
    flash(amount > 0 && target == room);
    if (amount < 1) return showExtra(0);
    busy = true;
    step([this, target] {
        const int now = extra->percent();
        showExtra(now < target ? now + 1 : std::max(now - 1, target));
        return busy = extra->percent() != target;
    });
}

void UI_SpeedUp::PlayCurLoadingBarAnimation(int target) {
    busy = true;
    extra->setVisible(false);
    shine->setVisible(false);
    glow->setOpacity(0);
    glow->setVisible(true);
    glow->play(fadeIn(0.01f));
    step([this, target] {
        bar->setPercent(std::min(bar->percent() + 2, target));
        const float width = bar->size().w * bar->scaleX();
        glow->setPos({width * float(bar->percent() - 50) / 100 - glow->size().w / 2, glow->pos().y});
        if (bar->percent() < target) return true;
        finishCurLoadingBar();
        return false;
    });
}

void UI_SpeedUp::finishCurLoadingBar() {
    left = std::max<int64_t>(left - saved(), 0);
    amount = 0;
    busy = closed;
    glow->play(fadeOut(0.01f));
    if (!closed) RefreshTime(); // else it stays full
    refreshItemCounts();
}
