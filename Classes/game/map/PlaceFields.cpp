#include "game/map/PlaceFields.h"

#include "engine/ui/Label.h"
#include "game/map/CMap.h"
#include "game/net/CMainLoop.h"
#include "game/ui/dialogs/UI_NumberPad.h"

#include <cstdlib>

void PlaceFields::show(int cellX, int cellY) const {
    x->setText(std::to_string(cellX));
    y->setText(std::to_string(cellY));
}

void PlaceFields::jump() const {
    if (hub().map) hub().map->MovotoTarget(std::atoi(x->text().c_str()), std::atoi(y->text().c_str()));
}

void PlaceFields::type(eng::Label* number) {
    constexpr int Last = 599;
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls(number, nullptr, Last, 0);
}
