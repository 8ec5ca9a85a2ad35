/*
 * Builds the HUD as a Screen from "ui_hud.json" and leaves the rest inert: refreshes, city panels,
 * tools and guide callbacks return without touching a widget. Only the constructor passes anything
 * on, so whatever the HUD does beyond these bodies comes from its Screen base.
 */
#include "game/ui/HUD.h"

HUD::HUD() : Screen("ui_hud.json", 2000) {}
HUD::~HUD() = default;
// Reports success without calling initcontrols, so true does not mean that the controls were
// looked up.
bool HUD::init() { return true; }
void HUD::initcontrols() {}
// Null for any index, as with tool below; check the pointer before using it.
eng::Widget* HUD::control(int) const { return nullptr; }
eng::Widget* HUD::tool(int) const { return nullptr; }
void HUD::Run(float) {}
void HUD::systemtimerefresh() {}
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
void HUD::SetIncity() {}
void HUD::SetTimerList() {}
void HUD::SetOutCityInfo() {}
void HUD::CheckAllHUDControllsEnable() {}
void HUD::SetOutcity(const std::string&, const std::string&, const std::string&, const std::string&,
                     const std::string&) {}
void HUD::SetCommanderHead(int) {}
void HUD::RemindAboutQuest() {}
void HUD::management() {}
void HUD::ShowCityManageButtons() {}
void HUD::HideCityManageButtons() {}
void HUD::showtools(int, eng::Widget*) {}
void HUD::hidetools() {}
void HUD::MoveTools(eng::Widget*) {}
void HUD::SetToolsVisibleByBuildingMove(bool, eng::Widget*) {}
void HUD::CancelBuildMode() {}
void HUD::DiamondConfirmCallback() {}
void HUD::ItemAccelerateBuildingCallBack() {}
void HUD::doinguidemode() {}
void HUD::doinguidemodecallback() {}
