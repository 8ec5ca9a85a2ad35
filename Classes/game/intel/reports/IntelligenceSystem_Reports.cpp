/*
 * Opens reports, takes them in when they come, and leads on to the replay or back to the list.
 * ShowBattlefieldReport notes the id and request, then asks the cache; the answer arrives in one
 * of the DoLoad methods, either at once or much later. Most of these pass through takeReport,
 * which lifts the mask and checks that the page is still open. currentReport, currentReportId and
 * selected are shared by all of this, and they may be empty or no longer belong together when an
 * answer comes.
 */
#include "game/intel/IntelligenceSystem.h"

#include "game/data/UserTroop.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/LocalReportCache.h"
#include "game/fight/model/InvestResultReport.h"
#include "game/fight/model/ReplayReport.h"
#include "game/intel/common.h"
#include "game/intel/reports/UI_PracticeReport.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"

using namespace intel;

static LocalReportCache& cache() { return *LocalReportCache::getInstance(); }

// -- Opening

void IntelligenceSystem::ShowBattlefieldReport() {
    if (!selected) return;
    // A flight is answered with a message alone, and no report is asked for.
    if (selected->kind == FleeReport) return say(0, Information, text("intel", "intel_type_fleereport_text"));
    ShowBattlefieldReport(selected->subjectId, Util::GetReportRequestType(selectedEntry()));
}

void IntelligenceSystem::ShowPracticeReport() { ShowBattlefieldReport(); }

// A report that is in the cache is shown before this returns.
void IntelligenceSystem::ShowBattlefieldReport(int64_t reportId, int request) {
    // Without a selected entry only the shareable kinds can be opened, as they need no more than
    // an id.
    if (!isActive() || !(selected || Util::IsShareable(request))) return;
    HideIntelligenceSystemMenu();
    // Drops the old tables too, so the next report starts with a new one.
    closeEventDetailMenu();
    ShowEventDetail();
    // Both are set before asking, because the answer may come inside the call.
    // ReShowBattlefieldReport later asks again with the same pair.
    currentReportId = reportId;
    currentRequest = request;
    // Copies its values, since askUnderMask may run it after this method has returned.
    const auto ask = [=] { cache().RequestReport(reportId, request); };
    if (request == TroopRequest || request == FleeRequest) return askUnderMask(ask);
    // The mask goes up before the request: a cached report takes it down again within ask(), and
    // in the other order it would stay.
    showSmallMask();
    ask();
}

void IntelligenceSystem::ShowReportFromOutside(int64_t reportId, int kind, int returnTo) {
    if (!Util::IsShareable(kind)) return;
    ShowIntelligenceSystem();
    // Has to be set before the report is asked for, because DoLoadBattlefieldReportData reads it
    // to decide on the share button.
    openedFromOutside = true;
    returnMenu = returnTo;
    ShowBattlefieldReport(reportId, kind);
}

bool IntelligenceSystem::ShowLatestCityInvestResult(int cell) {
    std::optional<UserIntelligence> latest;
    // There is no early exit, so the last match in the map's order wins. The entry is copied and
    // doesn't depend on the store afterwards.
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->targetCell == cell && Util::IsInvestReport(entry.get())) latest = *entry;
    if (latest) ShowIntelligenceSystem();
    // Assigned even when nothing was found, which clears an older selection.
    selected = latest;
    TurnToBattlefieldReport();
    return latest.has_value();
}

void IntelligenceSystem::ReShowBattlefieldReport() {
    say(msg::ReportIncomplete, Information);
    // The cached copy has to go first, or the cache could answer with the same report again. The
    // exchange empties currentReport and still yields the id.
    if (currentReport) cache().RemoveReport(std::exchange(currentReport, nullptr)->getID());
    ShowBattlefieldReport(currentReportId, currentRequest);
}

void IntelligenceSystem::TurnToEventDetail() {
    HideIntelligenceSystemMenu();
    ShowEventDetail();
    TurnToRandomEvent();
}

void IntelligenceSystem::ShowEventDetail() {
    view.report.page.show();
    view.report.showButtons({});
}

// -- Leaving

void IntelligenceSystem::HideEventDetail() {
    view.report.page.hide();
    if (UI_PracticeReport* practice = UI_PracticeReport::existing()) practice->closemenu();
}

void IntelligenceSystem::closeEventDetailMenu() {
    HideEventDetail();
    view.report.ReleaseFightReport();
    view.report.ReleaseTransportReport();
}

void IntelligenceSystem::leaveReport() {
    currentReport.reset();
    currentReportId = currentRequest = 0;
    openedFromOutside ? closeFrame() : TurnToEventHistory();
}

void IntelligenceSystem::ItemDelete() {
    // Drops the report from the cache; the entry in the list isn't touched here.
    if (currentReport) cache().RemoveReport(std::exchange(currentReport, nullptr)->getID());
    TurnToEventHistory();
}

