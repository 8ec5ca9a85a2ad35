/*
 * Keeps no reminders: showing, hiding, checking and releasing do nothing.
 */
#include "game/ui/UI_Remind.h"

void UI_Remind::showremindbytype(int, eng::Widget*) {}
void UI_Remind::hideremindbytype(int) {}
void UI_Remind::checkManageRemind() {}
void UI_Remind::ReleaseRemindMap() {}
