/*
 * showMenu calls notBuiltYet() without marking the screen loaded, so isLoaded remains false.
 * Recovery, tax and officer choices are dropped.
 */
#include "game/ui/city/UI_Government.h"
#include "unbuilt/notBuiltYet.h"

void UI_Government::showMenu() { notBuiltYet(); }
bool UI_Government::isLoaded() const { return false; }
void UI_Government::ShowCityOfficer() {}
void UI_Government::ShowWoundDetail() {}
void UI_Government::onRecovery(int, int) {}
void UI_Government::OnTaxChanged() {}
void UI_Government::OnLabelChanged() {}
void UI_Government::OnChooseOfficer(int64_t) {}
void UI_Government::closeMenu() {}
// Null for any name; check before pointing a guide at it.
eng::Widget* UI_Government::guideWidget(const std::string&) const { return nullptr; }
