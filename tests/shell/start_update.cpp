/*
 * Lets the update manager fetch from a file server that the test runs itself. offer() lays out
 * what an installed version finds there, check() starts the server and the search, and comes()
 * turns the shell until the finish flag is up or a message shows. The flag stays up after a run,
 * so a test that fetches again clears it in between, or finishes() would be true at once.
 */
#include "engine/FileServer.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/start/UI_Login.h"
#include "game/ui/start/UpdateManager.h"
#include "support/Shell.h"

#include <gtest/gtest.h>

namespace {

constexpr char NewerOffered[] = "ui_questwarning:4111/5218/12";

class Updates : public testing::Test {
protected:
    Updates() { UI_Warning::getInstance()->LoadWarning(); }
    // Tells one installed version what is newest: offer("1010001", "1010002", zip) leads from the
    // first to the second, and the chain ends at a version that names itself. Without a package
    // just the version text is laid out, so a download finds nothing.
    void offer(const std::string& installed, const std::string& newest, const std::string& package = "") {
        const std::string folder = "tarskupdatemanager/release/" + installed + "/resource_cn/";
        server.files[folder + "version.txt"] = newest;
        if (!package.empty()) server.files[folder + "package.zip"] = package;
    }
    void check() {
        server.start();
        updates.server = server.address;
        updates.checkCompleteResources();
    }
    // Each round gives the game 0.05 s and the real clock 10 ms, in which the server can answer;
    // 6000 rounds are 300 s of game time. The condition is asked once more at the end, so it
    // mustn't change anything.
    bool comes(const std::function<bool()>& what) {
        for (int i = 0; i < 6000 && !what(); ++i) {
            shell.run(0.05);
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        return what();
    }
    bool finishes() {
        return comes([] { return hub().updateFinished; });
    }
    bool says(int message) {
        return comes([=] { return UI_Warning::getInstance()->isShowing(message); });
    }
    std::string file(const std::string& name, const std::string& text) {
        return archive(eng::files::writable(), {{name, text}});
    }

    Shell shell;
    FileServer server;
    UpdateManager& updates = *UpdateManager::getInstance();
};

} // namespace

TEST_F(Updates, EveryNewerVersionIsFetchedInItsTurn) {
    offer("1010001", "1010002", file("first.txt", "1"));
    offer("1010002", "1010003", file("second.txt", "2"));
    offer("1010003", "1010003");
    check();
    ASSERT_TRUE(says(214));
    shell.run(0.5);
    ASSERT_TRUE(shell.tap(NewerOffered));
    ASSERT_TRUE(finishes());
    EXPECT_EQ(eng::store::getText("current-version-code"), "1010003");
    EXPECT_TRUE(eng::files::exists("first.txt"));
    EXPECT_TRUE(eng::files::exists("second.txt"));
}

TEST_F(Updates, NothingNewerMeansNoWaiting) {
    offer("1010001", "1010001");
    check();
    EXPECT_TRUE(finishes());
    EXPECT_FALSE(UI_Warning::getInstance()->isShowing(214));
}

// It may have broken the log-in screen, behind which the next check stands.
TEST_F(Updates, WhatKeepsAStartFromItsCheckIsThrownAway) {
    offer("1010001", "1010002", file("ui_login.json", "broken"));
    offer("1010002", "1010002");
    check();
    updates.UpdateResources();
    ASSERT_TRUE(finishes());
    const std::string brought = eng::files::writable() + "ui_login.json";
    // This start reaches its check, so it doesn't count against the file; of the next three, which
    // don't, the third throws the file away.
    UpdateManager::beginStart();
    updates.checkCompleteResources();
    UpdateManager::beginStart();
    UpdateManager::beginStart();
    EXPECT_TRUE(eng::files::exists(brought)) << "the player may have closed the game before its check";
    UpdateManager::beginStart();
    EXPECT_FALSE(eng::files::exists(brought));

    // Offered from 1010001 again: the version was taken back along with the file, or the search
    // would end at 1010002.
    offer("1010001", "1010003", file("ui_login.json", "broken too"));
    offer("1010003", "1010003");
    hub().updateFinished = false;
    updates.UpdateResources();
    ASSERT_TRUE(finishes());
    EXPECT_TRUE(eng::files::exists(brought));
    EXPECT_EQ(eng::store::getText("current-version-code"), "1010003");
    UI_Login::getInstance()->showmenu();
    EXPECT_TRUE(UI_Login::getInstance()->isShown()) << "by the game's own layout";
    EXPECT_EQ(shell.rig->takeMissing().size(), 1u) << "the broken one";
    EXPECT_FALSE(eng::files::exists(brought));
}

// Whatever goes wrong, the player can start the game.
TEST_F(Updates, FailuresDontKeepThePlayerOut) {
    check(); // the server knows of no version
    EXPECT_TRUE(finishes());

    // The empty text means that no package is on the server; the other is fetched but can't be
    // unpacked.
    for (const std::string& damaged : {std::string(), std::string("no archive")}) {
        hub().updateFinished = false;
        offer("1010001", "1010002", damaged);
        updates.UpdateResources();
        EXPECT_TRUE(finishes()) << damaged;
        EXPECT_EQ(eng::store::getText("current-version-code"), "1010001");
        EXPECT_EQ(eng::store::getInt("downloaded-version-code"), 0);
        EXPECT_FALSE(eng::files::exists(eng::files::writable() + "package.zip"));
    }
}

// Here a failure doesn't let the start go on, as it does with an update: message 225 shows and the
// finish flag stays down.
TEST_F(Updates, DamagedCompletePackageIsOfferedAgain) {
    offer("complete/1010001", "1010001", "no archive");
    server.start();
    updates.server = server.address;
    updates.downloadCompleteResources();
    EXPECT_TRUE(says(225));
    EXPECT_FALSE(hub().updateFinished);
}
