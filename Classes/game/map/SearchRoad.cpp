#include "game/map/SearchRoad.h"

#include "game/data/MapRecords.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/kinds.h"
#include "game/map/CMap.h"
#include "game/net/CMainLoop.h"

#include <algorithm>
#include <cstdlib>

void SearchRoad::initLocalMap() { m_pMap = hub().map; }

void SearchRoad::aim(Mode mode, float factor) {
    m_nMode = mode;
    m_fFactor = factor;
}

SearchRoad::Road SearchRoad::getGridsBySelf(int from, int to) {
    aim(OwnGround);
    return SearchTheRoad(from, to);
}

SearchRoad::Road SearchRoad::getGridsByGroup(int from, int to) {
    aim(GroupGround);
    return getGridsCrossArea(from, to);
}

SearchRoad::Road SearchRoad::getGridsByEnemy(int from, int to, float factor) {
    aim(AnyGround, factor);
    return getGridsCrossArea(from, to);
}

SearchRoad::Road SearchRoad::fail(Error error) {
    m_nError = error;
    return {};
}

// -- From area to area

SearchRoad::Road SearchRoad::getGridsCrossArea(int from, int to) {
    m_nLinkCell = -1;
    if (IsGridInSameArea(from, to)) return SearchTheRoad(from, to);
    if (!IsGridInNearArea(from, to)) return fail(NoLink);
    const int link = m_nLinkCell;
    const UserGrid* grid = QV7UserDataSys::GetInstance()->GetUserGridByID(link);
    if (grid && grid->flag && to != link) return fail(LinkBlocked);

    // A search lists its cells from the last to the first, so these two join to a way from `from` to `to`.
    // A march that begins or ends at the link needs only one of them.
    Road cells, rest;
    if (from != link && (cells = SearchTheRoadWithoutStandard(link, from)).empty()) return {};
    if (to != link && (rest = SearchTheRoadWithoutStandard(to, link)).empty()) return {};
    cells.insert(cells.end(), rest.begin(), rest.end());
    Road road = standardRoadList(cells);
    std::ranges::reverse(road);
    return road;
}

// A link without an area of its own belongs to those that it joins.
bool SearchRoad::IsGridInSameArea(int a, int b) const {
    const int areaA = m_pMap->getGridIndex(a), areaB = m_pMap->getGridIndex(b);
    if (areaA && areaB) return areaA == areaB;
    return areaA ? IsTerminalInArea(areaA, b) : IsTerminalInArea(areaB, a);
}

static bool joins(const _terminal& terminal, int area) {
    return std::ranges::count(terminal.areas, area, &std::pair<int32_t, GeographyArea*>::first) != 0;
}

bool SearchRoad::IsTerminalInArea(int area, int cell) const {
    auto holds = [=](auto& terminal) { return std::ranges::count(terminal->cells, cell) != 0; };
    const auto found = std::ranges::find_if(m_pMap->m_vecTerminals, holds);
    return found != m_pMap->m_vecTerminals.end() && joins(**found, area);
}

bool SearchRoad::IsGridInNearArea(int a, int b) {
    const int areaA = m_pMap->getGridIndex(a), areaB = m_pMap->getGridIndex(b);
    for (auto& terminal : m_pMap->m_vecTerminals)
        if (joins(*terminal, areaA) && joins(*terminal, areaB) && !terminal->cells.empty()) {
            m_nLinkCell = terminal->cells.front();
            return true;
        }
    return false;
}

SearchRoad::Road SearchRoad::SearchTheRoad(int from, int to) {
    const Road cells = SearchTheRoadWithoutStandard(from, to);
    return cells.empty() ? cells : standardRoadList(cells);
}

SearchRoad::Road SearchRoad::SearchTheRoadWithoutStandard(int from, int to) {
    return FindRoadNewWay(from, to) ? m_listRoute : fail(NoRoad);
}

// Keeps the ends and the corners, in reverse order. The cell where two ways join stands twice, and may be
// where the march turns back.
SearchRoad::Road SearchRoad::standardRoadList(const Road& cells) {
    Road road{cells.front()};
    for (size_t i = 1, before = 0; i + 1 < cells.size(); ++i) {
        if (cells[i] == cells[i + 1]) continue;
        if (cells[i + 1] - cells[i] != cells[i] - cells[before]) road.push_back(cells[i]);
        before = i;
    }
    road.push_back(cells.back());
    std::ranges::reverse(road);
    return road;
}

// -- The search

// Ways spread from the start like rings in water: sweep n has every cell up to n steps away offer its way to
// its neighbours, and an offer must be cheaper to replace an earlier one. The sweeps pass over the cells that
// have nothing new to offer: most of them, and it changes nothing but the time.
bool SearchRoad::FindRoadNewWay(int from, int to) {
    constexpr int Detour = 40, MostSweeps = 1000;
    constexpr size_t Longest = 10240;
    m_listRoute.clear();
    if (!m_pMap->cell(from) || !m_pMap->cell(to)) return false;
    m_nStart = from;
    m_nEnd = to;
    m_nBestCost = 0;
    m_nBestParent = -1;
    m_aCells.fill({});
    m_News.clear();
    for (int type = 0; type < int(m_aWeights.size()); ++type) {
        const GameGridInfo* info = QV7GameDataSys::GetInstance()->GetGameGridInfoByType(type);
        m_aWeights[type] = info && info->grtype == type ? int(info->gspwt * 100.0) : 100;
    }
    m_aCells[from].cost = 0;
    GetSerNewWay(from);

    const int distance = std::abs(from % Side - to % Side) + std::abs(from / Side - to / Side);
    const int sweeps = std::min(distance + Detour, MostSweeps);
    for (int radius = 1; radius <= sweeps && !isSettled(); ++radius) sweep(radius);

    if (!m_nBestCost) return false;
    m_listRoute.push_back(to);
    for (int cell = m_nBestParent; cell != from && m_listRoute.size() <= Longest;
         cell = m_aCells[cell].origin)
        m_listRoute.push_back(cell);
    m_listRoute.push_back(from);
    return true;
}

