#pragma once

#include "game/data/QV7UserDataBase.h"

#include <array>
#include <cstdint>

// What a shop has on its ten shelves until its next refresh.
class ShopState : public QV7UserDataBase {
public:
    using QV7UserDataBase::QV7UserDataBase;

    int64_t refreshTime = 0;           // "lut"
    int32_t refreshCount = 0;          // "uts"
    std::array<int32_t, 10> itemIds{}; // "ski" of "sl"
    std::array<int32_t, 10> counts{};  // "skn" of "sl"
    std::array<bool, 10> flags{};
};

class UserGoldShop : public ShopState {
public:
    UserGoldShop() : ShopState(18) {}
};

class UserGroupShop : public ShopState {
public:
    UserGroupShop() : ShopState(19) {}
};
