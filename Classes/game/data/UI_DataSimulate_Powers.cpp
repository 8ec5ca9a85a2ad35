// Defence, armies, the eight powers of the player, and short forms of numbers.
#include "game/data/RuleInputs.h"
#include "game/data/UserGrid.h"
#include "game/data/UserTroop.h"
#include "game/data/formulas/defenders.h"

#include <algorithm>
#include <cmath>

using namespace inputs;

// Both ends belong to the range; it picks the defence units out of training timers and waiting
// orders.
static bool isDefenceUnit(int64_t armyId) { return armyId >= 31500 && armyId <= 31799; }

int32_t UI_DataSimulate::CountCityMaxDefenceSpace() const {
    auto city = currentCity();
    // The empty list stands for a wall with nothing on it, so the space left is the whole space.
    return city ? formulas::wallSpaceLeft(tables(), householdOf(*city), {}) : 0;
}

int32_t UI_DataSimulate::countcityremaindefencespace() const {
    auto city = currentCity();
    if (!city) return 0;
    // Units in training and waiting orders are added to those standing, so space already spoken
    // for isn't offered a second time. In timers and orders para1 is the unit's id and para2 the
    // number.
    std::vector<std::pair<int64_t, int64_t>> units(city->armyMap.begin(), city->armyMap.end());
    for (auto& timer : city->timerList)
        if (timer.kind == TimerTrain && isDefenceUnit(timer.para1))
            units.emplace_back(timer.para1, timer.para2);
    for (auto& order : city->waitList)
        if (isDefenceUnit(order.para1)) units.emplace_back(order.para1, order.para2);
    return formulas::wallSpaceLeft(tables(), householdOf(*city), units);
}

int32_t UI_DataSimulate::CountCityAntiRobMaxArmy(int64_t cityId) const {
    auto city = store().GetUserCityByID(cityId);
    auto title = designation();
    auto effects = title ? tables().GetGameInfluenceByID(title->diid) : nullptr;
    // The buildings' share and the title's are separate sums: an unknown city still yields the
    // title's part, and a player without a title the buildings' part.
    int64_t units = city ? formulas::ofBuildings(tables(), buildingsOf(*city), &GameInfluence::mdefunit) : 0;
    return int32_t(units + (effects ? effects->mdefunit : 0));
}

int32_t UI_DataSimulate::CountCityFreeDefenceByID(int32_t armyId) const {
    auto city = currentCity();
    auto wall = city ? city->findBuilding(series::Wall) : nullptr;
    auto army = tables().GetGameArmyByID(armyId);
    if (!wall || !army) return 0;
    // Uses the one dependence check that shows no message, because an unmet requirement is an
    // input to the formula here, not a refusal.
    return formulas::freeWeapons(tables(), wall->id, *army, traindependencecheck(army->adep));
}

int32_t UI_DataSimulate::CalculateTroopArmyPopulation(int64_t troopId) const {
    auto troop = store().GetUserTroopByID(troopId);
    int64_t people = 0;
    if (troop)
        for (auto [id, count] : troop->getTroopArmyListMap())
            if (auto army = tables().GetGameArmyByID(id)) people += int64_t(army->bcpopu) * count;
    // The sum is kept in 64 bits and clamped before narrowing, so a huge troop gives INT32_MAX
    // instead of wrapping to a negative number.
    return int32_t(std::clamp<int64_t>(people, 0, INT32_MAX));
}

int32_t UI_DataSimulate::getArmybuff(int32_t buffId, int32_t series) const {
    return tables().GetArmyBuffPercent(buffId, series);
}

static formulas::Holdings::City holdingsOf(const UserCity& city) {
    formulas::Holdings::City held;
    held.buildings = buildingsOf(city);
    held.techs.assign(city.usableTechList.begin(), city.usableTechList.end());
    held.armies.insert(city.armyMap.begin(), city.armyMap.end());
    // Gold isn't part of the goods; the sum is made in whole numbers and then turned to single
    // precision once.
    held.goods = float(city.crop + city.steel + city.oil + city.metal);
    if (auto mayor = store().GetUserOfficerByID(city.mayorId))
        held.mayorRear = mayor->rear + mayor->addedRear;
    return held;
}

static formulas::Holdings::Officer holdingsOf(const UserOfficer& officer) {
    // Filled by position, so the order must match the fields of Holdings::Officer; the last one
    // just tells whether there is an extra skill.
    formulas::Holdings::Officer held{officer.level, officer.star, officer.skill, officer.extraSkill > 0};
    for (auto [part, id] : officer.items) held.items.push_back(id);
    return held;
}

formulas::Powers UI_DataSimulate::getPlayerAbilities() const {
    formulas::Holdings held;
    for (auto city : ownCities()) {
        held.cities.push_back(holdingsOf(*city));
        // Officers of all cities go into one list, not under their city. Ids without a record are
        // skipped, as are wild lands below.
        for (int64_t id : city->officerIdList)
            if (auto officer = store().GetUserOfficerByID(id)) held.officers.push_back(holdingsOf(*officer));
    }
    for (int32_t cell : self().wildGridListByType)
        if (auto grid = store().GetUserGridByID(cell))
            held.yieldingLands.push_back({grid->type, grid->level});
    held.techs.assign(self().techList.begin(), self().techList.end());
    held.cityCount = int32_t(self().cityList.size());
    // Taken from the list's length, not from the lands gathered above, so a land whose grid record
    // isn't loaded still counts.
    held.landCount = int32_t(self().wildGridList.size());
    // Keeps the last four digits of the code: 120034 becomes 34.
    held.title = int32_t(self().getPlayerDesignation() % 10000);
    return formulas::powersOf(tables(), held);
}

float UI_DataSimulate::getPlayerAbilityByType(Player_Ability_type type) const {
    // Powers are stored from index 0 and the enum starts at 1. Each call gathers and computes all
    // of them, so whoever needs several should call getPlayerAbilities once.
    return type < AbilityBuild || type > AbilityEconomy ? 0 : getPlayerAbilities()[type - AbilityBuild];
}

// Every whole digit and, below 100, as many decimals as make three digits; cut, not rounded.
static std::string shortForm(float value) {
    float size = std::abs(value);
    // The length to keep after the whole digits: 1.234 gives "1.23", 12.345 gives "12.3" and 123.4
    // gives "123", without a point.
    size_t decimals = size >= 100 ? 0 : size >= 10 ? 2 : 3; // with the point
    std::string text = std::to_string(value);
    return text.substr(0, text.find('.') + decimals);
}

std::string UI_DataSimulate::showpercentnotation(float value) { return shortForm(value); }

std::string UI_DataSimulate::showscientificnotation(int64_t value) {
    // The whole-number division comes first and drops the digits that won't be shown: 1999999999
    // becomes 1999, then 1.999, then "1.99B". The larger unit must be tested first. 999999 and
    // less, negative values included, are written out in full.
    if (value > 999999999) return shortForm(float(value / 1000000) / 1000) + "B";
    if (value > 999999) return shortForm(float(value / 1000) / 1000) + "M";
    return std::to_string(value);
}
