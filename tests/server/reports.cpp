#include "server/world/Game.h"
#include "support/LocalServer.h"

#include <gtest/gtest.h>

using namespace server;

TEST(FiledReports, LastAsLongAsSomethingLeadsToThem) {
    LocalServer local;
    local.with([](Game& game) {
        Player &quiet = game.newPlayer("Ada", 1), &busy = game.newPlayer("Bob", 1);
        const auto report = [&](Player& player) {
            const int64_t id = game.world.newId();
            game.file(id, Json::objectValue);
            game.remember(player, {.uicid = id, .uitype = Intel::PlunderReport});
            return id;
        };
        const int64_t hers = report(quiet), shared = report(busy), forgotten = report(busy);
        game.world.groups[1].shared.push_back({shared});
        for (int i = 0; i < 300; ++i) report(busy);
        EXPECT_TRUE(game.report(hers) && game.report(shared) && game.report(busy.past.front().uicid));
        EXPECT_FALSE(game.report(forgotten));
        EXPECT_LT(game.world.reports.size(), 110u);
        EXPECT_EQ(std::ranges::count(busy.notices, Notice::NewIntelligence, &Notice::mt), 1);
    });
}

TEST(FiledReports, OfAWithdrawalAreReadAndSharedByTheirOwnerAlone) {
    LocalServer local;
    Client ada(local), bob(local);
    ada.enter("Ada");
    bob.enter("Bob");
    Json::Int64 id = 0;
    local.with("Ada", [&](Game& game, Player& player) {
        game.world.groups[1].clubid = player.clubid = game.player(bob.player)->clubid = 1;
        game.reportArrival(player, {.player = player.id, .cid = player.uccid}, Intel::FleeReport);
        id = player.past.back().uicid;
    });
    for (const int32_t command : {cmd::RefreshNoFightReport, cmd::ShareReport}) {
        const Json::Value request = object({{"tid", id}, {"rid", id}, {"rc", "look"}});
        EXPECT_EQ(bob.ask(command, request)->GetCommandStatus(), 2) << command;
        EXPECT_EQ(ada.ask(command, request)->GetCommandStatus(), 1) << command;
    }
}
