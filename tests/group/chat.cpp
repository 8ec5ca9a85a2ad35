/*
 * Tests the chat from the connection up to the rows on the screen. ChatServer gives the client a
 * real game server and a separate peer for the chat, so that a test can answer, refuse, jam or end
 * the chat while the game goes on. ChatScreens has no server and hands lines straight to the
 * receiving screens. The tests that use a Tour alone let the local server carry the chat as well,
 * and the last two check the text helpers without any screen.
 */
#include "game/data/OfficerRecords.h"
#include "game/net/CMainLoop.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/chat/ChatPresenter.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/group/groupWords.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/start/UI_Login.h"
#include "support/GroupPlayer.h"
#include "support/Shell.h"
#include "support/TestPeer.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

// The game on its local server, and a chat server apart that the test plays.
struct ChatServer : Test {
    // The order matters: the server entry can be changed only after the game is entered, and the
    // new port is used by the reconnect that follows. The short run lets the client connect before
    // the peer accepts. The log-in request is read but left unanswered, so each test decides what
    // becomes of it.
    ChatServer() {
        tour.enterGame();
        chatAt(peer->port());
        hub().DoReconnectChat();
        tour.run(0.3);
        peer->accept();
        logIn = peer->request()["CMD_BODY"];
    }
    // This body runs before the members are destroyed, so the end of the peer is not yet counted
    // here. A test that ends the peer earlier announces the lost connection with tour.expect
    // first.
    ~ChatServer() override { EXPECT_EQ(tour.faults(), 0); }

    // Copies the current entry before the list is cleared, changes the chat port alone and leaves
    // that one server in the list. It does not connect: a reconnect has to follow, by a call or by
    // the client's own retry.
    static void chatAt(int port) {
        UI_Login* login = UI_Login::getInstance();
        UI_Login::Server entry = *login->getServerByID(UI_Setting::getInstance()->loadserverid());
        entry.cport = port;
        login->clearServerList();
        login->addServerList(entry);
    }
    // The run after the answer gives the client time to receive it and act on it, so callers can
    // check the result at once. Status 1 is the accepted case; the refusal test passes 2.
    void answer(int command, const std::string& body, int status = 1) {
        peer->answer(command, body.c_str(), status);
        tour.run(0.6);
    }

    // Declared before the peer and therefore destroyed after it.
    Tour tour{{.home = "", .pictures = "", .peopled = false}};
    // Optional so that a test can end the chat server with reset() while the game's server stays.
    std::optional<TestPeer> peer{std::in_place};
    Json::Value logIn;
};

// The screens alone.
struct ChatScreens : Test, Shell {
    ChatScreens() {
        self().setPlayerID(1);
        UI_Chat::getInstance()->Show();
    }
    // Stands in for the network: the same line goes to both receivers, as neither passes it on to
    // the other here.
    static void hear(int channel, const std::string& nick, const std::string& words) {
        SocialChatMsgInfo line;
        line.sender = {nick, 2, "", 0, 0};
        line.channel = channel;
        line.text = words;
        UI_SocialInfo::getInstance()->ReceiveMsg(line);
        UI_Chat::getInstance()->ReceiveMsg(line);
    }
};

} // namespace

TEST_F(ChatServer, GoesAndComesBackWhileTheGameGoesOn) {
    Fellow penrow(tour.server, "Penrow");
    answer(cmd::LoginChat, "{}");
    // Kept to compare at the end: losing the chat must not replace the connection to the game.
    const auto* game = hub().game.get();
    // Has to stand before the reset, or the failures that follow would count as faults.
    tour.expect("failed to connect");
    peer.reset();
    tour.run(35);
    GroupPlayer ada(tour);
    const std::string bar = "ui_mail:4441/4620/4511/";
    tour.tap("ui_chat:4566");
    tour.type(bar + "4513/4514", "Anybody?");
    tour.tap(bar + "3");
    tour.hears(msg::NoAnswer);
    // What could not be sent stays in the field, so the player need not type it again.
    EXPECT_EQ(View(tour.at(bar + "4513/4514")).as<eng::EditBox>()->text(), "Anybody?");
    // Spoken on the game's own server while Ada's chat is still gone, so it has to be kept for
    // her.
    penrow.say(SocialChatMsgInfo::Private, "Are you there?", "Ada");
    GroupPlayer::makeGroup(tour.server, "Eagles", {"Ada"});
    hub().DoRefreshClubInfo(0, 0);
    tour.run(0.5);
    EXPECT_EQ(self().getClubName(), "Eagles") << "the game's own server still answers";
    EXPECT_EQ(hub().game.get(), game);

    // Only the port changes here. No reconnect is called, so the line can arrive only if the
    // client tries again by itself.
    chatAt(tour.server.port());
    const auto& talks = UI_Chat::getInstance()->getInfoListPrivate();
    ASSERT_TRUE(tour.until([&] { return !talks.empty(); }, "the kept line comes by itself"));
    EXPECT_EQ(talks[0].text, "Are you there?");
    // Marks a line that was kept and told later, in contrast to one heard live.
    EXPECT_TRUE(talks[0].old);
}

