/*
 * Has Ada take five cities in war and then build in each one as its new owner. The callback given
 * to Front works directly on the server's game: it empties each city of armies and wall, camps a
 * conquering force and notes the city's cell. The body then makes those cells current one by one
 * in the client, while buildUp polls the server's copy of the city to learn when the orders are
 * done.
 */
#include "engine/engine.h"
#include "support/CityPlayer.h"
#include "support/Front.h"

using namespace server;

static void buildUp(Tour& tour, int cell, const std::string& commander) {
    City city;
    // Copies the city out while the game is held, so that the result can be read after the
    // callback. Each call also overwrites city, which stands relies on.
    const auto look = [&] {
        tour.server.with([&](Game& game) { city = *game.cityAt(Front::Europe, cell); });
        return city;
    };
    CityPlayer player(tour);
    const Building before = *look().best(series::Headquarters);
    player.upgrade(player.city().placedBuilding(before.bid)->pos());
    tour.awaitAnswer();
    player.choose(2, 10401); // a club
    player.useTool(HUD::UpgradeTool);
    // look() has to come first, because it refreshes the city that the second half reads. The
    // headquarters must have a higher bid than before and a club must exist.
    const auto stands = [&] {
        return look().best(series::Club) && city.best(before.series())->bid > before.bid;
    };
    tour.until(stands, "what was ordered in the city of " + commander + " stands", 120);
}

// Cities of the world's own commanders: one of each of their groups, one of nobody's and a deserted one.
static const Area conquest(
    "conquest", 50,
    [](Tour& tour) {
        std::map<std::string, int> cells;
        Front ada(tour, [&](Front& front, Game& game) {
            Player& player = *game.playerNamed("Ada");
            player.design = 1105; // may have six cities
            for (const char* name : {"Thorne", "Falk", "Maris", "Keller", "Niemi"}) {
                Player& owner = *game.playerNamed(name);
                City& city = game.world.cities.at(owner.uccid);
                cells[name] = city.cell;
                game.beginWar(player, owner);
                city.armies.clear();
                razeWall(city);
                Front::camp(game, front.home, city.cell, Troop::Conquer, {{Rifles, 100}});
            }
        });
        for (const auto& [name, cell] : cells) {
            ada.use(cell, tool::MakeCurrent);
            tour.awaitAnswer();
            tour.goToCity();
            buildUp(tour, cell, name);
            tour.shot("taken-from-" + name);
        }
    },
    false);
