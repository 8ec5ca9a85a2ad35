/*
 * Sends texts and names at the edge of what the server takes, and checks both the answer and what
 * is left behind. Refused topics must not show up in the list, and a name is compared by how it
 * looks rather than by its bytes.
 */
#include "support/LocalServer.h"

#include <gtest/gtest.h>

TEST(Input, ATextOutOfBoundsIsRefusedAndLeavesNothing) {
    LocalServer server;
    Client client(server);
    client.enter("Tester");
    const auto repeated = [](const std::string& letter, int times) {
        std::string text;
        while (times--) text += letter;
        return text;
    };
    const struct {
        std::string title, words;
        bool taken;
    } topics[] = {
        {repeated("戦", 30), "two\nlines", true}, // characters count, not bytes
        {repeated("戦", 31), "", false},
        {repeated("x", 200'000), "", false},
        {"Title", repeated("x", 301), false},
        {"   ", "", false},
        {"two\nlines", "", false},
        {"half \xE6\x88", "", false},
        {"turned \u202E\u202C", "", false},
    };
    const auto listed = [&](int64_t page) {
        return client.get(cmd::GetMyVoteList, object({{"page", Json::Int64(page)}}))["fdlist"].size();
    };
    // The first row alone is taken, so the list must hold exactly one topic after every row. That
    // row has to stay first.
    for (const auto& [title, words, taken] : topics) {
        const auto answer = client.ask(cmd::NewVote, object({{"tt", title}, {"ct", words}}));
        EXPECT_EQ(answer->GetCommandStatus(), taken ? 1 : 2) << title.substr(0, 20);
        EXPECT_EQ(listed(1), 1u);
    }
    // Pages past the end are empty, even one whose number doesn't fit into 32 bits.
    for (int64_t page : {2LL, 107374184LL, 1LL << 40}) EXPECT_EQ(listed(page), 0u) << page;
}

TEST(Input, ANameThatLooksLikeAnothersIsTakenAndOldOnesStay) {
    LocalServer server;
    Client first(server), second(server);
    first.enter("Ada");
    // Made directly in the world, past the checks at entering. The space and the invisible
    // character don't count, so "Bob" is taken.
    server.with([](server::Game& game) { game.newPlayer("Bo b\u200B", 1); });
    const auto taken = [&](const std::string& nick) {
        return second.get(cmd::CheckUsername, object({{"uname", nick}}))["aexist"].asBool();
    };
    EXPECT_TRUE(taken("ada") && taken("Bob"));
    EXPECT_FALSE(taken("Cy"));
    for (const char* nick : {"ada", "Bob", "Ada\u061C", "\u3164", "Marlowe"})
        EXPECT_ANY_THROW(second.enter(nick)) << nick;
    EXPECT_NO_THROW(second.enter("Cy"));
}
