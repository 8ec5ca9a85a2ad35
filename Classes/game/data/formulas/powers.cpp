/*
 * Measures a player's holdings on eight scales and adds these up with weights. powersOf binds the
 * tables and the holdings into Scales, whose methods only read them and return one figure each.
 * Army builds on technology and officers, and reserves on officers, so a change to those moves
 * several figures and the total more than once. A building's id is read as its series times 100
 * plus its level, and where a record is looked up, an id without one adds nothing.
 */
#include "game/data/formulas/powers.h"

#include "game/data/QV7GameDataSys.h"
#include "game/data/UserCity.h"
#include "game/data/kinds.h"

#include <algorithm>
#include <cmath>

namespace formulas {
namespace {

using City = Holdings::City;

// One that makes goods.
bool isWorks(int32_t building) {
    // This holds only while the series from Farm to AluminiumWorks are numbered with no other kind
    // between them.
    return building / 100 >= series::Farm && building / 100 <= series::AluminiumWorks;
}

template<class Fits> float levels(const City& city, Fits fits) {
    int32_t sum = 0;
    for (int32_t building : city.buildings)
        if (fits(building)) sum += building % 100;
    return float(sum);
}
float levels(const City& city, series::Series series) {
    return levels(city, [&](int32_t building) { return building / 100 == series; });
}

struct Scales {
    const QV7GameDataSys& tables;
    const Holdings& held;

    const GameInfluence* effectsOf(int32_t id) const {
        const GameBuilding* building = tables.GetGameBuildingByID(id);
        return building ? tables.GetGameInfluenceByID(building->iid) : nullptr;
    }

    float levelsOfAll(series::Series series) const {
        float sum = 0;
        for (const City& city : held.cities) sum += levels(city, series);
        return sum;
    }

    // What the buildings make in an hour of all four goods, raised by the mayor building by building.
    float production(const City& city) const {
        // The mayor's third is a whole number, so 100 gives 133 percent. Each building is then
        // rounded down by itself: two that make 15 each give 19 + 19 = 38, not 39.
        const int32_t percent = city.mayorRear / 3 + 100;
        int64_t sum = 0;
        for (int32_t building : city.buildings)
            if (const GameInfluence* made = effectsOf(building))
                sum += int64_t(made->cropi + made->oili + made->steeli + made->metali) * percent / 100;
        return float(sum);
    }

    // Units of the player's cities, each counted as what one of it weighs.
    float unitsOfAll(bool defence, int32_t GameArmy::*weight) const {
        int64_t sum = 0;
        for (const City& city : held.cities)
            for (auto [id, count] : city.armies) {
                const GameArmy* army = tables.GetGameArmyByID(id);
                // Comparing with the flag picks either the defence units or all the others. The
                // product is widened first, so a large army can't overflow 32 bits.
                if (army && (army->atype == unit::Defence) == defence) sum += int64_t(army->*weight) * count;
            }
        return float(sum);
    }

    float buildings() const {
        constexpr int32_t Salvage = 213;
        float value = 0;
        for (const City& city : held.cities) {
            const auto salvages = std::ranges::count_if(city.techs, [&](int32_t id) {
                const GameBuilding* tech = tables.GetGameBuildingByID(id);
                return tech && tech->series == Salvage;
            });
            // The cap holds for each city, not for the sum: 150 levels give 150 * 4 / 10 / 15 = 4
            // points, and 188 levels reach the 5.
            value += std::min(levels(city, series::Dwelling) * 4 / 10 / 15, 5.0F);
            value += levels(city, isWorks) * 3 / 10 * 0.25F;
            value += levels(city, series::Government) * 2 / 10;
            value += float(salvages) / 5;
        }
        return value;
    }

    float officers() const {
        static constexpr float stars[] = {0, 1.0F, 1.5F, 2.5F, 3.5F, 3.5F};
        float value = 0;
        for (const Holdings::Officer& officer : held.officers) {
            value = float(value + officer.level * 2.5 / 12.0);
            // The check keeps the index inside the array; an officer with any other number of
            // stars gets nothing for them.
            if (officer.star >= 1 && officer.star <= 5) value += stars[officer.star];
            const OfficerSkill* skill = tables.GetOfficerSkillByID(officer.skill);
            // A second skill counts as 50000 points whatever it is, which makes 2.5 here.
            value += ((skill ? float(skill->ptbuy) : 0) + (officer.secondSkill ? 50000 : 0)) / 20000;
            int32_t itemStars = 0;
            for (int32_t id : officer.items)
                if (const GameItem* item = tables.GetGameItemByID(id)) itemStars += item->istar;
            value += float(itemStars) / 15;
        }
        return value;
    }

