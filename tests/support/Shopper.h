#pragma once

#include "support/Tour.h"

#include "engine/engine.h"
#include "game/data/vocabulary.h"
#include "game/ui/HUD.h"
#include "game/ui/kit/order.h"

// What a player does between quests, shops and items, by touches.
class Shopper {
public:
    explicit Shopper(Tour& tour) : tour(tour) {}

    // Changes the player in the server's world, and lets the game know.
    void arrange(const std::function<void(server::Game&, server::Player&, server::City&)>& change) {
        tour.server.with("Ada", [&](server::Game& game, server::Player& player) {
            change(game, player, *game.city(player, player.uccid));
        });
        using namespace section;
        refreshCity(CityState | Buildings | Armies | CityOfficers | WildLands | PlayerTimers | Troops);
        tour.run(0.6);
    }

    // By its button of the head-up display, which may have to be scrolled to.
    void open(HUD::Control control, const std::string& layout) {
        const View button = HUD::getInstance()->control(control);
        for (int step = 0; step < 8 && !tour.rig->tap(button.widget()); ++step) {
            tour.tap(button->worldPos().y < 540 ? "ui_hud:1002" : "ui_hud:1001");
            tour.run(0.6);
        }
        tour.opens(layout);
        tour.run(1);
    }
    void close() {
        tour.closeFrame();
        tour.run(0.5);
    }
    void takeReward() {
        tour.opens("ui_jiangli");
        tour.run(0.5);
        tour.tap("ui_jiangli:4000/3000");
        tour.run(0.3);
    }
    // A pop-up that a tap opens has come to rest.
    void tapAndWait(const std::string& place, double seconds = 0.6) {
        tour.tap(place);
        tour.run(seconds);
    }

private:
    Tour& tour;
};
