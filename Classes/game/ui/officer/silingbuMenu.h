#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>
#include <string>

namespace eng {
class Widget;
}

// The headquarters: all officers of the player.
class silingbuMenu : public Single<silingbuMenu> {
public:
    void showsilingbu();
    void showskillpage();
    void showofficerstatuspage(int64_t officerId);
    void showAccPoint();
    void onRefreshOfficerList();
    void onUpdateOfficer(bool success);
    void onAddPoint();
    void closesilingbu();
    eng::Widget* guideWidget(const std::string& step) const;

    int page = 0; // 1 while the skill page is up
    int64_t selectedOfficer = 0;
};
