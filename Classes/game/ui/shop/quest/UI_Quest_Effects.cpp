/*
 * Adds weather over the city, a looping sound, and envelopes that fly to the news panel. Weather
 * and sound each keep one handle, that of the latest; envelopes wait in a queue and are removed
 * from its front.
 */
#include "game/ui/shop/quest/UI_Quest.h"

#include "game/intel/IntelligenceSystem.h"
#include "game/map/CMap.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/kit/kit.h"

using namespace eng::act;

void UI_Quest::ShowWeatherEffect() {
    static constexpr const char* effects[] = {"", "", "wind", "rain", "snow"};
    constexpr int OverBuildings = 10000;
    if (weather) weather->detach();
    const UserCity* city = currentCity();
    const View view = UI_City::getInstance()->widgets();
    // Weather 2, 3 and 4 pick wind, rain and snow; other values leave the city bare. The old
    // effect is already gone by now, so a change to clear weather removes it.
    if (!city || !view || city->weather < 2 || city->weather >= int(std::size(effects))) return;
    weather = eng::make<eng::Particles>("effect/" + std::string(effects[city->weather]) + ".plist");
    view->addChild(weather, OverBuildings);
}

void UI_Quest::playmusic(const std::string& name) {
    sound = eng::audio::play(("effect/" + name).c_str(), true);
}

void UI_Quest::preloadmusic(const std::string& name) { eng::audio::preload(("effect/" + name).c_str()); }

// Setting the handle to 0 keeps a second call from stopping the same sound again.
void UI_Quest::stopmusic() { eng::audio::stop(std::exchange(sound, 0)); }

void UI_Quest::newIntelligenceAnimate(int cell) {
    const IntelligenceSystem* reports = IntelligenceSystem::GetInstance();
    const View panel = reports ? reports->panel.switchButton : View();
    if (!hub().map || !panel) return;
    const eng::Point start = hub().map->ConvertGrid(cell);
    auto* envelope = eng::make<eng::Sprite>("intelligence.png");
    envelope->setPos(start);
    envelope->setOpacity(0);
    envelope->setScale(0.8f);
    stage()->addChild(envelope);
    envelopes.emplace_back(envelope);
    // Every flight lasts two seconds, 0.5 and then the longer 1.5 of the second step. So envelopes
    // arrive in the order they left, and the front of the queue is the one that has landed;
    // flights of differing length would break this.
    envelope->play(
        seq({both({moveBy(0.5f, {0, start.y > 768 ? -100.f : 100.f}), fadeIn(0.5f), scaleTo(0.5f, 1)}),
             both({sineIn(moveTo(1, panel->pos())), scaleTo(1.5f, 0.05f)}),
             call([] { getInstance()->removeintelligence(); })}));
}

void UI_Quest::removeintelligence() {
    if (envelopes.empty()) return;
    if (envelopes.front()) envelopes.front()->detach();
    envelopes.pop_front();
}
