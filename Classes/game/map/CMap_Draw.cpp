/*
 * Builds the scene of the map around a cell and keeps the pictures that it needs. RefreshView only
 * marks the scene as stale; Draw empties the root and adds anew what lies in the window, from the
 * topmost layer down to the ground. A cell's pictures are made when it is shown while its view is
 * dirty, and stay in that view between draws. Run stamps the views around the centre and lets
 * GarbageBack drop the pictures of those left unseen. Names take their plates from a pool that is
 * used from its start in each draw.
 */
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/scene/SpriteBatch.h"
#include "game/data/GridType.h"
#include "game/data/LangTable.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/cells.h"
#include "game/map/CMap.h"
#include "game/map/CMapSpriteManager.h"
#include "game/map/CMiniMap.h"
#include "game/map/MapCellView.h"
#include "game/map/MapClouds.h"
#include "game/map/MapPieces.h"
#include "game/net/CMainLoop.h"

#include <algorithm>
#include <iterator>

using eng::make;
using eng::Point;
using eng::Sprite;

namespace {

constexpr float NameMargin = 16;
constexpr int LevelPictures = 21;

eng::Ptr<eng::SpriteBatch> batch(const std::string& picture, int capacity = 100) {
    return make<eng::SpriteBatch>(picture + ".png", capacity);
}

void add(eng::Node* to, eng::Node* child) {
    if (child) to->addRenderChild(child, 0, true);
}

// Lands that a player can take show how well they are defended, and mountain passes do.
bool showsLevel(const MapCell& cell, int type) {
    constexpr int pass = 30;
    constexpr int plain[] = {
        ground::City, ground::Plain, ground::Base, 23, 24, 25, 27, 28, ground::FamousCity, 32};
    // This check comes first because buildCell and showCell use the level as an index into
    // m_vecLevels. A pass shows even level 0; other land needs a level above 0, no block and a
    // type outside the list.
    if (cell.nLevel < 0 || cell.nLevel >= LevelPictures) return false;
    return type == pass ||
           (cell.nLevel > 0 && !cell.nBlock && std::ranges::find(plain, type) == std::end(plain));
}

} // namespace

CMap::CMap() : m_pRoot(new eng::Node), clouds(std::make_unique<MapClouds>()) {
    setCamera(1);
    m_pOverlay = make<eng::Node>();
    for (int i = 0; i < LevelPictures; ++i) m_vecLevels.push_back(batch("level" + std::to_string(i)));
    loadFigures();
    iconBatches = {batch("camping"), batch("shield"), batch("battle"), batch("abandon")};
    plateBatch = batch("back");
    m_pSelect = make<Sprite>("select.png");
    m_pSelectIn = make<Sprite>("selectin.png");
    m_pCapital = make<Sprite>("capital.png");
    m_pSelectCity = make<Sprite>("selectcity.png");
    for (Sprite* flat : {m_pSelect.get(), m_pSelectIn.get()}) {
        flat->m_bPerspective = true;
        flat->m_nQuadHeight = int(CellHeight);
        flat->setAnchor({0.5f, 0});
    }
    if (hub().miniMap && hub().miniMap->m_pNode) clouds->load(hub().miniMap->m_pNode);
}

CMap::~CMap() { m_pRoot->drop(); }

void CMap::RefreshView() { isStale = true; }

void CMap::setLevelVisible(bool visible) {
    for (auto& level : m_vecLevels) level->setVisible(visible);
}

CMap::Window CMap::windowAround(int x, int y) const {
    // Both ends belong to the window. With 21 columns around x = 3 it runs from 0 to 13: it is cut
    // at the map's border, not moved along.
    return {std::max(0, x - m_nViewCols / 2), std::max(0, y - m_nViewRows / 2),
            std::min(x + m_nViewCols / 2, m_nWidth - 1), std::min(y + m_nViewRows / 2, m_nHeight - 1)};
}

MapCellView& CMap::view(int cell) {
    std::unique_ptr<MapCellView>& made = m_pCellViews[cell];
    if (!made) made = std::make_unique<MapCellView>();
    return *made;
}

