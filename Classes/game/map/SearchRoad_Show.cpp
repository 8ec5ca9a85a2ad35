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

// The cost of the way to each cell, and below it where that way comes from.
void SearchRoad::ShowSearchDetail(const Road& cells) {
    constexpr int Before = 10, Size = 30;
    eng::Node* sheet = renew(m_pDetails);
    const auto describe = [&](int id, bool isRoad) {
        const Cell& cell = m_aCells[id];
        if (cell.cost <= 0) return;
        const std::string origin =
            std::to_string(cell.origin % Side) + "," + std::to_string(cell.origin / Side);
        const std::string lines[] = {std::to_string(cell.cost), "[" + origin + "]"};
        for (int i = 0; i < 2; ++i) {
            auto* text = eng::make<eng::TextNode>(lines[i], "Arial", Size);
            text->setPos(m_pMap->ConvertGrid(id) - eng::Point{0, float(Size * i)});
            if (isRoad) text->setColor(eng::Color::Red);
            sheet->addChild(text, isRoad);
        }
    };
    for (int cell : cells) describe(cell, true);
    const int left = m_nStart % Side - Before, bottom = m_nStart / Side - Before;
    for (int x = std::max(left, 0); x < std::min(left + 2 * Before, Side); ++x)
        for (int y = std::max(bottom, 0); y < std::min(bottom + 2 * Before, Side); ++y)
            if (!std::ranges::count(cells, id(x, y))) describe(id(x, y), false);
}
