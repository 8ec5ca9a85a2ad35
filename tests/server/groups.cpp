/*
 * Tests groups, their diplomacy, research, mail and chat through the commands that players send.
 * The fixture starts a server with two commanders and lets Anna found the Eagles before each test.
 * Ids read from one answer, such as an invitation from RefreshClubInfo, are passed on in the next
 * command, so the order of calls matters. Money, honour and the world's own commanders are put in
 * place through server.with.
 */
#include "server/commands/Groups.h"
#include "support/LocalServer.h"

#include <gmock/gmock.h>

using namespace testing;
using Json::Int64;

namespace {

// A player with a connection of his own, who has entered the game and knows his first city once
// constructed.
struct Commander : Client {
    Commander(LocalServer& server, const std::string& nick) : Client(server), nick(nick) {
        enter(nick);
        city = get(cmd::RefreshPlayerInfo)["citylit"][0]["cityid"];
    }
    bool may(int32_t command, const Json::Value& body) { return ask(command, body)->GetCommandStatus() == 1; }
    // Uses get, which throws when the founding is refused; WhoLeavesWaitsADay relies on that.
    Json::Value found(const std::string& name) {
        return get(cmd::CreateClub, object({{"cityid", city}, {"clubname", name}, {"cctype", 2}}))["clubid"];
    }
    Json::Value group() { return get(cmd::RefreshClubInfo); }
    // Type 1 is the player asking to be taken in. An invitation from the group's side has type 2
    // and names a player instead.
    void apply(const Json::Value& to) { get(cmd::InviteClub, object({{"itargetid", to}, {"itype", 1}})); }
    // Returns the reason code: 0 when joined, -1 for one's own application, -4 during the wait
    // after leaving. It uses ask, so that a refusal comes back as a number.
    int accept(const Json::Value& invite) {
        return ask(cmd::JoinClub, object({{"inviteid", invite["inviteid"]}, {"inviteop", 1}}))
            ->GetCommandBody()["cjec"]
            .asInt();
    }
    bool operate(int operation, const Client& on, int post = 0) {
        return may(cmd::ClubOP, object({{"cop", operation}, {"copt", Int64(on.player)}, {"copap", post}}));
    }
    // The second argument changes its meaning with the step: a group's id for War and the Ask
    // steps, but the id of the received request for the Make steps.
    bool negotiate(int step, const Json::Value& with) {
        return may(cmd::ClubDiplomacy, object({{"dipop", step}, {"dipcid", with}}));
    }
    Json::Value mails() { return get(cmd::RefreshMaillist)["maillist"]; }

    std::string nick;
    Json::Value city;
};

struct Groups : Test {
    // Accepts the first entry of the list, so no older application may be waiting there.
    void takeIn(Commander& guest) {
        guest.apply(eagles);
        ASSERT_EQ(anna.accept(anna.group()["invitelist"][0]), 0);
    }
    // One of the world's own commanders, leading a group of this name if there is one.
    Int64 standIn(const std::string& nick, const std::string& group = "") {
        Int64 id = 0;
        server.with([&](server::Game& game) {
            server::Player& player = game.newPlayer(nick, 1);
            player.standIn = true;
            id = group.empty() ? player.id : server::groups::found(game, player, group).clubid;
        });
        return id;
    }

    // These values are sent as they are, in "cop" and "dipop". Expel is therefore 4 and Leave 5,
    // and the second list skips 4.
    enum { ChangePost = 3, Expel, Leave };
    enum { War = 1, AskPeace, MakePeace, EndAlliance = 5, AskAlliance, MakeAlliance };
    // Members are initialised in the order of their declaration: the commanders need the server,
    // and the Eagles need Anna.
    LocalServer server;
    Commander anna{server, "Anna"}, bert{server, "Bert"};
    const Json::Value eagles = anna.found("Eagles");
};

} // namespace

