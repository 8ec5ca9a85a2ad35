#include "game/ui/HUD.h"

void HUD::init() {}
void HUD::Run(float) {}
void HUD::resetdeltatime(int64_t) {}
void HUD::onrefreshdata(int) {}
void HUD::refreshresource() {}
void HUD::refreshresourcebyaward(int, int, int, int, int, int, int) {}
void HUD::ShowCityInfo(int64_t) {}
void HUD::ShowCityWhenCurrentCityLost() {}
void HUD::playerinfoinit(bool) {}
void HUD::onclickcity(int64_t) {}
void HUD::showcity() {}
void HUD::showmap() {}
void HUD::SetTimerList() {}
void HUD::SetOutcity(const std::string&, const std::string&, const std::string&, const std::string&,
                     const std::string&) {}
void HUD::SetCommanderHead(int) {}
eng::Widget* HUD::commanderButton() const { return nullptr; }
void HUD::RemindAboutQuest() {}
void HUD::ShowCityManageButtons() {}
void HUD::showtools(int, eng::Widget*) {}
void HUD::hidetools() {}
void HUD::MoveTools(eng::Widget*) {}
void HUD::SetToolsVisibleByBuildingMove(bool, eng::Widget*) {}
void HUD::CancelBuildMode() {}
void HUD::DiamondConfirmCallback() {}
void HUD::ItemAccelerateBuildingCallBack() {}
void HUD::doinguidemode() {}
void HUD::doinguidemodecallback() {}
