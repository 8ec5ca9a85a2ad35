/*
 * Opens the intelligence menus, a fight report, the practice report, the share menu and the log-in
 * report through checkScreens. Report rows first put a report in the local cache and then show it
 * by id. Four rows share one set of load handlers, so these are called whichever of those screens
 * is open.
 */
#include "game/fight/LocalReportCache.h"
#include "game/fight/model/InvestResultReport.h"
#include "game/fight/model/ReplayReport.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/intel/UI_LoginReport.h"
#include "game/intel/reports/UI_PracticeReport.h"
#include "game/intel/reports/UI_ShareReport.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "support/screens.h"

static IntelligenceSystem& intelligence() { return *IntelligenceSystem::GetInstance(); }
static void closeFrame() { UI_Commonbg::getInstance()->closemenu(false); }

// Saving comes first, since the report is then asked for by its id alone. Both calls must use the
// same number, here 7.
static void openReport() {
    LocalReportCache::getInstance()->SaveReport(7, std::make_shared<ReplayReport>());
    intelligence().ShowReportFromOutside(7, ReportBase::Battle);
}

// Handlers for transport, quest, investment and other reports run together, so most of them
// deliver data for a kind of report that isn't on display.
static void answerLate() {
    intelligence().DoRefreshList();
    intelligence().DoLoadEventHistoryDataShow();
    intelligence().ShowReadRemind(true);
    intelligence().DoLoadArmyDetail();
    intelligence().DoLoadTransportReportData();
    intelligence().DoLoadNoFightReportData();
    intelligence().DoLoadBattlefieldReportData(std::make_shared<ReplayReport>());
    intelligence().DoLoadQuestReportData(std::make_shared<QuestReport>());
    intelligence().DoLoadInvestReportData(std::make_shared<InvestResultReport>());
    // Null stands for a practice report without data, unlike the three calls above, which pass
    // fresh objects.
    intelligence().DoLoadPracticeReportData(nullptr);
    intelligence().Display();
}

TEST(Screens, OfIntelligence) {
    checkScreens({
        {"IntelligenceSystem_Small", [] { intelligence().ShowIntelligenceSmallMenu(); },
         [] { intelligence().HideIntelligenceSmallMenu(); }, answerLate},
        {"IntelligenceSystem_1", [] { intelligence().ShowIntelligenceSystem(); }, closeFrame, answerLate},
        {"ui_fightreport", openReport, closeFrame, answerLate},
        {"UI_PraticeReport",
         [] {
             openReport();
             intelligence().DoLoadPracticeReportData(nullptr);
         },
         closeFrame, answerLate},
        {"ui_share",
         [] {
             // The share menu is given only the id, so it relies on the report that openReport has
             // just cached under 7.
             openReport();
             UI_ShareReport::getInstance()->showmenu(7);
         },
         closeFrame},
        {"ui_denglubaogao", [] { UI_LoginReport::getInstance()->showLoginReport(); }, closeFrame},
    });
}
