/*
 * Runs what the confirmation or refusal of a box sets off. touchbutton() calls doSure() or
 * doCancel() once the box has begun to fade; doSure() prefers the box's own onYes and otherwise
 * looks the number up in sureActions, passing on the subject saved with the box. Apart from this,
 * showMessageBoxbyErrorList() turns the code of a refused march into a numbered message.
 */
#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/formulas/land.h"
#include "game/data/kinds.h"
#include "game/data/refusals.h"
#include "game/data/vocabulary.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/fight/scene/FightLayer.h"
#include "game/net/CMainLoop.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_NewBuildMenu.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/kit/lesson.h"
#include "game/ui/kit/order.h"
#include "game/ui/kit/say.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/officer/UI_ChooseSkill.h"
#include "game/ui/shop/UI_Emall.h"
#include "game/ui/shop/UI_Item.h"
#include "game/ui/start/UI_NewUser.h"
#include "game/ui/start/UI_Register.h"
#include "game/ui/start/UpdateManager.h"
#include "game/ui/tutorial/UI_LeaveNewbie.h"
#include "game/ui/tutorial/steps.h"

#include <map>

// What happens when the player confirms a box, or refuses, by the number of the box. All others only close.

namespace {

void closeFrame() { UI_Commonbg::getInstance()->closemenu(false); }

void openMall() {
    closeFrame();
    UI_Emall::getInstance()->showemallmenu();
}

void endBattle() {
    // The state goes to Idle even when there is no battle layer to leave; the layer is told to
    // exit only if it exists and is loaded.
    FightSysManager::curstate = FightSysManager::Idle;
    if (FightLayer* battle = FightSysManager::curFightlayer; battle && battle->isLoaded())
        battle->exitSystem();
}

void leaveNewcomersIsland() {
    // Closes the dialog and then uses a TransferOrder; StayingOnIsland in the table below does the
    // closing alone.
    UI_LeaveNewbie::getInstance()->closemenu();
    UI_Item::getInstance()->useItemServer(formulas::TransferOrder);
}

void hire(const BoxSubject& box) {
    // The lambda owns copies of the subject and of the city current at this moment, so it depends
    // on neither the box nor the city staying the same.
    order([box, city = currentCityId()] {
        return hub().DoHireOfficer(city, box.paramLong1, int(box.paramLong2), false);
    });
}

// These are plain function pointers: an action can't capture anything and takes what it needs from
// the subject or from the game's singletons. A number may stand here once, since the map keeps a
// single entry for a key.
const std::map<int, void (*)(const BoxSubject&)> sureActions = {
    {msg::NoDiamonds, [](auto&) { openMall(); }},
    {msg::AskHire, hire},
    {msg::MarchNeedsHeadquarters,
     [](auto&) {
         UIMarch::getInstance()->closemarchmenu();
         HUD::getInstance()->showcity();
     }},
    {msg::BuildersBusyAskPolicy,
     [](auto&) {
         UI_NewBuildMenu::getInstance()->closemenu();
         UI_Policy::getInstance()->showmenubytype(1);
     }},
    {msg::CityOutOfTouch, [](auto&) { hub().DoReconnet(true); }},
    {msg::GroupFounded, [](auto&) { closeFrame(); }},
    {msg::BattleCannotOpen, [](auto&) { endBattle(); }},
    {msg::AskEndNeutrality,
     [](auto&) {
         hub().DoCancelPolicy(policy::Neutrality, 1);
         UI_Policy::getInstance()->currentPolicy = policy::Neutrality;
     }},
    {msg::CampaignTalk, [](auto&) { UI_Battle::getInstance()->showDialogue(); }},
    {msg::NoSkillPoints,
     [](auto&) {
         UI_ChooseSkill::getInstance()->CloseChooseSkillMenu();
         openMall();
     }},
    {msg::IntroductionTalk, [](auto&) { UI_NewUser::getInstance()->playNextTalk(); }},
    {msg::GeneralsWelcome, [](auto&) { lesson::show(step::Welcome); }},
    {msg::GiftInMail,
     [](auto&) {
         closeFrame();
         UI_SocialInfo::getInstance()->showSocialInfo(2, 1);
     }},
    {msg::LeavingIsland, [](auto&) { leaveNewcomersIsland(); }},
    {msg::StayingOnIsland, [](auto&) { UI_LeaveNewbie::getInstance()->closemenu(); }},
    {msg::OtherMap, [](auto&) { UI_Item::getInstance()->onReloadMap(); }},
    {msg::LoginRefused, [](auto&) { hub().restartGame(false); }},
    {msg::CityLost, [](auto&) { HUD::getInstance()->ShowCityWhenCurrentCityLost(); }},
    {msg::UpdateAvailable, [](auto&) { UpdateManager::getInstance()->UpdateResources(); }},
    {msg::CampaignKeyPoint, [](auto&) { UI_Battle::getInstance()->startbattlefight(); }},
    {msg::DownloadDamaged, [](auto&) { UpdateManager::getInstance()->downloadCompleteResources(); }},
    {msg::AskOnlyAircraft, [](auto&) { UIMarch::getInstance()->onDoSureOnlyFlightMarch(); }},
    {msg::AskReconnect, [](auto&) { hub().DoReconnectByMask(); }},
    {msg::AccountUnreachable, [](auto&) { UI_Register::getInstance()->loginFailed(); }},
};

} // namespace

void UI_Warning::doSure() {
    const WarningInfo confirmed = current; // the action may close the box and show another
    if (confirmed.onYes) return confirmed.onYes();
    const auto action = sureActions.find(confirmed.number);
    // CampaignTalk, for example, goes on with the dialogue while its own box is still fading. A
    // box raised then under the same number gets into the queue only because the number is in
    // `repeatable`.
    if (action != sureActions.end()) action->second(confirmed.subject);
}

void UI_Warning::doCancel() {
    // Refusing matters for AskReconnect alone. `current` still holds the refused box here, as it
    // is replaced or cleared only after the fade-out.
    if (currentId() != msg::AskReconnect) return;
    UI_Mask::getInstance()->hidemask(1);
    hub().restartGame(false);
}

// Codes 1 to 25 of a refused march.
void UI_Warning::showMessageBoxbyErrorList(int error) {
    using namespace msg;
    static constexpr int messages[] = {
        // by refusal::March, from the first one
        RefusedTarget,        RefusedNoTroops, CityOutOfTouch,       RefusedTroopsMissing,
        RefusedOfficerOnDuty, RefusedCrop,     RefusedOil,           RefusedFurtherTroop,
        RefusedArmySize,      RefusedLoad,     RefusedGoods,         PlaceChangedHands,
        BattleThere,          PlaceIsOurs,     NotAgainstFriends,    DeclareWarFirst,
        RefusedMoreLand,      NoTroopThere,    CannotRecall,         NoWay,
        NotWhileProtected,    PlayerIsNeutral, OnlyHolderMayStation, CityNotAttackable,
        NoRoomForTroops};
    // The codes begin at 1, so the last one equals the length of the list; a message too many or
    // too few stops the build.
    static_assert(std::size(messages) == refusal::GarrisonFull);
    // A code outside the range says nothing and leaves `spoken` unchanged, so a sayRefused() after
    // it can still give the general word.
    if (error < refusal::NoTarget || error > refusal::GarrisonFull) return;
    const int message = messages[error - refusal::NoTarget];
    // Code 3 takes index 2, CityOutOfTouch. As Information it stays until the player touches it,
    // which runs the reconnect in sureActions; a notice could fade by itself without that.
    say(message, message == msg::CityOutOfTouch || message == msg::PlaceChangedHands ? Information : Notice);
}