// What is added first lies on top.
void CMap::Draw(int x, int y) {
    // Cleared at the start, so that a RefreshView during the drawing asks for another one.
    isStale = false;
    m_pRoot->removeAllRenderChild();
    m_pOverlay->removeAllRenderChild();
    if (m_pCells.empty()) return;
    const Window window = windowAround(x, y);
    const int64_t now = eng::clk::sec();

    for (const Figures& each : figures) add(m_pRoot, each.batch);
    for (auto& level : m_vecLevels) {
        level->removeAllRenderChild();
        add(m_pRoot, level);
    }
    for (auto& icons : iconBatches) add(m_pRoot, icons);
    add(m_pRoot, m_pCapital);
    add(m_pRoot, m_pSelectCity);
    showNames(x, y, window);
    add(m_pRoot, m_pSelect);
    add(m_pRoot, m_pSelectIn);
    clouds->addShadows(m_pRoot);
    auto addPieces = [this](auto& batches) {
        for (auto& pieces : batches) {
            pieces->setPos(Point{} - m_ptRootPos); // their places are those of the screen
            add(m_pRoot, pieces);
        }
    };
    addPieces(MapPieces::all().m_pArrow);
    addPieces(MapPieces::all().m_pArrow_enemy);
    addPieces(MapPieces::all().m_pEdge);
    // A node of their own puts the overlays above the ground of neighbouring cells too. It takes
    // its place among the layers here, though showCell fills it only later.
    add(m_pRoot, m_pOverlay);
    // A cell with a greater x or y stands higher on the screen and is added later than its
    // neighbour, so it lies beneath the one in front of it.
    for (int i = window.left; i <= window.right; ++i)
        for (int j = window.bottom; j <= window.top; ++j) showCell(i, j, now);
}

// -- Cells

void CMap::showCell(int x, int y, int64_t now) {
    MapCellView& shown = view(x + y * m_nWidth);
    const Point place = groundOf({float(x), float(y)}), half{HalfCell * m_fZoom, 0};
    shown.lastSeen = now;
    if (shown.dirty) buildCell(x, y, shown);
    if (shown.left) {
        shown.left->setPos(place);
        shown.right->setPos(place + half);
        add(m_pRoot, shown.left);
        add(m_pRoot, shown.right);
    }
    if (shown.ground) {
        shown.ground->setPos(place);
        add(m_pRoot, shown.ground);
    }
    if (shown.overlay) {
        shown.overlay->setPos(place - half * 7);
        add(m_pOverlay, shown.overlay);
    }
    if (shown.level) {
        // middleOf answers with a place on the screen, while these sprites are placed relative to
        // the root.
        shown.level->setPos(middleOf({float(x), float(y)}) - m_ptRootPos);
        shown.level->setScale(m_fZoom);
        // The index is read from the cell again, but its range was checked when the sprite was
        // built. A change of nLevel therefore has to mark the view dirty, or the sprite joins the
        // batch of another picture.
        add(m_vecLevels[m_pCells[x + y * m_nWidth].nLevel], shown.level);
    }
}

// Null when there is no picture. One of another kind than the cell wants is turned to fit.
static Sprite* pictureOf(int tile, int variant, int wanted, int anyKind) {
    int kind = wanted;
    Sprite* sprite = CMapSpriteManager::GetInstance()->GetSpriteClone(tile, variant, kind, anyKind);
    if (!sprite) return nullptr;
    sprite->m_bPerspective = true;
    // For borders and corners the low two bits of a kind tell left from right, the next two top
    // from bottom. Wanted 5 and given 6 differ by 3, so the picture is mirrored; 5 and 9 differ by
    // 12, so it is flipped; 5 and 10 differ by 15 and need both. Equal kinds leave it as it is.
    sprite->m_bMirrorX = (kind ^ wanted) & ~0xc;
    sprite->setFlipY((kind ^ wanted) & ~0x3);
    return sprite;
}

