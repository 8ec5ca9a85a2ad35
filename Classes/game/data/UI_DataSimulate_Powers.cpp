// Defence, armies, the eight powers of the player, and short forms of numbers.
#include "game/data/RuleInputs.h"
#include "game/data/UserGrid.h"
#include "game/data/UserTroop.h"

#include <cmath>

using namespace inputs;

static bool isDefenceUnit(int64_t armyId) { return armyId >= 31500 && armyId <= 31799; }

// Defence space that count units take, in training or standing.
static int64_t spaceOf(int64_t armyId, int64_t count) {
    auto army = tables().GetGameArmyByID(int32_t(armyId));
    return army ? army->ahdef * count : 0;
}

static int64_t defenceSpace(const UserCity& city) {
    return sumOfBuildings(city, &GameInfluence::mwdspace) * (100 + sumOfTechs(city, &GameInfluence::wda)) /
           100;
}

int32_t UI_DataSimulate::CountCityMaxDefenceSpace() const {
    auto city = currentCity();
    return city ? int32_t(std::max<int64_t>(defenceSpace(*city), 0)) : 0;
}

int32_t UI_DataSimulate::countcityremaindefencespace() const {
    auto city = currentCity();
    if (!city) return 0;
    int64_t space = defenceSpace(*city);
    for (auto [id, count] : city->armyMap) space -= spaceOf(id, count);
    for (auto& timer : city->timerList)
        if (timer.kind == TimerTrain && isDefenceUnit(timer.para1))
            space -= spaceOf(timer.para1, timer.para2);
    for (auto& order : city->waitList)
        if (isDefenceUnit(order.para1)) space -= spaceOf(order.para1, order.para2);
    return int32_t(std::max<int64_t>(space, 0));
}

int32_t UI_DataSimulate::CountCityAntiRobMaxArmy(int64_t cityId) const {
    auto city = store().GetUserCityByID(cityId);
    auto title = designation();
    auto effects = title ? tables().GetGameInfluenceByID(title->diid) : nullptr;
    int64_t units = city ? sumOfBuildings(*city, &GameInfluence::mdefunit) : 0;
    return int32_t(units + (effects ? effects->mdefunit : 0));
}

int32_t UI_DataSimulate::CountCityFreeDefenceByID(int32_t armyId) const {
    auto city = currentCity();
    auto wall = city ? city->findBuilding(series::Wall) : nullptr;
    auto free = wall ? tables().GetGameFreeDefenceByID(wall->id) : nullptr;
    auto army = tables().GetGameArmyByID(armyId);
    if (!free || !army) return 0;
    auto units = free->freeid.find(armyId / 100);
    if (units == free->freeid.end()) return 0;
    return traindependencecheck(army->adep) ? units->second * free->ratio / 100 : units->second;
}

int32_t UI_DataSimulate::CalculateTroopArmyPopulation(int64_t troopId) const {
    auto troop = store().GetUserTroopByID(troopId);
    int32_t people = 0;
    if (troop)
        for (auto [id, count] : troop->getTroopArmyListMap())
            if (auto army = tables().GetGameArmyByID(id)) people += army->bcpopu * count;
    return people;
}

int32_t UI_DataSimulate::getArmybuff(int32_t buffId, int32_t series) const {
    return tables().GetArmyBuffPercent(buffId, series);
}

float UI_DataSimulate::getPlayerAbilityByType(Player_Ability_type type) const {
    using Value = float (UI_DataSimulate::*)() const;
    using S = UI_DataSimulate;
    static constexpr Value values[] = {&S::getBuildValue,   &S::getOfficerValue,  &S::getResourceValue,
                                       &S::getTechValue,    &S::getLandSafeValue, &S::getArmyValue,
                                       &S::getReserveValue, &S::getEconomyValue};
    return type < AbilityBuild || type > AbilityEconomy ? 0 : (this->*values[type - AbilityBuild])();
}

// One that makes goods.
static bool isWorks(const UserBuilding& building) {
    return building.series() >= series::Farm && building.series() <= series::AluminiumWorks;
}

template<class Fits> float levels(const UserCity& city, Fits fits) {
    int32_t sum = 0;
    for (auto& building : city.buildingList)
        if (fits(building)) sum += building.level();
    return float(sum);
}
static float levels(const UserCity& city, series::Series series) {
    return levels(city, [&](auto& building) { return building.series() == series; });
}

static float levelsOfAll(series::Series series) {
    float sum = 0;
    for (auto city : ownCities()) sum += levels(*city, series);
    return sum;
}

float UI_DataSimulate::getBuildValue() const {
    constexpr int32_t salvage = 213;
    float value = 0;
    for (auto city : ownCities()) {
        float government = 0;
        for (auto& building : city->buildingList)
            if (building.series() == series::Government) government = float(building.level());
        auto& techs = city->usableTechList;
        auto salvages = std::count_if(techs.begin(), techs.end(), [](int32_t id) {
            auto tech = tables().GetGameBuildingByID(id);
            return tech && tech->series == salvage;
        });
        value += std::min(levels(*city, series::Dwelling) * 4 / 10 / 15, 5.0F);
        value += levels(*city, isWorks) * 3 / 10 * 0.25F;
        value += (government + government) / 10;
        value += float(salvages) / 5;
    }
    return value;
}

