/*
 * Runs the battle-choosing, battle, invitation and fight-result screens through checkScreens, one
 * table row for each. A row holds a layout name, an opening action, a closing action and, for
 * some, a third action that calls the screen's own handlers.
 */
#include "engine/engine.h"
#include "game/fight/LocalReportCache.h"
#include "game/fight/UI_FightResult.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/fight/campaign/UI_ChooseBattle.h"
#include "game/fight/campaign/UI_InviteFight.h"
#include "game/fight/model/ReplayReport.h"
#include "game/fight/scene/FightLayer.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "support/screens.h"

static void closeFrame() { UI_Commonbg::getInstance()->closemenu(false); }
// Files a default-made report under id 7. The result screen is told to show and refresh that same
// id, so the numbers must stay equal.
static void fileReport() { LocalReportCache::getInstance()->SaveReport(7, std::make_shared<ReplayReport>()); }

TEST(Screens, OfTheCampaign) {
    checkScreens({
        {"ui_zhanyi", [] { UI_ChooseBattle::getInstance()->showmenu(); }, closeFrame},
        {"ui_battle", [] { UI_Battle::getInstance()->beginbattle(10101); },
         [] { UI_Battle::getInstance()->closebattlelayout(); },
         [] { UI_Battle::getInstance()->showDialogue(); }},
        {"ui_invitefight", [] { UI_InviteFight::getInstance()->showMenu(); }, closeFrame,
         [] { UI_InviteFight::getInstance()->showSpyReportArmy(7); }},
        {"ui_combat_report",
         [] {
             fileReport();
             // The layer pointer is used without a null test, so a fight layer must exist before
             // this row opens.
             FightLayer::layer->setVisible(true);
             UI_FightResult::getInstance()->SetDelayShowReportID(7);
             UI_FightResult::getInstance()->showmenu(UI_FightResult::Won);
         },
         [] { UI_FightResult::getInstance()->closemenu(); },
         [] {
             fileReport();
             UI_FightResult::getInstance()->OnDataRefresh(7);
             UI_FightResult::getInstance()->OnReportDataRefresh(7);
         }},
    });
}
