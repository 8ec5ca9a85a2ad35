/*
 * Presents a famous city in two stages: a pop-up drawn by FamousCityInfo, then a full screen with
 * its strength, gifts and garrison. A tap on the map only sends a request, and the pop-up opens
 * when the answer arrives; one of its buttons leads on to the screen. chosenCity ties both stages
 * and their requests together. On the screen a troop is likewise fetched first, and its detail is
 * drawn once onRefreshTroopDetail is called.
 */
#include "game/ui/march/UI_NPCCity.h"

#include "game/data/NpcCityInfo.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserTroop.h"
#include "game/map/MapTypes.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/item.h"
#include "game/ui/figures/officer.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/FamousCityInfo.h"
#include "game/ui/march/UIMarch.h"

// -- The pop-up

void UI_NPCCity::showinfomenu(int cell) {
    const _city* city = famousCityOn(cell);
    if (!city) return;
    // The city is known by its middle cell, so a tap on another of its cells is turned into that
    // one before it serves as an id.
    chosenCity = city->cell;
    order([id = chosenCity] { return hub().DoRefreshNpcCityInfo(id); });
}

void UI_NPCCity::initinfomenu() {
    constexpr int RulesPage = 55;
    FamousCityInfo* info = FamousCityInfo::getInstance();
    info->load();
    info->button(4000).onTap([] { UI_Info::getInstance()->showinfo(RulesPage); });
    info->button(6000).onTap([this] { closeinfomenu(); });
    // Closing the pop-up leaves chosenCity as it is, and showmenu reads the city from there.
    info->button(6001).onTap([this] {
        closeinfomenu();
        showmenu();
    });
}

void UI_NPCCity::onRefreshNpcCityInfo(int cityId) {
    // Taken from the answer, so that the pop-up, its truce and the screen behind it speak of the
    // same city.
    chosenCity = cityId;
    initinfomenu();
    FamousCityInfo::getInstance()->open(cityId);
}

void UI_NPCCity::run() { FamousCityInfo::getInstance()->showTruce(chosenCity); }

void UI_NPCCity::closeinfomenu() { FamousCityInfo::getInstance()->closemenu(); }

// -- The city

void UI_NPCCity::initcontrols() {
    constexpr int BonusPage = 54;
    const View gifts = ui[40000][1000];
    garrison = ui[10000];
    detail = ui[88800];
    troops = Rows(garrison[3000], garrison[3001], 1);
    rewards = Rows(ui[2289], ui[2290], 1);
    bonuses = Rows(gifts, gifts[2279], 1);
    officers = Rows(detail, detail[1000], 100001);
    units = Rows(detail[3000], detail[3001], 1);
    gifts[3000].onTap([] { UI_Info::getInstance()->showinfo(BonusPage); });
    garrison[4000].onTap([this] {
        order([troop = chosenTroop] {
            return hub().DoRefreshTroop(troop, then::FamousCityTroop, currentCityId());
        });
    });
    ui[50000].onTap([this] { sendTroop(); });
    detail[5000].onTap([this] { detail.hide(); });
    detail[5001].onTap([this] { recall(); });
}

void UI_NPCCity::showmenu() {
    const NpcCityInfo* state = store().GetNpcCityInfoByID(chosenCity);
    const GameNpcCity* city = tables().GetGameNpcCityByID(chosenCity);
    // show comes last in the test, so the screen is not loaded for a city whose state or table
    // entry is missing.
    if (!state || !city || !show()) return;
    UI_Commonbg::getInstance()->showmenubg(FrameNPCCity);
    detail.hide();
    ui[6910].text(famousCityName(city->cname) + " " + cellText(chosenCity));
    // Zero is ruled out first; otherwise a city without a holder would match a player whose club
    // id is zero too.
    const bool held = state->groupId && state->groupId == self().getPlayerClubID();
    showFacts(*state, held);
    showGifts(*city);
    showGarrison(*state, held);
}

void UI_NPCCity::showFacts(const NpcCityInfo& state, bool held) {
    const View facts = ui[30001];
    int64_t strength = 0;
    for (const _npccitytroop& troop : state.troops) strength += troop.armyCount;
    // Only holders learn the strength; the number of troops below is shown to everyone.
    facts[1000].text(held ? std::to_string(strength) : text("item", "unknown"));
    facts[2000].text(state.troopCount);
    // The start is in milliseconds and the server's time in seconds. A start 90000 seconds ago
    // gives 25 hours, shown as 1 day and 1 hour. Begun hours are dropped, and a start that lies
    // ahead counts as zero.
    const int64_t hours = std::max<int64_t>(rules().serverTime() - state.periodStart / 1000, 0) / 3600;
    facts[4000].text(state.periodStart ? std::to_string(hours / 24) + text("officer", "day") +
                                             std::to_string(hours % 24) + text("officer", "hour")
                                       : "0" + text("officer", "day"));
}

