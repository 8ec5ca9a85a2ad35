/*
 * Turns cells into places on the screen and back, and moves the view over the map. The cells form
 * a diamond grid whose tile sizes setCamera derives from the zoom, together with the static camera
 * fields that sprites share. Dragging, zooming, jumping and following a troop end in lookAt, which
 * limits the centre, sets the root's position from it and marks the picture as stale. From touch
 * to release, s_bMapMoved and s_fMoveLength tell a tap from a drag.
 */
#include "engine/core/log.h"
#include "engine/scene/Sprite.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/UserTroop.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/map/MapClouds.h"
#include "game/map/UI_GroupMap.h"
#include "game/net/CMainLoop.h"
#include "game/ui/march/UIMarch.h"

#include <algorithm>
#include <cmath>

using eng::Point;
using eng::Sprite;

namespace {

constexpr Point AboveMiddle{0, 0.3f * CellHeight};
constexpr float ScreenHeight = 1080;
constexpr float Smallest = 1, Largest = 1.5f; // zoom

// Undoes the perspective.
Point onGround(Point screen) {
    // y has to come first, since x spreads with it. At zoom 1, near is 7000: the screen point
    // (1060, 700) gives y = 7000 * 700 / 6300 = 778 and x = 960 + 100 * 7778 / 7000 = 1071. `up`
    // must stay below near, or the division fails.
    const float near = Sprite::_fCameraNear, up = screen.y - Sprite::_fCameraPosY;
    const float y = near * screen.y / (near - up);
    return {Sprite::_fCameraPosX + (screen.x - Sprite::_fCameraPosX) * (near + y) / near, y};
}

} // namespace

// -- Cells and the screen

void CMap::setCamera(float zoom) {
    m_fZoom = Sprite::_fScale = zoom;
    m_fTileWidth = HalfCell * zoom;
    m_fTileHeight = CellHeight * zoom;
    Sprite::_fCameraNear = 7000 * zoom;
    Sprite::_fCameraPosX = 960;
    Sprite::_fCameraPosY = 0;
    Sprite::_fCameraPosZ = 200;
}

// The lower corner of a cell, less half a cell: there its picture hangs.
Point CMap::groundOf(Point cell) const {
    return {(cell.x - cell.y - 1) * m_fTileWidth, (cell.x + cell.y) * m_fTileHeight / 2};
}

Point CMap::middleOf(Point cell, Point aside) const {
    const Point place{(cell.x - cell.y) * m_fTileWidth - HalfCell, (cell.x + cell.y + 1) * m_fTileHeight / 2};
    return Sprite::project(m_ptRootPos + place + aside * m_fZoom);
}

Point CMap::ConvertGrid(int cell) const {
    return m_nWidth ? middleOf({float(cell % m_nWidth), float(cell / m_nWidth)}, AboveMiddle) : Point{};
}

Point CMap::nameOf(Point cell) const { return middleOf(cell, AboveMiddle) + Point{0, 50 * m_fZoom}; }

Point CMap::inCells(Point way) const {
    // Solves across = x - y and up = x + y for the cell. It adds no offset, so it serves for
    // distances as well as places: one m_fTileWidth to the right is (0.5, -0.5).
    const float across = way.x / m_fTileWidth, up = way.y / (m_fTileHeight / 2);
    return Point{up + across, up - across} * 0.5f;
}

void CMap::ConvertScreen(float& x, float& y, Point screen) const {
    // Adding HalfCell takes back what middleOf subtracts, so the middle of cell (3, 1) comes out
    // as (3.5, 1.5).
    const Point place = inCells(onGround(screen) - m_ptRootPos + Point{HalfCell, 0});
    x = place.x;
    y = place.y;
}

void CMap::ConvertScreen(int& cell, Point screen) const {
    int x, y;
    cell = switchRootPosToMapCoordinate(screen, x, y) ? x + y * m_nWidth : -1;
}

bool CMap::switchRootPosToMapCoordinate(Point screen, int& x, int& y) const {
    Point place;
    ConvertScreen(place.x, place.y, screen);
    // A bare int() would turn -0.5 into 0 and count a point beside the map as its first column.
    x = int(std::floor(place.x));
    y = int(std::floor(place.y));
    return contains(x, y);
}

float CMap::getAngle(Point from, Point to) {
    // 0 points to greater y and 90 to greater x; a step to smaller x alone gives -90, which
    // becomes 270.
    const float angle = std::atan2(to.x - from.x, to.y - from.y) * float(180 / M_PI);
    return angle < 0 ? angle + 360 : angle;
}

// -- Moving the view

// The cell to stand in the middle of the screen. The outermost ones never do.
void CMap::lookAt(Point cell) {
    constexpr Point middle{1166, 486}; // on the ground
    // The inner max keeps the upper limit from falling below the lower one on a map of fewer than
    // three cells, which std::clamp doesn't allow. With a width of 100, x stays within 1 and 98.
    m_ptViewCentre = {std::clamp(cell.x, 1.f, std::max(1.f, m_nWidth - 2.f)),
                      std::clamp(cell.y, 1.f, std::max(1.f, m_nHeight - 2.f))};
    const auto [x, y] = m_ptViewCentre;
    m_ptViewPos = {-x, -y};
    m_ptRootPos = middle - Point{(x - y) * m_fTileWidth, (x + y) * m_fTileHeight / 2};
    m_pRoot->setPos(m_ptRootPos);
    RefreshView();
}

