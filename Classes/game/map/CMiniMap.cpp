/*
 * Draws the cells around the middle of the view as dots on a slanted small map, with a coordinate
 * label, and handles fingers on it. Changes only ask for a refresh; the next Run that isn't paused
 * clears the dots, adds one for each cell to which dotOf gives a kind, and then the club capitals.
 * LoadMiniMap has to come first, since without a background Run keeps the request waiting.
 * SwitchState moves that one background between its own node and a screen, and the finger methods
 * act by the state it sets.
 */
#include "game/map/CMiniMap.h"

#include "engine/engine.h"
#include "game/data/LangTable.h"
#include "game/data/MapRecords.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/cells.h"
#include "game/map/CMap.h"
#include "game/map/UI_GroupMap.h"
#include "game/net/CMainLoop.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

using eng::make;
using eng::Point;

namespace {

constexpr Point ScreenMiddle{960, 540};
constexpr float ScreenHeight = 1080;
constexpr float Large = 3; // times its size on a screen
constexpr int Reach = 30;  // cells from the middle
constexpr float HalfWidth = 236, HalfHeight = 118;
constexpr int AboveClouds = 20000;
constexpr float LabelPlace = -135, LabelMargin = 20, LabelHeight = 44;

bool isIn(int tile, int first, int last) { return tile >= first && tile <= last; }

} // namespace

CMiniMap::CMiniMap() : m_pNode(new eng::Node) {}
CMiniMap::~CMiniMap() { m_pNode->drop(); }

void CMiniMap::LoadMiniMap(const std::string&) {
    static constexpr const char* pictures[] = {"dotallycapital", "dotwarcapital", "dotself",
                                               "dotally",        "dotenemy",      "dotneutral",
                                               "dotcity",        "dotmoutain",    "dotwater"};
    // The window is 60 by 60 cells, so a single kind may need up to 3600 dots.
    constexpr int MostDots = 4 * Reach * Reach;
    m_pBackground = make<eng::Node>();
    m_pBackground->setPos({m_nCentreX, m_nCentreY});
    m_pNode->addChild(m_pBackground, AboveClouds);
    m_pBackground->addChild(make<eng::Sprite>("minimap.png"));
    // Runs backwards so that the batches of the capitals are added after those of land and water.
    // The pictures have to follow the order of Dot.
    for (int kind = Dots - 1; kind >= 0; --kind) {
        const std::string file = pictures[kind] + std::string(".png");
        auto& [batch, dot] = layers[kind];
        batch = make<eng::SpriteBatch>(file, MostDots);
        m_pBackground->addChild(batch);
        auto* model = make<eng::Sprite>(file);
        // The model only lends its quad, which is moved by half its size to put its middle at 0.
        // add() then just shifts it to its place.
        dot = model->quad();
        for (eng::Vertex* corner : {&dot.tl, &dot.bl, &dot.tr, &dot.br}) {
            corner->x -= model->size().w / 2;
            corner->y -= model->size().h / 2;
        }
    }
    m_pCameraFrame = make<eng::Sprite>("minimap_camera.png");
    m_pBackground->addChild(m_pCameraFrame);
    m_pLabelPlate = make<eng::ImageView>();
    m_pLabelPlate->load("ui_kit/dark.png");
    m_pLabelPlate->setNine(true);
    m_pCoordLabel = make<eng::TextNode>("[0,0]", "Arial", 30);
    for (eng::Node* node : {static_cast<eng::Node*>(m_pLabelPlate), static_cast<eng::Node*>(m_pCoordLabel)}) {
        node->setPos({0, LabelPlace});
        m_pBackground->addChild(node);
    }
}

void CMiniMap::Pause(bool paused) { m_bPaused = paused; }

void CMiniMap::Run(float) {
    // The flag is cleared only when drawing follows, so a request outlasts a pause.
    if (m_bPaused || !m_bRefreshPending || !m_pBackground) return;
    m_bRefreshPending = false;
    drawDots();
}

// -- The dots

void CMiniMap::drawDots() {
    // Emptied before the map is looked up, so that no old dots remain when there is none.
    for (Layer& layer : layers) layer.batch->quads().clear();
    const CMap* map = hub().map;
    if (!map) return;
    middleX = int(map->m_ptViewCentre.x);
    middleY = int(map->m_ptViewCentre.y);
    const int left = middleX - Reach, bottom = middleY - Reach;
    // `right` and `top` are exclusive, hence the - 1 in the inclusive test for capitals below.
    const int right = std::min(middleX + Reach, map->m_nWidth - 1);
    const int top = std::min(middleY + Reach, map->m_nHeight - 1);
    for (int y = std::max(bottom, 0); y < top; ++y)
        for (int x = std::max(left, 0); x < right; ++x)
            if (const Dot kind = dotOf(x + y * map->m_nWidth); kind != Dots) add(kind, x, y);
    for (const Capital& capital : m_listClubCapitals)
        if (isIn(capital.x, left, right - 1) && isIn(capital.y, bottom, top - 1))
            add(capital.war ? WarCapital : AllyCapital, capital.x, capital.y);
}

