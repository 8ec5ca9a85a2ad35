#pragma once

#include "game/intel/reports/sheet.h"

class UserIntelligence;
class UserTroop;

// The table of a march that ended without a battle: who went where, with which goods and units.
class BattleFieldReport_Trans {
public:
    explicit BattleFieldReport_Trans(View page);

    void CleanTable();
    void showArrival(const UserIntelligence& entry, const UserTroop& troop);
    void showFlight(const UserIntelligence& entry, const UserTroop& troop); // its units are lost

private:
    void showMarch(const UserIntelligence& entry, const UserTroop& troop);
    void addUnits(const UserTroop& troop, bool lost);
    void layOut() const;

    intel::sheet::Inlay inlay;
    View content, scroll, header, cargo, armies;
    Rows rows;
};
