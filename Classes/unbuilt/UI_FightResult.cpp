/*
 * Shows no result: isShown stays false after showmenu, and report data is ignored.
 */
#include "game/fight/UI_FightResult.h"

void UI_FightResult::showmenu(int) {}
void UI_FightResult::closemenu() {}
bool UI_FightResult::isShown() const { return false; }
void UI_FightResult::OnDataRefresh(int64_t) {}
void UI_FightResult::OnReportDataRefresh(int64_t) {}
// Chosen for a ReplayReport; an int64_t id picks the other overload.
void UI_FightResult::OnDataRefresh(const ReplayReport&) {}
