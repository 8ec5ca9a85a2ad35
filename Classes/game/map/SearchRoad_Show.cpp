/*
 * Draws the outcome of a road search over the map: shadows on the cells of the way, or the figures
 * the search left in the cells. The two drawings have a sheet each, so they can be seen together,
 * and a repeated call replaces its own sheet instead of adding to it.
 */
#include "engine/engine.h"
#include "game/map/CMap.h"
#include "game/map/SearchRoad.h"
#include "game/net/CMainLoop.h"

#include <algorithm>

// An empty sheet over the screens, in place of the one before.
static eng::Node* renew(eng::Ptr<eng::Node>& sheet) {
    if (sheet) sheet->detach();
    sheet = eng::make<eng::Node>();
    hub().rootLayer->addChild(sheet, 10000);
    return sheet;
}

void SearchRoad::showOnMap(const Road& cells) {
    eng::Node* sheet = renew(m_pShadows);
    for (int cell : cells) {
        auto* shadow = eng::make<eng::Sprite>("planeshadow.png");
        shadow->setPos(m_pMap->ConvertGrid(cell));
        sheet->addChild(shadow);
    }
}

void SearchRoad::ShowSearchDetail(const Road& cells) {
    constexpr int Around = 10;
    renew(m_pDetails);
    for (int cell : cells) DrawParentAndDistence(cell, true);
    // Ten cells are left around the two ends: with the start in column 50 and the end in column
    // 60, columns 40 to 69 are drawn, cut off at the map's edges.
    const int right = std::min(m_nEnd % Side + Around, Side), top = std::min(m_nEnd / Side + Around, Side);
    for (int x = std::max(m_nStart % Side - Around, 0); x < right; ++x)
        for (int y = std::max(m_nStart / Side - Around, 0); y < top; ++y)
            if (!std::ranges::count(cells, id(x, y))) DrawParentAndDistence(id(x, y), false);
}

// The cost of the way to the cell, and below it where that way comes from.
void SearchRoad::DrawParentAndDistence(int id, bool isRoad) {
    constexpr int Size = 30;
    const Cell& cell = m_aCells[id];
    if (cell.cost <= 0) return;
    const std::string origin = std::to_string(cell.origin % Side) + "," + std::to_string(cell.origin / Side);
    const std::string lines[] = {std::to_string(cell.cost), "[" + origin + "]"};
    for (int i = 0; i < 2; ++i) {
        auto* text = eng::make<eng::TextNode>(lines[i], "Arial", Size);
        text->setPos(m_pMap->ConvertGrid(id) - eng::Point{0, float(Size * i)});
        if (isRoad) text->setColor(eng::Color::Red);
        // isRoad doubles as the height, 1 over 0, so a neighbour's text can't cover the way's red
        // one.
        m_pDetails->addChild(text, isRoad);
    }
}
