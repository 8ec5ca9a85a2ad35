/*
 * Login flow with its steps cut apart: no method calls the next, so loginsuccess does not lead to
 * enterGame. Servers and notices handed in are not kept.
 */
#include "game/ui/UI_Login.h"

void UI_Login::showmenu() {}
void UI_Login::endmenu() {}
void UI_Login::run() {}
void UI_Login::runstartmenu() {}
void UI_Login::enterGame() {}
void UI_Login::loginsuccess() {}
void UI_Login::updateSuccess() {}
void UI_Login::hideLoginLayout() {}
void UI_Login::newusercallback() {}
// Null for any id, even one just passed to addServerList.
const UI_Login::Server* UI_Login::getServerByID(int) const { return nullptr; }
void UI_Login::addServerList(const Server&) {}
void UI_Login::addLoginNoticeList(const LoginNotice&) {}
void UI_Login::refreshServerListSuccess() {}
void UI_Login::refreshLoginNoticeListSuccess() {}
void UI_Login::setaccountexistflag() {}
// False even after setaccountexistflag.
bool UI_Login::getaccountexistflag() const { return false; }
