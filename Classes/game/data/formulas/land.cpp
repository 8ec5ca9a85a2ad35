/*
 * Rules for land: what it yields, which city can stand on it, what a base costs and how much a
 * commander may hold. The template functions share one numbering, built in `templateOf` from site
 * and side. The two limits start from the title's effects record, and a missing title or record
 * adds nothing.
 */
#include "game/data/formulas/land.h"

#include "game/data/GridType.h"
#include "game/data/QV7GameDataSys.h"

#include <algorithm>
#include <cmath>

namespace formulas {

// The added part grows by 30 percent a level, the base part doesn't: 100 and 10 at level 2 give
// 100 + 16.9.
double hourlyYield(const GameGridInfo& ground, int32_t level) {
    return ground.gobase + ground.goaddi * std::pow(1.3, level);
}

int64_t mined(const GameGridInfo& ground, int32_t level, int64_t seconds) {
    constexpr int64_t Hour = 3600, MostHours = 120;
    // A negative time counts as 0, so a clock that is behind yields nothing.
    const int64_t counted = seconds / Hour > MostHours ? MostHours * Hour : std::max<int64_t>(seconds, 0);
    return int64_t(hourlyYield(ground, level) * double(counted) / Hour);
}

// Site 3 gives 311 for faction 1 and 321 for any other.
static int32_t templateOf(int32_t site, int32_t faction) { return site * 100 + (faction == 1 ? 11 : 21); }

int32_t cityTemplate(int32_t type, int32_t faction) {
    switch (type) {
    case ground::Field:
    case ground::Plain:
    case ground::Base: return templateOf(1, faction);
    case ground::RiverBank: return templateOf(2, faction);
    case ground::Coast:
    case ground::Shore: return templateOf(3, faction);
    default: return 0;
    }
}

int32_t baseTemplate(int32_t faction) { return templateOf(4, faction); }

// Dividing by 100 recovers the site, so 311 becomes 321 for the other side.
int32_t ofSide(int32_t cityTemplate, int32_t faction) { return templateOf(cityTemplate / 100, faction); }

SitePrice basePrice(const GameBuilding& government) {
    // The order has to match `SitePrice`: crop, steel, oil, metal.
    SitePrice price{government.bccrop, government.bcsteel, government.bcoil, government.bcmetal};
    // Multiplying first keeps the precision: 1005 gives 301.
    for (int64_t& amount : price) amount = amount * 30 / 100;
    return price;
}

int32_t landLimit(const QV7GameDataSys& tables, int32_t title,
                  const std::vector<std::vector<int32_t>>& cities) {
    constexpr int32_t OfACity = 9;
    const auto lands = [&](int32_t effects) {
        const GameInfluence* found = tables.GetGameInfluenceByID(effects);
        return found ? found->mwres : 0;
    };
    const GameDesignation* held = tables.GetGameDesignationByID(title);
    int32_t limit = held ? lands(held->diid) : 0;
    for (const std::vector<int32_t>& buildings : cities) {
        // Each city counts 9 even when its list of buildings is empty.
        limit += OfACity;
        for (int32_t id : buildings)
            if (const GameBuilding* building = tables.GetGameBuildingByID(id)) limit += lands(building->iid);
    }
    return limit;
}

int32_t cityLimit(const QV7GameDataSys& tables, int32_t title) {
    const GameDesignation* held = tables.GetGameDesignationByID(title);
    const GameInfluence* effects = held ? tables.GetGameInfluenceByID(held->diid) : nullptr;
    return effects ? effects->mcity : 0;
}

} // namespace formulas
