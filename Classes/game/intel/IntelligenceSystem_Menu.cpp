/*
 * Opens and closes the reports menu, switches its three tabs and fills their lists. Each TurnTo
 * method opens the menu if need be, records the tab, resets the other two and then loads its own
 * list. The enemy and history lists both end in FilterListByType, which rebuilds the rows from the
 * store. History is first fetched from the server, except in the tutorial, and pulling the list
 * past its end asks for more. Ticked marches are kept apart from the rows, so they outlast a
 * rebuild, and feed the draggable panel.
 */
#include "game/intel/IntelligenceSystem.h"

#include "game/intel/common.h"
#include "game/intel/reports/UI_ShareReport.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/march/UIMarch.h"

using namespace intel;

static constexpr const char* TabOut = "ui_new/ui_newbutton/topbutton_off1.png";

// -- Opening and closing

void IntelligenceSystem::initcontrols() {
    view = CU_IntelligenceSystem(ui[110000]);
    const auto wire = [this](View button, void (IntelligenceSystem::*handler)(eng::Widget*, int)) {
        button->onTouch(this, handler);
    };
    using Self = IntelligenceSystem;
    const CU_IntelligenceSystemMenu& menu = view.menu;
    wire(menu.armyTab, &Self::TurnToArmyOnTouch);
    wire(menu.enemyTab, &Self::TurnToEnemyOnTouch);
    wire(menu.historyTab, &Self::TurnToEventHistoryOnTouch);
    wire(menu.refreshButton, &Self::RefreshListOnTouch);
    for (const auto& filter : menu.filterBar.filters) wire(filter.button, &Self::FilterBtnOnTouch);
    for (const auto& filter : menu.historyBar.filters) wire(filter.button, &Self::FilterBtnOnTouch);
    menu.rows.onPulledEnd([this] { touchscroll(); });

    wire(view.army.backButton, &Self::TurnToArmyOnTouch);
    wire(view.army.recallButton, &Self::ArmyRecallOnTouch);
    wire(view.army.trickButton, &Self::UseATrickOnTouch);

    const CU_EventDetail& report = view.report;
    wire(report.backButton, &Self::TurnToEventHistoryOnTouch);
    wire(report.playButton, &Self::DisplayOnTouch);
    wire(report.deleteButton, &Self::ItemDeleteOnTouch);
    // The four buttons share one handler, which tells them apart by the sender.
    for (const View& button :
         {report.shareButton, report.toWorldChat, report.toGroupChat, report.toGroupList})
        wire(button, &Self::TouchShareCommandBtn);
}

void IntelligenceSystem::ShowIntelligenceSystem() {
    UI_Commonbg::getInstance()->showmenubg(FrameIntelligence); // closes what it held, this menu too
    if (!loadView()) return;
    ui.show();
    hideBadges({badge::ReportsSwitch, badge::Alarm});
    UI_Setting::getInstance()->resetNotificationBadgeNumber();
    UIMarch::getInstance()->closemarchtools();
    // The view has to be loaded and shown by now: ShowIntelligenceSystemMenu, called from
    // TurnToArmy, would otherwise find the menu inactive and come back here.
    TurnToArmy();
    if (anyUnread() || UI_Remind::getInstance()->isRemindShow(badge::ReportsMenu)) // not all are here yet
        showBadge(badge::History, view.menu.historyTab);
}

int IntelligenceSystem::closeIntelligenceSystemMenu() {
    releaseView();
    openedFromOutside = false;
    selected.reset();
    currentReport.reset();
    // Hands the caller the menu to go back to and clears it in the same step, so the next close
    // returns 0 unless it is set again.
    return std::exchange(returnMenu, 0);
}

// The share dialog and the report page are closed while the layout is still loaded. The view is
// emptied last, so that it keeps no handles to widgets that were unloaded.
void IntelligenceSystem::releaseView() {
    if (UI_ShareReport* dialog = UI_ShareReport::existing()) dialog->closemenu();
    closeEventDetailMenu();
    hideBadges({badge::History});
    unload();
    view = CU_IntelligenceSystem();
}

