/*
 * Keeps no settings and plays no sound: the setters drop their values, and the getters answer
 * false or 0 each time. The shop calls likewise start no purchase and record no order. Only the
 * constructor passes something on, to Screen.
 */
#include "game/ui/UI_Setting.h"

void UI_Setting::showmenu() {}
void UI_Setting::closemenu() {}
// False even after SetUseMoneyNeedCheck(true).
bool UI_Setting::GetUseMoneyNeedCheck() const { return {}; }
void UI_Setting::SetUseMoneyNeedCheck(bool) {}
void UI_Setting::saveserverid(int) {}
// 0 whatever saveserverid() was given, so 0 here doesn't mean that a server 0 was chosen. The same
// holds for loadguardid().
int UI_Setting::loadserverid() { return {}; }
void UI_Setting::saveguardid(int) {}
int UI_Setting::loadguardid() const { return {}; }
void UI_Setting::setAEActive(bool) {}
void UI_Setting::setSEActive(bool) {}
void UI_Setting::PreloadSE() {}
void UI_Setting::PlaySE(const std::string&) {}
void UI_Setting::PlayFightSE(eng::Sprite*, float, const std::string&) {}
void UI_Setting::PlayFightDieSE(eng::Sprite*, float, const std::string&) {}
void UI_Setting::ChangeBGM(const std::string&) {}
void UI_Setting::ChangeBGM(int) {}
void UI_Setting::update() {}
void UI_Setting::onregistersuccess() {}
void UI_Setting::OnGetGift(bool) {}
// Returns without calling either success callback, so nothing may wait for one of them after this
// call.
void UI_Setting::buyProduct(const std::string&, const std::string&, const std::string&, const std::string&) {}
void UI_Setting::buyProductSuccessCallBack() {}
void UI_Setting::buyProductSuccessCallBackAndroid() {}
void UI_Setting::googleRechargeCallback(const std::string&, const std::string&) {}
void UI_Setting::runCheckRecharge() {}
void UI_Setting::runCheckOrder() {}
void UI_Setting::loadCheckingOrder() {}
void UI_Setting::addCheckingOrder(const std::string&, const std::string&, const std::string&) {}
void UI_Setting::removeCheckingOrder(const std::string&) {}
void UI_Setting::ResetAllLocalNotification() {}
void UI_Setting::AddNewLocalNotification(int, int) {}
void UI_Setting::showUrl(const std::string&) {}
// The layout's name and the number go to the base class; the controls aren't touched here.
UI_Setting::UI_Setting() : Screen("ui_zhanghu.json", 3000) {}
void UI_Setting::initcontrols() {}
void UI_Setting::createeditbox() {}
void UI_Setting::showaccountbox(int) {}
void UI_Setting::closeaccountbox() {}
void UI_Setting::changelabelstate(eng::EditBox*) {}
void UI_Setting::confirmAccount() {}
void UI_Setting::redeemGift() {}
void UI_Setting::ShowNotification() {}
void UI_Setting::CloseNotification() {}
void UI_Setting::applyVolumes() const {}
// The string taken by reference is left as the caller had it.
void UI_Setting::playLater(eng::Sprite*, float, std::string&, const std::string&) {}
void UI_Setting::saveOrders() const {}
void UI_Setting_Delegate::editBoxTextChanged(eng::EditBox*, const std::string&) {}
void UI_Setting_Delegate::editBoxReturn(eng::EditBox*) {}
