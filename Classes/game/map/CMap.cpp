/*
 * Keeps the cells of the world map, reads and writes them as files, and answers what ground, land
 * area, owner or famous city a place has. Files hold the cells column by column while memory holds
 * them row by row, so each transfer swaps the order. Load or CreateCustomMap has to come first, as
 * the area file is read against the size of the map already there. Questions of ownership go to
 * the grid records in the store, not to the cells, and use the same cell number, x + y * width.
 */
#include "game/map/CMap.h"

#include "base/CKqFile.h"
#include "base/JsonView.h"
#include "game/data/GridType.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/vocabulary.h"
#include "game/map/CMapSpriteManager.h"
#include "game/map/MapCellView.h"
#include "game/map/MapFile.h"

#include <algorithm>
#include <cstdlib>

namespace {

// The map file is a header and the cells column by column.
struct Header {
    // The first two numbers aren't interpreted here: loading keeps them in headerValues and Save
    // writes them back.
    int32_t first, second, width, height;
};
struct StoredCell {
    int32_t block, groundParam, overlayParam, groundTile, overlayTile, groundFlags, groundVariant,
        overlayFlags, overlayVariant, area, level;
};
// Both structs are laid directly over the bytes of the file, 4 and 11 numbers of 4 bytes. Padding
// or an added field would shift every cell that follows.
static_assert(sizeof(Header) == 16 && sizeof(StoredCell) == 44);

// Leaves nOrigGroundTile alone, which the file doesn't hold; Load sets it afterwards.
void take(MapCell& cell, const StoredCell& from) {
    cell.nGroundTile = from.groundTile;
    cell.nOverlayTile = from.overlayTile;
    cell.nGroundVariant = from.groundVariant;
    cell.nOverlayVariant = from.overlayVariant;
    cell.nGroundFlags = from.groundFlags;
    cell.nOverlayFlags = from.overlayFlags;
    cell.nGroundParam = from.groundParam;
    cell.nOverlayParam = from.overlayParam;
    cell.nBlock = from.block;
    cell.nLevel = from.level;
    cell.nArea = from.area;
}

StoredCell stored(const MapCell& cell) {
    // The values go by position and are all plain numbers, so their order must match StoredCell
    // exactly; a swapped pair would still compile.
    return {cell.nBlock,          cell.nGroundParam, cell.nOverlayParam,  cell.nGroundTile,
            cell.nOverlayTile,    cell.nGroundFlags, cell.nGroundVariant, cell.nOverlayFlags,
            cell.nOverlayVariant, cell.nArea,        cell.nLevel};
}

// Null unless the file holds every cell that its header tells of.
const Header* wholeMap(const MapFile& file) {
    if (file.size() < sizeof(Header)) return nullptr;
    // Points into the file's own bytes, so the result is good only as long as the MapFile lives.
    const auto* header = reinterpret_cast<const Header*>(file.data());
    const size_t cells = (file.size() - sizeof(Header)) / sizeof(StoredCell);
    // Dividing avoids a product of width and height that could overflow. With 6 stored cells and a
    // height of 2, a width of 3 passes as 3 <= 6 / 2, and 4 fails. Bytes left over at the end are
    // accepted.
    const bool isWhole =
        header->width > 0 && header->height > 0 && size_t(header->width) <= cells / size_t(header->height);
    return isWhole ? header : nullptr;
}

// A row after the other, so that the cells are written in the order they lie in.
void readCells(std::vector<MapCell>& cells, const Header* header) {
    // The cells start right behind the header. On a map 600 wide and high, cell (2, 5) is number 2
    // * 600 + 5 = 1205 in the file and 2 + 5 * 600 = 3002 in memory.
    const auto* from = reinterpret_cast<const StoredCell*>(header + 1);
    for (int y = 0; y < header->height; ++y)
        for (int x = 0; x < header->width; ++x)
            take(cells[x + y * header->width], from[size_t(x) * header->height + y]);
}

// The cell that the record of this one refers to, or null.
const UserGrid* holder(const UserGrid& grid) {
    return grid.belong ? store().GetUserGridByID(grid.belong) : nullptr;
}

} // namespace

// -- Files

bool CMap::Load(const std::string& name) {
    const MapFile file(name);
    const Header* header = wholeMap(file);
    if (!header) return false;
    m_nWidth = header->width;
    m_nHeight = header->height;
    headerValues = {header->first, header->second};
    m_pCells.assign(size_t(m_nWidth) * m_nHeight, {});
    // Resizing alone would keep the views of the old map, so they are cleared first.
    m_pCellViews.clear();
    m_pCellViews.resize(m_pCells.size());
    readCells(m_pCells, header);
    for (MapCell& cell : m_pCells) cell.nOrigGroundTile = cell.nGroundTile;
    return true;
}

