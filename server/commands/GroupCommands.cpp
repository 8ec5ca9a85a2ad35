/*
 * Runs the groups of players: founding, applying and inviting, posts, notices, and the rankings
 * that compare them. Membership lives on the player, as his clubid and post, while open
 * applications and invitations wait in the world's invites until they are answered. The handlers
 * check rights and obstacles here and leave the actual joining, leaving and proposing to shared
 * helpers. Commands among members all enter through operate(), which finds the player's group
 * first and passes it on where it is needed.
 */
#include "game/data/formulas/names.h"
#include "server/commands/Commands.h"
#include "server/commands/Groups.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"
#include "server/world/words.h"

#include <algorithm>

// Groups of players: founding, joining and leaving, posts, and how they compare.
namespace server {
namespace {

using namespace groups;
using namespace membership;

// One of the world's own commanders who belongs nowhere applies, as long as the group is small.
void attract(Game& game, const Group& group) {
    constexpr size_t Small = 4;
    const auto waits = [&](const auto& each) { return each.second.itargetid == group.clubid; };
    if (members(game, group.clubid).size() >= Small || std::ranges::any_of(game.world.invites, waits)) return;
    for (auto& [id, player] : game.world.players)
        if (player.standIn && !obstacle(game, player, group)) return apply(game, player, group);
}

Answer foundGroup(Game& game, Player& player, JsonView body) {
    const std::string name = input::name(body["clubname"]);
    const Payment way = input::oneOf(body["cctype"], {WithGold, WithDiamonds});
    City* city = game.city(player, body["cityid"].big());
    // Names are compared by looksLike() and not by equality, so a name that merely resembles an
    // existing one is taken as well.
    const bool taken = std::ranges::any_of(
        game.world.groups, [&](const auto& each) { return formulas::looksLike(each.second.clubname, name); });
    if (!city || taken || player.clubid || Game::inState(player, StateGroupCooldown))
        return Answer::refused();
    // Payment is the last condition on purpose: it changes the city or the player, so everything
    // that could still refuse has to be tested before it. Gold comes out of the named city,
    // diamonds from the player.
    if (way == WithGold ? !Game::pay(*city, {.gold = formulas::FoundingGold})
                        : !Game::payDiamonds(player, formulas::FoundingDiamonds))
        return Answer::refused();
    Group& group = found(game, player, name);
    group.flag = body["flagindex"].integer();
    attract(game, group);
    Json::Value out;
    out["clubid"] = Json::Int64(group.clubid);
    out["cname"] = name;
    return out;
}

// -- What is known of them

void putPeople(Game& game, const Group& group, Json::Value& out) {
    auto people = members(game, group.clubid);
    // Sorting by post puts the leader first in cmlist; being stable, it keeps members of equal
    // post in the order members() gave.
    std::ranges::stable_sort(people, {}, &Player::post);
    int32_t post = Leader;
    // Each key takes the next post number, starting at Leader, so the order of the keys must match
    // the order of the posts. An empty post is sent as 0, and of several holders the first is
    // named.
    for (const char* key : {"cmaster", "ccommander", "cstaff", "clogitics"}) {
        const auto holder = std::ranges::find(people, post++, &Player::post);
        out[key] = Json::Int64(holder == people.end() ? 0 : (*holder)->id);
    }
    out["cmlist"] = out["coffilist"] = out["invitelist"] = Json::arrayValue;
    for (const Player* member : people) {
        out["cmlist"].append(memberShape(*member));
        // The test relies on the order of the officer states: IdleInGroup and whatever is numbered
        // above it count as being with the group.
        for (const Officer& officer : member->officers)
            if (officer.state >= Officer::IdleInGroup) out["coffilist"].append(toJson(officer));
    }
    // Both directions are listed: applications sent to the group and invitations it has sent out.
    for (const auto& [id, invite] : game.world.invites)
        if (invite.itargetid == group.clubid || invite.ibeginid == group.clubid)
            out["invitelist"].append(toJson(invite));
}

Json::Value ownGroup(Game& game, const Player& player, const Group& group) {
    Json::Value out = researchShape(game, player, group);
    out["clubid"] = Json::Int64(group.clubid);
    out["clubname"] = group.clubname;
    out["tpn"] = topShape(game, group)["tpn"];
    out["cbulletin"] = group.cbulletin;
    out["cdesc"] = group.cdesc;
    out["cflag"] = group.flag;
    out["cdesination"] = titleCode(game, group);
    out["chonor"] = Json::Int64(honour(game, group));
    out["rank"] = rank(game, group);
    out["cftime"] = Json::Int64(group.cftime);
    out["cfounder"] = Json::Int64(group.founder);
    // The keys are those of the stock with a c in front, so crop becomes ccrop. The cast drops
    // fractions: 12.7 is sent as 12.
    for (const char* kind : {"crop", "metal", "steel", "oil", "gold"})
        out["c" + std::string(kind)] = Json::Int64(toJson(group.stock)[kind].asDouble());
    out["cwarlist"] = toJson(group.wars);
    out["callylist"] = toJson(group.allies);
    putPeople(game, group, out);
    return out;
}

// Whoever names no group hears about his own.
Answer information(Game& game, Player& player, JsonView body) {
    const Group *own = find(game, player.clubid), *asked = find(game, body["clubid"].big());
    // A clubid other than 0 that finds nothing is refused, while 0 falls through to the player's
    // own group. A player without one then hears clubid 0, which is an answer and not a refusal.
    if (!asked && body["clubid"].big()) return Answer::refused();
    if (!asked || asked == own) return own ? Answer(ownGroup(game, player, *own)) : Answer("clubid", 0);
    Json::Value out = topShape(game, *asked);
    out["MY_TOP"] = rank(game, *asked);
    return out;
}

// Shapes are made for one page only.
template<class Ranked>
Json::Value rankingPage(Game& game, const std::map<int64_t, Ranked>& all, JsonView page, auto&& worth) {
    // Worth is negated so that a plain ascending sort puts the highest first, and the id settles
    // ties. Worths of 500 for id 7, 500 for id 3 and 900 for id 9 come out as 9, 3, 7.
    std::vector<std::pair<int64_t, int64_t>> order; // the best first, of equals the older
    for (const auto& [id, each] : all) order.emplace_back(-worth(game, each), id);
    std::ranges::sort(order);
    Json::Value lines(Json::arrayValue);
    for (const auto& [place, id] : input::page(page, order)) lines.append(topShape(game, all.at(id)));
    return lines;
}

Answer ranking(Game& game, Player&, JsonView body) {
    const Ranking kind = input::oneOf(body["tt"], {OfGroups, OfPower});
    const JsonView page = body["TOPTEN_PAGE"];
    Json::Value out;
    out["TOPTEN_TYPE_ID"] = kind;
    // The page sent back is at least 1, even if the request named none or a negative one.
    out["TOPTEN_PAGE"] = std::max(1, page.integer());
    out["TOPTEN_STRING"] = kind == OfGroups ? rankingPage(game, game.world.groups, page, honour)
                                            : rankingPage(game, game.world.players, page, power);
    return out;
}

Answer list(Game& game, Player&, JsonView body) {
    // The set drops repeated ids, so a group asked for twice is answered once, and the answer runs
    // in order of id. Unknown ids are left out, so the game cannot match the lists by position.
    std::set<int64_t> asked;
    fromJson(body["clubid"], asked);
    Json::Value clubs(Json::arrayValue);
    for (int64_t id : asked)
        if (const Group* group = find(game, id)) clubs.append(topShape(game, *group));
    return {"clubs", clubs};
}

// -- Joining

void admit(Game& game, Player& guest, const Group& group) {
    // For guests who are let in by others and so need to be told. Someone who accepts an
    // invitation himself goes through join() alone.
    join(game, guest, group);
    notify(game, guest, group, words("accepted", group.clubname));
}

Answer applyTo(Game& game, Player& player, const Group* group) {
    // The order matters: an unknown group or a running cooldown is refused, but a player who has a
    // group by now gets an ordinary empty answer.
    if (!group || Game::inState(player, StateGroupCooldown)) return Answer::refused();
    if (player.clubid) return {}; // another of those to which he applied has taken him
    const Player* head = leader(game, group->clubid);
    if (head && head->standIn && !obstacle(game, player, *group))
        admit(game, player, *group);
    else
        apply(game, player, *group);
    return {};
}

Answer inviteGuest(Game& game, const Player& player, Player* guest) {
    const Group* group = find(game, player.clubid);
    if (!guest || !group || !may(game, player, &GameGuildPost::invite)) return Answer::refused();
    if (guest->clubid) return Answer::refused("cjec", refusal::InGroup);
    if (guest->standIn && !obstacle(game, *guest, *group))
        join(game, *guest, *group);
    else if (propose(game, {.ibeginid = group->clubid,
                            .itargetid = guest->id,
                            .itype = Invite::Invitation,
                            .ibname = group->clubname,
                            .itname = guest->unick}))
        notify(game, *guest, *group, words("invited", group->clubname));
    return {};
}

Answer invite(Game& game, Player& player, JsonView body) {
    const int64_t target = body["itargetid"].big();
    // The meaning of itargetid depends on itype: for an application it is a group, for an
    // invitation a player. An invitation with no id looks the guest up by name.
    if (input::oneOf(body["itype"], {Invite::Application, Invite::Invitation}) == Invite::Application)
        return applyTo(game, player, find(game, target));
    return inviteGuest(game, player, target ? game.player(target) : game.playerNamed(body["itname"].text()));
}

// It is accepted by whoever it was sent to; both sides may drop it.
Answer answerInvite(Game& game, Player& player, JsonView body) {
    const Reply reply = input::oneOf(body["inviteop"], {Refuse, Accept, Withdraw});
    const auto open = game.world.invites.find(body["inviteid"].big());
    if (open == game.world.invites.end()) return Answer::refused("cjec", refusal::JoiningFailed);
    // Copied, because the entry in the map may be erased further down.
    const Invite invite = open->second;
    const bool application = invite.itype == Invite::Application;
    // An application runs from guest to group and an invitation from group to guest, so the two
    // ids swap their roles.
    Player* guest = game.player(application ? invite.ibeginid : invite.itargetid);
    const Group* group = find(game, application ? invite.itargetid : invite.ibeginid);
    if (!guest || !group) return Answer::refused("cjec", refusal::JoiningFailed);

    // Refusing and withdrawing are open to the guest and to members with the right to approve.
    // Accepting is left to the receiving side: such a member for an application, the guest himself
    // for an invitation.
    const bool byGuest = guest == &player;
    const bool byGroup = player.clubid == group->clubid && may(game, player, &GameGuildPost::approve);
    if (reply != Accept ? !byGuest && !byGroup : application ? !byGroup : !byGuest)
        return Answer::refused("cjec", refusal::JoiningFailed);
    if (reply != Accept) {
        game.world.invites.erase(open);
        // The guest is told when the group turns his application down; an invitation that is
        // dropped, or an application he withdraws himself, passes without notice.
        if (application && byGroup) notify(game, *guest, *group, words("declined", group->clubname));
        return {};
    }
    // Checked again at this point, since guest or group may have changed while the invite lay
    // open. A refusal here does not erase the invite.
    if (const int32_t why = obstacle(game, *guest, *group)) return Answer::refused("cjec", why);
    application ? admit(game, *guest, *group) : join(game, *guest, *group);
    // With this applicant dealt with, a group that is still small may draw the next one.
    attract(game, *group);
    return {};
}

// -- Among members

Player* subordinate(Game& game, const Player& player, JsonView body) {
    // A smaller number is a higher post. The strict comparison rules out equals and the player
    // himself, so nobody can expel or move himself through this.
    Player* member = game.player(body["copt"].big());
    return member && member->clubid == player.clubid && player.post < member->post ? member : nullptr;
}

// A leader who names another one steps down; the other posts are given from above, while they have room.
Answer givePost(Game& game, Player& player, JsonView body) {
    // Anything numbered beyond Member is brought back to Member, the lowest post given here.
    const auto post = std::min<int32_t>(int32_t(input::within(body["copap"], Leader, NoPost)), Member);
    Player* member = subordinate(game, player, body);
    // Apart from the leader, a player can give only posts below his own.
    if (!member || (post <= player.post && player.post != Leader)) return Answer::refused();
    const GameGuildPost* rules = game.rules.tables.GetGameGuildPost(post);
    const auto holders = std::ranges::count(members(game, player.clubid), post, &Player::post);
    // Handing over the lead skips the limit, because the old leader gives up the post in the same
    // step; so there is still one leader afterwards.
    if (post == Leader)
        player.post = Member;
    else if (post != member->post && rules && rules->maxnum && holders >= rules->maxnum)
        return Answer::refused();
    member->post = post;
    return {};
}

// Tells the game that it has no group any more.
Answer outOfGroup() { return {"cope", 0}; }

Answer expel(Game& game, const Player& player, const Group& group, JsonView body) {
    Player* member = subordinate(game, player, body);
    if (!member || !may(game, player, &GameGuildPost::kickoff)) return Answer::refused();
    leave(game, *member);
    notify(game, *member, group, words("expelled", group.clubname));
    // The expelled player did not ask for anything, so his game is sent the same body that
    // resign() returns as an answer.
    game.outbox.push_back({member->id, Channel::Game, cmd::ClubOP, outOfGroup().body});
    return {};
}

Answer resign(Game& game, Player& player) {
    // A leader has to hand over the lead before he goes, unless he is the last member.
    if (player.post == Leader && members(game, player.clubid).size() > 1) return Answer::refused();
    leave(game, player);
    // This is the state on which foundGroup() and applyTo() refuse, so leaving by choice bars the
    // player from both while it lasts.
    game.setState(player, StateGroupCooldown, 1);
    return outOfGroup();
}

Answer writeBoard(Game& game, const Player& player, Group& group, JsonView body) {
    std::string description = input::prose(body["copd"], 15), bulletin = input::prose(body["copb"], 60);
    if (!may(game, player, &GameGuildPost::board)) return Answer::refused();
    group.cdesc = std::move(description);
    group.cbulletin = std::move(bulletin);
    return {};
}

Answer share(Game& game, const Player& player, Group& group, JsonView body) {
    const SharedReport report{body["coprid"].big(), player.unick, input::prose(body["copd"], LongestComment)};
    // A player can share only a report that exists and that he may read himself.
    if (!game.report(report.rid) || !game.mayRead(player, report.rid)) return Answer::refused();
    // The namespace has to be written out, since this handler has the same name and would be found
    // first.
    groups::share(group, report);
    return {};
}

Answer operate(Game& game, Player& player, JsonView body) {
    Group* group = find(game, player.clubid);
    if (!group) return Answer::refused();
    // Both commands for giving a post end in the default branch: givePost() reads the post from
    // copap and needs no distinction between them.
    switch (input::oneOf(body["cop"], {GiveLowPost, GiveHighPost, Expel, Leave, WriteBoard, ShareReport})) {
    case Expel: return expel(game, player, *group, body);
    case Leave: return resign(game, player);
    case WriteBoard: return writeBoard(game, player, *group, body);
    case ShareReport: return share(game, player, *group, body);
    default: return givePost(game, player, body);
    }
}

} // namespace

CommandTable groupCommands() {
    return {
        {cmd::CreateClub, foundGroup}, {cmd::RefreshClubInfo, information}, {cmd::TopClub, ranking},
        {cmd::RefreshClubList, list},  {cmd::InviteClub, invite},           {cmd::JoinClub, answerInvite},
        {cmd::ClubOP, operate},
    };
}

} // namespace server
