/*
 * March screen handlers that ignore grid, troop, city and timer refreshes. Two calls do something:
 * showplayerinfo and ShowMarchTerrainByIntel go to notBuiltYet().
 */
#include "game/ui/march/UIMarch.h"
#include "unbuilt/notBuiltYet.h"

void UIMarch::onclickgrid() {}
void UIMarch::ongriddatarefresh(int, int) {}
void UIMarch::onmapmoved() {}
void UIMarch::onrefreshcitywildlist() {}
void UIMarch::onrefreshmovecity() {}
void UIMarch::onrefreshtroop() {}
void UIMarch::onrefreshtroopenter() {}
void UIMarch::OnRefreshPlayerTimerForDeclare() {}
void UIMarch::onlabelchanged() {}
void UIMarch::onDoSureOnlyFlightMarch() {}
void UIMarch::callback_guide() {}
void UIMarch::callback_dobuildmilitarybase() {}
void UIMarch::callback_DoUpgradeToCity() {}
void UIMarch::startwithhistorymode() {}
void UIMarch::closemarchmenu() {}
void UIMarch::closemarchtools() {}
void UIMarch::SearchRoadError(int) {}
void UIMarch::showplayerinfo() { notBuiltYet(); }
void UIMarch::ShowMarchTerrainByIntel(int64_t) { notBuiltYet(); }
// The chosen officer is not stored, so there is nothing for ResetMarchOfficer to undo.
void UIMarch::setmarchofficer(int64_t, int, bool) {}
void UIMarch::ResetMarchOfficer(int64_t, int) {}
