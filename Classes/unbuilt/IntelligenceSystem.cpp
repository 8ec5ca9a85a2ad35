/*
 * Keeps one IntelligenceSystem behind GetInstance and makes its report, alarm and menu calls
 * inert. Entering a fight and opening the system or a report go to notBuiltYet(); the DoLoad
 * methods drop the shared reports they are given.
 */
#include "game/intel/IntelligenceSystem.h"
#include "unbuilt/notBuiltYet.h"

// Shared by GetInstance and the destructor; null means that no instance is alive.
static IntelligenceSystem* one = nullptr;

IntelligenceSystem* IntelligenceSystem::GetInstance(eng::UiLayer* layer) {
    // The layer only permits creation and is not passed on. GetInstance(nullptr) before the first
    // creation returns null; after it, the existing object comes back whatever the argument.
    if (!one && layer) one = new IntelligenceSystem;
    return one;
}
// Clearing the pointer keeps GetInstance from returning a deleted object and lets a later call
// with a layer build a new one.
IntelligenceSystem::~IntelligenceSystem() { one = nullptr; }

void IntelligenceSystem::RefreshList() {}
void IntelligenceSystem::DoRefreshList() {}
void IntelligenceSystem::RefreshDraggablePanel() {}
void IntelligenceSystem::DoLoadArmyDetail() {}
void IntelligenceSystem::DoLoadNoFightReportData() {}
void IntelligenceSystem::DoLoadTransportReportData() {}
void IntelligenceSystem::DoLoadEventHistoryDataShow() {}
void IntelligenceSystem::OnDownloadreportFail() {}
void IntelligenceSystem::TurnToEventHistory() {}
void IntelligenceSystem::ShowReadRemind(bool) {}
void IntelligenceSystem::refreshTimer() {}
void IntelligenceSystem::UpdateAlarm() {}
void IntelligenceSystem::EnterFightSystem(int64_t) { notBuiltYet(); }
bool IntelligenceSystem::ShowLatestCityInvestResult(int) { return false; }
void IntelligenceSystem::ShowIntelligenceSystem() { notBuiltYet(); }
void IntelligenceSystem::ShowBattlefieldReport(int64_t, int) { notBuiltYet(); }
void IntelligenceSystem::ShowReportFromOutside(int64_t, int, int) { notBuiltYet(); }
void IntelligenceSystem::ShowIntelligenceSmallMenu() {}
void IntelligenceSystem::HideIntelligenceSmallMenu() {}
void IntelligenceSystem::SetIntelligenceSystemVisible(bool) {}
int IntelligenceSystem::closeIntelligenceSystemMenu() { return 0; }
void IntelligenceSystem::onTutorialMarchBegin() {}
void IntelligenceSystem::onTutorialFinal() {}
void IntelligenceSystem::DoLoadBattlefieldReportData(std::shared_ptr<ReplayReport>) {}
void IntelligenceSystem::DoLoadQuestReportData(std::shared_ptr<QuestReport>) {}
void IntelligenceSystem::DoLoadInvestReportData(std::shared_ptr<InvestResultReport>) {}
void IntelligenceSystem::DoLoadPracticeReportData(std::shared_ptr<ReplayReport>) {}
void IntelligenceSystem::Display() {}
