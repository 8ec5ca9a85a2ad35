#pragma once

#include <cstdint>

// What groups cost and give.
namespace formulas {

constexpr int64_t FoundingGold = 5000, FoundingDiamonds = 100; // the one or the other

// The contribution that one item costs in the group's shop.
inline int32_t groupShopPrice(int32_t salePrice, int32_t discountPercent) {
    return int32_t(float(salePrice / 10) / ((100 + float(discountPercent)) / 100));
}

} // namespace formulas
