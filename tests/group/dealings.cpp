/*
 * Plays the dealings between players and groups: war and alliance, applications and invitations,
 * expulsion, boards, research, donations and the mails about them. Ada is played through the real
 * screens by touch, while the others are Fellows who send their commands straight to the same
 * server. Results are checked on Ada's screens and also by asking the server as another player, so
 * that a wrong copy in her client cannot hide. Many tests silence the server or change it behind
 * the client's back to fix the order in which an answer, a touch and a change of the group meet.
 */
#include "game/data/formulas/groups.h"
#include "game/net/CMainLoop.h"
#include "game/net/Connection.h"
#include "game/net/Section.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/group/UI_Capital.h"
#include "game/ui/group/UI_Logistics.h"
#include "game/ui/group/UI_Playerinfo.h"
#include "game/ui/group/UI_Rank_Group.h"
#include "game/ui/group/old/GroupContactCenter.h"
#include "game/ui/group/old/GroupList.h"
#include "game/ui/group/old/UI_Group_Join.h"
#include "game/ui/kit/order.h"
#include "support/GroupPlayer.h"

#include <gtest/gtest.h>

namespace {

const std::string Card = "ui_gdinfo:166/", Ranked = "ui_guildpanel:167/84/";

// What is offered, refused and taken back, by touches and as the server sees it.
struct Dealings : testing::Test {
    // The player can be made only once the game has been entered, which is why ada is optional and
    // filled here.
    Dealings() {
        tour.enterGame();
        ada.emplace(tour);
    }
    ~Dealings() override { EXPECT_EQ(tour.faults(), 0); }

    // The pause comes once, after the last place. Where a touch needs the server's answer to the
    // one before, the places are split over two calls.
    void tap(std::initializer_list<std::string> places) {
        for (const std::string& place : places) tour.tap(place);
        tour.run(0.6);
    }
    void openRankings() { tour.tap(tour.at("ui_hud")->find<eng::Widget>(HUD::Ranking), "the rankings"); }
    // Returns the list so that the caller can compare its inner position before and after some
    // news. It stops short of the end, and a list built anew would start elsewhere.
    eng::ScrollView* scrolledDown(const std::string& place) {
        auto* list = dynamic_cast<eng::ScrollView*>(tour.at(place));
        list->toPercent(90);
        return list;
    }
    // Asks the server afresh as that player, apart from what Ada's client believes.
    static Json::Value groupOf(Fellow& fellow) { return fellow.get(cmd::RefreshClubInfo); }
    // What the adviser says about it.
    void hears(const std::string& words) {
        // The text is checked first; then the warning on show, whichever it is, is reported as
        // heard, since its number differs from step to step.
        ada->reads("ui_questwarning:4111/5218/12/11", words);
        tour.hears(UI_Warning::getInstance()->currentId());
    }
    static void propose(Fellow& from, int64_t to, groups::Proposal kind) {
        from.get(cmd::InviteClub, object({{"itargetid", Json::Int64(to)}, {"itype", kind}}));
    }

    Tour tour{{.home = "", .pictures = "", .peopled = false}};
    std::optional<GroupPlayer> ada;
};

} // namespace

TEST_F(Dealings, AWarEndsWhenBothAgreeAndAnAllianceWhenOneDoes) {
    Fellow otto(tour.server, "Otto"), ulf(tour.server, "Ulf");
    const int64_t own = GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada"}, 900);
    GroupPlayer::makeGroup(tour.server, "Owls", {"Otto"}, 800);
    GroupPlayer::makeGroup(tour.server, "Wolves", {"Ulf"}, 700);
    // What dipcid means depends on the step: a group's id for declaring war or asking peace, but
    // the id of the invitation for accepting an offer.
    const auto step = [](Fellow& by, diplomacy::Step step, const Json::Value& with) {
        by.get(cmd::ClubDiplomacy, object({{"dipop", step}, {"dipcid", with}}));
    };
    openRankings();
    // The last number given to makeGroup sets the order of the ranking: Eagles with 900 stand in
    // row 500, Owls with 800 in 501 and Wolves with 700 in 502.
    tap({Ranked + "501", Card + "163/157"});
    step(otto, diplomacy::MakeAlliance, groupOf(otto)["invitelist"][0]["inviteid"]);
    ASSERT_EQ(groupOf(otto)["callylist"].size(), 1u);
    // Ada alone ends the alliance: after her yes to the question Otto's list is empty, though he
    // has done nothing.
    tap({Ranked + "501", Card + "163/202"});
    tour.answerBox(true);
    tour.hears(msg::Done);
    EXPECT_TRUE(groupOf(otto)["callylist"].empty());

    step(ulf, diplomacy::War, Json::Int64(own));
    step(ulf, diplomacy::AskPeace, Json::Int64(own));
    tap({Ranked + "502", Card + "163/201"});
    // Ulf's offer has been declined, so the war goes on. It ends only when Ada asks in her turn
    // and Ulf accepts.
    EXPECT_EQ(groupOf(ulf)["cwarlist"].size(), 1u);
    tap({Ranked + "502", Card + "163/158"});
    step(ulf, diplomacy::MakePeace, groupOf(ulf)["invitelist"][0]["inviteid"]);
    EXPECT_TRUE(groupOf(ulf)["cwarlist"].empty());
}

