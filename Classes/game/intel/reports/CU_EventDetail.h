#pragma once

#include "game/intel/reports/BattleFieldReport.h"
#include "game/intel/reports/BattleFieldReport_Trans.h"

#include <memory>

// The page on which every report is shown: its buttons, and the table of the report that is open.
class CU_EventDetail {
public:
    struct Buttons {
        bool back = true, play = false, share = false, remove = false;
    };

    explicit CU_EventDetail(View page);
    void showButtons(Buttons buttons) const;

    // A table is made when it is needed.
    BattleFieldReport& InitFightReport();
    BattleFieldReport_Trans& InitTransportReport();
    void ReleaseFightReport() { fightTable.reset(); }
    void ReleaseTransportReport() { transportTable.reset(); }

    View page, backButton, deleteButton, playButton, shareButton;
    View sharePanel, toWorldChat, toGroupChat, toGroupList; // shares without a comment

private:
    std::unique_ptr<BattleFieldReport> fightTable;
    std::unique_ptr<BattleFieldReport_Trans> transportTable;
};
