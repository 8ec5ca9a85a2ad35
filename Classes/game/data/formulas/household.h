#pragma once

#include <algorithm>
#include <cstdint>
#include <vector>

namespace formulas {

// All that the rules of a city ask about it. The game fills it in `inputs::householdOf`, the server in
// `Rules::household`. Ids are those of the tables.
struct Household {
    std::vector<int32_t> buildings{};
    std::vector<int32_t> begun{};        // new ones that don't stand yet
    std::vector<int32_t> techs{};        // that work in the city
    std::vector<int32_t> policies{};     // in effect
    std::vector<int32_t> famousCities{}; // that its commander's group holds
    std::vector<int32_t> groupTechs{};   // that this group has finished
    std::vector<int32_t> capital{};      // the buildings of his capital, for another city
    int32_t mayorSkill = 0;
    int32_t military = 0, wisdom = 0, rear = 0; // each of the best officer with a post here
    int32_t levels = 0;                         // of all officers who are paid here
    int32_t cells = 0;                          // that the commander holds anywhere
    int32_t tax = 0, support = 0;
    double free = 0; // people without work

    int32_t best(int32_t series) const { // the highest building of a kind, or 0
        int32_t best = 0;
        for (const int32_t id : buildings)
            if (id / 100 == series) best = std::max(best, id);
        return best;
    }
};

} // namespace formulas
