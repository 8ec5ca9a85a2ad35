/*
 * Works out a march's speed, time, oil and crop from a force, its backing and a way. The way comes
 * from flight, as a straight line, or from overland, summed cell by cell; marchSpeed feeds
 * marchSeconds and the seconds feed marchCrop, while oil needs the way but no speed. eachUnit
 * leads through the force and passes over unknown ids and counts that aren't positive. The type
 * and order of each step decide the rounding.
 */
#include "game/data/formulas/march.h"

#include "game/data/cells.h"
#include "game/data/formulas/effects.h"
#include "game/data/kinds.h"

#include <algorithm>
#include <cmath>

namespace formulas {
namespace {

using Tables = QV7GameDataSys;

constexpr int32_t AeroEngines = 215;
constexpr float PerCell = 1000;

int32_t ofOfficers(const Tables& tables, const Backing& backing, int32_t unit, Effect effect) {
    int32_t sum = 0;
    for (const Backing::Officer& officer : backing.officers)
        sum += ofSkill(tables, officer.skill, skill::ForMarch, unit, effect);
    return sum;
}

void eachUnit(const Tables& tables, const Force& force, auto visit) {
    for (const auto& [id, count] : force)
        if (const GameArmy* unit = tables.GetGameArmyByID(id); unit && count > 0)
            visit(*unit, int64_t(count));
}

// Adds a need that a saving of so many percent makes go further.
int64_t plusSaved(int64_t sum, int64_t need, int32_t saving) {
    // A saving of 25 turns a need of 100 into 100 / 1.25 = 80, not 75. The sum is cut to a whole
    // number at every unit, so dividing once at the end could give another total.
    return int64_t(float(sum) + float(need) / (float(100 + saving) / 100));
}

} // namespace

Backing forGarrison(const Tables& tables, Backing backing) {
    const OfficerSkill* skill = tables.GetOfficerSkillByID(backing.mayorSkill);
    if (!skill || skill->atype != skill::ForMarch) backing.groupFuelTech = 0;
    // The mayor's skill takes the first place with an ability of 0 and the other two stay empty,
    // so officers add nothing to armyLimit.
    backing.officers = {{{.skill = backing.mayorSkill}}};
    backing.policies.clear();
    backing.depots.clear();
    return backing;
}

Way flight(int from, int to) {
    // The remainder is a cell's column and the quotient its row: 3 columns and 4 rows away is 5 *
    // 1000 = 5000 long.
    const auto length =
        float(std::hypot(to % MapWidth - from % MapWidth, to / MapWidth - from / MapWidth) * PerCell);
    return {length, length};
}

std::vector<int> cellsEntered(const Route& route) {
    std::vector<int> cells;
    for (size_t i = 1; i < route.size(); ++i) {
        int at = route[i - 1];
        const int across = route[i] % MapWidth - at % MapWidth, along = route[i] / MapWidth - at / MapWidth;
        // A leg must keep to one row or column, since a difference in columns hides one in rows.
        // From column 5 to 8 it enters 6, 7 and 8, so the start is left out and the end counts.
        const int steps = across ? across : along, step = (across ? 1 : MapWidth) * (steps < 0 ? -1 : 1);
        for (int left = std::abs(steps); left > 0; --left) cells.push_back(at += step);
    }
    return cells;
}

Way overland(const Tables& tables, const Route& route, const std::function<int32_t(int)>& groundOf) {
    Way way;
    for (int cell : cellsEntered(route)) {
        const GameGridInfo* ground = tables.GetGameGridInfoByType(groundOf(cell));
        way.distance += ground->gspwt * PerCell;
        way.oilDistance += ground->goilwt * PerCell;
    }
    return way;
}

bool flies(const Tables& tables, const Force& force) {
    int aloft = 0, grounded = 0;
    eachUnit(tables, force,
             [&](const GameArmy& unit, int64_t) { ++(unit.atype == unit::Air ? aloft : grounded); });
    return aloft && !grounded;
}

int64_t people(const Tables& tables, const Force& force) {
    int64_t sum = 0;
    eachUnit(tables, force, [&](const GameArmy& unit, int64_t count) { sum += unit.bcpopu * count; });
    return sum;
}

int32_t armyLimit(const Tables& tables, const Backing& backing) {
    const GameDesignation* title = tables.GetGameDesignationByID(backing.title);
    const GameInfluence* ofTitle = title ? tables.GetGameInfluenceByID(title->diid) : nullptr;
    // The third officer doesn't count here. With 1000 for the headquarters, 500 for the title,
    // abilities of 80 and 70 and 10 percent more, the limit is (1000 + 500 + 15000) * 1.1 = 18150.
    const int32_t limit = ofBuildings(tables, {backing.headquarters}, &GameInfluence::moffunit) +
                          (ofTitle ? ofTitle->moffunit : 0) +
                          (backing.officers[0].ability + backing.officers[1].ability) * 100;
    const Effect more = &GameInfluence::moffunita;
    const int32_t percent =
        100 + ofBuildings(tables, backing.technologies, more) + ofPolicies(tables, backing.policies, more);
    return int32_t(float(limit) * float(percent) / 100);
}

float marchSpeed(const Tables& tables, const Backing& backing, const Force& force) {
    const GameArmy* slowest = nullptr;
    eachUnit(tables, force, [&](const GameArmy& unit, int64_t) {
        // On a tie the unit visited last, the one with the higher id, wins, and its aid decides
        // what the officers add below.
        if (!slowest || unit.aspeed <= slowest->aspeed) slowest = &unit;
    });
    if (!slowest) return 0;

    std::vector<int32_t> technologies = backing.technologies;
    // One grounded kind of unit is enough to lose these technologies for the whole force.
    if (!flies(tables, force))
        std::erase_if(technologies, [](int32_t id) { return id / 100 == AeroEngines; });
    // Bonuses are added before they are applied: 20 from technologies and 100 for a newcomer make
    // 220 percent, so a slowest speed of 50 becomes 110.
    const int32_t percent = 100 + ofBuildings(tables, technologies, &GameInfluence::isa) +
                            ofBuildings(tables, backing.depots, &GameInfluence::mspeed) +
                            ofOfficers(tables, backing, slowest->aid, &GameInfluence::mspeed) +
                            ofPolicies(tables, backing.policies, &GameInfluence::isa) +
                            (backing.amongNewcomers ? 100 : 0);
    return float(percent) * float(slowest->aspeed) / 100;
}

float marchSeconds(const Way& way, float speed) {
    // Time falls with the root of speed, so four times the speed halves it: 7000 at speed 100
    // takes 350000 / (10 * 35) = 1000 seconds. An empty force has speed 0 and must not divide by
    // it.
    return speed > 0 ? float(double(way.distance * 50) / (std::sqrt(double(speed)) * 35)) : 0;
}

int64_t marchOil(const Tables& tables, const Backing& backing, const Force& force, const Way& way) {
    const Effect saving = &GameInfluence::imoca;
    const int32_t forAll = ofPolicies(tables, backing.policies, saving) +
                           effectOf(tables, tables.GetGameGroupTechByID(backing.groupFuelTech), saving);
    int64_t rate = 0;
    eachUnit(tables, force, [&](const GameArmy& unit, int64_t count) {
        rate = plusSaved(rate, unit.amoc * count, forAll + ofOfficers(tables, backing, unit.aid, saving));
    });
    // Any fraction costs a whole unit: a rate of 100 over 5000 is 46.3 and becomes 47.
    return int64_t(std::ceil(float(rate) * way.oilDistance / 10800));
}

int64_t marchCrop(const Tables& tables, const Backing& backing, const Force& force, float seconds) {
    int64_t rate = 0;
    eachUnit(tables, force, [&](const GameArmy& unit, int64_t count) {
        rate =
            plusSaved(rate, unit.amcc * count,
                      ofSkill(tables, backing.mayorSkill, skill::ForCity, unit.aid, &GameInfluence::imcca));
    });
    return int64_t(std::ceil(float(rate) * seconds / 1800));
}

int64_t capacity(const Tables& tables, const Backing& backing, const Force& force) {
    int64_t load = 0;
    eachUnit(tables, force, [&](const GameArmy& unit, int64_t count) { load += unit.acap * count; });
    const Effect more = &GameInfluence::ica;
    // Multiplying before dividing keeps the percentage in whole numbers; 55 with 10 percent more
    // is 6050 / 100, cut to 60.
    return load *
           (100 + ofBuildings(tables, backing.technologies, more) +
            ofPolicies(tables, backing.policies, more)) /
           100;
}

MarchCosts marchCosts(const Tables& tables, const Backing& backing, const Force& force, const Way& way) {
    const float speed = marchSpeed(tables, backing, force), seconds = marchSeconds(way, speed);
    return {speed, seconds, marchOil(tables, backing, force, way),
            marchCrop(tables, backing, force, seconds)};
}

} // namespace formulas
