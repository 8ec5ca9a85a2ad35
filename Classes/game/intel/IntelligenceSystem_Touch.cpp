/*
 * Turns touches on the reports menu and its pages into calls of the methods that do the work. The
 * handlers act only on the end of a touch and ignore its other phases. Most just pass it on; the
 * rest pick an action by the sender, the current tab or the type of the current report. Filters,
 * replays, the technology view and sharing are decided here.
 */
#include "game/intel/IntelligenceSystem.h"

#include "game/fight/model/InvestResultReport.h"
#include "game/intel/common.h"
#include "game/intel/reports/UI_ShareReport.h"
#include "game/ui/HUD.h"
#include "game/ui/city/techCenterMenu.h"
#include "game/ui/tutorial/UI_Guide.h"

using namespace intel;
using eng::Ended;
using eng::Widget;

// -- The lists

void IntelligenceSystem::TurnToIntelligenceSystemMenuOnTouch(Widget*, int event) {
    if (event == Ended) TurnToIntelligenceSystemMenu();
}

void IntelligenceSystem::closeIntelligenceSystemMenuOnTouch(Widget*, int event) {
    if (event != Ended) return;
    closeFrame();
    if (!inTutorial) return;
    // In the tutorial, closing the menu is also the end of its lesson: normal mode comes back and
    // the running guide is finished before the HUD goes on with its own.
    SetToNormalMode();
    UI_Guide::getInstance()->finishguide();
    HUD::getInstance()->doinguidemode();
}

void IntelligenceSystem::TurnToArmyOnTouch(Widget*, int event) {
    if (event == Ended) TurnToArmy();
}

void IntelligenceSystem::TurnToEnemyOnTouch(Widget*, int event) {
    if (event == Ended) TurnToEnemy();
}

void IntelligenceSystem::TurnToEventHistoryOnTouch(Widget*, int event) {
    // Serves both the history tab and the back button of a report, so it leaves by way of the
    // report rather than straight to the list.
    if (event == Ended) leaveReport();
}

void IntelligenceSystem::TurnToEventTypeOnTouch(Widget*, int event) {
    if (event == Ended) TurnToEventType();
}

void IntelligenceSystem::closeEventTypeMenuOnTouch(Widget*, int event) {
    if (event == Ended) closeEventTypeMenu();
}

void IntelligenceSystem::RefreshListOnTouch(Widget*, int event) {
    if (event == Ended) RefreshList();
}

void IntelligenceSystem::EditOnTouch(Widget*, int event) {
    if (event == Ended) Edit();
}

void IntelligenceSystem::FilterBtnOnTouch(Widget* sender, int event) {
    if (event != Ended) return;
    // Both bars use this handler, and the tab tells which one is on screen. The cast gives the two
    // branches one type, so the reference binds to the bar itself and not to a copy.
    const FilterBar& bar =
        tab == HistoryTab ? static_cast<FilterBar&>(view.menu.historyBar) : view.menu.filterBar;
    for (const auto& [button, mask] : bar.filters)
        if (button == sender) FilterListByType(mask, bar.newestFirst);
    view.menu.rows.rewind();
}

// -- The page of a troop

void IntelligenceSystem::closeArmyDetailMenuOnTouch(Widget*, int event) {
    if (event == Ended) closeArmyDetailMenu();
}

void IntelligenceSystem::ArmyRecallOnTouch(Widget*, int event) {
    if (event == Ended) ArmyRecall();
}

void IntelligenceSystem::UseATrickOnTouch(Widget*, int event) {
    if (event == Ended) UseATrick();
}

// -- The page of a report

void IntelligenceSystem::TurnToEventDetailOnTouch(Widget*, int event) {
    if (event == Ended) TurnToEventDetail();
}

void IntelligenceSystem::closeEventDetailMenuOnTouch(Widget*, int event) {
    if (event == Ended) closeEventDetailMenu();
}

void IntelligenceSystem::ItemDeleteOnTouch(Widget*, int event) {
    if (event == Ended) ItemDelete();
}

void IntelligenceSystem::DisplayOnTouch(Widget*, int event) {
    if (event != Ended) return;
    const auto battle = std::dynamic_pointer_cast<FightReport>(currentReport);
    // Shown at once if it is no battle, if its replay is already here or if it has no turns. Any
    // other battle has its replay downloaded first, and the request carries then::Report for what
    // follows.
    if (!battle || battle->hasDownloadReplay() || battle->turn == 0) return Display();
    hub().DoDownloadReplay(battle->getID(), battle->getType(), selected ? selected->id : 0, then::Report);
}

void IntelligenceSystem::ShowTechViewOnTouch(Widget*, int event) {
    const auto spied = std::dynamic_pointer_cast<InvestResultReport>(currentReport);
    // The cast gives null for any other kind of report, and for none at all, so the button then
    // does nothing.
    if (event != Ended || !spied) return;
    const auto centre =
        std::ranges::find_if(spied->buildings, [](int id) { return id / 100 == series::Laboratory; });
    techCenterMenu::getInstance()->showmanagemenuforintelligence(
        spied->technologies, centre == spied->buildings.end() ? 0 : *centre);
}

void IntelligenceSystem::TouchShareCommandBtn(Widget* sender, int event) {
    constexpr int ShareWithGroup = 7; // an operation of the group
    if (event != Ended || !currentReport) return;
    const CU_EventDetail& page = view.report;
    const int64_t id = currentReport->getID();
    // Opens the dialog and leaves the share panel as it is. The three direct ways below hide it
    // once they have sent the report.
    if (page.shareButton == sender) return UI_ShareReport::getInstance()->showmenu(id);
    if (page.toGroupList == sender)
        hub().DoClubOP(self().getPlayerClubID(), ShareWithGroup, self().getPlayerID(), "", "", 0, id,
                       then::Nothing);
    else
        UI_ShareReport::post(*currentReport, page.toWorldChat == sender ? UI_ShareReport::WorldChat
                                                                        : UI_ShareReport::GroupChat);
    page.sharePanel.hide();
}
