#pragma once

#include "game/data/kinds.h"

namespace intel {

// How a report is asked for. Only the first two are also kinds of report that a share line may name.
enum Request : int32_t { NoRequest, BattleRequest, SpyRequest, TroopRequest, PracticeRequest, FleeRequest };

// A filter of the list has a bit for each kind that passes. The kinds after the garrison result pass none.
constexpr uint32_t bitOf(int32_t kind) { return kind >= 1 && kind <= GarrisonResult ? 1u << (kind - 1) : 0; }
template<class... Kinds> constexpr uint32_t maskOf(Kinds... kinds) { return (bitOf(kinds) | ...); }

constexpr uint32_t Fights = maskOf(MapFight, ConquestFight);
constexpr uint32_t Marches =
    maskOf(PlunderMarch, ConquestMarch, SpyMarch, DispatchMarch, TransportMarch, MarchHome);
constexpr uint32_t Threats = Fights | maskOf(FightWarning, MarchWarning);
constexpr uint32_t BattleReports = maskOf(PlunderReport, ConquestReport);
constexpr uint32_t SpyReports = maskOf(SpyReport);
constexpr uint32_t History =
    BattleReports | SpyReports |
    maskOf(TransportResult, DispatchResult, PracticeResult, FleeReport, GarrisonResult);

} // namespace intel