TEST_F(Dealings, EachStepBetweenGroupsGetsAWordAndTheGraveOnesAQuestion) {
    using namespace diplomacy;
    // The values are widget numbers on the card: the first three run from 156 to 158, the last
    // three from 200 to 202.
    enum Button { ToWar = 156, ToAlliance, ToPeace, Yes = 200, No, OutOfAlliance };
    Fellow otto(tour.server, "Otto");
    const int64_t own = GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada"}, 900);
    GroupPlayer::makeGroup(tour.server, "Owls", {"Otto"}, 800);
    const auto touch = [&](Button button) { tap({Ranked + "501", Card + "163/" + std::to_string(button)}); };
    // The rows form one story, and each starts from the relation that the row before has left.
    // Peace can be asked only because the first row began the war, so they cannot be reordered or
    // run singly.
    const struct {
        int theirs; // the step that Otto takes before
        Button button;
        bool asks;
        const char *words, *relation; // as the server has it afterwards
    } evening[] = {
        {0, ToWar, true, "We are at war with Owls.", "war"},
        {0, ToPeace, false, "We have asked Owls for peace.", "war"},
        {AskPeace, No, false, "We have declined the offer of Owls.", "war"},
        {AskPeace, Yes, false, "Our war with Owls is over.", "none"},
        {0, ToAlliance, false, "We have offered Owls an alliance.", "none"},
        {AskAlliance, No, false, "We have declined the offer of Owls.", "none"},
        {AskAlliance, Yes, false, "We are allied with Owls now.", "allied"},
        {0, OutOfAlliance, true, "Our alliance with Owls has ended.", "none"},
    };
    const auto relation = [&] {
        const Json::Value group = groupOf(otto);
        // War is looked at before alliance, so it would win if a group were in both lists.
        return !group["cwarlist"].empty() ? "war" : !group["callylist"].empty() ? "allied" : "none";
    };
    openRankings();
    for (const auto& step : evening) {
        SCOPED_TRACE(step.words);
        if (step.theirs)
            otto.get(cmd::ClubDiplomacy, object({{"dipop", step.theirs}, {"dipcid", Json::Int64(own)}}));
        // A grave step is tried twice. The first time the question is answered with no and the
        // relation must not move. The card is still open then, so the second touch does without
        // the ranking.
        if (step.asks) {
            const std::string before = relation();
            touch(step.button);
            tour.answerBox(false);
            EXPECT_EQ(relation(), before);
            tap({Card + "163/" + std::to_string(step.button)});
            tour.answerBox(true);
        } else {
            touch(step.button);
        }
        hears(step.words);
        EXPECT_EQ(relation(), std::string(step.relation));
    }
}

