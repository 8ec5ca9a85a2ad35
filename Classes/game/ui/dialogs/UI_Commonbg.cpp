/*
 * Keeps the frame that the large screens share, one screen at a time, with its kind in `menuType`.
 * showmenubg closes the screen before it and hides what the new one covers, as the table of framed
 * screens says. Both closemenu overloads go through closeFramed, which closes the screen and
 * brings back what lay behind, and then they may lead back to a hub. The rest serves widgets
 * anywhere: the dimming below pop-ups, and the movements by which widgets come, go and answer a
 * finger.
 */
#include "game/ui/dialogs/UI_Commonbg.h"

#include "game/fight/campaign/UI_ChooseBattle.h"
#include "game/fight/campaign/UI_InviteFight.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/intel/UI_LoginReport.h"
#include "game/map/CMap.h"
#include "game/map/UI_GroupMap.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_FAQ.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/city/MenuCityinfo.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_Government.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/city/UI_TownHall.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/city/army/UI_ArmyFactory.h"
#include "game/ui/city/army/UI_CityDefence.h"
#include "game/ui/city/army/UI_Wall.h"
#include "game/ui/city/techCenterMenu.h"
#include "game/ui/group/GroupTech.h"
#include "game/ui/group/UI_Capital.h"
#include "game/ui/group/UI_GroupShop.h"
#include "game/ui/group/UI_Group_Government.h"
#include "game/ui/group/UI_Headquarters.h"
#include "game/ui/group/UI_Logistics.h"
#include "game/ui/group/UI_Rank_Group.h"
#include "game/ui/group/mail/UI_SocialInfo.h"
#include "game/ui/group/mail/mailMenu.h"
#include "game/ui/group/old/UI_Group_Join.h"
#include "game/ui/group/old/UI_Rank.h"
#include "game/ui/kit/PopUp.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/march/UI_March_Terrain.h"
#include "game/ui/march/UI_NPCCity.h"
#include "game/ui/march/UI_Zhushou.h"
#include "game/ui/officer/UI_Club.h"
#include "game/ui/officer/UI_CommanderInfo.h"
#include "game/ui/officer/silingbuMenu.h"
#include "game/ui/shop/UI_Emall.h"
#include "game/ui/shop/UI_GoldShop.h"
#include "game/ui/shop/UI_Item.h"
#include "game/ui/shop/UI_Pay.h"
#include "game/ui/shop/quest/UI_Event.h"
#include "game/ui/shop/quest/UI_Overlord.h"
#include "game/ui/shop/quest/UI_Quest.h"
#include "game/ui/tutorial/UI_Guide.h"

using namespace eng::act;

