/*
 * Drives the main loop by hand, without a server, to check what a mask that stays up sets off and
 * what a restart forgets. The state under test sits in the hub and in shared instances such as
 * UI_Mask, not in the fixture.
 */
#include "AppDelegate.h"
#include "engine/core/files.h"
#include "engine/core/store.h"
#include "engine/host/Rig.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "support/complete.h"
#include "support/folders.h"

#include <gtest/gtest.h>

namespace {

// The game as it starts, without a server.
class MainLoop : public testing::Test {
protected:
    MainLoop() { eng::files::setPackage(packageFolder()); }
    void SetUp() override { rig = std::make_unique<eng::Rig>(&app); }
    static void tick(float seconds) { // without the frames between the ticks
        // A quarter is exact in binary, so no rounding adds or drops a tick: 4.75 seconds make
        // exactly 19.
        for (; seconds > 0; seconds -= 0.25f) hub().MainLoop(0.25f);
    }

    void TearDown() override { expectNothingMissing(rig.get()); }

    AppDelegate app;
    // Declared after app, so it is destroyed first, while the application it points to still
    // lives.
    std::unique_ptr<eng::Rig> rig;
};

} // namespace

TEST_F(MainLoop, MaskThatStaysUpConnectsAnewThenAsks) {
    UI_Mask* mask = UI_Mask::getInstance();

    mask->showbigmask();
    tick(4.75f);
    mask->hidemask(1);
    tick(0.25f);
    // The 4.75 seconds before the mask was hidden don't count: 5 more pass without a connection,
    // and only the tick that brings this second showing to 5.25 makes one.
    mask->showbigmask();
    tick(5);
    EXPECT_FALSE(hub().game); // nobody had to connect
    tick(0.25f);
    EXPECT_TRUE(hub().game);
    EXPECT_EQ(mask->failures, 1); // no server is known
    EXPECT_FALSE(UI_Warning::getInstance()->isShowing(233));
    tick(5.25f);
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(233));
}

TEST_F(MainLoop, RestartForgetsThePlayer) {
    EXPECT_EQ(hub().DoRefreshMailList(), 0); // nothing is asked before the first log-in
    EXPECT_EQ(hub().DoGetGift("code"), 1);
    eng::store::setText("useraccount", "Tester");
    eng::store::setInt("serverid", 3);
    hub().resume();
    hub().DoSetLoginSuccess(true);
    hub().DosetbFirst(false);
    hub().DosetGetTokenSuccess(true);
    hub().updateFinished = true;
    hub().citiesToRefresh = {1, 2};
    UI_Mask::getInstance()->failures = 1;
    QV7UserDataSys::GetInstance()->GetSelfInfo()->setPlayerID(7);

    // With false the stored account outlives the restart, while the player, the log-in flags and
    // the pending work go; with true, below, the stored account and server go too.
    hub().restartGame(false);
    EXPECT_EQ(eng::store::getText("useraccount"), "Tester");
    EXPECT_EQ(QV7UserDataSys::GetInstance()->GetSelfInfo()->getPlayerID(), 0);
    EXPECT_FALSE(hub().game->loggedIn);
    EXPECT_TRUE(hub().DogetbFirst());
    EXPECT_FALSE(hub().DogetGetTokenSuccess());
    EXPECT_FALSE(hub().updateFinished);
    EXPECT_TRUE(hub().citiesToRefresh.empty());
    EXPECT_EQ(UI_Mask::getInstance()->failures, 0);
    EXPECT_EQ(hub().resume(), 0); // nobody to bring back

    hub().restartGame(true);
    EXPECT_EQ(eng::store::getText("useraccount"), "");
    EXPECT_EQ(eng::store::getInt("serverid"), 0);
}
