#pragma once
#include "game/data/refusals.h"
#include "server/world/Game.h"

// What holds for groups of players, whichever command asks.
namespace server::groups {

using enum membership::Post;
constexpr size_t LongestComment = 120;

Group* find(Game& game, int64_t id);
Player* leader(Game& game, int64_t group);
bool may(const Game& game, const Player& player, bool GameGuildPost::*right);

// What it has earned itself, and its members. Its title and its rank follow from that.
int64_t honour(const Game& game, const Group& group);
const GameGroupDesignation& title(const Game& game, const Group& group);
inline int32_t level(const GameGroupDesignation& title) { return title.did % 10; }
int32_t titleCode(const Game& game, const Group& group); // its number x 10000 + the title's id
int32_t rank(const Game& game, const Group& group);      // from 0
int32_t researchesLeft(const Game& game, const Player& member, const Group& group, bool withDiamonds);

Group& found(Game& game, Player& founder, const std::string& name);
// Why somebody can't join: a refusal::Joining, or 0.
int32_t obstacle(Game& game, const Player& guest, const Group& group);
void join(Game& game, Player& guest, const Group& group);
void leave(Game& game, Player& member);
void ceaseFire(Game& game, int64_t one, int64_t other);   // between their members
void credit(Player& member, Group& group, int64_t merit); // for what he has given
void share(Group& group, const SharedReport& report);

// An application, an invitation or a request to another group. Its id; 0 when the same one is open already.
int64_t propose(Game& game, Invite proposal);
void apply(Game& game, Player& guest, const Group& group);
// A mail that leads to the card of the group that it is about.
void notify(Game& game, Player& receiver, const Group& about, const std::string& text);

} // namespace server::groups
