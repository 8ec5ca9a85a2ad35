/*
 * Finds room in a town for buildings whose stored point isn't open ground. giveLots takes them one
 * by one and stores each lot at once, so that the search for the next building sees it as taken.
 * All cities share one ground, loaded at the first call.
 */
#include "server/world/lots.h"

#include "game/data/CityGround.h"

#include <algorithm>

namespace server {

static const CityGround& ground() {
    static const CityGround loaded = [] {
        CityGround ground;
        ground.load("table/military_web.bct");
        return ground;
    }();
    return loaded;
}

// These are neither moved nor counted as being in the way.
static bool isFixed(const Building& building) {
    return building.series() == series::Government || building.series() == series::Wall;
}

static eng::Point placeOf(const Building& building) { return {float(building.bpx), float(building.bpy)}; }

// `room` is what a building there would take up.
static bool isTaken(const City& city, eng::Point place, eng::Size room) {
    const auto reaches = [=](eng::Point other) { return CityGround::overlap(place - other, room); };
    // Buildings still under construction hold their lot too, through the timer's tpara2 and
    // tpara3.
    return std::ranges::any_of(city.blist,
                               [=](auto& each) { return !isFixed(each) && reaches(placeOf(each)); }) ||
           std::ranges::any_of(city.tlist, [=](auto& work) {
               return work.ttype == TimerBuild && reaches({float(work.tpara2), float(work.tpara3)});
           });
}

// With a street round it, as long as the town has room for streets.
static eng::Point freeLot(const City& city) {
    constexpr eng::Size WithStreet{400, 400};
    eng::Point lot;
    // The lot found is tested again: if it is still taken with the street included, the second
    // pass asks only for the picture's size.
    for (eng::Size room : {WithStreet, CityGround::Picture}) {
        const auto taken = [&](eng::Point place) { return isTaken(city, place, room); };
        lot = ground().freeLot(CityGround::MiddleOfTown, taken);
        if (!taken(lot)) break;
    }
    return lot;
}

void giveLots(City& city) {
    for (Building& building : city.blist) {
        if (isFixed(building) || ground().isOpen(placeOf(building))) continue;
        const eng::Point lot = freeLot(city);
        building.bpx = int32_t(lot.x);
        building.bpy = int32_t(lot.y);
    }
}

} // namespace server
