#pragma once
#include "server/world/Records.h"

// A fight as the game is told of it.
namespace server {

Json::Value fightOfficers(Player& player, const std::vector<int64_t>& officers, bool attacker);
Json::Value openingShape(const Fight& fight, const Player& viewer, int64_t now);
// Of one side, as the game numbers them; the other's are its secret.
Json::Value standingOrders(const Fight& fight, bool ofAttacker);
Json::Value turnShape(const Turninfo& turn);                             // while it runs
Json::Value recordedTurnShape(const Fight& fight, const Turninfo& turn); // with the line after it
Json::Value fightReport(const Fight& fight);                             // without what it brought

} // namespace server
