#include "server/rival.h"

#include "game/data/kinds.h"

#include <algorithm>
#include <functional>
#include <tuple>

namespace server {
namespace {

constexpr double Hour = 3600, FirstPause = 4 * Hour, Pause = 12 * Hour;
constexpr double Boldness = 0.6; // a rival's strength against that of the defenders
constexpr int LeastAtHome = 40;  // people; with fewer he stays there
constexpr double Spared = 0.5;   // of them at most

Counts landUnits(const Game& game, const City& city) {
    Counts units = city.armies;
    std::erase_if(units, [&](const auto& unit) {
        const GameArmy* record = game.rules.tables.GetGameArmyByID(int32_t(unit.first));
        return !record || record->atype != unit::Land;
    });
    return units;
}

// Enough to rob who has nothing but the wall's free weapons, and less than an army that stands on guard.
double peopleWanted(Game& game, const Player& player, const City& capital) {
    constexpr double Fewest = 10, PeopleAFreeWeapon = 10;
    const Troop robbers{.player = player.id, .mid = capital.map, .cell = capital.cell, .tat = Troop::Rob};
    const int men = game.rules.population(game.defenders(robbers).units),
              weapons = game.rules.population(game.rules.freeWeapons(player, capital));
    return std::max({Fewest, Boldness * men, PeopleAFreeWeapon * weapons});
}

// The same share of all that he has.
Troop raidFrom(const Game& game, const City& home, double people) {
    Troop troop{
        .player = home.owner, .cid = home.cityid, .mid = home.map, .cell = home.cell, .tat = Troop::Rob};
    const Counts all = landUnits(game, home);
    const double share = std::min(Spared, people / std::max(game.rules.population(all), 1));
    for (const auto& [unit, count] : all)
        if (count * share >= 1) troop.army[unit] = int32_t(count * share);
    return troop;
}

// Who can send enough comes before who can't, an old enemy before a new one, and a neighbour before the
// others.
std::vector<const City*> rivals(Game& game, const Player& player, const City& capital, double wanted) {
    std::vector<const City*> all;
    for (const auto& [id, city] : game.world.cities) {
        const Player& owner = *game.player(city.owner);
        if (owner.standIn && city.map == capital.map && !city.deserted && !game.friendly(player, &owner) &&
            !Game::inState(owner, StateNewbie) && !game.fightAt(city.map, city.cell) &&
            game.rules.population(landUnits(game, city)) >= LeastAtHome)
            all.push_back(&city);
    }
    std::ranges::sort(all, std::greater(), [&](const City* city) {
        const Player& owner = *game.player(city->owner);
        return std::tuple(std::min(wanted, Spared * game.rules.population(landUnits(game, *city))),
                          game.atWar(player, owner) || Game::isDeclared(player, owner),
                          -Terrain::distance(city->cell, capital.cell));
    });
    return all;
}

// Who arrives in peace turns back. A war that ends before that is declared anew when it is over.
bool lasts(const Player& player, const Player& rival, int64_t time) {
    return std::ranges::none_of(player.ptlist, [&](const Timer& timer) {
        return timer.ttype == TimerState && timer.tpara1 == StateWar && timer.tpara2 == rival.id &&
               timer.tftime <= time;
    });
}

} // namespace

void provokeRival(Game& game, Player& player) {
    if (Game::inState(player, StateNewbie))
        player.nextRaid = 0;
    else if (!player.nextRaid)
        player.nextRaid = game.now() + game.rules.scaled(FirstPause);
    if (!player.nextRaid || game.now() < player.nextRaid || game.isNeutral(player)) return;

    const City& capital = game.world.cities.at(player.uccid);
    const double wanted = peopleWanted(game, player, capital);
    for (const City* home : rivals(game, player, capital, wanted)) {
        const Troop raid = raidFrom(game, *home, wanted);
        const Game::Route road = game.road(raid, capital.cell);
        if (road.empty()) continue;
        Player& rival = *game.player(home->owner);
        if (game.atWar(player, rival)) {
            if (!lasts(player, rival, game.now() + game.costs(raid, road).time)) return;
            game.setOut(raid, road);
            break;
        }
        if (!Game::isDeclared(player, rival)) game.declareWar(rival, player);
        return;
    }
    player.nextRaid = game.now() + game.rules.scaled(Pause);
}

} // namespace server
