/*
 * Talks to a running server through clients, as games would, and checks that it answers, keeps its
 * players apart and survives bad lines, lost connections, clock changes and restarts. Each test
 * has a server of its own and moves its clock by hand with pass. Where the world must outlast the
 * server, it is kept in a scratch folder and read again after a stop and start, or by a second
 * server. What the server does in its own time is awaited with soon.
 */
#include "support/LocalServer.h"
#include "support/Scratch.h"
#include "support/TestPeer.h"

#include <cstdlib>
#include <deque>
#include <filesystem>
#include <gmock/gmock.h>

using namespace testing;

// Sends every known command and a few unknown numbers, each with three bodies. A refusal may be
// right, silence never is.
TEST(Connections, EveryRequestGetsAnAnswer) {
    LocalServer server;
    Client client(server);
    client.enter("Tester");
    const Json::Value city = client.get(cmd::RefreshPlayerInfo)["citylit"][0]["cityid"];
    // Without a body, with the keys that many share, and with those of a wrong kind.
    Json::Value wrong = object({{"cityid", "x"},
                                {"aid", Json::objectValue},
                                {"tglist", -1},
                                {"alist", "x"},
                                {"mgridpos", -5},
                                {"uname", 3}});
    const Json::Value bodies[] = {Json::Value(), object({{"cityid", city}, {"uiindex", 7}}), wrong};
    std::vector<int32_t> commands{0, -1, 1, 99999};
    for (const auto& [command, handler] : server::allCommands()) commands.push_back(command);
    // Makes sure that the list of commands isn't empty, or the loop would prove little.
    EXPECT_GT(commands.size(), 120u);
    for (int32_t command : commands)
        for (const Json::Value& body : bodies) {
            if (command == cmd::EndFight) continue; // its answer went out when the fight ended
            const auto answer = client.ask(command, body);
            ASSERT_TRUE(answer) << command;
            // A failed command names itself in invalidcid, but for the two that give reasons of
            // their own. In other answers the member is 0, or missing, which reads as 0.
            const bool failed = answer->GetCommandStatus() == 2,
                       ownReasons = command == cmd::Login || command == cmd::DownloadReport;
            EXPECT_EQ(answer->GetCommandBody()["invalidcid"].asInt(), failed && !ownReasons ? command : 0);
        }
    EXPECT_EQ(client.ask(99999)->GetCommandStatus(), 2);
    EXPECT_TRUE(client.get(cmd::Ping)["stime"].isInt64());
}

