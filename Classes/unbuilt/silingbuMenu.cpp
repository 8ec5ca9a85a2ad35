/*
 * Asking for the menu shows the player a notice; its pages and refreshes do nothing.
 */
#include "game/ui/officer/silingbuMenu.h"
#include "unbuilt/notBuiltYet.h"

void silingbuMenu::showsilingbu() { notBuiltYet(); }
void silingbuMenu::showskillpage() {}
void silingbuMenu::showofficerstatuspage(int64_t) {}
void silingbuMenu::showAccPoint() {}
void silingbuMenu::onRefreshOfficerList() {}
void silingbuMenu::onUpdateOfficer(bool) {}
void silingbuMenu::onAddPoint() {}
void silingbuMenu::closesilingbu() {}
// Null for every name, so a guide must check before it points at the widget.
eng::Widget* silingbuMenu::guideWidget(const std::string&) const { return nullptr; }
