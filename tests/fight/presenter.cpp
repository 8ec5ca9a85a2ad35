/*
 * Puts the test in the place of the fight server and checks what the client asks of it and makes
 * of its answers. Requests are read from the far end of the presenter's connection, while answers
 * are built as JSON and handed straight to ProcessCommand. Reports from these answers go into the
 * one report cache, and the result window opens from there. Requests wait at the peer until they
 * are read, so they have to be asked for in the order they were sent.
 */
#include "base/JsonView.h"
#include "game/data/GridType.h"
#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/fight/FightPresenter.h"
#include "game/fight/LocalReportCache.h"
#include "game/fight/UI_FightResult.h"
#include "game/fight/model/InvestResultReport.h"
#include "game/fight/model/ReplayReport.h"
#include "game/intel/IntelSystemUtil.h"
#include "support/CampaignPlayer.h"
#include "support/TestPeer.h"

namespace {

// The game with a fight server that the test plays.
struct FightServer : testing::Test {
    // The connection is set once the game has been entered, and from then on the presenter's
    // requests reach the peer.
    FightServer() {
        tour.enterGame();
        made(hub().fight).connection = peer.connect();
    }
    ~FightServer() override {
        tour.shot("end");
        EXPECT_EQ(tour.faults(), 0);
    }

    // Takes one request and gives it as its number and body. The player's id is checked and
    // removed, so that the expected texts hold for any player. The members of a Json::Value are
    // sorted by name, whatever order the client set them in.
    std::string asked() {
        Json::Value request = peer.request();
        EXPECT_EQ(request["CMD_BODY"]["PLAYER_ID"].asInt64(), self().getPlayerID());
        request["CMD_BODY"].removeMember("PLAYER_ID");
        return request["CMD_ID"].asString() + " " + writeJson(request["CMD_BODY"]);
    }
    // Status 1 is success; the tests use 2 for a failure. A failed ASSERT leaves only this helper,
    // so the test would go on without the answer having been processed.
    void answer(int id, const std::string& body, int status = 1) {
        const auto response = boost::shared_ptr<BaseResponse>(new BaseResponse);
        ASSERT_TRUE(response->Read(R"({"CMD_ID":)" + std::to_string(id) + R"(,"CMD_STATUS":)" +
                                   std::to_string(status) + R"(,"CMD_BODY":{)" + body + "}}"));
        hub().fight->ProcessCommand(response);
    }
    // Slots 0 and 15 of thirty.
    static std::string line(const char* key, int attacker, int defender) {
        // Every element brings its own comma and the first one is cut off. The comma before the
        // key stays, so the result can be appended to a body that has already begun, but cannot
        // start one.
        std::string list;
        for (int slot = 0; slot < 30; ++slot)
            list += "," + std::to_string(slot == 0 ? attacker : slot == 15 ? defender : 0);
        return std::string(",\"") + key + "\":[" + list.substr(1) + "]";
    }
    // Begins a body: the player attacks with 100 men in slot 0 against 40 in slot 15. The counts
    // of the moment are left to the caller, since they differ between the opening and the result.
    std::string sides() const {
        return R"("bdis":2000,"aid":)" + std::to_string(self().getPlayerID()) + line("iaslot", 30101, 30102) +
               line("caslot", 30101, 30102) + line("inslot", 100, 40);
    }
    // Sends request 302 and leaves it unread at the peer, where the next call of asked will find
    // it first.
    void open(int fight) {
        FightSysManager::StartNormalFight(fight);
        answer(cmd::OpenFight, sides() + line("cnslot", 100, 40) + R"(,"cturn":1,"START_TIME":0,"fid":)" +
                                   std::to_string(fight));
        player.awaitField();
    }
    // Ten of the attacker's men have fallen and all 40 of the defender's.
    std::string result(int fight) const {
        return sides() + line("cnslot", 90, 0) + R"(,"uiindex":102,"crop":12,"reportid":)" +
               std::to_string(fight);
    }

