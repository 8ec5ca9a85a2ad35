/*
 * Keeps the list of marches, fights and warnings fresh for the floating panel and the menu.
 * RefreshList only notes a wish; the request goes out once the server may be asked, which
 * UpdateAlarm tries again at every tick, and DoRefreshList deals with the new list. refreshTimer
 * redraws the clocks, and one that has run out leads through OnTimeUp to another request, which
 * refreshPending and refreshCountdown hold back. In the tutorial the same event brings on a
 * pretended fight instead.
 */
#include "game/intel/IntelligenceSystem.h"

#include "game/fight/scene/FightCommandCache.h"
#include "game/intel/common.h"
#include "game/map/CMap.h"
#include "game/ui/march/ToolMenu.h"
#include "game/ui/tutorial/UI_Guide.h"

#include <algorithm>
#include <utility>

using namespace intel;

void IntelligenceSystem::makeRoom(bool needed) {
    if (existing()) existing()->panel.makeRoom(needed);
}

void IntelligenceSystem::uncover(View tool) {
    if (existing() && existing()->panel.covers(tool))
        existing()->panel.setMode(IntelligencePanelDraggable::Collapsed);
}

IntelligenceSystem* IntelligenceSystem::GetInstance(eng::UiLayer* layer) {
    IntelligenceSystem* system = getInstance();
    // Once the panel is loaded the layer no longer matters. If loading fails the system is
    // returned all the same, and the next call tries again.
    if (!system->panel.isLoaded() && system->panel.standOn(layer)) system->bindPanel();
    return system;
}

// -- The list

// The display stops asking for the troops while the menu hides it, and their rows tell what they do.
void IntelligenceSystem::askForList(int screen) {
    if (isActive()) refreshCity(section::Troops, then::TroopPanel);
    hub().DoRefreshIntelligence(screen);
}

void IntelligenceSystem::RefreshList() {
    listWanted = true;
    askForWantedList();
}

// The server takes one such request at a time. However many wishes have come meanwhile, one list serves them.
void IntelligenceSystem::askForWantedList() {
    if (!listWanted || !mayAsk()) return;
    // Cleared before asking, so that a wish made while the answer is under way leads to one more
    // request.
    listWanted = false;
    showSmallMask();
    askForList(then::Intelligence);
}

void IntelligenceSystem::DoRefreshList() {
    // Lets OnTimeUp ask again, though only after its countdown.
    refreshPending = false;
    if (isActive()) {
        hideSmallMask();
        if (tab == ArmyTab) DoloadArmyStatusShow();
        if (tab == EnemyTab) FilterListByType(listedKinds, false);
        if (tab == HistoryTab)
            hub().DoGetFightResultList(0, then::Nothing); // its entries went with the old list
    }
    FightCommandCache::getInstance()->removeCacheExept(Util::GetFightIDs());
    if (hub().map) hub().map->RemoveAllFightIcon();
    noteEndedDeeds();
    if (ToolMenu* tools = ToolMenu::existing()) tools->followFight();
    RefreshDraggablePanel();
}

// Battles, and marches that lead elsewhere than home.
static std::vector<int64_t> deedsUnderWay() {
    std::vector<int64_t> deeds;
    // A march that turns home drops out here, so its deed counts as ended at that moment and not
    // when the troop arrives.
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->isFight() || (entry->isMarch() && !Util::IsBack(entry.get())))
            deeds.push_back(entry->subjectId);
    return deeds;
}

// Land may have changed hands or got a camp, which the server doesn't tell unasked.
void IntelligenceSystem::noteEndedDeeds() {
    // Compares the last list with the new one. From 7 and 9 to 9 and 12, deed 7 has ended and the
    // land is fetched; from 9 to 9 and 12 nothing is, nor after the first list, when there is
    // nothing to miss.
    const std::vector<int64_t> before = std::exchange(knownDeeds, deedsUnderWay());
    const auto goesOn = [this](int64_t deed) { return std::ranges::count(knownDeeds, deed) > 0; };
    if (std::ranges::all_of(before, goesOn)) return;
    refreshCity(section::CityState | section::CityTimers | section::WildLands, then::CityAndTroops);
    if (hub().map) hub().map->ProcRefreshMapEvent({});
}

void IntelligenceSystem::DoRefreshListTimeup() {
    ReleaseIntelListItems();
    FindAndReplaceTimeupRows();
    refreshPending = false;
}

// -- Its clocks