TEST_F(Dealings, WhoIsExpelledStandsInHisCityWhateverHeWasLookingAt) {
    Fellow penrow(tour.server, "Penrow");
    const int64_t group = GroupPlayer::makeGroup(tour.server, "Eagles", {"Penrow"});
    // Each pair is a way from the group's page and the screen it opens. The last way is empty,
    // which leaves Ada on the group's page itself.
    for (const auto& [door, screen] : {std::pair{"1/30", "ui_zhengfudalou"},
                                       {"2/30", "ui_zhihuibu_0"},
                                       {"4/2000", "ui_guildshop"},
                                       {"4/4000", "ui_guildtec"},
                                       {"", "ui_guild_new"}}) {
        SCOPED_TRACE(screen);
        // She joins again in every round, since the round before ended with her expulsion.
        tour.server.with("Ada", [=](server::Game& game, server::Player& player) {
            server::groups::join(game, player, game.world.groups.at(group));
        });
        // The joining took place on the server only; the client has to learn of it before it can
        // open the group.
        hub().DoRefreshClubInfo(0, 0);
        tour.run(0.5);
        ada->openGroup();
        if (*door) tap({std::string("ui_guild_new:") + door});
        tour.opens(screen);
        tour.run(0.6); // what it asks for has come
        // Penrow founded the group and may expel. Ada has touched nothing, so the open screen has
        // to close through the news alone.
        penrow.get(cmd::ClubOP,
                   object({{"cop", membership::Expel}, {"copt", Json::Int64(self().getPlayerID())}}));
        tour.closes(screen);
        ada->reads("ui_questwarning:4111/5218/12/11", "You no longer belong to a group.");
        tour.readBox();
        // She must stand in the city, and not on the group's page or the menu behind the screen
        // that was closed.
        EXPECT_TRUE(tour.shows("ui_hud") && tour.shows("bg_city"));
        EXPECT_FALSE(tour.shows("ui_menu_bg") || tour.shows("ui_guild_new"));
    }
}

TEST_F(Dealings, AnOpenPageFollowsTheTitleAndWhatOthersResearch) {
    constexpr int FuelPool = 1, TradeAgreement = 6;
    const int64_t eagles = GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada", "Marlow"});
    const auto row = [](int series) { return "ui_guildtec:10000/" + std::to_string(series) + "/"; };
    // Marks one level of the fuel series as finished. The id is looked up in the tables by series
    // and level.
    const auto finish = [](server::Game& game, server::Group& group, int level) {
        for (const auto& [id, tech] : game.rules.tables.All<GameGroupTech>())
            if (tech.series == FuelPool && tech.lv == level) group.techs.insert(id);
    };
    tour.server.with([=](server::Game& game) { finish(game, game.world.groups.at(eagles), 1); });
    ada->openGroup();
    tap({"ui_guild_new:4/4000"});
    // This row is still barred and says so. It must turn into one that can be researched while the
    // page stays open.
    tour.until([&] { return tour.shows(row(TradeAgreement) + "201"); }, "the group is too small for it");
    ada->reads(row(FuelPool) + "800", "Title too low"); // for the next level
    // Honour and research change together on the server without a word to the client, as when
    // others in the group had earned them.
    tour.server.with([=](server::Game& game) {
        server::Group& group = game.world.groups.at(eagles);
        group.honour = 24000;
        finish(game, group, 2);
    });
    // Both the pointer and the position are kept over the refresh: the page has to update this
    // very list, without throwing the player back to the top.
    const auto* list = scrolledDown("ui_guildtec:10000");
    const eng::Point place = list->innerPos();
    tour.run(21); // the regular news
    EXPECT_EQ(list->innerPos(), place);
    // With level 2 finished the row shows the step from 2 to 3, and the title that was too low
    // before is now enough.
    ada->reads(row(FuelPool) + "200", "Lv2/Lv3");
    ada->reads(row(FuelPool) + "800", "Research");
    EXPECT_TRUE(tour.shows(row(TradeAgreement) + "800"));
}

TEST_F(Dealings, AHalfWrittenNoticeOutlivesALookAtTheLandAndNewsOfTheGroup) {
    const std::string hall = "ui_zhengfudalou:", facts = hall + "307/288/274/";
    Fellow marlow(tour.server, "Marlow");
    const int64_t eagles = GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada", "Marlow"});
    ada->openGroup();
    tap({"ui_guild_new:1/30"});
    // Typed but not saved. The two touches that follow go to another page of the hall and back.
    tour.type(facts + "251/249", "Muster at the bridge");
    tap({hall + "5606/2899", hall + "5606/275"});
    // The description changes on the server after the page has read it, so the client's copy is
    // old until the refresh.
    tour.server.with([=](server::Game& game) { game.world.groups.at(eagles).cdesc = "We fly first"; });
    hub().DoRefreshClubInfo(eagles, then::GroupGovernment);
    tour.run(0.5);
    tap({facts + "250"});
    tour.hears(msg::BoardSaved);
    EXPECT_EQ(groupOf(marlow)["cbulletin"], "Muster at the bridge");
    // Saving must send only what Ada has changed. Sending the whole board as it was first read
    // would undo this.
    EXPECT_EQ(groupOf(marlow)["cdesc"], "We fly first") << "another has written that meanwhile";
}

