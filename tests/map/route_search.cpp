/*
 * Checks the routes of SearchRoad: their corners, their cost, the areas and links they cross and
 * the ground they may use. A route is the list of cells where it starts, turns and ends; an empty
 * one means that none was found, and m_nError then tells why. PlainSearch is a second, slower
 * search to compare with, and Routes prepares the map of Europe for each test. There blockAll has
 * to come before lay, because lay opens the cells it paints.
 */
#pragma GCC optimize "O2" // the plain search looks at the same cells many million times

#include "map/MapRig.h"

#include "game/data/MapRecords.h"
#include "game/data/QV7GameDataSys.h"
#include "game/map/SearchRoad.h"

#include <gmock/gmock.h>
#include <random>

using testing::ElementsAre;
using testing::IsEmpty;
using Road = std::vector<int>;

namespace {

constexpr int Side = 600;
constexpr int Meadow = 4, Forest = 700, Railway = 81, Shore = 2; // tiles; they cost 25, 40, 10 and 30

int spot(int x, int y) { return x + y * Side; }

// The search as the server's side describes it: every sweep goes over every cell of its diamond.
class PlainSearch {
public:
    // The weights are copied here, so the tiles must be laid before a PlainSearch is built, while
    // blocks are read during each search. A gspwt of 0.25 becomes 25; the cast cuts off what is
    // left behind the point.
    explicit PlainSearch(const CMap& map) : map(map) {
        const QV7GameDataSys& tables = *QV7GameDataSys::GetInstance();
        for (int cell = 0; cell < Side * Side; ++cell)
            weights.push_back(int(tables.GetGameGridInfoByType(map.getGridType(cell))->gspwt * 100.0));
    }

    Road find(int from, int to) {
        start = from;
        end = to;
        bestCost = 0;
        // Cost -1 with origin -1 is a cell not seen yet, -2 is a blocked one, and 0 belongs to the
        // start alone. Sweeps expand only costs from 0 up.
        cells.assign(Side * Side, {-1, -1});
        cells[start].cost = 0;
        expand(start, true);
        const int x = start % Side, y = start / Side;
        // The distance along both axes plus 40 for detours: from 391, 502 to 11, 134 it makes 380
        // + 368 + 40 = 788 sweeps.
        const int sweeps = std::min(std::abs(x - end % Side) + std::abs(y - end / Side) + 40, 1000);
        for (int i = 1; i <= sweeps; ++i)
            for (int dx = -i; dx <= i; ++dx)
                for (int dy = std::abs(dx) - i; dy <= i - std::abs(dx); ++dy) {
                    // Only the ends of the number range are checked, so a diamond wider than the
                    // map runs on in the neighbouring row: x -1 in row 5 is cell 2999, which is x
                    // 599 in row 4.
                    const int cell = (y + dy) * Side + x + dx;
                    if (cell >= 0 && cell < Side * Side && cells[cell].cost >= 0) expand(cell, true);
                }
        return bestCost ? corners() : Road();
    }

private:
    struct Cell {
        int cost, origin;
    };

