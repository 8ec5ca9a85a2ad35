/*
 * Fills the widgets of one battle, asks the server for the group's battles and opens the full
 * report of one.
 */
#include "game/ui/group/battleLogs.h"

#include "game/fight/model/FightReport.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/intel/common.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/groups.h"
#include "game/ui/kit/kit.h"

void showBattle(const BattleViews& views, const _battlereport& battle) {
    using enum FightReport::Type;
    // A winner who is neither side counts as a draw, and both sides then get the draw picture.
    const bool decided = battle.winner == battle.attacker || battle.winner == battle.defender;
    const auto showSide = [&](const BattleViews::Side& side, const std::string& nick,
                              const std::string& group, bool won) {
        side.nick.text(intel::orUnknown(nick));
        side.group.text(group);
        side.result.picture(!decided ? "guild/draw.png" : won ? "guild/win.png" : "guild/lose.png");
    };
    showSide(views.attacker, battle.attacker, battle.attackerGroup, battle.winner == battle.attacker);
    // The defender's win is read as "not the attacker"; that holds because showSide() deals with a
    // draw first.
    showSide(views.defender, battle.defender, battle.defenderGroup, battle.winner != battle.attacker);
    // A kind with neither bit leaves the text as it was; with both, Raid is named.
    if (battle.kind & (Raid | Siege))
        views.kind.text(text("intel", battle.kind & Raid ? "intel_type_map" : "intel_type_conquer"));
    views.place.text("(" + std::to_string(cellX(battle.cell)) + "," + std::to_string(cellY(battle.cell)) +
                     ")");
}

int askBattles(bool shared) { return hub().DoRefreshClubBattleRecord(groups::ownId(), 0, 29, shared); }

void openReport(int64_t id, int kind, int returnTo) {
    IntelligenceSystem* reports = IntelligenceSystem::GetInstance();
    // Tested before the menu closes, so that a refusal leaves the screen as it is.
    if (!reports || id < 1 || !IntelSystemUtil::IsShareable(kind)) return;
    UI_Commonbg::getInstance()->closemenu(0);
    reports->ShowReportFromOutside(id, kind, returnTo);
}
