#pragma once

#include <cstdint>
#include <optional>

// What a land that is being mined has brought since it was last collected.
struct Mine {
    int64_t waiting = 0, robbed = 0;

    // Nothing while the land lies idle. Every mine counts as the capital's.
    static std::optional<Mine> on(int cell, int64_t cityId);
};