void UI_NPCCity::showGifts(const GameNpcCity& city) {
    using G = GameInfluence;
    // Pairs an effect with the key of its text; the order here is the order of the rows.
    static constexpr std::pair<int32_t G::*, const char*> kinds[] = {
        {&G::cropi, "grainbuff"}, {&G::steeli, "steelbuff"}, {&G::metali, "metalbuff"},
        {&G::oili, "oilbuff"},    {&G::ihwar, "woundbuff"},  {&G::pratea, "populationbuff"},
        {&G::goldi, "goldbuff"},  {&G::itsa, "trainbuff"},   {&G::irsa, "techbuff"}};
    rewards.fill(city.itemid,
                 [](View tile, int item) { showItem({.picture = tile[1], .name = tile[2]}, item); });
    const GameInfluence* effects = tables().GetGameInfluenceByID(city.iid);
    bonuses.clear();
    for (const auto& [effect, words] : kinds) {
        // An effect of zero gets no row, and a city without an influence entry ends with an empty
        // list.
        if (!effects || !(effects->*effect)) continue;
        const View row = bonuses.add();
        row[100].text(text("reward", words));
        row[101].text(std::to_string(effects->*effect) + "%");
    }
    bonuses.arrange();
}

void UI_NPCCity::showGarrison(const NpcCityInfo& state, bool held) {
    // Exactly one of these three views is on show: 2002 for outsiders, and for holders either the
    // unguarded note or the button for a troop's details.
    garrison[2002].show(!held);
    garrison["#unguarded"].show(held && state.troops.empty());
    garrison[4000].show(held && !state.troops.empty());
    ui[50000].show(held);
    troops.fill(state.troops, [this](View row, const _npccitytroop& troop) {
        row[20].text(row->tag());
        row[30].text(troop.ownerName);
        row[40].text(troop.armyCount);
        // The id is copied because the tap comes later, when the reference to the listed troop may
        // no longer hold.
        row.onTap([this, row, id = troop.troopId] { touchtroop(row, id); });
    });
    // The first troop is chosen at once, so the details button has one to ask for before any row
    // is tapped.
    if (!state.troops.empty()) touchtroop(troops[0], state.troops.front().troopId);
}

void UI_NPCCity::touchtroop(View chosen, int64_t troopId) {
    chosenTroop = troopId;
    // All rows are painted again, which takes the mark from the one chosen before.
    for (View row : troops) row.picture(row == chosen ? "select_roll_bg.png" : "unselect_roll_bg.png");
}

void UI_NPCCity::sendTroop() {
    UI_Commonbg::getInstance()->closemenu(false);
    if (!rules().checktroopmax()) return;
    UIMarch* planner = UIMarch::getInstance();
    // A famous city's id is also a cell, so it can serve as the planner's target directly. It is
    // set before the planner's menus open.
    planner->selectedGrid = chosenCity;
    planner->showmarchmenu();
    planner->showmarchmenu_dispatch();
}

void UI_NPCCity::closemenu() { unload(); }

// -- One troop of its garrison

void UI_NPCCity::onRefreshTroopDetail() {
    const UserTroop* troop = store().GetUserTroopByID(chosenTroop);
    const NpcCityInfo* state = store().GetNpcCityInfoByID(chosenCity);
    // The answer can come after the screen was closed, and both records are needed below.
    if (!isLoaded() || !troop || !state) return;
    UI_Commonbg::show3rdmenubg(detail.show());
    for (const _npccitytroop& listed : state->troops)
        if (listed.troopId == chosenTroop) detail[2000][100].text(listed.ownerName);
    // A holder may look at the troops of others in the garrison, but the recall button appears
    // only for one in the player's own list.
    detail[5001].show(std::ranges::count(self().troopIdList, chosenTroop));
    units.fill(troop->armyList, [](View tile, const TroopArmyInfo& unit) {
        tile.picture(unitIcon(unit.armyId))[41163].text(unit.count);
    });
    showOfficers(*troop);
}

static void showCard(View card, const UserOfficer& officer) {
    showOfficer({.head = card[600][5902], .ground = card[600], .frame = card[600][5900], .name = card[100]},
                faceOf(officer.picture, officer.star, {officer.lastName}));
    // The comparison covers just these three abilities, the same number as the card has views for.
    const Ability best = strongestOf(officer, {Ability::Military, Ability::Wisdom, Ability::Rear});
    AbilityViews{card[200], card[300], card[400]}.show(officer, best, WarningColor);
    card[500].text(skillName(officer.skill, " "));
}

// An empty post leaves its place empty.
void UI_NPCCity::showOfficers(const UserTroop& troop) {
    detail[999].show(!troop.officer1);
    officers.fill(std::array{troop.officer1, troop.officer2, troop.officer3}, [](View card, int64_t id) {
        // The three posts are passed with their zeros, so an officer keeps the place of his post.
        // An id that the store does not know hides its card as well.
        const UserOfficer* officer = store().GetUserOfficerByID(id);
        card.show(officer);
        if (officer) showCard(card, *officer);
    });
}

void UI_NPCCity::recall() {
    hub().DoRecallNpccityTroop(chosenTroop, chosenCity);
    UI_Commonbg::getInstance()->closemenu(false);
}