TEST(Connections, HostileLinesEndTheirConnectionAndNothingElse) {
    LocalServer server;
    Client player(server);
    player.enter("Tester");
    // No JSON at all, JSON that isn't an object, very deep nesting, a megabyte without an end of
    // line, and zero bytes.
    const std::string lines[] = {"no json\n", "[1]\n", std::string(100'000, '[') + "\n",
                                 std::string(1 << 20, 'x'), std::string(1000, '\0') + "\n"};
    for (const std::string& line : lines) {
        Client stranger(server);
        // The server may hang up before all is sent, and then sending throws. Otherwise the line
        // must end without an answer. Both are right.
        try {
            stranger.sendRaw(line);
        } catch (const std::runtime_error&) {
            continue; // closed while it was still talking
        }
        EXPECT_FALSE(stranger.next());
    }
    // Empty lines are passed over, and a request may come in two pieces. The other player's ping
    // between them shows that the server doesn't wait for the second half.
    Client halves(server);
    halves.sendRaw("\r\n\n{\"CMD_ID\":178,");
    EXPECT_EQ(player.get(cmd::Ping)["ml"].isArray(), true);
    halves.sendRaw("\"CMD_BODY\":null}\n\r\n");
    EXPECT_EQ(halves.await(cmd::RefreshServerList)->GetCommandBody()["sl"][0]["port"], server.port());
}

// Knowing a player's id isn't enough for game commands, and guesses at the token or the password
// fail. The last request shows that the failed guesses have opened nothing either.
TEST(Connections, NobodyActsForAPlayerWithoutHisToken) {
    LocalServer server;
    Client player(server), thief(server);
    player.enter("Tester");
    thief.player = player.player;
    EXPECT_EQ(thief.ask(cmd::RefreshPlayerInfo)->GetCommandStatus(), 2);
    EXPECT_EQ(
        thief.ask(cmd::Login, object({{"uname", "Tester"}, {"lt", "guess"}}))->GetCommandBody()["ecode"], 1);
    EXPECT_EQ(thief.ask(cmd::RequestLoginToken, object({{"uname", "Tester"}, {"upwd", "guess"}}))
                  ->GetCommandStatus(),
              2);
    EXPECT_EQ(thief.ask(cmd::RefreshData)->GetCommandStatus(), 2);
}

// A second request for a token doesn't void the first, so a game that asked twice may use the
// answer that came first. Once another line has asked for a third, the first is refused.
TEST(Connections, AnImpatientPlayerGetsInWithTheFirstToken) {
    LocalServer server;
    Client player(server), elsewhere(server);
    player.enter("Tester");
    const Json::Value account = object({{"uname", "Tester"}, {"upwd", "secret"}});
    const Json::Value first = player.get(cmd::RequestLoginToken, account)["lt"];
    player.get(cmd::RequestLoginToken, account);
    const Json::Value login = object({{"uname", "Tester"}, {"lt", first}});
    EXPECT_EQ(player.ask(cmd::Login, login)->GetCommandStatus(), 1);
    elsewhere.get(cmd::RequestLoginToken, account);
    EXPECT_EQ(player.ask(cmd::Login, login)->GetCommandStatus(), 2);
}

TEST(Connections, ChatReachesOthersAndWaitsForThoseAway) {
    LocalServer server;
    Client anna(server), bert(server), annaChat(server), bertChat(server);
    anna.enter("Anna");
    bert.enter("Bert");
    // A chat line is a connection of its own and is given only the player's id here, not a token.
    annaChat.player = anna.player;
    bertChat.player = bert.player;
    annaChat.get(cmd::LoginChat);
    bertChat.get(cmd::LoginChat);

    // Channel 2 reaches everybody, the speaker too, which is why she can wait for her own line.
    // The letters beyond ASCII must arrive unchanged.
    EXPECT_EQ(annaChat.get(cmd::Chat, object({{"cmsg", "Grüße"}, {"cchan", 2}}))["unick"], "Anna");
    const Json::Value heard = bertChat.await(cmd::Chat)->GetCommandBody();
    EXPECT_EQ(heard["cmsg"], "Grüße");
    EXPECT_EQ(heard["PLAYER_ID"].asInt64(), anna.player);

    // Channel 4 goes to one player by name. As he is off the chat, the line is kept, and his next
    // log-in lists the talk. That entry is itself the body that asks for its content.
    bertChat.get(cmd::ChatOffline);
    annaChat.get(cmd::Chat, object({{"cmsg", "are you there"}, {"cchan", 4}, {"ctnick", "Bert"}}));
    const Json::Value waiting = bertChat.get(cmd::LoginChat)["mlist"];
    ASSERT_EQ(waiting.size(), 1);
    const Json::Value kept = bertChat.get(cmd::GetOfflineChatContent, waiting[0]);
    EXPECT_EQ(kept["sname"], "Anna");
    EXPECT_EQ(kept["clist"][0]["mc"], "are you there");

    anna.get(cmd::SendMail,
             object({{"mrecver", "Bert"}, {"mtitle", "Plan"}, {"mcontent", "North"}, {"mtype", 0}}));
    // The new letter comes last; others may stand before it.
    const Json::Value mails = bert.get(cmd::RefreshMaillist)["maillist"];
    EXPECT_EQ(mails[mails.size() - 1]["mtitle"], "Plan");
}

// Bert's line breaks without a goodbye, and the server starts anew.
TEST(Connections, APrivateTalkIsKeptForBoth) {
    const Scratch folder;
    LocalServer server(folder.path + "/world.json");
    Client anna(server), bert(server);
    // Signs the player in first, then gives his chat line the same id. The pointer lets a name
    // move on to a new line while the old one stays open.
    const auto chatOf = [&](Client& game, const std::string& nick) {
        game.enter(nick);
        auto chat = std::make_unique<Client>(server);
        chat->player = game.player;
        return chat;
    };
    const auto say = [](Client& chat, const std::string& words, const std::string& to) {
        chat.get(cmd::Chat, object({{"cmsg", words}, {"cchan", 4}, {"ctnick", to}}));
    };
    // Joins all that is kept of the talk, the words of both sides, with a space after each.
    const auto told = [](Client& chat, const Client& partner) {
        std::string words;
        const Json::Value asked = object({{"sid", Json::Int64(partner.player)}}),
                          kept = chat.get(cmd::GetOfflineChatContent, asked)["clist"];
        for (const Json::Value& line : kept) words += line["mc"].asString() + " ";
        return words;
    };
    auto annas = chatOf(anna, "Anna"), dead = chatOf(bert, "Bert");
    for (Client* chat : {annas.get(), dead.get()}) chat->get(cmd::LoginChat);
    say(*annas, "one", "Bert");
    say(*dead, "two", "Anna");
    say(*annas, "three", "Bert");

    // The old chat line is still open, so the server took "three" as delivered though nobody read
    // it. The new line must get it all the same.
    Client newBert(server);
    auto berts = chatOf(newBert, "Bert");
    EXPECT_EQ(berts->get(cmd::LoginChat)["mlist"][0]["sid"].asInt64(), anna.player);
    say(*annas, "four", "Bert");
    EXPECT_EQ(berts->await(cmd::Chat)->GetCommandBody()["cmsg"], "four");
    // "four" is missing because it reached him directly. His own "two" is there, since the talk is
    // kept whole. Reading empties it for him alone: Anna still finds all four lines after the
    // restart.
    EXPECT_EQ(told(*berts, anna), "one two three ");
    EXPECT_EQ(told(*berts, anna), "") << "after a second log-in at once the game asks twice";

    server.stop();
    server.start();
    Client newAnna(server);
    annas = chatOf(newAnna, "Anna");
    annas->get(cmd::LoginChat);
    EXPECT_EQ(told(*annas, bert), "one two three four ");
}

TEST(Connections, EachDeviceOfAPlayerSpeaksAndHears) {
    LocalServer server;
    // Addresses within the loopback range let one machine stand for three places.
    Client desktop(server), deskChat(server), laptop(server, "127.0.0.2"), lapChat(server, "127.0.0.2"),
        stranger(server, "127.0.0.3");
    for (Client* device : {&desktop, &laptop}) device->enter("Anna");
    for (Client* chat : {&deskChat, &lapChat, &stranger}) chat->player = desktop.player;
    for (Client* chat : {&deskChat, &lapChat}) chat->get(cmd::LoginChat);
    // The id alone opens a chat only from an address where the player is signed in.
    EXPECT_EQ(stranger.ask(cmd::LoginChat)->GetCommandStatus(), 2);

    // Answers come in order, so whatever was said before the ping arrives ahead of its answer.
    // Counting up to there finds silence without having to wait for it.
    const auto hears = [](Client& chat) { // by now
        int lines = 0;
        chat.send(cmd::ChatPing);
        while (chat.next()->GetCommandId() == cmd::Chat) ++lines;
        return lines;
    };
    const auto say = [](Client& chat) { chat.send(cmd::Chat, object({{"cmsg", "Hello"}, {"cchan", 2}})); };
    say(deskChat);
    EXPECT_EQ(hears(deskChat), 1);
    EXPECT_EQ(hears(lapChat), 1);
    // Clearing first leaves exactly one piece of news, whatever signing in has brought.
    server.with("Anna", [](server::Game& game, server::Player& anna) {
        anna.notices.clear();
        game.tell(anna, server::Notice::NewMail);
    });
    // Only the desktop asks, yet both devices get the news. If it went to the one that asked, the
    // laptop would never hear of it.
    desktop.send(cmd::Ping);
    for (Client* device : {&desktop, &laptop})
        EXPECT_EQ(device->await(cmd::Ping)->GetCommandBody()["ml"].size(), 1);

    // Leaving the chat on one device leaves the other one in it.
    lapChat.get(cmd::ChatOffline);
    say(deskChat);
    EXPECT_EQ(hears(deskChat), 1);
    EXPECT_EQ(hears(lapChat), 0);
}

// In a café, say, where a stranger has its address by now.
TEST(Connections, ADeviceThatVanishedIsNobodyElsesForLong) {
    LocalServer server;
    // Patience is changed while the server is down and holds from the start on.
    server.stop();
    server.patience = 2;
    server.start();
    Client home(server), phone(server, "127.0.0.2"), tablet(server, "127.0.0.3");
    for (Client* device : {&home, &phone, &tablet}) device->enter("Anna");
    home.get(cmd::Ping); // has news for each device
    // An answered request proves that each line was sound before it vanished.
    for (Client* device : {&phone, &tablet}) {
        device->get(cmd::RefreshServerList);
        device->vanish();
    }
    tablet.send(cmd::Ping); // whose answer is under way for good
    // As long as the server believes in the lost device, a stranger at its address passes for the
    // player. The test waits until that ends, once for a line that was idle and once for one with
    // an answer on its way.
    for (const char* address : {"127.0.0.2", "127.0.0.3"}) {
        Client stranger(server, address);
        stranger.player = home.player;
        EXPECT_TRUE(soon([&] { return stranger.ask(cmd::ChatPing)->GetCommandStatus() == 2; })) << address;
    }
    EXPECT_TRUE(home.ask(cmd::Ping)) << "a sound line may be silent";
}

TEST(Connections, OneWhoChattersDrownsNoFriendsLine) {
    LocalServer server;
    Client friendly(server), stranger(server), away(server);
    // The friend speaks first and only once, so a limit shared by all talks would drop his line
    // under the 130 that follow.
    const std::pair<Client*, int> talks[] = {{&friendly, 1}, {&stranger, 130}};
    away.enter("Away");
    for (const auto& [speaker, lines] : talks) {
        speaker->enter(speaker == &friendly ? "Friend" : "Loud");
        Client chat(server);
        chat.player = speaker->player;
        chat.get(cmd::LoginChat);
        for (int i = 0; i < lines; ++i)
            chat.get(cmd::Chat, object({{"cmsg", std::to_string(i)}, {"cchan", 4}, {"ctnick", "Away"}}));
    }
    Client chat(server);
    chat.player = away.player;
    EXPECT_EQ(chat.get(cmd::LoginChat)["mlist"].size(), 2);
    for (const auto& [speaker, lines] : talks) {
        const Json::Value asked = object({{"sid", Json::Int64(speaker->player)}});
        const Json::Value kept = chat.get(cmd::GetOfflineChatContent, asked)["clist"];
        // Each talk keeps 100 lines: one of 1 for the friend, 100 of 130 for the other. The last
        // kept is "129", so it is the old lines that give way.
        ASSERT_EQ(kept.size(), std::min(lines, 100));
        EXPECT_EQ(kept[kept.size() - 1]["mc"], std::to_string(lines - 1));
    }
}

// A phone out of reach says no goodbye.
TEST(Connections, SilentLinesMakeRoomForThoseWhoPlay) {
    const Scratch folder;
    LocalServer server(folder.path + "/world.json");
    Client player(server);
    player.enter("Tester");
    // A deque adds and removes at its ends without moving the other clients.
    std::deque<Client> silent;
    for (int i = 0; i < 1500; ++i) {
        silent.emplace_back(server).send(cmd::RefreshServerList);
        // The test drops its own end beyond 300, so the server has to cope both with lines that
        // closed and with lines that are just silent.
        if (silent.size() > 300) silent.pop_front();
        if (i % 50) continue;
        ASSERT_TRUE(player.get(cmd::Ping)["stime"].isInt64()) << i;
    }
    // The oldest of the 300 was hung up by the server to make room, while the newest is still
    // served. The player, who spoke every 50 connections, was never cut off.
    EXPECT_FALSE(silent.front().await(cmd::Ping)) << "hung up";
    EXPECT_TRUE(silent.back().ask(cmd::RefreshServerList));
    server.stop();
    server.start();
    Client back(server);
    EXPECT_EQ(back.get(cmd::Login, player.known)["PLAYER_ID"].asInt64(), player.player);
}

// They may have played until the moment before.
TEST(Connections, LinesThatBrokeAfterTheLogInShutNobodyOut) {
    LocalServer server;
    Client player(server);
    player.enter("Tester");
    std::deque<Client> broken, strangers;
    // These lines carry a valid log-in of the same player and then fall silent, so having logged
    // in can't be what keeps a line open.
    for (int i = 0; i < 250; ++i) {
        broken.emplace_back(server).get(cmd::Login, player.known);
        if (i % 50) continue;
        ASSERT_TRUE(player.ask(cmd::Ping)) << i;
    }
    Client newcomer(server), second(server); // who connect at the same time
    newcomer.enter("Ada");
    second.enter("Bob");
    // A further 300 who never sign in must not push out the three who have, nor keep the next one
    // from entering.
    for (int i = 0; i < 300; ++i) strangers.emplace_back(server).send(cmd::RefreshServerList);
    for (Client* each : {&player, &newcomer, &second}) EXPECT_TRUE(each->ask(cmd::Ping));
    Client late(server);
    late.enter("Cid");
}

TEST(Connections, AClockThatIsSetBackHaltsNothing) {
    constexpr int Hour = 3600;
    LocalServer server;
    Client client(server);
    client.enter("Tester");
    const auto worldTime = [&] { return client.get(cmd::Ping)["stime"].asInt64(); };
    const int64_t before = worldTime();
    // World time must never run backwards, so it stands still at this moment and goes on from
    // there with the next five seconds.
    server.pass(-2 * Hour);
    EXPECT_EQ(worldTime(), before);
    server.pass(5);
    EXPECT_EQ(worldTime(), before + 5000);
    server.pass(2 * Hour - 5); // set right again: the clock is where it would have been
    EXPECT_EQ(worldTime(), before + 5000);
    // The hour counts from the first moment, not from the five seconds after it: those were lived
    // through while the clock was wrong, and aren't added a second time.
    server.pass(Hour);
    EXPECT_EQ(worldTime(), before + Hour * 1000);
}

// The world is ahead then, and time passes for it as for everybody, also while the server is off.
TEST(Connections, AClockThatWasAheadOnceHaltsNothing) {
    constexpr int Hour = 3600;
    const Scratch folder;
    const std::string world = folder.path + "/world.json";
    LocalServer server(world);
    // The clock moves while the server is off, so each step is first seen at a start.
    const auto start = [&](double hoursLater) {
        server.stop();
        server.pass(hoursLater * Hour);
        server.start();
    };
    const auto hours = [&] {
        int64_t now = 0;
        server.with([&](const server::Game& game) { now = game.now(); });
        return double(now - 1'700'000'000'000) / 1000 / Hour;
    };
    // By the clock the steps lead to hour 24, 1, 9, a year before that, and 9 again. The world
    // stands at 24, 24, 32, 32 and 32: it never goes back, it gains the eight hours though the
    // clock is behind it, and the year that returns isn't counted as time gone by.
    start(24);
    EXPECT_EQ(hours(), 24);
    start(-23); // an hour later, by a clock that is right
    EXPECT_EQ(hours(), 24);
    start(8);
    EXPECT_EQ(hours(), 32);
    start(-365 * 24); // the machine woke up without its clock,
    EXPECT_EQ(hours(), 32);
    start(365 * 24); // and has it back
    EXPECT_EQ(hours(), 32);

    // The file is changed only once the server has stopped, or it might be written over. If the
    // member weren't there, erase would throw and the test would fail.
    server.stop();
    std::string text;
    ASSERT_TRUE(eng::files::read(world, text));
    const size_t clock = text.find("\"clock\"");
    eng::files::write(world, text.erase(clock, text.find('\n', clock) + 1 - clock)); // as older files are
    server.start();
    EXPECT_EQ(hours(), 32);
}

// What is on disk soon after a change is the world that a killed server leaves.
TEST(Connections, AKilledServerComesBackWithItsWorld) {
    const Scratch folder;
    const std::string world = folder.path + "/world.json", left = folder.path + "/left.json";
    LocalServer first(world);
    Client client(first);
    client.enter("Tester");
    const Json::Value city = client.get(cmd::RefreshPlayerInfo)["citylit"][0]["cityid"];
    client.get(cmd::BuildBuilding, object({{"cityid", city}, {"bid", 10201}, {"btpx", 840}, {"btpy", 456}}));
    std::string text;
    // The first server is never stopped here, so the building can only be in the file because it
    // was saved while running.
    EXPECT_TRUE(soon([&] { return eng::files::read(world, text) && text.find("10201") != text.npos; }));
    std::filesystem::copy_file(world, left);

    LocalServer second(left);
    second.pass(10);
    Client back(second);
    const Json::Value self = back.get(cmd::Login, client.known); // the old token still opens
    EXPECT_EQ(self["PLAYER_ID"].asInt64(), client.player);
    EXPECT_EQ(back.data(city, 0x8)["blist"].size(), 3);
    // Neither the password nor the log-in token may stand in the file as plain text.
    ASSERT_TRUE(eng::files::read(left, text));
    EXPECT_THAT(text, Not(HasSubstr("secret")));
    EXPECT_THAT(text, Not(HasSubstr(client.known["lt"].asString())));
}

TEST(Connections, ADiskThatFailsForAMomentCostsNothing) {
    const Scratch folder;
    const std::string home = folder.path + "/home", elsewhere = folder.path + "/elsewhere";
    std::filesystem::create_directory(home);
    LocalServer server(home + "/world.json");
    // Made before the folder goes, so that it hears the first complaint.
    const Log log;
    // With its folder renamed, the path of the world no longer exists and writing fails; renaming
    // it back heals the disk.
    std::filesystem::rename(home, elsewhere);
    Client client(server);
    client.enter("Tester");
    EXPECT_TRUE(soon([&] { return log.says("cannot be written"); }));
    std::filesystem::rename(elsewhere, home);
    const auto isKept = [&](const std::string& name) {
        return soon([&] {
            std::string text;
            return eng::files::read(home + "/world.json", text) && text.find(name) != text.npos;
        });
    };
    // Nothing has changed since the failure, so the server must try again by itself. The vote
    // after it shows that later changes are saved as well.
    EXPECT_TRUE(isKept("Tester"));
    client.send(cmd::NewVote, object({{"tt", "Still here"}, {"ct", "More"}}));
    EXPECT_TRUE(isKept("Still here"));
}
