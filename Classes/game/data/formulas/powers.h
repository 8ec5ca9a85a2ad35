#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <vector>

class QV7GameDataSys;

namespace formulas {

// All of a player that his power is measured by.
struct Holdings {
    struct City {
        std::vector<int32_t> buildings, techs;
        std::map<int32_t, int32_t> armies;
        float goods = 0; // crop, steel, oil and metal in store
        int32_t mayorRear = 0;
    };
    struct Officer {
        int32_t level = 0, star = 0, skill = 0;
        bool secondSkill = false;
        std::vector<int32_t> items{};
    };
    struct Land {
        int32_t type = 0, level = 0;
    };

    std::vector<City> cities;
    std::vector<Officer> officers;
    std::vector<int32_t> techs;
    std::vector<Land> yieldingLands;
    int32_t cityCount = 0, landCount = 0;
    int32_t title = 0;
};

// Each is about 100 for a player who has everything.
enum Power { Buildings, Officers, Resources, Technology, Safety, Army, Reserves, Economy, PowerCount };
using Powers = std::array<float, PowerCount>;

Powers powersOf(const QV7GameDataSys& tables, const Holdings& held);
// Their sum, in which officers, safety and reserves count a fifth more.
float totalPower(const Powers& powers);

} // namespace formulas
