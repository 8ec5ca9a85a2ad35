/*
 * Empty mini-map bodies: loading, running and capital markers change nothing, and both event
 * handlers return 0 whatever node or points they get.
 */
#include "game/map/CMiniMap.h"

void CMiniMap::LoadMiniMap(const std::string&) {}
void CMiniMap::Run(float) {}
void CMiniMap::Pause(bool) {}
void CMiniMap::RefreshView(int, int) {}
int CMiniMap::ProcReleaseEvent(eng::Node*, const eng::Point&) { return 0; }
int CMiniMap::ProcDragEvent(eng::Node*, const eng::Point&, const eng::Point&) { return 0; }
void CMiniMap::SetCapital(int, int) {}
void CMiniMap::ClearClubCapital() {}
void CMiniMap::AddClubCapital(int, int, const std::string&, bool) {}