TEST_F(ChatServer, ThatLetsNobodyInDoesNotHoldTheGameUp) {
    peer->jam();
    // The second round calls for a reconnect while the first connection is still opening. Run()
    // has to return each time with the connection still opening, and DoChat still gives 1.
    for (int attempt = 0; attempt < 2; ++attempt) {
        hub().DoReconnectChat();
        EXPECT_EQ(hub().DoChat(0, "Anybody?", SocialChatMsgInfo::World, ""), 1);
        hub().chat->Run(0.25f);
        EXPECT_TRUE(hub().chat->connection->IsOpening());
    }
    Fellow penrow(tour.server, "Penrow");
    chatAt(tour.server.port());
    hub().DoReconnectChat();
    // Spoken before the new connection has had any time to open, so it must wait and then go out.
    // The two lines given to the jammed connection must not follow it.
    hub().DoChat(0, "Here I am", SocialChatMsgInfo::World, "");
    tour.run(0.6);
    EXPECT_TRUE(penrow.heard("Here I am"));
    EXPECT_FALSE(penrow.heard("Anybody?"));
    tour.expect("failed to connect");
    peer.reset();
}

TEST_F(ChatServer, IsSpokenToInItsOwnWords) {
    const std::string me = std::to_string(self().getPlayerID());
    // The writer sorts the keys, capitals before small letters, which is why PLAYER_ID comes first
    // in the expected text.
    EXPECT_EQ(writeJson(logIn), R"({"PLAYER_ID":)" + me +
                                    R"(,"clubid":0,"cname":"","cpos":1,"ctoken":"","sid":1,"unick":"Ada"})");
    // An entry in mlist makes the client ask for the lines of that sender, so the next request
    // names 7.
    answer(cmd::LoginChat, R"({"mlist":[{"sid":7}]})");
    EXPECT_EQ(peer->request()["CMD_BODY"]["sid"], 7);
    // The first line is Bert's and empty, and is shown as a single blank. The second is Ada's own,
    // yet its partner must still be Bert, or her answer would land in another talk.
    answer(cmd::GetOfflineChatContent, R"({"sid":7,"sname":"Bert","rname":"Ada","rid":)" + me +
                                           R"(,"clist":[{"sid":7,"mc":""},{"sid":)" + me +
                                           R"(,"mc":"Yes"}]})");
    const auto& talks = UI_Chat::getInstance()->getInfoListPrivate();
    ASSERT_EQ(talks.size(), 2u);
    EXPECT_EQ(std::tuple(talks[0].sender.nick, talks[0].partner, talks[0].text),
              std::tuple("Bert", "Bert", " "));
    EXPECT_EQ(std::tuple(talks[1].sender.nick, talks[1].partner), std::tuple("Ada", "Bert"));

    const struct {
        int64_t id;
        const char *nick, *keys;
    } targets[] = {{0, "", ""}, {0, "Bert", "ctnick"}, {7, "Bert", "cmtar"}};
    // Without a target the body has three members. A name alone adds ctnick, and an id adds cmtar
    // even when a name is given too; the size of four proves that the two are never sent together.
    for (const auto& [id, nick, key] : targets) {
        hub().DoChat(id, "Hello", 4, nick);
        const Json::Value body = peer->request()["CMD_BODY"];
        EXPECT_EQ(body.size(), *key ? 4u : 3u);
        EXPECT_EQ(body.isMember(key), *key != 0);
    }
}

