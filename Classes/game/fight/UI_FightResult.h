#pragma once

#include "game/ui/kit/Screen.h"

class FightReport;
class ReplayReport;

// The end of a battle: what it has brought, and what each army destroyed and lost. A local battle has only
// the second page. To close it leaves the battle.
class UI_FightResult : public Single<UI_FightResult>, public Screen {
public:
    enum Kind { Won = 1, Lost, Drawn };

    // A server's fight is opened: no result waits, and its place is noted while the intelligence list has it.
    void fightBegins(int64_t fightId);
    void fightEnds(); // the player's title is noted, before a victory brings the next
    void SetDelayShowReportID(int64_t id);
    int64_t waitingReport() const { return reportId; }

    void showmenu(int kind); // of a server's fight only once its report waits
    void closemenu();

    // From the report cache: the first page, both, the second.
    void OnResultDataRefresh(int64_t id);
    void OnDataRefresh(int64_t id);
    void OnReportDataRefresh(int64_t id);
    void OnDataRefresh(const ReplayReport& record); // of a local battle

private:
    friend class Single<UI_FightResult>;
    UI_FightResult() : Screen("ui_combat_report.json", 300000) {}
    eng::UiLayer* stage() const override;
    void initcontrols() override;

    void TurnToResult();
    void TurnToCount();
    void turnTo(bool count);
    void askForCount();
    void showSpoils(const ReplayReport& report);
    void SetResourceTrophyLabel(View label, int64_t amount) const;
    void showExperience(const FightReport& report);
    void showCount(const ReplayReport& report);

    Tabs tabs;
    Rows items, officers, attackers, defenders;
    int64_t reportId = 0;
    int cell = -1; // that is fought for
    int title = 0; // that counts for the honour; 0: the player's own
    int kind = Won;
    bool counted = false; // the full report has come
};
