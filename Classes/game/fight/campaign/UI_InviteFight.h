#pragma once

#include "game/fight/Local_Fight_Center.h"
#include "game/fight/campaign/FightData.h"
#include "game/ui/kit/Screen.h"

namespace InviteFight {

// A practice battle: the player makes up both sides, or takes the enemy from a spy report. Nobody falls.
class UI_InviteFight : public Single<UI_InviteFight>, public Screen {
public:
    void showMenu();
    void closeMenu();
    void showSpyReportArmy(int64_t reportId); // called again when the report had to be downloaded

private:
    enum Side { Own, Enemy };
    enum { Staff = 4024, Chooser = 90001, SpyReports = 90002 };

    friend class Single<UI_InviteFight>;
    UI_InviteFight() : Screen("ui_invitefight.json", 3000) {}
    void initcontrols() override;
    void initdata();
    FightData& edited() { return sides[sideTabs.current() == Enemy]; }

    void setMode(Local_Fight_Type type);
    bool attacks() const; // the player
    bool hasDefences(int side) const;
    void showArmyinfo();
    void showOfficerInfo(int place);
    void editCount(int kind);
    void onLabelchanged(int kind, int count);
    void changeTechnology(int step);
    void useLocalTech();
    void showSpyReport();
    void showChoosedSpyReport(View chosen);
    bool isArmyNull() const { return !sides[Own].hasArmy() || !sides[Enemy].hasArmy(); }
    void setFightCenterMyData() const;
    void setFightCenterEnemyData() const;
    void start();

    std::array<FightData, 2> sides;
    Local_Fight_Type mode = Local_Fight_Type::Attack;
    Tabs sideTabs, modeTabs;
    Rows armies, reports;
    int64_t chosenReport = 0;

    // -- The officer chooser: UI_InviteFight_Officers.cpp
    enum Source { OwnOfficers = 1, LentOfficers, CustomOfficer };
    struct Custom {
        int quality = 3, rank = 1;
        Ability specialty = Ability::Military;
        int baseSkill = 0;

        FightData::Officer officer() const {
            return FightData::Officer::custom(quality, rank, specialty, baseSkill);
        }
    };

    void initChooser();
    void initCustomPanel();
    void openChooser(int place);
    void showchooseofficer(Source source);
    void listOwnOfficers();
    void touchselfoflayout(View row, int64_t officerId);
    void takeOwnOfficer();
    void showCustom();
    void showdefofficerskill();
    void toggleList(View list); // and closes the others; nothing closes all
    void appoint(const FightData::Officer& officer);

    int chosenPlace = 0; // commander, staff officer, quartermaster
    int64_t chosenOfficer = 0;
    Custom custom;
    Tabs sourceTabs;
    Rows ownOfficers, skills;
};

} // namespace InviteFight

using InviteFight::UI_InviteFight;