void IntelligenceSystem::leaveMissingReport(int64_t reportId) {
    // Id 0 fits whichever report is open. Another id must be the open one, so a late failure
    // doesn't throw the player out of the report he has turned to since.
    if (view.report.page.shown() && (!reportId || reportId == currentReportId)) TurnToEventHistory();
}

bool IntelligenceSystem::isReading(int64_t reportId) const {
    return view.report.page.shown() && currentReport && currentReport->getID() == reportId;
}

void IntelligenceSystem::OnDownloadreportFail() {
    leaveMissingReport(0); // its answer names none
    say(msg::BattleCannotOpen, Information);
    hub().DoRefreshIntelligence(then::Intelligence);
}

// -- What comes. It may be late: the player has left the page, or the menu.

bool IntelligenceSystem::takeReport(std::shared_ptr<ReportBase> report) {
    // Comes before the check of the page, or the mask would stay up once the player has left.
    hideSmallMask();
    if (!view.report.page.shown()) return false;
    // An empty report is stored as well and still gives true, so callers that need one test it
    // themselves.
    currentReport = std::move(report);
    return true;
}

void IntelligenceSystem::DoLoadBattlefieldReportData(std::shared_ptr<ReplayReport> report) {
    // takeReport stands first so that it runs for an empty report too. It gets a copy of the
    // pointer, and `report` stays usable below.
    if (!takeReport(report) || !report) return;
    view.report.showButtons({.back = !report->isShared(), .play = true, .share = !openedFromOutside});
    // Display refuses a battle of 0 turns, so the button isn't ready for one.
    view.report.playButton.ready(report->turn != 0);
    view.report.InitFightReport().showBattle(*report, selectedEntry());
}

void IntelligenceSystem::DoLoadQuestReportData(std::shared_ptr<QuestReport> report) {
    if (!takeReport(report) || !report) return;
    view.report.showButtons({.back = !report->isShared(), .play = true, .remove = !report->isShared()});
    view.report.playButton.ready(report->turn != 0);
    view.report.InitFightReport().showQuest(*report, selectedEntry());
}

void IntelligenceSystem::DoLoadInvestReportData(std::shared_ptr<InvestResultReport> report) {
    if (!takeReport(report) || !report) return;
    view.report.showButtons({.back = !report->isShared()});
    view.report.InitFightReport().showSpy(*report, selectedEntry());
}

void IntelligenceSystem::DoLoadPracticeReportData(std::shared_ptr<ReplayReport> report) {
    // An empty report is let through, since showmenu copes with null.
    if (!takeReport(report)) return;
    view.report.showButtons({});
    UI_PracticeReport::getInstance()->showmenu(report.get(), selected ? selected->id : 0);
}

void IntelligenceSystem::DoLoadDispatchReportData(std::shared_ptr<DispatchResultReport> report) {
    // Only keeps the report: neither the mask nor the page is touched.
    currentReport = std::move(report);
}

// These reports are troops as they were on arriving.
const UserTroop* IntelligenceSystem::takeTroopReport() {
    const UserTroop* troop = selectedTroop();
    // Null tells the callers to draw nothing: the page is closed or no entry is selected.
    if (!takeReport(Util::ParseTransportResult(troop)) || !selected) return nullptr;
    // With the troop gone there is nothing to show, so the page is left and the callers get null.
    if (!troop) leaveReport();
    return troop;
}

void IntelligenceSystem::DoLoadTransportReportData() {
    if (const UserTroop* troop = takeTroopReport())
        view.report.InitTransportReport().showArrival(*selected, *troop);
}

void IntelligenceSystem::DoLoadNoFightReportData() {
    if (const UserTroop* troop = takeTroopReport())
        view.report.InitTransportReport().showFlight(*selected, *troop);
}

// -- The replay

void IntelligenceSystem::Display() {
    if (!view.report.page.shown()) return;
    if (!currentReport) return ReShowBattlefieldReport();
    // The turns may have come in a new copy of the report.
    const int64_t id = currentReport->getID();
    if (auto fresh = cache().find(id)) currentReport = fresh;
    const auto battle = std::dynamic_pointer_cast<ReplayReport>(currentReport);
    // The cast gives null for a report that isn't a ReplayReport, and it is refused like one
    // without turns.
    if (!battle || battle->turn == 0) return say(msg::NothingToWatch, Information);
    // The turns have still to be fetched. This attempt ends here, and a later call starts again
    // from the top.
    if (!battle->hasDownloadReplay()) {
        say(msg::ReportIncomplete, Information);
        hub().DoDownloadReport(id, ReportBase::Battle, selected ? selected->id : 0, then::Report);
        return;
    }
    // Frames that can't be prepared mean the cached copy is of no use, so it is dropped and asked
    // for anew.
    if (!battle->PrepareFrames()) return ReShowBattlefieldReport();

    // From here on the screen is cleared for the replay. Every check stands above, so a refusal
    // leaves the city and the menu as they were.
    if (HUD* hud = hub().hud) hud->widgets().hide();
    UI_City::getInstance()->hidecity();
    SetIntelligenceSystemVisible(false);
    FightSysManager::StartReplay(battle);
}
