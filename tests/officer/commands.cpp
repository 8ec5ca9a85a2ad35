/*
 * Sends the officers' commands to the local server as a client would, without screens, and checks
 * the answers against the stored record. A test arranges the record directly, sends orders that
 * should be accepted or refused, moves the server's clock where time matters, and compares copies
 * taken before and after. The common rule is that the server judges by its own data: a price,
 * level or id in an order is a claim, and a refused order costs nothing.
 */
#include "support/LocalServer.h"

#include "game/net/Section.h"
#include "server/world/Officers.h"

#include <gtest/gtest.h>

// What the local server does for the officers' screens.
using namespace server;

namespace {

// The client is built on the server, so the server has to be declared before it. The city's id is
// filled in once Ada has entered.
struct OfficerCommands : testing::Test {
    LocalServer server;
    Client client{server};
    Json::Value city;

    OfficerCommands() {
        client.enter("Ada");
        change([&](Game& game, Player& player) {
            city = Json::Int64(player.uccid);
            for (int building : {10303, 10405})
                game.city(player, player.uccid)->blist.push_back({game.world.newId(), building});
        });
    }
    void change(const std::function<void(Game&, Player&)>& call) { server.with("Ada", call); }
    // Returns a copy, so a record taken before an order stays as it was and can be compared
    // afterwards.
    Player now() {
        Player copy;
        change([&](Game&, Player& player) { copy = player; });
        return copy;
    }
    // The body is taken by value, so adding the city leaves the caller's object free for another
    // order. Only status 1 counts as accepted; the reason for a refusal isn't told apart.
    bool order(int command, Json::Value body) {
        body["cityid"] = city;
        return client.ask(command, body)->GetCommandStatus() == 1;
    }
    Json::Value club() { return client.get(cmd::RefreshClubOfficer, object({{"cityid", city}})); }
    // Level and experience are set before he is enlisted, and his id is returned in the form the
    // orders need.
    Json::Value officer(int level = 1, int experience = 0) {
        Json::Value id;
        change([&](Game& game, Player& player) {
            Officer made = newOfficer(game, player, 1, &Officer::milit);
            made.lv = level;
            made.oexp = experience;
            id = Json::Int64(made.offiid);
            enlist(player, *game.city(player, player.uccid), made);
        });
        return id;
    }
    // The cell right after the city's own is near enough for practice, while the one 20 further on
    // is refused below.
    int wildLand() {
        int cell = 0;
        change([&](Game& game, Player& player) { cell = game.city(player, player.uccid)->cell + 1; });
        return cell;
    }
};

// Starts from an array value, so that no values give an empty list and not a null.
Json::Value listOf(std::initializer_list<Json::Value> values) {
    Json::Value list(Json::arrayValue);
    for (const Json::Value& value : values) list.append(value);
    return list;
}

} // namespace

TEST_F(OfficerCommands, TwoBeersADayAreFreeAndNobodyPaysMoreThanHeAgreedTo) {
    // The argument is the price the player has agreed to: a free beer costs nothing even at 100,
    // and a paid one is refused at 0.
    const auto beer = [&](int agreed) {
        return order(cmd::OfficerDrink, object({{"cdtype", 1}, {"dkcost", agreed}}));
    };
    const Player before = now();
    EXPECT_TRUE(beer(0));
    EXPECT_FALSE(beer(0));
    EXPECT_TRUE(beer(100)); // which takes no free one away
    server.pass(600);
    EXPECT_TRUE(beer(100)); // he needn't have
    server.pass(600);
    EXPECT_FALSE(beer(0));
    // Only the third order was charged: the first and the fourth were the day's two free beers.
    EXPECT_EQ(now().money(), before.money() - 100);
    server.pass(86400);
    EXPECT_TRUE(beer(0));
    // Four beers were served at 30 each; the refused ones brought nothing.
    EXPECT_EQ(now().ofriend, before.ofriend + 120);
    EXPECT_FALSE(order(cmd::OfficerDrink, object({{"cdtype", 3}, {"dkcost", 1000}})));
}