void IntelligenceSystem::ShowIntelligenceSystemMenu() {
    if (!isActive()) return ShowIntelligenceSystem();
    view.menu.page.show();
    HideArmyDetail();
    HideEventDetail();
    HideEventType();
}

// -- The tabs

void IntelligenceSystem::TurnToArmy() {
    ShowIntelligenceSystemMenu();
    tab = ArmyTab;
    HideEnemyStatusMenu();
    HideEventHistoryMenu();
    ShowArmyStatusMenu();
}

void IntelligenceSystem::TurnToEnemy() {
    ShowIntelligenceSystemMenu();
    // Set after the menu is shown, not before: opening a closed menu runs TurnToArmy, which would
    // put ArmyTab back. From a closed menu the army list is therefore built first and then
    // replaced by this one.
    tab = EnemyTab;
    HideArmyStatusMenu();
    HideEventHistoryMenu();
    ShowEnemyStatusMenu();
}

void IntelligenceSystem::TurnToEventHistory() {
    ShowIntelligenceSystemMenu();
    // Has to be set before the list loads, since DoLoadEventHistoryDataShow draws nothing unless
    // the history tab is the current one.
    tab = HistoryTab;
    openedFromOutside = false; // from here on the way back leads to this list
    HideArmyStatusMenu();
    HideEnemyStatusMenu();
    ShowEventHistoryMenu();
}

void IntelligenceSystem::ShowArmyStatusMenu() {
    view.menu.armyTab.picture(TopTabs.on);
    LoadArmyStatusMenu();
}

void IntelligenceSystem::HideArmyStatusMenu() { view.menu.armyTab.picture(TopTabs.off); }

void IntelligenceSystem::ShowEnemyStatusMenu() {
    view.menu.enemyTab.picture(TopTabs.on);
    view.menu.filterBar.bar.show();
    LoadEnemyStatusMenu();
}

void IntelligenceSystem::HideEnemyStatusMenu() {
    view.menu.enemyTab.picture(TabOut);
    view.menu.filterBar.bar.hide();
}

void IntelligenceSystem::ShowEventHistoryMenu() {
    view.menu.historyTab.picture(TopTabs.on);
    view.menu.historyBar.bar.show();
    // The history has no refresh button; HideEventHistoryMenu brings it back for the other tabs.
    view.menu.refreshButton.hide();
    LoadEventHistoryMenu();
}

void IntelligenceSystem::HideEventHistoryMenu() {
    view.menu.historyTab.picture(TabOut);
    view.menu.historyBar.bar.hide();
    view.menu.refreshButton.show();
}

void IntelligenceSystem::ShowEventType() {
    HideIntelligenceSystemMenu();
    LoadEventType();
}

// -- What they list

void IntelligenceSystem::LoadArmyStatusMenu() {
    DoloadArmyStatusShow();
    view.menu.rows.rewind();
}

void IntelligenceSystem::LoadEnemyStatusMenu() {
    DoloadEnemyStatusShow();
    view.menu.rows.rewind();
}

void IntelligenceSystem::LoadEventType() { LoadEnemyStatusMenu(); }

void IntelligenceSystem::DoloadEnemyStatusShow() { FilterListByType(Threats, false); }

void IntelligenceSystem::LoadEventHistoryMenu() {
    ReleaseIntelListItems();
    view.menu.rows.rewind();
    listedKinds = History;
    if (inTutorial) { // no server knows its report
        DoLoadEventHistoryDataShow();
        return guideOnTo(view.menu.firstRow());
    }
    // Starts over from the first page: the stored results are dropped and the request goes out
    // with time 0. Later pulls send whatever pagingTime holds by then.
    store().ClearUserFightResult();
    pagingTime = 0;
    askForHistory();
}

