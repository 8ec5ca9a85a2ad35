/*
 * Shows the policies of one type as cards and lets the player choose one and the hours it shall
 * last. A choice sets the hours back to zero, and each change of hours redraws the cards, prices
 * and buttons. What is in force or resting is read from the player's timers each time, so fresh
 * timers need only a redraw. Hours that the player lacks are bought first, and usesAfterBuy marks
 * that the use is still to follow.
 */
#include "game/ui/city/UI_Policy.h"

#include "game/data/formulas/policies.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_TownHall.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/kit/kit.h"

namespace {

// Tags count on from the last number given: Resting is 2 and Choose 3, 4 is left out, and Price to
// InForce run from 6 to 9. A name put in between would shift those after it.
enum Card { Name = 1, Resting, Choose, Clock = 5, Price, TimeLeft, Diamond, InForce };
enum Action { Stored = 2, Use = 7, Explain, End };
constexpr int Types = 5, Armistice = 13, OpenBorders = 15; // these two aren't offered

// Of any policy, when none is named.
const _timer* inForce(int policy = 0) {
    for (const _timer& timer : self().timerList)
        if (timer.para1 == PolicyActive && (!policy || timer.para3 == policy)) return &timer;
    return nullptr;
}

// A resting policy stands in para2 of its timer, while one in force stands in para3.
const _timer* resting(int policy) {
    for (const _timer& timer : self().timerList)
        if (timer.para1 == PolicyCooldown && timer.para2 == policy) return &timer;
    return nullptr;
}

bool isTypeInForce(int type) {
    const GamePolicy* policy = inForce() ? tables().GetGamePolicyByID(int32_t(inForce()->para3)) : nullptr;
    return policy && policy->type == type;
}

int hoursIn(const std::map<int32_t, int32_t>& byType, int type) {
    // Looks before it reads, as at would throw for a type without hours.
    return byType.contains(type) ? byType.at(type) : 0;
}

std::string hoursText(int64_t hours) { return std::to_string(hours) + text("tech", "hour"); }

std::string leftText(int64_t finish) {
    const int64_t left = rules().remainingSeconds(finish);
    // From a full day on only whole hours are shown, rounded down: 93000 seconds give 25.
    return left < 86400 ? durationText(left) : hoursText(left / 3600);
}

// Under which number the mall sells the hours of a type.
int productOf(int type) { return type == 1 ? 9 : type == 2 ? 11 : type == 3 ? 12 : 0; }

} // namespace

void UI_Policy::initcontrols() {
    std::vector<Tabs::Tab> types;
    for (int type = 1; type <= Types; ++type)
        types.push_back({ui[100 * type], [=, this] { showcontainerbytype(type); }});
    tabs = Tabs(types);
    panel = ui[1000];
    for (size_t slot = 0; slot < shown.size(); ++slot)
        for (const View& control : {card(slot), card(slot)[Choose]})
            control.onTap([=, this] { touchchoose(shown[slot]); });

    hoursPanel = panel[800];
    // The slider's percentage becomes whole hours, rounded down; its right end gives exactly the
    // longest time allowed.
    hoursPanel[4].onSlide([this](int percent) { setHours(percent * formulas::LongestPolicy / 100); });
    actions = panel[100];
    actions[Use].onTap([this] { use(); });
    actions[Explain].onTap([] { say(msg::NotOpenYet, Notice, text("townhall", "abouthours")); });
    actions[End].onTap([this] { ask(msg::AskEndPolicy, [this] { DoCancelPolicy(); }); });
}

void UI_Policy::showmenubytype(int type) {
    UI_Commonbg::getInstance()->showmenubg(FramePolicy);
    showPage(type);
}

void UI_Policy::showPage(int type) {
    show();
    // Types count from 1 but tabs from 0. The page opens with the timers already known, and the
    // order then asks for fresh ones.
    tabs.open(type - 1);
    order([] {
        return hub().DoRefreshData(section::PlayerTimers, currentCityId(), then::Policies,
                                   self().getPlayerID());
    });
}

void UI_Policy::closemenu() {
    unload();
    // Closing the page drops the wish to use hours that are still being bought.
    usesAfterBuy = false;
}

void UI_Policy::touchreturn(eng::Widget* sender, int event) {
    if (event == eng::Began) UI_Commonbg::TouchWidgetBeginAndEnd(sender);
    if (event != eng::Ended) return;
    closemenu();
    UI_TownHall::getInstance()->showtownhall(UI_TownHall::Policies);
}

void UI_Policy::showcontainerbytype(int type) {
    // Slots that this type doesn't fill stay 0, and showState hides their cards.
    shown = {};
    size_t slot = 0;
    for (const auto& [id, policy] : tables().All<GamePolicy>()) {
        // Policies beyond the last card are passed over; the test also keeps card(slot) from being
        // asked for a slot that doesn't exist.
        if (policy.type != type || slot == shown.size()) continue;
        card(slot).picture("policy/" + policy.icon)[Name].text(policy.name);
        // A policy that isn't offered still takes up its slot, but as 0, so its card is hidden and
        // the others keep their places.
        shown[slot++] = id == Armistice || id == OpenBorders ? 0 : id;
    }
    // The second card is preferred; if both are 0, nothing is chosen and the details disappear.
    touchchoose(shown[1] ? shown[1] : shown[0]);
}

void UI_Policy::touchchoose(int id) {
    // The choice comes first, because setHours works out the rest time and prices for
    // chosenPolicy.
    showchoosepolicybyid(id);
    hoursPanel[4].percent(0);
    setHours(0);
}

