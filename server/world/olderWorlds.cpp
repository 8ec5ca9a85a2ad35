/*
 * Fills in and corrects a stored world in place: first the cities, then the players, then the
 * fights. The world must have been read already, and the owner of each city must be among its
 * players, or at throws.
 */
#include "server/world/olderWorlds.h"

#include "game/data/UserCity.h"
#include "game/data/formulas/land.h"
#include "server/world/Officers.h"
#include "server/world/lots.h"

namespace server {

void bringUpToDate(Game& game) {
    if (!game.world.clock) game.world.clock = game.world.now;
    for (auto& [id, city] : game.world.cities) {
        // Comes before giveLots, which can then find the new building a lot.
        if (city.ctype == City::Base && !city.best(series::Headquarters))
            city.blist.push_back(game.headquartersOfBase());
        giveLots(city);
        city.tpid = formulas::ofSide(city.tpid, game.world.players.at(city.owner).faction);
        // An officer whose cityid names another city gives up his posts in this one.
        for (const Officer& officer : game.world.players.at(city.owner).officers)
            if (officer.cityid != id) leavePosts(city, officer.offiid);
    }
    for (auto& [id, player] : game.world.players)
        if (player.standIn) player.notices.clear(); // which he never fetches
    for (auto& [id, fight] : game.world.fights)
        if (const auto troop = game.world.troops.find(fight.troop);
            troop != game.world.troops.end() && fight.defence.empty())
            fight.defence = game.defenders(troop->second).contingents;
}

} // namespace server
