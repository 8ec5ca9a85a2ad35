/*
 * Times the game's search for a way across all of Europe against A* from Boost.Graph, and one move
 * of a slider in the march planner against one such search. The order of the setup matters: the
 * graph reads the loaded tables and the map, and the planner needs the tables, the map and a city
 * with units. Both searches run between the same two cells.
 */
#include "bench/Bench.h"

#include "engine/engine.h"
#include "engine/host/Rig.h"
#include "game/data/DataCalls.h"
#include "game/data/GridType.h"
#include "game/data/MapRecords.h"
#include "game/data/UserGrid.h"
#include "game/data/cells.h"
#include "game/data/vocabulary.h"
#include "game/map/CMap.h"
#include "game/map/SearchRoad.h"
#include "game/net/CMainLoop.h"
#include "game/ui/march/UIMarch.h"
#include "support/Shell.h"

#include <boost/graph/adjacency_list.hpp>
#include <boost/graph/astar_search.hpp>
#include <climits>
#include <cstdlib>

namespace {

constexpr int Side = 600;
// A cell number is x + y * 600, so Norway is x 391, y 502, or cell 301591.
constexpr int Norway = 391 + 502 * Side, Libya = 11 + 134 * Side;

// Europe as one area, so that a single way may cross it all.
void loadEurope() {
    hub().map = new CMap;
    hub().map->Load("europe.scn");
    // The file is a plain run of int32 values: two for a cell, 720,000 in all and each 1, and then
    // three zeros as counts of what is left out.
    std::vector<int32_t> areas(Side * Side * 2, 1);
    areas.insert(areas.end(), {0, 0, 0}); // no names, links or cities
    const std::string file = eng::files::writable() + "one_area";
    eng::files::write(file, {reinterpret_cast<char*>(areas.data()), areas.size() * sizeof areas[0]});
    hub().map->LoadAreaInfo(file);
    // Answers for a cell come from the map alone; only the grid type differs from one cell to the
    // next.
    dataCalls.mapCell = [](int cell) { return GridGround{0, 1, false, hub().map->getGridType(cell)}; };
}

// A march from end to end with all kinds of units, to a city, for which two ways are searched.
UIMarch& openPlanner() {
    auto city = std::make_unique<UserCity>();
    city->x = cellX(Norway);
    city->y = cellY(Norway);
    for (int unit = 30101; unit <= 31301; unit += 100) city->armyMap[unit] = 5000;
    for (const auto& [id, record] : tables().All<GameBuilding>())
        if (id > 20000) city->usableTechList.push_back(id);
    // The id is assigned within the call, so the inserted city and the current one cannot differ.
    // The city is moved away here and is reached through currentCity() afterwards.
    store().InsertUserCityByID(self().currentCityId = 1, std::move(city));
    store().GetUserGridByID(Libya)->type = ground::City;
    UIMarch& planner = *UIMarch::getInstance();
    planner.selectedGrid = Libya;
    planner.showmarchmenu_rob();
    for (const auto& [unit, count] : currentCity()->armyMap) planner.touchslider(unit, 50);
    if (planner.marchCosts().seconds < 3600) std::abort(); // there is no such march to measure
    return planner;
}

// The peer finds the free cells and their costs ready made.
class Graph {
public:
    // Edges are directed and carry the cost of the cell they enter, so the two directions between
    // neighbours are added separately and may differ in cost.
    Graph() : cells(Side * Side), before(Side * Side), costs(Side * Side) {
        const CMap& map = *hub().map;
        for (int from = 0; from < Side * Side; ++from)
            for (int to : {from - 1, from + 1, from - Side, from + Side}) {
                // Drops steps that wrap around a row's end: 599 + 1 = 600 is x 0 of the next row
                // and shares neither column nor row with 599. Numbers off the map can pass, as -1
                // / 600 is 0 like the row of cell 0; the test of map.cell(to) has to stop those.
                const bool isBeside = from % Side == to % Side || from / Side == to / Side;
                if (!isBeside || !map.cell(to) || map.cell(to)->nBlock || map.cell(from)->nBlock) continue;
                const int ground = map.getGridType(to);
                // Weights become whole hundredths: 1.25 counts as 125, and anything finer is cut
                // off.
                const int cost =
                    int(QV7GameDataSys::GetInstance()->GetGameGridInfoByType(ground)->gspwt * 100.0);
                least = std::min(least, cost);
                boost::add_edge(from, to, cost, cells);
            }
    }
    void search(int from, int to) {
        const auto ahead = [this, to](size_t cell) {
            // The cheapest step times the steps still needed without obstacles can never exceed
            // the real cost, which A* needs to find the cheapest way. From Norway to Libya that is
            // 380 + 368 = 748 steps, so 74,800 if the least cost is 100.
            return least * (std::abs(int(cell) % Side - to % Side) + std::abs(int(cell) / Side - to / Side));
        };
        const auto maps = boost::predecessor_map(before.data()).distance_map(costs.data());
        try {
            // Boost's search has no other early exit than an exception. The visitor throws when
            // the goal is taken from the queue, when its cost is final; for a goal out of reach
            // the search simply runs out.
            boost::astar_search(cells, from, ahead, maps.visitor(Watch(to)));
        } catch (Arrived) {
        }
    }

private:
    using Cost = boost::property<boost::edge_weight_t, int>;
    using Cells = boost::adjacency_list<boost::vecS, boost::vecS, boost::directedS, boost::no_property, Cost>;
    struct Arrived {};
    struct Watch : boost::default_astar_visitor {
        size_t end;
        explicit Watch(size_t end) : end(end) {}
        void examine_vertex(size_t cell, const Cells&) const {
            if (cell == end) throw Arrived();
        }
    };

    Cells cells;
    std::vector<size_t> before;
    std::vector<int> costs;
    int least = INT_MAX;
};

} // namespace

int main() {
    Shell shell;
    QV7GameDataSys::GetInstance()->InitArmyData();
    QV7GameDataSys::GetInstance()->InitGameData();
    loadEurope();
    Graph graph;
    UIMarch& planner = openPlanner();
    const auto search = [] { SearchRoad::getInstance()->getGridsByEnemy(Norway, Libya, 1); };
    int steps = 0;
    // The slider's value changes with each run, going 1 to 99 and then 0, so no run repeats the
    // setting just before it.
    return bench::run({{"the longest way across Europe / Boost.Graph's A*", 0.3, search,
                        [&] { graph.search(Norway, Libya); }},
                       {"a step of an army's slider on it / one search", 0.1,
                        [&] { planner.touchslider(30101, ++steps % 100); }, search}});
}
