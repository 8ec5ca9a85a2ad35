/*
 * City view whose building, upgrade and timer actions do nothing. Its queries report an idle city:
 * not shown, no managed building, no selected timer and no placed widget.
 */
#include "game/ui/city/UI_City.h"

void UI_City::showcity() {}
void UI_City::hidecity() {}
// False even directly after showcity, as no visibility flag is kept.
bool UI_City::isShown() const { return false; }
void UI_City::update() {}
void UI_City::loadbuildingdata() {}
void UI_City::showupgradelist() {}
void UI_City::SmartTimerFinish() {}
void UI_City::buildmanager(eng::Widget*) {}
void UI_City::buildupgrade(bool) {}
void UI_City::doaccelerate() {}
void UI_City::docancel() {}
void UI_City::dodegradebuilding() {}
void UI_City::stoptimer() {}
bool UI_City::resetstatus() { return false; }
void UI_City::TouchHUDToCloseBuildMode() {}
UserBuilding* UI_City::getmanagebuilding() const { return nullptr; }
const _timer* UI_City::selectedTimer() const { return nullptr; }
// Null for any index; test it before reading a position from it.
eng::Widget* UI_City::placedBuilding(int) const { return nullptr; }
// The shared touch handlers swallow the point, so a drag moves nothing in the city.
void UI_City::shareTouchBegan(const eng::Point&) {}
void UI_City::shareTouchMoved(const eng::Point&) {}
void UI_City::shareTouchEnded(const eng::Point&) {}
void UI_City::shareTouchCanceled(const eng::Point&) {}
void UI_City::shareTouchesMoved(const eng::Touch&, const eng::Touch&) {}