TEST_F(Dealings, ABoardIsSavedOverTheNewestWordsOnly) {
    const std::string facts = "ui_zhengfudalou:307/288/274/";
    Fellow marlow(tour.server, "Marlow");
    const int64_t eagles = GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada", "Marlow"});
    tour.server.with([=](server::Game& game) { game.world.groups.at(eagles).cbulletin = "Muster"; });
    ada->openGroup();
    tap({"ui_guild_new:1/30"});
    tap({facts + "251/249"});
    // The refresh falls between two bits of typing. If it wrote the field anew, the blank would be
    // lost and the notice would not read "Muster at ten".
    tour.rig->type(" ");
    hub().DoRefreshClubInfo(eagles, then::GroupGovernment); // leaves what he types alone
    tour.run(0.5);
    tour.rig->type("at ten");
    tap({facts + "250"});
    tour.hears(msg::BoardSaved);
    const auto notice = [&] { return groupOf(marlow)["cbulletin"].asString(); };
    EXPECT_EQ(notice(), "Muster at ten");

    // This time the notice changes behind her back and she edits another field. What she has not
    // touched must be saved as it stands now, not as she last saved it.
    tour.server.with([=](server::Game& game) { game.world.groups.at(eagles).cbulletin = "At nine"; });
    tour.leave(5);
    tour.type(facts + "246/245", "Onwards");
    tap({facts + "250"});
    tour.hears(msg::BoardSaved);
    EXPECT_EQ(notice(), "At nine") << "another has written that meanwhile";
}

TEST_F(Dealings, ABoardThatIsNotYetToldIsNotSaved) {
    const std::string facts = "ui_zhengfudalou:307/288/274/";
    Fellow marlow(tour.server, "Marlow");
    const int64_t eagles = GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada", "Marlow"});
    tour.server.with([=](server::Game& game) { game.world.groups.at(eagles).cdesc = "We fly first"; });
    tour.leave(5); // the log-in tells of the group
    // From here on the page opens without its boards. Saving now would write empty fields over the
    // group's words, so the button has to be absent.
    tour.server.silent = true;
    UI_Capital::getInstance()->showCapital();
    tap({"ui_guild_new:1/30"});
    tour.opens("ui_zhengfudalou");
    EXPECT_FALSE(tour.shows(facts + "250"));
    tour.server.silent = false;
    // Waiting for the leader's name and the count of members shows that the answer has come before
    // the button is used.
    ada->reads(facts + "234/4620", "Ada");
    ada->reads(facts + "2300/2301", "2/30");
    tap({facts + "250"});
    tour.hears(msg::BoardSaved);
    // Nothing was typed, so saving must leave the words as they were told.
    EXPECT_EQ(groupOf(marlow)["cdesc"], "We fly first");
}

TEST_F(Dealings, WhoHasChangedHisGroupWhileAwayKeepsNoTechnologyOfTheFirst) {
    // Ada stands second here and so does not lead the group, which she will leave.
    const int64_t eagles = GroupPlayer::makeGroup(tour.server, "Eagles", {"Marlow", "Ada"});
    const int64_t owls = GroupPlayer::makeGroup(tour.server, "Owls", {"Otto"});
    tour.server.with([=](server::Game& game) { game.world.groups.at(eagles).techs.insert(1); });
    // The client has to know its group before it can ask for that group's technologies, hence the
    // two requests in this order.
    hub().DoRefreshData(section::Commander, 0, then::Nothing, self().getPlayerID());
    tour.run(0.5);
    hub().DoRefreshGroupTech(then::Nothing);
    tour.run(0.5);
    // Without this the last check would prove nothing, as the list would have been empty all
    // along.
    ASSERT_FALSE(self().heldClub->finishedTechs.empty());
    // Both steps happen on the server alone, so the client still holds the first group with its
    // technologies until it returns.
    tour.server.with("Ada", [=](server::Game& game, server::Player& player) {
        server::groups::leave(game, player);
        server::groups::join(game, player, game.world.groups.at(owls));
    });
    tour.leave(5);
    EXPECT_TRUE(self().heldClub->finishedTechs.empty());
}

