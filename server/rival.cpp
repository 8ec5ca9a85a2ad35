#include "server/rival.h"

#include "game/data/kinds.h"

#include <algorithm>

namespace server {
namespace {

constexpr double Hour = 3600, FirstPause = 4 * Hour, Pause = 12 * Hour;
constexpr double Boldness = 0.6; // his strength against that of the defenders
constexpr int LeastAtHome = 40;  // people; with fewer he stays there

Counts landUnits(const Game& game, const City& city) {
    Counts units = city.armies;
    std::erase_if(units, [&](const auto& unit) {
        const GameArmy* record = game.rules.tables.GetGameArmyByID(int32_t(unit.first));
        return !record || record->atype != unit::Land;
    });
    return units;
}

const City* nearestRival(Game& game, const Player& player, const City& capital) {
    const City* nearest = nullptr;
    const auto distance = [&](const City& city) { return Terrain::distance(city.cell, capital.cell); };
    for (const auto& [id, city] : game.world.cities) {
        const Player& owner = *game.player(city.owner);
        if (owner.standIn && city.map == capital.map && !city.deserted && !game.friendly(player, &owner) &&
            !game.inState(owner, Timer::Protected) &&
            game.rules.population(landUnits(game, city)) >= LeastAtHome &&
            (!nearest || distance(city) < distance(*nearest)))
            nearest = &city;
    }
    return nearest;
}

// Enough to rob who has nothing but the wall's free weapons, and less than an army that stands on guard. The
// same share of all that he has, but never more than half.
void raid(Game& game, const City& home, const City& capital) {
    constexpr double Fewest = 10, PeopleAFreeWeapon = 12;
    Troop troop{
        .player = home.owner, .cid = home.cityid, .mid = home.map, .cell = capital.cell, .tat = Troop::Rob};
    const int men = game.rules.population(game.defenders(troop).units),
              weapons = game.rules.population(game.rules.freeWeapons(*game.player(capital.owner), capital));
    const double wanted = std::max({Fewest, Boldness * men, PeopleAFreeWeapon * weapons});
    const Counts all = landUnits(game, home);
    const double share = std::min(0.5, wanted / std::max(game.rules.population(all), 1));
    for (const auto& [unit, count] : all)
        if (count * share >= 1) troop.army[unit] = int32_t(count * share);
    troop.cell = home.cell;
    if (const Game::Route road = game.road(troop, capital.cell); !road.empty() && !troop.army.empty())
        game.setOut(troop, road);
}

} // namespace

void provokeRival(Game& game, Player& player) {
    if (Game::inState(player, Timer::Protected))
        player.nextRaid = 0;
    else if (!player.nextRaid)
        player.nextRaid = game.now() + game.rules.scaled(FirstPause);
    if (!player.nextRaid || game.now() < player.nextRaid || game.isNeutral(player)) return;

    const City& capital = game.world.cities.at(player.uccid);
    const City* home = nearestRival(game, player, capital);
    Player* rival = home ? game.player(home->owner) : nullptr;
    if (rival && !game.atWar(player, *rival)) {
        if (!Game::isDeclared(player, *rival)) game.declareWar(*rival, player);
        return;
    }
    if (home) raid(game, *home, capital);
    player.nextRaid = game.now() + game.rules.scaled(Pause);
}

} // namespace server