static float addOfficer(float value, const UserOfficer& officer) {
    static constexpr float stars[] = {0, 1.0F, 1.5F, 2.5F, 3.5F, 3.5F};
    value = float(value + officer.level * 2.5 / 12.0);
    if (officer.star >= 1 && officer.star <= 5) value += stars[officer.star];
    auto skill = tables().GetOfficerSkillByID(officer.skill);
    float points = (skill ? float(skill->ptbuy) : 0) + (officer.extraSkill > 0 ? 50000 : 0);
    int32_t itemStars = 0;
    for (auto [part, id] : officer.items)
        if (auto item = tables().GetGameItemByID(id)) itemStars += item->istar;
    value += points / 20000;
    return value + float(itemStars) / 15;
}

float UI_DataSimulate::getOfficerValue() const {
    float value = 0;
    for (auto city : ownCities())
        for (int64_t id : city->officerIdList)
            if (auto officer = store().GetUserOfficerByID(id)) value = addOfficer(value, *officer);
    return value;
}

// What the buildings make in an hour of all four goods, raised by the mayor building by building.
static float production(const UserCity& city) {
    auto mayor = store().GetUserOfficerByID(city.mayorId);
    int32_t percent = mayor ? (mayor->rear + mayor->addedRear) / 3 + 100 : 100;
    int64_t sum = 0;
    for (auto& building : city.buildingList)
        if (auto effects = effectsOf(building.id))
            sum +=
                int64_t(effects->cropi + effects->oili + effects->steeli + effects->metali) * percent / 100;
    return float(sum);
}

float UI_DataSimulate::getResourceValue() const {
    float value = 0;
    for (auto city : ownCities()) value += production(*city) * 10 / 200000;
    return std::max(value, 0.0F);
}

float UI_DataSimulate::getTechValue() const {
    constexpr float all = 91;
    float known = float(self().techList.size());
    return known * 60 * known / all / all + levelsOfAll(series::Laboratory) * 40 / 10 / 10;
}

// Units of the player's cities, each counted as what one of it weighs.
static float unitsOfAll(bool defence, int32_t GameArmy::*weight) {
    int64_t sum = 0;
    for (auto city : ownCities())
        for (auto [id, count] : city->armyMap) {
            auto army = tables().GetGameArmyByID(id);
            if (army && (army->atype == 4) == defence) sum += int64_t(army->*weight) * count;
        }
    return float(sum);
}

float UI_DataSimulate::getLandSafeValue() const {
    return unitsOfAll(true, &GameArmy::ahdef) * 30 / 1000000 + levelsOfAll(series::Wall) * 70 / 100;
}

float UI_DataSimulate::getArmyValue() const {
    return getTechValue() * 30 / 100 + std::min(unitsOfAll(false, &GameArmy::bcpopu) * 40 / 1000000, 40.0F) +
           getOfficerValue() * 30 / 100;
}

float UI_DataSimulate::getReserveValue() const {
    auto title = tables().GetGameDesignationByID(int32_t(self().getPlayerDesignation() % 10000));
    float value = title ? float(25 * title->dlv * title->dlv / 64) : 0;

    auto& techs = self().techList;
    float military = float(std::count_if(techs.begin(), techs.end(), [](int32_t id) {
        return (id >= 20700 && id <= 21199) || (id >= 21800 && id <= 21899);
    }));
    value += military * 20 * military / 33 / 33;

    float stocks = 0;
    for (auto city : ownCities())
        for (auto stock : {&UserCity::crop, &UserCity::steel, &UserCity::oil, &UserCity::metal})
            stocks += float(city->*stock);
    float factories = levelsOfAll(series::ArmsFactory);
    value += factories < 300 ? factories * 25 / 300 : 25;
    float enough = float(uint32_t(self().cityList.size()) * 17200000U);
    value += stocks < enough ? stocks * 10 / enough : 10;
    return value + getOfficerValue() * 20 / 100;
}

float UI_DataSimulate::getEconomyValue() const {
    int64_t landPercent = 9 * int64_t(self().cityList.size()) + 100 + int64_t(self().wildGridList.size());
    float value = 0;
    for (auto city : ownCities()) {
        float growth = 0;
        int32_t people = 0;
        for (auto& building : city->buildingList) {
            auto effects = effectsOf(building.id);
            if (!effects) continue;
            growth += float(landPercent * effects->pratea / 100);
            if (building.series() == series::Government || isWorks(building)) people += effects->mpeople;
        }
        float goods = production(*city);
        value += std::min(growth * 5 / 1500, 5.0F);
        value += std::min((goods + goods) / 200000, 2.0F);
        value += float(people) / 44800;
    }

    float yield = 0;
    for (int32_t cell : self().wildGridListByType) {
        auto grid = store().GetUserGridByID(cell);
        if (!grid) continue;
        auto ground = tables().GetGameGridInfoByType(grid->type);
        yield = float(yield + float(ground->gobase) + ground->goaddi * std::pow(1.3, grid->level));
    }
    return value + std::min(yield * 20 / 7500000, 20.0F);
}

// Every whole digit and, below 100, as many decimals as make three digits; cut, not rounded.
static std::string shortForm(float value) {
    float size = std::abs(value);
    size_t decimals = size >= 100 ? 0 : size >= 10 ? 2 : 3; // with the point
    std::string text = std::to_string(value);
    return text.substr(0, text.find('.') + decimals);
}

std::string UI_DataSimulate::showpercentnotation(float value) { return shortForm(value); }

std::string UI_DataSimulate::showscientificnotation(int64_t value) {
    if (value > 999999999) return shortForm(float(value / 1000000) / 1000) + "B";
    if (value > 999999) return shortForm(float(value / 1000) / 1000) + "M";
    return std::to_string(value);
}
