#pragma once

#include "game/ui/kit/Single.h"

// Stationing troops on a cell.
class UI_Zhushou : public Single<UI_Zhushou> {
public:
    bool isLoaded() const;
    void onrefresharmydata();
    void OnLabelChanged();
    void closemenu();

    int garrisonLevel = 0;
    int garrisonPopulation = 0;
};
