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

static bool isFixed(const Building& building) {
    return building.series() == series::Government || building.series() == series::Wall;
}

static eng::Point placeOf(const Building& building) { return {float(building.bpx), float(building.bpy)}; }

static bool isTaken(const City& city, eng::Point place) {
    const auto reaches = [=](eng::Point other) { return CityGround::overlap(place - other); };
    return std::ranges::any_of(city.blist,
                               [=](auto& each) { return !isFixed(each) && reaches(placeOf(each)); }) ||
           std::ranges::any_of(city.tlist, [=](auto& work) {
               return work.ttype == TimerBuild && reaches({float(work.tpara2), float(work.tpara3)});
           });
}

void giveLots(City& city) {
    for (Building& building : city.blist) {
        if (isFixed(building) || ground().isOpen(placeOf(building))) continue;
        const eng::Point lot = ground().freeLot(CityGround::MiddleOfTown,
                                                [&](eng::Point place) { return isTaken(city, place); });
        building.bpx = int32_t(lot.x);
        building.bpy = int32_t(lot.y);
    }
}

} // namespace server
