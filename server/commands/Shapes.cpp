/*
 * Turns players, cities, troops, groups and ranking entries into the JSON objects that answers
 * carry. The larger shapes are put together from the small helpers: cityShape takes its position
 * and stock from putCityState, which calls put, and its timers from cityTimers, while counts
 * writes the unit lists of cities and troops alike. Lists are set up as arrays before they are
 * filled, so that an empty one is sent as [] and not as null. Several shapes search the whole
 * world for what belongs to their subject, so their cost grows with all players, cities or lands.
 */
#include "server/commands/Shapes.h"

#include "server/commands/Groups.h"

#include "server/world/Standing.h"
#include <algorithm>
#include <cmath>

namespace server {

// The caller names the two keys, as the same kind of map is sent under different ones: id and num
// for a city, aid and anum for a troop.
Json::Value counts(const Counts& counts, const char* id, const char* number) {
    Json::Value list(Json::arrayValue);
    for (const auto& [key, count] : counts) {
        Json::Value& line = list.append(Json::objectValue);
        line[id] = Json::Int64(key);
        line[number] = count;
    }
    return list;
}

// The casts cut off fractions, so 99.9 gold is shown as 99. The goods become keys of out itself,
// beside whatever it already holds.
void put(const Goods& goods, Json::Value& out) {
    out["crop"] = Json::Int64(goods.crop);
    out["steel"] = Json::Int64(goods.steel);
    out["oil"] = Json::Int64(goods.oil);
    out["metal"] = Json::Int64(goods.metal);
    out["gold"] = Json::Int64(goods.gold);
}

std::vector<Player*> members(Game& game, int64_t group) {
    std::vector<Player*> list;
    // Group 0 gives an empty list; without that test all players whose clubid is 0 would pass as
    // one group. The pointers lead into game.world.players and own nothing.
    for (auto& [id, player] : game.world.players)
        if (group && player.clubid == group) list.push_back(&player);
    return list;
}

std::string groupName(const Game& game, int64_t group) {
    auto found = game.world.groups.find(group);
    // An id without an entry gives an empty name, so callers need not check whether the player is
    // in a group.
    return found == game.world.groups.end() ? "" : found->second.clubname;
}

int power(const Game& game, const Player& player) {
    // Scaled by 100 before the cut to a whole number, which keeps two decimals: 12.345 becomes
    // 1234.
    return int(formulas::totalPower(powersOf(game, player)) * 100);
}

Json::Value playerShape(Game& game, const Player& player) {
    Json::Value out;
    out["PLAYER_ID"] = Json::Int64(player.id);
    out["umoney"] = Json::Int64(player.umoney);
    out["bmoney"] = Json::Int64(player.bmoney);
    out["uacp"] = Json::Int64(player.uacp);
    out["clubid"] = Json::Int64(player.clubid);
    out["cname"] = groupName(game, player.clubid);
    out["cpos"] = player.post;
    out["unick"] = player.unick;
    out["gender"] = player.gender;
    out["faction"] = player.faction;
    out["honer"] = player.honer;
    out["record"] = player.record;
    out["design"] = player.design;
    out["uthum"] = player.uthum;
    out["uthumu"] = "";
    out["nuclear"] = player.nuclear;
    out["infodetail"] = player.infodetail;
    out["lcount"] = player.lcount;
    out["ofriend"] = player.ofriend;
    out["aa"] = player.aa;
    // Summed as a fraction and cut once at the end: two cities of 10.6 people make 21, not 20.
    double people = 0;
    int cities = 0;
    for (const auto& [id, city] : game.world.cities)
        if (city.owner == player.id) {
            // The comparison adds 1 for a Town and 0 for other kinds, whose people are counted all
            // the same.
            cities += city.ctype == City::Town;
            people += city.pnum + game.rules.employed(city);
        }
    out["citynum"] = cities;
    out["totalpop"] = int(people);
    return out;
}

// The mines of all the player's lands count as the capital's. The game knows of no other pace than the usual
// one.
Json::Value cityTimers(const Game& game, const City& city) {
    Json::Value list = toJson(city.tlist);
    // Throws if the owner is not among the players, so the city must belong to one.
    if (game.world.players.at(city.owner).uccid != city.cityid) return list;
    // Time worked is stretched by the speed to fit the game's usual pace: a mine started 100
    // seconds ago at speed 3 is shown as started 300 seconds ago. Lands with mined at 0 are left
    // out, and the negated land key serves as the timer's id.
    for (const auto& [key, land] : game.world.lands)
        if (land.owner == city.owner && land.mined && game.mineAt(land))
            list.append(toJson(
                Timer{.timerid = -key,
                      .tftime = game.now() - std::llround(double(game.now() - land.mined) * game.rules.speed),
                      .ttype = TimerMine,
                      .tpara1 = land.cell,
                      .tpara3 = land.robbed}));
    return list;
}

Json::Value cityShape(const Game& game, const City& city) {
    Json::Value out;
    out["cityid"] = Json::Int64(city.cityid);
    out["tpid"] = city.tpid;
    out["cityrid"] = city.map;
    out["ctype"] = city.ctype;
    putCityState(city, out);
    out["armylist"] = counts(city.armies, "id", "num");
    out["blist"] = toJson(city.blist);
    out["tlist"] = cityTimers(game, city);
    out["wlist"] = toJson(city.wlist);
    out["bwlist"] = Json::arrayValue;
    // The city's own cell is skipped, as it is no outlying land. troopid is written only where a
    // troop stands, so a reader must expect the key to be absent.
    for (const auto& [key, land] : game.world.lands) {
        if (land.city != city.cityid || land.cell == city.cell) continue;
        Json::Value& wild = out["bwlist"].append(Json::objectValue);
        wild["gid"] = land.cell;
        if (land.troop) wild["troopid"] = Json::Int64(land.troop);
    }
    return out;
}

void putCityState(const City& city, Json::Value& out) {
    // Cells are numbered row by row: if Side were 500, cell 1203 would be x 203, y 2.
    out["cposx"] = city.cell % Terrain::Side;
    out["cposy"] = city.cell / Terrain::Side;
    put(city.stock, out);
    out["psupport"] = city.psupport;
    out["pnum"] = int(city.pnum);
    out["tax"] = city.tax;
    out["honest"] = city.honest;
    out["weather"] = city.weather;
    // An unnamed city gets no cname key at all, rather than an empty one.
    if (!city.cname.empty()) out["cname"] = city.cname;
}

Json::Value troopShape(Game& game, const Troop& troop) {
    Json::Value out;
    out["tid"] = Json::Int64(troop.tid);
    // Three officer keys are always written: with two officers off1 and off2 carry their ids and
    // off3 is 0.
    for (int i = 0; i < 3; ++i)
        out["off" + std::to_string(i + 1)] =
            Json::Int64(i < int(troop.officers.size()) ? troop.officers[i] : 0);
    out["mid"] = troop.mid;
    // posx and posy come from the target, oposx and oposy from where the troop set out.
    out["posx"] = troop.target() % Terrain::Side;
    out["posy"] = troop.target() / Terrain::Side;
    out["oposx"] = troop.from % Terrain::Side;
    out["oposy"] = troop.from / Terrain::Side;
    out["ts"] = troop.ts;
    out["tg"] = Json::Int64(troop.cargo.gold);
    out["tc"] = Json::Int64(troop.cargo.crop);
    out["tst"] = Json::Int64(troop.cargo.steel);
    out["tm"] = Json::Int64(troop.cargo.metal);
    out["to"] = Json::Int64(troop.cargo.oil);
    out["tcp"] = 0;
    out["cid"] = Json::Int64(troop.cid);
    out["alist"] = counts(troop.army, "aid", "anum");
    out["til"] = Json::arrayValue;
    out["tglist"] = toJson(troop.tglist);
    // What the screens show of the officers, who may belong to somebody else.
    for (const char* key : {"tol", "toi", "tosk", "tor", "tom", "tow", "tos"}) out[key] = Json::arrayValue;
    // If the owner is not found the seven lists stay empty, though the off keys still carry the
    // ids.
    if (Player* owner = game.player(troop.player))
        for (int64_t id : troop.officers) {
            // An officer the owner no longer has is replaced by a blank one, so that entry n in
            // each list still belongs to officer n of the troop.
            const Officer officer = owner->officer(id) ? *owner->officer(id) : Officer();
            out["tol"].append(officer.olname);
            out["toi"].append(officer.oimage);
            out["tosk"].append(officer.skid);
            // The second term is the officer's added share, which wearing equipment raises and
            // lowers; the lists show the sum.
            out["tor"].append(officer.rear + officer.arear);
            out["tom"].append(officer.milit + officer.amilit);
            out["tow"].append(officer.wisdom + officer.awisdom);
            out["tos"].append(officer.star);
        }
    return out;
}

Json::Value topShape(Game& game, const Group& group) {
    const auto people = members(game, group.clubid);
    // The leader is the first member whose post is 1. A group without one is sent with an empty
    // leader's name.
    auto leader = std::ranges::find(people, 1, &Player::post);
    Json::Value out;
    out["tcid"] = Json::Int64(group.clubid);
    out["tn"] = group.clubname;
    out["tpn"] = leader == people.end() ? "" : (*leader)->unick;
    out["tc"] = Json::Int64(groups::honour(game, group));
    // Tells the two kinds of ranking entry apart: 1 for a group, 8 for a player. Both overloads
    // fill the same keys, with different contents.
    out["ttype"] = 1;
    out["tec1"] = groups::titleCode(game, group);
    out["tec2"] = int(people.size());
    out["tec3"] = group.cdesc;
    return out;
}

Json::Value topShape(Game& game, const Player& player) {
    Json::Value out;
    out["tcid"] = Json::Int64(player.id);
    out["tn"] = player.unick;
    out["tpn"] = groupName(game, player.clubid);
    out["tc"] = power(game, player);
    out["ttype"] = 8;
    // Has no counterpart for a player, like tec3; both are written so that the entry has the same
    // keys as a group's.
    out["tec1"] = 0;
    out["tec2"] = player.design;
    out["tec3"] = "";
    return out;
}

// Of each series only the highest level is told.
Json::Value researchShape(const Game& game, const Player& member, const Group& group) {
    Json::Value out;
    out["cdesination"] = groups::titleCode(game, group); // opens technologies
    out["crct"] = groups::researchesLeft(game, member, group, false);
    out["cmct"] = groups::researchesLeft(game, member, group, true);
    out["rctlist"] = Json::arrayValue;
    // Compares addresses, so tech has to stay a reference into the table; a copy would never equal
    // what groupTech returns.
    for (const auto& [id, tech] : game.rules.tables.All<GameGroupTech>())
        if (game.rules.groupTech(group, tech.series) == &tech) out["rctlist"].append(id);
    out["ctechlist"] = counts(group.experience, "cti", "cte");
    return out;
}

Json::Value memberShape(const Player& player) {
    Json::Value out;
    out["cmemberid"] = Json::Int64(player.id);
    out["cmembername"] = player.unick;
    out["cmembercon"] = Json::Int64(player.contribution);
    out["cmembertcon"] = Json::Int64(player.contributionTotal);
    out["cmemberpos"] = player.post;
    out["cmemberhoner"] = player.honer;
    out["cmemberdes"] = player.design;
    return out;
}

} // namespace server