    float resources() const {
        float value = 0;
        for (const City& city : held.cities) value += production(city) * 10 / 200000;
        return std::max(value, 0.0F);
    }

    float technology() const {
        constexpr float All = 91;
        const float known = float(held.techs.size());
        // Technologies count by their square: all 91 give 60 points and half of them only 15. Ten
        // levels of laboratories add 4.
        return known * 60 * known / All / All + levelsOfAll(series::Laboratory) * 40 / 10 / 10;
    }

    float safety() const {
        return unitsOfAll(true, &GameArmy::ahdef) * 30 / 1000000 + levelsOfAll(series::Wall) * 70 / 100;
    }

    float army() const {
        // Only the share of the troops is capped, at 40, which takes 1000000 people; the other two
        // shares are open.
        return technology() * 30 / 100 +
               std::min(unitsOfAll(false, &GameArmy::bcpopu) * 40 / 1000000, 40.0F) + officers() * 30 / 100;
    }

    float reserves() const {
        const GameDesignation* title = tables.GetGameDesignationByID(held.title);
        // The title counts by the square of dlv, and 8 gives 25 * 64 / 64 = 25.
        float value = title ? float(25 * title->dlv * title->dlv / 64) : 0;

        // These are the series 207 to 211 and 218. The count is squared below, so 33 of them give
        // 20 points.
        const float military = float(std::ranges::count_if(held.techs, [](int32_t id) {
            return (id >= 20700 && id <= 21199) || (id >= 21800 && id <= 21899);
        }));
        value += military * 20 * military / 33 / 33;

        const float factories = levelsOfAll(series::ArmsFactory);
        value += factories < 300 ? factories * 25 / 300 : 25;

        float goods = 0;
        for (const City& city : held.cities) goods += city.goods;
        // The stores of all cities are measured together: with two cities, 17200000 in goods is
        // half of enough and gives 5 points.
        const float enough = float(held.cityCount) * 17200000;
        value += goods < enough ? goods * 10 / enough : 10;
        return value + officers() * 20 / 100;
    }

    float economy() const {
        // Each city adds 9 percent and each land 1, so 3 cities and 20 lands make 27 + 100 + 20 =
        // 147.
        const int64_t landPercent = 9 * int64_t(held.cityCount) + 100 + held.landCount;
        float value = 0;
        for (const City& city : held.cities) {
            float growth = 0;
            int32_t people = 0;
            for (int32_t building : city.buildings) {
                const GameInfluence* effects = effectsOf(building);
                if (!effects) continue;
                growth += float(landPercent * effects->pratea / 100);
                if (building / 100 == series::Government || isWorks(building)) people += effects->mpeople;
            }
            // Growth is capped at 5 points and production at 2 for each city, while people count
            // without a cap, one point for 44800.
            value += std::min(growth * 5 / 1500, 5.0F);
            value += std::min(production(city) * 2 / 200000, 2.0F);
            value += float(people) / 44800;
        }

        float yield = 0;
        // Only goaddi grows with the level, by 1.3 each time, so level 2 multiplies it by 1.69.
        // The cap of 20 is for all lands together.
        for (const Holdings::Land& land : held.yieldingLands)
            if (const GameGridInfo* ground = tables.GetGameGridInfoByType(land.type))
                yield = float(yield + float(ground->gobase) + ground->goaddi * std::pow(1.3, land.level));
        return value + std::min(yield * 20 / 7500000, 20.0F);
    }
};

} // namespace

Powers powersOf(const QV7GameDataSys& tables, const Holdings& held) {
    const Scales scales{tables, held};
    // The order must follow the enum Power, since totalPower and other readers find a figure by
    // its index alone.
    return {scales.buildings(), scales.officers(), scales.resources(), scales.technology(),
            scales.safety(),    scales.army(),     scales.reserves(),  scales.economy()};
}

float totalPower(const Powers& powers) {
    float total = 0;
    for (int power = 0; power < PowerCount; ++power) {
        const bool weighty = power == Officers || power == Safety || power == Reserves;
        // The weights are doubles, so each step is reckoned in double precision and rounded back
        // to float; eight figures of 100 make about 860.
        total = float(total + powers[power] * (weighty ? 1.2 : 1.0));
    }
    return total;
}

} // namespace formulas
