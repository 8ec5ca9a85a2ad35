#pragma once

#include "game/ui/city/ResourceTransportMenu.h"

#include <cstdint>

// The panel that tells all about one of the player's cities.
class MenuCityinfo {
public:
    void Show();
    void ShowBriefInfo(int64_t cityId);
    void DoRefreshInfos(int flags);
    void DoRefreshBriefInfo();

    ResourceTransportMenu transport;
};
