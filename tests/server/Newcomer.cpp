/*
 * Plays the opening of the game by itself, as a client that sends ordinary requests. Each round
 * copies the player, his city, quests and troops out of the world, tries to hand in each open
 * quest, gives an order for those refused, and lets ten seconds pass. The orders of a round are
 * decided on those copies, so what one of them changes is seen only at the next look.
 */
#include "Newcomer.h"

#include "game/data/cells.h"
#include "game/data/formulas/land.h"
#include "game/data/formulas/quests.h"

#include <gtest/gtest.h>

using namespace server;

static constexpr int Look = 10, Riflemen = 30100; // seconds; of his side

Newcomer::Newcomer(LocalServer& server, int side) : server(server), client(server) {
    client.enter("Ada");
    server.with("Ada", [=](Game&, Player& player) { player.faction = side; });
}

// The goal is checked before he acts, so one that is already done costs no time. The count of
// seconds outlives the call: a second call goes on where the first stopped, and its limit still
// counts from the very beginning. Minutes are rounded down, 110 seconds being 1.
int Newcomer::playUntil(int32_t goal, int mostMinutes) {
    for (; seconds <= mostMinutes * 60; seconds += Look) {
        look();
        if (me.finishedTasks.contains(goal)) return seconds / 60;
        followQuests();
        server.pass(Look);
    }
    return -1;
}

void Newcomer::look() {
    server.with("Ada", [this](Game& game, Player& player) {
        // What is due by now must have happened before the copies are made.
        game.advance(server.now);
        me = player;
        city = *game.city(player, player.uccid);
        tasks.clear();
        for (int32_t id : player.tasks)
            if (const GameTask& task = *game.rules.tables.GetGameTaskByID(id);
                task.TaskTypes != quest::Campaign)
                tasks.push_back(task);
        troops.clear();
        for (const auto& [id, troop] : game.world.troops)
            if (troop.player == player.id) troops.push_back(troop);
    });
}

void Newcomer::followQuests() {
    for (const GameTask& task : tasks)
        if (!ask(cmd::FinishTask, {{"tindex", task.TaskID}})) workOn(task);
    // A troop that camps would stop him for good, as train and conquer wait until none is out.
    for (const Troop& troop : troops)
        if (troop.ts == Troop::Camping)
            ask(cmd::TroopMove, {{"tid", Json::Int64(troop.tid)}, {"tat", Troop::Withdraw}});
}

bool Newcomer::ask(int32_t command, std::initializer_list<std::pair<const char*, Json::Value>> members) {
    Json::Value body = object(members);
    body["cityid"] = body["cid"] = Json::Int64(city.cityid);
    return client.ask(command, body)->GetCommandStatus() == 1;
}

Json::Value Newcomer::listOf(const Json::Value& one) {
    Json::Value list;
    list.append(one);
    return list;
}

void Newcomer::workOn(const GameTask& task) {
    switch (task.CompleteCondition) {
    case quest::Building: return build(task.ConditionType);
    case quest::Technology: ask(cmd::BuildTech, {{"bid", task.ConditionType}}); return;
    case quest::Soldiers: return train(task.ConditionType, task.Amount);
    case quest::ResourceLands: return conquer(task.ConditionType, task.ConditionType == 3 ? 300 : 0);
    }
    // These quests are known by their number, and what they need is written out here. A quest in
    // neither switch gets no order and is just tried again at the next look.
    switch (task.TaskID) {
    case quest::HeadquartersAndFactory: return build(10301), build(10501);
    case quest::FourWorks: return build(11501), build(11601), build(11701), build(11801);
    case quest::FiveDwellings: return build(10201, 5);
    case quest::TenDwellings: return build(10201, 10);
    case quest::AnOfficer: return hire();
    case quest::AWildLand: return conquer(1, 0);
    case quest::APromotion: ask(cmd::OfficerUpdate, {{"offiid", officer()}, {"offuotype", 1}}); return;
    case quest::LeaveTrainingArea:
        if (troops.empty()) ask(cmd::UseItem, {{"iindex", formulas::TransferOrder}});
    }
}

