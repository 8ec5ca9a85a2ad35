/*
 * Gathers what the screens that send troops need: the officers and city behind a march, its units,
 * the troop record and the road. backingOf and marchingUnits turn stored data into input for the
 * formulas, while newTroop and withdrawTroop make the record that is sent. MarchRoad searches a
 * land road at the first question and answers the later ones from what it kept, so route, way and
 * depots can be asked in any order; error and pass tell something only after a land search.
 */
#include "game/ui/march/marching.h"

#include "game/data/GridType.h"
#include "game/data/RuleInputs.h"
#include "game/data/UserGrid.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserTroop.h"
#include "game/data/cells.h"
#include "game/data/kinds.h"
#include "game/data/vocabulary.h"
#include "game/map/SearchRoad.h"
#include "game/net/CMainLoop.h"
#include "game/ui/figures/officer.h"

// The player's own officers go first, and id 0 skips the search of the group. A group's officer is
// returned as a pointer into the held club's list, so it should not be kept beyond a change of
// that list.
const UserOfficer* marchingOfficer(int64_t id) {
    if (const UserOfficer* own = store().GetUserOfficerByID(id)) return own;
    if (id && self().heldClub)
        for (const auto& officer : self().heldClub->officers)
            if (officer.id == id) return &officer;
    return nullptr;
}

formulas::Backing backingOf(const UserCity& city, const MarchOfficers& officers) {
    formulas::Backing backing{.title = int32_t(self().getPlayerDesignation()),
                              .groupFuelTech =
                                  self().heldClub ? self().heldClub->getFinishGroupTech(help::MarchOil) : 0,
                              .technologies = {city.usableTechList.begin(), city.usableTechList.end()},
                              .amongNewcomers = self().capitalRegion == 0};
    // The index of a place is also the Ability that counts there, so both must keep the same
    // order. An empty place or an unknown officer leaves its entry at the default.
    for (size_t place = 0; place < officers.size(); ++place)
        if (const UserOfficer* officer = marchingOfficer(officers[place]))
            backing.officers[place] = {abilityOf(*officer, Ability(place)),
                                       officer->getOfficerUsefulSkillID()};
    // Looked up among the player's own officers only, unlike those on the march.
    if (const UserOfficer* mayor = store().GetUserOfficerByID(city.mayorId))
        backing.mayorSkill = mayor->getOfficerUsefulSkillID();
    if (const UserBuilding* headquarters = city.findBuilding(series::Headquarters))
        backing.headquarters = headquarters->id;
    backing.policies = inputs::activePolicies();
    return backing;
}

formulas::Force marchingUnits(const UserCity& city) {
    formulas::Force units;
    // Unit types are compared as numbers: Defence and whatever is numbered above it stay at home,
    // as do ids without a record in the tables.
    for (const auto& [id, count] : city.armyMap)
        if (const GameArmy* unit = tables().GetGameArmyByID(id);
            unit && unit->atype < unit::Defence && count > 0)
            units[id] = count;
    return units;
}

std::list<TroopArmyInfo> buildarmylist(const formulas::Force& force) {
    std::list<TroopArmyInfo> armies;
    for (const auto& [unit, count] : force)
        if (count > 0) armies.push_back({unit, count});
    return armies;
}

UserTroop newTroop(int errand, const formulas::Force& force, int mapId) {
    UserTroop troop;
    troop.action = errand;
    troop.mapId = mapId;
    troop.cityId = currentCityId();
    // Without a current city the troop keeps its default position.
    if (const UserCity* city = currentCity()) {
        troop.x = city->x;
        troop.y = city->y;
    }
    troop.armyList = buildarmylist(force);
    return troop;
}

void withdrawTroop(int64_t troopId, int cell) {
    constexpr int SearchTheWayHome = 4;
    const UserTroop* known = store().GetUserTroopByID(troopId);
    const UserCity* home = known ? store().GetUserCityByID(known->cityId) : nullptr;
    // If the troop's own city is no longer in the store, it goes to the current one; with neither,
    // or with an unknown troop, nothing is sent.
    if (!home) home = currentCity();
    if (!known || !home) return;
    // Changed as a copy, so that the store keeps the troop as it was. It starts from the given
    // cell, not from its recorded position.
    UserTroop troop = *known;
    troop.action = formulas::Withdraw;
    troop.x = cellX(cell);
    troop.y = cellY(cell);
    hub().DoTroopMove(&troop, {home->cell()}, home->id, SearchTheWayHome, false);
}

// -- The road

bool MarchRoad::hasGroupRoad() {
    // An unset road means not searched yet, an empty one searched in vain, so a failed search is
    // not repeated.
    if (!groupRoad) groupRoad = SearchRoad::getInstance()->getGridsByGroup(from, to);
    return !groupRoad->empty();
}

std::vector<int32_t> MarchRoad::depots() {
    std::vector<int32_t> buildings;
    // An end that is the player's own city adds its buildings, and another known city adds none
    // but lets the loop go on. Open ground or an unknown cell at either end voids the whole list.
    for (const int end : {from, to}) {
        const auto cities = inputs::ownCities();
        const auto own = std::ranges::find(cities, end, &UserCity::cell);
        const UserGrid* grid = store().GetUserGridByID(end);
        if (own != cities.end())
            std::ranges::copy(inputs::buildingsOf(**own), std::back_inserter(buildings));
        else if (!grid || !ground::isCity(grid->type))
            return {};
    }
    // With no buildings found, the group road need not be searched.
    return buildings.empty() || hasGroupRoad() ? buildings : std::vector<int32_t>();
}

const formulas::Route& MarchRoad::overland() {
    if (road) return *road;
    SearchRoad* search = SearchRoad::getInstance();
    road = toFriend && hasGroupRoad() ? *groupRoad : search->getGridsByEnemy(from, to, 1);
    // An empty road can only come from the search by enemy ground, which was then the last to run,
    // so the error in the shared search object belongs to it.
    searchError = road->empty() ? search->m_nError : 0;
    passOnTheWay = search->linkCell();
    length = formulas::overland(tables(), *road, [](int cell) {
        const UserGrid* grid = store().GetUserGridByID(cell);
        return grid ? grid->type : 0;
    });
    return *road;
}

formulas::Route MarchRoad::route(bool byAir) {
    // A flight's route is asked for anew each time; only the land road is kept.
    return byAir ? SearchRoad::getInstance()->getGridsByPlane(from, to) : overland();
}

formulas::Way MarchRoad::way(bool byAir) {
    if (byAir) return formulas::flight(from, to);
    // Fills in length, which means nothing before the first search.
    overland();
    return length;
}

void MarchRoad::searchAgainIfNone() {
    // Starting over also forgets the empty group road, the error and the pass. A road that was
    // found stays.
    if (road && road->empty()) *this = {from, to, toFriend};
}