bool CMap::Reload(const std::string& name) {
    const MapFile file(name);
    const Header* header = wholeMap(file);
    // The size must be the same because the cells and their views are reused without being
    // resized.
    if (!header || header->width != m_nWidth || header->height != m_nHeight) return false;
    headerValues = {header->first, header->second};
    forgetView();
    readCells(m_pCells, header);
    RefreshView();
    return true;
}

bool CMap::LoadAreaInfo(const std::string& name) {
    MapFile file(name);
    // Two numbers for each cell, column by column as in the map file. Without a loaded map there
    // are no cells to fill, and the answer is false.
    std::vector<std::pair<int32_t, int32_t>> areas(m_pCells.size()); // behind a number that nobody needs
    if (areas.empty() || !file.read(areas.data(), areas.size() * sizeof areas[0])) return false;
    for (int y = 0; y < m_nHeight; ++y)
        for (int x = 0; x < m_nWidth; ++x) m_pCells[x + y * m_nWidth].nArea = areas[x * m_nHeight + y].second;

    // The areas come before the terminals, which refer to them by number. Those numbers count from
    // the start of m_vecLandAreas, so the list has to be empty when this begins.
    file.each(
        [&] {
            const int others = file.number();
            auto area = std::make_unique<LandArea>();
            area->name = file.text();
            area->value = file.number();
            // These numbers are of no use here, but must be read to get to the next area. The
            // check of the file ends the loop early if the count is larger than what is left.
            for (int i = 0; i < others && file.good(); ++i) file.number();
            return area;
        },
        [&](auto area) { m_vecLandAreas.push_back(std::move(area)); });
    file.each(
        [&] {
            auto terminal = std::make_unique<_terminal>();
            terminal->name = file.text();
            terminal->cells = file.numbers();
            // Numbers start at 1, so area 1 is at index 0; those out of range are skipped. The
            // plain pointer stays good while the list grows, since each area is allocated on its
            // own.
            for (int32_t number : file.numbers())
                if (number > 0 && number <= int(m_vecLandAreas.size()))
                    terminal->areas.emplace_back(number, m_vecLandAreas[number - 1].get());
            return terminal;
        },
        [&](auto terminal) {
            // The areas get their link back before the terminal is moved into the list; afterwards
            // the local pointer would be null.
            for (auto& [number, area] : terminal->areas) area->terminals.push_back(terminal.get());
            m_vecTerminals.push_back(std::move(terminal));
        });
    file.each(
        [&] {
            _city city;
            city.cell = file.number();
            city.name = file.text();
            city.value = file.number();
            city.size = file.number();
            city.list = file.numbers();
            return city;
        },
        [&](_city city) { m_listCities.push_back(std::move(city)); });
    return true;
}

bool CMap::Save(const std::string& name) const {
    CKqFile file(name.c_str(), CKqFileMode::MODE_BINARY | CKqFileMode::MODE_WRITE);
    const Header header{headerValues[0], headerValues[1], m_nWidth, m_nHeight};
    bool good = file.Write(&header, sizeof header) == sizeof header;
    std::vector<StoredCell> column(m_nHeight);
    const int bytes = int(column.size() * sizeof(StoredCell));
    for (int x = 0; x < m_nWidth; ++x) {
        for (int y = 0; y < m_nHeight; ++y) column[y] = stored(m_pCells[x + y * m_nWidth]);
        // One write for each column. A short one makes the answer false, though the remaining
        // columns are still tried.
        good &= file.Write(column.data(), bytes) == bytes;
    }
    return good;
}

bool CMap::Export2Json(const std::string& name) const {
    Json::Value list = Json::arrayValue;
    for (int x = 0; x < m_nWidth; ++x)
        for (int y = 0; y < m_nHeight; ++y) {
            // The list runs down the columns, but the number is the usual one: on a map 600 wide
            // the second entry has 600, not 1.
            const int id = x + y * m_nWidth;
            const MapCell& from = m_pCells[id];
            Json::Value& to = list.append(Json::objectValue);
            to["gb"] = from.nBlock;
            to["gid"] = id;
            to["gt"] = CMapSpriteManager::GetGridType(from.nGroundTile, from.nOverlayTile);
            to["gut"] = 0;
            to["grlv"] = 0;
            to["gai"] = from.nArea;
        }
    CKqFile file(name.c_str(), CKqFileMode::MODE_TEXT | CKqFileMode::MODE_WRITE);
    const std::string text = writeJson(list) + "\n";
    return file.Write(text.data(), int(text.size())) == int(text.size());
}

