/*
 * Refreshing the troops and closing both do nothing, so either may come first.
 */
#include "game/ui/march/UI_PassInfo.h"

void UI_PassInfo::OnRefreshPassTroop() {}
void UI_PassInfo::CloseMenu() {}
