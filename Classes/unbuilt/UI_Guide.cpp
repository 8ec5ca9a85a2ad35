#include "game/ui/UI_Guide.h"

bool UI_Guide::isguiding() const { return false; }
int UI_Guide::getguideid() const { return 0; }
bool UI_Guide::getfailflag() const { return false; }
void UI_Guide::showguide(eng::Widget*) {}
void UI_Guide::finishguide() {}
