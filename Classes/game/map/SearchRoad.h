#pragma once

#include "engine/scene/Layer.h"
#include "game/map/CellSet.h"
#include "game/ui/kit/Single.h"

#include <array>
#include <cstdint>
#include <string>
#include <vector>

class CMap;

// Finds the way of a march: its first cell, its corners and its last cell. It is empty when there is none,
// and m_nError says why. The corners go to the server, so it matters which of two equally cheap ways is
// taken: that follows from the order in which the search looks at the cells.
class SearchRoad : public Single<SearchRoad>, public eng::Layer {
public:
    using Road = std::vector<int>;
    enum Error { NoLink = 1, NoRoad = 2, LinkBlocked = 3 };
    // Which cells a way may cross, besides that they must not be blocked.
    enum Mode { AnyGround, OwnGround, NamedArea, GroupGround, Unblocked = 5 };

    void initLocalMap(); // after a map was loaded

    Road getGridsBySelf(int from, int to);                // over own ground
    Road getGridsByGroup(int from, int to);               // over own ground and the group's
    Road getGridsByEnemy(int from, int to, float factor); // over any ground; the factor doesn't matter
    Road getGridsByPlane(int from, int to) { return {from, to}; }

    Road getGridsBySelf(int x1, int y1, int x2, int y2) { return getGridsBySelf(id(x1, y1), id(x2, y2)); }
    Road getGridsByGroup(int x1, int y1, int x2, int y2) { return getGridsByGroup(id(x1, y1), id(x2, y2)); }
    Road getGridsByEnemy(int x1, int y1, int x2, int y2, float factor) {
        return getGridsByEnemy(id(x1, y1), id(x2, y2), factor);
    }
    Road getGridsByPlane(int x1, int y1, int x2, int y2) { return getGridsByPlane(id(x1, y1), id(x2, y2)); }

    Road SearchTheRoad(int from, int to); // by `m_nMode`, heedless of links
    Mode m_nMode = AnyGround;
    std::string m_strArea; // for NamedArea

    // For developers: marks the cells on the map; writes on them, and on those between the ends of the last
    // search, what it found out.
    void showOnMap(const Road& cells);
    void ShowSearchDetail(const Road& cells);

    int m_nError = 0; // an Error, of the last search that failed
    int linkCell() const { return m_nLinkCell; }

private:
    friend class Single<SearchRoad>;
    SearchRoad() { initLocalMap(); }

    static constexpr int Side = CellSet::Side, Sides = 4;
    static constexpr int Unseen = -1, Impassable = -2;
    struct Cell {
        int32_t cost = Unseen;    // of the cheapest way found to it
        int32_t origin : 24 = -1; // the neighbour that this way comes from
        int32_t ground : 8 = 0;   // its kind
    };
    struct Step {
        int cell, side;
    };

    static int id(int x, int y) { return x + y * Side; }

    Road getGridsCrossArea(int from, int to);
    bool IsGridInSameArea(int a, int b) const;
    bool IsGridInNearArea(int a, int b); // finds the link
    bool IsTerminalInArea(int area, int cell) const;
    Road SearchTheRoadWithoutStandard(int from, int to);
    Road fail(Error error);
    static Road standardRoadList(const Road& cells);

    void aim(Mode mode, float factor = 1);
    bool FindRoadNewWay(int from, int to); // into `m_listRoute`
    void sweep(int radius);
    bool isSettled() const;
    void GetSerNewWay(int cell);
    void passOn(int cell);
    bool UpdatePointInfo(int id, int from, bool discover);
    void reach(int id, int from);
    int getWeightByIndex(int cell) const { return m_aWeights[m_aCells[cell].ground]; }
    bool checkCanPass(int cell) const;
    void DrawParentAndDistence(int cell, bool isRoad);

    CMap* m_pMap = nullptr;

    // The search that runs, or the last one
    int m_nStart = 0, m_nEnd = 0;
    float m_fFactor = 1;                     // as it was given; no cost depends on it
    Road m_listRoute;                        // every cell of the way, from the end to the start
    int m_nLinkCell = -1;                    // where it crosses to another area, or -1
    int m_nBestCost = 0, m_nBestParent = -1; // how the end is reached; 0: not yet
    std::array<Cell, Side * Side> m_aCells;
    CellSet m_News; // cells that may have a cheaper way to offer to a neighbour
    std::vector<Step> m_vecSteps;
    std::array<int, 64> m_aWeights{}; // what entering a cell costs, by its kind of ground

    eng::Ptr<eng::Node> m_pShadows, m_pDetails;
};
