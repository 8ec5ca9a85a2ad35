/*
 * Shows an officer's card and the two-page battle result, each loaded and wired on its first
 * showmenu and reused while it lasts. Closing the card only hides it, whereas closing the result
 * removes it, so the next one is loaded anew.
 */
#include "game/fight/scene/CU_OfficerInfo.h"

#include "game/fight/scene/BattleScreen.h"
#include "game/ui/kit/kit.h"

namespace fight {

void CU_OfficerInfo::showmenu(const fightOfficerInfo& officer, View parent) {
    if (!ui) {
        ui = eng::ui::load("ui_combat_officer.json");
        // The parent counts only on this first load; later calls reuse the card where it hangs.
        parent->addChild(ui.widget(), 100000);
        ui[1000][9].onTap([this] { closemenu(); });
    }
    const View card = ui.show()[1000];
    card[1].picture(officer.head);
    card[3].text(officer.name);
    CommmonOp::ShowSmallLayoutCommon(card.widget());
}

void CU_FightResult::showmenu(int64_t report) {
    reportId = report;
    if (!ui) {
        ui = eng::ui::load("ui_combat_report.json");
        BattleScreen::layer->addWidget(ui.widget());
        ui[10].onTap([this] { showresult(); });
        ui[20].onTap([this] { showcount(); });
        ui[40].onTap([this] { closemenu(); });
    }
    showresult();
}

void CU_FightResult::turnTo(bool count) const {
    ui[1000].show(!count);
    ui[2000].show(count);
    ui[10].lit(!count)[1].show(count);
    ui[20].lit(count)[1].show(!count);
}

} // namespace fight