TEST_F(Dealings, ASecondTouchDonatesNothingTwice) {
    const std::string stores = "ui_houqin:80000/";
    GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada"});
    hub().DoRefreshClubInfo(0, 0);
    tour.run(0.5);
    UI_Logistics::getInstance()->showLogistics();
    tour.run(0.5);
    tour.enterNumber(stores + "2000/500/10", 1);
    tour.tap(stores + "6000");
    tour.awaitAnswer();
    // Goes through the rig at once, in the gap where the first donation is answered but the page
    // still shows the old stores.
    tour.rig->tap(tour.at(stores + "6000")); // before the stores are told anew
    tour.run(1);
    tour.server.with("Ada", [](server::Game& game, server::Player& player) {
        // The 1 entered above puts 1000 into the stock. 2000 would mean that the second touch had
        // donated as well.
        EXPECT_EQ(game.world.groups.at(player.clubid).stock.gold, 1000);
    });
}

TEST_F(Dealings, OnlyTheLastMailAboutAGroupBearsItsInvitation) {
    const std::string mails = "ui_mail:4441/4621/";
    Fellow otto(tour.server, "Otto");
    GroupPlayer::makeGroup(tour.server, "Owls", {"Otto"});
    const auto openInvitations = [&] { return groupOf(otto)["invitelist"].size(); };
    propose(otto, self().getPlayerID(), groups::Invitation);
    // The first invitation is removed on the server but its mail stays. After the second there are
    // two mails about the group and only one open invitation.
    tour.server.with([](server::Game& game) { game.world.invites.clear(); });
    propose(otto, self().getPlayerID(), groups::Invitation);
    tap({"ui_chat:5368"});
    tour.run(1);
    EXPECT_TRUE(UI_Remind::getInstance()->isRemindShow(badge::MailTab)) << "it lies behind the second tab";
    tap({"ui_mail:4596/2212"});
    EXPECT_FALSE(UI_Remind::getInstance()->isRemindShow(badge::MailTab));
    // Two mails are deleted in turn. The first takes no invitation with it, and the other moves up
    // into row 60000; deleting that one ends the invitation too.
    for (const unsigned left : {1u, 0u}) {
        tap({mails + "#group/102/100/60000"});
        // With the server silent, the row can vanish only if the client removes it by itself. The
        // invitation is counted after the server speaks again.
        tour.server.silent = true;
        tap({mails + "132/123"});
        EXPECT_EQ(tour.shows(mails + "#group/102/100/60000"), left > 0) << "a deleted one is gone at once";
        tour.server.silent = false;
        tour.run(1);
        EXPECT_EQ(openInvitations(), left);
    }
}

TEST_F(Dealings, GiftsAreTakenFromTheirMailThoughAnotherIsOpenByThen) {
    const std::string mails = "ui_mail:4441/4621/", rows = mails + "#system/30/", letter = mails + "132/";
    tour.server.with("Ada", [](server::Game& game, server::Player& player) {
        // Other mails would shift the rows; now the two with gifts are 30000 and 30001.
        player.mails.clear();
        for (int item : {300401, 300402})
            game.mail(player, {.mtitle = "Gifts", .mtype = server::Mail::System, .items = {item}});
    });
    tap({"ui_chat:5368", rows + "30000"});
    tour.run(1);
    tour.server.silent = true;
    // The gifts of the first mail are asked for, and the second is opened before the answer can
    // come.
    tap({letter + "130", rows + "30001"});
    tour.server.silent = false;
    tour.run(4);
    // The late answer belongs to the first mail. The second must still offer its gifts, and must
    // not offer to be deleted, while the first has nothing left to take.
    EXPECT_TRUE(tour.shows(letter + "130"));
    EXPECT_FALSE(tour.shows(letter + "123")) << "it would be deleted with its gifts";
    tap({letter + "125", rows + "30000"});
    tour.run(1);
    EXPECT_FALSE(tour.shows(letter + "130"));
}

