/*
 * Checks how long the world keeps filed reports and who may open them. A report is filed under an
 * id and found again through a player's past, a group's shared list or, once it has been shown, by
 * others. The first two tests file far more than is kept and look at which ones survive; the last
 * two ask for the same report as different players and compare the answers.
 */
#include "server/world/Game.h"
#include "support/LocalServer.h"
#include "support/Scratch.h"

#include <gtest/gtest.h>

using namespace server;

TEST(FiledReports, LastAsLongAsSomethingLeadsToThem) {
    LocalServer local;
    local.with([](Game& game) {
        Player &quiet = game.newPlayer("Ada", 1), &busy = game.newPlayer("Bob", 1);
        // Files an empty report and notes it in the player's past, the first of the ways that lead
        // to it.
        const auto report = [&](Player& player) {
            const int64_t id = game.world.newId();
            game.file(id, Json::objectValue);
            game.remember(player, {.uicid = id, .uitype = Intel::PlunderReport});
            return id;
        };
        const int64_t hers = report(quiet), shared = report(busy), forgotten = report(busy);
        game.world.groups[1].shared.push_back({shared});
        // These push Bob's two older reports out of his past. One of them is still in the group's
        // list and stays, while nothing leads to the other any more.
        for (int i = 0; i < 300; ++i) report(busy);
        EXPECT_TRUE(game.report(hers) && game.report(shared) && game.report(busy.past.front().uicid));
        EXPECT_FALSE(game.report(forgotten));
        // 303 reports have been filed by now: one for Ada and 302 for Bob.
        EXPECT_LT(game.world.reports.size(), 110u);
        // Her past still leads to this id, but what lies there is now a plain string, and report
        // must not hand it out as a report.
        game.file(hers, "a slip of who mended the world's file");
        EXPECT_FALSE(game.report(hers));
        // Bob has been told of 302 reports, yet a single notice waits for him.
        EXPECT_EQ(std::ranges::count(busy.notices, Notice::NewIntelligence, &Notice::mt), 1);
    });
}

// Who is one of the world's own commanders opens none himself.
TEST(FiledReports, OfHisFellowsStayAsLongAsAPersonCanComeToThem) {
    const Scratch folder;
    LocalServer local(folder.path + "/world.json");
    Client(local).enter("Ada");
    int64_t shown = 0;
    local.with("Ada", [&](Game& game, Player& player) {
        Player& fellow = game.newPlayer("Bob", 1);
        fellow.standIn = true;
        game.world.groups[1].clubid = player.clubid = fellow.clubid = 1;
        for (int i = 0; i < 100; ++i) {
            const int64_t id = game.world.newId();
            game.file(id, object({{"rtype", 1}, {"btype", 16}}));
            game.remember(fellow, {.uicid = id, .uitype = Intel::PlunderReport});
            // The first report is no longer closed, as if someone had shown it, so it has to
            // outlive the later ones that push it out.
            if (!i) game.world.closed.erase(shown = id);
        }
        EXPECT_LT(game.world.reports.size(), 50u);
        EXPECT_EQ(std::ranges::count(fellow.notices, Notice::NewIntelligence, &Notice::mt), 0)
            << "he never asks for news";
    });
    // Stopping and starting takes the world through its file, so the reports and the ways to them
    // must survive that too.
    local.stop();
    local.start();
    Client ada(local);
    ada.enter("Ada");
    Json::Value page = ada.get(cmd::RefreshClubBattleRecord)["creportlist"];
    EXPECT_EQ(page.size(), 30);
    // The oldest report is added by hand, which makes 31 to open.
    page.append(object({{"rid", Json::Int64(shown)}}));
    for (const Json::Value& line : page)
        EXPECT_EQ(ada.get(cmd::DownloadReport, object({{"reportid", line["rid"]}}))["btype"], 16);
}

TEST(FiledReports, OfAWithdrawalAreReadAndSharedByTheirOwnerAlone) {
    LocalServer local;
    Client ada(local), bob(local);
    ada.enter("Ada");
    bob.enter("Bob");
    Json::Int64 id = 0;
    local.with("Ada", [&](Game& game, Player& player) {
        // Both are in one group, so Bob is refused even as a fellow.
        game.world.groups[1].clubid = player.clubid = game.player(bob.player)->clubid = 1;
        game.reportArrival(player, {.player = player.id, .cid = player.uccid}, Intel::FleeReport);
        id = player.past.back().uicid;
    });
    for (const int32_t command : {cmd::RefreshNoFightReport, cmd::ShareReport}) {
        // One body carries the keys for both commands.
        const Json::Value request = object({{"tid", id}, {"rid", id}, {"rc", "look"}});
        // Bob asks before Ada in each round, so her sharing can't be what lets him in.
        EXPECT_EQ(bob.ask(command, request)->GetCommandStatus(), 2) << command;
        EXPECT_EQ(ada.ask(command, request)->GetCommandStatus(), 1) << command;
    }
}

TEST(FiledReports, AreClosedToStrangersUntilOneWhoHasThemShowsThem) {
    LocalServer local;
    Client ada(local), fellow(local), enemy(local);
    ada.enter("Ada");
    fellow.enter("Bob");
    enemy.enter("Cid");
    std::vector<int64_t> reports;
    local.with("Ada", [&](Game& game, Player& player) {
        game.world.groups[1].clubid = player.clubid = game.player(fellow.player)->clubid = 1;
        game.world.groups[2].clubid = game.player(enemy.player)->clubid = 2;
        // One report for each way of showing, so that what one way opens can't help the next.
        for (int i = 0; i < 3; ++i) {
            reports.push_back(game.world.newId());
            game.file(reports.back(), object({{"rtype", 2}}));
            game.remember(player, {.uicid = reports.back(), .uitype = Intel::SpyReport});
        }
    });
    const auto reads = [](Client& client, int64_t id) {
        // A status is 1 when done and 2 when refused, so the sum is 2 just when both downloads
        // succeed; one refusal makes 3.
        const int statuses = client.ask(cmd::DownloadReport, object({{"reportid", id}}))->GetCommandStatus() +
                             client.ask(cmd::DownloadReplay, object({{"reportid", id}}))->GetCommandStatus();
        return statuses == 2;
    };
    const auto share = [&](Client& client, int way, int64_t id) {
        const std::string line = R"([SHR]{"id":)" + std::to_string(id) + R"(,"type":2,"description":"x"})";
        Client chat(local);
        chat.player = client.player;
        switch (way) {
        case 0: return chat.ask(cmd::Chat, object({{"cchan", 1}, {"cmsg", line + "\n"}}));
        case 1:
            return client.ask(cmd::SendMail,
                              object({{"mrecver", "Cid"}, {"mtitle", "Look"}, {"mcontent", line}}));
        default: return client.ask(cmd::ClubOP, object({{"cop", 7}, {"coprid", id}}));
        }
    };
    for (int way = 0; way < 3; ++way) {
        const int64_t id = reports[way];
        // The enemy tries first. He doesn't have the report, so naming its id must not open it to
        // him.
        share(enemy, way, id);
        EXPECT_TRUE(reads(ada, id) && reads(fellow, id));
        EXPECT_FALSE(reads(enemy, id)) << way;
        share(ada, way, id);
        EXPECT_EQ(reads(enemy, id), way < 2) << way << ": a group's list is its own";
    }
}