void IntelligenceSystem::refreshTimer() {
    // Must precede refreshRowTimes, which sets it anew, and OnTimeUp must follow both passes, as
    // it reads their results.
    cameHome = false;
    const bool ranOut = refreshRowTimes();
    // A copy of the entry, so it can still be shown after the list has been replaced.
    if (selected) view.army.item.showTime(*selected);
    if (!inTutorial) panel.refreshTimer();
    if (ranOut || panel.rowRanOut) OnTimeUp();
}

bool IntelligenceSystem::refreshRowTimes() {
    // In the tutorial the local clock counts as the server's.
    const int64_t offset = inTutorial ? 0 : serverOffset();
    bool ranOut = false;
    view.menu.eachClock([&](View clock, const UserIntelligence& entry) {
        const bool over = Util::IsTimeUp(&entry, offset, 0);
        // A march to a fight whose time is over reads as waiting, until a new list tells what
        // became of it.
        clock.text(over && Util::IsFightMarch(&entry) ? text("intel", "waiting")
                                                      : Util::RemainTimeString(&entry, offset));
        ranOut |= over;
        cameHome |= over && Util::IsComingHere(&entry);
    });
    return ranOut;
}

void IntelligenceSystem::OnTimeUp() {
    constexpr int Patience = 10; // seconds, with a server that is late
    if (inTutorial) return onTutorialMarchArrived();
    if (refreshPending) return;
    // Called each second while something is overdue. After a request the answer clears
    // refreshPending; if a clock is still over, ten calls count down from 10 and the eleventh asks
    // again.
    if (refreshCountdown > 0) return void(--refreshCountdown);
    refreshCountdown = Patience;
    refreshPending = true;
    askForList(then::IntelligenceWhenDue);
    if (std::exchange(cameHome, false) || panel.rowCameHome) onArmyBack(currentCityId());
}

void IntelligenceSystem::CheckIntelList() {
    // Goes through the whole store, so it also finds returning marches that have no row in the
    // menu or the panel.
    for (const auto& [id, entry] : store().GetIntelMap())
        if (Util::IsBack(entry.get()) && Util::IsTimeUp(entry.get(), serverOffset(), 2))
            onArmyBack(currentCityId());
}

void IntelligenceSystem::onArmyBack(int64_t cityId) {
    hub().DoRefreshData(section::CityState | section::CityOfficers | section::Armies, cityId, then::CityInfo,
                        0);
}

// -- Alarms and unread reports

void IntelligenceSystem::UpdateAlarm() {
    // Stands before the early return, or a waiting wish would be tried again only while an alarm
    // is new.
    askForWantedList();
    ++ticks;
    if (std::ranges::none_of(alarms, [](const auto& alarm) { return alarm.second; })) return;
    showBadge(badge::Alarm, panel.intelButton);
    panel.switchButton.lit(ticks % 2);
}

void IntelligenceSystem::silenceAlarms() {
    for (auto& [id, isNew] : alarms) isNew = false;
    // Needed because UpdateAlarm now returns early and would leave the switch lit if the last tick
    // had lit it.
    panel.switchButton.lit(false);
}

void IntelligenceSystem::ShowReadRemind(bool unread) {
    if (!unread) return hideBadges({badge::ReportsSwitch, badge::ReportsMenu, badge::History});
    // The menu's button lies inside the body and is hidden with it, so the switch carries the
    // badge while the body is closed.
    if (!panel.body.shown()) showBadge(badge::ReportsSwitch, panel.switchButton);
    showBadge(badge::ReportsMenu, panel.menuButton);
    showBadge(badge::History, view.menu.historyTab);
}

// -- The numbered tutorial

void IntelligenceSystem::onTutorialMarchBegin() {
    closeFrame(); // the arrow is to point at the panel
    auto march = Util::GetFakeMarchIntelligence();
    // Read before the move below, which leaves the pointer empty.
    const int64_t id = march->id;
    // Opens the body first, since the button that the arrow points at belongs to it.
    panel.setMode(IntelligencePanelDraggable::News);
    UI_Guide::getInstance()->showguide(panel.menuButton);
    store().InsertUserIntelByID(id, std::move(march));
    RefreshDraggablePanel();
    // After the refresh, so that the pretended march has the first row whatever the refresh put
    // there.
    panel.SetRow(0, store().GetIntelByID(id));
    SetToTutorialMode();
}

void IntelligenceSystem::onTutorialMarchArrived() {
    replaceEntriesBy(Util::GetFakeFightIntelligence());
    // Lists the pretended fight before the guide moves on, as the arrow needs its row.
    FilterListByType(bitOf(MapFight), false);
    guideOnTo(view.menu.firstRow());
}

void IntelligenceSystem::onTutorialFinal() {
    store().ClearUserIntel();
    UI_Guide::getInstance()->finishguide();
    panel.setMode(IntelligencePanelDraggable::Collapsed);
}
