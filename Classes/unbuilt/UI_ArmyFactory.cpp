/*
 * Opening the factory menu calls notBuiltYet() whatever the id; refresh, recount and cancel do
 * nothing.
 */
#include "game/ui/city/army/UI_ArmyFactory.h"
#include "unbuilt/notBuiltYet.h"

void UI_ArmyFactory::showmanagemenu(int64_t) { notBuiltYet(); }
void UI_ArmyFactory::onrefresharmydata() {}
void UI_ArmyFactory::recounttimeandresources() {}
void UI_ArmyFactory::DoCancel() {}
void UI_ArmyFactory::update() {}
void UI_ArmyFactory::closemenu() {}
// Null for any name, leaving a guide no widget here.
eng::Widget* UI_ArmyFactory::guideWidget(const std::string&) const { return nullptr; }
