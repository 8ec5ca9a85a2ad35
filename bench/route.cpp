#include "bench/Bench.h"

#include "engine/engine.h"
#include "engine/host/Rig.h"
#include "game/data/MapRecords.h"
#include "game/data/QV7GameDataSys.h"
#include "game/map/CMap.h"
#include "game/map/SearchRoad.h"
#include "game/net/CMainLoop.h"
#include "support/folders.h"

#include <boost/graph/adjacency_list.hpp>
#include <boost/graph/astar_search.hpp>
#include <climits>
#include <cstdlib>

namespace {

constexpr int Side = 600;
constexpr int Norway = 391 + 502 * Side, Libya = 11 + 134 * Side;

struct Game : eng::App {
    Game() {
        eng::files::setPackage(packageFolder());
        eng::files::setPaths({"scene", "table"});
    }
    eng::Rig rig{this};
};

// Europe as one area, so that a single way may cross it all.
void loadEurope() {
    hub().map = new CMap;
    hub().map->Load("europe.scn");
    std::vector<int32_t> areas(Side * Side * 2, 1);
    areas.insert(areas.end(), {0, 0, 0}); // no names, links or cities
    const std::string file = eng::files::writable() + "one_area";
    eng::files::write(file, {reinterpret_cast<char*>(areas.data()), areas.size() * sizeof areas[0]});
    hub().map->LoadAreaInfo(file);
}

// The peer finds the free cells and their costs ready made.
class Graph {
public:
    Graph() : cells(Side * Side), before(Side * Side), costs(Side * Side) {
        const CMap& map = *hub().map;
        for (int from = 0; from < Side * Side; ++from)
            for (int to : {from - 1, from + 1, from - Side, from + Side}) {
                const bool isBeside = from % Side == to % Side || from / Side == to / Side;
                if (!isBeside || !map.cell(to) || map.cell(to)->nBlock || map.cell(from)->nBlock) continue;
                const int ground = map.getGridType(to);
                const int cost =
                    int(QV7GameDataSys::GetInstance()->GetGameGridInfoByType(ground)->gspwt * 100.0);
                least = std::min(least, cost);
                boost::add_edge(from, to, cost, cells);
            }
    }
    void search(int from, int to) {
        const auto ahead = [this, to](size_t cell) {
            return least * (std::abs(int(cell) % Side - to % Side) + std::abs(int(cell) / Side - to / Side));
        };
        const auto maps = boost::predecessor_map(before.data()).distance_map(costs.data());
        try {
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
    Game game;
    QV7GameDataSys::GetInstance()->InitGameData();
    loadEurope();
    Graph graph;
    return bench::run({{"the longest way across Europe / Boost.Graph's A*", 0.3,
                        [] { SearchRoad::getInstance()->getGridsByEnemy(Norway, Libya, 1); },
                        [&] { graph.search(Norway, Libya); }}});
}