namespace {

constexpr int DimmingTag = 18006;
constexpr eng::Size WholeScreen{1920, 1080};

// Closes a screen, unless it has never been open.
template<class T> T* madeScreen(void (T::*)()) { return T::existing(); }
// The class is deduced from the method's address, so a row of the table names only the method.
// existing() makes no new screen just to close it.
template<auto Close> void shut() {
    if (auto* screen = madeScreen(Close)) (screen->*Close)();
}

// What a framed screen needs out of its way.
enum Behind { Hud = 1, City = 2, Map = 4 };

// `hidden` and `shown` combine the flags of Behind. They differ where a screen hides nothing
// itself but leaves the HUD visible after it, as in {0, Hud}.
struct Framed {
    int hidden = 0; // when it opens
    int shown = 0;  // after it has closed
    void (*close)() = nullptr;
    bool ofGroup = false; // leads back to the group's hub
};
constexpr bool OfGroup = true;

// By Menubg_Type. The intelligence menu and the city information close in ways of their own.
const Framed framedScreens[] = {
    {},
    {Hud | City, Hud | City, shut<&UI_Wall::closemenu>},
    {Hud | City, Hud | City, shut<&UI_ArmyFactory::closemenu>},
    {Hud | City, Hud | City, shut<&techCenterMenu::closemenu>},
    {Hud, Hud, shut<&UI_Setting::closemenu>},
    {Hud, Hud, shut<&UI_Emall::closemenu>},
    {Hud, Hud, shut<&UI_Pay::closemenu>},
    {Hud | City, Hud | City, shut<&UI_TownHall::closetownhall>},
    {Hud, Hud, shut<&UI_Quest::closequestlayout>},
    {Hud | Map, Hud | Map, shut<&UI_LoginReport::closeLoginReport>},
    {Hud, Hud, shut<&mailMenu::closeMailMenu>},
    {0, 0, shut<&UI_Trade::closeTrade>},
    {Hud, Hud, shut<&UI_Item::closeItem>},
    {Hud | Map, Hud | Map, shut<&UIMarch::closemarchmenu>},
    {Hud | Map, Hud | Map, shut<&UI_March_Terrain::closemenu>},
    {Hud, Hud, shut<&UI_CommanderInfo::closemenu>},
    {Hud | City, Hud | City, shut<&UI_Club::closeclubmenu>},
    {Hud, Hud},
    {Hud, Hud},
    {0, 0, shut<&UI_Rank::closemenu>},
    {0, 0, shut<&UI_SocialInfo::closeSocialInfo>},
    {0, 0, shut<&silingbuMenu::closesilingbu>},
    {0, 0, shut<&UI_Group_Government::closeGovernment>, OfGroup},
    {0, 0, shut<&UI_InviteFight::closeMenu>},
    {0, 0, shut<&UI_Logistics::closeLogistics>, OfGroup},
    {0, Hud, shut<&UI_Headquarters::closeHeadquarters>, OfGroup},
    {0, 0, shut<&UI_FAQ::closeFAQ>},
    {0, Hud, shut<&UI_Capital::closeCapital>},
    {0, 0, shut<&UI_GroupShop::closemenu>, OfGroup},
    {Hud, Hud, shut<&UI_Policy::closemenu>},
    {0, 0, shut<&UI_Group_Join::closemenu>},
    {0, 0, shut<&UI_Rank_Group::closemenu>},
    {0, 0, shut<&UI_Government::closeMenu>},
    {Hud, Hud, shut<&UI_ChooseBattle::closemenu>},
    {Hud, Hud, shut<&UI_Event::closemenu>},
    {0, 0, shut<&UI_CityDefence::CloseMenu>},
    {Hud | Map, Hud | Map, shut<&UI_GroupMap::closemenu>},
    {Hud | Map, Hud | Map, shut<&UI_Zhushou::closemenu>},
    {0, Hud, shut<&UI_Overlord::closemenu>},
    {0, Hud, shut<&UI_NPCCity::closemenu>},
    {Hud | City, Hud | City, shut<&UI_GoldShop::closemenu>},
    {0, 0, shut<&GroupTech::closemenu>, OfGroup},
};
// The type is the index, so a new type needs its row at the same place. This catches a missing
// row, but not two that are swapped.
static_assert(std::size(framedScreens) == FrameGroupTech + 1);

const Framed& framed(int type) {
    // A type outside the table gets the empty first row: nothing to hide, to show or to close.
    return framedScreens[type > 0 && type < int(std::size(framedScreens)) ? type : 0];
}

void setBehind(int behind, bool visible) {
    // A HUD or map that doesn't exist is passed over.
    if (HUD* hud = HUD::existing(); behind & Hud && hud) hud->widgets().show(visible);
    if (behind & City) visible ? UI_City::getInstance()->showcity() : UI_City::getInstance()->hidecity();
    if (CMap* map = hub().map; behind & Map && map && map->m_pRoot) map->m_pRoot->setVisible(visible);
}

void forgetCityInfo() {
    HUD* hud = HUD::existing();
    if (!hud || !hud->cityInfo) return;
    // The HUD's pointer is emptied before the object is destroyed, so nothing can reach it through
    // the HUD meanwhile.
    delete std::exchange(hud->cityInfo, nullptr);
}

} // namespace

