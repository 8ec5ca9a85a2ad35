#pragma once

#include "game/intel/reports/sheet.h"

class FightReport;
class InvestResultReport;
class QuestReport;
class UserIntelligence;
struct ReportAmounts;

// The table of a battle, a battle of the campaign or a spy's visit: both sides, the goods that changed hands,
// and what else there is to tell. `entry` is null for a report that was opened by its id.
class BattleFieldReport {
public:
    explicit BattleFieldReport(View page);

    void CleanTable();
    void showBattle(const ReplayReport& report, const UserIntelligence* entry);
    void showQuest(const QuestReport& report, const UserIntelligence* entry);
    void showSpy(const InvestResultReport& report, const UserIntelligence* entry);

private:
    static constexpr eng::Color GainColor{159, 212, 92}, LossColor{235, 4, 1};
    struct Side {
        View panel;
        Rows armies;
    };
    Side& side(bool attacker) { return sides[attacker ? 0 : 1]; }

    void showHead(const std::string& icon, const std::string& kind, int64_t seconds);
    void showTurns(int turns);
    void nameSides(bool named);
    void showNames(const FightReport& report);
    void showOfficers(const FightReport& report, StarLook look);
    void showArmies(const FightReport& report);
    void showAmounts(const ReportAmounts& amounts, bool forReader);
    void addOutcome(const ReplayReport& report, const UserIntelligence* entry);
    void layOut();

    // BattleFieldReport_Spy.cpp
    void addStores(const ReportAmounts& amounts);
    void addBuildings(const std::vector<int>& ids);
    void addTroops(const InvestResultReport& report);
    void addTechnologies(const std::vector<int>& ids);
    void addOfficers(const InvestResultReport& report);

    intel::sheet::Inlay inlay;
    View frame, scroll, bothSides, resources, extras;
    Side sides[2];
    Rows extraRows;
};
