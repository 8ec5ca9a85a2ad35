#pragma once

#include "game/ui/kit/Screen.h"

#include <vector>

// The screens that stand in the frame, by the numbers that open it.
enum Menubg_Type {
    FrameWall = 1,
    FrameArmyFactory,
    FrameTechCenter,
    FrameSetting,
    FrameEmall,
    FramePay,
    FrameTownHall,
    FrameQuest,
    FrameLoginReport,
    FrameMail,
    FrameTrade,
    FrameItem,
    FrameMarch,
    FrameMarchTerrain,
    FrameCommanderInfo,
    FrameClub,
    FrameCityInfo,
    FrameIntelligence,
    FrameRank,
    FrameSocialInfo,
    FrameSilingbu,
    FrameGroupGovernment,
    FrameInviteFight,
    FrameLogistics,
    FrameHeadquarters,
    FrameFAQ,
    FrameCapital,
    FrameGroupShop,
    FramePolicy,
    FrameGroupJoin,
    FrameRankGroup,
    FrameGovernment,
    FrameChooseBattle,
    FrameEvent,
    FrameCityDefence,
    FrameGroupMap,
    FrameZhushou,
    FrameOverlord,
    FrameNPCCity,
    FrameGoldShop,
    FrameGroupTech
};

// The frame behind full screens, the dimming behind pop-ups, and how widgets come, go and answer a finger.
class UI_Commonbg : public Single<UI_Commonbg>, public Screen {
public:
    // A screen calls this while it opens itself. The head-up display makes room until the frame closes.
    void showmenubg(int type);
    // Closes the frame with the screen in it. A group's screen leads back to the group's hub, a report to the
    // screen where it was chosen, unless `nothingAfter`: the player goes elsewhere.
    void closemenu(bool nothingAfter);
    void closemenu(int); // 0 isn't false: a report leads back, a group's screen doesn't

    // Dims all behind a pop-up and keeps touches from it. The dimming belongs to the pop-up and goes with it.
    // With `.onTap(...)` on what comes back a touch beside the pop-up closes it.
    static View show3rdmenubg(View popup);
    static View popUp(View panel);        // the same, and the panel pops in
    void close3rdmenu() { dimming = {}; } // the pop-up takes its dimming away itself
    void closeAll3rdMenu();
    void callback_guide(); // the numbered tutorial goes on

    static void ShowWidgetIn(View widget, float seconds = 0.1f);
    void ShowWidgetOut(View widget, float seconds = 0.1f);
    static void TouchWidget(View widget, float seconds = 0.1f);
    static void TouchWidgetEnd(View widget, float seconds = 0.1f);
    static void TouchWidgetBeginAndEnd(View widget, float seconds = 0.1f);
    // A row of tabs slides in from the right; `index` counts from 1.
    void TopButtonIn(View widget, int index);

private:
    friend class Single<UI_Commonbg>;
    UI_Commonbg() : Screen("ui_menu_bg.json", 2999) {}
    ~UI_Commonbg() override { blocker.remove(); }
    void initcontrols() override;
    int closeFramed(bool mapComesBack); // the frame that leads back, 0 for none
    void WidgetOutCallBack();
    void TopButtonInCallback();

    View closeImage;
    View dimming;              // behind the last pop-up
    View blocker;              // takes the touches while tabs slide in
    std::vector<View> leaving; // hidden together
    int menuType = 0;
    bool hudShowedMap = true;
};
