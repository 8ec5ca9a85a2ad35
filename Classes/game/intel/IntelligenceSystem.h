#pragma once

#include "game/data/UserIntelligence.h"
#include "game/intel/CU_IntelligenceSystem.h"
#include "game/intel/IntelligencePanelDraggable.h"

#include <list>
#include <map>
#include <optional>

class DispatchResultReport;
class InvestResultReport;
class QuestReport;
class ReplayReport;
class ReportBase;
class UserTroop;

// What the player knows of marches, fights and threats, and what came of them: a small panel over map and
// city, and a menu with three lists, the page of a troop and the page of a report. As a screen it is the
// menu. Every list answer replaces the entries in the store, so all that is kept of them are ids and copies.
class IntelligenceSystem : public Single<IntelligenceSystem>, public Screen {
public:
    static IntelligenceSystem* GetInstance(eng::UiLayer* layer);    // makes it, with its panel on that layer
    static IntelligenceSystem* GetInstance() { return existing(); } // null until then
    // The floating panel, if there is one, keeps out of sight while a large screen is up.
    static void makeRoom(bool needed);
    static void uncover(View tool); // it folds up when it is in the way of this one

    // -- The list, its clocks and its alarms
    void RefreshList();   // asks for it
    void DoRefreshList(); // it has come
    void DoRefreshListTimeup();
    void refreshTimer(); // every second
    void UpdateAlarm();  // every tick
    void OnTimeUp();
    void CheckIntelList();
    void onArmyBack(int64_t cityId);
    void ShowReadRemind(bool unread);

    // -- The numbered tutorial pretends a march and its fight
    void SetToTutorialMode() { inTutorial = true; }
    void SetToNormalMode() { inTutorial = false; }
    void onTutorialMarchBegin();
    void onTutorialMarchArrived();
    void onTutorialFinal();

    // -- The panel: IntelligenceSystem_Panel.cpp
    void ShowIntelligenceSmallMenu() { panel.setShown(true); }
    void HideIntelligenceSmallMenu() { panel.setShown(false); }
    void RefreshDraggablePanel();
    void FindAndReplaceTimeupRows();
    void TouchDraggablePanel(eng::Widget* sender, int event); // a row, or the way to the menu
    void TouchDraggablePanelSwitch(eng::Widget* sender, int event);
    void TouchDraggablePanelTroop(eng::Widget* sender, int event);
    void TouchDraggablePanelIntel(eng::Widget* sender, int event);
    void TouchDraggablePanelTroopItem(eng::Widget* sender, int event);

    // -- The menu and its lists: IntelligenceSystem_Menu.cpp
    void ShowIntelligenceSystem(); // opens it on the troops
    // By the frame, as it closes. The answer is the framed screen to go back to, 0 for none.
    int closeIntelligenceSystemMenu();
    bool isActive() const { return isLoaded(); }
    void SetIntelligenceSystemVisible(bool visible) { ui.show(visible); } // a replay needs the room
    void ShowIntelligenceSystemMenu();                                    // the lists instead of a page
    void HideIntelligenceSystemMenu() { view.menu.page.hide(); }
    void TurnToIntelligenceSystemMenu() { ShowIntelligenceSystemMenu(); }
    void TurnToArmy();
    void TurnToEnemy();
    void TurnToEventHistory();
    void TurnToEventType() { ShowEventType(); }
    void FilterListByType(uint32_t mask, bool newestFirst);
    void DoLoadEventHistoryDataShow(); // a page of the history has come
    void ReleaseIntelListItems() { view.menu.clear(); }

    // Up to four marches that the player has ticked stand first on the panel.
    void addCheck(int64_t id);
    void removeCheck(int64_t id) { checked.remove(id); }
    bool isChecked(int64_t id) const;
    void reloadCheckList();

    // -- Troops: IntelligenceSystem_Army.cpp
    void DoLoadArmyDetail(); // the selected troop has come
    void ArmyRecall();
    void EnterFightSystem(int64_t fightId);

    // -- Reports: reports/IntelligenceSystem_Reports.cpp
    void ShowBattlefieldReport(); // of the selected entry
    void ShowBattlefieldReport(int64_t reportId, int request);
    // For chat, mail and the group's logs: opens the menu on a battle or spy report and ignores other kinds.
    // Its back button closes the menu, which then leads to the framed screen `returnTo`.
    void ShowReportFromOutside(int64_t reportId, int kind, int returnTo = 0);
    bool ShowLatestCityInvestResult(int cell); // false when no spy has been there
    void ShowPracticeReport();
    void ReShowBattlefieldReport();
    void ItemDelete();
    void Display(); // plays the battle of the open report
    // What was asked for has come, or can't.
    void DoLoadBattlefieldReportData(std::shared_ptr<ReplayReport> report);
    void DoLoadQuestReportData(std::shared_ptr<QuestReport> report);
    void DoLoadInvestReportData(std::shared_ptr<InvestResultReport> report);
    void DoLoadPracticeReportData(std::shared_ptr<ReplayReport> report);
    void DoLoadDispatchReportData(std::shared_ptr<DispatchResultReport> report);
    void DoLoadTransportReportData();
    void DoLoadNoFightReportData();
    void OnDownloadreportFail();
    void leaveMissingReport(int64_t reportId); // back to the reports, unless he has turned to something else
    bool isReading(int64_t reportId) const;    // whether it is the open report