void CMiniMap::add(Dot kind, int x, int y) {
    const int dx = x - middleX, dy = y - middleY;
    // Turns the grid into a diamond, cut to whole numbers towards 0: three cells along x give (10,
    // 5), three along y give (-10, 5).
    const Point place{float(7 * (dx - dy) / 2), std::trunc(float(2 * (dx + dy)) * 0.85f)};
    // A copy, so the centred model quad stays as it is for the next dot.
    eng::Quad quad = layers[kind].dot;
    for (eng::Vertex* corner : {&quad.tl, &quad.bl, &quad.tr, &quad.br}) {
        corner->x += place.x;
        corner->y += place.y;
    }
    layers[kind].batch->quads().updateQuad(quad);
}

// `Dots` for plain land.
CMiniMap::Dot CMiniMap::dotOf(int id) const {
    constexpr int Pass = 1160, Base = 1150, FirstCity = 1200;
    const MapCell& cell = *hub().map->cell(id);
    const int tile = cell.nGroundTile;
    // Comes before water, so a mountain tile stays one whatever its overlay.
    if (isIn(tile, 300, 399)) return Mountain;
    for (int each : {tile, cell.nOverlayTile})
        if (each == 1 || each == 10) return Water;
    // Must stand before the next test, which makes plain land of the other tiles below 1200 except
    // 1150.
    if (isIn(tile, 1170, 1199) || tile == Pass || isIn(tile, 104, 107)) return City;
    if (tile < FirstCity && tile != Base) return Dots;
    constexpr Dot colours[] = {Neutral, Self, Ally, Enemy};
    const UserGrid* grid = QV7UserDataSys::GetInstance()->GetUserGridByID(id);
    // A cell without a record or with a colour outside 0 to 3 shows as plain land; colour 1 gives
    // Self.
    return grid && isIn(grid->colour, 0, 3) ? colours[grid->colour] : Dots;
}

void CMiniMap::SetPixelValue(int x, int y, eng::Color colour) {
    colour.a = 255;
    // The line x + y = 600 falls on height 0: (400, 200) gives 200 * 106 / 300, cut to 70, and 0.
    m_listPixels.push_back({(x - y) * 106 / 300, ((x + y) * 54 - 32400) / 300, 2, colour});
}

void CMiniMap::RefreshView(int x, int y) {
    // Set before the checks, so the dots are redrawn even when the cell has no record and the
    // label keeps its old text.
    m_bRefreshPending = true;
    const UserGrid* grid = QV7UserDataSys::GetInstance()->GetUserGridByID(cellAt(x, y));
    if (!grid || !m_pBackground) return;
    std::string name;
    if (QV7UserDataSys::GetInstance()->GetSelfInfo()->capitalRegion) {
        const GameGroupMap* region = UI_GroupMap::regionOf(grid->areaId);
        if (region && region->open == 1) name = region->name + " ";
    } else
        name = LangTable::getInstance()->getString("quest", "newbiearea");
    m_pCoordLabel->setText(name + "[" + std::to_string(x) + "," + std::to_string(y) + "]");
    // Has to follow setText, since the width is that of the new text.
    m_pLabelPlate->setSize({m_pCoordLabel->size().w + 2 * LabelMargin, LabelHeight});
}

// -- The capitals of groups at war with the player's own, and of allied ones

void CMiniMap::SetCapital(int, int) {}

void CMiniMap::ClearClubCapital() {
    m_listClubCapitals.clear();
    m_bRefreshPending = true;
}

void CMiniMap::AddClubCapital(int x, int y, const std::string&, bool war) {
    m_listClubCapitals.push_back({x, y, war});
    // Only marked, so a whole list of capitals added before the next Run costs one drawing.
    m_bRefreshPending = true;
}

// -- Fingers

int CMiniMap::ProcReleaseEvent(eng::Node*, const Point& point) {
    moveLength = 0;
    // The release that ends a drag on the small map is no tap. Reading the flag also resets it for
    // the next touch.
    if (std::exchange(s_bDragged, false) || !m_pBackground) return m_bExpanded;
    // Touches count y from the top, nodes from the bottom.
    const Point from = Point{point.x, ScreenHeight - point.y} - Point{m_nCentreX, m_nCentreY};
    // Tests for the diamond: 118 across and 50 up is 0.5 + 0.42 and a hit, 118 and 60 is 0.5 +
    // 0.51 and a miss.
    return m_bExpanded || std::abs(from.x) / HalfWidth + std::abs(from.y) / HalfHeight < 1;
}

int CMiniMap::ProcDragEvent(eng::Node*, const Point& point, const Point& before) {
    // Expanded, the map follows the finger, with y turned round: from 500 to 480 moves it up by
    // 20. Otherwise the travel is summed up, and from SteadyFinger on the touch counts as a drag.
    if (m_bExpanded)
        m_pBackground->setPos(m_pBackground->pos() + Point{point.x - before.x, before.y - point.y});
    else
        s_bDragged = (moveLength += distance(point, before)) >= SteadyFinger;
    return m_bExpanded;
}

// `screen` must be given for expanding; for going back it isn't used.
void CMiniMap::SwitchState(bool expanded, eng::Node* screen) {
    if (!m_pBackground) return;
    m_bExpanded = expanded;
    (expanded ? screen : m_pNode)->addChild(m_pBackground, AboveClouds);
    // Set anew because the parent has changed, which also undoes drags made while expanded.
    m_pBackground->setPos(expanded ? ScreenMiddle : Point{m_nCentreX, m_nCentreY});
    m_pBackground->setScale(expanded ? Large : 1);
    m_pCoordLabel->setVisible(!expanded);
    m_pLabelPlate->setVisible(!expanded);
}
