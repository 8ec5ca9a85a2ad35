#include "game/fight/Local_Fight_Center.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/model/ReplayReport.h"
#include "game/fight/scene/TutorialFightLayer.h"
#include "support/CampaignPlayer.h"
#include "support/screens.h"

// A restart in each mode.
TEST(Screens, OfTheBattle) {
    int64_t fight = 0;
    const auto leave = [] { FightSysManager::curFightlayer->exitSystem(); };
    const auto lateTurn = [&] {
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
            // The server would play turns meanwhile, and keep them.
            tour.server.with([&](server::Game& game) { game.world.fights.at(fight).due += 3'600'000; });
        });
    EXPECT_FALSE(BattleScreen::layer->visible());
}