    // Offers a way over this cell to its four neighbours and follows each one that got cheaper, so
    // an improvement spreads at once. Only a call from find may discover cells; the deeper ones
    // correct known cells. The order of the neighbours decides between equal ways and has to stay.
    // The last one is followed by looping, which saves a call.
    void expand(int cell, bool discover) {
        while (cell != end) {
            const int x = cell % Side, y = cell / Side;
            if (x > 0 && offer(cell - 1, cell, discover)) expand(cell - 1, false);
            if (x < Side - 1 && offer(cell + 1, cell, discover)) expand(cell + 1, false);
            if (y < Side - 1 && offer(cell + Side, cell, discover)) expand(cell + Side, false);
            if (y == 0 || !offer(cell - Side, cell, discover)) return;
            cell -= Side;
            discover = false;
        }
    }
    bool offer(int id, int from, bool discover) {
        Cell& cell = cells[id];
        if (id == start) return false;
        // The end gets no entry in cells. Just its best cost and parent are kept, and its block
        // isn't looked at. The strict comparison lets the first of two equal ways stay, and a
        // bestCost of 0 means no way yet.
        if (id == end) {
            const int cost = cells[from].cost + weights[id];
            if (!bestCost || cost < bestCost) bestCost = cost, bestParent = from;
            return false;
        }
        // A new cell gets its cost but isn't followed, so it waits for a sweep to expand it. A
        // blocked one keeps origin -1 and comes through here at every offer.
        if (cell.origin == -1) {
            if (!discover) return false;
            if (map.cell(id)->nBlock)
                cell.cost = -2;
            else
                cell = {cells[from].cost + weights[id], from};
            return false;
        }
        // The start can improve nothing, since its neighbours got their lowest possible cost from
        // it. A cell whose parent is from keeps its cost even when from has become cheaper; that
        // is one of the rules compared here.
        if (cell.origin == from || !cells[from].cost) return false;
        const int cost = cells[from].cost + weights[id];
        if (cost >= cell.cost) return false;
        cell = {cost, from};
        return true;
    }
    // Of a way whose cells are neighbours.
    Road corners() const {
        Road way{end}, corners;
        for (int cell = bestParent; cell != -1; cell = cells[cell].origin) way.push_back(cell);
        // Goes from the end back to the start and keeps the cells where the step changes. For a
        // road from 110, 105 to 100, 100 the steps are 1 up to 110, 100 and 600 after it, so that
        // cell stays. Testing isEnd first keeps both indexes in range.
        for (size_t i = 0; i < way.size(); ++i) {
            const bool isEnd = i == 0 || i + 1 == way.size();
            if (isEnd || way[i + 1] - way[i] != way[i] - way[i - 1]) corners.push_back(way[i]);
        }
        return {corners.rbegin(), corners.rend()};
    }

    const CMap& map;
    std::vector<int> weights;
    std::vector<Cell> cells;
    int start = 0, end = 0, bestCost = 0, bestParent = -1;
};

struct Link {
    std::vector<int> cells, areas;
};

// The map of Europe, for each test to dig up.
class Routes : public testing::Test, protected MapRig {
protected:
    Routes() {
        QV7GameDataSys::GetInstance()->InitGameData();
        self.setPlayerClubID(3);
        roads.initLocalMap();
    }

    // The map's western half is area 1, the eastern one area 2, and the column between them has none.
    void divide(const std::vector<Link>& links) { writeAreas(300, links); }
    void uniteAll() { writeAreas(Side, {}); }

    void blockAll() {
        for (int cell = 0; cell < Side * Side; ++cell) map().SetGridFlag(cell, true);
    }
    void lay(int tile, int x1, int y1, int x2, int y2) {
        for (int y = y1; y <= y2; ++y)
            for (int x = x1; x <= x2; ++x) {
                map().SetGridFlag(spot(x, y), false);
                map().BrushWithRuber(tile, x, y, 1, 1);
            }
    }
    Road any(int from, int to) { return roads.getGridsByEnemy(from, to, 1); }

