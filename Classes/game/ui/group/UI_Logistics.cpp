/*
 * Lets a player donate his city's goods to his group and lend it an officer, on two tabs that
 * initcontrols() wires up. Each way of picking an amount, by slider, number pad or pop-up, ends in
 * choose(), which holds the pick within the city's stores, and SureDonate() sends the picks. They
 * are counted in lots and turned into units only for the server. The officer page is drawn from
 * the group's list of lent officers, and lending and recalling both go through OfficerOperation().
 */
#include "game/ui/group/UI_Logistics.h"

#include "game/data/OfficerRecords.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/figures/officer.h"
#include "game/ui/group/groups.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/UIMarch_Jumpout.h"

#include <numeric>

enum { Warehouse = 80000, OfficerPage = 90000, Serving = 1000, Vacant = 2000, Donate = 6000 };
enum { Chosen = 20, Available = 30, Slider = 60 }; // in a row

// In the order of their rows, and of the server's numbers for them.
static constexpr struct {
    int64_t UserCity::*amount;
    // Units in one lot. A city with 25,300 crop has 25300 / 10000 = 2 lots to give, and the other
    // 5,300 stay out of reach.
    int64_t lot;
} Goods[] = {{&UserCity::crop, 10000},
             {&UserCity::steel, 10000},
             {&UserCity::oil, 10000},
             {&UserCity::metal, 10000},
             {&UserCity::gold, 1000}};

static int64_t amountOf(size_t good) { return currentCity() ? currentCity()->*Goods[good].amount : 0; }
static int64_t lotsOf(size_t good) { return amountOf(good) / Goods[good].lot; }

// Rows carry the tags 100 to 500, so good 0 is found under 100 and good 4 under 500.
View UI_Logistics::rowOf(size_t good) const { return ui[Warehouse][2000][100 * (int(good) + 1)]; }

void UI_Logistics::initcontrols() {
    tabs = Tabs({{ui[60000], [this] { showziyuancangku(); }, ui[Warehouse]},
                 {ui[70000], [this] { showjunguan(); }, ui[OfficerPage]}});
    for (size_t good = 0; good < chosen.size(); ++good) {
        // The slider leads straight to choose(), which leaves it where the finger put it;
        // OnDonateChanged() would move it.
        rowOf(good)[Slider].onSlide([=, this](int percent) { OnDonateChangedBySlider(good, percent); });
        rowOf(good)[10].onTap([=, this] { touchDonateInput(good); });
    }
    ui[Warehouse][Donate].usable(false).onTap([this] { SureDonate(); });
    ui[OfficerPage][Vacant][400].onTap([this] { showpaiqian(); });
}

void UI_Logistics::showLogistics() {
    show();
    UI_Commonbg::getInstance()->showmenubg(FrameLogistics);
    hub().DoRefreshClubInfo(groups::ownId(), then::GroupForLogistics);
    showcangku();
}

// -- The warehouse

void UI_Logistics::showziyuancangku() {
    if (!groups::own()) return;
    for (size_t good = 0; good < chosen.size(); ++good) {
        rowOf(good)[Available].text(lotsOf(good));
        // Each redraw starts the picks again from 0, so an answer about the group also drops what
        // was chosen before it.
        OnDonateChanged(good, 0);
    }
    ui[Warehouse][1002].text(groups::contribution());
}

void UI_Logistics::touchDonateInput(size_t good) {
    const auto typed = [=, this](int64_t lots) { OnDonateChanged(good, lots); };
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls(rowOf(good)[Chosen], typed, lotsOf(good), 0);
}

void UI_Logistics::OnDonateChangedBySlider(size_t good, int percent) {
    // Rounded down: of 7 lots, 50 percent is 350 / 100 = 3.
    choose(good, lotsOf(good) * percent / 100);
}

void UI_Logistics::OnDonateChanged(size_t good, int64_t lots) {
    // The share is of the whole store, not of its full lots: with 35,000 crop, 3 lots are 30000 *
    // 100 / 35000 = 85 percent, although no more can be given. An empty store would divide by zero
    // and so counts as 0.
    rowOf(good)[Slider].percent(amountOf(good) > 0 ? lots * Goods[good].lot * 100 / amountOf(good) : 0);
    choose(good, lots);
}

// The stores may have sunk since the number pad opened.
void UI_Logistics::choose(size_t good, int64_t lots) {
    chosen[good] = std::min(lots, lotsOf(good));
    // The 64-bit zero makes the sum 64-bit as well; a plain 0 would add up in int.
    const int64_t total = std::accumulate(chosen.begin(), chosen.end(), int64_t(0));
    rowOf(good)[Chosen].text(chosen[good]);
    ui[Warehouse][1000].text(total);
    ui[Warehouse][Donate].usable(total > 0 && groups::own());
}

void UI_Logistics::SureDonate() const {
    std::vector<std::pair<int, int64_t>> gifts;
    // Steel goes first, so the server's numbers leave in the order 2, 1, 3, 4, 5. Lots become
    // units here: 3 lots of crop are the pair 1 and 30000. Goods not picked go along with 0.
    for (size_t good : {1, 0, 2, 3, 4}) gifts.emplace_back(good + 1, chosen[good] * Goods[good].lot);
    order([=, city = currentCityId(), button = ui[Warehouse][Donate]] {
        const int sent = hub().DoClubContribute(city, gifts);
        button.usable(!sent); // until he chooses anew
        return sent;
    });
}

