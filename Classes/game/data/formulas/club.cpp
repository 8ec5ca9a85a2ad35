/*
 * Decides which officers a club draws and splits the price of a guest into friendship and
 * diamonds.
 */
#include "game/data/formulas/club.h"

#include "game/data/QV7GameDataSys.h"

namespace formulas {

bool clubAttracts(int level, int star) {
    // Indexed by star - 1 and not ascending: three stars need level 5, four only level 4.
    static constexpr int levels[] = {1, 3, 5, 4, 5};
    return star >= 1 && star <= int(std::size(levels)) && level >= levels[star - 1];
}

GuestPrice guestPrice(const QV7GameDataSys& tables, int32_t star, int32_t skill, int32_t friendship) {
    const GameOfficerStar* standing = tables.GetGameOfficerStarByID(star);
    const OfficerSkill* known = tables.GetOfficerSkillByID(skill);
    const int32_t need =
        (standing ? standing->sgener : 0) + (known ? int(known->ptbuy * 0.09) * 30 / 100 : 0);
    if (friendship >= need) return {need, 0};
    // Ten diamonds replace three points, rounded up: 10 points lacking give 102 / 3 = 34.
    return {friendship, ((need - friendship) * 10 + 2) / 3};
}

} // namespace formulas
