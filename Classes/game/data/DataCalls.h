#pragma once

#include "game/data/cells.h"
#include "game/data/messages.h"

#include <cstdint>
#include <functional>
#include <list>
#include <string>

// What the static world map knows of a cell.
struct GridGround {
    int32_t level = 0;
    int32_t areaId = 0;
    bool flag = false;
    int32_t type = 0; // terrain class
};

// The calls that data and rules make to the floors above. The shell fills them in at start; until then, and
// in tests, each does nothing.
struct DataCalls {
    // Shows a numbered message box, spoken by the adviser.
    std::function<void(int32_t id, int32_t kind)> showMessage = [](int32_t, int32_t) {};
    // The question whether to give up what stands on a cell, which its yes button does.
    std::function<void(int32_t id, int32_t cell)> askToGiveUp = [](int32_t, int32_t) {};
    // What the yes button of the hire box needs. ability: 0 rear, 1 military, 2 wisdom.
    std::function<void(int64_t officerId, int32_t ability)> rememberHire = [](int64_t, int32_t) {};
    // Keeps the drink for the message box and orders it.
    std::function<void(int64_t cityId, int32_t drinkKind, int32_t cost)> drink = [](int64_t, int32_t,
                                                                                    int32_t) {};
    std::function<void(const char* file)> playSound = [](const char*) {};
    std::function<void(int32_t kind)> hideMask = [](int32_t) {};

    // A cell (x + y * 600) of the static world map.
    std::function<GridGround(int32_t cell)> mapCell = [](int32_t) { return GridGround(); };
    // Cells in a row of the map as loaded.
    std::function<int32_t()> mapWidth = [] { return MapWidth; };

    // Seconds that the local clock is ahead of the server's; 5 until the first heartbeat.
    std::function<int64_t()> timeOffset = [] { return int64_t(5); };
    std::function<void(const std::list<int32_t>& ids)> sendHelpInfo = [](const std::list<int32_t>&) {};
    std::function<void(int64_t seconds)> setLogoutTime = [](int64_t) {};
    std::function<void()> refreshPlayerInfo = [] {};
};

extern DataCalls dataCalls;
