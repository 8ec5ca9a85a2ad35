#include "game/ui/city/UI_CityDefence.h"

void UI_CityDefence::OnGetCityDefence(const std::vector<int>&) {}
void UI_CityDefence::CloseMenu() {}
