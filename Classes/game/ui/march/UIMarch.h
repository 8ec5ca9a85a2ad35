#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

// The march planner and the tools of a tapped cell.
class UIMarch : public Single<UIMarch> {
public:
    void onclickgrid();
    void ongriddatarefresh(int cell, int kind);
    void onmapmoved();
    void onrefreshcitywildlist();
    void onrefreshmovecity();
    void onrefreshtroop();
    void onrefreshtroopenter();
    void OnRefreshPlayerTimerForDeclare();
    void onlabelchanged();
    void onDoSureOnlyFlightMarch();
    void callback_guide();
    void callback_dobuildmilitarybase();
    void callback_DoUpgradeToCity();
    void startwithhistorymode();
    void closemarchmenu();
    void closemarchtools();
    void SearchRoadError(int error);
    void showplayerinfo();
    void ShowMarchTerrainByIntel(int64_t troopId);
    void setmarchofficer(int64_t officerId, int slot, bool fromGroup);
    void ResetMarchOfficer(int64_t officerId, int slot);

    int selectedGrid = 0;
    bool abandonsCity = false; // the last confirmed abandon request was for a city
};
