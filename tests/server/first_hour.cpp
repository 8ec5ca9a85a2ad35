/*
 * Plays a new player's first steps through the same requests a client sends: building, training,
 * marching, hiring and research. FirstHour logs in and offers short helpers that send an order for
 * the first city and tell whether it was accepted. FirstMarch builds on it and sends a company off
 * before its tests begin. Time stands still until a test moves the server's clock, so costs,
 * timers and finished work can be checked to the exact number.
 */
#include "support/LocalServer.h"

#include "game/net/Section.h"

#include <gmock/gmock.h>

using namespace testing;
using namespace section;

namespace {

struct FirstHour : Test {
    LocalServer server;
    Client client{server};
    Json::Value city, id;

    // city is a snapshot from the login and does not follow later changes. Tests use it for what
    // stays fixed, such as id and position, and ask client.data() for the rest.
    FirstHour() {
        client.enter("Tester");
        city = client.get(cmd::RefreshPlayerInfo)["citylit"][0];
        id = city["cityid"];
    }

    // Adds the city to the body, which is a copy, so the caller can send the same order again.
    // Status 1 means accepted; any other counts as refused.
    bool order(int32_t command, Json::Value body) {
        body["cityid"] = id;
        return client.ask(command, body)->GetCommandStatus() == 1;
    }
    // The place follows from the type, so different types don't share a spot: 10201 goes to x 601
    // and 10301 to x 701, both at y 600.
    bool build(int bid) {
        return order(cmd::BuildBuilding, object({{"bid", bid}, {"btpx", 400 + bid % 1000}, {"btpy", 600}}));
    }
    // Gives the first finished building of this type, or a null value if there is none. One still
    // under construction is not in the list.
    Json::Value building(int bid) {
        const Json::Value all = client.data(id, Buildings)["blist"];
        for (const Json::Value& each : all)
            if (each["bid"] == bid) return each;
        return {};
    }
    // Builds one after the other, so what a building requires must stand before it in the list. A
    // failed ASSERT leaves this function but not its caller, which goes on without the rest.
    void have(std::initializer_list<int> buildings) {
        for (int bid : buildings) {
            ASSERT_TRUE(build(bid)) << bid;
            server.pass(60);
        }
    }
};

} // namespace

