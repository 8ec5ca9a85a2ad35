#include "game/data/cells.h"
#include "game/data/formulas/quests.h"
#include "support/LocalServer.h"

#include <gmock/gmock.h>

using namespace testing;
using namespace server;

namespace {

// A newcomer who does what his quests say and nothing else: no diamonds, no speed-ups, no orders in battle,
// no campaign. Every ten seconds he tries each open quest, and gives the order that brings it nearer.
class Newcomer {
public:
    Newcomer(LocalServer& server, int side) : server(server), client(server) {
        client.enter("Ada");
        server.with("Ada", [=](Game&, Player& player) { player.faction = side; });
    }

    // The minutes since he began; -1 when the quest isn't done in time.
    int playUntil(int32_t goal, int mostMinutes) {
        for (; seconds <= mostMinutes * 60; seconds += Look) {
            look();
            if (me.finishedTasks.contains(goal)) return seconds / 60;
            for (const GameTask& task : tasks)
                if (!ask(cmd::FinishTask, {{"tindex", task.TaskID}})) workOn(task);
            for (const Troop& troop : troops)
                if (troop.ts == Troop::Camp)
                    ask(cmd::TroopMove, {{"tid", Json::Int64(troop.tid)}, {"tat", Troop::Withdraw}});
            server.pass(Look);
        }
        return -1;
    }

    Player me;
    int marches = 0;

private:
    static constexpr int Look = 10, Riflemen = 30100;

