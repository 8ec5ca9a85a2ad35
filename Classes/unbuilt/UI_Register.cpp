/*
 * Neither the menu nor the requests do anything here, and the callbacks ignore the result they are
 * given, be it a flag or a code.
 */
#include "game/ui/UI_Register.h"

void UI_Register::showMenu() {}
void UI_Register::closeMenu() {}
void UI_Register::run() {}
void UI_Register::runGetCode() {}
void UI_Register::loginFailed() {}
void UI_Register::setrequestingflag(bool) {}
void UI_Register::getTokenCallback(bool) {}
void UI_Register::requestVerifacitonCallback(bool) {}
void UI_Register::registerNewuserCallback(int) {}
void UI_Register::resetPasswordCallback(bool) {}