void CMap::buildCell(int x, int y, MapCellView& made) {
    constexpr int NoGround = 64, LeftOfTwo = 16, RightOfTwo = 32;
    const MapCell& cell = m_pCells[x + y * m_nWidth];
    made.dropPictures();
    made.dirty = false;
    if (cell.nGroundFlags != NoGround && (cell.nGroundTile || cell.nOverlayTile))
        made.ground = pictureOf(cell.nGroundTile, cell.nGroundVariant, cell.nGroundFlags, cell.nGroundParam);
    if (made.ground) {
        const bool isLeft = cell.nGroundFlags == LeftOfTwo,
                   isDouble = isLeft || cell.nGroundFlags == RightOfTwo;
        // A picture for two cells hangs by the middle of the half that is this cell's. Being 848
        // wide, it reaches 212 to the left and 636 to the right when the cell is the left one, and
        // the reverse when it is the right one.
        made.ground->setAnchor({!isDouble ? 0.5f : isLeft ? 0.25f : 0.75f, 0});
        if (isDouble) {
            made.ground->m_nQuadWidth = 848;
            made.ground->m_nQuadHeight = 540;
        }
        // Only a cell with a ground picture gets a level. The sprite takes its texture from the
        // batch that will draw it.
        if (showsLevel(cell, getGridType(x + y * m_nWidth)))
            made.level = make<Sprite>(m_vecLevels[cell.nLevel]->texture());
    }
    if (cell.nOverlayTile)
        made.overlay =
            pictureOf(cell.nOverlayTile, cell.nOverlayVariant, cell.nOverlayFlags, cell.nOverlayParam);
    if (made.overlay) {
        made.overlay->setAnchor({0, 0});
        made.overlay->m_nQuadWidth = 3000;
        made.overlay->m_nQuadHeight = 1528;
    }
}

void CMap::ClearGridLevel(int cell) {
    // The cast makes a negative cell huge, so one comparison turns away both ends. The view isn't
    // marked dirty here; a later rebuild brings the level back if showsLevel still agrees.
    if (size_t(cell) < m_pCellViews.size() && m_pCellViews[cell]) m_pCellViews[cell]->level = nullptr;
}

void CMap::Run(float) {
    if (m_pCells.empty()) return;
    const int64_t now = eng::clk::sec();
    const Window window = windowAround(int(m_ptViewCentre.x), int(m_ptViewCentre.y));
    // Draw stamps views too, but a view at rest may go without a draw for long. Without this step
    // its pictures would grow old and be dropped, so it has to come before GarbageBack.
    for (int x = window.left; x < window.right; ++x)
        for (int y = window.bottom; y < window.top; ++y)
            if (MapCellView* seen = m_pCellViews[x + y * m_nWidth].get()) seen->lastSeen = now;
    GarbageBack();
}

// A part of the map in each tick: pictures that nobody saw for a while go.
void CMap::GarbageBack() {
    constexpr int Step = 10000, Patience = 5, Side = MapWidth, Cells = Side * Side;
    const int from = m_nGarbageCursor, to = from + Step;
    // In whole seconds: a view last seen at 100 keeps its pictures until the clock shows 106.
    const int64_t before = eng::clk::sec() - Patience;
    for (int x = from % Side; x < std::min(to % Side, m_nWidth - 1); ++x)
        for (int y = from / Side; y < std::min(to / Side, m_nHeight - 1); ++y)
            if (MapCellView* old = m_pCellViews[x + y * m_nWidth].get(); old && old->lastSeen < before)
                old->dropPictures();
    m_nGarbageCursor = to % Cells;
}

void CMap::forgetView() {
    // The nodes give up their children before the views that own the pictures go. m_pCellViews
    // keeps its length, so views can be made again for the same map; cleanMap empties it.
    m_pRoot->removeAllRenderChild();
    m_pOverlay->removeAllRenderChild();
    for (auto& level : m_vecLevels) level->removeAllRenderChild();
    for (auto& icons : iconBatches) icons->removeAllRenderChild();
    m_listGridIcons.clear();
    m_mapTroopTracks.clear();
    for (auto& old : m_pCellViews) old.reset();
}