TEST_F(ChatServer, ThatRefusesTheLogInChangesNothingAndIsAskedAgain) {
    tour.expect(R"("CMD_ID":402)");
    // The refusal carries a world line on purpose: with status 2 the body must be ignored, so the
    // list stays empty.
    answer(cmd::LoginChat, R"({"gmlist":[{"sname":"Bert","mc":"Hello"}]})", 2);
    EXPECT_THAT(UI_Chat::getInstance()->getInfoListWorld(), IsEmpty());
    EXPECT_EQ(hub().chat->ChatOffline(), 0);
    tour.until([&] { return !peer->isQuiet(); }, "a ping");
    answer(cmd::ChatPing, "{}");
    tour.run(6);
    // Accepting takes a new connection, so the request read next is the first one on it and must
    // be a log-in.
    peer->accept();
    EXPECT_EQ(peer->request()["CMD_ID"], cmd::LoginChat);
}

TEST(Chat, BelongsToWhoeverPlaysAfterARestart) {
    Tour tour({.home = "", .pictures = "", .peopled = false});
    tour.enterGame();
    Fellow penrow(tour.server, "Penrow");
    Client(tour.server).enter("Bert");
    tour.server.with("Bert", [](auto& game, auto& bert) { bert.hinfo = game.playerNamed("Ada")->hinfo; });
    // Spoken while Ada plays, so it must wait on the server until Bert enters.
    penrow.say(SocialChatMsgInfo::Private, "For Bert alone", "Bert");
    hub().restartGame(false);
    // The account is changed after the restart and before the clock runs on, so that the next
    // log-in is Bert's.
    eng::store::setText("useraccount", "Bert");
    tour.run(0.3);
    tour.takeUp();
    ASSERT_EQ(self().getPlayerNick(), "Bert");
    // None would mean that the chat still belongs to Ada, and two that the line was told twice.
    EXPECT_EQ(UI_Chat::getInstance()->getInfoListPrivate().size(), 1u);
}

TEST(APrivateLine, IsMarkedOnTheWayToItsTalkWhileTheMailsShow) {
    const std::string page = "ui_mail:4441/4620/4669/4874/", closeTalk = page + "8", mails = "ui_mail:40",
                      chat = "ui_mail:42", talks = "ui_mail:4596/34", badge = "/1000";
    Tour tour({.home = "", .pictures = "", .peopled = false});
    tour.enterGame();
    GroupPlayer ada(tour);
    Fellow penrow(tour.server, "Penrow");
    const auto usable = [&] { return dynamic_cast<eng::Button*>(tour.at(closeTalk))->usable(); };
    const auto say = [&](const std::string& words) {
        penrow.say(SocialChatMsgInfo::Private, words, "Ada");
        tour.run(0.5);
    };
    tour.tap("ui_chat:4566");
    tour.tap(talks);
    EXPECT_FALSE(usable()) << "no talk is chosen";

    tour.tap(mails);
    tour.run(1);
    say("Are you there?");
    EXPECT_TRUE(tour.shows(chat + badge));
    tour.tap(chat);
    tour.run(1);
    // Opening the chat moves the mark one step inward, from the chat's tab to that of the talks.
    // Only choosing the talk itself clears it.
    EXPECT_TRUE(tour.shows(talks + badge) && !tour.shows(chat + badge));
    tour.tap(page + "4875/100000");
    EXPECT_FALSE(tour.shows(talks + badge));
    EXPECT_TRUE(usable());

    tour.tap(mails); // with the talk open behind them
    say("Hello?");
    EXPECT_TRUE(tour.shows(chat + badge));
    tour.tap(chat);
    // The talk was left open, so coming back to the chat shows the second line at once, in row
    // 100001, and it counts as read without another touch.
    ada.reads(page + "4518/100001/4514", "Hello?");
    EXPECT_FALSE(tour.shows(talks + badge) || tour.shows(chat + badge));
    tour.tap(closeTalk);
    EXPECT_FALSE(usable());
    EXPECT_EQ(tour.faults(), 0);
}

