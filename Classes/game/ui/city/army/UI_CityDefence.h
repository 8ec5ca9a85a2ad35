#pragma once

#include "game/ui/kit/Single.h"

#include <vector>

// Which units defend the city.
class UI_CityDefence : public Single<UI_CityDefence> {
public:
    void OnGetCityDefence(const std::vector<int>& armies);
    void CloseMenu();
};
