/*
 * Tells a player what is under way around him and what came of it. For running, marches, fights
 * and practices are read from the world and turned into Intel entries on the spot, while history
 * pages through the entries kept in player.past. The reports behind those are given out or shared
 * by id, and ownReport first makes sure that the id occurs in the player's own past.
 */
#include "server/commands/Commands.h"
#include "server/commands/Groups.h"
#include "server/commands/input.h"

#include <algorithm>

// What marches, fights and threatens, and what came of it.
namespace server {
namespace {

Intel::Kind kindOf(const Troop& troop) {
    switch (troop.tat) {
    case Troop::Spy: return Intel::SpyMarch;
    case Troop::Rob: return Intel::PlunderMarch;
    case Troop::Conquer: return Intel::ConquestMarch;
    case Troop::Transport: return Intel::TransportMarch;
    case Troop::Withdraw: return Intel::MarchHome;
    case Troop::ConquerTown: return Intel::TownConquestMarch;
    case Troop::DispatchTown: return Intel::TownDispatchMarch;
    // A task without a case of its own is shown as a dispatch, so a new one needs a line here to
    // look different.
    default: return Intel::DispatchMarch;
    }
}

void addMarches(Game& game, const Player& player, std::vector<Intel>& list) {
    for (const auto& [id, troop] : game.world.troops) {
        const bool own = troop.player == player.id;
        // Another player's march is listed only if threatened() names this very player. He then
        // gets a plain warning that doesn't tell the task of the troop.
        if (troop.ts != Troop::Marching || !(own || game.threatened(troop) == &player)) continue;
        list.push_back({.uiid = id,
                        .uisi = troop.player,
                        .uicid = id,
                        .uitype = own ? kindOf(troop) : Intel::MarchWarning,
                        .uitime = troop.tftime,
                        .uitar = troop.target(),
                        .ttype = game.gridType(troop.mid, troop.target())});
    }
}

void addFights(Game& game, const Player& player, std::vector<Intel>& list) {
    for (const auto& [id, fight] : game.world.fights) {
        if (fight.attacker != player.id && fight.defender != player.id) continue;
        const auto troop = game.world.troops.find(fight.troop);
        // The attacker sees a conquest only while the fight's troop still exists and hasn't come
        // to rob; otherwise it is a MapFight. The defender gets the same warning in both cases.
        const bool conquers = troop != game.world.troops.end() && troop->second.tat != Troop::Rob;
        const Intel::Kind attack = conquers ? Intel::ConquestFight : Intel::MapFight;
        list.push_back({.uiid = id,
                        .uisi = fight.attacker,
                        .uicid = id,
                        .uitype = fight.attacker == player.id ? attack : Intel::FightWarning,
                        .uitime = fight.stime,
                        .uitar = fight.cell,
                        .ttype = game.gridType(fight.map, fight.cell)});
    }
}

// Each says also how long it takes, and for whom, as the player has asked for it.
void addPractices(Game& game, const Player& player, Json::Value& list) {
    for (const auto& [id, practice] : game.world.practices) {
        if (practice.player != player.id) continue;
        // Goes straight into the JSON, since an Intel has no room for the two fields added below.
        // append returns the entry inside the list, so what is set on it arrives there. Its uicid
        // names the first officer only; pol has them all.
        Json::Value& entry = list.append(
            toJson(Intel{.uiid = id,
                         .uisi = player.id,
                         .uicid = practice.officers.front(),
                         .uitype = Intel::Practising,
                         .uitime = practice.ends,
                         .uitar = practice.cell,
                         .ttype = game.gridType(game.city(player, player.uccid)->map, practice.cell)}));
        entry["pc"] = practice.hours;
        entry["pol"] = toJson(practice.officers);
    }
}

Answer running(Game& game, Player& player, JsonView) {
    std::vector<Intel> list;
    addMarches(game, player, list);
    addFights(game, player, list);
    // Turned into JSON before the practices are added, because addPractices appends to a JSON
    // list.
    Json::Value all = toJson(list);
    addPractices(game, player, all);
    return {"uiList", all};
}

// The next page begins before the last time of this one, so a page never ends within one moment.
Answer history(Game&, Player& player, JsonView body) {
    constexpr size_t Page = 20;
    // A 0 asks for the first page. Otherwise only events strictly earlier than this time are
    // taken.
    const int64_t before = body["rt"].big();
    std::vector<Intel> page;
    for (auto event = player.past.rbegin(); event != player.past.rend(); ++event) {
        // Twenty is where a page may end, not where it must. If the 20th, 21st and 22nd event
        // share one uitime, the page has 22, as the next request would pass over the last two.
        if (page.size() >= Page && event->uitime != page.back().uitime) break;
        if (!before || event->uitime < before) page.push_back(*event);
    }
    return {"uiList", toJson(page)};
}

// Empty for an id that isn't in the player's past as well as for a report the game no longer has,
// so callers refuse both alike.
std::optional<Json::Value> ownReport(const Game& game, const Player& player, int64_t id) {
    return std::ranges::count(player.past, id, &Intel::uicid) ? game.report(id) : std::nullopt;
}

Answer withdrawal(Game& game, Player& player, JsonView body) {
    const auto report = ownReport(game, player, body["tid"].big());
    // The tid of the request is compared with uicid like other report ids. That the report has a
    // tid itself marks it as one for this command; others are refused.
    return report && report->isMember("tid") ? Answer(*report) : Answer::refused();
}

Answer shareWithGroup(Game& game, Player& player, JsonView body) {
    const SharedReport shared{body["rid"].big(), player.unick,
                              input::prose(body["rc"], groups::LongestComment)};
    Group* group = groups::find(game, player.clubid);
    if (!group || !ownReport(game, player, shared.rid)) return Answer::refused();
    // The group gets the id, the sender's name and his comment, not the report. Its list of
    // battles looks the report up again each time.
    groups::share(*group, shared);
    return {};
}

} // namespace

CommandTable intelCommands() {
    return {
        {cmd::RequestIntelligence, running},
        {cmd::GetFightResultList, history},
        {cmd::RefreshNoFightReport, withdrawal},
        {cmd::ShareReport, shareWithGroup},
    };
}

} // namespace server
