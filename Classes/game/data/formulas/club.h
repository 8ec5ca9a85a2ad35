#pragma once

#include <cstdint>

class QV7GameDataSys;

// The rules of the officers' club.
namespace formulas {

enum Drink : int32_t { Beer = 1, Wine };
constexpr int BeerPrice = 100, WinePrice = 1000; // diamonds
constexpr int FreeBeers = 2, BeerBreak = 600;    // so many a day, so many seconds apart

// Seconds until the next one, for somebody who had so many today, the last of them so many seconds ago.
constexpr int64_t freeBeerWait(int64_t drunk, int64_t since, int64_t leftOfDay) {
    return drunk >= FreeBeers ? leftOfDay : since < BeerBreak ? BeerBreak - since : 0;
}

// Whether officers of so many stars come to a club of this level.
bool clubAttracts(int level, int star);

// The guest of the day takes diamonds in the place of friendship that is lacking.
constexpr int GuestClubLevel = 5;
struct GuestPrice {
    int32_t friendship = 0, diamonds = 0;
};
GuestPrice guestPrice(const QV7GameDataSys& tables, int32_t star, int32_t skill, int32_t friendship);

} // namespace formulas