    void look() {
        server.with("Ada", [this](Game& game, Player& player) {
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

    bool ask(int32_t command, std::initializer_list<std::pair<const char*, Json::Value>> members) {
        Json::Value body = object(members);
        body["cityid"] = body["cid"] = Json::Int64(city.cityid);
        return client.ask(command, body)->GetCommandStatus() == 1;
    }
    static Json::Value listOf(const Json::Value& one) {
        Json::Value list;
        list.append(one);
        return list;
    }

    void workOn(const GameTask& task) {
        switch (task.CompleteCondition) {
        case quest::Building: return build(task.ConditionType);
        case quest::Technology: ask(cmd::BuildTech, {{"bid", task.ConditionType}}); return;
        case quest::Soldiers: return train(task.ConditionType, task.Amount);
        case quest::ResourceLands: return conquer(task.ConditionType, task.ConditionType == 3 ? 300 : 0);
        }
        switch (task.TaskID) {
        case quest::HeadquartersAndFactory: return build(10301), build(10501);
        case quest::FourWorks: return build(11501), build(11601), build(11701), build(11801);
        case quest::FiveDwellings: return build(10201, 5);
        case quest::TenDwellings: return build(10201, 10);
        case quest::AnOfficer: return hire();
        case quest::AWildLand: return conquer(1, 0);
        case quest::APromotion: ask(cmd::OfficerUpdate, {{"offiid", officer()}, {"offuotype", 1}}); return;
        case quest::LeaveTrainingArea:
            if (troops.empty()) ask(cmd::UseItem, {{"iindex", 300206}});
        }
    }

    void build(int32_t bid, int count = 1) {
        const auto standing = std::ranges::count_if(
            city.blist, [=](const Building& each) { return each.series() == bid / 100 && each.bid >= bid; });
        if (standing + std::ranges::count(city.tlist, bid, &Timer::tpara1) >= count) return;
        const Building* old = bid % 100 > 1 ? city.best(bid / 100) : nullptr;
        ask(cmd::BuildBuilding, {{"bid", old ? old->bid + 1 : bid},
                                 {"btpx", old ? old->bpx : 400 + 40 * ++places},
                                 {"btpy", old ? old->bpy : 600}});
    }

    void train(int32_t kind, int32_t wanted) {
        const int32_t unit = kind + me.faction;
        if (!troops.empty() || std::ranges::count(city.tlist, Timer::Training, &Timer::ttype)) return;
        ask(cmd::BuildArmy, {{"aid", unit},
                             {"anum", wanted - city.armies[unit]},
                             {"buid", listOf(Json::Int64(city.best(105)->buid))}});
    }

    void hire() {
        const Json::Value club = object({{"cityid", Json::Int64(city.cityid)}});
        ask(cmd::HireOfficer, {{"coid", client.get(cmd::RefreshClubOfficer, club)["wofflist"][0]["offiid"]}});
    }
    Json::Int64 officer() const { return me.officers.at(0).offiid; }

    // The nearest resource land of the level, with all riflemen that he has, or that the quest advises.
    void conquer(int level, int advised) {
        const int32_t unit = Riflemen + me.faction;
        if (!troops.empty()) return;
        if (city.armies[unit] < advised) return train(Riflemen, advised);
        Json::Value corners;
        server.with([&](Game& game) {
            const Troop draft{.player = me.id, .cid = city.cityid, .mid = city.map, .cell = city.cell};
            corners = toJson(game.road(draft, nearestLand(game, level)));
        });
        marches +=
            ask(cmd::TroopMove, {{"tat", Troop::Conquer},
                                 {"off1", officer()},
                                 {"tglist", corners},
                                 {"alist", listOf(object({{"aid", unit}, {"anum", city.armies[unit]}}))}});
    }

    int32_t nearestLand(Game& game, int level) const {
        for (int away = 2; away <= 12; ++away)
            for (int dy = -away; dy <= away; ++dy)
                for (int dx : {std::abs(dy) - away, away - std::abs(dy)}) {
                    const int32_t cell = city.cell + cellAt(dx, dy);
                    const Terrain::Cell& ground = game.terrain(city.map)[cell];
                    if (ground.level == level && !game.land(city.map, cell) &&
                        game.rules.tables.GetGameGridInfoByType(ground.type)->gobase > 0)
                        return cell;
                }
        ADD_FAILURE() << "no land of level " << level << " near " << cellX(city.cell) << ','
                      << cellY(city.cell);
        return city.cell;
    }

    LocalServer& server;
    Client client;
    City city;
    std::vector<GameTask> tasks;
    std::vector<Troop> troops;
    int seconds = 0, places = 0;
};

struct FollowingQuests : TestWithParam<int> {};

} // namespace

TEST_P(FollowingQuests, WinsEveryFightAndReachesEuropeWithinTheHour) {
    constexpr int32_t AFoothold = 21;
    LocalServer server("", 1, true); // among the world's own commanders
    Newcomer ada(server, GetParam());
    for (int32_t goal :
         {int(quest::AWildLand), int(quest::APromotion), int(quest::LeaveTrainingArea), AFoothold}) {
        const int minutes = ada.playUntil(goal, 60);
        ASSERT_GE(minutes, 0) << "quest " << goal << "; open are " << PrintToString(ada.me.tasks);
        std::printf("quest %d after %d minutes\n", goal, minutes);
    }
    EXPECT_EQ(ada.marches, 3);    // one for each land
    EXPECT_GE(ada.me.honer, 100); // a captain, who may found a second city
    EXPECT_THAT(ada.me.tasks, SizeIs(Ge(3)));
}

INSTANTIATE_TEST_SUITE_P(Sides, FollowingQuests, Values(1, 2));

TEST(Quests, PayOnlyForWhatWasDoneAndOnlyOnce) {
    LocalServer server;
    Client client(server);
    client.enter("Ada");
    const auto accepted = [&](int32_t command, int task) {
        return client.ask(command, object({{"tindex", task}}))->GetCommandStatus() == 1;
    };
    EXPECT_FALSE(accepted(cmd::FinishTask, quest::First)); // no dwelling yet
    EXPECT_FALSE(accepted(cmd::NewTask, 286));
    EXPECT_FALSE(accepted(cmd::FinishTask, 286)); // the campaign isn't open
    EXPECT_FALSE(accepted(cmd::FinishTask, 278)); // the second day
    EXPECT_FALSE(accepted(cmd::FinishEventTask, 10000));
    server.with("Ada", [](Game& game, Player& player) {
        game.city(player, player.uccid)->blist.push_back({.bid = 10201});
        player.did(Deed::SoldierTrained, 250);
    });
    for (int task : {int(quest::First), int(quest::DailyOrders), 277}) {
        EXPECT_TRUE(accepted(cmd::FinishTask, task)) << task;
        EXPECT_FALSE(accepted(cmd::FinishTask, task)) << task;
    }
    for (bool paid : {true, true, false})
        EXPECT_EQ(accepted(cmd::FinishEventTask, 10002), paid); // each hundred

    server.with("Ada", [](Game&, Player& player) { player.did(Deed::LandConquered, 10); });
    EXPECT_TRUE(accepted(cmd::FinishEventTask, 10001));
    EXPECT_FALSE(accepted(cmd::FinishEventTask, 10001));
    server.with("Ada", [](Game&, Player& player) { EXPECT_EQ(player.officers.at(0).star, 2); });

    server.pass(86400);
    EXPECT_TRUE(accepted(cmd::FinishTask, quest::DailyOrders));
    EXPECT_FALSE(accepted(cmd::FinishTask, 277));
    EXPECT_TRUE(accepted(cmd::FinishTask, 278));
    server.pass(2 * 86400); // a day is missed
    EXPECT_FALSE(accepted(cmd::FinishTask, 279));
    EXPECT_TRUE(accepted(cmd::FinishTask, 277));
}
