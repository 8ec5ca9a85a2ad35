/*
 * The area looks at the newcomers' island and drags it to the coast, then loads the map of Europe
 * and fills a piece of land with cities, marches and signs. All of that is drawn straight through
 * the map's own calls, with no server behind it. The order counts: cities can be looked up only on
 * the map that is loaded, and the settled land is what the last pictures show.
 */
#include "support/Tour.h"

#include "map/MapRig.h"

namespace {

CMap& map() { return *hub().map; }

void look(Tour& tour, const std::string& name) {
    tour.run(1.5);
    tour.shot(name);
}

const _city& city(const std::string& name) {
    // The result is used without a check, so the name must exist on the map that is loaded at the
    // time.
    return *std::ranges::find(map().m_listCities, name, &_city::name);
}

// Cells are counted row by row, 600 to a row: cell 1805 is x 5, y 3.
void goTo(int cell) { map().MovotoTarget(cell % 600, cell / 600); }

void found(int x, int y, int tile, int64_t owner, int colour, const std::string& name) {
    map().BrushWithRuber(tile, x, y, 1, 0);
    settle(x, y, 1, owner, colour, name);
    // The edges are drawn anew for the seven by seven cells around the city, three to each side,
    // after its owner is known.
    map().ShowEdge(x - 3, y - 3, 7, 7);
}

// Everything that players and their troops leave on the map.
void settleRound(const Tour& tour, int x, int y) {
    const int64_t self = QV7UserDataSys::GetInstance()->GetSelfInfo()->getPlayerID();
    const auto now = int64_t(tour.rig->time());
    const auto cell = [=](int dx, int dy) { return x + dx + (y + dy) * 600; };
    found(x, y, 1201, self, 1, "Aldern");
    found(x - 4, y + 1, 1202, 9001, 3, "Penrow");
    found(x + 1, y - 4, 1205, 9002, 2, "Port Marlow");
    map().SetCapital(x, y, "Aldern");
    // The times place each troop on its path: 30 seconds gone and 60 to go puts the first a third
    // of the way along, the second is halfway and the third has done a quarter. The first argument
    // is the number by which MoveToTroop(3) finds the third one later.
    map().AddArrow(1, 2, {cell(0, 0), cell(0, 3), cell(-3, 3)}, now - 30, now + 60);
    map().AddArrow(2, 22, {cell(0, 0), cell(3, 0), cell(3, -2)}, now - 50, now + 50);
    map().AddArrow(3, 0x20002, {cell(-4, 1), cell(-4, -1), cell(-1, -1)}, now - 30, now + 90);
    map().AddGridIcon(x + 1, y + 1, CampIcon);
    map().AddGridIcon(x - 1, y - 1, FightIcon);
    map().ShowFocusOnPos(x + 2, y + 2);
}

// Plays on the newcomers' island, then on the map that a player moves to from there.
const Area area("map", 6, [](Tour& tour) {
    tour.goToMap();
    look(tour, "newcomers-island");
    tour.rig->down(0, {900, 600}); // by a finger to the coast
    for (float way = 0; way < 1000; way += 100) {
        tour.rig->move(0, {900 - way, 600 - way / 2});
        tour.run(0.05);
    }
    tour.rig->up(0);
    look(tour, "dragged");

    QV7UserDataSys::GetInstance()->GetSelfInfo()->capitalRegion = 1;
    map().Reload("europe.scn");
    map().LoadAreaInfo("europe_area.json");
    goTo(city("Paris").cell);
    look(tour, "paris");
    goTo(city("Brest").cell);
    look(tour, "coast");
    map().setZoom(1.5F);
    look(tour, "coast-near");
    // Seven cells to the right of Lyon and eight rows lower in y, so that the settlement does not
    // lie on the famous city.
    const int land = city("Lyon").cell + 7 - 8 * 600;
    settleRound(tour, land % 600, land / 600);
    goTo(land);
    look(tour, "marches-near");
    map().setZoom(1);
    look(tour, "marches");
    map().MoveToTroop(3);
    look(tour, "troop");
});

} // namespace
