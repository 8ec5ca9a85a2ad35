/*
 * Lets the player look at a target for moving a city, in a panel laid over the item screen. The
 * layout is loaded at the first opening and kept in movePanel; each opening then writes the
 * current place and sets both coordinates back to 0. The list of his other cities is filled only
 * when its field is tapped.
 */
#include "game/ui/shop/UI_Item.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/kit/kit.h"

// The panel of an order to move a city. It only shows and takes places: cities move from the map.

enum { Panel = 5000, Cities = 5181 };
constexpr const char* Coordinates[] = {"5173/5175", "5174/5177"};

void UI_Item::initmovecitycontrols() {
    const View layout = eng::ui::load("ui_qiancheng.json");
    if (!layout) return;
    ui->addChild(layout.widget(), 3000);
    movePanel = layout[Panel];
    UI_Commonbg::show3rdmenubg(movePanel);
    movePanel[4835].onTap([this] { movePanel.hide(); });
    for (const char* path : Coordinates) {
        const View number = movePanel[path];
        number.parent().onTap([=] {
            // Coordinates count from 0, so the highest one is MapWidth - 1.
            UI_NumberPad::getInstance()->onclicknumberinputcontrolls(number, nullptr, MapWidth - 1, 0);
        });
    }
    const View list = movePanel[Cities][5044];
    otherCities = Rows(list, list[5183]);
    movePanel[Cities].onTap([this] { listOtherCities(); });
}

void UI_Item::showMoveCity() {
    if (!movePanel) initmovecitycontrols();
    movePanel.show()[5179][1].text(cellText(currentCity() ? currentCity()->cell() : 0));
    for (const char* path : Coordinates) movePanel[path].text("0");
}

void UI_Item::listOtherCities() {
    // This is a copy, so taking out the current city leaves the player's own list whole.
    auto cities = self().cityList;
    cities.remove_if([](const _citydata& city) { return city.id == currentCityId(); });
    otherCities.fill(cities, [](View button, const _citydata& city) {
        // The button's tag keeps the cell of the city, while its text shows the place.
        button.text(placeText(city.x, city.y))->setTag(cellAt(city.x, city.y));
    });
    otherCities.list.usable(true); // it scrolls from now on
}
