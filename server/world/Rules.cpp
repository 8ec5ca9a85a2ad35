/*
 * Works out prices, times, limits and yields for a player's city. Most questions take the same
 * path: household() gathers buildings, working technologies, policies, officers and lands into one
 * formulas::Household, and the formulas answer from that and the tables. Nearly everything here
 * only reads the records. The exception is produce() with its helpers, which carries a city
 * forward from city.counted to a given moment; what household() reports as support and free people
 * is therefore as old as city.counted.
 */
#include "server/world/Rules.h"

#include "game/data/UserCity.h"
#include "game/data/formulas/defenders.h"
#include "game/data/formulas/land.h"
#include "game/data/formulas/technology.h"
#include "game/data/formulas/works.h"
#include "game/data/kinds.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <ranges>

namespace server {
namespace {

constexpr int HourMs = 3600'000;

} // namespace

const GameInfluence& Rules::effects(int32_t iid) const {
    // Static, because a reference to it leaves the method; callers can add up its fields without
    // testing for a missing record.
    static const GameInfluence none;
    const GameInfluence* found = tables.GetGameInfluenceByID(iid);
    return found ? *found : none;
}

int Rules::ofBuildings(const City& city, Effect effect) const {
    int sum = 0;
    for (const Building& building : city.blist)
        if (const GameBuilding* record = tables.GetGameBuildingByID(building.bid))
            sum += effects(record->iid).*effect;
    return sum;
}

bool Rules::worksIn(const City& city, int32_t tech) const {
    // A city without a laboratory has no working technology, however many the player has finished.
    const Building* centre = city.best(series::Laboratory);
    return centre && formulas::worksWith(tables, tech, centre->bid);
}

std::vector<int32_t> Rules::techsIn(const Player& player, const City& city) const {
    std::vector<int32_t> techs;
    std::ranges::copy_if(player.techs, std::back_inserter(techs),
                         [&](int32_t tech) { return worksIn(city, tech); });
    return techs;
}

const GameGroupTech* Rules::groupTech(const Player& player, int32_t series) const {
    const auto group = world.groups.find(player.clubid);
    return group == world.groups.end() ? nullptr : groupTech(group->second, series);
}

const GameGroupTech* Rules::groupTech(const Group& group, int32_t series) const {
    return formulas::bestGroupTech(tables, group.techs, series);
}

int Rules::ofTitle(const Player& player, Effect effect) const {
    const GameDesignation* title = tables.GetGameDesignationByID(player.design);
    return title ? effects(title->diid).*effect : 0;
}

std::vector<int32_t> Rules::policies(const Player& player) {
    std::vector<int32_t> inEffect;
    // The end of a timer isn't looked at: a policy counts for as long as its timer stands in
    // ptlist.
    for (const Timer& timer : player.ptlist)
        if (const int32_t policy = timer.policy()) inEffect.push_back(policy);
    return inEffect;
}

Goods Rules::price(const GameBuilding& building) {
    return {double(building.bccrop), double(building.bcsteel), double(building.bcoil),
            double(building.bcmetal), double(building.bcgold)};
}

Goods Rules::price(const Player& player, const City& city, const GameBuilding& building) const {
    const formulas::Household house = household(player, city);
    const auto lowered = [&](int32_t cost) {
        return double(formulas::buildingPrice(tables, house, building, cost));
    };
    return {lowered(building.bccrop), lowered(building.bcsteel), lowered(building.bcoil),
            lowered(building.bcmetal), lowered(building.bcgold)};
}

Goods Rules::price(const GameArmy& unit) {
    return {double(unit.bccrop), double(unit.bcsteel), double(unit.bcoil), double(unit.bcmetal), 0};
}

// What stands on the wall takes room there instead.
int Rules::recruits(const GameArmy& unit) { return unit.atype == unit::Defence ? 0 : unit.bcpopu; }

bool Rules::isWeapon(int64_t unit) const {
    const GameArmy* record = tables.GetGameArmyByID(int32_t(unit));
    return record && record->atype == unit::Defence;
}

Counts Rules::freeWeapons(const Player& player, const City& city) const {
    Counts weapons;
    // The last two digits of a unit's number are its faction, so 302 would be for faction 2. Units
    // of which none are free get no entry, and without a wall the result is empty.
    for (const auto& [unit, record] : tables.All<GameArmy>())
        if (const Building* wall = city.best(series::Wall); wall && unit % 100 == player.faction)
            if (const int count =
                    formulas::freeWeapons(tables, wall->bid, record, meets(player, city, record.adep)))
                weapons[unit] = count;
    return weapons;
}

int Rules::wallSpaceLeft(const Player& player, const City& city) const {
    // Units that wait or are in training take their room already, so that the same space can't be
    // given away twice. One unit may appear in several pairs.
    std::vector<std::pair<int64_t, int64_t>> units(city.armies.begin(), city.armies.end());
    for (const Wait& wait : city.wlist) units.emplace_back(wait.tpara1, wait.tpara2);
    for (const Timer& timer : city.tlist)
        if (timer.ttype == TimerTrain) units.emplace_back(timer.tpara1, timer.tpara2);
    return formulas::wallSpaceLeft(tables, household(player, city), units);
}

bool Rules::meets(const Player& player, const City& city, const IdList& needs) const {
    return !formulas::unmetNeed(household(player, city), needs);
}

int64_t Rules::scaled(double seconds) const { return std::llround(seconds * 1000 / speed); }

int64_t Rules::buildTime(const Player& player, const City& city, const GameBuilding& building) const {
    // The pace is a percentage: 600 seconds at a pace of 150 are 400 seconds, and at speed 2
    // scaled() makes 200,000 real milliseconds of them.
    return duration(building.bftime, formulas::buildingPace(tables, household(player, city), building));
}

int64_t Rules::researchTime(const Player& player, const City& city, const GameBuilding& tech) const {
    return duration(tech.bftime, formulas::researchPace(tables, household(player, city), tech));
}

int64_t Rules::trainTime(const Player& player, const City& city, const GameArmy& unit, int32_t count) const {
    return duration(double(unit.ttime) * count,
                    formulas::trainingPace(tables, household(player, city), unit));
}

static std::vector<int32_t> ids(const std::vector<Building>& buildings) {
    const auto all = buildings | std::views::transform(&Building::bid);
    return {all.begin(), all.end()};
}

double Rules::employed(const City& city) const {
    return double(formulas::employedIn(tables, ids(city.blist)));
}

formulas::Household Rules::household(const Player& player, const City& city) const {
    formulas::Household house{
        .buildings = ids(city.blist), .techs = techsIn(player, city), .policies = policies(player)};
    // Only new buildings count as begun: a timer for 1201 is level 1 of series 12, one for 1205
    // raises what stands already.
    for (const Timer& timer : city.tlist)
        if (timer.ttype == TimerBuild && timer.tpara1 % 100 == 1)
            house.begun.push_back(int32_t(timer.tpara1));
    // A stronghold that nobody holds has group 0, as has a player without a group; the test of
    // clubid keeps the two from matching.
    for (const auto& [cell, state] : world.strongholds)
        if (player.clubid && state.group == player.clubid) house.famousCities.push_back(int32_t(cell));
    if (const auto group = world.groups.find(player.clubid); group != world.groups.end())
        house.groupTechs = {group->second.techs.begin(), group->second.techs.end()};
    // Stays empty when this city is itself the capital, or when there is none.
    if (const auto capital = world.cities.find(player.uccid);
        capital != world.cities.end() && city.cityid != player.uccid)
        house.capital = ids(capital->second.blist);
    for (const Officer& officer : player.officers) {
        if (officer.offiid == city.mayorid) house.mayorSkill = officer.usefulSkill();
        if (officer.cityid == city.cityid && officer.state < Officer::IdleInGroup) house.levels += officer.lv;
        // Only the four posts count from here on, and each ability is taken by itself: officers
        // with 40 military and 70 wisdom, and 60 and 50, give the city 60 and 70.
        if (!std::ranges::count(std::array{city.mayorid, city.mofficer, city.wofficer, city.rofficer},
                                officer.offiid))
            continue;
        house.military = std::max(house.military, officer.milit + officer.amilit);
        house.wisdom = std::max(house.wisdom, officer.wisdom + officer.awisdom);
        house.rear = std::max(house.rear, officer.rear + officer.arear);
    }
    house.cells = int32_t(std::ranges::count(world.lands | std::views::values, player.id, &Land::owner));
    house.tax = city.tax;
    house.support = city.psupport;
    house.free = city.pnum;
    return house;
}

formulas::CityEconomy Rules::economy(const Player& player, const City& city) const {
    return economyOf(tables, household(player, city));
}

// Sun, rain or snow; each lasts three hours.
static int32_t weatherAt(int32_t cell, int64_t now) {
    static constexpr int32_t skies[] = {1, 1, 3, 1, 1, 4, 1};
    // Depends on cell and real time alone, not on speed. In period 4, cell 10 has (4 * 5 + 10) % 7
    // = 2, so 3. As 5 and 7 share no factor, a cell goes through all seven entries before it
    // repeats, after 21 hours.
    return skies[(now / int64_t(3 * HourMs) * 5 + cell) % int64_t(std::size(skies))];
}

int64_t Rules::stepsSinceCounted(const City& city, int64_t now, double seconds) const {
    // Counts the step boundaries between the two moments, not the time elapsed, so frequent calls
    // lose no fractions. With steps of 600,000 ms, going from 1,199,000 to 1,201,000 gives 2 - 1 =
    // 1, and on to 1,799,000 gives 0. The lower bound of 1 prevents a division by zero at very
    // high speeds.
    const int64_t step = std::max<int64_t>(scaled(seconds), 1);
    return std::max<int64_t>(now / step - city.counted / step, 0);
}

// Every day the field hospital sends five in a hundred back to their units for each of its levels.
void Rules::nurse(City& city, int64_t now) const {
    const auto hospital = std::ranges::find(city.blist, int(series::Hospital), &Building::series);
    const int64_t percent = hospital == city.blist.end() ? 0 : std::min(5 * hospital->level(), 100);
    for (int64_t days = stepsSinceCounted(city, now, 86400); percent && days && !city.wounded.empty();
         --days) {
        for (auto& [unit, lying] : city.wounded) {
            // Rounded up, so that even a single wounded soldier recovers: at 15 percent, 10 lying
            // give (150 + 99) / 100 = 2. The cap of 100 percent above keeps this from exceeding
            // those who lie there.
            const auto well = int32_t((lying * percent + 99) / 100);
            lying -= well;
            city.armies[unit] += well;
        }
        std::erase_if(city.wounded, [](const auto& kind) { return kind.second <= 0; });
    }
}

// A point every ten minutes, towards what the tax leaves of a hundred.
void Rules::moveSupport(City& city, int64_t now) const {
    const int64_t steps = stepsSinceCounted(city, now, 600);
    // Moves either way and stops at the goal: with tax 20 and support 70 the gap is 10, so 5 steps
    // lead to 75 and 10 or more to 80.
    city.psupport += int32_t(std::clamp<int64_t>(100 - city.tax - city.psupport, -steps, steps));
}

static void yield(const formulas::CityEconomy& economy, double hours, City& city) {
    const auto fill = [&](double Goods::*kind, const formulas::CityEconomy::Store& store) {
        city.stock.*kind = store.after(hours, city.stock.*kind);
    };
    fill(&Goods::crop, economy.crop);
    fill(&Goods::steel, economy.steel);
    fill(&Goods::oil, economy.oil);
    fill(&Goods::metal, economy.metal);
    fill(&Goods::gold, economy.gold);
    city.pnum = economy.freeAfter(hours, city.pnum);
}

// The taxes grow with the people, and those with the support: so a long time is counted in short steps.
void Rules::produce(const Player& player, City& city, int64_t now) const {
    constexpr double StepsAnHour = 4, MostSteps = 200;
    const int64_t since = city.counted;
    const double hours = double(now - since) / HourMs * speed;
    // Has to run before city.counted moves, since it counts its days from there.
    nurse(city, now);
    if (hours <= 0) return void(city.counted = now);
    city.weather = weatherAt(city.cell, now);
    // Gathered once for the whole span; only support and free people are renewed in the loop.
    // Bring a city up to date before changing its buildings, tax or officers, or the change acts
    // on the time already past.
    formulas::Household house = household(player, city);
    // Steps are a quarter of an hour of game time up to 50 hours; beyond that there are 200 longer
    // ones, half an hour each for 100 hours. Rounding up gives at least one, so the divisions
    // below hold.
    const auto steps = int64_t(std::min(std::ceil(hours * StepsAnHour), MostSteps));
    for (int64_t step = 1; step <= steps; ++step) {
        // Reckoned from the start each time, so rounding doesn't add up and the last step ends
        // exactly at now.
        const int64_t until = since + (now - since) * step / steps;
        // Measures from city.counted to until, so it must come before the line that moves
        // city.counted.
        moveSupport(city, until);
        city.counted = until;
        house.support = city.psupport;
        house.free = city.pnum;
        yield(economyOf(tables, house), hours / double(steps), city);
    }
}

int Rules::troopsOut(const Player& player, const City& city) const {
    return formulas::troopsAtOnce(tables, household(player, city));
}

int Rules::landLimit(const Player& player, const std::map<int64_t, City>& cities) const {
    std::vector<std::vector<int32_t>> own;
    for (const auto& [id, city] : cities)
        if (city.owner == player.id) own.push_back(ids(city.blist));
    return formulas::landLimit(tables, player.design, own);
}

int Rules::population(const Counts& army) const {
    int people = 0;
    // Unlike recruits(), this counts weapons of the wall by their bcpopu too; units that the table
    // doesn't know add nothing.
    for (const auto& [unit, count] : army)
        if (const GameArmy* record = tables.GetGameArmyByID(unit)) people += record->bcpopu * count;
    return people;
}

} // namespace server
