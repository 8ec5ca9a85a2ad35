/*
 * Plays a march on the map by touches: a tap on a cell brings up its tools, a tool leads to the
 * planner, and there units are counted out and the march confirmed. Each step goes through the
 * Tour, which turns it into touches and reports what doesn't come about. The planner's methods
 * need march_menu to be open, so a cell and a tool come before them; send() goes through the chain
 * in that order.
 */
#include "support/MarchPlayer.h"

#include "game/map/CMap.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"

void MarchPlayer::tapCell(int cell) {
    tour.goToMap();
    tour.awaitAnswer();
    hub().map->MovotoTarget(cellX(cell), cellY(cell));
    tour.run(0.6);
    const eng::Point at = hub().map->ConvertGrid(cell);
    // Forgets what an earlier tap has chosen, so isSelected can come true only through the touches
    // below, even for the same cell.
    UIMarch::getInstance()->selectedGrid = UIMarch::NoCell;
    const auto isSelected = [=] { return UIMarch::getInstance()->selectedGrid == cell; };
    for (int tries = 0; tries < 2 && !isSelected(); ++tries) { // the first touch after a jump is no tap
        tour.rig->tap(eng::inView(at - eng::Point{0, 60}));
        tour.run(0.6);
    }
    tour.until(isSelected, cellText(cell) + " is chosen", 3);
    tour.run(0.6);
}

void MarchPlayer::use(tool::Tool tool) { tour.tap("ui_Maptoolmenu:4000/" + std::to_string(tool)); }

void MarchPlayer::use(int cell, tool::Tool tool) {
    tapCell(cell);
    use(tool);
}

std::string MarchPlayer::rowOf(int unit) {
    tour.opens("march_menu");
    auto* list = View(tour.at("march_menu:50002/100")).as<eng::ScrollView>();
    const View row = View(list).find(unit).parent();
    const float height = row->size().h;
    // With an inner height of 1100 and a row of 100, a row at 1050 gives 100 - 100 * 1000 / 1000 =
    // 0 percent, the top, and one at 50 gives 100. The max keeps the divisor above zero when a
    // single row fills the list.
    list->toPercent(100 - 100 * (row->pos().y - height / 2) / std::max(list->innerSize().h - height, 1.f));
    return "march_menu:50002/100/" + std::to_string(row->tag()) + "/";
}

void MarchPlayer::choose(int unit, int count) { tour.enterNumber(rowOf(unit) + std::to_string(unit), count); }

void MarchPlayer::slide(int unit, int percent) { tour.slide(rowOf(unit) + "9", percent); }

void MarchPlayer::pickOfficer() {
    tour.tap("march_jumpout:50003/1/0");
    tour.tap("march_jumpout:50003/9");
    tour.closes("march_jumpout");
}

void MarchPlayer::confirm() { tour.tap("march_menu:50002/20"); }

int64_t MarchPlayer::send(int cell, tool::Tool tool, const std::map<int, int>& units) {
    use(cell, tool);
    for (const auto& [unit, count] : units) choose(unit, count);
    confirm();
    int64_t troop = 0;
    tour.server.with([&](server::Game& game) {
        // The highest id among the troops of all players; 0 stays when none is out.
        if (!game.world.troops.empty()) troop = game.world.troops.rbegin()->first;
    });
    tour.closes("march_menu");
    return troop;
}