    // -- Buttons, also those that another layout might bring: IntelligenceSystem_Touch.cpp
    virtual void closeIntelligenceSystemMenuOnTouch(eng::Widget* sender, int event);
    virtual void closeArmyDetailMenuOnTouch(eng::Widget* sender, int event);
    virtual void closeEventDetailMenuOnTouch(eng::Widget* sender, int event);
    virtual void closeEventTypeMenuOnTouch(eng::Widget* sender, int event);
    virtual void TurnToArmyOnTouch(eng::Widget* sender, int event);
    virtual void TurnToEnemyOnTouch(eng::Widget* sender, int event);
    virtual void TurnToEventHistoryOnTouch(eng::Widget* sender, int event);
    virtual void TurnToEventDetailOnTouch(eng::Widget* sender, int event);
    virtual void TurnToEventTypeOnTouch(eng::Widget* sender, int event);
    virtual void TurnToIntelligenceSystemMenuOnTouch(eng::Widget* sender, int event);
    virtual void ArmyRecallOnTouch(eng::Widget* sender, int event);
    virtual void ItemDeleteOnTouch(eng::Widget* sender, int event);
    virtual void UseATrickOnTouch(eng::Widget* sender, int event);
    virtual void DisplayOnTouch(eng::Widget* sender, int event);
    virtual void EditOnTouch(eng::Widget* sender, int event);
    virtual void RefreshListOnTouch(eng::Widget* sender, int event);
    virtual void ShowTechViewOnTouch(eng::Widget* sender, int event);
    virtual void FilterBtnOnTouch(eng::Widget* sender, int event);
    void TouchShareCommandBtn(eng::Widget* sender, int event);

    IntelligencePanelDraggable panel;
    int64_t pagingTime = 0; // of the oldest entry that the history has fetched
    int returnMenu = 0;
    bool openedFromOutside = false;

private:
    enum Tab { ArmyTab, EnemyTab, HistoryTab };

    friend class Single<IntelligenceSystem>;
    IntelligenceSystem() : Screen("IntelligenceSystem_1.json", 10000) {}
    void initcontrols() override;

    void askForList(int screen);
    void askForWantedList();
    void noteEndedDeeds();
    bool refreshRowTimes(); // whether one has run out
    void silenceAlarms();

    void bindPanel();
    void openMenuFromPanel();

    bool loadView() { return load(); }
    void releaseView();
    void ShowArmyStatusMenu();
    void ShowEnemyStatusMenu();
    void ShowEventHistoryMenu();
    void HideArmyStatusMenu();
    void HideEnemyStatusMenu();
    void HideEventHistoryMenu();
    void LoadArmyStatusMenu();
    void LoadEnemyStatusMenu();
    void LoadEventHistoryMenu();
    void DoloadArmyStatusShow();
    void DoloadEnemyStatusShow();
    void ShowEventType();
    void LoadEventType();
    void askForHistory();
    void TouchListitems(int64_t entryId);
    void TouchCheckBox(int64_t entryId, bool ticked);
    void touchscroll();

    void TouchListArmyitems(int64_t troopId);
    void openMarch(const UserIntelligence& entry);
    void openFight(const UserIntelligence& entry);
    void TurnToArmyDetail();
    void LoadArmyDetail();
    void ShowArmyDetail() { view.army.page.show(); }
    void HideArmyDetail() { view.army.page.hide(); }
    void closeArmyDetailMenu() { HideArmyDetail(); }
    UserTroop* selectedTroop() const;

    void TurnToBattlefieldReport() { ShowBattlefieldReport(); }
    void TurnToEventDetail();
    void ShowEventDetail();
    void HideEventDetail();
    void closeEventDetailMenu();
    void leaveReport();
    bool takeReport(std::shared_ptr<ReportBase> report);
    const UserTroop* takeTroopReport();
    const UserIntelligence* selectedEntry() const { return selected ? &*selected : nullptr; }

    // The game has no stratagems, no random events, and no page of the kinds of event.
    void UseATrick() {}
    void Edit() {}
    void TurnToRandomEvent() { ShowRandomEvent(); }
    void ShowRandomEvent() { LoadRandomEvent(); }
    void LoadRandomEvent() { DoLoadRandomevent(); }
    void DoLoadRandomevent() {}
    void HideRandomEvent() {}
    void HideEventType() {}
    void closeEventTypeMenu() {}
    void DoLoadEventTypeDataShow() {}

    CU_IntelligenceSystem view;
    Tab tab = ArmyTab;
    uint32_t listedKinds = 0;                 // of the open tab, as the player has narrowed it
    std::optional<UserIntelligence> selected; // whose page is open
    std::list<int64_t> checked;               // the last ticked first

    std::shared_ptr<ReportBase> currentReport;
    int64_t currentReportId = 0; // how it was asked for, should it be needed again
    int currentRequest = 0;

    std::map<int64_t, bool> alarms; // by warning: whether it is still new to the player
    int ticks = 0;
    bool listWanted = false;
    std::vector<int64_t> knownDeeds; // of the last list
    int refreshCountdown = 0;        // seconds until a run-out clock may ask for the list again
    bool refreshPending = false;     // it has asked
    bool cameHome = false;           // a troop, to the current city
    bool inTutorial = false;
};