void CMap::moveBy(Point way) {
    const Point before = m_ptRootPos;
    // The clouds get the shift that really came about, which can be shorter than `way` when lookAt
    // stops at the border.
    lookAt(m_ptViewCentre - inCells(way));
    clouds->move(m_ptRootPos - before);
    UIMarch::getInstance()->onmapmoved();
}

// The focus lies flat, and grows with the ground.
void CMap::setNodeScale(float scale) {
    setCamera(m_fZoom);
    m_pCapital->setScale(scale);
    m_pSelectCity->setScale(scale);
    clouds->setScale(scale);
}

void CMap::changeZoom(float zoom) {
    setCamera(std::clamp(zoom, Smallest, Largest));
    setNodeScale(m_fZoom);
    lookAt(m_ptViewCentre);
}

void CMap::ZoomIn(float step) { changeZoom(m_fZoom - step); }
void CMap::ZoomOut(float step) { changeZoom(m_fZoom + step); }
void CMap::setZoom(float zoom) { changeZoom(zoom); }

// -- Fingers

void CMap::ProcTouchDownEvent(eng::Node*, const Point&) {
    s_bMapMoved = false;
    s_fMoveLength = 0;
}

void CMap::ProcHoldEvent(eng::Node*, const Point&) {}

void CMap::ProcDragEvent(eng::Node*, const Point& point, const Point& before, bool refresh) {
    s_fMoveLength += distance(point, before);
    // Movement below the threshold counts towards it but shifts nothing, so a trembling finger
    // still taps.
    if (s_fMoveLength < SteadyFinger) return;
    s_bMapMoved |= point != before;
    moveBy({point.x - before.x, before.y - point.y});
    if (refresh) askServer();
}

void CMap::ProcReleaseEvent(eng::Node*, const Point& point) {
    int x, y;
    const bool isTap = !s_bMapMoved || s_fMoveLength < SteadyFinger;
    if (!isTap) eng::logLine("movelength = %f", s_fMoveLength);
    if (switchRootPosToMapCoordinate({point.x, ScreenHeight - point.y}, x, y) && isTap)
        hub().DoClickGrid(x + y * m_nWidth);
    s_bMapMoved = false;
    s_fMoveLength = 0;
    UI_GroupMap::getInstance()->showAreaName(false);
}

// The finger rests wherever it will: what came into view lies around the middle.
void CMap::ProcRefreshMapEvent(const Point&) { askServer(); }

void CMap::askServer() {
    constexpr int range = 20;
    const int x = int(m_ptViewCentre.x), y = int(m_ptViewCentre.y);
    hub().DoRefreshMapInfo(QV7UserDataSys::GetInstance()->GetSelfInfo()->capitalRegion, x + y * m_nWidth,
                           range, false, 0);
    if (!hub().miniMap) return;
    hub().miniMap->RefreshView(x, y);
    hub().miniMap->rebuildAfterJump = false; // the answer brings more
}

// -- Jumps

void CMap::jumpTo(Point cell) {
    lookAt(cell);
    UIMarch::getInstance()->onmapmoved();
    askServer();
    UI_GroupMap::getInstance()->showAreaName(false);
}

void CMap::MovotoTarget(int x, int y) {
    // Otherwise follow() would draw the view back to the troop.
    stopTracking();
    jumpTo({float(x), float(y)});
    s_bMapMoved = true; // the finger that chose the place taps no cell
    s_fMoveLength = SteadyFinger;
}

static bool stands(const UserTroop& troop) {
    return troop.state == 1 || troop.state == 2 || troop.state == 4;
}

void CMap::MoveToTroop(int64_t id) {
    const UserTroop* troop = QV7UserDataSys::GetInstance()->GetUserTroopByID(id);
    if (troop && stands(*troop)) {
        MovotoTarget(troop->x, troop->y);
        hub().DoClickGrid(troop->x + troop->y * m_nWidth);
        return;
    }
    const auto track = m_mapTroopTracks.find(id);
    if (track == m_mapTroopTracks.end()) return;
    jumpTo(placeOf(track->second));
    // Set after the jump, together with the clock, so that follow() takes over from here and waits
    // its full time before the next request.
    m_nTrackTroopId = id;
    m_dLastTrackRefresh = m_dMapClock;
}

void CMap::stopTracking() { m_nTrackTroopId = 0; }

void CMap::follow() {
    constexpr double RefreshTime = 5; // seconds
    if (!m_nTrackTroopId) return;
    const UserTroop* troop = QV7UserDataSys::GetInstance()->GetUserTroopByID(m_nTrackTroopId);
    if (troop && stands(*troop)) return stopTracking();
    const auto track = m_mapTroopTracks.find(m_nTrackTroopId);
    if (track == m_mapTroopTracks.end()) return;
    // After five seconds the jump is made anew for the sake of its request to the server, which
    // also restarts the count.
    if (m_dMapClock > m_dLastTrackRefresh + RefreshTime) return MoveToTroop(m_nTrackTroopId);
    const Point before = m_ptRootPos;
    lookAt(placeOf(track->second));
    clouds->move(m_ptRootPos - before);
}
