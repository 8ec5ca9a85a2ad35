/*
 * Prepares a well-developed city on the server and then works its screens by touches. The
 * constructor makes the account, applies `develop`, then the test's own changes, and logs in last,
 * so the game loads the result. Later looks at the world go through `atServer`, which finds the
 * capital afresh on each call.
 */
#include "support/Governor.h"

#include "engine/engine.h"
#include "game/data/cells.h"
#include "game/ui/HUD.h"
#include "support/CityPlayer.h"

using namespace server;

static void develop(Game& game, Player& player, City& city) {
    // Raises just the buildings the new city came with; those added below are given with their
    // final ids.
    for (Building& building : city.blist) building.bid += 4;
    int lot = 0;
    for (const int id :
         {10505, 10502, 10503, 10704, 10305, 10210, 10210, 10902, 11403, 11503, 11603, 11702, 11802}) {
        // Thirteen ids take lots 0 to 12, which leaves 13 as the first free one; a longer list
        // would shift that.
        const eng::Point place = CityPlayer::lot(lot++);
        city.blist.push_back({game.world.newId(), id, int(place.x), int(place.y)});
    }
    city.stock = {200'000, 180'000, 90'000, 120'000, 60'000};
    city.psupport = 100 - city.tax;
    // Comes after the buildings and the support, because `economy` is given the city as it stands.
    city.pnum = game.rules.economy(player, city).wanted - game.rules.employed(city);
    city.armies = {{30101, 1200}, {30201, 150}, {30401, 36}, {31501, 20}};
    player.techs = {20101, 20301, 20701, 21201, 21801};
    player.umoney = 400;
    // `number` must not be 0, as it divides: officer 1 gets 31 and 70 for `rear` and `milit`,
    // officer 2 gets 62 and 35.
    const auto officer = [&](int number, int star, int skill) {
        return Officer{.offiid = game.world.newId(),
                       .ofname = 1000 + number,
                       .olname = 2000 + number,
                       .oimage = number,
                       .lv = 1,
                       .star = star,
                       .skid = skill,
                       .rear = 31 * number,
                       .milit = 70 / number,
                       .wisdom = 44,
                       .cityid = city.cityid,
                       .playerid = player.id};
    };
    player.officers = {officer(1, 4, 1081), officer(2, 2, 1011)};
}

Governor::Governor(Tour& tour, const Scene& more) : tour(tour) {
    Client(tour.server).enter("Ada");
    atServer(develop);
    if (more) atServer(more);
    tour.enterGame("Ada");
    tour.goToCity();
}

void Governor::atServer(const Scene& call) {
    tour.server.with(
        "Ada", [&](Game& game, Player& player) { call(game, player, *game.city(player, player.uccid)); });
}

// Returns a copy, so changes to it don't reach the server.
City Governor::capital() {
    City copy;
    atServer([&](Game&, Player&, City& city) { copy = city; });
    return copy;
}

Player Governor::player() {
    Player copy;
    atServer([&](Game&, Player& player, City&) { copy = player; });
    return copy;
}

City& Governor::addCity(Game& game, Player& owner, const std::string& name, int cellsAway) {
    const City& first = game.world.cities.at(owner.uccid);
    return game.found(owner, first.map, first.cell + cellsAway, first.tpid, City::Town, name);
}

void Governor::enter(int hudButton) {
    const std::string button = "ui_hud:4600/3900/" + std::to_string(hudButton);
    // Taps the panel's button just when the wanted one isn't showing yet.
    if (!tour.shows(button)) tour.tap("ui_hud:4600");
    tap(button);
}

void Governor::leave() {
    tour.closeFrame();
    tour.closes("ui_menu_bg");
    tour.run(0.3);
}

void Governor::tap(const std::string& place) {
    tour.tap(place);
    // This run gives the tap time to send its request before the wait; the one after it lets the
    // screen take in the answer.
    tour.run(0.3);
    tour.awaitAnswer();
    tour.run(0.3);
}

void Governor::payDiamonds() { tap("ui_diamondsure:10000/5000"); }

void Governor::wait(double seconds) {
    // The clock jumps in one step, then two seconds of frames let the game catch up: `wait(60)`
    // takes about 62 in all.
    tour.rig->setTime(tour.rig->time() + seconds);
    tour.run(2);
}
