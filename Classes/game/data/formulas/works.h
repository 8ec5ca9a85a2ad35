#pragma once

#include "game/data/UserCity.h"
#include "game/data/formulas/household.h"

#include <optional>

class QV7GameDataSys;
struct GameArmy;
struct GameBuilding;

// What a city may build, research and train, what it costs there, and how long it takes.
namespace formulas {

constexpr bool isBuilding(int32_t id) { return id >= 10000 && id < 20000; } // or else a technology
// The first of them that the city lacks.
std::optional<int32_t> unmetNeed(const Household& city, const std::vector<int32_t>& needs);

// Times are those of the tables, divided by these percent.
int32_t buildingPace(const QV7GameDataSys& tables, const Household& city, const GameBuilding& building);
int32_t researchPace(const QV7GameDataSys& tables, const Household& city, const GameBuilding& technology);
int32_t trainingPace(const QV7GameDataSys& tables, const Household& city, const GameArmy& unit);

// With the group's help (help::Series) the other cities profit from what the capital has built already: by so
// many percent.
int32_t capitalsHelp(const QV7GameDataSys& tables, const Household& city, const GameBuilding& building,
                     int32_t series);
// What of a building's cost, in goods of one kind, remains with that help.
int32_t buildingPrice(const QV7GameDataSys& tables, const Household& city, const GameBuilding& building,
                      int32_t cost);

// Of most kinds a city has one. Dwellings and arms factories may take every place that is left, but for those
// of the government and the wall, which were there before.
constexpr bool isFixed(int32_t series) { return series == series::Government || series == series::Wall; }
constexpr bool manyAllowed(int32_t series) {
    return series == series::Dwelling || series == series::ArmsFactory;
}
constexpr int32_t MostBuildings = 32;
constexpr int32_t mostOf(int32_t series) { return manyAllowed(series) ? MostBuildings - 2 : 1; }
// How many of them are taken; new buildings count from their beginning.
int32_t countOf(const Household& city, int32_t series);
bool isFull(const Household& city);

int32_t worksAtOnce(const std::vector<int32_t>& policies); // on buildings of one city
int32_t troopsAtOnce(const QV7GameDataSys& tables, const Household& city);

} // namespace formulas
