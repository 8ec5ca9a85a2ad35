#pragma once

#include "game/ui/kit/Rows.h"

class UserCity;
class UserIntelligence;
class UserOfficer;
class UserTroop;

// Where a troop goes, who leads it and what it carries.
class CU_ArmyDetailItem {
public:
    explicit CU_ArmyDetailItem(View block) : block(block) {}
    void show(const UserIntelligence& march, const UserTroop& troop, const UserCity& home) const;
    void showTime(const UserIntelligence& march) const;

private:
    void showLeader(int slot, const UserOfficer* officer) const;

    View block;
};

// One kind of its units.
struct CU_ArmyTypeItem {
    CU_ArmyTypeItem getSelfClone(Rows& into) const { return {into.add(cell)}; }
    void show(int unitId, int count) const;

    View cell;
};

// The page of a troop on the march.
class CU_ArmyDetail {
public:
    explicit CU_ArmyDetail(View page);
    void show(const UserIntelligence& march, const UserTroop& troop, const UserCity& home);
    void CleanArmyList() { units.clear(); }

    View page, backButton, trickButton, recallButton;
    CU_ArmyDetailItem item;

private:
    CU_ArmyTypeItem model;
    Rows units;
};