    Tour tour{{}};
    CampaignPlayer player{tour};
    TestPeer peer;
    LocalReportCache& cache = *LocalReportCache::getInstance();
};

TEST_F(FightServer, HearsEachRequestAsItExpectsIt) {
    FightPresenter& fights = *hub().fight;
    // The first id doesn't fit into 32 bits and must arrive whole. What is empty or false isn't
    // sent at all, and neither is the 99 given to FightDiamondEnd. The cache asks too, as it holds
    // no report 7 yet; kind 4 is sent as type 1 and differs only in its uiindex.
    const std::pair<std::function<void()>, const char*> rows[] = {
        {[&] { fights.FightOpen(5000000000); }, R"(302 {"fid":5000000000})"},
        {[&] { fights.FightCampaignOpen(3); }, R"(302 {"sfi":3})"},
        {[&] {
             // A list ends at its first -1: of {0, 2, -1, 4} only 0 and 2 are sent, and {-1, 1}
             // counts as empty and is left out.
             fights.FinishFightStep(7, {0, 2, -1, 4}, {-1, 1}, {}, {3}, true);
         },
         R"(303 {"aclist":[3],"fid":7,"slist":[0,2],"st":true})"},
        {[&] { fights.FinishFightStep(7, {}, {1}, {2}); }, R"(303 {"alist":[1],"fid":7,"rlist":[2]})"},
        {[&] { fights.FightDiamondEnd(7, self().getPlayerID(), 99); }, R"(304 {"fid":7})"},
        {[&] { fights.FightEnd(7); }, R"(305 {"fid":7})"},
        {[&] { cache.getReport(7, 2); }, R"(307 {"reportid":7,"rtype":2,"uiid":89,"uiindex":89})"},
        {[&] { cache.RequestReport(7, 1); }, R"(307 {"reportid":7,"rtype":1,"uiid":0,"uiindex":67})"},
        {[&] { cache.RequestReport(7, 4); }, R"(307 {"reportid":7,"rtype":1,"uiid":0,"uiindex":139})"},
        {[&] { cache.RequestSharedReport(7, 1); }, R"(307 {"reportid":7,"rtype":1,"uiid":0,"uiindex":68})"},
        {[&] { fights.DownloadFightResult(7, 1, 102); }, R"(308 {"reportid":7,"rtype":1,"uiindex":102})"},
        {[&] { fights.DownloadFightReport(7, 1, 102); }, R"(309 {"reportid":7,"rtype":1,"uiindex":102})"},
        {[&] { fights.DownloadReplay(7, 1, 8, 67); },
         R"(310 {"reportid":7,"rtype":1,"uiid":8,"uiindex":67})"},
    };
    for (const auto& [send, expected] : rows) {
        send();
        EXPECT_EQ(asked(), expected);
    }
}

TEST_F(FightServer, AReportIsKeptThroughFailuresAndRefilledInPlace) {
    answer(cmd::DownloadReport, R"("reportid":7,"rtype":1,"uiindex":89,"aname":"Ada","folist":[{}])");
    const auto report = cache.find<ReplayReport>(7);
    ASSERT_TRUE(report);
    // None of the four failures may remove or empty the report that is held. Asking for it
    // afterwards gives the same object and sends no request, which isQuiet proves further down.
    for (int command :
         {cmd::DownloadReport, cmd::DownloadFightResult, cmd::DownloadFightReport, cmd::DownloadReplay})
        answer(command, R"("reportid":7,"rtype":1,"uiindex":89)", 2);
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::Failed));
    EXPECT_EQ(cache.getReport(7, 1), report);
    EXPECT_EQ(report->attackerName, "Ada");

    // The same answer twice must replace the lists and not lengthen them, so there is still one
    // officer and there are two turns. The object stays the same, so whoever holds the pointer
    // sees the new contents.
    for (int twice = 0; twice < 2; ++twice)
        answer(cmd::DownloadFightReport, R"("reportid":7,"folist":[{}],"frlist":[{},{}])");
    EXPECT_EQ(cache.find(7), report);
    EXPECT_EQ(std::tuple(report->officers.size(), report->turns.size(), report->turn), std::tuple(1u, 2u, 3));
    EXPECT_TRUE(peer.isQuiet());

    // Type 2 makes another class of report, and its count comes as a string.
    answer(cmd::DownloadReport,
           R"("reportid":8,"rtype":2,"uiindex":89,"alist":[{"aid":30102,"anum":"40"}],"wolv":3,"wostar":2)");
    EXPECT_EQ(cache.find<InvestResultReport>(8)->officerStars, std::vector{2});
    EXPECT_FALSE(tour.shows("ui_invitefight")) << "it was closed meanwhile";
}