    UserSelfInfo& self = *QV7UserDataSys::GetInstance()->GetSelfInfo();
    SearchRoad& roads = *SearchRoad::getInstance();

private:
    // Writes an area file and loads it: two numbers for each cell, column by column, then the
    // areas, then the links, whose lists begin with their length. With border 300, x 299 gets area
    // 1, x 300 gets 0 and x 301 gets 2; with border 600 all cells get 1. Emptying the lists first
    // lets a test divide the map again.
    void writeAreas(int border, const std::vector<Link>& links) {
        map().m_vecLandAreas.clear();
        map().m_vecTerminals.clear();
        std::string bytes;
        const auto put = [&](int number) { bytes.append(reinterpret_cast<char*>(&number), 4); };
        const auto putAll = [&](const std::vector<int>& numbers) {
            put(int(numbers.size()));
            for (int number : numbers) put(number);
        };
        for (int x = 0; x < Side; ++x)
            for (int y = 0; y < Side; ++y) put(0), put(x == border ? 0 : 1 + (x > border));
        put(2);
        for (int area = 0; area < 2; ++area) put(0), put(0), put(0);
        put(int(links.size()));
        for (const Link& link : links) put(0), putAll(link.cells), putAll(link.areas);
        put(0);
        const std::string file = eng::files::writable() + "areas";
        eng::files::write(file, bytes);
        ASSERT_TRUE(map().LoadAreaInfo(file));
    }
};

TEST_F(Routes, GoThroughTheCornersAndTakeTheCheaperGround) {
    uniteAll();
    blockAll();
    lay(Meadow, 100, 100, 110, 100);
    lay(Meadow, 110, 101, 110, 105);
    EXPECT_THAT(any(spot(100, 100), spot(109, 100)), ElementsAre(spot(100, 100), spot(109, 100)));
    EXPECT_THAT(any(spot(110, 105), spot(100, 100)),
                ElementsAre(spot(110, 105), spot(110, 100), spot(100, 100)));
    EXPECT_THAT(any(spot(100, 100), spot(111, 105)), // nobody asks whether the end itself is free
                ElementsAre(spot(100, 100), spot(110, 100), spot(110, 105), spot(111, 105)));

    // Round a block both ways cost the same. The one that is looked at first stays.
    lay(Meadow, 200, 200, 202, 202);
    map().SetGridFlag(spot(201, 201), true);
    EXPECT_THAT(any(spot(200, 200), spot(202, 202)),
                ElementsAre(spot(200, 200), spot(200, 202), spot(202, 202)));
    EXPECT_THAT(any(spot(202, 202), spot(200, 200)),
                ElementsAre(spot(202, 202), spot(200, 202), spot(200, 200)));
    // Along y 200 the way now costs 10 + 3 * 25 = 85 against 4 * 25 = 100 for the other. The
    // start's own ground isn't counted.
    lay(Railway, 201, 200, 201, 200);
    EXPECT_THAT(any(spot(200, 200), spot(202, 202)),
                ElementsAre(spot(200, 200), spot(202, 200), spot(202, 202)));
}

TEST_F(Routes, StayInTheAreaThatIsNamed) {
    uniteAll();
    lay(Meadow, 100, 100, 110, 100);
    map().m_vecLandAreas[0]->name = "West";
    roads.m_nMode = SearchRoad::NamedArea;
    for (const std::string name : {"West", "East"}) {
        roads.m_strArea = name;
        EXPECT_EQ(roads.SearchTheRoad(spot(100, 100), spot(110, 100)).empty(), name == "East");
    }
    roads.m_nMode = SearchRoad::Unblocked;
    EXPECT_FALSE(roads.SearchTheRoad(spot(100, 100), spot(110, 100)).empty());
}

TEST_F(Routes, CrossBetweenAreasWhereTheyAreLinked) {
    const Link gate{{spot(300, 120), spot(300, 100)}, {1, 2}};
    divide({gate});
    blockAll();
    lay(Meadow, 295, 100, 305, 120);
    // What stays open is a ring one cell wide. Straight along y 100 it would be 10 steps, but the
    // link's first cell lies on the opposite side, so the way takes 20 + 10 + 20 = 50.
    for (int y = 101; y < 120; ++y)
        for (int x = 296; x < 305; ++x) map().SetGridFlag(spot(x, y), true);
    const int west = spot(295, 100), east = spot(305, 100);
    EXPECT_THAT(any(west, east),
                ElementsAre(west, spot(295, 120), spot(305, 120), east)); // at the first cell
    EXPECT_THAT(any(west, gate.cells[0]), ElementsAre(west, spot(295, 120), gate.cells[0]));

    // This closes the link although its second cell, 300, 100, has no flag.
    QV7UserDataSys::GetInstance()->GetUserGridByID(gate.cells[0])->flag = true;
    EXPECT_THAT(any(west, east), IsEmpty());
    EXPECT_EQ(roads.m_nError, SearchRoad::LinkBlocked);

    EXPECT_THAT(any(west, spot(300, 110)), IsEmpty()); // a cell of no area, and no link
    EXPECT_EQ(roads.m_nError, SearchRoad::NoLink);
    map().m_vecTerminals.clear();
    EXPECT_THAT(any(west, east), IsEmpty());
    EXPECT_EQ(roads.m_nError, SearchRoad::NoLink);
    EXPECT_THAT(roads.getGridsByPlane(west, east), ElementsAre(west, east));

    EXPECT_THAT(any(west, spot(100, 100)), IsEmpty());
    EXPECT_EQ(roads.m_nError, SearchRoad::NoRoad);
    // Cleared so that the NoRoad below has to come from this search and not from the one before.
    roads.m_nError = 0;
    EXPECT_THAT(any(west, west), IsEmpty());
    EXPECT_EQ(roads.m_nError, SearchRoad::NoRoad);

    // A pass off the straight way is gone to, and back from.
    const int aside = spot(300, 115);
    divide({{{aside}, {1, 2}}});
    lay(Meadow, 300, 115, 300, 119);
    EXPECT_THAT(any(west, east), ElementsAre(west, spot(295, 120), spot(300, 120), aside, spot(300, 120),
                                             spot(305, 120), east));

    // A pass on the ground of one area is taken from the other, and left for it.
    const int pass = spot(299, 120);
    divide({{{pass}, {1, 2}}});
    // A flagged pass can still be the goal itself; the flag above stopped only a road that wanted
    // to cross.
    QV7UserDataSys::GetInstance()->GetUserGridByID(pass)->flag = true;
    EXPECT_THAT(any(east, pass), ElementsAre(east, spot(305, 120), pass));
    QV7UserDataSys::GetInstance()->GetUserGridByID(pass)->flag = false;
    EXPECT_THAT(any(pass, east), ElementsAre(pass, spot(305, 120), east));
}

TEST_F(Routes, KeepToTheGroundOfThoseWhoLetThePlayerPass) {
    uniteAll();
    blockAll();
    lay(Meadow, 100, 100, 104, 102);
    const int from = spot(100, 100), to = spot(104, 100);
    settle(100, 100, 0, 7, 1);
    for (int x = 100; x < 104; ++x) settle(x, 102, 0, 7, 1); // the player's way round
    settle(100, 101, 0, 7, 1);
    settle(103, 101, 0, 7, 1);
    settle(103, 100, 0, 7, 1);
    const Road round{from, spot(100, 102), spot(103, 102), spot(103, 100), to};
    EXPECT_EQ(roads.getGridsByGroup(from, to), round);
    // The direct way takes 4 steps against 8 round, so it wins as soon as both cells between may
    // be used. The goal is nobody's ground and needs no leave.
    for (int x = 101; x < 103; ++x) settle(x, 100, 0, 8, 2); // the group's short cut
    EXPECT_THAT(roads.getGridsByGroup(from, to), ElementsAre(from, to));
    EXPECT_EQ(roads.getGridsBySelf(from, to), round);
    // Without a club the group's cells don't count any more, and only the player's own way is
    // left.
    self.setPlayerClubID(0);
    EXPECT_EQ(roads.getGridsByGroup(from, to), round);
}

TEST_F(Routes, AreTheVeryOnesOfThePlainSearch) {
    uniteAll();
    // A patchwork, where ways are improved again and again and many cost the same.
    std::mt19937 chance(1);
    const auto random = [&](int first, int last) {
        return std::uniform_int_distribution(first, last)(chance);
    };
    for (int y = 0; y < 80; ++y)
        for (int x = 0; x < 80; ++x) {
            constexpr int tiles[] = {Meadow, Meadow, Forest, Railway, Shore};
            lay(tiles[random(0, 4)], x, y, x, y);
            map().SetGridFlag(spot(x, y), random(0, 4) == 0);
        }
    PlainSearch plain(map());
    int found = 0;
    const auto compare = [&](int from, int to) {
        const Road road = any(from, to);
        ASSERT_EQ(road, plain.find(from, to)) << from << " to " << to;
        found += !road.empty();
    };
    for (int i = 0; i < 100; ++i)
        compare(spot(random(0, 79), random(0, 79)), spot(random(0, 79), random(0, 79)));
    for (int i = 0; i < 20; ++i) {
        const int x = random(200, 400), y = random(200, 400);
        compare(spot(x, y), spot(x + random(-60, 60), y + random(-60, 60)));
    }
    // Far enough for the sweeps to run over the map's edges.
    compare(spot(391, 502), spot(11, 134));
    // Two empty roads are equal too, so this makes sure that enough of the 121 searches led
    // somewhere.
    EXPECT_GT(found, 80);
}

} // namespace
