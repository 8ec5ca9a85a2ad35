/*
 * The defence list is not read, and closing does nothing.
 */
#include "game/ui/city/army/UI_CityDefence.h"

void UI_CityDefence::OnGetCityDefence(const std::vector<int>&) {}
void UI_CityDefence::CloseMenu() {}