TEST_F(FirstHour, ABuildingCostsGoodsAndTakesItsTime) {
    EXPECT_EQ(city["cityrid"], 0);
    ASSERT_TRUE(build(10201));
    Json::Value now = client.data(id, CityState | CityTimers);
    EXPECT_EQ(now["crop"], 5000 - 60);
    EXPECT_EQ(now["steel"], 5000 - 40);
    ASSERT_EQ(now["tlist"].size(), 1);
    EXPECT_EQ(now["tlist"][0]["tpara1"], 10201);
    // The server's clock counts milliseconds, while pass() takes seconds: 10'000 here are the 9.9
    // and 0.1 below.
    EXPECT_EQ(now["tlist"][0]["tftime"].asInt64(), server.now + 10'000);

    server.pass(9.9);
    EXPECT_TRUE(building(10201).isNull());
    server.pass(0.1);
    // The building takes over the id of the timer that made it. now still holds the timer, though
    // the city has dropped it.
    EXPECT_EQ(building(10201)["buid"], now["tlist"][0]["timerid"]);
    EXPECT_EQ(client.data(id, CityTimers)["tlist"].size(), 0);
}

TEST_F(FirstHour, OrdersThatBreakARuleChangeNothing) {
    const Json::Value before = client.data(id, CityState | Buildings | CityTimers);
    EXPECT_FALSE(build(10401)); // needs a headquarters
    EXPECT_FALSE(build(10102 + 5));
    EXPECT_FALSE(build(20101)); // a technology
    // The men are ordered from the city's first building, which does not train them. FirstMarch
    // gets them from building 10501.
    EXPECT_FALSE(
        order(cmd::BuildArmy, object({{"aid", 30101}, {"anum", 10}, {"buid", before["blist"][0]["buid"]}})));
    EXPECT_FALSE(order(cmd::DegradeBuilding, object({{"bid", 10101}, {"bpx", 1000}, {"bpy", 696}})));
    // Compares whole sections, so goods taken or a timer left behind by a refused order would
    // show. No time passes in between, so the stock cannot have grown.
    EXPECT_EQ(client.data(id, CityState | Buildings | CityTimers), before);

    EXPECT_TRUE(build(10201));
    EXPECT_TRUE(build(10201));
    EXPECT_FALSE(build(10201)); // both crews are at work
}

TEST_F(FirstHour, ACityGetsAnotherName) {
    EXPECT_TRUE(order(cmd::ChangeCityName, object({{"cname", "Port Hope"}})));
    EXPECT_FALSE(order(cmd::ChangeCityName, object({{"cname", ""}})));
    EXPECT_EQ(client.data(id, CityState)["cname"], "Port Hope");
}

TEST_F(FirstHour, WorkCanBeGivenUpOrPaidToEnd) {
    ASSERT_TRUE(build(10201));
    const Json::Value timer = client.data(id, CityTimers)["tlist"][0]["timerid"];
    EXPECT_TRUE(order(cmd::CancelTimer, object({{"timerid", timer}})));
    const Json::Value now = client.data(id, CityState | CityTimers);
    EXPECT_EQ(now["tlist"].size(), 0);
    // Half the price comes back: 60 crop were paid and 30 returned, which leaves 4970.
    EXPECT_EQ(now["crop"], 5000 - 60 + 30);

    ASSERT_TRUE(build(10201));
    EXPECT_TRUE(order(cmd::AccelerateTimer,
                      object({{"timerid", client.data(id, CityTimers)["tlist"][0]["timerid"]}})));
    EXPECT_FALSE(building(10201).isNull()); // its last five minutes are free
}

// Each test starts with the company already on its way and the clock at the moment it left. farm
// keeps the target's cell.
struct FirstMarch : FirstHour {
    int farm = 0;

    // A company of 130 sets out against the nearest farm, three cells away at most.
    FirstMarch() {
        // Takes four minutes, one for each building. The barracks' id can be read afterwards,
        // since building() finds finished ones only.
        have({10301, 10501, 10201, 10201});
        Json::Value men = object({{"aid", 30101}, {"anum", 130}});
        men["buid"].append(building(10501)["buid"]);
        EXPECT_TRUE(order(cmd::BuildArmy, men));
        men["anum"] = 10;
        EXPECT_TRUE(order(cmd::BuildArmy, men)); // waits for the factory
        EXPECT_EQ(client.data(id, CityTimers)["wlist"].size(), 1);
        // Six seconds a man, and the second batch starts when the first is done: 130 take 780
        // seconds and 10 more take 60. Of the 140, ten stay at home.
        server.pass(140 * 6);
        EXPECT_EQ(client.data(id, Armies)["armylist"][0]["num"], 140);

        // A cell's number is x + y * 600, so column 10 in row 20 is 12010. The window starts three
        // columns and three rows before home and is seven wide and high, which puts home in its
        // middle.
        const int x = city["cposx"].asInt(), y = city["cposy"].asInt(), home = x + y * 600;
        const Json::Value window = object(
            {{"mapID", 0}, {"mgridd", true}, {"mgridpos", home - 3 - 3 * 600}, {"mgridw", 7}, {"mgridh", 7}});
        const Json::Value cells = client.get(cmd::RefreshMap, window)["mglist"];
        // Larger than any distance in the window, where the farthest corner is 3 + 3 = 6 away. Of
        // two farms equally near, the first one listed stays.
        int nearest = 99;
        for (const Json::Value& cell : cells) {
            const int at = cell["gid"].asInt(), distance = std::abs(at % 600 - x) + std::abs(at / 600 - y);
            if (cell["gt"] == 5 && distance < nearest) {
                nearest = distance;
                farm = at;
            }
        }
        Json::Value march = object({{"tat", 3}, {"cid", id}, {"btype", 1}});
        march["alist"][0] = object({{"aid", 30101}, {"anum", 130}});
        // The way has one bend, along the row and then along the column. From 12010 to 12612,
        // column 12 in row 21, it turns at 12012.
        for (int corner : {home, farm % 600 + y * 600, farm}) march["tglist"].append(corner);
        client.get(cmd::TroopMove, march);
    }
    // Asks anew on each call, so it shows the march as it stands now.
    Json::Value running() { return client.get(cmd::RequestIntelligence)["uiList"][0]; }
};

TEST_F(FirstMarch, ACompanyTakesALandByTheRulesOfBattle) {
    EXPECT_EQ(running()["uitar"], farm);
    server.pass(3600);
    const Json::Value lands = client.data(id, WildLands)["wildlist"];
    EXPECT_EQ(lands.size(), 8 + 1); // with those around the city
    EXPECT_THAT(writeJson(lands), HasSubstr(std::to_string(farm)));
    const Json::Value past = client.get(cmd::GetFightResultList)["uiList"];
    ASSERT_GE(past.size(), 1);
    const Json::Value report =
        client.get(cmd::DownloadReport, object({{"reportid", past[0]["uicid"]}, {"rtype", 1}}));
    EXPECT_EQ(report["brr"], 1);
    EXPECT_EQ(report["frlist"].size(), report["tturn"].asUInt());
}

TEST_F(FirstMarch, AFightIsLedTurnByTurn) {
    // Sets the clock to the very moment of arrival, so the fight is met in its first turn. A
    // longer pass() would have let turns go by.
    server.now = running()["uitime"].asInt64();
    const Json::Value fight = object({{"fid", running()["uicid"]}});
    Client leader(server);
    // A second connection for the fight, which needs just the player's id and no login.
    leader.player = client.player;
    const Json::Value opened = leader.get(cmd::OpenFight, fight);
    ASSERT_EQ(opened["cnslot"].size(), 34); // a conquest has room for defences
    EXPECT_EQ(opened["cnslot"][0], 130);
    EXPECT_EQ(opened["cturn"], 1);

    Json::Value orders = fight;
    orders["st"] = true;
    orders["slist"].append(0);  // stand
    orders["rlist"].append(15); // not his to order
    // The answer holds the turn just played, since no other player has to agree. The company stood
    // as ordered, while the other side came more than 100 closer in spite of the order for slot
    // 15.
    const Json::Value turn = leader.get(cmd::FinishFightStep, orders)["alist"];
    EXPECT_EQ(turn[0]["frmove"], 0);
    EXPECT_LT(turn[1]["frmove"].asInt(), 0);
    EXPECT_GT(-turn[1]["frmove"].asInt(), 100);

    server.pass(3600); // the rest goes by the last orders
    // The report has the id of the fight, which was the id of the march's intelligence before.
    EXPECT_EQ(leader.await(cmd::EndFight)->GetCommandBody()["reportid"], fight["fid"]);
}

TEST_F(FirstHour, OfficersAreWonOverADrinkAndServe) {
    have({10301, 10401});
    // The offers come from building 10401, which in turn needs 10301, so both are built first.
    const Json::Value offers = client.get(cmd::RefreshClubOfficer, object({{"cityid", id}}))["wofflist"];
    ASSERT_EQ(offers.size(), 3);
    const Json::Value chosen = offers[0]["offiid"];
    ASSERT_TRUE(order(cmd::HireOfficer, object({{"coid", chosen}})));
    EXPECT_FALSE(order(cmd::HireOfficer, object({{"coid", offers[1]["offiid"]}}))); // his friendship is spent
    EXPECT_TRUE(order(cmd::AppointOfficer, object({{"appoffid", chosen}, {"appoffpos", 1}})));
    const Json::Value now = client.data(id, CityOfficers);
    // Position 1 makes the hired officer mayor. The list holds him alone, so the refused second
    // offer left nobody behind.
    EXPECT_EQ(now["mayorid"], chosen);
    EXPECT_EQ(now["offilist"].size(), 1);
}

TEST_F(FirstHour, ResearchEndsInATechnology) {
    have({10102, 10701});
    ASSERT_TRUE(order(cmd::BuildTech, object({{"bid", 20101}})));
    // The second timer, because a newcomer's first is his protection, with tpara1 of 2.
    EXPECT_EQ(client.data(id, PlayerTimers)["ptlist"][1]["tpara1"], 20101);
    server.pass(30);
    EXPECT_EQ(writeJson(client.data(id, Technologies)["techlist"]), "[" + std::to_string(20101) + "]");
}

TEST_F(FirstHour, NewcomersAreProtectedUntilTheyLeaveForEurope) {
    Client enemy(server);
    enemy.enter("Enemy");
    const Json::Value capital = enemy.get(cmd::RefreshPlayerInfo)["citylit"][0]["cityid"];
    // The enemy gives up his own protection first. The refusal below can then come only from that
    // of the other player.
    enemy.get(cmd::UseItem, object({{"iindex", 300206}, {"cityid", capital}}));
    EXPECT_EQ(enemy.data(capital, PlayerTimers)["ptlist"].size(), 0);

    const Json::Value war = object({{"dtid", Json::Int64(client.player)}});
    EXPECT_EQ(client.data(id, PlayerTimers)["ptlist"][0]["tpara1"], 2);
    EXPECT_EQ(enemy.ask(cmd::Declare, war)->GetCommandStatus(), 2);
    // Three days end the protection. The same declaration, sent unchanged, is now accepted.
    server.pass(3 * 86400);
    EXPECT_EQ(enemy.ask(cmd::Declare, war)->GetCommandStatus(), 1);
}
