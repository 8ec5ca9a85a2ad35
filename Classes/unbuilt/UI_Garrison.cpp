#include "game/ui/city/UI_Garrison.h"

bool UI_Garrison::isLoaded() const { return false; }
void UI_Garrison::onrefresharmydata() {}
