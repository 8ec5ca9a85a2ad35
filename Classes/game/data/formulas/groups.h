#pragma once

#include <cstdint>

// What a group can do about another, by the numbers in requests and notices.
namespace diplomacy {

enum Step {
    War = 1,
    AskPeace,
    MakePeace,
    RefusePeace,
    EndAlliance,
    AskAlliance,
    MakeAlliance,
    RefuseAlliance
};

} // namespace diplomacy

// What groups cost and give.
namespace formulas {

constexpr int64_t FoundingGold = 5000, FoundingDiamonds = 100; // the one or the other

// The contribution that one item costs in the group's shop.
inline int32_t groupShopPrice(int32_t salePrice, int32_t discountPercent) {
    return int32_t(float(salePrice / 10) / ((100 + float(discountPercent)) / 100));
}

} // namespace formulas
