/*
 * Measures what changed in a player's cities between two moments and keeps the result as JSON
 * until it is fetched. The earlier moment is the snapshot in lastSeen, which see() overwrites, so
 * welcomeBack() must run before anything renews it. hear() renews it only when nobody has attacked
 * in between. takeOfflineReport() may renew it first, because the waiting report was already
 * worked out in full.
 */
#include "server/commands/Shapes.h"
#include "server/world/Game.h"

#include <algorithm>

// What became of a player's cities while he was away.
namespace server {
namespace {

constexpr int64_t LongAbsence = 600'000;

Holdings holdings(Game& game, const Player& player) {
    Holdings all{.time = game.now(), .techs = player.techs};
    for (City* city : game.cities(player)) {
        // Brings the stores up to the present before they are summed, so taking a snapshot also
        // changes the cities.
        game.rules.produce(player, *city, game.now());
        all.stock += city->stock;
        all.people += city->pnum + game.rules.employed(*city);
        for (const auto& [unit, count] : city->wounded) all.wounded[unit] += count;
    }
    return all;
}

void putFour(const Goods& goods, const std::string& prefix, Json::Value& out) {
    out[prefix + "crop"] = Json::Int64(goods.crop);
    out[prefix + "steel"] = Json::Int64(goods.steel);
    out[prefix + "oil"] = Json::Int64(goods.oil);
    out[prefix + "metal"] = Json::Int64(goods.metal);
}

void putBattles(const Game& game, const Player& player, int64_t since, Json::Value& out) {
    Goods taken, lost;
    int attacks = 0, defences = 0;
    for (const Intel& event : player.past) {
        // A battle at the very moment of the snapshot belongs to the time before it.
        if (!event.isBattle() || event.uitime <= since) continue;
        const bool attacked = event.uisi == player.id;
        ++(attacked ? attacks : defences);
        Goods loot;
        // A battle whose report can't be found still counts, but adds no loot.
        if (const auto report = game.report(event.uicid)) fromJson(*report, loot);
        (attacked ? taken : lost) += loot;
    }
    out["attacks"] = attacks;
    out["defences"] = defences;
    putFour(taken, "rw", out);
    putFour(lost, "rrw", out);
}

// The wounded are shown beside their kind of unit, so they count among those who are at home.
void putForces(Game& game, const Player& player, const Counts& woundedNow, Json::Value& out) {
    Counts home, wounded;
    for (const City* city : game.cities(player))
        for (const auto& [unit, count] : city->armies) home[unit] += count;
    for (const auto& [unit, count] : woundedNow) {
        const auto before = player.lastSeen.wounded.find(unit);
        const int32_t fresh = count - (before == player.lastSeen.wounded.end() ? 0 : before->second);
        // Only the increase counts: with 30 wounded then and 50 now, 20 are listed and added to
        // those at home; with 10 now, none are.
        if (fresh > 0) home[unit] += wounded[unit] = fresh;
    }
    out["rarmylist"] = counts(home, "aid", "anum");
    out["rwlist"] = counts(wounded, "aid", "anum");
}

Json::Value offlineReport(Game& game, const Player& player) {
    const Holdings &then = player.lastSeen, now = holdings(game, player);
    Goods gained = now.stock;
    // Can go below zero: 500 crop then and 300 now gives -200.
    gained += -then.stock;
    Json::Value out;
    out["rtime"] = Json::Int64(now.time - then.time);
    putFour(gained, "r", out);
    out["rgold"] = Json::Int64(gained.gold);
    out["rpopu"] = Json::Int64(now.people - then.people);
    // Set beforehand so that it is an empty list, not null, when nothing was learnt.
    out["rtech"] = Json::arrayValue;
    for (int32_t tech : now.techs)
        if (!then.techs.contains(tech)) out["rtech"].append(tech);
    putBattles(game, player, then.time, out);
    putForces(game, player, now.wounded, out);
    return out;
}

} // namespace

void Game::see(Player& player) { player.lastSeen = holdings(*this, player); }

void Game::hear(Player& player) {
    if (!player.lastSeen.time) return; // he has yet to see his first city
    const auto isNews = [&](const Intel& event) {
        return event.isBattle() && event.uisi != player.id && event.uitime > player.lastSeen.time;
    };
    // After an attack the old snapshot stays, so a later report still reaches back before it.
    if (std::ranges::none_of(player.past, isNews)) see(player);
}

void Game::welcomeBack(Player& player) {
    const int64_t left = player.lastSeen.time;
    // Exactly LongAbsence is not enough. A newer report replaces one that was never fetched.
    if (left && now() - left > LongAbsence) offlineReports[player.id] = offlineReport(*this, player);
}

Json::Value Game::takeOfflineReport(Player& player) {
    see(player);
    // Takes the report out of the map, so a second call gets an empty object.
    auto waiting = offlineReports.extract(player.id);
    return waiting ? waiting.mapped() : Json::objectValue;
}

} // namespace server
