/*
 * Puts the particle effect for the current city's weather over the city view.
 */
#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/shop/quest/UI_Quest.h"

void UI_Quest::ShowWeatherEffect() {
    static constexpr const char* effects[] = {"", "", "wind", "rain", "snow"};
    constexpr int OverBuildings = 10000;
    // Detached before the checks, so a city with no effect also loses the old one. Weather 3 loads
    // "effect/rain.plist"; 0 and 1 have none.
    if (weather) weather->detach();
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    eng::Widget* view = UI_City::getInstance()->root;
    if (!city || !view || city->weather < 2 || city->weather >= int(std::size(effects))) return;
    weather = eng::make<eng::Particles>("effect/" + std::string(effects[city->weather]) + ".plist");
    view->addChild(weather, OverBuildings);
}
