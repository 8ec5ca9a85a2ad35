#include "game/ui/UI_Warning.h"

void UI_Warning::LoadWarning() {}
void UI_Warning::showMessageBox(int, int, const std::string&, const std::string&, const std::string&) {}
void UI_Warning::showMessageBoxbyErrorList(const std::vector<int>&) {}
void UI_Warning::showMessageBoxClub(const std::string&, const std::string&, const std::string&) {}
std::string UI_Warning::getWarningText(int) const { return {}; }
void UI_Warning::doSure() {}
void UI_Warning::closemenu() {}
bool UI_Warning::isShowing(int) const { return false; }
