#include "game/ui/UI_NewGuide.h"

bool UI_NewGuide::getMGuideFlag(const std::string&) const { return false; }
void UI_NewGuide::showNewGuide(const std::string&) {}
void UI_NewGuide::showGuideArrow(eng::Widget*, const std::string&) {}
void UI_NewGuide::GuideArrowIsClicked(eng::Widget*, const std::string&) {}
void UI_NewGuide::closemenu() {}
