#pragma once

#include "game/ui/kit/Single.h"

// The player's mines.
class UI_Mining : public Single<UI_Mining> {
public:
    void showmining();
    void closemining();
    void onMiningLoaded();
    void onstartminingcallback();
};
