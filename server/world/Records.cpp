/*
 * Adds, scales and compares goods, and searches the lists of cities and players for one building
 * or officer; the pointers it returns point into those lists, so they hold only until the list
 * changes, and are null when nothing matches.
 */
#include "server/world/Records.h"

#include <algorithm>

namespace server {

Goods Goods::of(int32_t kind, double amount) {
    return {kind == 1 ? amount : 0, kind == 2 ? amount : 0, kind == 3 ? amount : 0, kind == 4 ? amount : 0};
}

Goods& Goods::operator+=(const Goods& more) {
    crop += more.crop;
    steel += more.steel;
    oil += more.oil;
    metal += more.metal;
    gold += more.gold;
    return *this;
}

Goods Goods::operator*(double factor) const {
    return {crop * factor, steel * factor, oil * factor, metal * factor, gold * factor};
}

// A surplus of one resource never makes up for another, so negative() is true as soon as one is
// below zero.
bool Goods::covers(const Goods& price) const {
    return crop >= price.crop && steel >= price.steel && oil >= price.oil && metal >= price.metal &&
           gold >= price.gold;
}

const Building* City::best(int series) const {
    const Building* found = nullptr;
    for (const Building& building : blist)
        if (building.series() == series && (!found || building.bid > found->bid)) found = &building;
    return found;
}

int City::level(int series) const {
    const Building* found = best(series);
    return found ? found->level() : 0;
}

Officer* Player::officer(int64_t id) {
    auto found = std::ranges::find(officers, id, &Officer::offiid);
    return found == officers.end() ? nullptr : &*found;
}

} // namespace server
