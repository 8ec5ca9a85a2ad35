/*
 * Holds the rules of belonging to a group and what follows from it. Membership is written in the
 * player, as clubid and post, and changes through join and leave; found also goes through join,
 * and the last member to leave dissolves the group. Title, rank, places and researches left are
 * worked out from honour on each call, so there is no stored copy to keep in step. Both join and
 * leave count the player's stores before they touch clubid.
 */
#include "server/commands/Groups.h"

#include "server/commands/Shapes.h"
#include "server/world/Deeds.h"
#include "server/world/words.h"

#include <algorithm>
#include <utility>

namespace server::groups {

// The pointer leads into world.groups and is dead once the group is dissolved, which leave can
// bring about.
Group* find(Game& game, int64_t id) {
    auto found = game.world.groups.find(id);
    return found == game.world.groups.end() ? nullptr : &found->second;
}

Player* leader(Game& game, int64_t group) {
    for (Player* member : members(game, group))
        if (member->post == Leader) return member;
    return nullptr;
}

// The caller names the right as a member of GameGuildPost, so one function serves for different
// rights. Without a group, or with a post that has no record, the answer is false.
bool may(const Game& game, const Player& player, bool GameGuildPost::*right) {
    const GameGuildPost* post = player.clubid ? game.rules.tables.GetGameGuildPost(player.post) : nullptr;
    return post && post->*right;
}

// Goes through the players anew each time. With 500 of its own and two members at 200 and 300 a
// group has 1,000, and whoever leaves takes his part with him.
int64_t honour(const Game& game, const Group& group) {
    int64_t sum = group.honour;
    for (const auto& [id, player] : game.world.players)
        if (player.clubid == group.clubid) sum += player.honer;
    return sum;
}

// The last record within reach wins, so the table has to run upward by honor: with steps at 0, 100
// and 500, an honour of 300 gives the second. Below the first step the blank record is returned,
// so callers need no test for null.
const GameGroupDesignation& title(const Game& game, const Group& group) {
    static const GameGroupDesignation none;
    const GameGroupDesignation* reached = &none;
    const int64_t earned = honour(game, group);
    for (const auto& [id, each] : game.rules.tables.All<GameGroupDesignation>())
        if (each.honor <= earned) reached = &each;
    return *reached;
}

int32_t titleCode(const Game& game, const Group& group) {
    return group.number * 10000 + title(game, group).did;
}

// Counts the groups that stand higher. Between equals the negated id decides: of ids 5 and 8, -5
// is the greater, so group 5 comes first and no two groups share a rank.
int32_t rank(const Game& game, const Group& group) {
    const auto standing = [&](const Group& each) { return std::pair(honour(game, each), -each.clubid); };
    return int32_t(std::ranges::count_if(game.world.groups, [&, own = standing(group)](const auto& each) {
        return standing(each.second) > own;
    }));
}

int32_t researchesLeft(const Game& game, const Player& member, const Group& group, bool withDiamonds) {
    const GameGroupDesignation& allowed = title(game, group);
    const Researches done = member.researches.on(dayOf(member, game.now()));
    // A title can fall after researches were made under a higher one: 3 allowed and 5 done must
    // give 0, not -2.
    return std::max(0, withDiamonds ? allowed.d2cbt - done.withDiamonds : allowed.r2cbb - done.withGoods);
}

Group& found(Game& game, Player& founder, const std::string& name) {
    int32_t number = 1;
    for (const auto& [id, other] : game.world.groups) number = std::max(number, other.number + 1);
    const int64_t id = game.world.newId();
    Group& group = game.world.groups[id];
    group = {.clubid = id, .clubname = name, .number = number, .founder = founder.id, .cftime = game.now()};
    join(game, founder, group);
    // Only after join, which makes everyone a plain Member.
    founder.post = Leader;
    return group;
}

int32_t obstacle(Game& game, const Player& guest, const Group& group) {
    if (guest.clubid) return refusal::InGroup;
    if (Game::inState(guest, StateGroupCooldown)) return refusal::LeftTooSoon;
    const GameGroupTech* more = game.rules.groupTech(group, help::Members);
    // With 20 places from the title and 5 from the technology, a guest may join while there are at
    // most 24 members.
    const int places = title(game, group).ppl + (more ? more->spinf : 0);
    return std::ssize(members(game, group.clubid)) < places ? 0 : refusal::GroupFull;
}

// Takes the id of a player or of a group and drops proposals in both directions, those it began
// and those it received.
static void dropProposals(Game& game, int64_t party) {
    std::erase_if(game.world.invites, [=](const auto& each) {
        return each.second.ibeginid == party || each.second.itargetid == party;
    });
}

// Battles end where they stand, unless two players have a war of their own. For a famous city all may fight
// who aren't friends of its holders.
void ceaseFire(Game& game, int64_t one, int64_t other) {
    // Ids are gathered first and the fights ended afterwards, so the loop doesn't walk over a
    // container that is being changed.
    std::vector<int64_t> over;
    for (const auto& [id, fight] : game.world.fights) {
        const GameNpcCity* famous = game.famousCity(fight.map, fight.cell);
        // Away from famous cities this asks for the members of group 0 and counts on getting none;
        // the defender is then the one named in the fight.
        const auto holders = members(game, famous ? game.holderOf(*famous) : 0);
        const Player* attacker = game.player(fight.attacker);
        const Player* defender = holders.empty() ? game.player(fight.defender) : holders.front();
        // As sets, {7, 9} equals {9, 7}, so it doesn't matter who attacks. When join passes its
        // group twice, the set shrinks to one id and matches only fights within the group.
        if (!attacker || !defender || std::set{attacker->clubid, defender->clubid} != std::set{one, other})
            continue;
        if (famous ? game.friendly(*attacker, defender) : !game.atWar(*attacker, *defender))
            over.push_back(id);
    }
    for (int64_t id : over) game.endFight(id);
}

// The guest's clubid has to be set before ceaseFire, which finds his fights by it. His
// contribution starts again at 0, while contributionTotal is left alone.
void join(Game& game, Player& guest, const Group& group) {
    game.countStores(guest);
    guest.clubid = group.clubid;
    guest.post = Member;
    guest.contribution = 0;
    dropProposals(game, guest.id);
    ceaseFire(game, group.clubid, group.clubid);
    for (int64_t ally : group.allies) ceaseFire(game, group.clubid, ally);
}

// Besides the group itself, its proposals and its place in the wars and allies of other groups
// have to go, or they would keep an id that leads nowhere.
static void dissolve(Game& game, int64_t group) {
    game.world.groups.erase(group);
    dropProposals(game, group);
    for (auto& [id, other] : game.world.groups) {
        other.wars.erase(group);
        other.allies.erase(group);
    }
}

void leave(Game& game, Player& member) {
    game.countStores(member);
    // Cleared before the members are counted below. Otherwise the last one to go would still find
    // himself and the group would stay.
    const int64_t group = std::exchange(member.clubid, 0);
    member.post = 0;
    for (Officer& officer : member.officers)
        if (officer.state >= Officer::IdleInGroup) officer.state = Officer::Idle;
    if (members(game, group).empty()) dissolve(game, group);
    game.breakCamps();
}

void credit(Player& member, Group& group, int64_t merit) {
    member.contribution += merit;
    member.contributionTotal += merit;
    group.honour += merit;
}

void share(Group& group, const SharedReport& report) {
    constexpr size_t Most = 30;
    // The older entry goes first, so sharing a report again moves it to the end with its new
    // comment and doesn't push out another one when the list is full.
    std::erase_if(group.shared, [&](const SharedReport& older) { return older.rid == report.rid; });
    if (group.shared.size() >= Most) group.shared.erase(group.shared.begin());
    group.shared.push_back(report);
}

int64_t propose(Game& game, Invite proposal) {
    // Two proposals are the same when kind, beginner and target agree. An application to a group
    // and an invitation from it can therefore be open side by side.
    for (const auto& [id, open] : game.world.invites)
        if (std::tie(open.itype, open.ibeginid, open.itargetid) ==
            std::tie(proposal.itype, proposal.ibeginid, proposal.itargetid))
            return 0;
    const int64_t id = proposal.inviteid = game.world.newId();
    game.world.invites[id] = std::move(proposal);
    return id;
}

void apply(Game& game, Player& guest, const Group& group) {
    const bool isNew = propose(game, {.ibeginid = guest.id,
                                      .itargetid = group.clubid,
                                      .itype = Invite::Application,
                                      .ibname = guest.unick,
                                      .itname = group.clubname});
    // Only a new application is mailed, so asking again doesn't fill the leader's mailbox.
    if (Player* head = leader(game, group.clubid); head && isNew)
        game.mail(*head, {.mcontent = words("applied", guest.unick), .mtype = Mail::GroupNotice});
}

void notify(Game& game, Player& receiver, const Group& about, const std::string& text) {
    game.mail(receiver, {.mlid = about.clubid, .mcontent = text, .mtype = Mail::GroupNotice});
}

} // namespace server::groups
