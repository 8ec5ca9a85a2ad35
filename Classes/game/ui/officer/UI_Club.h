#pragma once

#include "game/ui/kit/Single.h"

#include <string>

class UserOfficer;
namespace eng {
class Widget;
}

// The officers' club.
class UI_Club : public Single<UI_Club> {
public:
    void showclubmenu();
    bool isLoaded() const;
    void OnDrink(int cost, int kind, int eventId);
    void OnHireOfficer();
    void OnRefreshClubOfficer();
    void OnRefreshEventOfficer(const UserOfficer* officer);
    void OnRefreshData();
    void showlefttime();
    void showfreeremind();
    void closeclubmenu();
    eng::Widget* guideWidget(const std::string& step) const;
};