void CMap::cleanMap() {
    forgetView();
    m_pCells.clear();
    m_pCellViews.clear();
    m_nWidth = m_nHeight = 0;
    m_vecLandAreas.clear();
    m_vecSeaAreas.clear();
    m_vecTerminals.clear();
    m_listCities.clear();
}

// -- Names

static eng::Color colourOf(int relation) {
    static constexpr eng::Color colours[] = {{250, 240, 180}, {0, 168, 255}, {50, 200, 50}, {247, 58, 46}};
    return colours[relation >= 0 && relation < 4 ? relation : 0];
}

void CMap::showNames(int x, int y, const Window& window) {
    namesShown = 0;
    plateBatch->removeAllRenderChild();
    // The order matters when names run out: the listed cities take their share of MostNames before
    // the cells of the window do.
    showNPCCityName(x, y);
    for (int i = window.left; i <= window.right; ++i)
        for (int j = window.bottom; j <= window.top; ++j) {
            const int cell = i + j * m_nWidth, type = getGridType(cell);
            if (type != ground::City && type != ground::Base) continue;
            if (const UserGrid* grid = QV7UserDataSys::GetInstance()->GetUserGridByID(cell))
                showName(cell, grid->cityName.empty() ? grid->ownerName : grid->cityName, grid->colour);
        }
    // Added after the labels, so that the plates lie beneath them.
    add(m_pRoot, plateBatch);
}

int CMap::showNPCCityName(int x, int y) {
    constexpr int Reach = 15;
    const size_t before = namesShown;
    for (const _city& city : m_listCities) {
        const int cityX = city.cell % m_nWidth, cityY = city.cell / m_nWidth;
        if (std::abs(cityX - x) >= Reach || std::abs(cityY - y) >= Reach) continue;
        const UserGrid* grid = QV7UserDataSys::GetInstance()->GetUserGridByID(city.cell);
        // The areas of a map that is entered again stand twice in the list.
        if (!grid || !cell(city.cell) || IsInCity(cityX, cityY) != &city) continue;
        const std::string name = LangTable::getInstance()->getString("cityname", city.name);
        showName(city.cell, name == " " ? city.name : name, grid->colour);
    }
    return int(namesShown - before);
}

void CMap::showName(int cell, const std::string& name, int relation) {
    if (name.empty() || namesShown == MostNames) return;
    eng::Ptr<eng::TextNode>& label = view(cell).name;
    if (!label) label = make<eng::TextNode>(name, "Arial", NameSize);
    if (label->text() != name) label->setText(name);
    // Plates are made as needed and kept for later draws. If 12 exist, the first 12 names reuse
    // them and the thirteenth makes one more; the test against MostNames above ends the growth.
    if (namesShown == m_nNamePlates) m_pNamePlates[m_nNamePlates++] = make<Sprite>(plateBatch->texture());
    Sprite* plate = m_pNamePlates[namesShown++];
    const Point at{float(cell % m_nWidth), float(cell / m_nWidth)};
    for (Sprite* part : {static_cast<Sprite*>(label), plate}) {
        part->setPos(nameOf(at) - m_ptRootPos);
        part->setScale(m_fZoom);
    }
    const Mark& capital = m_ptMarkerCells[Capital];
    const float star = capital.isShown && at == capital.cell ? StarSide : 0;
    plate->setPos(plate->pos() - Point{star / 2 * m_fZoom, 0});
    // This has to follow setScale, which would undo it. A label 100 wide takes 100 + 2 * 16 = 132,
    // which at zoom 1 is a scale of 2 for a plate 66 wide. The capital's star adds its whole side
    // to the width, and half of it has moved the plate to the left.
    plate->setScaleX(m_fZoom * (label->size().w + star + 2 * NameMargin) / plate->size().w);
    label->setColor(colourOf(relation));
    add(m_pRoot, label);
    add(plateBatch, plate);
}
