#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>

// The market trades in lots, at a price in diamonds for one lot.
namespace formulas {

constexpr int64_t Lot = 10000;

// The goods as the market numbers them.
enum Ware : int32_t {
    WareCrop = 1,
    WareSteel = 2,
    WareMetal = 4,
    WareOil = 8,
    WareGold = 16,
    OwnOffers = 63
};

// A seller may ask up to ten steps of 2 % more or less than the middle price.
constexpr int PriceSteps = 10;
constexpr double askingPrice(double middle, int step) { return middle * (1 + step * 0.02); }

// Prices travel in single precision, which must not tip a whole sum over.
constexpr double PriceError = 2e-7;

// No offer that a server may send comes to more than can be counted.
inline int64_t wholeDiamonds(double sum) { return int64_t(std::clamp(sum, -1e18, 1e18)); }

// There are only whole diamonds, and the market keeps the fraction.
inline int64_t buyerPays(int64_t lots, double price) {
    return wholeDiamonds(std::ceil(double(lots) * price * (1 - PriceError)));
}
inline int64_t sellerGets(int64_t lots, double price) {
    return wholeDiamonds(std::floor(double(lots) * price * (1 + PriceError)));
}

} // namespace formulas