bool CMap::CreateCustomMap(int columns, int rows) {
    if (columns <= 0 || rows <= 0) return false;
    // Only after the size is checked, so that a bad one leaves the present map as it was.
    cleanMap();
    m_nWidth = columns;
    m_nHeight = rows;
    m_pCells.resize(size_t(m_nWidth) * m_nHeight);
    m_pCellViews.resize(m_pCells.size());
    return true;
}

// -- Cells

const MapCell* CMap::cell(int id) const { return size_t(id) < m_pCells.size() ? &m_pCells[id] : nullptr; }

int CMap::getGridType(int id) const {
    constexpr int Lake = 631, BlockSide = 6; // the overlay that makes the water of its block land
    const MapCell* at = cell(id);
    if (!at) return ground::Sea;
    if (at->nGroundTile) return ground::typeOfTile(at->nGroundTile);
    const int x = id % m_nWidth, y = id / m_nWidth;
    // A cell without a ground tile is judged by the first cell of its 6 x 6 block. At a width of
    // 600, cell 3008 is (8, 5), and its block starts at (6, 0).
    const MapCell& first = m_pCells[x - x % BlockSide + (y - y % BlockSide) * m_nWidth];
    return first.nOverlayTile == Lake ? ground::Plain : ground::Sea;
}

int CMap::getGridIndex(int id) const {
    const MapCell* at = cell(id);
    return at ? at->nArea : 0;
}

bool CMap::GetAreaName(int id, std::string& name) const {
    const int area = getGridIndex(id);
    if (area <= 0 || area > int(m_vecLandAreas.size())) return false;
    name = m_vecLandAreas[area - 1]->name;
    return true;
}

bool CMap::contains(int x, int y) const { return x >= 0 && x < m_nWidth && y >= 0 && y < m_nHeight; }

CMap::Window CMap::onMap(int x, int y, int64_t columns, int64_t rows) const {
    // The end is one past the last cell, hence the -1. At width 600, 20 columns from -5 give 0 to
    // 14, and from 595 they give 595 to 599. A window wholly to the left ends at -1, before its
    // start, and so is empty.
    const auto last = [](int64_t end, int side) { return int(std::clamp<int64_t>(end, 0, side)) - 1; };
    return {std::max(x, 0), std::max(y, 0), last(x + columns, m_nWidth), last(y + rows, m_nHeight)};
}

bool CMap::IsSelf(int x, int y) const {
    const int64_t self = store().GetSelfInfo()->getPlayerID();
    // Checked before the number is formed: on a map 600 wide, (-1, 1) would become 599, a cell at
    // the other edge.
    const UserGrid* grid = contains(x, y) ? store().GetUserGridByID(x + y * m_nWidth) : nullptr;
    if (!grid) return false;
    const UserGrid* city = holder(*grid);
    return grid->ownerId == self || (city && city->ownerId == self);
}

bool CMap::IsEnemy(int x, int y) const {
    if (!contains(x, y)) return true;
    const UserGrid* grid = store().GetUserGridByID(x + y * m_nWidth);
    if (!grid || !grid->belong) return false;
    const UserGrid* city = holder(*grid);
    // The cell's own owner counts first; without one, that of the cell it belongs to does. A cell
    // that belongs to no other was already answered with false.
    const int64_t owner = grid->ownerId || !city ? grid->ownerId : city->ownerId;
    const std::list<int64_t>& enemies = store().GetSelfInfo()->warList;
    return std::ranges::find(enemies, owner) != enemies.end();
}

const _city* CMap::IsInCity(int x, int y) const {
    auto covers = [&](const _city& city) {
        // Size 2 covers 3 x 3 cells around the centre and size 3 covers 5 x 5; any other size
        // covers the centre alone.
        const int reach = city.size == 2 || city.size == 3 ? city.size - 1 : 0;
        return std::abs(x - city.cell % m_nWidth) <= reach && std::abs(y - city.cell / m_nWidth) <= reach;
    };
    auto found = std::ranges::find_if(m_listCities, covers);
    return found == m_listCities.end() ? nullptr : &*found;
}

void CMap::SetGridFlag(int id, bool blocked) {
    // As an unsigned number a negative id is larger than any size, so one comparison rejects both
    // ends.
    if (size_t(id) < m_pCells.size()) m_pCells[id].nBlock = blocked;
}
