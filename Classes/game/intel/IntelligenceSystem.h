#pragma once

#include "game/intel/IntelligencePanelDraggable.h"

#include <cstdint>
#include <memory>

class InvestResultReport;
class QuestReport;
class ReplayReport;

namespace eng {
class UiLayer;
}

// What the player knows of fights, marches and warnings: a small panel, a full menu and the report pages.
class IntelligenceSystem {
public:
    // The system, or null before the loading chain has made it on a layer.
    static IntelligenceSystem* GetInstance(eng::UiLayer* layer = nullptr);
    virtual ~IntelligenceSystem();

    void RefreshList();
    void DoRefreshList();
    void RefreshDraggablePanel();
    void DoLoadArmyDetail();
    void DoLoadNoFightReportData();
    void DoLoadTransportReportData();
    void DoLoadEventHistoryDataShow();
    void DoLoadBattlefieldReportData(std::shared_ptr<ReplayReport> report);
    void DoLoadQuestReportData(std::shared_ptr<QuestReport> report);
    void DoLoadInvestReportData(std::shared_ptr<InvestResultReport> report);
    void DoLoadPracticeReportData(std::shared_ptr<ReplayReport> report);
    void Display();
    void OnDownloadreportFail();
    void TurnToEventHistory();
    void ShowReadRemind(bool unread);
    void refreshTimer();
    void UpdateAlarm();
    void EnterFightSystem(int64_t fightId);
    bool ShowLatestCityInvestResult(int cell);
    void ShowIntelligenceSystem();
    void ShowBattlefieldReport(int64_t reportId, int kind);
    // For chat, mail and the group's logs: opens the menu on a battle or spy report and ignores other kinds.
    // Its back button closes the menu, which then leads to the framed screen `returnTo`.
    void ShowReportFromOutside(int64_t reportId, int kind, int returnTo = 0);
    void ShowIntelligenceSmallMenu();
    void HideIntelligenceSmallMenu();
    void SetIntelligenceSystemVisible(bool visible);
    // Closes the menu; the answer is the framed screen it was opened from, 0 for none.
    int closeIntelligenceSystemMenu();
    void onTutorialMarchBegin();
    void onTutorialFinal();

    IntelligencePanelDraggable panel;
    int64_t pagingTime = 0; // of the oldest entry shown in the history
    int returnMenu = 0;
    bool openedFromOutside = false;

private:
    IntelligenceSystem() = default;
};
