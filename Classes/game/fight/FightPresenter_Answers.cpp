/*
 * Takes the answers of the fight server and leads each to the screen that waits for it.
 * ProcessCommand chooses a handler by command id; the handler has the body read into a report or a
 * turn. Openings and turns go on through hub(), while reports are first saved in the cache and
 * then shown according to the asker in "uiindex". A fight's end asks for its result, whose answer
 * comes back through here as well.
 */
#include "game/fight/FightPresenter.h"

#include "base/JsonView.h"
#include "base/bounded.h"
#include "game/data/DataCalls.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/LocalReportCache.h"
#include "game/fight/UI_FightResult.h"
#include "game/fight/campaign/UI_InviteFight.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/model/readReports.h"
#include "game/fight/scene/FightLayer.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/net/BaseResponse.h"
#include "game/net/CMainLoop.h"
#include "game/net/CommandId.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/kit/say.h"

namespace {

using enum FightPresenter::Asker;

LocalReportCache& cache() { return *LocalReportCache::getInstance(); }
UI_FightResult& resultScreen() { return *UI_FightResult::getInstance(); }

// The number that the request sent as uiindex, one of FightPresenter::Asker.
int askerOf(JsonView body) { return body["uiindex"].integer(); }
bool forAPage(JsonView body) { return askerOf(body) == ForReportPage || askerOf(body) == ForSharedReport; }
bool onScreen(JsonView body) { return FightSysManager::showsFight(body["reportid"].big()); }

void keep(const std::shared_ptr<ReportBase>& report, JsonView body) {
    report->setShared(askerOf(body) == ForSharedReport);
    cache().SaveReport(report->getID(), report);
}

// Saves whoever has asked, but loads only for a page; the other askers are served by the handlers
// afterwards, which pass just the id to the screens.
void keepAndShow(const std::shared_ptr<ReportBase>& report, JsonView body) {
    keep(report, body);
    if (forAPage(body)) cache().DoLoadReport(report);
}

void fightOpened(JsonView body) {
    // START_TIME is in milliseconds: 1000000 with 1005 on getNowinSec gives 5, positive when
    // getNowinSec is ahead. Without it the offset known already must do.
    const int64_t clockAhead = body.has("START_TIME")
                                   ? FightSysUtil::getNowinSec() - bounded(body["START_TIME"]) / 1000
                                   : dataCalls.timeOffset();
    // A fight opened anew is on screen already and must not begin a second time for the result
    // screen.
    if (!FightSysManager::showsFight(body["fid"].big())) resultScreen().fightBegins(body["fid"].big());
    hub().onFightBeginResponse(fight::readOpening(body, clockAhead));
}

void turnPlayed(JsonView body) {
    // The turn lives on the stack, so a receiver that needs it after this call has to copy it.
    Turninfo turn = fight::readTurn(body);
    hub().onFinishFightStepResopnse(&turn);
}

void fightEnded(JsonView body) {
    // The end of a fight that the player isn't looking at fetches no result.
    if (!onScreen(body)) return;
    resultScreen().fightEnds();
    const int64_t id = body["reportid"].big();
    const int end = FightSysManager::curFightlayer->endState;
    if (end == 1 || end == 2) resultScreen().SetDelayShowReportID(id);
    // ForResult comes back in the answer, and by it result() knows that the result screen is to
    // open.
    hub().DoDownloadFightResult(id, ReportBase::Battle, ForResult);
}

void reportMissing(JsonView body) {
    UI_Mask::getInstance()->hidemask(2);
    // Only a page was showing the intelligence entry, so a failed request by another asker leaves
    // the list alone. The message comes in either case.
    if (IntelligenceSystem* intelligence = IntelligenceSystem::GetInstance(); intelligence && forAPage(body))
        intelligence->leaveMissingReport(body["reportid"].big());
    say(msg::Failed, Notice);
}

void battleReport(JsonView body) {
    const auto report = fight::readBattleReport(body);
    keepAndShow(report, body);
    if (report->getType() != ReportBase::Battle) return;
    // This also serves the request that withTurns sends for a report it didn't find.
    if (askerOf(body) == ForCache && onScreen(body)) resultScreen().OnDataRefresh(report->getID());
    if (askerOf(body) == ForPracticePage) cache().DoLoadPracticeReport(report);
}

void spyReport(JsonView body) {
    const auto report = fight::readSpyReport(body);
    keepAndShow(report, body);
    if (askerOf(body) == ForCache)
        InviteFight::UI_InviteFight::getInstance()->showSpyReportArmy(report->getID());
}

void report(JsonView body) {
    if (body["rtype"].integer() == ReportBase::Battle) battleReport(body);
    if (body["rtype"].integer() == ReportBase::Spy) spyReport(body);
}

// While the last turn is still played, the battle screen opens the result itself afterwards.
void result(JsonView body) {
    keepAndShow(fight::readResult(body), body);
    if (askerOf(body) != ForResult || !onScreen(body)) return;
    resultScreen().SetDelayShowReportID(body["reportid"].big());
    if (FightSysManager::curFightlayer->endState) FightSysManager::curFightlayer->showResult();
}

// The turns go into the report that a page may be showing.
std::shared_ptr<ReplayReport> withTurns(JsonView body) {
    const int64_t id = body["reportid"].big();
    auto report = cache().find<ReplayReport>(id);
    // The turns don't wait for the rest of the report: they go into a bare one at once, and the
    // answer to this request arrives in battleReport.
    if (!report) {
        hub().DoDownloadReport(id, ReportBase::Battle, ForCache, ForCache);
        report = std::make_shared<ReplayReport>();
    }
    fight::readReplay(body, *report);
    return report;
}

void fullReport(JsonView body) {
    keepAndShow(withTurns(body), body);
    if (askerOf(body) == ForResult && onScreen(body))
        resultScreen().OnReportDataRefresh(body["reportid"].big());
}

// Whoever has touched the button twice may be watching by now: a second copy would begin anew.
void replay(JsonView body) {
    if (const auto known = cache().find(body["reportid"].big()); known && known->hasDownloadReplay()) return;
    const auto report = withTurns(body);
    // The mark makes the next answer for this report stop at the first line. fullReport doesn't
    // set it, so a replay asked for after a full report still gets through.
    report->setDownloadReplay(true);
    keep(report, body);
    IntelligenceSystem* intelligence = IntelligenceSystem::GetInstance();
    if (intelligence && intelligence->isReading(body["reportid"].big())) intelligence->Display();
}

} // namespace

