/*
 * Takes guide calls and does nothing with them: no arrow is drawn, no text written and no flag
 * kept.
 */
#include "game/ui/UI_NewGuide.h"

void UI_NewGuide::showNewGuide(const std::string&) {}
void UI_NewGuide::hideNewGuide() {}
void UI_NewGuide::closemenu() {}
void UI_NewGuide::showGuideArrow(eng::Widget*, const std::string&) {}
void UI_NewGuide::GuideArrowIsClicked(eng::Widget*, const std::string&) {}
// False even right after setMGuideFlag with the same name, since nothing is stored.
bool UI_NewGuide::getMGuideFlag(const std::string&) const { return {}; }
void UI_NewGuide::setMGuideFlag(const std::string&) {}
void UI_NewGuide::showguidearea(int, int, int, int, int) {}
void UI_NewGuide::hideguide() {}
void UI_NewGuide::showtextin() {}
void UI_NewGuide::showtextout() {}
// Null, so a caller must check the layer before adding to it.
eng::UiLayer* UI_NewGuide::stage() const { return {}; }
void UI_NewGuide::initcontrols() {}
void UI_NewGuide::guidetouch(eng::Widget*, int) {}
void UI_NewGuide::goOnFrom(const std::string&) {}
void UI_NewGuide::writeLines(const std::string&) {}
