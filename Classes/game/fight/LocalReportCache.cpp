/*
 * Keeps reports in a map by id and sends each request either to a page, straight from the map, or
 * to the server with a note of who asked. A report normally counts as found only if its kind fits
 * too, so one of another kind under the same id is asked for anew. Practice is the exception.
 */
#include "game/fight/LocalReportCache.h"

#include "game/data/QV7UserDataSys.h"
#include "game/data/UserIntelligence.h"
#include "game/fight/FightPresenter.h"
#include "game/fight/model/InvestResultReport.h"
#include "game/fight/model/ReplayReport.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/net/CMainLoop.h"
#include "game/net/then.h"

using enum FightPresenter::Asker;

// The line of the intelligence list that tells of a report, or 0.
static int64_t entryOf(int64_t reportId) {
    // The list isn't searched by key, because the report's id is in subjectId; the first entry
    // that fits is taken.
    for (const auto& [id, entry] : QV7UserDataSys::GetInstance()->GetIntelMap())
        if (entry->subjectId == reportId) return entry->id;
    return 0;
}

void LocalReportCache::SaveReport(int64_t id, std::shared_ptr<ReportBase> report) {
    // A null report leaves the one already kept under this id in place.
    if (!report) return;
    report->setID(id);
    reports[id] = std::move(report);
}

std::shared_ptr<ReportBase> LocalReportCache::ofKind(int64_t id, int kind) const {
    const auto report = find(id);
    return report && report->getType() == kind ? report : nullptr;
}

std::shared_ptr<ReportBase> LocalReportCache::getReport(int64_t id, int kind) {
    const auto report = ofKind(id, kind);
    if (!report) hub().DoDownloadReport(id, kind, ForCache, ForCache);
    return report;
}

void LocalReportCache::RequestReport(int64_t id, int kind) {
    // This comes before ofKind, which would refuse it: a practice report is downloaded below as a
    // Battle, so its own type needn't be Practice.
    if (const auto report = find(id); report && kind == ReportBase::Practice)
        return DoLoadPracticeReport(report);
    if (const auto report = ofKind(id, kind)) return DoLoadReport(report);
    switch (kind) {
    case ReportBase::Practice:
        hub().DoDownloadReport(id, ReportBase::Battle, entryOf(id), ForPracticePage);
        break;
    case ReportBase::Quest: hub().DoRefreshNoFightReport(id, then::NoFightReport); break;
    case ReportBase::Transport: hub().DoRefreshTroop(id, then::TransportReport, 0); break;
    default: hub().DoDownloadReport(id, kind, entryOf(id), ForReportPage);
    }
}

void LocalReportCache::RequestSharedReport(int64_t id, int kind) {
    if (const auto report = ofKind(id, kind)) return DoLoadReport(report);
    // The 0 stands where RequestReport gives the entry: the intelligence list isn't searched for a
    // shared report.
    hub().DoDownloadReport(id, kind, 0, ForSharedReport);
}

void LocalReportCache::DoLoadReport(const std::shared_ptr<ReportBase>& report) {
    IntelligenceSystem* pages = IntelligenceSystem::GetInstance();
    if (!pages) return;
    // The page follows from the object's class, not from the kind asked for; a report of none of
    // these classes shows nothing.
    if (const auto spied = std::dynamic_pointer_cast<InvestResultReport>(report))
        pages->DoLoadInvestReportData(spied);
    else if (const auto quest = std::dynamic_pointer_cast<QuestReport>(report))
        pages->DoLoadQuestReportData(quest);
    else if (const auto battle = std::dynamic_pointer_cast<ReplayReport>(report))
        pages->DoLoadBattlefieldReportData(battle);
}

void LocalReportCache::DoLoadPracticeReport(const std::shared_ptr<ReportBase>& report) {
    if (IntelligenceSystem* pages = IntelligenceSystem::GetInstance())
        pages->DoLoadPracticeReportData(std::dynamic_pointer_cast<ReplayReport>(report));
}
