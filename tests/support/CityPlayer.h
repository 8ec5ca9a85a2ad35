#pragma once

#include "support/Tour.h"

#include "engine/engine.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"

// What a player does in his city, by touches.
class CityPlayer {
public:
    explicit CityPlayer(Tour& tour) : tour(tour) {}

    UI_City& city() const { return *UI_City::getInstance(); }

    // Chooses a new building: the tab of the menu, and the building's id. The menu refuses what the city
    // can't have yet.
    void choose(int tab, int id) {
        tour.tap("ui_hud:2100");
        tour.tap("ui_buildmenu:" + std::to_string(tab));
        tour.run(0.6); // the entries come in
        const std::string entry = "ui_buildmenu:1000/" + std::to_string(id);
        if (const eng::Widget* card = tour.at(entry); card && card->toWorld({card->size().w / 2, 0}).x > 1880)
            swipeLeft();
        tour.tap(entry);
        tour.closes("ui_buildmenu");
        tour.run(0.5);
    }

    // Drags the selected building over the ground; the finger stays down.
    void drag(eng::Point place) {
        if (!city().selectedBuilding) return tour.fail("no building is selected");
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

    // The building there.
    void tap(eng::Point place) {
        tour.awaitAnswer();
        tour.rig->tap(view(place - Foot));
        tour.run(0.3);
    }
    void touchGround() {
        tour.rig->tap({1500, 700});
        tour.run(0.3);
    }
    void useTool(int tool) { tour.tap("ui_hud:100/" + std::to_string(tool)); }

    // From the menu to the order.
    void build(int tab, int id, eng::Point place) {
        choose(tab, id);
        drag(place);
        drop();
        useTool(HUD::UpgradeTool);
    }
    void upgrade(eng::Point place) {
        tap(place);
        useTool(HUD::UpgradeTool);
        tour.tap("ui_accelerator:10000/1000/4");
    }
    // As soon as the work there has begun. The last minutes end at once and cost nothing.
    void hasten(eng::Point place) {
        tour.until([&] { return countdown() != ""; }, "the work begins");
        tap(place);
        useTool(HUD::SpeedUp);
    }
    // A place for each of 20 buildings, apart from each other and from the streets.
    static eng::Point lot(int number) {
        static constexpr int rows[] = {-24, 136, 296, 416}, columns[] = {1056, 1216, 656, 816, 1536};
        const int u = rows[number % 4], v = columns[number / 4 % 5];
        const bool besideGovernment = v == 1216 && u > 200;
        return besideGovernment
                   ? eng::Point{float(u == 296 ? 1056 - 576 : 1536 - 576), float(u == 296 ? 876 : 1116)}
                   : eng::Point{float(v - u), float((u + v) / 2 + 60)};
    }
    bool stands(int id) const { return city().placedBuilding(id); }
    // The time above the first building that is being worked on; "" when there is none.
    std::string countdown() const {
        for (eng::Node* node : tour.rig->at("bg_city:24999")->children())
            if (auto* label = dynamic_cast<eng::Label*>(node);
                label && label->visible() && label->text()[2] == ':')
                return label->text();
        return "";
    }

private:
    void swipeLeft() {
        tour.awaitAnswer();
        tour.rig->down(0, {1600, 800});
        for (float x = 1600; x > 600; x -= 200) tour.rig->move(0, {x, 800}), tour.run(0.05);
        tour.rig->up(0);
        tour.run(1);
    }

    static constexpr eng::Point Foot{0, 60};
    eng::Point view(eng::Point ground) const {
        return eng::inView(tour.rig->at("bg_city:24999")->toWorld(ground));
    }

    Tour& tour;
};
