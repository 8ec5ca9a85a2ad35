#pragma once

#include "game/fight/model/ReportBase.h"
#include "game/ui/kit/Single.h"

#include <map>
#include <memory>

// The reports that this player has downloaded. Kinds are those of ReportBase.
class LocalReportCache : public Single<LocalReportCache> {
public:
    static constexpr bool OfOnePlayer = true;

    // Gives the report this id, and drops the one that had it.
    void SaveReport(int64_t id, std::shared_ptr<ReportBase> report);
    void RemoveReport(int64_t id) { reports.erase(id); }
    // Null, and the report is asked for, when none of this kind is here.
    std::shared_ptr<ReportBase> getReport(int64_t id, int kind);
    // Asks for nothing: find<ReplayReport>(id).
    template<class Report = ReportBase> std::shared_ptr<Report> find(int64_t id) const {
        const auto found = reports.find(id);
        return found == reports.end() ? nullptr : std::dynamic_pointer_cast<Report>(found->second);
    }

    // Show a report on its page of the intelligence menu, at once or when it has come.
    void RequestReport(int64_t id, int kind);
    void RequestSharedReport(int64_t id, int kind);
    void DoLoadReport(const std::shared_ptr<ReportBase>& report);
    void DoLoadPracticeReport(const std::shared_ptr<ReportBase>& report);

private:
    std::shared_ptr<ReportBase> ofKind(int64_t id, int kind) const;

    std::map<int64_t, std::shared_ptr<ReportBase>> reports;
};
