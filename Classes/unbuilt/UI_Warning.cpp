/*
 * Shows no message boxes: texts and error numbers are dropped, none are queued, and the touch
 * handlers do nothing. Only stage() passes its call on, to the base class.
 */
#include "game/ui/UI_Warning.h"

void UI_Warning::LoadWarning() {}
void UI_Warning::showMessageBox(int, int, const std::string&, const std::string&, const std::string&) {}
void UI_Warning::showMessageBoxbyErrorList(int) {}
// An empty string for every number, also one given to insertwarninglist() before.
std::string UI_Warning::getWarningText(int) const { return {}; }
void UI_Warning::insertwarninglist(int, GameWarning) {}
void UI_Warning::closemenu() {}
void UI_Warning::showMessageBoxClub(const std::string&, const std::string&, const std::string&) {}
bool UI_Warning::isDimming() const { return {}; }
eng::UiLayer* UI_Warning::stage() const { return Screen::stage(); }
void UI_Warning::initcontrols() {}
// A value-initialised Box, whatever the name; nothing is looked up in the layout.
UI_Warning::Box UI_Warning::bindBox(const char*) const { return {}; }
void UI_Warning::dress(const Box&, const std::string&, const std::string&, const std::string&) const {}
void UI_Warning::warningfunction(const WarningInfo&) {}
void UI_Warning::touchbutton(eng::Widget*, int) {}
void UI_Warning::touchbuttonclub(eng::Widget*, int) {}
void UI_Warning::warningcantouch1() {}
void UI_Warning::warningcantouch2() {}
void UI_Warning::warningcannottouch() {}
void UI_Warning::AfterWarningFadeOut() {}
void UI_Warning::doSure() {}
void UI_Warning::doCancel() {}
