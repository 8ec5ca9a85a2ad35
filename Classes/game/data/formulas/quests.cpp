/*
 * Decides whether a quest is met and how far the player has come with it. judge picks a rule by
 * the quest's CompleteCondition, and byId takes over for quests that have a rule of their own. The
 * rules compare the holdings with the task's ConditionType and Amount and put the result into a
 * Verdict. Nothing is stored or changed, so the same holdings give the same verdict.
 */
#include "game/data/formulas/quests.h"

#include "game/data/QV7GameDataSys.h"
#include "game/data/UserCity.h"
#include "game/data/cells.h"

#include <algorithm>

namespace quest {
namespace {

using std::ranges::count_if;
using City = Holdings::City;

Verdict counted(int64_t have, int64_t need) { return {have >= need, Progress{have, need}}; }
// With 7 of 5 this shows 5 of 5, where counted shows 7 of 5; both are met.
Verdict capped(int64_t have, int64_t need) { return counted(std::min(have, need), need); }
Verdict whether(bool met) { return counted(met, 1); }

int64_t inAllCities(const Holdings& holdings, auto&& countOf) {
    int64_t sum = 0;
    for (const City& city : holdings.cities) sum += countOf(city);
    return sum;
}

// Those of the wanted one's series that have at least its level.
int64_t reaching(const std::vector<int32_t>& ids, int32_t wanted) {
    // For a wanted 305, 307 counts, but 304 is too low and 405 is of another series.
    return count_if(ids, [=](int32_t id) { return id / 100 == wanted / 100 && id >= wanted; });
}

// Starting at level 1 leaves out a building whose id ends in 00.
int64_t built(const City& city, series::Series kind) { return reaching(city.buildings, kind * 100 + 1); }

int64_t officersWith(const City& city, int32_t Holdings::Officer::*value, int32_t least) {
    return count_if(city.officers, [&](const Holdings::Officer& officer) { return officer.*value >= least; });
}

Verdict soldiers(const GameTask& task, const Holdings& holdings) {
    // The side is added to the id, so one quest asks each side for a unit of its own: 100 means
    // 102 for side 2.
    const auto stationed = [unit = task.ConditionType + holdings.side](const City& city) {
        const auto found = city.army.find(unit);
        return found == city.army.end() ? 0 : found->second;
    };
    return counted(inAllCities(holdings, stationed), task.Amount);
}

// One is enough, whatever the amount.
Verdict building(const GameTask& task, const Holdings& holdings) {
    const int64_t have =
        inAllCities(holdings, [&](const City& city) { return reaching(city.buildings, task.ConditionType); });
    // The verdict can be met while the progress still shows 1 of 3.
    return {have > 0, Progress{have, task.Amount}};
}

Verdict technology(const GameTask& task, const Holdings& holdings) {
    return whether(std::ranges::any_of(
        holdings.cities, [&](const City& city) { return reaching(city.technologies, task.ConditionType); }));
}

Verdict technologiesOfList(const GameTask& task, const Holdings& holdings, const QV7GameDataSys& tables) {
    const GameQuestTech* wanted = tables.GetGameQuestTechByID(task.ConditionType);
    const auto known = [&](int32_t id) { return std::ranges::count(holdings.technologies, id) > 0; };
    // Here the ids must match exactly, so a higher level doesn't stand in for a listed one. A list
    // that the tables lack gives 0.
    return counted(wanted ? count_if(wanted->list, known) : 0, task.Amount);
}

Verdict officers(const GameTask& task, const Holdings& holdings, int32_t Holdings::Officer::*value) {
    const auto fitting = [&](const City& city) { return officersWith(city, value, task.ConditionType); };
    return counted(inAllCities(holdings, fitting), task.Amount);
}

Verdict resourceLands(const GameTask& task, const Holdings& holdings, const City& current) {
    const auto counts = [&](const Holdings::Land& land) {
        // The level must be the very one asked for, and the distance is taken from the current
        // city only.
        return land.yields && land.level == task.ConditionType && isBeyondCity(land.cell, current.cell);
    };
    return counted(count_if(holdings.lands, counts), task.Amount);
}

Verdict battles(const GameTask& task, const Holdings& holdings) {
    // Battle 10101 divided by 100 is 101, which is ConditionType 1 for side 1.
    const int32_t chapter = task.ConditionType * 100 + holdings.side;
    return capped(count_if(holdings.battlesWon, [=](int32_t battle) { return battle / 100 == chapter; }),
                  task.Amount);
}

Verdict fourWorks(const City& city) {
    Verdict verdict{true, Progress{0, 4}};
    for (auto works : {series::Farm, series::Steelworks, series::Refinery, series::AluminiumWorks}) {
        // Each kind must be there, but the progress adds up all works: five farms show 5 of 4 and
        // still don't meet it.
        verdict.met = verdict.met && built(city, works) > 0;
        verdict.progress->have += built(city, works);
    }
    return verdict;
}

Verdict byId(int32_t id, const Holdings& holdings, const City& city) {
    const auto isWild = [&](const Holdings::Land& land) { return isBeyondCity(land.cell, city.cell); };
    switch (id) {
    case HeadquartersAndFactory:
        // Each comparison adds 0 or 1, so two headquarters don't make up for a missing factory.
        return counted((built(city, series::Headquarters) > 0) + (built(city, series::ArmsFactory) > 0), 2);
    case FourWorks: return fourWorks(city);
    case AnOfficer: return whether(!city.officers.empty());
    case APromotion: return whether(officersWith(city, &Holdings::Officer::level, 2) > 0);
    case AWildLand: return whether(std::ranges::any_of(holdings.lands, isWild));
    case FiveDwellings: return counted(built(city, series::Dwelling), 5);
    case TenDwellings: return counted(built(city, series::Dwelling), 10);
    case LeaveTrainingArea: return whether(holdings.leftTrainingArea);
    }
    return {};
}

} // namespace

Verdict judge(const GameTask& task, const Holdings& holdings, const QV7GameDataSys& tables) {
    // Without a valid current city no quest is judged, not even one that asks for honour alone.
    if (holdings.current >= holdings.cities.size()) return {};
    const City& current = holdings.cities[holdings.current];
    switch (task.CompleteCondition) {
    case Soldiers: return soldiers(task, holdings);
    case Building: return building(task, holdings);
    case Technology: return technology(task, holdings);
    case Honour: return counted(holdings.honour, task.Amount);
    case NewDay: return whether(true);
    case DaysInARow: return capped(holdings.daysInARow, task.Amount);
    case TechnologiesOfList: return technologiesOfList(task, holdings, tables);
    case OfficersOfStar: return officers(task, holdings, &Holdings::Officer::star);
    case ResourceLands: return resourceLands(task, holdings, current);
    case OfficersOfLevel: return officers(task, holdings, &Holdings::Officer::level);
    case BattlesOfChapter: return battles(task, holdings);
    case ByItsId: return byId(task.TaskID, holdings, current);
    }
    // A condition from 1 to 19 without a case above gives a verdict with no progress; one outside
    // the range, such as 0 or 21, shows 0 of 1.
    const bool known = task.CompleteCondition >= 1 && task.CompleteCondition < ByItsId;
    return known ? Verdict{} : whether(false);
}

bool isBeyondCity(int32_t cell, int32_t cityCell) {
    // Being two cells away along either axis is enough, while a diagonal neighbour still belongs
    // to the city.
    return std::abs(cellX(cell) - cellX(cityCell)) > 1 || std::abs(cellY(cell) - cellY(cityCell)) > 1;
}

std::vector<Chapter> chaptersOf(int32_t side) {
    // The first chapter names no previous quest, so its optional stays empty.
    if (side == 1) return {{286, 10101, OpensCampaign}, {330, 20101, LeaveTrainingArea, 291}};
    if (side == 2) return {{292, 10201, OpensCampaign}, {336, 20201, LeaveTrainingArea, 297}};
    return {};
}

} // namespace quest