// Column by column from the left, and each from below. A column beyond the map's edge goes on at the other
// edge, one row off, as cells are numbered through.
void SearchRoad::sweep(int radius) {
    const int x0 = m_nStart % Side, y0 = m_nStart / Side;
    for (int turn = -2; turn <= 2; ++turn) {
        const int middle = x0 - turn * Side;
        const int last = std::min(middle + radius, Side - 1);
        for (int x = m_News.column(std::max(middle - radius, 0)); x <= last; x = m_News.column(x + 1)) {
            const int reach = radius - std::abs(x - middle);
            const int top = std::min(y0 + turn + reach, Side - 1);
            for (int y = m_News.row(x, std::max(y0 + turn - reach, 0)); y <= top; y = m_News.row(x, y + 1)) {
                m_News.remove(x, y);
                GetSerNewWay(id(x, y));
            }
        }
    }
}

// No cell can make the way to the end cheaper any more.
bool SearchRoad::isSettled() const {
    for (int x = m_News.column(0); x < Side; x = m_News.column(x + 1))
        for (int y = m_News.row(x, 0); y < Side; y = m_News.row(x, y + 1))
            if (!m_nBestCost || m_aCells[id(x, y)].cost < m_nBestCost) return false;
    return true;
}

// The neighbour to the left, right, above or below, or -1.
static int beside(int cell, int side) {
    constexpr int Side = CellSet::Side;
    switch (side) {
    case 0: return cell % Side ? cell - 1 : -1;
    case 1: return cell % Side < Side - 1 ? cell + 1 : -1;
    case 2: return cell < Side * (Side - 1) ? cell + Side : -1;
    default: return cell - Side;
    }
}

// `from` offers its way to the cell. True when a known way has become cheaper.
inline bool SearchRoad::UpdatePointInfo(int id, int from, bool discover) {
    Cell& cell = m_aCells[id];
    const int soFar = m_aCells[from].cost;
    if (cell.cost < 0) {
        if (id == m_nEnd || (discover && cell.cost == Unseen)) reach(id, from);
        return false;
    }
    const int weight = getWeightByIndex(id), cost = soFar + weight, former = cell.origin;
    if (cost >= cell.cost || former == from || !soFar) return false;
    cell.cost = cost;
    cell.origin = from;
    // The former neighbour could offer nothing while the way was its own. Now it may beat the new one.
    const int otherwise = m_aCells[former].cost;
    if (otherwise && otherwise + weight < cost) m_News.add(former);
    return true;
}

// The cell offers its way to its neighbours, and discovers those that nobody has seen.
void SearchRoad::GetSerNewWay(int cell) {
    for (int side = 0; side < Sides; ++side)
        if (const int next = beside(cell, side); next >= 0 && UpdatePointInfo(next, cell, true)) passOn(next);
}

// A cell that gained offers that to the known cells around it. One that gains by it goes first.
void SearchRoad::passOn(int cell) {
    m_vecSteps.push_back({cell, 0});
    while (!m_vecSteps.empty()) {
        auto& [at, side] = m_vecSteps.back();
        if (side == Sides) {
            m_vecSteps.pop_back();
            continue;
        }
        const int next = beside(at, side++);
        if (next >= 0 && UpdatePointInfo(next, at, false)) m_vecSteps.push_back({next, 0});
    }
}

// The end, or a cell that nobody has seen.
void SearchRoad::reach(int id, int from) {
    m_aCells[id].ground = m_pMap->getGridType(id);
    const int cost = m_aCells[from].cost + getWeightByIndex(id);
    if (id == m_nEnd) {
        if (m_nBestCost && cost >= m_nBestCost) return;
        m_nBestCost = cost;
        m_nBestParent = from;
    } else if (checkCanPass(id)) {
        m_aCells[id].cost = cost;
        m_aCells[id].origin = from;
        m_News.add(id);
        __builtin_prefetch(m_pMap->cell(2 * id - from)); // the next in line
    } else
        m_aCells[id].cost = Impassable;
}

bool SearchRoad::checkCanPass(int cell) const {
    if (m_pMap->cell(cell)->nBlock) return false;
    if (m_nMode == AnyGround || m_nMode == Unblocked) return true;
    if (m_nMode == NamedArea) {
        std::string name;
        return m_pMap->GetAreaName(cell, name) && name == m_strArea;
    }
    if (m_pMap->IsSelf(cell % Side, cell / Side)) return true;
    QV7UserDataSys* store = QV7UserDataSys::GetInstance();
    return m_nMode == GroupGround && store->GetSelfInfo()->getPlayerClubID() > 0 &&
           store->GetGridBelong(cell) == belong::Friendly;
}
