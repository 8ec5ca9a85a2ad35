#pragma once

#include "game/ui/kit/Rows.h"

#include <cstdint>

class UserCity;

// The lists of the city panel. Without a city a list stays as it is.

class ListViewForArmy {
public:
    void RefreshList(const UserCity* city);
    Rows cells;
};

class ListViewForDefence {
public:
    void RefreshList(const UserCity* city);
    Rows cells;
};

class OfficerList {
public:
    void LoadOfficers(const UserCity* city);
    Rows rows;
};

class ListViewForAllcity {
public:
    void RefreshList();
    Rows cards;

private:
    void TouchItem(View touched) const;
    static void TouchButton(int64_t city);
};
