/*
 * Translates unit ids into picture names and fills the widgets of one kind of unit from its record
 * in the tables.
 */
#include "game/ui/figures/unit.h"

#include "game/data/vocabulary.h"

int countOf(const std::map<int32_t, int32_t>& army, int unitId) {
    return army.contains(unitId) ? army.at(unitId) : 0;
}

std::string unitPicture(int unitId) { return "battle/army/" + unitIcon(unitId); }

std::string unitIcon(int unitId) { return std::to_string(unitId) + "-1.png"; }

std::string unitGround(int side, bool chosen) {
    constexpr int Allies = 1;
    // Side 1 when chosen gives "battle/aliencebg_t2.png"; any other side value falls to the axis
    // picture.
    return std::string(side == Allies ? "battle/aliencebg" : "battle/axisbg") + (chosen ? "_t2.png" : ".png");
}

void showUnit(const UnitViews& views, int unitId, int64_t count) {
    const GameArmy* unit = tables().GetGameArmyByID(unitId);
    // An id without a record empties the picture and turns the words into a blank, so nothing of
    // an earlier unit stays in the widgets.
    views.picture.picture(unit ? unitPicture(unitId) : "");
    views.ground.picture(unitGround(self().getPlayerFaction()));
    views.name.text(unit ? unit->aname : " ");
    views.model.text(!unit ? " " : unit->fname == "null" ? text("tech", "nomodel") : unit->fname);
    if (count >= 0) views.count.text(count);
}