TEST_F(OfficerCommands, TheClubSeatsEveryStarAndStrengthWithFacesThatDiffer) {
    change([](Game&, Player& player) { player.ofriend = 100000; });
    // The last seat is hired from each time, and 15 offers must be there again at the next visit.
    // The fourth hiring fails for want of a place, not of goodwill.
    for (int hired = 0; hired < 4; ++hired) {
        const Json::Value offers = club()["wofflist"];
        ASSERT_EQ(offers.size(), 15);
        EXPECT_EQ(order(cmd::HireOfficer, object({{"coid", offers[14]["offiid"]}})), hired < 3)
            << "three places";
    }
    std::set<int> faces, names;
    Player player = now();
    // The 3 hired, the 15 on offer and the guest are compared together, since a face may not
    // return in another list either.
    for (const auto& list : {player.officers, player.offers, {player.guest}})
        for (const Officer& each : list) {
            EXPECT_TRUE(faces.insert(each.oimage).second);
            EXPECT_TRUE(names.insert(each.olname).second);
            EXPECT_TRUE(each.oimage <= 10 || each.oimage > 30) << "of the Allies";
        }
}

TEST_F(OfficerCommands, TheGuestTakesDiamondsForLackingFriendshipAndAnotherComesNextDay) {
    const Json::Value guest = club()["offiid"];
    change([](Game&, Player& player) {
        player.guest.star = 2;
        // He costs 654 and 649 is there, so 5 are lacking: 5 x 10 / 3 = 16.67, rounded up to 17.
        // That is why 16 diamonds are refused and 17 are enough.
        player.guest.skid = 1011; // 600 + 54
        player.ofriend = 649;
        player.bmoney = 16;
    });
    EXPECT_FALSE(order(cmd::HireQuickOfficer, object({{"offiid", guest}})));
    change([](Game&, Player& player) { player.bmoney = 17; });
    EXPECT_FALSE(order(cmd::HireQuickOfficer, object({{"offiid", 0}})));
    EXPECT_TRUE(order(cmd::HireQuickOfficer, object({{"offiid", guest}})));
    // Neither amount can be below zero, so a sum of zero means that both are used up.
    EXPECT_EQ(now().money() + now().ofriend, 0);
    EXPECT_FALSE(club().isMember("offiid"));
    server.pass(86400);
    EXPECT_TRUE(club().isMember("offiid"));
}

TEST_F(OfficerCommands, APromotionTakesExperienceAndItemsOrNothing) {
    const Json::Value promotion = object({{"offiid", officer(3, 250)}, {"offuotype", 1}});
    change([](Game&, Player& player) { player.items = {{300300, 1}}; });
    EXPECT_FALSE(order(cmd::OfficerUpdate, promotion));
    change([](Game&, Player& player) { player.items[300302] = 6; });
    EXPECT_TRUE(order(cmd::OfficerUpdate, promotion));
    EXPECT_FALSE(order(cmd::OfficerUpdate, promotion)) << "his experience is spent";
    const Player after = now();
    // Compares the whole store: the single 300300 must be gone as an entry, not stay with a count
    // of zero, and the refused repeat took no further 300302.
    EXPECT_EQ(after.items, (Counts{{300302, 5}}));
    // The promotion took 200 of his 250, so 50 remain, too few for the next one.
    EXPECT_EQ(std::tuple(after.officers[0].lv, after.officers[0].oexp, after.officers[0].milit),
              std::tuple(4, 50, 60));
    EXPECT_GT(after.uacp, 0);
    // At level 12 no amount of experience helps.
    EXPECT_FALSE(order(cmd::OfficerUpdate, object({{"offiid", officer(12, 1'000'000)}, {"offuotype", 1}})));
}

TEST_F(OfficerCommands, RecruitsMakeNoMarshal) {
    change([](Game&, Player& player) { player.design = 1102; });
    Json::Value heir = officer(1, 10);
    // Each round spends the officer so far on a fresh recruit, who becomes the next heir. Thirteen
    // recruits with 10 each bring 130 in all, and the chain may neither lose nor multiply it.
    for (int recruit = 0; recruit < 12; ++recruit) {
        const Json::Value next = officer(1, 10);
        EXPECT_TRUE(order(cmd::OfficerCopy, object({{"offcoid", heir}, {"offctid", next}})));
        heir = next;
    }
    const Player after = now();
    ASSERT_EQ(after.officers.size(), 1);
    EXPECT_EQ(after.officers[0].lv, 4); // for 130 in all: 10 + 20 + 100
    EXPECT_EQ(after.officers[0].oexp, 0);
}