TEST_F(Groups, NobodyLetsHimselfInOrCommandsUpwards) {
    bert.apply(eagles);
    const Json::Value application = anna.group()["invitelist"][0];
    EXPECT_EQ(bert.accept(application), -1);
    EXPECT_EQ(anna.accept(application), 0);

    EXPECT_FALSE(bert.operate(Expel, anna));
    EXPECT_FALSE(bert.operate(ChangePost, bert, 1));
    EXPECT_FALSE(bert.may(cmd::ClubOP, object({{"cop", 6}, {"copd", "mine"}})));
    EXPECT_FALSE(anna.operate(ChangePost, bert, 9));
    EXPECT_FALSE(anna.operate(Leave, anna)) << "a leader stays with his members";

    // Giving post 1 away hands over the lead. Bert may now do what was refused to him above, and
    // Anna ends up with group id 0.
    EXPECT_TRUE(anna.operate(ChangePost, bert, 1));
    EXPECT_EQ(anna.group()["tpn"], "Bert");
    EXPECT_TRUE(bert.operate(Expel, anna));
    EXPECT_EQ(anna.group()["clubid"], 0);
}

TEST_F(Groups, WhoLeavesWaitsADay) {
    takeIn(bert);
    EXPECT_TRUE(bert.operate(Leave, bert));
    // The invitation can be sent during the wait; it is accepting it that fails. The same one
    // still works once the day is over.
    anna.get(cmd::InviteClub, object({{"itargetid", Int64(bert.player)}, {"itype", 2}}));
    const Json::Value invitation = anna.group()["invitelist"][0];
    EXPECT_EQ(bert.accept(invitation), -4);
    EXPECT_ANY_THROW(bert.found("Owls"));
    server.pass(86401);
    EXPECT_EQ(bert.accept(invitation), 0);
}

TEST_F(Groups, WarPeaceAndAllianceNeedTheirOccasion) {
    const Json::Value owls = bert.found("Owls");
    // Read afresh at each call, because the first entry is a different request as the talks go on.
    const auto request = [&] { return bert.group()["invitelist"][0]["inviteid"]; };
    EXPECT_FALSE(anna.negotiate(AskPeace, owls));
    EXPECT_FALSE(anna.negotiate(War, eagles));
    EXPECT_TRUE(anna.negotiate(War, owls));
    EXPECT_EQ(bert.group()["cwarlist"][0], eagles);

    EXPECT_TRUE(anna.negotiate(AskPeace, owls));
    EXPECT_FALSE(anna.negotiate(MakePeace, request())) << "its own request";
    EXPECT_FALSE(bert.negotiate(MakeAlliance, request())) << "it asked for peace";
    EXPECT_TRUE(bert.negotiate(MakePeace, request()));
    EXPECT_TRUE(anna.negotiate(AskAlliance, owls));
    EXPECT_TRUE(bert.negotiate(MakeAlliance, request()));
    EXPECT_EQ(anna.group()["callylist"][0], owls);
    EXPECT_EQ(anna.group()["cwarlist"].size(), 0u);

    // Bert is alone in his group, so he may leave as its leader, and the group is dissolved. With
    // members in it, a leader is refused.
    EXPECT_TRUE(bert.operate(Leave, bert));
    EXPECT_EQ(anna.group()["callylist"].size(), 0u) << "a dissolved group is nobody's ally";
}

