#include "game/ui/UI_Setting.h"

void UI_Setting::showmenu() {}
void UI_Setting::PreloadSE() {}
void UI_Setting::PlaySE(const std::string&) {}
void UI_Setting::ChangeBGM(int) {}
int UI_Setting::loadserverid() { return 0; }
int UI_Setting::loadserveridForAndroid() const { return 0; }
void UI_Setting::saveserverid(int) {}
int UI_Setting::loadguardid() { return 0; }
void UI_Setting::saveguardid(int) {}
bool UI_Setting::GetUseMoneyNeedCheck() const { return false; }
void UI_Setting::onregistersuccess() {}
void UI_Setting::OnGetGift(bool) {}
void UI_Setting::ResetAllLocalNotification() {}
void UI_Setting::buyProduct(const std::string&, const std::string&, const std::string&, const std::string&) {}
void UI_Setting::buyProductSuccessCallBack() {}
void UI_Setting::buyProductSuccessCallBackAndroid() {}
void UI_Setting::loadCheckingOrder() {}
void UI_Setting::removeCheckingOrder(const std::string&) {}
void UI_Setting::runCheckRecharge() {}
void UI_Setting::runCheckOrder() {}
void UI_Setting::showUrl(const std::string&) {}
