/*
 * Turns a player's records into power scores, a list of records and medals. For the scores,
 * holdingsOf() collects his cities, officers, lands and technologies, and the formulas weigh them.
 * The list of records and the awarding of medals both rest on tallies(), so they agree on every
 * number. Only awardMedals() changes the player; medals() merely lists what he has.
 */
#include "server/world/Standing.h"

#include "game/data/GridType.h"

namespace server {
namespace {

formulas::Holdings::City holdingsOf(const Game& game, const Player& player, const City& city) {
    formulas::Holdings::City held;
    for (const Building& building : city.blist) held.buildings.push_back(building.bid);
    held.techs = game.rules.techsIn(player, city);
    held.armies.insert(city.armies.begin(), city.armies.end());
    // Gold is taken out again, so only the other four resources count as goods.
    held.goods = float(city.stock.sum() - city.stock.gold);
    for (const Officer& officer : player.officers)
        if (officer.offiid == city.mayorid) held.mayorRear = officer.rear + officer.arear;
    return held;
}

formulas::Holdings holdingsOf(const Game& game, const Player& player) {
    formulas::Holdings held;
    for (const auto& [id, city] : game.world.cities)
        if (city.owner == player.id) held.cities.push_back(holdingsOf(game, player, city));
    for (const Officer& officer : player.officers) {
        if (officer.state >= Officer::IdleInGroup) continue;
        held.officers.push_back({officer.lv, officer.star, officer.skid, officer.xskill > 0});
        for (const Equipment& worn : officer.items) held.officers.back().items.push_back(worn.iid);
    }
    for (const auto& [key, land] : game.world.lands) {
        if (land.owner != player.id) continue;
        const auto home = game.world.cities.find(land.city);
        // The cell on which the holding city itself stands isn't counted as land; a land whose
        // city can't be found is.
        if (home != game.world.cities.end() && home->second.cell == land.cell) continue;
        const Terrain::Cell& cell = game.terrain(land.map)[land.cell];
        ++held.landCount;
        // Each remaining land raises landCount, but only those that yield a resource are listed
        // with type and level, which come from the terrain because Land doesn't hold them.
        if (ground::yieldsResource(cell.type)) held.yieldingLands.push_back({cell.type, cell.level});
    }
    held.techs.assign(player.techs.begin(), player.techs.end());
    held.cityCount = int32_t(held.cities.size());
    held.title = player.design;
    return held;
}

struct Tally {
    int64_t all = 0, againstPlayers = 0;
};

// By the numbers that the table of medals gives them.
std::map<int32_t, Tally> tallies(const Game& game, const Player& player) {
    const auto done = [&](Deed deed) {
        const auto found = player.deeds.find(int64_t(deed));
        return found == player.deeds.end() ? 0 : found->second;
    };
    int64_t cities = 0;
    for (const auto& [id, city] : game.world.cities) cities += city.owner == player.id;
    // Where a line gives one number, againstPlayers stays 0, so a pvp medal of that kind is out of
    // reach for any requirement above zero.
    return {
        {1, {done(Deed::BattleWon), done(Deed::PlayerBeaten)}},
        {2, {done(Deed::LandConquered)}},
        {3, {cities}},
        {4, {done(Deed::SoldierTrained)}},
        {5, {done(Deed::EnemyDestroyed), done(Deed::PlayersUnitDestroyed)}},
        {6, {std::ssize(player.techs)}},
        {7, {done(Deed::OfficerHired)}},
    };
}

} // namespace

formulas::Powers powersOf(const Game& game, const Player& player) {
    return formulas::powersOf(game.rules.tables, holdingsOf(game, player));
}

void putScores(const Game& game, const Player& player, Json::Value& out) {
    // One key for each power, in the order of formulas::Powers; the loop runs by the number of
    // powers, so a new one needs its key here.
    static constexpr const char* keys[] = {"psb", "pso", "psr", "pst", "psd", "psa", "psw", "pse"};
    const formulas::Powers powers = powersOf(game, player);
    for (size_t i = 0; i < powers.size(); ++i) out[keys[i]] = powers[i];
}

Json::Value records(const Game& game, const Player& player) {
    Json::Value list(Json::arrayValue);
    for (const auto& [kind, tally] : tallies(game, player)) {
        Json::Value& line = list.append(Json::objectValue);
        line["rtype"] = kind;
        line["revalue"] = Json::Int64(tally.all);
        line["rpvalue"] = Json::Int64(tally.againstPlayers);
    }
    return list;
}

void awardMedals(const Game& game, Player& player) {
    auto reached = tallies(game, player);
    for (const auto& [id, medal] : game.rules.tables.All<GameInscription>()) {
        // A funcid without a tally gets an empty one here, which is why reached is a copy that may
        // be changed.
        const Tally& tally = reached[medal.funcid];
        // A medal that needs another can follow it in the same pass if the other comes first in
        // the loop, otherwise at the next call. As emplace leaves an existing entry alone,
        // repeated calls keep the date on which a medal was first earned.
        if ((medal.pvp == 1 ? tally.againstPlayers : tally.all) >= medal.insreq &&
            (!medal.preins || player.medals.contains(medal.preins)))
            player.medals.emplace(id, game.now());
    }
}

Json::Value medals(const Player& player) {
    Json::Value list(Json::arrayValue);
    for (const auto& [id, date] : player.medals) {
        Json::Value& line = list.append(Json::objectValue);
        line["paid"] = Json::Int64(id);
        line["padate"] = Json::Int64(date);
    }
    return list;
}

} // namespace server