// As it is when the player founds a group.
TEST(APrivateTalk, OutlivesALogInToTheChatUntilItIsClosed) {
    const std::string page = "ui_mail:4441/4620/4669/4874/", bar = "ui_mail:4441/4620/4511/";
    Tour tour({.home = "", .pictures = "", .peopled = false});
    tour.enterGame();
    GroupPlayer ada(tour);
    Fellow penrow(tour.server, "Penrow");
    const auto say = [&](const std::string& words) {
        penrow.say(SocialChatMsgInfo::Private, words, "Ada");
        tour.run(0.5);
    };
    const auto logInAgain = [&] {
        hub().DoReconnectChat();
        tour.run(1);
    };
    // Counts rows up by their last character, from 100000 to 100001 and so on, until one is not
    // shown. This holds for talks of up to ten lines.
    const auto lines = [&] {
        std::vector<std::string> all;
        std::string row = page + "4518/100000";
        for (; tour.shows(row); ++row.back()) all.push_back(tour.text(row + "/4514"));
        return all;
    };
    say("Are you there?");
    tour.tap("ui_chat:4566");
    tour.tap("ui_mail:4596/34");
    tour.tap(page + "4875/100000");
    tour.type(bar + "4513/4514", "Yes");
    tour.tap(bar + "3");
    tour.run(0.5);
    hub().DoReconnectChat();
    hub().DoChat(0, "Speak", SocialChatMsgInfo::Private, "Penrow"); // is here before the kept lines
    tour.run(1);
    // The log-in tells the first two lines again. They must neither appear twice nor stand behind
    // the one spoken since.
    EXPECT_THAT(lines(), ElementsAre("Are you there?", "Yes", "Speak"));
    EXPECT_FALSE(tour.shows("ui_mail:4596/34/1000")) << "she has read it all";

    tour.tap(page + "8");
    logInAgain();
    // Kept lines that were already closed away must not bring the talk back.
    EXPECT_FALSE(tour.shows(page + "4875/100000"));
    say("We march");
    tour.run(1); // the game tells old lines by the second
    logInAgain();
    EXPECT_TRUE(tour.shows(page + "4875/100000/4877")) << "she has yet to read it";
    tour.tap(page + "4875/100000");
    // The new line opens the talk afresh, without the three that were closed.
    EXPECT_THAT(lines(), ElementsAre("We march"));
    EXPECT_EQ(tour.faults(), 0);
}

TEST_F(ChatScreens, KeepAHundredLinesAndDropRowsByTwenty) {
    const std::string rows = "ui_mail:4441/4620/4669/4672/1219/";
    UI_SocialInfo::getInstance()->showSocialInfo(UI_SocialInfo::ChatTab, UI_SocialInfo::WorldPage);
    // 101 lines, from 0 to 100, arrive with the page open. The last one is a row too many, so the
    // rows of 0 to 19 go at once and 81 remain, 100000 to 100080.
    for (int i = 0; i <= 100; ++i) hear(SocialChatMsgInfo::World, "Bert", std::to_string(i));
    EXPECT_EQ(text(rows + "100000/4514"), "20");
    EXPECT_EQ(text(rows + "100080/4514"), "100");
    EXPECT_FALSE(at(rows + "100081"));

    // Opening the page anew builds the rows from the kept lines. Of these only the oldest was
    // dropped, so 1 to 100 fill rows 100000 to 100099.
    UI_Commonbg::getInstance()->closemenu(false);
    UI_SocialInfo::getInstance()->showSocialInfo(UI_SocialInfo::ChatTab, UI_SocialInfo::WorldPage);
    EXPECT_EQ(text(rows + "100000/4514"), "1");
    EXPECT_EQ(text(rows + "100099/4514"), "100");
}

TEST_F(ChatScreens, ShowTheLastTwoCheersThreeTimesEach) {
    for (const char* words : {"A", "BB", "CCC"}) hear(SocialChatMsgInfo::Cheer, "Bert", words);
    std::vector<float> widths;
    UI_Chat::getInstance()->Update();
    // One turn of the loop stands for one pass of the marquee. The words differ in length, so the
    // inner width tells which cheer is running, and 0 stands for a hidden marquee.
    for (int turn = 0; turn < 8; ++turn) {
        rig->setTime(rig->time() + 22);
        rig->step();
        UI_Chat::getInstance()->Update();
        auto* marquee = dynamic_cast<eng::ScrollView*>(at("ui_chat:6809/6818"));
        widths.push_back(shows("ui_chat:6809") ? marquee->innerSize().w : 0);
    }
    const float a = widths[0], b = widths[1], c = widths[4];
    EXPECT_TRUE(0 < a && a < b && b < c);
    // "A" is seen once, then the two newer cheers three times each, and the eighth turn finds
    // nothing left to show.
    EXPECT_EQ(widths, (std::vector{a, b, b, b, c, c, c, 0.f}));
}