TEST_F(Dealings, AMailThatIsReadLeavesTheListWhereItIs) {
    const std::string rows = "ui_mail:4441/4621/#system/30";
    tour.server.with("Ada", [](server::Game& game, server::Player& player) {
        for (int i = 0; i < 12; ++i) game.mail(player, {.mtype = server::Mail::System});
    });
    tap({"ui_chat:5368"});
    tour.until([&] { return tour.shows(rows + "/30011"); }, "the mails come");
    // The last mail has to be reached by scrolling, so that a list which jumped back to its start
    // would be noticed.
    const auto* list = scrolledDown(rows);
    const eng::Point place = list->innerPos();
    tap({rows + "/30011"});
    // Waits until the mark shows on the row, since the list changes only then and could move.
    tour.until([&] { return tour.shows(rows + "/30011/28"); }, "it counts as read");
    EXPECT_EQ(list->innerPos(), place);
    tap({"ui_mail:4441/4621/132/125", "ui_mail:4596/2212"});
    EXPECT_TRUE(tour.shows("ui_mail:4441/4621/#group/102/#empty")) << "that page says that it has none";
}

TEST_F(Dealings, WhoIsProtectedDeclaresNoWarFromACard) {
    Fellow otto(tour.server, "Otto");
    UI_Playerinfo::getInstance()->showmenu(otto.player, 0);
    tap({"ui_plinfo:4943/121"});
    tour.hears(msg::NotWhileProtected);
    // The refusal must come before the screen for declaring war opens, not after it has been
    // filled in.
    EXPECT_FALSE(tour.shows("ui_xuanzhan"));
}

TEST_F(Dealings, ACardStaysThoughTheAnswerAboutTheOneBeforeComesLate) {
    Fellow otto(tour.server, "Otto"), penrow(tour.server, "Penrow");
    UI_Playerinfo* card = UI_Playerinfo::getInstance();
    // Holds back the answers about Otto until the card shows Penrow.
    tour.server.silent = true;
    card->showmenu(otto.player, 0);
    tour.run(0.5);
    tour.rig->tap(tour.at("ui_plinfo:4943/165"));
    tour.run(0.5);
    card->showmenu(penrow.player, 0);
    tour.server.silent = false;
    tour.run(1);
    // The late answer must not close or replace the card for something that was asked on the
    // earlier one.
    EXPECT_TRUE(tour.shows("ui_plinfo"));
}

TEST_F(Dealings, ALeaderRefusesAnApplicantAndInvitesHimAfterAll) {
    const std::string hall = "ui_zhengfudalou:", approval = hall + "307/143/43/";
    Fellow penrow(tour.server, "Penrow"), marlow(tour.server, "Marlow");
    propose(penrow, GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada", "Marlow"}), groups::Application);
    ada->openGroup();
    // The button for refusing has to be dead at first, each time the page is entered. On the
    // second call this also proves that the tick of the first was forgotten when the frame closed.
    const auto tick = [&] {
        tap({"ui_guild_new:1/30", hall + "289", hall + "5606/44"});
        EXPECT_FALSE(View(tour.at(approval + "42")).as<eng::Button>()->usable()) << "nobody is ticked";
        tap({approval + "120/500/117"});
    };
    tick();
    tour.closeFrame();
    tick();
    // Being away for a while does not count as leaving the page, so the refusal below works
    // without another tick.
    tour.leave(5); // his tick stays
    tap({approval + "42"});
    EXPECT_FALSE(tour.shows(approval + "120/500"));
    EXPECT_TRUE(groupOf(marlow)["invitelist"].empty());

    // The refusal has only removed the application, so Penrow can still be invited from his card.
    UI_Playerinfo::getInstance()->showmenu(penrow.player, 0);
    tap({"ui_plinfo:4943/4927"});
    EXPECT_TRUE(tour.shows("ui_plinfo:4943/4929"));
    EXPECT_EQ(groupOf(marlow)["invitelist"][0]["itname"], "Penrow");
}

TEST_F(Dealings, TheHallForgetsWhoHasLeft) {
    const std::string hall = "ui_zhengfudalou:", roll = hall + "307/143/123/",
                      leave = hall + "307/288/274/229";
    Fellow marlow(tour.server, "Marlow"), penrow(tour.server, "Penrow");
    GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada", "Marlow", "Penrow"});
    ada->openGroup();
    // Ada is in row 400, so the row ticked here is Marlow's. He leaves on the server right
    // afterwards, and the page does not know it yet.
    tap({"ui_guild_new:1/30", hall + "289", roll + "120/401/117"});
    marlow.get(cmd::ClubOP, object({{"cop", membership::Leave}}));
    tap({roll + "83"});
    tour.expect("\"invalidcid\":117");
    tour.hears(msg::Failed);
    // The failed command must bring a new roll, in which Penrow has moved up into Marlow's row.
    ada->reads(roll + "120/401/111", "Penrow");
    tap({hall + "144"});
    // The client has to refuse by itself, without asking the server. The plain tour.tap is used
    // because a pause could let other requests raise the count.
    const int64_t requests = Connection::sent;
    tour.tap(leave);
    EXPECT_EQ(Connection::sent, requests);
    tour.hears(msg::LeaderCannotLeave);
    penrow.get(cmd::ClubOP, object({{"cop", membership::Leave}}));
    tour.closeFrame();
    // Opened anew after Penrow has left, so Ada is now the last member. The same button must ask
    // her instead of refusing.
    tap({"ui_guild_new:1/30"});
    tap({leave});
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::AskLeaveAsLastMember));
}