TEST_F(Groups, TheTitleRisesWithHonourAndOpensResearch) {
    server.with("Anna", [](auto&, server::Player& player) { player.bmoney = 100000; });
    const auto research = [&](int id) {
        return anna.may(cmd::ResearchGroupTech, object({{"cti", id}, {"cct", 2}}));
    };
    constexpr int FuelPool = 1, TradeAgreement = 16;
    EXPECT_EQ(anna.group()["cdesination"], 12201);
    EXPECT_FALSE(research(TradeAgreement));
    EXPECT_FALSE(research(FuelPool + 1));
    server.with("Anna", [](auto&, server::Player& player) { player.honer = 950; });
    EXPECT_TRUE(research(FuelPool));
    EXPECT_EQ(anna.group()["cdesination"], 12202);
    EXPECT_TRUE(research(TradeAgreement));

    // "cmct" tells how many contributions are left today. Each success uses one up; when a
    // technology refuses more, id moves on to the next, and the bound of 28 keeps the search from
    // running on.
    for (int left = anna.group()["cmct"].asInt(), id = FuelPool; left > 0; --left)
        while (!research(id)) ASSERT_LT(++id, 28);
    EXPECT_FALSE(research(TradeAgreement)) << "enough for today";
    server.pass(86400);
    EXPECT_TRUE(research(TradeAgreement));
}

TEST_F(Groups, WhatALevelDoesNotNeedGoesIntoTheNextOne) {
    constexpr int WithGoods = 1, WithDiamonds = 2, FuelPool = 1;
    server.with("Anna", [](server::Game& game, server::Player& player) {
        player.bmoney = 100;
        game.city(player, player.uccid)->stock = {9000, 9000, 9000, 9000, 0};
    });
    for (const int way : {WithGoods, WithDiamonds, WithDiamonds})
        EXPECT_TRUE(anna.may(cmd::ResearchGroupTech, object({{"cti", FuelPool}, {"cct", way}})));
    const Json::Value state = anna.get(cmd::RefreshGroupTech);
    // Together the three payments are more than FuelPool needs. It stands in the finished list,
    // and the surplus of 10 is already credited to the technology that follows.
    EXPECT_EQ(state["rctlist"][0], FuelPool);
    EXPECT_EQ(state["ctechlist"][0], object({{"cti", FuelPool + 1}, {"cte", 10}}));
}

TEST_F(Groups, AMailToAllReachesEachMemberOnceAndNoStranger) {
    const auto write = [&](const Commander& to) {
        return anna.may(cmd::SendMail, object({{"mrecver", to.nick}, {"mtitle", "Plan"}, {"mtype", 5}}));
    };
    EXPECT_FALSE(write(bert));
    takeIn(bert);
    // Counted after joining, so that a mail caused by the joining itself would not disturb the
    // comparison.
    const auto before = bert.mails().size();
    // Two commands go out, one naming Anna and one naming Bert. If each were passed on to the
    // whole group, Bert would find two mails more instead of one.
    EXPECT_TRUE(write(anna) && write(bert));
    EXPECT_EQ(bert.mails().size(), before + 1);
}

TEST_F(Groups, AFloodOfMailsDrownsItsOwnSenderOnly) {
    Commander stranger(server, "Boris");
    const auto write = [&](Commander& from, const std::string& title) {
        from.get(cmd::SendMail, object({{"mrecver", "Anna"}, {"mtitle", title}, {"mtype", 0}}));
    };
    write(bert, "Plan");
    for (int i = 0; i < 110; ++i) write(stranger, std::to_string(i));
    std::vector<std::string> titles;
    for (const Json::Value& mail : anna.mails()) titles.push_back(mail["mtitle"].asString());
    EXPECT_EQ(titles.size(), 100u);
    // 111 mails were sent and 100 are kept. "Plan" is older than the whole flood, so dropping
    // simply the oldest would lose it; instead the flood's own first mails go.
    EXPECT_THAT(titles, AllOf(Contains("Plan"), Contains("109"), Not(Contains("0"))));
}

