#include "support/LocalServer.h"

#include "game/net/Section.h"

#include <gtest/gtest.h>

// What the mall sells for money. Offer 1 is the month card, 2 a pack of 60 diamonds.
TEST(Orders, AreBookedAtOnceAndTheFirstPackCountsTwice) {
    LocalServer server;
    Client client(server);
    client.enter("Buyer");
    const Json::Value city = client.get(cmd::RefreshPlayerInfo)["citylit"][0]["cityid"];
    const auto order = [&](int offer) {
        return client.get(cmd::BuyMoney, object({{"eid", offer}, {"asp", ""}, {"ctid", "a|b"}}))["ctid"];
    };
    const auto bought = [&] {
        const Json::Value asked = object({{"rdtype", section::CityState}, {"rcid", city}, {"ropid", 0}});
        return client.get(cmd::RefreshData, asked)["umoney"].asInt();
    };

    EXPECT_EQ(order(2).asString(), "a|b");
    EXPECT_EQ(bought(), 120);
    order(2);
    EXPECT_EQ(bought(), 180);
    order(8); // for diamonds, not for money
    EXPECT_EQ(bought(), 180);
    for (const Json::Value& pack : client.get(cmd::RefreshFirstCharge)["psl"])
        EXPECT_EQ(pack["pr"].asBool(), pack["pf"] == 60) << pack["pf"].asInt();

    order(1);
    EXPECT_EQ(client.data(city, section::PlayerTimers)["ptlist"][1]["ttype"].asInt(), 14);
}
