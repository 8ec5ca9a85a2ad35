/*
 * Sends the game its copy of a player's data, and keeps his help pages, his shown medal and the
 * topics that players write and vote on. Most of it runs through playerData, which reads rdtype as
 * a set of bits and adds a section for each one asked, with those under rdbody tied to the city in
 * rcid. Some reads also change state: cities produce, days are counted and medals awarded just
 * before they are shown. Topics lie in game.world.topics by id, and each keeps its voters in two
 * sets.
 */
#include "game/data/UserCity.h"
#include "game/net/Section.h"
#include "game/net/then.h"
#include "server/commands/Commands.h"
#include "server/commands/Groups.h"
#include "server/commands/Shapes.h"
#include "server/commands/input.h"
#include "server/settlers.h"
#include "server/world/Deeds.h"
#include "server/world/Standing.h"

#include <algorithm>

// The player's own data, as the game mirrors it.
namespace server {
namespace {

using namespace section;

// News are told once, so they go to each of his devices.
Answer heartbeat(Game& game, Player& player, JsonView) {
    settlers::attend(game, player);

    checkMissions(game, player);
    Json::Value out = game.heartbeat(player);
    // Without news in "ml" the answer goes only to the device that asked. Otherwise it goes
    // through the outbox to the player as a whole, and the direct answer is silent, or the asking
    // device would be told twice.
    if (out["ml"].empty()) return out;
    game.outbox.push_back({player.id, Channel::Game, cmd::Ping, std::move(out)});
    return Answer::silence();
}

Answer playerInformation(Game& game, Player& player, JsonView body) {
    Json::Value out = game.takeOfflineReport(player);
    out["hinfo"] = toJson(player.hinfo);
    out["uccid"] = Json::Int64(player.uccid);
    out["citylit"] = Json::arrayValue;
    for (City* city : game.cities(player)) {
        // The city produces up to now before its shape is taken; otherwise the answer would show
        // the stores as they were last counted.
        game.rules.produce(player, *city, game.now());
        out["citylit"].append(cityShape(game, *city));
    }
    return out;
}

Json::Value keyed(const Counts& hours) { return counts(hours, "pindex", "ptime"); }

void putCommander(Game& game, const Player& player, Json::Value& out) {
    const Json::Value shape = playerShape(game, player);
    // These values come from playerShape, so the commander's page agrees with what other players
    // are shown of him.
    for (const char* key : {"unick", "design", "honer", "citynum", "aa", "cname", "cpos"})
        out[key] = shape[key];
    auto group = game.world.groups.find(player.clubid);
    // A player in no group, or whose group is no longer found, has the title code 0.
    out["cdesination"] = group == game.world.groups.end() ? 0 : groups::titleCode(game, group->second);
    out["cmembercon"] = Json::Int64(player.contribution);
    out["ronum"] = int(player.officers.size());
    out["ptlist"] = toJson(player.ptlist);
}

Json::Value cityLines(Game& game, Player& player) {
    Json::Value list(Json::arrayValue);
    for (City* city : game.cities(player)) {
        game.rules.produce(player, *city, game.now());
        Json::Value& line = list.append(Json::objectValue);
        line["cityid"] = Json::Int64(city->cityid);
        line["cposx"] = city->cell % Terrain::Side;
        line["cposy"] = city->cell / Terrain::Side;
        line["pnum"] = int(city->pnum);
        line["tl"] = city->level(series::Laboratory);
        line["mayorid"] = Json::Int64(city->mayorid);
        line["cname"] = city->cname;
        line["psupport"] = city->psupport;
        line["ctype"] = city->ctype;
        line["cityrid"] = city->map;
        // The post may be vacant. The three name parts are numbers, and 0 in each stands for no
        // mayor.
        const Officer* mayor = player.officer(city->mayorid);
        line["ofname"] = mayor ? mayor->ofname : 0;
        line["osname"] = mayor ? mayor->osname : 0;
        line["olname"] = mayor ? mayor->olname : 0;
    }
    return list;
}

// The states from IdleInGroup on are left out, which counts on the order of the enumeration. It is
// the same test that appointing makes, so the officers listed are those who can be given a post in
// this city.
void putOfficers(const Player& player, const City& city, Json::Value& out) {
    out["mayorid"] = Json::Int64(city.mayorid);
    out["mofficer"] = Json::Int64(city.mofficer);
    out["wofficer"] = Json::Int64(city.wofficer);
    out["rofficer"] = Json::Int64(city.rofficer);
    out["offilist"] = Json::arrayValue;
    for (const Officer& officer : player.officers)
        if (officer.cityid == city.cityid && officer.state < Officer::IdleInGroup)
            out["offilist"].append(toJson(officer));
}

void putWildLands(Game& game, const Player& player, Json::Value& out) {
    out["wildlist"] = Json::arrayValue;
    for (const Land* land : wildLands(game, player)) out["wildlist"].append(land->cell);
}

void putTroops(Game& game, const Player& player, Json::Value& out) {
    // Setting the array before the loop makes a player without troops send an empty list instead
    // of no key at all. The other lists built here do the same.
    out["trooplist"] = Json::arrayValue;
    for (const auto& [id, troop] : game.world.troops)
        if (troop.player == player.id) out["trooplist"].append(troopShape(game, troop));
}

void putInvitations(Game& game, const Player& player, Json::Value& out) {
    out["invitelist"] = Json::arrayValue;
    for (const auto& [id, invite] : game.world.invites) {
        // An invitation belongs to the player it is sent to, an application to the player who made
        // it. Invites of other types, and those that only concern him from the other side, aren't
        // listed.
        const bool own = invite.itype == Invite::Invitation
                             ? invite.itargetid == player.id
                             : invite.itype == Invite::Application && invite.ibeginid == player.id;
        if (own) out["invitelist"].append(toJson(invite));
    }
}

void putDayTasks(const Game& game, Player& player, Json::Value& out) {
    // This has to run before streak and dayTasks are read, as it brings them up to the current
    // day.
    countDay(game, player);
    out["plstreak"] = player.streak;
    out["pdtask"] = Json::arrayValue;
    for (const auto& [task, time] : player.dayTasks) {
        Json::Value& line = out["pdtask"].append(Json::objectValue);
        line["rdtid"] = Json::Int64(task);
        line["rdttime"] = Json::Int64(time);
    }
}

// Only what was asked for: the game empties some lists that it asked for and doesn't get.
Json::Value citySections(Game& game, Player& player, const City& city, int32_t asked) {
    // Each bit is tested by itself, so sections can be combined freely. The medal and the city's
    // type go out even when no bit is set.
    Json::Value out;
    out["aa"] = player.aa;
    out["ctype"] = city.ctype;
    if (asked & CityState) putCityState(city, out);
    if (asked & ClubOfficers) out["wofflist"] = toJson(player.offers);
    if (asked & CityOfficers) putOfficers(player, city, out);
    if (asked & Buildings) out["blist"] = toJson(city.blist);
    if (asked & Armies) {
        out["armylist"] = counts(city.armies, "id", "num");
        out["woundedlist"] = counts(city.wounded, "id", "num");
    }
    if (asked & CityTimers) {
        out["tlist"] = cityTimers(game, city);
        out["wlist"] = toJson(city.wlist);
    }
    // Wild lands, troops and invitations are those of the player, whichever city was asked about.
    // They still come only with a city of his, because playerData calls this for no other.
    if (asked & WildLands) putWildLands(game, player, out);
    if (asked & Troops) putTroops(game, player, out);
    if (asked & Invitations) putInvitations(game, player, out);
    if (asked & Technologies) out["techlist"] = toJson(player.techs);
    if (asked & PlayerTimers) out["ptlist"] = toJson(player.ptlist);
    if (asked & Records) out["purecord"] = records(game, player);
    if (asked & DayTasks) putDayTasks(game, player, out);
    if (asked & Achievements) {
        // Awarding first lets a medal that has just been earned appear in this same answer.
        awardMedals(game, player);
        out["pachiev"] = medals(player);
    }
    return out;
}

// An id that nobody has gets an ordinary answer, built from a blank player who carries that id,
// and not a refusal.
Json::Value otherPlayer(Game& game, int64_t id) {
    Player unknown;
    unknown.id = id;
    const Player* other = game.player(id);
    Json::Value out = playerShape(game, other ? *other : unknown);
    out["ropid"] = Json::Int64(id);
    out["uad"] = 0;
    out["fname"] = "";
    out["pachiev"] = medals(other ? *other : unknown);
    return out;
}

Answer playerData(Game& game, Player& player, JsonView body) {
    const int32_t asked = body["rdtype"].integer(), screen = body["uiindex"].integer();
    const int64_t other = body["ropid"].big();
    // An id of 0 and the player's own id both mean himself. For anyone else the answer ends here,
    // so the purse, items and sections below are never sent about another player.
    if (other != 0 && other != player.id) {
        Json::Value out = otherPlayer(game, other);
        if (const Player* shown = game.player(other); shown && screen == then::PlayerCard)
            putScores(game, *shown, out);
        return out;
    }

    Json::Value out;
    out["PLAYER_ID"] = Json::Int64(player.id);
    // What was asked for is sent back with the data, so that the answer itself says which sections
    // and which city it is about.
    out["rdtype"] = asked;
    out["rcid"] = Json::Int64(body["rcid"].big());
    out["clubid"] = Json::Int64(player.clubid);
    out["cname"] = groupName(game, player.clubid);
    out["umoney"] = Json::Int64(player.umoney);
    out["bmoney"] = Json::Int64(player.bmoney);
    out["uacp"] = Json::Int64(player.uacp);
    out["honer"] = player.honer;
    out["record"] = player.record;
    out["nuclear"] = player.nuclear;
    out["ofriend"] = player.ofriend;
    out["design"] = player.design;
    // One chain sets all three to empty arrays. The first two are filled below, while "ump" stays
    // empty.
    out["warlist"] = out["itemlist"] = out["ump"] = Json::arrayValue;
    // There is no separate list of wars: each is a state timer of the player with StateWar in
    // tpara1, and tpara2 is what gets listed.
    for (const Timer& timer : player.ptlist)
        if (timer.ttype == TimerState && timer.tpara1 == StateWar)
            out["warlist"].append(Json::Int64(timer.tpara2));
    for (const auto& [item, count] : player.items)
        for (int i = 0; i < count; ++i) out["itemlist"].append(Json::Int64(item));
    out["up"] = keyed(player.policyHours);
    if (screen == then::PlayerCard) putScores(game, player, out);
    if (asked & Commander) putCommander(game, player, out);
    if (asked & CityList) out["cl"] = cityLines(game, player);
    // If rcid names no city of the player, the sections are skipped and rdbody is an empty object,
    // but the rest of the answer stands.
    const City* city = game.city(player, body["rcid"].big());
    out["rdbody"] = city ? citySections(game, player, *city, asked) : Json::Value(Json::objectValue);
    return out;
}

Answer seeHelp(Game&, Player& player, JsonView body) {
    constexpr size_t Most = 1000;
    // Pages already seen add nothing to the set. Once it holds Most entries, further pages are
    // dropped, yet the command still succeeds; this bounds what one player can store.
    for (JsonView page : body["hinfo"])
        if (player.hinfo.size() < Most) player.hinfo.insert(page.integer());
    return {};
}

Answer showMedal(Game&, Player& player, JsonView body) {
    // A player can only show a medal that he holds.
    if (!player.medals.contains(body["aa"].integer())) return Answer::refused();
    player.aa = body["aa"].integer();
    return {};
}

// An author of 0 means everybody's topics.
Answer topics(Game& game, JsonView body, int64_t author) {
    const auto wanted = [=](const Topic& topic) { return !author || topic.author == author; };
    // The map is sorted by id, so reading it backwards gives the newest first as long as new ids
    // keep growing.
    auto newestFirst = game.world.topics | std::views::values | std::views::reverse;
    Json::Value out;
    out["fdlist"] = Json::arrayValue;
    // The filter comes before the paging, so pages of a player's own topics are full ones and not
    // what is left of the common pages.
    for (const Topic& shown : input::page(body["page"], newestFirst | std::views::filter(wanted))) {
        Json::Value& line = out["fdlist"].append(Json::objectValue);
        line["fid"] = Json::Int64(shown.fid);
        line["tt"] = shown.tt;
        line["agrees"] = int(shown.agrees.size());
        line["disas"] = int(shown.disagrees.size());
        line["btime"] = Json::Int64(shown.btime);
        const Player* writer = game.player(shown.author);
        // The author may no longer be found; the topic is then listed with an empty name.
        line["ssn"] = writer ? writer->unick : "";
    }
    return out;
}

Answer allTopics(Game& game, Player&, JsonView body) { return topics(game, body, 0); }
Answer ownTopics(Game& game, Player& player, JsonView body) { return topics(game, body, player.id); }

Topic* topic(Game& game, JsonView body) {
    auto found = game.world.topics.find(body["fid"].big());
    return found == game.world.topics.end() ? nullptr : &found->second;
}

Answer readTopic(Game& game, Player& player, JsonView body) {
    const Topic* shown = topic(game, body);
    if (!shown) return Answer::refused();
    const Player* author = game.player(shown->author);
    Json::Value out;
    out["ct"] = shown->ct;
    out["send"] = author ? author->unick : "";
    // True for a vote on either side, the same condition under which vote refuses another.
    out["done"] = shown->agrees.contains(player.id) || shown->disagrees.contains(player.id);
    out["agrees"] = int(shown->agrees.size());
    out["disas"] = int(shown->disagrees.size());
    return out;
}

// The member pointer picks the set that takes the vote, so agreeing and disagreeing share one
// rule. Both sets are searched first: a second vote is refused on either side, and a vote can't be
// moved to the other. The author may vote on his own topic.
Answer vote(Game& game, Player& player, JsonView body, std::set<int64_t> Topic::*side) {
    Topic* voted = topic(game, body);
    if (!voted || voted->agrees.contains(player.id) || voted->disagrees.contains(player.id))
        return Answer::refused();
    (voted->*side).insert(player.id);
    return {};
}

Answer agree(Game& game, Player& player, JsonView body) { return vote(game, player, body, &Topic::agrees); }
Answer disagree(Game& game, Player& player, JsonView body) {
    return vote(game, player, body, &Topic::disagrees);
}

Answer writeTopic(Game& game, Player& player, JsonView body) {
    const std::string title = input::filled(body["tt"], 30), words = input::prose(body["ct"], 300);
    const int64_t id = game.world.newId();
    // The values are given by position and must follow the order of Topic's fields. Both sets of
    // voters start empty, so the author's own vote isn't counted in advance.
    game.world.topics[id] = {id, player.id, game.now(), title, words, {}, {}};
    return {};
}

} // namespace

CommandTable playerCommands() {
    return {
        {cmd::Ping, heartbeat},          {cmd::RefreshPlayerInfo, playerInformation},
        {cmd::RefreshData, playerData},  {cmd::Offline, done},
        {cmd::ModifyProfile, done},      {cmd::SetHelpInfo, seeHelp},
        {cmd::ShowMedal, showMedal},     {cmd::RefreshVoteList, allTopics},
        {cmd::GetMyVoteList, ownTopics}, {cmd::RefreshVoteDetail, readTopic},
        {cmd::AgreeVote, agree},         {cmd::DisagreeVote, disagree},
        {cmd::NewVote, writeTopic},
    };
}

} // namespace server