TEST_F(Groups, TheWorldsOwnCommandersAnswer) {
    const Int64 owls = standIn("Otto", "Owls");
    standIn("Carl");
    EXPECT_TRUE(anna.negotiate(AskAlliance, owls));
    EXPECT_EQ(anna.group()["callylist"][0].asInt64(), owls);
    // The Owls' leader takes Bert in at once. That clears his earlier application to the Eagles,
    // and the third one must not leave an entry either.
    for (const Json::Value& group : {eagles, Json::Value(owls), eagles}) bert.apply(group);
    EXPECT_EQ(bert.group()["clubname"], "Owls");
    EXPECT_TRUE(anna.group()["invitelist"].empty());

    Commander dora(server, "Dora");
    dora.found("Doves");
    // Carl has no group, so the founding of a new one brings his application without any
    // invitation.
    EXPECT_EQ(dora.group()["invitelist"][0]["ibname"], "Carl");

    dora.get(cmd::SendMail, object({{"mrecver", "Otto"}, {"mtitle", "Plan"}, {"mtype", 0}}));
    std::vector<std::string> titles;
    for (const Json::Value& mail : dora.mails()) titles.push_back(mail["mtitle"].asString());
    EXPECT_THAT(titles, Contains("Re: Plan"));

    Client chat(server);
    chat.player = dora.player;
    chat.get(cmd::Chat, object({{"cmsg", "Hello"}, {"cchan", 4}, {"ctnick", "Otto"}}));
    // The get before this has taken the answer to Dora's own message; this waits for the next one,
    // which is Otto's reply.
    const Json::Value reply = chat.await(cmd::Chat)->GetCommandBody();
    EXPECT_EQ(reply["unick"], "Otto");
    EXPECT_THAT(reply["cmsg"].asString(), HasSubstr("Dora"));
}

TEST_F(Groups, ARegionIsTheGroupsWithMostCitiesThere) {
    const Json::Value owls = bert.found("Owls");
    int region = 0;
    // Founds a town beside the first city place in Europe and remembers that place's region. Steps
    // 0, 1 and -1 keep the three towns apart.
    const auto settle = [&](const Commander& who, int step) {
        server.with(who.nick, [&](server::Game& game, server::Player& player) {
            const int cell = game.terrain(game.Europe).places()[0];
            region = game.terrain(game.Europe)[cell].area;
            game.found(player, game.Europe, cell + step, 111, server::City::Town, "Fort");
        });
    };
    const auto state = [&] {
        const Json::Value regions = anna.get(cmd::RefreshGroupMap)["rlist"];
        for (const Json::Value& each : regions)
            if (each["rid"] == region) return each["rs"].asInt();
        return 0;
    };
    // The state is as Anna sees it: 5 with Bert's town alone, 3 once he is an enemy, 4 with one
    // town each, and 1 when she has two against his one.
    settle(bert, 0);
    EXPECT_EQ(state(), 5);
    anna.negotiate(War, owls);
    EXPECT_EQ(state(), 3);
    settle(anna, 1);
    EXPECT_EQ(state(), 4);
    settle(anna, -1);
    EXPECT_EQ(state(), 1);
    const Json::Value second = anna.get(cmd::RefreshGroupMap, object({{"rid", region}}))["mclist"][1];
    EXPECT_EQ(std::tuple(second["mcname"], second["mccn"], second["gmcd"]), std::tuple("Owls", 1, 2));
}

TEST_F(Groups, AChatConnectionSpeaksForOnePlayerWhoIsHere) {
    const auto logsIn = [](Client& chat, int64_t as) {
        chat.player = as;
        return chat.ask(cmd::LoginChat)->GetCommandStatus() == 1;
    };
    Client first(server), second(server);
    EXPECT_TRUE(logsIn(first, anna.player));
    EXPECT_FALSE(logsIn(second, anna.player)) << "she has one";
    EXPECT_FALSE(logsIn(first, bert.player)) << "it has a player";

    // The temporary Commander is gone at the end of this statement, and just the id remains.
    // Settling comes before the attempt, so that the server can take note of the departure.
    const int64_t gone = Commander(server, "Dora").player;
    server.settle();
    EXPECT_FALSE(logsIn(second, gone));

    // Entering the game again frees her place in the chat. The second connection takes it, and the
    // first can't have it back.
    anna.enter("Anna"); // her old chat connection may be dead
    EXPECT_TRUE(logsIn(second, anna.player));
    EXPECT_FALSE(logsIn(first, anna.player));
}
