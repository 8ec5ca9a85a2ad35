#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserSelfInfo.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/fight/scene/FightLayer.h"
#include "game/net/CMainLoop.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_NewBuildMenu.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/city/army/UI_ArmyFactory.h"
#include "game/ui/city/army/UI_Wall.h"
#include "game/ui/city/techCenterMenu.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/kit/say.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/officer/UI_ChooseSkill.h"
#include "game/ui/shop/UI_Emall.h"
#include "game/ui/shop/UI_Item.h"
#include "game/ui/start/UI_NewUser.h"
#include "game/ui/start/UI_Register.h"
#include "game/ui/start/UpdateManager.h"
#include "game/ui/tutorial/UI_LeaveNewbie.h"
#include "game/ui/tutorial/UI_NewGuide.h"

#include <map>

// What happens when the player confirms a box, or refuses, by the number of the box. All others only close.

namespace {

constexpr int Reconnect = 233;
constexpr int LeaveNewbieItem = 300206, NeutralityPolicy = 14;

const UserSelfInfo& self() { return *QV7UserDataSys::GetInstance()->GetSelfInfo(); }
int64_t city() { return self().currentCityId; }

void closeFrame() { UI_Commonbg::getInstance()->closemenu(false); }

void openMall() {
    closeFrame();
    UI_Emall::getInstance()->showemallmenu();
}

void abandonGrid(bool isCity) {
    UIMarch* march = UIMarch::getInstance();
    const UserCity* from = QV7UserDataSys::GetInstance()->GetCurrentCity();
    hub().DoDestroyGrid(march->selectedGrid, from ? from->region : 0, isCity);
    march->abandonsCity = isCity;
    if (isCity) march->closemarchmenu();
}

void endBattle() {
    FightSysManager::getInstance()->curstate = 0;
    const eng::Layer* layer = FightLayer::getInstance()->layer;
    if (layer && layer->visible()) FightSysManager::getInstance()->exitSystem();
}

void stopWorkOnBuilding() {
    UI_City* view = UI_City::getInstance();
    if (!view->resetstatus()) return;
    view->stoptimer();
    view->selectedBuilding = nullptr;
    HUD::getInstance()->hidetools();
}

void leaveGroup(const UI_Warning& box) {
    hub().DoClubOP(self().getPlayerClubID(), 5, self().getPlayerID(), "", "", box.paramInt1, 0, 107);
}

void leaveNewcomersIsland() {
    UI_Item::getInstance()->chosenItem = LeaveNewbieItem;
    hub().DoUseItem(LeaveNewbieItem, 104, city(), int64_t(0));
    UI_LeaveNewbie::getInstance()->closemenu();
    UI_Mask::getInstance()->showbigmask();
}

void hire(const UI_Warning& box) {
    UI_Mask::getInstance()->showbigmask();
    hub().DoHireOfficer(city(), box.paramLong1, int(box.paramLong2), false);
}

void forgetSkill(const UI_Warning& box) {
    if (const UserOfficer* officer = QV7UserDataSys::GetInstance()->GetUserOfficerByID(box.paramLong1))
        hub().DoForgetOfficerSkill(city(), box.paramLong1, officer->skill);
}

const std::map<int, void (*)(const UI_Warning&)> sureActions = {
    {6, [](auto&) { openMall(); }},
    {17,
     [](auto&) {
         UI_ArmyFactory::getInstance()->DoCancel();
         UI_Wall::getInstance()->DoCancel();
     }},
    {18, [](auto&) { abandonGrid(false); }},
    {20, [](auto&) { abandonGrid(true); }},
    {24, hire},
    {25,
     [](auto&) {
         UIMarch::getInstance()->closemarchmenu();
         HUD::getInstance()->showcity();
     }},
    {39, [](auto&) { UI_City::getInstance()->dodegradebuilding(); }},
    {47,
     [](auto&) {
         UI_NewBuildMenu::getInstance()->closemenu();
         UI_Policy::getInstance()->showmenubytype(1);
     }},
    {52, [](auto&) { hub().DoReconnet(true); }},
    {69, [](auto& box) { hub().DoHireOfficer(box.paramLong1, box.paramLong2, 1, true); }},
    {70, [](auto&) { closeFrame(); }},
    {79, [](auto&) { endBattle(); }},
    {85,
     [](auto&) {
         hub().DoCancelPolicy(NeutralityPolicy, 1);
         UI_Policy::getInstance()->chosenPolicy = NeutralityPolicy;
     }},
    {93, [](auto&) { UIMarch::getInstance()->callback_dobuildmilitarybase(); }},
    {105, [](auto&) { UI_Battle::getInstance()->showDialogue(); }},
    {110,
     [](auto&) {
         UI_ChooseSkill::getInstance()->CloseChooseSkillMenu();
         openMall();
     }},
    {121, [](auto& box) { hub().DoHealWounded(city(), box.paramInt1); }},
    {127, [](auto&) { stopWorkOnBuilding(); }},
    {129, [](auto&) { UI_NewUser::getInstance()->playNextTalk(); }},
    {131, [](auto&) { UI_NewGuide::getInstance()->showNewGuide("guide1"); }},
    {139, [](auto&) { UI_Policy::getInstance()->DoCancelPolicy(); }},
    {141,
     [](auto&) {
         closeFrame();
         UI_SocialInfo::getInstance()->showSocialInfo(2, 1);
     }},
    {150, [](auto&) { techCenterMenu::getInstance()->DoCancel(); }},
    {151, leaveGroup},
    {161, [](auto&) { leaveNewcomersIsland(); }},
    {162, [](auto&) { UI_LeaveNewbie::getInstance()->closemenu(); }},
    {185, [](auto&) { UI_Item::getInstance()->onReloadMap(); }},
    {194, leaveGroup},
    {195, [](auto&) { hub().restartGame(false); }},
    {207, [](auto&) { HUD::getInstance()->ShowCityWhenCurrentCityLost(); }},
    {208, leaveGroup},
    {211, forgetSkill},
    {214, [](auto&) { UpdateManager::getInstance()->UpdateResources(); }},
    {216, [](auto&) { UIMarch::getInstance()->callback_DoUpgradeToCity(); }},
    {219, [](auto&) { UI_Battle::getInstance()->startbattlefight(); }},
    {225, [](auto&) { UpdateManager::getInstance()->downloadCompleteResources(); }},
    {228, [](auto&) { UIMarch::getInstance()->onDoSureOnlyFlightMarch(); }},
    {Reconnect, [](auto&) { hub().DoReconnectByMask(); }},
    {235, [](auto&) { UI_Register::getInstance()->loginFailed(); }},
};

} // namespace

void UI_Warning::doSure() {
    const auto action = sureActions.find(currentId);
    if (action != sureActions.end()) action->second(*this);
}

void UI_Warning::doCancel() {
    if (currentId != Reconnect) return;
    UI_Mask::getInstance()->hidemask(1);
    hub().restartGame(false);
}

// Codes 1 to 25 of a refused march.
void UI_Warning::showMessageBoxbyErrorList(int error) {
    static constexpr int messages[] = {50, 51, 52, 53, 54, 55,  56,  57,  58, 59,  60,  61, 7,
                                       62, 63, 64, 65, 34, 106, 107, 108, 84, 192, 248, 249};
    if (error < 1 || error > int(std::size(messages))) return;
    const int message = messages[error - 1];
    say(message, message == 52 || message == 61 ? Information : Notice);
}
