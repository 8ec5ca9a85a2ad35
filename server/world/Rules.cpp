#include "server/world/Rules.h"

#include <algorithm>
#include <cmath>

namespace server {
namespace {

constexpr int HourMs = 3600'000;

enum Series { Government = 101, Headquarters = 103 };

} // namespace

const GameInfluence& Rules::effects(int32_t iid) const {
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

int Rules::ofTechs(const Player& player, Effect effect) const {
    int sum = 0;
    for (int32_t tech : player.techs)
        if (const GameBuilding* record = tables.GetGameBuildingByID(tech))
            sum += effects(record->iid).*effect;
    return sum;
}

int Rules::ofPolicies(const Player& player, Effect effect) const {
    int sum = 0;
    for (const Timer& timer : player.ptlist)
        if (timer.ttype == Timer::Policy && timer.tpara1 == Timer::PolicyInEffect)
            if (const GamePolicy* policy = tables.GetGamePolicyByID(timer.tpara3))
                sum += effects(policy->iid).*effect;
    return sum;
}

int Rules::ofTitle(const Player& player, Effect effect) const {
    const GameDesignation* title = tables.GetGameDesignationByID(player.design);
    return title ? effects(title->diid).*effect : 0;
}

bool Rules::policyInEffect(const Player& player, int32_t policy) const {
    return std::ranges::any_of(player.ptlist, [&](const Timer& timer) {
        return timer.ttype == Timer::Policy && timer.tpara1 == Timer::PolicyInEffect &&
               timer.tpara3 == policy;
    });
}

int Rules::ofMayor(const Player& player, const City& city, Effect effect) const {
    for (const Officer& officer : player.officers)
        if (officer.offiid == city.mayorid)
            if (const OfficerSkill* skill = tables.GetOfficerSkillByID(officer.skid);
                skill && skill->atype == 3)
                return effects(skill->iid).*effect;
    return 0;
}

double Rules::bestOfficer(const Player& player, const City& city, Skill skill) const {
    int best = 0;
    for (const Officer& officer : player.officers) {
        if (officer.offiid != city.mayorid && officer.offiid != city.mofficer &&
            officer.offiid != city.wofficer && officer.offiid != city.rofficer)
            continue;
        const int value = skill == Skill::Rear       ? officer.rear + officer.arear
                          : skill == Skill::Military ? officer.milit + officer.amilit
                                                     : officer.wisdom + officer.awisdom;
        best = std::max(best, value);
    }
    return best;
}

Goods Rules::price(const GameBuilding& building) {
    return {double(building.bccrop), double(building.bcsteel), double(building.bcoil),
            double(building.bcmetal), double(building.bcgold)};
}

Goods Rules::price(const GameArmy& unit) {
    return {double(unit.bccrop), double(unit.bcsteel), double(unit.bcoil), double(unit.bcmetal), 0};
}

bool Rules::meets(const Player& player, const City& city, const IdList& needs) const {
    return std::ranges::all_of(needs, [&](int32_t need) {
        const bool building = need < 20000;
        return building ? city.level(need / 100) >= need % 100 : player.techs.contains(need);
    });
}

int64_t Rules::scaled(double seconds) const { return std::llround(seconds * 1000 / speed); }

int64_t Rules::buildTime(const Player& player, const City& city, const GameBuilding& building) const {
    const Effect faster = &GameInfluence::ibsa;
    return duration(building.bftime, 100 + ofTechs(player, faster) + bestOfficer(player, city, Skill::Rear) +
                                         ofMayor(player, city, faster) + ofPolicies(player, faster));
}

int64_t Rules::researchTime(const Player& player, const City& city, const GameBuilding& tech) const {
    const Effect faster = &GameInfluence::irsa;
    return duration(tech.bftime, 100 + ofTechs(player, faster) + bestOfficer(player, city, Skill::Wisdom) +
                                     ofMayor(player, city, faster) + ofPolicies(player, faster));
}

int64_t Rules::trainTime(const Player& player, const City& city, const GameArmy& unit, int32_t count) const {
    const Effect faster = &GameInfluence::itsa;
    return duration(double(unit.ttime) * count,
                    100 + ofTechs(player, faster) + bestOfficer(player, city, Skill::Military) +
                        ofMayor(player, city, faster) + ofPolicies(player, faster));
}

int64_t Rules::haste(int64_t milliseconds, bool training) {
    const int64_t seconds = milliseconds / 1000 - (training ? 0 : 300);
    return seconds > 0 ? (seconds + 179) / 180 : 0;
}

double Rules::employed(const City& city) const {
    double people = 0;
    for (const Building& building : city.blist)
        if (const GameBuilding* record = tables.GetGameBuildingByID(building.bid)) people += record->bhpopu;
    return people;
}

Rules::Economy Rules::economy(const Player& player, const City& city) const {
    constexpr int Base = 500, Storage = 10000;
    const double officer = bestOfficer(player, city, Skill::Rear) / 3;
    auto made = [&](Effect yield, Effect percent) {
        const double rate = 100 + officer + ofTechs(player, percent) + ofMayor(player, city, percent) +
                            ofPolicies(player, percent);
        return (Base + ofBuildings(city, yield)) * rate / 100;
    };
    auto stored = [&](Effect effect) { return double(Storage + ofBuildings(city, effect)); };
    using I = GameInfluence;

    Economy result;
    const double goldRate =
        100 + officer + ofMayor(player, city, &I::goldir) + ofPolicies(player, &I::goldir);
    const double taxed = (city.pnum + employed(city)) * city.tax / 100;
    result.hourly = {made(&I::cropi, &I::cropir), made(&I::steeli, &I::steelir), made(&I::oili, &I::oilir),
                     made(&I::metali, &I::metalir), taxed * goldRate / 100};
    result.storage = {stored(&I::mcrop), stored(&I::msteel), stored(&I::moil), stored(&I::mmetal),
                      stored(&I::mgout)};
    result.people = (100 + ofBuildings(city, &I::mpeople)) * city.psupport / 100.0;
    result.growth = ofBuildings(city, &I::pratea) * 0.1 * (100 + ofPolicies(player, &I::pratea)) / 100;
    return result;
}

// Sun, rain or snow; each lasts three hours.
static int32_t weatherAt(int32_t cell, int64_t now) {
    static constexpr int32_t skies[] = {1, 1, 3, 1, 1, 4, 1};
    return skies[(now / int64_t(3 * HourMs) * 5 + cell) % int64_t(std::size(skies))];
}

void Rules::produce(const Player& player, City& city, int64_t now) const {
    const double hours = double(now - city.counted) / HourMs * speed;
    city.counted = now;
    if (hours <= 0) return;
    city.weather = weatherAt(city.cell, now);
    const Economy economy = this->economy(player, city);
    // Full stores take in nothing more, but lose nothing either.
    auto fill = [&](double Goods::*kind) {
        double& held = city.stock.*kind;
        held = std::max(held, std::min(held + economy.hourly.*kind * hours, economy.storage.*kind));
    };
    for (auto kind : {&Goods::crop, &Goods::steel, &Goods::oil, &Goods::metal, &Goods::gold}) fill(kind);

    const double room = economy.people - employed(city);
    if (city.pnum < room)
        city.pnum = std::min(room, city.pnum + economy.growth * hours);
    else
        city.pnum = std::max(std::max(room, 0.0), city.pnum - economy.people / 500 * hours);
}

int Rules::buildsAtOnce(const Player& player) const { return 2 + policyInEffect(player, 7); }

int Rules::troopsOut(const City& city) const {
    const Building* headquarters = city.best(Headquarters);
    const GameBuilding* record = headquarters ? tables.GetGameBuildingByID(headquarters->bid) : nullptr;
    return record ? effects(record->iid).mtroops : 0;
}

int Rules::armySize(const Player& player, const City& city, std::span<const Officer* const> officers) const {
    double limit = ofTitle(player, &GameInfluence::moffunit);
    if (const Building* headquarters = city.best(Headquarters))
        if (const GameBuilding* record = tables.GetGameBuildingByID(headquarters->bid))
            limit += effects(record->iid).moffunit;
    if (officers.size() > 0 && officers[0]) limit += (officers[0]->milit + officers[0]->amilit) * 100;
    if (officers.size() > 1 && officers[1]) limit += (officers[1]->wisdom + officers[1]->awisdom) * 100;
    const Effect more = &GameInfluence::moffunita;
    return int(limit * (100 + ofTechs(player, more) + ofPolicies(player, more)) / 100);
}

int Rules::landLimit(const Player& player, const std::map<int64_t, City>& cities) const {
    int limit = ofTitle(player, &GameInfluence::mwres);
    for (const auto& [id, city] : cities)
        if (city.owner == player.id) limit += 9 + ofBuildings(city, &GameInfluence::mwres);
    return limit;
}

double Rules::capacity(const Player& player, const Counts& army) const {
    double load = 0;
    for (const auto& [unit, count] : army)
        if (const GameArmy* record = tables.GetGameArmyByID(unit)) load += double(record->acap) * count;
    const Effect more = &GameInfluence::ica;
    return load * (100 + ofTechs(player, more) + ofPolicies(player, more)) / 100;
}

int Rules::population(const Counts& army) const {
    int people = 0;
    for (const auto& [unit, count] : army)
        if (const GameArmy* record = tables.GetGameArmyByID(unit)) people += record->bcpopu * count;
    return people;
}

int Rules::hits(int32_t unit, int32_t other) const {
    const GameArmyBuff* buff = tables.GetGameArmyBuffByID(unit / 100);
    if (!buff) return 100;
    auto found = buff->buff.find(other / 100);
    return found == buff->buff.end() ? 100 : found->second;
}

} // namespace server