TEST_F(OfficerCommands, WhatNoScreenWouldSendIsRefused) {
    const Json::Value first = officer(), second = officer();
    const int land = wildLand();
    // Plenty of points, so that the skill below isn't refused merely because it can't be paid for.
    change([](Game&, Player& player) { player.uacp = 100000; });
    const auto practice = [](int cell, int hours, const Json::Value& officers) {
        return object({{"pgrid", cell}, {"pc", hours}, {"pol", officers}});
    };
    // The practice orders break one condition each: too many hours, the same officer twice, nobody
    // at all, land too far away, and a cell that doesn't exist.
    const std::pair<int, Json::Value> orders[] = {
        {cmd::LearnOfficerSkill, object({{"offiid", first}, {"offlskill", 1015}})},
        {cmd::OfficerCopy, object({{"offcoid", first}, {"offctid", second}})}, // his title is too low
        {cmd::AppointOfficer, object({{"appoffid", 999999}, {"appoffpos", 1}})},
        {cmd::AppointOfficer, object({{"appoffid", first}, {"appoffpos", 5}})},
        {cmd::ShowMedal, object({{"aa", 3}})},
        {cmd::Practice, practice(land, 9, listOf({first}))},
        {cmd::Practice, practice(land, 1, listOf({first, first}))},
        {cmd::Practice, practice(land, 1, listOf({}))},
        {cmd::Practice, practice(land + 20, 1, listOf({first}))},
        {cmd::Practice, practice(-1, 1, listOf({first}))},
    };
    // The record is compared as text, which shows a change in any field that is written out, not
    // just in those the orders name.
    const std::string before = toJson(now()).toStyledString();
    for (const auto& [command, body] : orders)
        EXPECT_FALSE(order(command, body)) << command << body.toStyledString();
    EXPECT_EQ(toJson(now()).toStyledString(), before);
}

TEST_F(OfficerCommands, PracticeIsPaidAndRewardedByTheLandNotByWhatIsClaimed) {
    const Json::Value pupil = officer();
    const int land = wildLand();
    GamePractice terms;
    // The terms are copied from the tables by the level the server knows for this land. The order
    // below claims level 20, which must change neither price nor reward.
    change([&](Game& game, Player&) {
        terms = *game.rules.tables.GetGamePracticeByID(game.terrain(Game::Newcomers)[land].level);
    });
    const Player before = now();
    ASSERT_TRUE(
        order(cmd::Practice, object({{"pgrid", land}, {"pc", 2}, {"plv", 20}, {"pol", listOf({pupil})}})));
    EXPECT_FALSE(order(cmd::HireOfficer, object({{"coid", pupil}, {"dismiss", true}}))) << "he is away";
    // Exactly the two hours ordered, after which he is idle again and has his experience.
    server.pass(7200);
    club();
    const Player after = now();
    EXPECT_EQ(after.money(), before.money() - 2 * terms.money);
    EXPECT_EQ(after.officers[0].oexp, 2 * terms.exp);
    EXPECT_EQ(after.officers[0].state, Officer::Idle);
    EXPECT_GT(after.uacp, before.uacp);
}

TEST_F(OfficerCommands, DeedsEarnMedalsWhichKeepTheirDate) {
    change([](Game&, Player& player) { player.did(Deed::BattleWon, 50); });
    const Json::Value earned = client.data(city, section::Achievements)["pachiev"];
    // Fifty victories earn the steps at 10 and at 50, so medal 2 may be shown below, while a third
    // isn't earned yet.
    ASSERT_EQ(earned.size(), 3); // two medals and a title
    server.pass(86400);
    // The whole entries are compared a day later, so a date renewed at each request would show.
    EXPECT_EQ(client.data(city, section::Achievements)["pachiev"], earned);
    EXPECT_EQ(client.data(city, section::Records)["purecord"][0]["revalue"], 50);
    EXPECT_TRUE(order(cmd::ShowMedal, object({{"aa", 2}})));
}
