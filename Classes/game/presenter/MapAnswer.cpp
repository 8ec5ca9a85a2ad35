/*
 * Takes a map answer into the stored cells and brings the drawn map in line with them. A detailed
 * answer gives its players first; then come the stamps of squares, the cells, and last the
 * colours, which so have the final word on a cell's colour and flag. Each known cell goes through
 * readGrid, which updates the record and its icons, and then through showGrid, which draws it or
 * passes a tap on to the march screen. There may be no map on the screen: the data is stored all
 * the same and the drawing left out.
 */
#include "base/bounded.h"
#include "game/data/DataCalls.h"
#include "game/data/GridType.h"
#include "game/data/UserGrid.h"
#include "game/data/kinds.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/march/UIMarch.h"

// Cells of the world map. A detailed answer is about a tapped cell, or the surroundings of something that
// just happened, and tells the owner with each cell. In that of a whole window a cell only names the one it
// belongs to, and that cell's entry tells the owner.

namespace answers {
namespace {

struct MapGridOwnerInfo {
    int64_t id;
    std::string name;
    int32_t colour;
};
using Owners = std::unordered_map<int32_t, MapGridOwnerInfo>;

constexpr int PlainGround = 4; // tile
constexpr int SquareSize = 20;

// Cells are numbered row by row. Were MapWidth 600, cell 1205 would be at x 5, y 2.
int x(int cell) { return cell % MapWidth; }
int y(int cell) { return cell / MapWidth; }

// The player's own row is read into self() in place, and his technologies change only if the row
// has the list. Anyone else gets a fresh record, which the store takes over.
void readPlayers(JsonView list) {
    for (JsonView row : objects(list)) {
        const int64_t id = row["PLAYER_ID"].big();
        if (id == self().getPlayerID()) {
            readPlayerWhole(row, self());
            if (row["techlist"].isArray()) self().techList = numbers<std::list<int32_t>>(row["techlist"]);
        } else {
            auto player = std::make_unique<UserPlayerInfo>();
            readPlayerWhole(row, *player);
            store().InsertUserPlayerInfoByID(id, std::move(player));
        }
    }
}

// A famous city belongs to a group, so its owner is the clubid where the row has one, and the
// colour Own becomes Friendly. Other ground keeps gwid and its colour as sent.
MapGridOwnerInfo readOwner(JsonView row) {
    const bool isGroup = row["gt"].integer() == ground::FamousCity;
    const int colour = row["ccolor"].integer();
    return {row[isGroup && row.has("clubid") ? "clubid" : "gwid"].big(), nameOf(row["oname"]),
            isGroup && colour == colour::Own ? colour::Friendly : colour};
}

// Keyed by the cell's own number, which other cells name in "belong". Rows without a colour tell
// no owner and are left out; of two rows for one cell the first stays.
Owners readOwners(const std::vector<JsonView>& rows) {
    Owners owners;
    for (JsonView row : rows)
        if (row.has("ccolor")) owners.emplace(row["gid"].integer(), readOwner(row));
    return owners;
}

// Needs the old type, so readGrid calls it before it overwrites grid.type. A city that is still a
// city is left alone; one that turns into anything else, a base included, is wiped.
void wipeLostCity(CMap& map, const UserGrid& grid, int newType) {
    if ((grid.type != ground::City && grid.type != ground::Base) || grid.type == newType) return;
    map.BrushWithRuber(PlainGround, x(grid.id), y(grid.id), 1, 0);
    map.ClearGridLevel(grid.id);
    map.RemoveGridIcon(x(grid.id), y(grid.id), ShieldIcon);
    map.RemoveGridIcon(x(grid.id), y(grid.id), AbandonedIcon);
}

void setIcon(int cell, MapIcon icon, bool shown) {
    if (CMap* map = hub().map)
        (map->*(shown ? &CMap::AddGridIcon : &CMap::RemoveGridIcon))(x(cell), y(cell), icon);
}

// Uses the policy and owner of the cell, so both have to be set before the call.
void readCity(JsonView row, UserGrid& grid) {
    grid.cityId = row["cityid"].big();
    grid.cityName = nameOf(row["cname"]);
    grid.tile = row["oid"].integer();
    grid.ownerName = nameOf(row["oname"]);
    if (row.has("ccolor")) grid.colour = row["ccolor"].integer();
    setIcon(grid.id, ShieldIcon, grid.policy == policy::Neutrality);
    setIcon(grid.id, AbandonedIcon, row["abc"].flag());
    // A flag that is not set does not clear the mark here; a change of owner does, in
    // forgetFormerOwner.
    if (row["abc"].flag()) grid.abandoned = true;
    self().fixSelfCityList(grid.cityId, grid.ownerId);
}

// What was his on a cell that is another's now.
void forgetFormerOwner(UserGrid& grid, int64_t former) {
    if (former == grid.ownerId) return;
    grid.abandoned = false;
    if (former == self().getPlayerID()) setIcon(grid.id, CampIcon, false);
}

// In a window the owner is found in one of three ways. If the cell named by "belong" has an entry
// in owners, that one counts. If "belong" is 0 and the ground is no city, the cell is nobody's.
// Otherwise the owner stays as stored: a cell that belongs to 1205 keeps its owner when the answer
// has no entry for 1205.
void readGrid(JsonView row, UserGrid& grid, const Owners* owners) {
    const int type = row["gt"].integer();
    const int64_t former = grid.ownerId;
    if (hub().map) wipeLostCity(*hub().map, grid, type);
    grid.time = bounded(row["gut"]);
    grid.troopId = row["troopid"].big();
    grid.belong = readCell(row["belong"]);
    if (!owners) {
        const MapGridOwnerInfo owner = readOwner(row);
        grid.ownerId = owner.id;
        grid.ownerName = owner.name;
        // Without the key the colour read would be no real one, so the old colour stays.
        if (row.has("ccolor")) grid.colour = owner.colour;
    } else if (const auto owner = owners->find(grid.belong); owner != owners->end()) {
        grid.ownerId = owner->second.id;
        grid.ownerName = owner->second.name;
        grid.colour = owner->second.colour;
    } else if (!grid.belong && !ground::isCity(type)) { // nobody's again
        grid.ownerId = 0;
        grid.ownerName.clear();
        grid.colour = colour::Nobody;
    }
    // Comes after the new owner is set, as it compares the two, and before the icons and the
    // abandoned mark are read, or it would undo what this row says.
    forgetFormerOwner(grid, former);
    grid.type = type;
    if (row.has("cd")) grid.policy = row["cd"].integer();
    // Level, area and flag come from dataCalls by cell number, not from the row.
    const GridGround ground = dataCalls.mapCell(grid.id);
    grid.level = ground.level;
    grid.areaId = ground.areaId;
    grid.flag = ground.flag;
    // Any troop number but 0 shows the camp, and 0 takes it away. Cells of others are not touched.
    if (grid.ownerId == self().getPlayerID()) setIcon(grid.id, CampIcon, grid.troopId);
    if (ground::isCity(type)) readCity(row, grid);
}

void showGrid(const UserGrid& grid, bool isTapped) {
    const bool isCity = ground::isCity(grid.type);
    // The march screen is told 1 for a city and 2 for other ground; nothing is drawn for a tap.
    if (isTapped) return UIMarch::getInstance()->ongriddatarefresh(grid.id, isCity ? 1 : 2);
    if (!isCity || !hub().map) return;
    // Plain ground goes down first, then the city's tile on top of it.
    hub().map->BrushWithRuber(PlainGround, x(grid.id), y(grid.id), 1, 0);
    hub().map->BrushWithSingleIndex(grid.tile, x(grid.id), y(grid.id), 1, 0, -1);
}

void showEdges(JsonView body, int firstCell) {
    if (!hub().map) return;
    // A corner of 0 counts as none. Then the first known cell of the answer stands in with a
    // square of 20 by 20, and if there was none either, firstCell is still -1 and no edge is
    // shown.
    const int corner = readCell(body["mgridpos"]);
    if (corner) {
        hub().map->ShowEdge(x(corner), y(corner), body["mgridw"].integer(), body["mgridh"].integer());
    } else if (firstCell >= 0) {
        hub().map->ShowEdge(x(firstCell), y(firstCell), SquareSize, SquareSize);
    }
}

// The next request tells the server since when it needs changes.
void stamp(const auto& squares) {
    // Stamps are in milliseconds: second 90 is stored as 90000.
    const int64_t now = serverSeconds() * 1000;
    for (int32_t square : squares) store().InsertUserSquareByIndex(square, now);
}

void readGrids(JsonView body) {
    if (!body["mglist"].isArray()) return;
    const auto rows = objects(body["mglist"]);
    const bool isDetailed = body["mgridd"].flag(), isTapped = body["uiindex"].integer() == then::TappedCell;
    const Owners owners = isDetailed ? Owners() : readOwners(rows);
    int firstCell = -1;
    for (JsonView row : rows) {
        UserGrid* grid = row.has("gid") ? store().GetUserGridByID(row["gid"].integer()) : nullptr;
        if (!grid) continue;
        if (firstCell < 0) firstCell = grid->id;
        readGrid(row, *grid, isDetailed ? nullptr : &owners);
        showGrid(*grid, isTapped);
    }
    showEdges(body, firstCell);
    // A single row is about one cell, so no square is stamped and the view is not refreshed. An
    // empty list does go on: a window without changes is up to date too.
    if (rows.size() == 1) return;
    if (!isDetailed) stamp(store().SquaresOfWindow(readCell(body["mgridpos"])));
    if (hub().map) hub().map->RefreshView();
}

// Whose a cell is decides whether marches may cross it.
void readColours(JsonView body) {
    if (!body["mpl"].isArray()) return;
    if (hub().map && body.has("mpt")) hub().map->refreshStamp = body["mpt"].big();
    for (JsonView row : objects(body["mpl"])) {
        // Colours and cells are paired by index, and the shorter list sets the end: 5 colours with
        // 3 cells change 3 cells.
        const int count = std::min(row["mpc"].size(), row["mpp"].size());
        for (int i = 0; i < count; ++i) {
            UserGrid* grid = store().GetUserGridByID(row["mpp"][i].integer());
            if (!grid) continue;
            grid->colour = row["mpc"][i].integer();
            grid->flag = grid->colour != colour::Own && grid->colour != colour::Friendly;
            if (hub().map) hub().map->SetGridFlag(grid->id, grid->flag);
        }
    }
}

} // namespace

void map(LoginPresenter& game, const BaseResponse&, JsonView body) {
    if (body["mgridd"].flag()) readPlayers(body["modl"]);
    stamp(numbers<std::vector<int32_t>>(body["mgril"]));
    readGrids(body);
    readColours(body);
    release(game);
    CMiniMap* miniMap = hub().miniMap;
    // While rebuildAfterJump is still set, further answers leave both marks as they are.
    if (miniMap && !miniMap->rebuildAfterJump) miniMap->rebuildAfterJump = miniMap->m_bRefreshPending = true;
}

} // namespace answers
