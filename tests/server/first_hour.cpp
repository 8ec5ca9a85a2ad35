#include "LocalServer.h"

#include "game/data/GridType.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

Json::Value data(Client& client, const Json::Value& city, int32_t sections) {
    return client
        .ask(cmd::RefreshData, object({{"rdtype", sections}, {"rcid", city}, {"ropid", 0}, {"uiindex", 5}}))
        ->GetCommandBody();
}

const Json::Value* building(const Json::Value& list, int bid) {
    for (const Json::Value& each : list)
        if (each["bid"] == bid) return &each;
    return nullptr;
}

struct FirstHour : Test {
    LocalServer server;
    Client client{server};
    Json::Value city, id;

    FirstHour() {
        client.enter("Tester");
        city = client.ask(cmd::RefreshPlayerInfo)->GetCommandBody()["citylit"][0];
        id = city["cityid"];
    }

    bool order(int32_t command, Json::Value body) {
        body["cityid"] = id;
        return client.ask(command, body)->GetCommandStatus() == 1;
    }
    bool build(int bid, int x, int y) {
        return order(cmd::BuildBuilding, object({{"bid", bid}, {"btpx", x}, {"btpy", y}, {"ba", false}}));
    }
};

}  // namespace

TEST_F(FirstHour, a_building_costs_goods_and_takes_its_time) {
    EXPECT_EQ(city["cityrid"], 0);
    EXPECT_EQ(city["blist"].size(), 2);
    ASSERT_TRUE(build(10201, 840, 456));

    Json::Value now = data(client, id, 0x1 | 0x8 | 0x20)["rdbody"];
    EXPECT_EQ(now["crop"], 5000 - 60);
    EXPECT_EQ(now["steel"], 5000 - 40);
    ASSERT_EQ(now["tlist"].size(), 1);
    EXPECT_EQ(now["tlist"][0]["tpara1"], 10201);
    EXPECT_EQ(now["tlist"][0]["tftime"].asInt64(), server.now + 10'000);
    EXPECT_EQ(building(now["blist"], 10201), nullptr);

    server.pass(9.9);
    EXPECT_EQ(data(client, id, 0x8)["rdbody"]["blist"].size(), 2);
    server.pass(0.1);
    now = data(client, id, 0x8 | 0x20)["rdbody"];
    const Json::Value* built = building(now["blist"], 10201);
    ASSERT_TRUE(built);
    EXPECT_EQ((*built)["bpx"], 840);
    EXPECT_EQ(now["tlist"].size(), 0);
}
