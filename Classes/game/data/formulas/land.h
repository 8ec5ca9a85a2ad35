#pragma once

#include <array>
#include <cstdint>
#include <utility>
#include <vector>

class QV7GameDataSys;
struct GameBuilding;
struct GameGridInfo;

// What land yields, and what it costs to settle on it.
namespace formulas {

double hourlyYield(const GameGridInfo& ground, int32_t level);
// What has piled up at a mine in so many seconds; after five days it is full.
int64_t mined(const GameGridInfo& ground, int32_t level, int64_t seconds);

// The table of cities has one for each side and kind of site. 0 where none can stand.
int32_t cityTemplate(int32_t ground, int32_t faction);
int32_t baseTemplate(int32_t faction);
int32_t ofSide(int32_t cityTemplate, int32_t faction); // the same as this side builds it

using SitePrice = std::array<int64_t, 4>; // crop, steel, oil, metal
constexpr SitePrice CityPrice{10000, 10000, 10000, 10000};
SitePrice basePrice(const GameBuilding& capitalsGovernment);

// Cells that a commander may hold, those of his cities and bases among them. Each city is the ids of its
// buildings.
int32_t landLimit(const QV7GameDataSys& tables, int32_t title,
                  const std::vector<std::vector<int32_t>>& cities);

// Cities that a title allows, and as many bases.
int32_t cityLimit(const QV7GameDataSys& tables, int32_t title);

constexpr std::pair<int32_t, int32_t> DesertedCityFinds[] = {
    {300559, 5}, {300520, 1}, {300477, 1}}; // item, count

constexpr int32_t CapitalChangePrice = 500; // diamonds
constexpr int32_t RelocationOrder = 300128; // item
constexpr int32_t TransferOrder = 300206;   // from the training area to Europe
constexpr int64_t FamousCityTruce = 86400;  // seconds after it was taken

} // namespace formulas
