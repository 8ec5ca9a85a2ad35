/*
 * Places what lies over the map's cells: blinking and fixed markers, rows of icons, and figures of
 * marching troops. RunPosition drives it: it advances the map clock, follows the view, redraws a
 * stale map and only then places things, from the zoom and root position that hold by then. The
 * setters for markers and icons merely store cells and sprites, which get their place in the next
 * run. Figures need loadFigures to have run, since lookOf answers an index into its list.
 */
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/gfx/fonts.h"
#include "engine/scene/SpriteBatch.h"
#include "game/data/DataCalls.h"
#include "game/data/kinds.h"
#include "game/map/CMap.h"
#include "game/map/MapClouds.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

using eng::make;
using eng::Point;
using eng::Sprite;

void CMap::RunPosition() {
    double now;
    if (!eng::clk::now(now)) return eng::logLine("error in gettimeofday");
    // The first call sets both clocks to the same moment, so `passed` is 0 and not the full clock
    // value.
    if (!m_dLastTime) m_dMapClock = m_dLastTime = now;
    const double passed = now - std::exchange(m_dLastTime, now);
    m_dMapClock += passed;
    follow();
    if (isStale) Draw(int(-m_ptViewPos.x), int(-m_ptViewPos.y));
    placeMarkers();
    placeIcons();
    clouds->run(passed, m_fZoom, m_ptRootPos);
    // ClearArrow() raises this flag while it goes through the tracks that moveFigures reads.
    if (!m_bArrowsBusy) moveFigures();
}

// -- Markers

void CMap::ShowFocusOnPos(int x, int y) { m_ptMarkerCells[Focus] = {{float(x), float(y)}, true}; }
void CMap::HideFocus() { m_ptMarkerCells[Focus].isShown = false; }
void CMap::SetSelectCity(int x, int y) { m_ptMarkerCells[SelectedCity] = {{float(x), float(y)}, true}; }

void CMap::SetCapital(int x, int y, const std::string& name) {
    m_ptMarkerCells[Capital] = {{float(x), float(y)}, true};
    m_fCapitalNameWidth = eng::fonts::measure(name, "Arial", NameSize).w;
}

void CMap::placeMarkers() {
    constexpr int MarkerSprites = 4, Blink = 51; // each sprite counts one in every frame
    const auto& [focus, capital, selectedCity] = m_ptMarkerCells;
    m_nBlinkCount += MarkerSprites;
    if (m_nBlinkCount >= Blink) m_bBlinkAlt = !m_bBlinkAlt;
    // Keeps the remainder: from 0, 13 runs reach 52, swap the two pictures and leave 1.
    m_nBlinkCount %= Blink;
    m_pSelect->setVisible(focus.isShown && !m_bBlinkAlt);
    m_pSelectIn->setVisible(focus.isShown && m_bBlinkAlt);
    for (Sprite* sprite : {m_pSelect.get(), m_pSelectIn.get()}) sprite->setPos(groundOf(focus.cell));

    // Half the name and a gap, before zoom: a name 100 wide gives 80, which is 40 at zoom 0.5.
    const float beside = m_fCapitalNameWidth / 2 + 30;
    m_pCapital->setVisible(capital.isShown);
    m_pSelectCity->setVisible(selectedCity.isShown);
    m_pCapital->setPos(nameOf(capital.cell) - Point{beside * m_fZoom, 0} - m_ptRootPos);
    m_pSelectCity->setPos(middleOf(selectedCity.cell) - m_ptRootPos);
}

// -- Icons

void CMap::AddGridIcon(int x, int y, int kind) {
    // The kind has to be in range because it indexes iconBatches below.
    if (!contains(x, y) || kind < CampIcon || kind > AbandonedIcon) return;
    std::vector<_mapnode>& icons = m_listGridIcons[x + y * m_nWidth];
    if (std::ranges::find(icons, kind, &_mapnode::m_nKind) != icons.end()) return;
    eng::SpriteBatch& batch = *iconBatches[kind - CampIcon];
    // New icons go to the front, which placeIcons makes the left end of the row.
    icons.insert(icons.begin(), {make<Sprite>(batch.texture()), {float(x), float(y)}, kind});
    batch.addRenderChild(icons[0].m_pSprite, 0, true);
}

void CMap::RemoveGridIcon(int x, int y, int kind) {
    if (contains(x, y)) removeIcons(m_listGridIcons.find(x + y * m_nWidth), kind);
}

void CMap::RemoveAllFightIcon() {
    // Erasing a cell invalidates its iterator, so the next one comes from removeIcons.
    for (auto icons = m_listGridIcons.begin(); icons != m_listGridIcons.end();)
        icons = removeIcons(icons, FightIcon);
}

