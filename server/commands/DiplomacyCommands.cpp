/*
 * Keeps the relations between groups and reports the land they hold. A diplomacy request either
 * begins a step, which needs the right relation beforehand, or replies to an open invite; both
 * ways end in relate, the one place here where wars and allies change, always on both sides
 * together. The land queries count the members' cities by region on each request and judge the
 * result by the same relation function, so a changed relation shows at the next request.
 */
#include "game/data/formulas/groups.h"
#include "server/commands/Commands.h"
#include "server/commands/Groups.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"

#include <algorithm>

// How groups stand to each other, and who holds which land.
namespace server {
namespace {

using namespace diplomacy;

// Seen from own's side; somebody without a group is neutral to everybody. It reads only own's
// sets, which is enough as long as relate keeps both sides alike.
Relation relation(const Group* own, int64_t other) {
    if (!own) return Neutral;
    if (own->clubid == other) return SameGroup;
    return own->allies.contains(other) ? Allied : own->wars.contains(other) ? Hostile : Neutral;
}

// The game has the words for each step.
void announce(Game& game, const Group& to, Step step, const Group& about) {
    Json::Value news;
    news["type"] = step;
    news["target"] = about.clubname;
    for (Player* member : members(game, to.clubid)) groups::notify(game, *member, about, writeJson(news));
}

// What either side had asked for is settled with it.
void relate(Game& game, Group& one, Group& other, Step step) {
    // Each pass clears one side's old relation and then sets the new one. Peace and the end of an
    // alliance insert nothing, which leaves the two neutral. The invites go in both directions,
    // since the second pass swaps sender and target.
    for (auto [own, foreign] : {std::pair(&one, &other), std::pair(&other, &one)}) {
        own->wars.erase(foreign->clubid);
        own->allies.erase(foreign->clubid);
        if (step == War) own->wars.insert(foreign->clubid);
        if (step == MakeAlliance) own->allies.insert(foreign->clubid);
        std::erase_if(game.world.invites, [from = own->clubid, to = foreign->clubid](const auto& each) {
            return each.second.ibeginid == from && each.second.itargetid == to;
        });
        announce(game, *own, step, *foreign);
    }
    // Every step but war ends hostilities between the two. This and the breaking of camps come
    // after the loop, when both sides already have their new relation.
    if (step != War) groups::ceaseFire(game, one.clubid, other.clubid);
    game.breakCamps();
}

// The world's own commanders agree at once.
void request(Game& game, Group& from, Group& to, Step step) {
    const bool peace = step == AskPeace;
    if (const Player* leader = groups::leader(game, to.clubid); leader && leader->standIn)
        return relate(game, from, to, peace ? MakePeace : MakeAlliance);
    // The other side hears of it only if propose took the request.
    if (groups::propose(game, {.ibeginid = from.clubid,
                               .itargetid = to.clubid,
                               .itype = peace ? Invite::Peace : Invite::Alliance,
                               .ibname = from.clubname,
                               .itname = to.clubname}))
        announce(game, to, step, from);
}

Answer begin(Game& game, Group& own, Group* other, Step step) {
    // War and a request for alliance both start from neutral, so allies must end their alliance
    // before they can fight. A group's own number gives SameGroup, which fits no step and is
    // refused.
    const Relation needed = step == AskPeace ? Hostile : step == EndAlliance ? Allied : Neutral;
    if (!other || relation(&own, other->clubid) != needed) return Answer::refused();
    if (step == AskPeace || step == AskAlliance)
        request(game, own, *other, step);
    else
        relate(game, own, *other, step);
    return {};
}

Answer reply(Game& game, Group& own, int64_t requestId, Step step) {
    const Invite::Kind kind = step == MakePeace || step == RefusePeace ? Invite::Peace : Invite::Alliance;
    const auto open = game.world.invites.find(requestId);
    // Only the group that was asked may answer, and only with a step of the same kind: an offer of
    // peace can't be turned into an alliance.
    if (open == game.world.invites.end() || open->second.itargetid != own.clubid ||
        open->second.itype != kind)
        return Answer::refused();
    // The sender is looked up before the erase, which ends the use of open. The request is gone
    // whatever the answer was, and a refusal changes nothing else.
    Group* other = groups::find(game, open->second.ibeginid);
    game.world.invites.erase(open);
    if (other && (step == MakePeace || step == MakeAlliance)) relate(game, own, *other, step);
    return {};
}

Answer diplomacy(Game& game, Player& player, JsonView body) {
    const auto step = Step(input::within(body["dipop"], War, RefuseAlliance));
    const int64_t named = body["dipcid"].big(); // a group, or the request that is answered
    Group* own = groups::find(game, player.clubid);
    if (!own || !groups::may(game, player, &GameGuildPost::diplo)) return Answer::refused();
    // These four name a group in dipcid; the remaining steps answer a request and name that.
    const bool begins = step == War || step == AskPeace || step == EndAlliance || step == AskAlliance;
    return begins ? begin(game, *own, groups::find(game, named), step) : reply(game, *own, named, step);
}

// -- Land

// Those of the groups' leaders, as far as they stand on the map of Europe.
Json::Value capitalsOf(Game& game, const std::set<int64_t>& ids) {
    Json::Value list(Json::arrayValue);
    for (int64_t group : ids) {
        const Player* leader = groups::leader(game, group);
        const City* capital = leader ? game.city(*leader, leader->uccid) : nullptr;
        if (!capital || capital->map != Game::Europe) continue;
        Json::Value& line = list.append(Json::objectValue);
        // Cells are numbered row by row. If Side were 100, cell 305 would lie at x 5, y 3.
        line["cpx"] = capital->cell % Terrain::Side;
        line["cpy"] = capital->cell / Terrain::Side;
        line["clubname"] = groupName(game, group);
    }
    return list;
}

Answer capitals(Game& game, Player& player, JsonView) {
    const Group* own = groups::find(game, player.clubid);
    if (!own) return Answer::refused();
    Json::Value out;
    out["cwlist"] = capitalsOf(game, own->wars);
    out["calist"] = capitalsOf(game, own->allies);
    return out;
}

// region -> group -> cities of its members there
std::map<int32_t, Counts> citiesByRegion(Game& game) {
    std::map<int32_t, Counts> regions;
    for (const auto& [id, city] : game.world.cities)
        if (const Player* owner = game.player(city.owner); owner && owner->clubid && city.map == Game::Europe)
            ++regions[game.terrain(Game::Europe)[city.cell].area][owner->clubid];
    return regions;
}

// A region is the group's that has most cities in it.
int32_t stateOf(const Counts& cities, const Group* own) {
    enum { OfOwn = 1, OfAllies, OfEnemies, Contested, OfOthers, OfNobody };
    if (cities.empty()) return OfNobody;
    const auto first = std::ranges::max_element(cities, {}, &Counts::value_type::second);
    // A shared first place belongs to nobody, even if own is among the leaders: 4, 4 and 1 is
    // contested, 4, 3 and 3 is not.
    if (std::ranges::count(cities, first->second, &Counts::value_type::second) > 1) return Contested;
    // Indexed by Relation, so its order must follow that of SameGroup, Allied, Hostile and
    // Neutral. Contested has no relation and is left out.
    constexpr int32_t byRelation[] = {OfOwn, OfAllies, OfEnemies, OfOthers};
    return byRelation[relation(own, first->first)];
}

Json::Value groupsIn(Game& game, const Counts& cities, const Group* own) {
    std::vector<std::pair<int64_t, int32_t>> order(cities.begin(), cities.end());
    // Most cities first; groups with equally many keep the order they had in the counts.
    std::ranges::stable_sort(order, std::greater(), [](const auto& each) { return each.second; });
    Json::Value list(Json::arrayValue);
    for (const auto& [group, count] : order) {
        Json::Value& line = list.append(Json::objectValue);
        line["mcid"] = Json::Int64(group);
        line["mcname"] = groupName(game, group);
        line["mccn"] = count;
        line["gmcd"] = relation(own, group);
    }
    return list;
}

Answer regions(Game& game, Player& player, JsonView body) {
    const Group* own = groups::find(game, player.clubid);
    auto cities = citiesByRegion(game);
    if (body.has("rid")) return {"mclist", groupsIn(game, cities[body["rid"].integer()], own)};
    Json::Value list(Json::arrayValue);
    // The rules' table leads here, not the counts, so that regions where no group has a city are
    // listed too.
    for (const auto& [id, region] : game.rules.tables.All<GameGroupMap>()) {
        Json::Value& line = list.append(Json::objectValue);
        line["rid"] = region.regionid;
        line["rs"] = stateOf(cities[region.regionid], own);
    }
    return {"rlist", list};
}

Answer famousCities(Game& game, Player& player, JsonView) {
    Json::Value out;
    out["cfl"] = out["cftn"] = Json::arrayValue;
    for (const auto& [cell, city] : game.rules.tables.All<GameNpcCity>())
        if (player.clubid && game.holderOf(city) == player.clubid) {
            out["cfl"].append(cell);
            out["cftn"].append(int(game.campedAt(Game::Europe, cell).size()));
        }
    return out;
}

} // namespace

CommandTable diplomacyCommands() {
    return {
        {cmd::ClubDiplomacy, diplomacy},
        {cmd::RefreshClubCapital, capitals},
        {cmd::RefreshGroupMap, regions},
        {cmd::RefreshGroupLand, famousCities},
    };
}

} // namespace server