TEST_F(FightServer, IsLeftByARestartAndItsReportsAreForgotten) {
    answer(cmd::DownloadReport, R"("reportid":7,"rtype":2,"uiindex":89)");
    ASSERT_TRUE(cache.find(7));
    hub().restartGame(false);
    tour.takeUp();
    // The cache is fetched anew, since the fixture's reference was bound before the restart.
    EXPECT_FALSE(LocalReportCache::getInstance()->find(7)) << "another player may have come";
    ASSERT_EQ(made(hub().fight).Connect2Fight(), 1);
    EXPECT_EQ(hub().fight->connection->GetPort(), tour.server.port());
}

TEST_F(FightServer, ALateResultStillOpensAndThatOfAnotherFightDoesNot) {
    // Fight 6 sends its result twice, before fight 7 is opened and in the middle of it. Neither
    // may open the window over fight 7.
    answer(cmd::DownloadFightResult, result(6));
    open(7);
    answer(cmd::DownloadFightResult, result(6));
    answer(cmd::FinishFightStep,
           R"("fid":7,"cturn":1,"alist":[{"frslot":0,"frtar":15,"frdam":40,"festa":1}])");
    tour.until([&] { return player.battle().endState; }, "the last turn is played");
    EXPECT_FALSE(tour.shows("ui_combat_report"));

    // This is still the request from open. It has to be taken out first, or the next check would
    // read it in place of the request for the result.
    EXPECT_EQ(asked(), R"(302 {"fid":7})");
    // The end of fight 6 is passed over. If it were answered as well, a request for report 6 would
    // come first.
    for (const char* ended : {R"("reportid":6)", R"("reportid":7)"}) answer(cmd::EndFight, ended);
    EXPECT_EQ(asked(), R"(308 {"reportid":7,"rtype":1,"uiindex":102})");
    answer(cmd::DownloadFightResult, result(7));
    ASSERT_TRUE(tour.shows("ui_combat_report:1000"));
    EXPECT_EQ(tour.text("ui_combat_report:1000/10000/100/1"), "+ 12");
    EXPECT_EQ(tour.text("ui_combat_report:1000/20000/400"), "+ 40") << "and no officer to share it";

    tour.tap("ui_combat_report:40");
    tour.closes("ui_combat_field");
    // Closing the field also drops the report from the cache.
    EXPECT_FALSE(cache.find(7));
}

TEST_F(FightServer, ALandBringsTheHonourThatThePlayersTitleAllowsHoweverItsResultOpens) {
    constexpr int Private = 1101, Marshal = 1108;
    // Plays one fight for a land of level 1 and gives the honour that the result window shows. The
    // intelligence entry with this fight's id ties the fight to the land, so it has to be stored
    // before the fight is opened.
    const auto honour = [&](int fight, int title, bool endIsTold) {
        auto entry = IntelSystemUtil::GetFakeFightIntelligence();
        entry->subjectId = fight;
        UserGrid* land = store().GetUserGridByID(entry->targetCell);
        land->type = ground::Crop;
        land->level = 1;
        store().InsertUserIntelByID(entry->id, std::move(entry));
        open(fight);
        answer(cmd::FinishFightStep,
               R"("cturn":1,"alist":[{"frslot":0,"frtar":15,"frdam":40,"festa":1}],"fid":)" +
                   std::to_string(fight));
        tour.until([&] { return player.battle().endState; }, "the last turn is played");
        self().setPlayerDesignation(title);
        if (endIsTold) answer(cmd::EndFight, R"("reportid":)" + std::to_string(fight));
        // The title changes between the end of the fight and its result. The private must still
        // get his 40, so the title he had when the end was told has to count and not the one he
        // has when the window opens.
        self().setPlayerDesignation(Marshal); // which he becomes by this victory
        answer(cmd::DownloadFightResult, result(fight));
        const std::string shown = tour.text("ui_combat_report:1000/20000/400");
        tour.tap("ui_combat_report:40");
        tour.closes("ui_combat_field");
        return shown;
    };
    EXPECT_EQ(honour(7, Private, true), "+ 40");
    // Here the result comes without the end having been told. This 12 is read from the row of
    // honour and isn't the crop from the result.
    EXPECT_EQ(honour(8, Marshal, false), "+ 12") << "too easy for him";
}

} // namespace
