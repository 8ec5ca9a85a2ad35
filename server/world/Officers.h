#pragma once
#include "server/world/Game.h"

// How officers come into being, enter a player's service, rise and leave.
namespace server {

using Ability = int32_t Officer::*;
constexpr Ability Abilities[] = {&Officer::milit, &Officer::wisdom, &Officer::rear};
constexpr int MostStars = 5;

// Somebody of the player's side who is best at `strength`, with a name and a face that the player doesn't
// know yet, as far as they go round.
Officer newOfficer(Game& game, const Player& player, int32_t star, Ability strength);
bool hasRoom(const Player& player, const City& city); // an officer for each level of the headquarters
void enlist(Player& player, const City& city, Officer officer);
void discharge(Game& game, Player& player, int64_t officer); // what he wears stays behind
void leavePosts(City& city, int64_t officer);
void raise(Officer& officer, int32_t rank, int32_t gain); // of each ability

} // namespace server