void UI_Commonbg::initcontrols() {
    auto* ground = eng::make<eng::Sprite>("background/commonbg.png");
    ground->setAnchor({0, 0});
    ground->setScale(2);
    ui->skin()->addChild(ground, -10);
    ui["10000/1"].hide();
    closeImage = ui["10000/2"];
    closeImage->setTouchBeginNeedAE(true);
    closeImage.onTap([this] { closemenu(false); });
}

void UI_Commonbg::showmenubg(int type) {
    // The literal 0 picks the int overload and `true` the bool one. The first may still lead back
    // to a hub, the second opens nothing after it. Opening the same type again closes nothing,
    // except for the intelligence menu.
    if (type == FrameIntelligence)
        closemenu(0);
    else if (type != menuType)
        closemenu(true); // a late answer or a second finger: nothing would ever close the screen that it held

    // The screen may open from a pop-up, or below one by an answer that came late.
    closeAll3rdMenu();
    // Set only now, because the closing above still needs the old type.
    menuType = type;
    if (!show()) return;
    IntelligenceSystem::makeRoom(true);
    if (HUD* hud = HUD::existing()) {
        // Noted before the HUD is switched to the city, so that closeFramed can restore the side
        // it was on.
        hudShowedMap = hud->showsMap;
        hud->showcity();
    }
    setBehind(framed(type).hidden, false);
    if (type == FrameClub) ui.hide(); // the club has walls of its own
}

void UI_Commonbg::closemenu(bool nothingAfter) {
    if (!isLoaded()) return;
    // The type is read before closeFramed runs, since a screen that closes may open the frame for
    // another and change it.
    const int closed = menuType, back = closeFramed(true);
    if (nothingAfter) return;
    if (back == FrameHeadquarters) UI_Headquarters::getInstance()->showHeadquarters();
    // A screen of the group leads back to the capital by its flag alone: closing FrameGroupTech
    // shows it although `back` is 0.
    if (back == FrameCapital || framed(closed).ofGroup) UI_Capital::getInstance()->showCapital();
}

// The argument isn't read; its type only selects this overload. Unlike the other, it doesn't look
// at `ofGroup`, and after the group map it leaves the map hidden.
void UI_Commonbg::closemenu(int) {
    if (!isLoaded()) return;
    const int back = closeFramed(menuType != FrameGroupMap);
    if (back == FrameHeadquarters) UI_Headquarters::getInstance()->showHeadquarters();
    if (back == FrameCapital) UI_Capital::getInstance()->showCapital();
}

// The frame goes first: a screen that closes may open it anew for another.
int UI_Commonbg::closeFramed(bool mapComesBack) {
    unload();
    IntelligenceSystem::makeRoom(false);
    if (HUD* hud = HUD::existing()) hudShowedMap ? hud->showmap() : hud->showcity();

    // Refers to the row in the table, so `shown` below still belongs to the screen being closed,
    // even if its close() changes `menuType`.
    const Framed& screen = framed(menuType);
    int back = 0;
    if (menuType == FrameIntelligence) {
        // Here the surroundings return before the screen closes, with the other screens after it.
        // Only the reports say where to go back to; for the rest `back` stays 0.
        setBehind(screen.shown, true);
        if (IntelligenceSystem* reports = IntelligenceSystem::GetInstance())
            back = reports->closeIntelligenceSystemMenu();
    } else {
        if (screen.close) screen.close();
        // Takes the map out of the flags when it is to stay hidden: Hud | Map becomes Hud.
        setBehind(mapComesBack ? screen.shown : screen.shown & ~Map, true);
    }
    if (menuType == FrameCityInfo) forgetCityInfo();
    callback_guide();
    // Comes after the frame and its screen have closed, so that images only they used can go.
    eng::textures::dropUnused();
    return back;
}

void UI_Commonbg::callback_guide() {
    UI_Guide* guide = UI_Guide::existing();
    // Without a guide the step is 0, so the branches below that use the guide have one.
    const int step = guide ? guide->getguideid() : 0;
    if (step == 60 || step == 87) {
        // At steps 60 and 87 the lesson points at the close button; at 61 and 88, once the frame
        // is gone, the HUD carries on.
        guide->showguide(closeImage);
        guide->finishguide();
    } else if (step == 61 || step == 88) {
        HUD::getInstance()->doinguidemode();
    }
}

