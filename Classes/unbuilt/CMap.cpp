/*
 * Gives CMap bodies that take their arguments and do nothing, so code that drives the map can link
 * and run while no map state changes here. The three loaders report false, so a caller that checks
 * the result takes its failure path. Touch, zoom, icon and arrow calls return at once, and nothing
 * passed in is read or kept.
 */
#include "game/map/CMap.h"

bool CMap::Load(const std::string&) { return false; }
bool CMap::Reload(const std::string&) { return false; }
bool CMap::LoadAreaInfo(const std::string&) { return false; }
void CMap::cleanMap() {}
void CMap::Run(float) {}
void CMap::RunPosition() {}
void CMap::Draw(int, int) {}
void CMap::RefreshView() {}
void CMap::ProcTouchDownEvent(eng::Node*, const eng::Point&) {}
void CMap::ProcHoldEvent(eng::Node*, const eng::Point&) {}
void CMap::ProcReleaseEvent(eng::Node*, const eng::Point&) {}
void CMap::ProcDragEvent(eng::Node*, const eng::Point&, const eng::Point&, int) {}
void CMap::ProcRefreshMapEvent(const eng::Point&) {}
void CMap::ZoomIn(float) {}
void CMap::ZoomOut(float) {}
void CMap::stopTracking() {}
void CMap::MovotoTarget(int, int) {}
void CMap::MoveToTroop(int64_t) {}
void CMap::ShowFocusOnPos(int, int) {}
void CMap::HideFocus() {}
// Answers 0 for any index, negative ones included, because the argument is never looked at.
int CMap::getGridType(int) const { return 0; }
void CMap::BrushWithRuber(int, int, int, int, int) {}
void CMap::BrushWithSingleIndex(int, int, int, int, int, int) {}
void CMap::ClearGridLevel(int) {}
void CMap::SetGridFlag(int, bool) {}
void CMap::AddGridIcon(int, int, int) {}
void CMap::RemoveGridIcon(int, int, int) {}
void CMap::RemoveAllFightIcon() {}
void CMap::SetCapital(int, int, const std::string&) {}
void CMap::AddArrow(int64_t, int, const std::vector<int>&, int64_t, int64_t) {}
void CMap::ClearArrow() {}
void CMap::ShowArrow(const std::vector<int>&) {}
void CMap::ShowEdge(int, int, int, int) {}