TEST_F(ChatScreens, MakeACheerOfASayingOnlyWhenThereIsOne) {
    // The sayings come from the game's tables, which this fixture does not load by itself.
    QV7GameDataSys::GetInstance()->InitGameData();
    const auto cheersFor = [&](int saying) {
        UI_Chat::getInstance()->Update();
        UI_Chat::getInstance()->ReceiveCheerMsg(saying, "Bert");
        run(3);
        UI_Chat::getInstance()->Update();
        return shows("ui_chat:6809");
    };
    // The saying that does not exist goes first, since a cheer already running would make it look
    // shown.
    EXPECT_FALSE(cheersFor(-1));
    EXPECT_TRUE(cheersFor(tables().All<GameClubOfficerSaying>().begin()->first));
}

TEST_F(ChatScreens, ListOneTalkForEachPartner) {
    const std::string talks = "ui_mail:4441/4620/4669/4874/4875/";
    for (const char* nick : {"Bert", "Cleo", "Bert"}) hear(SocialChatMsgInfo::Private, nick, "Hello");
    UI_SocialInfo::getInstance()->showSocialInfo(UI_SocialInfo::ChatTab, UI_SocialInfo::WorldPage);
    UI_SocialInfo::getInstance()->ShowPrivateChatList();
    // Bert's second line adds no row and leaves Cleo in the second one.
    EXPECT_EQ(text(talks + "100001/4878"), "Cleo");
    EXPECT_FALSE(at(talks + "100002"));
}

TEST_F(ChatScreens, FoldTheirTabsRightHoweverFastTheyChange) {
    const auto heights = [&] {
        std::vector<long> all;
        for (const char* tab : {"42", "4596/135", "4596/34", "40", "4596/2211", "4596/2212"})
            all.push_back(std::lround(at(std::string("ui_mail:") + tab)->pos().y));
        return all;
    };
    // Each change comes after 0.1 seconds, while the tabs may still be moving from the one before.
    // The end position must depend on the last tab alone.
    for (int tab : {UI_SocialInfo::MailTab, UI_SocialInfo::ChatTab, UI_SocialInfo::MailTab}) {
        UI_SocialInfo::getInstance()->showSocialInfo(tab, UI_SocialInfo::WorldPage);
        run(0.1);
    }
    run(1);
    // One place is 115 high. With the mails open, the chat's pages lie folded at 904 and the mail
    // tabs follow at 789, 674 and 559.
    EXPECT_THAT(heights(), ElementsAre(904, 904, 904, 789, 674, 559));
    tap("ui_mail:42");
    run(1);
    EXPECT_THAT(heights(), ElementsAre(904, 789, 559, 444, 444, 444));
}

TEST(Cheers, AreCutWhereTheMarksStand) {
    const std::pair<std::string, std::string> cheers[] = {{"#Bert# hires #Sam#", "[Bert] hires [Sam]"},
                                                          {"plain", "plain"},
                                                          {"#open", "#open"},
                                                          {"##a#b", "[]a#b"},
                                                          {"", ""}};
    // Bound by value, because GetNextString works on the source it is given and the table is
    // const.
    for (auto [source, expected] : cheers) {
        std::string shown, segment;
        // Each call yields one segment and says whether it was marked, until nothing more is left.
        // "##a#b" gives an empty marked segment and then "a#b" whole, as a mark without a partner
        // is plain text.
        for (bool more = true, marked = false; more;) {
            more = UI_Chat::GetNextString(source, segment, marked);
            shown += marked ? "[" + segment + "]" : segment;
        }
        EXPECT_EQ(shown, expected);
    }
}

TEST(AStrangersWords, BecomeOneHarmlessLine) {
    // A line break in a message could pass its rest off as a line spoken by Ada.
    EXPECT_EQ(oneLine("ok\nAda: I surrender"), "ok Ada: I surrender");
    // Marks that turn the direction of writing and the Unicode line separator each become one
    // blank.
    EXPECT_EQ(oneLine("a\u202Eb\u202C\u2028c"), "a b  c");
    // The length is given because the zero byte would end the literal. The lone 0xFF and both
    // bytes of the unfinished character turn into one blank each, which makes three at the end.
    EXPECT_EQ(oneLine(std::string("a\0b\xFF\xE6\x88", 6)), "a b   ");
    // The limit counts characters and not bytes: these four take twelve bytes in UTF-8 and still
    // fit.
    EXPECT_EQ(oneLine("我们九点", 4), "我们九点");
    // The dots are added to the three characters that are kept, so the result is longer than the
    // limit.
    EXPECT_EQ(oneLine("我们九点", 3), "我们九...");
}