void UI_Logistics::askAmount(View panel, int field) {
    constexpr int64_t Most = 100'000'000;
    // Both pop-ups share typedAmount, so opening either one clears what was typed in the other.
    const View amount = panel[field][1].text(typedAmount = 0);
    panel[field].onTap([=, this] {
        UI_NumberPad::getInstance()->onclicknumberinputcontrolls(
            amount, [this](int64_t typed) { typedAmount = typed; }, Most, 0);
    });
    UI_Commonbg::popUp(panel);
}

void UI_Logistics::showDonation(size_t good) {
    constexpr int64_t Least = 10000;
    const View panel = ui["#donation"];
    askAmount(panel, 1000);
    panel[17].onTap([=] { panel.hide(); });
    panel[18].onTap([=, this] {
        if (typedAmount < Least) return say(msg::AmountTooSmall);
        // Units become lots, rounded down and held to the store: 25,000 typed is 2 lots of crop
        // but 25 of gold. This only sets the warehouse's pick; the donation itself is sent by
        // SureDonate().
        OnDonateChanged(good, std::min(typedAmount / Goods[good].lot, lotsOf(good)));
        panel.hide();
    });
}

void UI_Logistics::showPurchase(size_t good) {
    const View panel = ui["#purchase"];
    askAmount(panel, 1001);
    panel[27].onTap([=] { panel.hide(); });
    panel[28].onTap([=, this] {
        // The amount is copied at the tap, so opening another pop-up later can't change this
        // order.
        order([=, city = currentCityId(), amount = typedAmount] {
            return hub().DoClubBuy(city, int(good) + 1, amount);
        });
        panel.hide();
    });
}

// -- The officer

static void showAbilities(View abilities, const UserOfficer& officer) {
    AbilityViews{abilities[100], abilities[300], abilities[500]}.show(officer);
}

static void showServing(View card, const UserOfficer& officer) {
    const View portrait = card[6292], skill = card[1001];
    showOfficer({.half = portrait[6291], .ground = portrait, .frame = portrait[5000], .name = card[4000]},
                faceOf(officer));
    showAbilities(card[2000], officer);
    const OfficerSkill* known = tables().GetOfficerSkillByID(officer.skill);
    skill[700].picture(known ? skillPicture(officer.skill) : "practice/officerbg.png");
    skill[500].text(known ? known->name : text("officer", "noskill"));
    skill[400].text(known ? known->desc : "-");
}

void UI_Logistics::showjunguan() {
    if (!isLoaded()) return;
    tabs.light(1);
    ui[OfficerPage][Vacant][400].usable(groups::own());
    if (!groups::own()) return void(ui[OfficerPage][Vacant].show());
    const auto& officers = groups::own()->officers;
    const auto lent = std::ranges::find(officers, self().getPlayerID(), &UserOfficer::ownerId);
    ui[OfficerPage][Serving].show(lent != officers.end());
    ui[OfficerPage][Vacant].show(lent == officers.end());
    if (lent == officers.end()) return;
    showServing(ui[OfficerPage][Serving], *lent);
    // The id is copied because lent points into the group's list, which may have changed by the
    // time of the tap.
    ui[OfficerPage][Serving][9020].onTap([id = lent->id] { OfficerOperation(id, groups::Recall); });
}

// His head is the bright one among those of the city's officers.
void UI_Logistics::showpaiqiandetail(const UserOfficer& officer) {
    constexpr int Slots = 10;
    constexpr eng::Color Bright{255, 255, 255}, Grey{128, 128, 128};
    if (!currentCity()) return;
    const View panel = ui["#candidate"];
    const auto& staff = currentCity()->officerIdList;
    auto next = staff.begin();
    for (int slot = 0; slot < Slots; ++slot) {
        // The iterator moves on even past an id that the store doesn't know, so that slot is
        // hidden like those behind the end of the list. With 3 known officers, slots 3 to 9 are
        // hidden; an eleventh officer isn't shown.
        const UserOfficer* each = next == staff.end() ? nullptr : store().GetUserOfficerByID(*next++);
        const View head = panel["#slots"][400 + slot].show(each);
        if (!each) continue;
        showOfficer({.head = head}, faceOf(*each));
        head.color(each->id == officer.id ? Bright : Grey);
    }
    showOfficer({.name = panel[4000]}, faceOf(officer));
    showAbilities(panel[2000], officer);
    panel[90003].onTap([=] { panel.hide(); });
    // The handler may outlive the reference to the officer, so it keeps only his id.
    panel[90013].onTap([=, id = officer.id] {
        OfficerOperation(id, groups::Lend);
        panel.hide();
    });
    UI_Commonbg::popUp(panel);
}

void UI_Logistics::showpaiqian() const {
    if (!currentCity() || currentCity()->officerIdList.empty()) return say(msg::NoOfficerInCity, Information);
    UIMarch_Jumpout::getInstance()->ShowSpareOfficerList({}, UIMarch_Jumpout::GroupLogistics);
}

void UI_Logistics::OnChooseOfficer(int64_t officerId) { OfficerOperation(officerId, groups::Lend); }

void UI_Logistics::OfficerOperation(int64_t officerId, int operation) {
    order([=, city = currentCityId()] { return hub().DoClubOfficerOP(city, officerId, operation); });
}
