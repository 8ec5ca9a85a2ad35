/*
 * Builds the guide as a Screen from "ui_guide.json" and then shows nothing: isguiding stays false,
 * even after showguide.
 */
#include "game/ui/UI_Guide.h"

bool UI_Guide::isguiding() { return {}; }
void UI_Guide::showguide(eng::Widget*) {}
void UI_Guide::hideguide() {}
void UI_Guide::finishguide() {}
UI_Guide::UI_Guide() : Screen("ui_guide.json", 90000) {}
void UI_Guide::initcontrols() {}
void UI_Guide::guidetouch(eng::Widget*, int) {}
void UI_Guide::speak(const Speech&, eng::Point, const std::string&, bool) {}
