/*
 * Reports itself as not loaded, and an army refresh changes nothing.
 */
#include "game/ui/city/army/UI_Garrison.h"

bool UI_Garrison::isLoaded() const { return false; }
void UI_Garrison::onrefresharmydata() {}
