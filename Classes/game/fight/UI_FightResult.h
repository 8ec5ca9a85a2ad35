#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

class ReplayReport;

// The end of a battle.
class UI_FightResult : public Single<UI_FightResult> {
public:
    enum Kind { Won = 1, Lost, Drawn };

    void showmenu(int kind);
    void closemenu();
    bool isShown() const;
    void SetDelayShowReportID(int64_t id) { reportId = id; }
    int64_t waitingReport() const { return reportId; }
    void OnDataRefresh(int64_t id);
    void OnDataRefresh(const ReplayReport& record); // of a local battle
    void OnReportDataRefresh(int64_t id);

private:
    int64_t reportId = 0;
};