TEST_F(Dealings, ALonerTakesAnApplicationBackAndAcceptsTheSecondInvitation) {
    Fellow otto(tour.server, "Otto");
    GroupPlayer::makeGroup(tour.server, "Owls", {"Otto"});
    openRankings();
    // Ada has no group here, so Owls are the only one in the ranking and stand in row 500.
    tap({Ranked + "500", Card + "136/132/131"});
    tour.hears(msg::ApplicationsSent);
    EXPECT_EQ(groupOf(otto)["invitelist"].size(), 1u);
    tap({Ranked + "500", Card + "136/133/135"});
    EXPECT_TRUE(groupOf(otto)["invitelist"].empty());

    propose(otto, self().getPlayerID(), groups::Invitation);
    // The first invitation is declined, and this must not stand in the way of the second one from
    // the same group.
    tap({Ranked + "500", Card + "136/90005"});
    EXPECT_TRUE(groupOf(otto)["invitelist"].empty());
    propose(otto, self().getPlayerID(), groups::Invitation);
    tap({Ranked + "500", Card + "136/90000"});
    ada->reads("ui_guild_new:1/70/100", "Owls");
}

TEST_F(Dealings, TheOlderScreensApplyWithdrawAndFound) {
    Fellow otto(tour.server, "Otto");
    const int64_t owls = GroupPlayer::makeGroup(tour.server, "Owls", {"Otto"});
    UI_Group_Join::getInstance()->showmenu();
    tour.opens(Ranked + "1000");
    // The results of founding are passed in directly, failure here and success below. Only the
    // messages are tested, and Ada still has no group afterwards.
    UI_Group_Join::getInstance()->onCreateGroup(false);
    tour.hears(msg::GroupNotFounded);
    tour.closeFrame();
    UI_Rank_Group::getInstance()->onCreateClub(true);
    tour.hears(msg::GroupFounded);

    // The same group is opened twice, first as a stranger's to apply and then as one applied to,
    // where the card offers to withdraw.
    GroupList::getInstance()->showgroupinfomenu(GroupList::Stranger, owls, 1);
    tap({"ui_guildlist:#card/166/136/132/131"});
    EXPECT_EQ(groupOf(otto)["invitelist"].size(), 1u);
    GroupContactCenter::getInstance()->showgroupcontactcenter();
    tour.run(0.6);
    GroupList::getInstance()->showgroupinfomenu(GroupList::Applied, owls, 1);
    tap({"ui_guildlist:#card/166/136/133/135"});
    EXPECT_TRUE(groupOf(otto)["invitelist"].empty());

    const std::string form = "ui_guildm:57/46/";
    tap({"ui_guildm:57/47"});
    tour.type(form + "40", "Crows");
    // Touching the name again and typing replaces it: the group is called Larks and not
    // CrowsLarks. The notice board, by contrast, goes on from the words it holds.
    tap({form + "40"});
    tour.rig->type("Larks");
    tap({form + "35"});
    ada->reads("ui_guild_new:1/70/100", "Larks");
    EXPECT_FALSE(tour.shows("ui_guildm"));
}