void IntelligenceSystem::touchscroll() {
    constexpr float Pull = 20;
    const float pulled = view.menu.rows.list.as<eng::ScrollView>()->innerPos().y;
    eng::logLine("pos.y = %f", pulled);
    // The pull must exceed 20, so 20 does nothing and 20.5 asks. The other tabs share this list,
    // hence the check of the tab.
    if (pulled > Pull && tab == HistoryTab) askForHistory();
}

void IntelligenceSystem::askForHistory() {
    // Checked before the mask goes up, as no answer would come to take it down again.
    if (!isOnline()) return;
    UI_Mask::getInstance()->showbigmask();
    hub().DoGetFightResultList(pagingTime, then::Nothing);
}

void IntelligenceSystem::DoLoadEventHistoryDataShow() {
    // The player may have changed tabs or closed the menu before the results came. The kinds last
    // chosen in the filter bar are kept.
    if (isActive() && tab == HistoryTab) FilterListByType(listedKinds, true);
}

void IntelligenceSystem::FilterListByType(uint32_t mask, bool newestFirst) {
    constexpr size_t MostRows = 3000;
    listedKinds = mask;
    std::vector<const UserIntelligence*> passing;
    for (const auto& [id, entry] : store().GetIntelMap())
        if (mask & bitOf(entry->kind)) passing.push_back(entry.get());
    // Newest first is simply the store's order turned round, without a look at the times. The
    // other order sorts by time, and entries of equal time stay in the store's order.
    if (newestFirst)
        std::ranges::reverse(passing);
    else
        std::ranges::stable_sort(passing, {}, &UserIntelligence::time); // what comes first stands first
    // Cuts the end of the sorted list: 3200 entries become 3000, while 200 stay 200. Without the
    // min, resize would pad a short list with null pointers.
    passing.resize(std::min(passing.size(), MostRows));

    ReleaseIntelListItems();
    for (const UserIntelligence* entry : passing) {
        // The handler keeps the id and not the pointer, because the entry may have left the store
        // by the time the row is tapped.
        const View row = view.menu.AddListItem(*entry).onTap([this, id = entry->id] { TouchListitems(id); });
        if (!entry->isMarch()) continue;
        view.menu.checkBoxOf(row).lit(isChecked(entry->id)).onToggle([this, id = entry->id](bool ticked) {
            TouchCheckBox(id, ticked);
        });
    }
    view.menu.finishList(mask);
}

void IntelligenceSystem::TouchListitems(int64_t entryId) {
    const UserIntelligence* entry = store().GetIntelByID(entryId);
    if (Util::IsFight(entry)) return openFight(*entry);
    if (Util::IsMarch(entry)) return openMarch(*entry);
    if (Util::IsPracticeReport(entry)) {
        selected = *entry;
        ShowPracticeReport();
    } else if (Util::IsEvent(entry) || Util::IsTransportReport(entry) || Util::IsGarrisonReport(entry)) {
        selected = *entry;
        TurnToBattlefieldReport();
        if (inTutorial) guideOnTo(view.report.page);
    }
}

// -- Ticked marches

void IntelligenceSystem::TouchCheckBox(int64_t entryId, bool ticked) {
    ticked ? addCheck(entryId) : removeCheck(entryId);
    // Redraws all the ticks, since adding one may have pushed the oldest out of the list.
    view.menu.showTicks(checked);
    RefreshDraggablePanel();
}

// The newest tick stands first. Once there are more than the panel has rows, the oldest at the
// back is dropped.
void IntelligenceSystem::addCheck(int64_t id) {
    checked.push_front(id);
    if (checked.size() > IntelligencePanelDraggable::RowCount) checked.pop_back();
}

bool IntelligenceSystem::isChecked(int64_t id) const { return std::ranges::count(checked, id); }

void IntelligenceSystem::reloadCheckList() {
    checked.clear();
    for (int64_t id : view.menu.tickedMarches()) checked.push_front(id);
}
