#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>
#include <string>

namespace eng {
class Widget;
}

// The government building.
class UI_Government : public Single<UI_Government> {
public:
    void showMenu();
    bool isLoaded() const;
    void ShowCityOfficer();
    void ShowWoundDetail();
    void onRecovery(int army, int count);
    void OnTaxChanged();
    void OnLabelChanged();
    void OnChooseOfficer(int64_t officerId);
    void closeMenu();
    eng::Widget* guideWidget(const std::string& step) const;
};
