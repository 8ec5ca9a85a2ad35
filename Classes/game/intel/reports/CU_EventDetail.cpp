/*
 * Holds the buttons of the report page and makes its two tables on demand. A table stays the same
 * object until it is released, and references to it end there.
 */
#include "game/intel/reports/CU_EventDetail.h"

CU_EventDetail::CU_EventDetail(View page)
    : page(page), backButton(page[300]), deleteButton(page[400]), playButton(page[500]),
      shareButton(page[700]), sharePanel(page[4000]), toWorldChat(sharePanel[1]), toGroupChat(sharePanel[2]),
      toGroupList(sharePanel[3]) {}

// Sets these four alone; the share panel keeps its state.
void CU_EventDetail::showButtons(Buttons buttons) const {
    backButton.show(buttons.back);
    playButton.show(buttons.play);
    shareButton.show(buttons.share);
    deleteButton.show(buttons.remove);
}

BattleFieldReport& CU_EventDetail::InitFightReport() {
    if (!fightTable) fightTable = std::make_unique<BattleFieldReport>(page);
    return *fightTable;
}

BattleFieldReport_Trans& CU_EventDetail::InitTransportReport() {
    if (!transportTable) transportTable = std::make_unique<BattleFieldReport_Trans>(page);
    return *transportTable;
}
