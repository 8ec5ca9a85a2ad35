#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>
#include <string>

namespace eng {
class Widget;
}

// Training the army.
class UI_ArmyFactory : public Single<UI_ArmyFactory> {
public:
    void showmanagemenu(int64_t buildingId);
    void onrefresharmydata();
    void recounttimeandresources();
    void DoCancel();
    void update();
    void closemenu();
    eng::Widget* guideWidget(const std::string& step) const;
};
