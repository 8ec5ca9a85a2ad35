/*
 * Sets the scene for Ada's officers directly in the server's world and then plays her part by
 * touches on the screens for them. What goes through change() is followed by a refresh of the
 * city, so the game shows it; enlist() alters the server alone. The touches are followed by
 * settle(), which leaves time for a request to go out and then waits until it is answered.
 */
#include "support/OfficerPlayer.h"

#include "game/ui/HUD.h"
#include "game/ui/kit/kit.h"
#include "server/world/Officers.h"

void OfficerPlayer::change(const std::function<void(server::Game&, server::Player&)>& call) {
    tour.server.with("Ada", call);
    using namespace section;
    refreshCity(CityState | CityOfficers | Buildings | Armies | WildLands | Technologies | PlayerTimers);
    settle();
}

void OfficerPlayer::build(int headquarters, int club) {
    change([=](server::Game& game, server::Player& player) {
        auto& buildings = game.city(player, player.uccid)->blist;
        // The old ones go first, so a repeated call leaves just one building of either series. The
        // second value is the series times 100 plus the level, so level 5 ends in 05.
        std::erase_if(buildings, [](auto& each) {
            return each.series() == series::Headquarters || each.series() == series::Club;
        });
        buildings.push_back({game.world.newId(), series::Headquarters * 100 + headquarters, 640, 716});
        buildings.push_back({game.world.newId(), series::Club * 100 + club, 1240, 616});
    });
}

// Asks for no refresh, so several officers can be enlisted before a single change() makes the game
// fetch them.
int64_t OfficerPlayer::enlist(int star, const std::function<void(server::Officer&)>& shape) {
    int64_t id = 0;
    tour.server.with("Ada", [&](server::Game& game, server::Player& player) {
        // The abilities take turns by the number of officers so far: with 0, 1 and 2 officers it's
        // entry 0, 1 and 2, with 3 it's entry 0 again.
        const server::Ability strength = server::Abilities[player.officers.size() % 3];
        server::enlist(player, *game.city(player, player.uccid),
                       server::newOfficer(game, player, star, strength));
        id = player.officers.back().offiid;
        if (shape) shape(player.officers.back());
    });
    return id;
}

server::Player OfficerPlayer::onServer() {
    server::Player copy;
    tour.server.with("Ada", [&](server::Game&, server::Player& player) { copy = player; });
    return copy;
}

int OfficerPlayer::wildLand() { return currentCity()->cell() + 1; }

void OfficerPlayer::settle() {
    // awaitAnswer() is content at once while no mask is up, so the game first gets some frames in
    // which to send its request.
    tour.run(0.5);
    tour.awaitAnswer();
}

void OfficerPlayer::tap(const std::string& place) {
    tour.tap(place);
    settle();
}

void OfficerPlayer::manage(int control) {
    tour.goToCity();
    HUD::getInstance()->ShowCityManageButtons();
    tour.tap(View(HUD::getInstance()->control(control)).widget(), "the building's button");
    settle();
}

void OfficerPlayer::openHeadquarters() { manage(HUD::Headquarters); }

void OfficerPlayer::openOfficer(int row) { tap(List + std::to_string(50000 + row)); }

void OfficerPlayer::openClub() {
    manage(HUD::Club);
    settle();
}

void OfficerPlayer::openCommander() {
    tour.tap("ui_hud:1010");
    tour.opens("ui_commanderinfo");
    settle();
}

// Looks without waiting which screen is open, so the screen must already stand when this is
// called.
void OfficerPlayer::closeFrame() { tap(tour.shows("ui_club") ? "ui_club:20" : "ui_menu_bg:10000/2"); }

void OfficerPlayer::pick(int row) {
    tour.tap(Picker + "1/" + std::to_string(row));
    tap(Picker + "9");
}

void OfficerPlayer::payDiamonds() { tap("ui_diamondsure:10000/5000"); }