// -- Pop-ups

View UI_Commonbg::popUp(View panel) {
    const View dimming = show3rdmenubg(panel);
    CommmonOp::ShowSmallLayoutCommon(panel);
    return dimming;
}

View UI_Commonbg::show3rdmenubg(View popup) {
    // One dimming for each pop-up, found by its tag; a second call returns the one that is there.
    if (const View there = popup.optional(DimmingTag)) return there;
    auto* dimming = eng::make<eng::Layout>();
    dimming->setSize(WholeScreen);
    // A child's position counts from its parent, so the parent's place is taken off: below a
    // pop-up at (400, 200) it stands at (-400, -200), the corner of the screen.
    dimming->setPos(eng::Point{} - popup->worldPos());
    dimming->setFill({0, 0, 0, 180});
    // Takes the touches itself, so that they don't go to what lies behind the pop-up.
    dimming->setTouch(true);
    popup->addChild(dimming, -10, DimmingTag);
    if (UI_Commonbg* frame = existing()) frame->dimming = dimming;
    return dimming;
}

void UI_Commonbg::closeAll3rdMenu() { OpenPopUps::closeAll(); }

// -- How widgets come, go and answer a finger

void UI_Commonbg::ShowWidgetIn(View widget, float seconds) {
    // Starts a little small and fully transparent, and only then is shown, so the widget doesn't
    // flash at full size first.
    widget->setScale(0.9f);
    widget->setOpacity(0);
    widget.show();
    widget->play(both({fadeIn(seconds), scaleTo(seconds, 1)}));
}

void UI_Commonbg::ShowWidgetOut(View widget, float seconds) {
    leaving.push_back(widget);
    widget->play(both({fadeOut(seconds), scaleTo(seconds, 0.9f), call([this] { WidgetOutCallBack(); })}));
}

void UI_Commonbg::WidgetOutCallBack() {
    for (const auto& widget : leaving) widget.hide();
    leaving.clear();
}

void UI_Commonbg::TouchWidget(View widget, float seconds) { widget->play(scaleTo(seconds, 0.9f)); }

void UI_Commonbg::TouchWidgetEnd(View widget, float seconds) { widget->play(scaleTo(seconds, 1)); }

void UI_Commonbg::TouchWidgetBeginAndEnd(View widget, float seconds) {
    widget->play(seq({scaleTo(seconds, 0.9f), scaleTo(seconds, 1)}));
}

void UI_Commonbg::TopButtonIn(View widget, int index) {
    // How far to the right the button starts: 710 for the first, 1250 for the third. It must
    // already stand at its final place, because it is moved out by this distance and slides back
    // by the same.
    const float way = 710 + (index - 1) * 270.f;
    widget->setOpacity(0);
    widget->setPos(widget->pos() + eng::Point{way, 0});
    // Each button starts 0.07 seconds after the one before: the first after 0.1, the third after
    // 0.24.
    widget->play(
        seq({wait((index - 1) * 0.07f + 0.1f), both({sineIn(moveBy(0.4f, {-way, 0})), fadeIn(0.4f)})}));
    // Only the first button lays the blocker, and not while one is still there. It takes all
    // touches for 0.8 seconds, which covers five buttons: the fifth arrives after 0.38 + 0.4 =
    // 0.78.
    if (index != 1 || blocker) return;
    blocker = eng::make<eng::Layout>();
    blocker->setSize(WholeScreen);
    blocker->setTouch(true);
    blocker->setZ(50000);
    stage()->addWidget(blocker.widget());
    // Run by the blocker itself, so that it also goes when the tabs are closed meanwhile.
    blocker->play(after(0.8f, [this] { TopButtonInCallback(); }));
}

// The member is emptied before the widget is removed, so the next row of buttons can lay a new
// one.
void UI_Commonbg::TopButtonInCallback() { std::exchange(blocker, {}).remove(); }
