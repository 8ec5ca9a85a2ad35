#pragma once

#include <cstdint>

// What items cost in the shops that take no diamonds.
namespace formulas {

// The contribution that one item costs in the group's shop.
inline int32_t groupShopPrice(int32_t salePrice, int32_t discountPercent) {
    return int32_t(float(salePrice / 10) / ((100 + float(discountPercent)) / 100));
}

// The gold for so many of an item at the quartermaster's.
constexpr int64_t depotPrice(int32_t salePrice, int32_t count) { return int64_t(10) * salePrice * count; }

} // namespace formulas
