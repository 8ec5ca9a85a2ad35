/*
 * Both ways of showing city info call notBuiltYet(); the refreshes do nothing.
 */
#include "game/ui/city/MenuCityinfo.h"
#include "unbuilt/notBuiltYet.h"

void MenuCityinfo::Show() { notBuiltYet(); }
void MenuCityinfo::ShowBriefInfo(int64_t) { notBuiltYet(); }
void MenuCityinfo::DoRefreshInfos(int) {}
void MenuCityinfo::DoRefreshBriefInfo() {}