// False as well while there is no battle screen or it has no report yet.
bool FightPresenter::isOpen(int64_t fightId) {
    FightLayer* layer = FightSysManager::curFightlayer;
    return layer && layer->GetFightReport() && layer->GetFightReport()->fightId == fightId;
}

void FightPresenter::ProcessCommand(boost::shared_ptr<BaseResponse> answer) {
    if (!answer) return;
    const JsonView body = answer->GetCommandBody();
    // Status 2 alone counts as failed here, but a fight result is taken only with status 1 and
    // otherwise dropped without a message.
    const bool failed = answer->GetCommandStatus() == 2;
    switch (answer->GetCommandId()) {
    case cmd::OpenFight:
        if (failed) FightSysManager::SetOpeningQuestFight(false); // or it would be asked for without end
        if (failed && FightSysManager::curFightlayer && FightSysManager::curFightlayer->isOver())
            return; // it was asked for anew in a silence, and its end has come before this
        // The exchange stands first so that it runs with each answer that gets here and clears the
        // memory. With fight 42 open and asked for anew, the first answer for 42 passes and a
        // second one is dropped.
        if (const int64_t id = body["fid"].big(); std::exchange(reopened, 0) == id || !isOpen(id))
            fightOpened(body);
        return;
    case cmd::FinishFightStep: return turnPlayed(body);
    case cmd::EndFightDiamond: return void(hub().onDiamondEnd(body["fid"].big(), body["PLAYER_ID"].big()));
    case cmd::EndFight: return fightEnded(body);
    case cmd::DownloadReport: return failed ? reportMissing(body) : report(body);
    case cmd::DownloadFightResult: return answer->GetCommandStatus() == 1 ? result(body) : void();
    case cmd::DownloadFightReport: return failed ? reportMissing(body) : fullReport(body);
    case cmd::DownloadReplay: return failed ? reportMissing(body) : replay(body);
    }
}
