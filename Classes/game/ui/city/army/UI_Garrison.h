#pragma once

#include "game/ui/kit/Single.h"

// The garrison of a city.
class UI_Garrison : public Single<UI_Garrison> {
public:
    bool isLoaded() const;
    void onrefresharmydata();
};