// Gives one order at most, so a higher level or a larger count takes several rounds. With 10301
// standing and 10303 wanted, it asks for 10302 on the same spot first, and for 10303 once that
// stands. A new building gets the next spot in a row, x being 440, 480 and so on; a refused one
// uses up its spot too.
void Newcomer::build(int32_t bid, int count) {
    const auto standing = std::ranges::count_if(
        city.blist, [=](const Building& each) { return each.series() == bid / 100 && each.bid >= bid; });
    // Orders under way count as built, or each round would order the same again.
    if (standing + std::ranges::count(city.tlist, bid, &Timer::tpara1) >= count) return;
    const Building* old = bid % 100 > 1 ? city.best(bid / 100) : nullptr;
    ask(cmd::BuildBuilding, {{"bid", old ? old->bid + 1 : bid},
                             {"btpx", old ? old->bpx : 400 + 40 * ++places},
                             {"btpy", old ? old->bpy : 600}});
}

// Orders only what is lacking: with 120 of 300 there, 180. It waits while troops are out, whose
// soldiers the city doesn't count, and while a training runs, whose soldiers would be ordered
// twice.
void Newcomer::train(int32_t kind, int32_t wanted) {
    const int32_t unit = kind + me.faction;
    if (!troops.empty() || std::ranges::count(city.tlist, TimerTrain, &Timer::ttype)) return;
    ask(cmd::BuildArmy, {{"aid", unit},
                         {"anum", wanted - city.armies[unit]},
                         {"buid", listOf(Json::Int64(city.best(105)->buid))}});
}

void Newcomer::hire() {
    const Json::Value club = object({{"cityid", Json::Int64(city.cityid)}});
    ask(cmd::HireOfficer, {{"coid", client.get(cmd::RefreshClubOfficer, club)["wofflist"][0]["offiid"]}});
}

// The nearest resource land of the level, with all riflemen that he has, or that the quest advises.
void Newcomer::conquer(int level, int advised) {
    const int32_t unit = Riflemen + me.faction;
    if (!troops.empty()) return;
    if (city.armies[unit] < advised) return train(Riflemen, advised);
    int32_t land = -1;
    server.with([&](Game& game) { land = nearestLand(game, level); });
    if (land < 0)
        ADD_FAILURE() << "no land of level " << level << " near " << cellX(city.cell) << ','
                      << cellY(city.cell);
    else
        attack(land, {{unit, city.armies[unit]}});
}

// The game itself works out the road for this army, so the corners are those it would choose. Up
// to three leaders go along; with one officer, off2 and off3 are sent as null. Only a march that
// was accepted is counted.
bool Newcomer::attack(int32_t cell, const Counts& army, int32_t errand) {
    Json::Value corners, units;
    server.with([&](Game& game) {
        corners = toJson(game.road(
            {.player = me.id, .cid = city.cityid, .mid = city.map, .cell = city.cell, .army = army}, cell));
    });
    for (const auto& [unit, count] : army)
        units.append(object({{"aid", Json::Int64(unit)}, {"anum", count}}));
    Json::Value places = Json::arrayValue;
    for (int64_t leader : leaders()) places.append(Json::Int64(leader));
    const bool left = ask(cmd::TroopMove, {{"tat", errand},
                                           {"off1", places[0]},
                                           {"off2", places[1]},
                                           {"off3", places[2]},
                                           {"tglist", corners},
                                           {"alist", units}});
    marches += left;
    return left;
}

// Searches in growing diamonds, where the steps across and down add up to away, so the first match
// is the nearest. For 2 these are (0,-2), (-1,-1), (1,-1), (-2,0), (2,0) and their like below.
// Land that has no record, or no owner in it, is free.
int32_t Newcomer::nearestLand(Game& game, int level) const {
    const auto taken = [&](int32_t cell) {
        const Land* land = game.land(city.map, cell);
        return land && land->owner;
    };
    constexpr int Farthest = 80;
    for (int away = 2; away <= Farthest; ++away)
        for (int dy = -away; dy <= away; ++dy)
            for (int dx : {std::abs(dy) - away, away - std::abs(dy)}) {
                const int32_t cell = city.cell + cellAt(dx, dy);
                if (!Terrain::holds(cell)) continue;
                const Terrain::Cell& ground = game.terrain(city.map)[cell];
                if (ground.level == level && !taken(cell) &&
                    game.rules.tables.GetGameGridInfoByType(ground.type)->gobase > 0)
                    return cell;
            }
    return -1;
}
