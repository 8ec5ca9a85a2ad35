#pragma once

#include "game/ui/kit/Rows.h"

#include <cstdint>

class UserCity;
class UserOfficer;
struct _citydata;

// Units as a list would sort them: the most numerous first, then by their ids.
struct armyinfo {
    int32_t type = 0, id = 0, level = 0, count = 0;
    bool operator<(const armyinfo& other) const {
        return count != other.count ? count > other.count : id < other.id;
    }
};

// A row of the officers.
struct OfficerListItem {
    void show(const UserOfficer& officer) const;
    void SetOfficerState(int state) const;
    View row;
};

// The card of a city.
struct CityListItem {
    void show(const _citydata& place) const;
    void select(bool selected) const; // then it offers to go there
    View card;
};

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
