/*
 * Opens the battle screen in five ways, leaves it again and then delivers a turn that comes too
 * late. checkScreens is given these steps together with a last function, which reaches the
 * campaign, begins the siege and sets the server pointer. The steps capture those by reference, so
 * that function has to run before them. At the end no battle screen may be left in view.
 */
#include "game/fight/Local_Fight_Center.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/model/ReplayReport.h"
#include "game/fight/scene/TutorialFightLayer.h"
#include "support/CampaignPlayer.h"
#include "support/screens.h"

// A restart in each mode.
TEST(Screens, OfTheBattle) {
    int64_t fight = 0;
    LocalServer* local = nullptr;
    // The server would play turns between the visits, keep them, and end the battle.
    const auto holdBattles = [&] {
        // Puts the next turn off by an hour in milliseconds, and by another with each call.
        local->with([](server::Game& game) {
            for (auto& [id, battle] : game.world.fights) battle.due += 3'600'000;
        });
    };
    const auto leave = [&] {
        holdBattles();
        if (FightSysManager::curFightlayer) FightSysManager::curFightlayer->exitSystem();
    };
    const auto lateTurn = [&] {
        // Unless the battle is really over, the turn below would not be late and the check would
        // prove nothing.
        EXPECT_EQ(FightSysManager::curmode, FightSysManager::NoFight);
        Turninfo turn;
        turn.fightId = fight;
        turn.actions = {{0, 100, 15, 5}};
        FightSysManager::HandleFinishFightStepResponse(&turn);
        FightSysManager::HandleFightBeginResponse(FightSysUtil::getCarryExampleFightReport());
    };
    const auto replay = [] {
        const auto report = FightSysUtil::getTutorialReport(1, 0);
        EXPECT_TRUE(report->PrepareFrames());
        FightSysManager::StartReplay(report);
    };
    checkScreens(
        {
            {"ui_combat_field", [&] { FightSysManager::StartNormalFight(fight); }, leave, lateTurn},
            {"ui_combat_field", [] { Local_Fight_Center::getInstance()->settestdata(); }, leave, lateTurn},
            {"ui_combat_field", replay, leave, lateTurn},
            {"ui_combat_field", [] { FightSysManager::StartQuest(10101); }, leave, lateTurn},
            {"ui_combat_field", [] { TutorialFightLayer::getInstance()->Start(2); },
             [] { TutorialFightLayer::getInstance()->Exit(); }, lateTurn},
        },
        [&](Tour& tour) {
            CampaignPlayer(tour).reach(10101);
            fight = BattlePlayer(tour).besiege({"Ada", "Bob", {{30101, 50}}, {{30102, 50}}});
            local = &tour.server;
            holdBattles();
        });
    EXPECT_FALSE(BattleScreen::layer->visible());
}