void UI_Policy::showchoosepolicybyid(int id) {
    chosenPolicy = id;
    const GamePolicy* policy = tables().GetGamePolicyByID(id);
    const View detail = panel[900].show(policy);
    if (!policy) return;
    detail.picture("policy/" + policy->icon);
    detail[1].text(policy->name);
    detail[2].text(policy->desc);
}

void UI_Policy::setHours(int wanted) {
    hours = wanted;
    const GamePolicy* policy = tables().GetGamePolicyByID(chosenPolicy);
    hoursPanel[3].text(hoursText(hours));
    hoursPanel[5].text(durationText(policy && hours ? int64_t(formulas::coolDown(*policy, hours)) : 0));
    showState();
}

int UI_Policy::hoursToBuy(const GamePolicy& policy) const {
    // Hours held in either map count against those wanted: 12 wanted with 5 and 3 held leave 4 to
    // buy, and 6 wanted leave 0, not -2.
    return std::max(hours - hoursIn(self().upMap, policy.type) - hoursIn(self().umpMap, policy.type), 0);
}

// -- What is in force and what rests

void UI_Policy::showState() const {
    // The order matters: showCard hides the sign of being in force and writes its own time, and
    // showcurrentpolicybyid then puts both right for the active policy.
    for (size_t slot = 0; slot < shown.size(); ++slot) showCard(card(slot).show(shown[slot]), shown[slot]);
    showchoosetimebyid(chosenPolicy);
    actions[Explain].show();
    if (const _timer* timer = inForce()) showcurrentpolicybyid(int(timer->para3), timer->finish);
}

void UI_Policy::showcurrentpolicybyid(int id, int64_t finish) const {
    const auto slot = size_t(std::ranges::find(shown, id) - shown.begin());
    // The policy in force may belong to another tab; then no card is marked and the explaining
    // button stays.
    if (slot == shown.size()) return;
    card(slot)[InForce].show();
    card(slot)[TimeLeft].text(leftText(finish));
    actions[Explain].hide();
}

void UI_Policy::showchoosetimebyid(int id) const {
    const GamePolicy* policy = tables().GetGamePolicyByID(id);
    // Hidden while the policy rests or one of its type is in force. One of another type leaves the
    // button there, and use then refuses with a message.
    const bool usable = policy && !resting(id) && !isTypeInForce(policy->type);
    hoursPanel.show(usable);
    actions[Use].show(usable).usable(hours > 0);
    actions[End].show(policy && inForce(id));
    actions[Stored].text(hoursText(policy ? hoursIn(self().upMap, policy->type) : 0));
}

void UI_Policy::showCard(View card, int id) const {
    const GamePolicy* policy = tables().GetGamePolicyByID(id);
    if (!policy) return;
    const _timer* rest = resting(id);
    // Only the chosen card has a price, and only while it could be started: 4 missing hours at 20
    // each show 80. At 0 both number and diamond are hidden.
    const int price = id == chosenPolicy && !rest && !inForce(id) ? hoursToBuy(*policy) * policy->price : 0;
    card[Choose].lit(id == chosenPolicy);
    card["#card"].picture(id == chosenPolicy ? "select_roll_bg.png" : "unselect_roll_bg.png");
    card[InForce].hide();
    card[Resting].show(rest);
    card[TimeLeft].text(rest ? leftText(rest->finish) : durationText(0));
    card[Diamond].show(price > 0);
    card[Price].show(price > 0).text(price);
}

void UI_Policy::onrefreshtimer() {
    showState();
    if (HUD* hud = HUD::existing()) hud->SetTimerList();
}

void UI_Policy::update() {
    if (!isLoaded()) return;
    showState();
    // Timers of other kinds are ignored here. One that has run out calls for fresh timers, as the
    // list isn't changed on this side.
    const bool ended = std::ranges::any_of(self().timerList, [](const _timer& timer) {
        return (timer.para1 == PolicyActive || timer.para1 == PolicyCooldown) &&
               rules().remainingSeconds(timer.finish) <= 0;
    });
    if (ended) refreshCity(section::PlayerTimers, then::Policies);
}

// -- Orders

void UI_Policy::use() {
    const GamePolicy* policy = tables().GetGamePolicyByID(chosenPolicy);
    if (!policy) return;
    if (inForce()) return say(msg::OtherPolicyInForce);
    const int missing = hoursToBuy(*policy);
    // Enough hours in store: nothing to buy, so the policy is used at once.
    if (!missing) return DoUseAfterBuy();
    // Hours that cost nothing are ordered without asking.
    if (!policy->price) return DiamondConfirmCallback(missing);
    UI_DiamondConfirm::getInstance()->showConfirm([=, this] { DiamondConfirmCallback(missing); },
                                                  missing * policy->price);
}

void UI_Policy::DiamondConfirmCallback(int missing) {
    const GamePolicy* policy = tables().GetGamePolicyByID(chosenPolicy);
    if (!policy) return;
    // Set before the order goes out, so that the answer finds it.
    usesAfterBuy = true;
    order([=, product = productOf(policy->type)] { return hub().DoBuyPolicy(product, missing); });
}

void UI_Policy::DoUseAfterBuy() {
    // Cleared before the order, so one purchase leads to one use.
    usesAfterBuy = false;
    order([id = chosenPolicy, time = hours] { return hub().DoUseNewPolicy(id, time); });
}

void UI_Policy::DoCancelPolicy() {
    // Looked up again, since the policy may have run out while the player was being asked. The one
    // in force is ended, whichever card is chosen.
    if (!inForce()) return;
    currentPolicy = int(inForce()->para3);
    order([id = currentPolicy] { return hub().DoCancelPolicy(id); });
}
