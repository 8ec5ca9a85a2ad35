#pragma once

#include "game/data/TitleRecords.h"
#include "game/data/TopInfo.h"
#include "game/data/UserClub.h"
#include "game/data/formulas/groups.h"

#include <string>
#include <vector>

// What the screens know of the player's group, and what they ask the server about groups.
namespace groups {

using namespace membership;
constexpr int RankingPage = 20;

int64_t ownId(); // 0 without a group
UserClub* own(); // null without one, or until the server has told of it
_clubmenber* member(int64_t id);
int getMembPositionByID(int64_t memberId); // Member for strangers
bool may(bool GameGuildPost::*right);
int64_t contribution();
const GameGroupDesignation* ownTitle();

// These tell the player why not.
bool hasEmbassy();
bool hasWaited(); // a day since he left a group
bool found(const std::string& typedName, Payment payment, int x = 0, int y = 0);
int apply(int64_t groupId);

// What a ranking tells of a group. Ranks count from 0.
inline UserClub fromRanking(const TopInfo& entry, int rank) {
    UserClub group;
    group.id = entry.rankedId;
    group.name = entry.name;
    group.description = entry.text;
    group.designation = int32_t(entry.value1);
    group.honour = entry.value;
    group.leaderName = entry.secondName;
    group.memberCount = int32_t(entry.value2);
    group.rank = rank;
    return group;
}

// Asks for what follows the `held` entries of a ranking, unless their last page was not full.
void askNextPage(Ranking kind, int held, int screen);

// Asks for the entries of those among the groups that the player has never heard of. False when he knows all.
bool askAbout(const std::list<int64_t>& ids, int screen);
std::vector<const TopInfo*> known(const std::list<int64_t>& ids);

} // namespace groups
