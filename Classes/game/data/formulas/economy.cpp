/*
 * Turns a city's household into hourly income, store room, taxes and population change.
 * `economyOf` collects the effects of buildings, technologies, policies, famous cities and the
 * mayor through `Books`, then derives the figures in order, as growth needs the wanted population
 * and gold needs the taxes. The resulting `CityEconomy` is a snapshot of rates, which
 * `Store::after` and `freeAfter` project over a number of hours without changing it.
 */
#include "game/data/formulas/economy.h"

#include "game/data/formulas/effects.h"
#include "game/data/kinds.h"

#include <algorithm>

namespace formulas {
namespace {

// Holds references only, so it must not outlive the tables and the household it was made from.
struct Books {
    const QV7GameDataSys& tables;
    const Household& city;

    int64_t ofBuildings(Effect of) const { return formulas::ofBuildings(tables, city.buildings, of); }
    int32_t ofRule(Effect of) const {
        return ofPolicies(tables, city.policies, of) + ofFamousCities(tables, city.famousCities, of);
    }

    // A factor around 1, in which percentages are added up before they multiply: rear 30 and a
    // mayor's 10 give (100 + 10 + 10) / 100 = 1.2.
    double share(Effect rate) const {
        const int32_t ofMayor = effectOf(tables, tables.GetOfficerSkillByID(city.mayorSkill), rate);
        return (100 + city.rear / 3.0 + ofMayor + double(ofRule(rate))) / 100;
    }

    CityEconomy::Store goods(Effect made, Effect rate, Effect stored) const {
        constexpr int64_t Base = 500;
        // Technologies raise goods only; taxes use the plain share.
        const double share =
            this->share(rate) + double(formulas::ofBuildings(tables, city.techs, rate)) / 100;
        return {double(Base + ofBuildings(made)) * share, room(stored)};
    }
    double room(Effect stored) const { return double(10000 + ofBuildings(stored)); }

    // Every cell that the commander holds adds a percent.
    double births() const {
        const Effect born = &GameInfluence::pratea;
        const int64_t sum =
            ofBuildings(born) + effectOf(tables, bestGroupTech(tables, city.groupTechs, help::Growth), born);
        // The sum counts in tenths: 200 with 10 cells and no rules gives 20 * 1.1 = 22 people an
        // hour.
        return double(sum) / 10 * (100 + city.cells) / 100 * double(100 + ofRule(born)) / 100;
    }
};

} // namespace

int64_t employedIn(const QV7GameDataSys& tables, const std::vector<int32_t>& buildings) {
    int64_t people = 0;
    for (int32_t id : buildings)
        if (const GameBuilding* building = tables.GetGameBuildingByID(id)) people += building->bhpopu;
    return people;
}

// A full store takes in nothing more but loses nothing either. Officers wait for what an empty chest owes.
double CityEconomy::Store::after(double hours, double held) const {
    // The upper bound is the larger of held and room, so 12000 in a store for 10000 stays 12000.
    // The lower bound stops a negative hourly rate at 0.
    return std::clamp(held + hourly * hours, 0.0, std::max(held, room));
}

double CityEconomy::freeAfter(double hours, double free) const {
    const double changed = free + growth * hours, enough = std::max(wanted - employed, 0.0);
    // Growth stops at the free people still wanted beside the employed. Decline stops there too,
    // but never lifts a number that is already lower: from 50 free with 30 wanted it ends at 30,
    // from 20 it stays 20.
    return growth > 0 ? std::min(changed, enough) : std::max(changed, std::min(free, enough));
}

CityEconomy economyOf(const QV7GameDataSys& tables, const Household& city) {
    constexpr int32_t GoldOfALevel = 20, Leaving = 500;
    using G = GameInfluence;
    const Books books{tables, city};

    CityEconomy economy;
    economy.crop = books.goods(&G::cropi, &G::cropir, &G::mcrop);
    economy.steel = books.goods(&G::steeli, &G::steelir, &G::msteel);
    economy.oil = books.goods(&G::oili, &G::oilir, &G::moil);
    economy.metal = books.goods(&G::metali, &G::metalir, &G::mmetal);

    economy.employed = double(employedIn(tables, city.buildings));
    economy.room = double(100 + books.ofBuildings(&G::mpeople));
    economy.wanted = economy.room * city.support / 100;
    const double people = city.free + economy.employed;
    // Exactly the wanted number means no change. Leaving depends on room, not on the surplus: room
    // for 1000 loses 2 an hour.
    economy.growth = people < economy.wanted   ? books.births()
                     : people > economy.wanted ? -economy.room / Leaving
                                               : 0;

    economy.taxes = people * city.tax / 100 * books.share(&G::goldir);
    economy.salaries = GoldOfALevel * city.levels;
    // Negative when salaries exceed taxes, and the chest then drains.
    economy.gold = {economy.taxes - economy.salaries, books.room(&G::mgout)};
    return economy;
}

} // namespace formulas
