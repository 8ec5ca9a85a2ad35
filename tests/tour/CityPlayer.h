#pragma once

#include "tour/Tour.h"

#include "engine/engine.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"

// What a player does in his city, by touches.
class CityPlayer {
public:
    explicit CityPlayer(Tour& tour) : tour(tour) {}

    UI_City& city() const { return *UI_City::getInstance(); }

    // Chooses a new building: the tab of the menu, and the building's id.
    void choose(int tab, int id) {
        tour.tap("ui_hud:2100");
        tour.tap("ui_buildmenu:" + std::to_string(tab));
        tour.run(0.6); // the entries come in
        tour.tap("ui_buildmenu:1000/" + std::to_string(id));
        tour.closes("ui_buildmenu");
        tour.run(0.5);
    }

    // Drags the selected building over the ground; the finger stays down.
    void drag(eng::Point place) {
        eng::Point at = city().selectedBuilding->pos();
        tour.rig->down(0, view(at - Foot));
        tour.run(0.05);
        // The grid's two ways.
        const int right = int(place.x - at.x) / 40, up = int(place.y - at.y) / 20;
        for (int way : {right + up, right - up}) {
            const eng::Point step{way > 0 ? 40.f : -40.f, (way > 0) == (way == right + up) ? 20.f : -20.f};
            for (int i = std::abs(way) / 2; i > 0; --i) {
                at = at + step;
                tour.rig->move(0, view(at - Foot));
                tour.run(0.05);
            }
        }
    }
    void drop() {
        tour.rig->up(0);
        tour.run(0.3);
    }

    void tap(const eng::ImageView* building) {
        tour.rig->tap(view(building->pos() - Foot));
        tour.run(0.5);
    }
    void useTool(HUD::Tool tool) { tour.tap("ui_hud:100/" + std::to_string(tool)); }

    // From the menu to the order.
    void build(int tab, int id, eng::Point place) {
        choose(tab, id);
        drag(place);
        drop();
        useTool(HUD::UpgradeTool);
    }
    bool stands(int id) const { return city().placedBuilding(id); }

private:
    static constexpr eng::Point Foot{0, 60};
    eng::Point view(eng::Point ground) const {
        const eng::Point at = tour.rig->at("bg_city:24999")->toWorld(ground);
        return {at.x, 1080 - at.y};
    }

    Tour& tour;
};
