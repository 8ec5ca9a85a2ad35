/*
 * City selection, success and label callbacks return without changing the menu.
 */
#include "game/ui/city/ResourceTransportMenu.h"

void ResourceTransportMenu::DoSelectCity() {}
void ResourceTransportMenu::OnSuccess() {}
void ResourceTransportMenu::OnLabelChanged() {}
