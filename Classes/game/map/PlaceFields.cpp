/*
 * Keeps the two numbers of a cell together with their labels. `show` or the number pad sets them,
 * and `jump` takes the world map there, if there is one.
 */
#include "game/map/PlaceFields.h"

#include "game/data/cells.h"
#include "game/map/CMap.h"
#include "game/net/CMainLoop.h"
#include "game/ui/dialogs/UI_NumberPad.h"

void PlaceFields::bind(View xLabel, View yLabel) {
    x.label = xLabel;
    y.label = yLabel;
}

void PlaceFields::show(int cellX, int cellY) {
    x.label.text(x.value = cellX);
    y.label.text(y.value = cellY);
}

void PlaceFields::jump() const {
    if (hub().map) hub().map->MovotoTarget(x.value, y.value);
}

void PlaceFields::type(Number& number) {
    // The callback holds a reference to the field, so this object must outlive the input.
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls(
        number.label, [&number](int64_t typed) { number.value = int(typed); }, MapWidth - 1, 0);
}
