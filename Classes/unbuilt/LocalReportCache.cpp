/*
 * RequestReport ignores its arguments and fetches nothing, so no report follows.
 */
#include "game/fight/LocalReportCache.h"

void LocalReportCache::RequestReport(int64_t, int) {}