// Answers the next cell's icons.
CMap::Icons::iterator CMap::removeIcons(Icons::iterator icons, int kind) {
    if (icons == m_listGridIcons.end()) return icons;
    // A kind without a batch does no harm here, as the batch is indexed only for an icon that
    // matched.
    std::erase_if(icons->second, [&](const _mapnode& icon) {
        if (icon.m_nKind == kind) iconBatches[kind - CampIcon]->removeRenderChild(icon.m_pSprite);
        return icon.m_nKind == kind;
    });
    // Emptied cells must leave the list: placeIcons takes size() - 1, which would wrap round at 0.
    return icons->second.empty() ? m_listGridIcons.erase(icons) : std::next(icons);
}

// Side by side, between the level and the name.
void CMap::placeIcons() {
    constexpr float Distance = 80, Up = 58;
    for (auto& [cell, icons] : m_listGridIcons) {
        // Centres the row: one icon sits at 0, two at -40 and 40, three at -80, 0 and 80.
        float aside = -Distance * float(icons.size() - 1) / 2;
        for (_mapnode& icon : icons) {
            icon.m_pSprite->setPos(middleOf(icon.m_ptCell, {aside, Up}) - m_ptRootPos);
            icon.m_pSprite->setScale(m_fZoom);
            aside += Distance;
        }
    }
}

// -- Figures of marching troops

namespace {

constexpr int AnyOther = figure::Dispatch;
struct FigureLook {
    bool isEnemy;
    int kind;
    const char* picture;
};
// The first fit wins, so the AnyOther line has to stay last on its side. An enemy convoy passes
// scouts and conquerors and gets map_enemy. The order also numbers `figures`.
constexpr FigureLook looks[] = {
    {false, figure::Scouts, "invest"},
    {false, figure::Conquerors, "conquer"},
    {false, figure::Raiders, "map"},
    {false, figure::Convoy, "transport"},
    {false, AnyOther, "dispatch"},
    {true, figure::Scouts, "invest_enemy"},
    {true, figure::Conquerors, "conquer_enemy"},
    {true, AnyOther, "map_enemy"},
};

size_t lookOf(const _trooptrack& track) {
    const int kind = track.kind & 0xffff;
    auto fits = [&](const FigureLook& look) {
        return look.isEnemy == track.isEnemy() && (look.kind == kind || look.kind == AnyOther);
    };
    return size_t(std::ranges::find_if(looks, fits) - looks);
}

// Length of a straight leg. On a map 10 wide, 12 to 17 gives 5 across; 12 to 42 gives 0 across and
// so 3 rows.
int steps(int from, int to, int width) {
    const int across = std::abs(to % width - from % width);
    return across ? across : std::abs(to / width - from / width);
}

} // namespace

void CMap::loadFigures() {
    for (const FigureLook& look : looks)
        figures.push_back({make<eng::SpriteBatch>(std::string(look.picture) + ".png", 100), {}});
}

// The cell that the troop has reached, with its fractions.
Point CMap::placeOf(const _trooptrack& track) const {
    const std::vector<int>& route = track.route;
    auto at = [&](int cell) { return Point{float(cell % m_nWidth), float(cell / m_nWidth)}; };
    const double now = m_dMapClock - double(dataCalls.timeOffset()),
                 whole = double(track.finish - track.begin);
    // A time span of zero or less counts as arrived.
    const double share = whole > 0 ? std::clamp((now - double(track.begin)) / whole, 0., 1.) : 1;
    float left = 0;
    for (size_t i = 1; i < route.size(); ++i) left += float(steps(route[i - 1], route[i], m_nWidth));
    // The steps gone are used up leg by leg. With width 10 and route 0, 4, 24 there are 6 steps:
    // half of them end at (3, 0), five at (4, 1).
    left *= float(share);
    for (size_t i = 1; i < route.size(); ++i) {
        const float length = float(steps(route[i - 1], route[i], m_nWidth));
        const Point from = at(route[i - 1]);
        // `left` never drops below 0, so a leg of length 0 is passed over and not divided by.
        if (left < length) return from + (at(route[i]) - from) * (left / length);
        left -= length;
    }
    return at(route.back());
}

void CMap::moveFigures() {
    // Equals the size that loadFigures gives each batch; further troops of a kind get no figure.
    constexpr size_t Most = 100;
    for (Figures& each : figures) {
        each.batch->removeAllRenderChild();
        each.shown = 0;
    }
    for (const auto& [id, track] : m_mapTroopTracks) {
        Figures& kind = figures[lookOf(track)];
        if (track.route.size() < 2 || kind.shown == Most) continue;
        // Sprites stay in the pool between runs, so new ones are made only when more are shown
        // than ever before.
        if (kind.shown == kind.pool.size()) kind.pool.push_back(make<Sprite>(kind.batch->texture()));
        Sprite* figure = kind.pool[kind.shown++];
        figure->setPos(middleOf(placeOf(track), {0, 50}) - m_ptRootPos);
        figure->setScale(m_fZoom);
        kind.batch->addRenderChild(figure, 0, true);
    }
}
