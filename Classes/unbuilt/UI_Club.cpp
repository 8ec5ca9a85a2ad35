/*
 * showclubmenu calls notBuiltYet(), and isLoaded stays false afterwards, so callers that test it
 * first skip their refresh.
 */
#include "game/ui/officer/UI_Club.h"
#include "unbuilt/notBuiltYet.h"

void UI_Club::showclubmenu() { notBuiltYet(); }
bool UI_Club::isLoaded() const { return false; }
void UI_Club::OnDrink(int, int, int) {}
void UI_Club::OnHireOfficer() {}
void UI_Club::OnRefreshClubOfficer() {}
// The officer pointer is not dereferenced here, so null is accepted.
void UI_Club::OnRefreshEventOfficer(const UserOfficer*) {}
void UI_Club::OnRefreshData() {}
void UI_Club::showlefttime() {}
void UI_Club::showfreeremind() {}
void UI_Club::closeclubmenu() {}
eng::Widget* UI_Club::guideWidget(const std::string&) const { return nullptr; }
