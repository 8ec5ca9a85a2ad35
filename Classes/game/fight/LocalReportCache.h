#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

// Battle reports downloaded in this run.
class LocalReportCache : public Single<LocalReportCache> {
public:
    void RequestReport(int64_t reportId, int kind);
};
