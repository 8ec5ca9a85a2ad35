#pragma once

#include "game/intel/CU_ArmyDetail.h"
#include "game/intel/reports/CU_EventDetail.h"

#include <list>

// A row of buttons that narrow the list. The one whose filter holds is lit.
struct FilterBar {
    struct Filter {
        View button;
        uint32_t mask = 0;
    };
    View bar;
    Filter filters[2];
    bool newestFirst = false;
};
struct CU_ArmyStatusMenu : FilterBar {
    explicit CU_ArmyStatusMenu(View bar);
};
struct CU_EventHistoryMenu : FilterBar {
    explicit CU_EventHistoryMenu(View bar);
};

// A plain row of two labels on a picture, for a list that is copied from its template in place.
struct IntelListRow {
    explicit IntelListRow(View row) : row(row), picture(row[10]), first(row[1]), second(row[2]) {}
    IntelListRow GetSelfClone() const { return IntelListRow(Rows(row.parent(), row, -1, {}).add()); }

    View row, picture, first, second;
};

// The three tabs and the one list that they share: a row is about an entry or about a troop.
class CU_IntelligenceSystemMenu {
public:
    explicit CU_IntelligenceSystemMenu(View page);

    void clear();
    View AddListItem(const UserIntelligence& entry);
    View AddListArmyItem(const UserTroop& troop);
    void finishList(uint32_t filter); // after the last row; 0 for the troops
    int countVisibleListItems() const { return rows.size(); }
    View firstRow() const { return rows[0]; }
    static View checkBoxOf(View row) { return row[11][12]; }
    void showTicks(const std::list<int64_t>& entryIds) const;
    std::vector<int64_t> tickedMarches() const;
    // The time label of each row that is about something on its way.
    void eachClock(const std::function<void(View clock, const UserIntelligence& march)>& call) const;

    View page, armyTab, enemyTab, historyTab, warningBadge, refreshButton;
    CU_ArmyStatusMenu filterBar;
    CU_EventHistoryMenu historyBar;
    Rows rows;

private:
    struct Subject {
        int64_t entryId = 0, troopId = 0;
    };
    void showHint(const char* which) const;

    View listArea;
    std::vector<Subject> subjects; // in step with the rows
};

// The three pages of the intelligence menu, of which one shows.
struct CU_IntelligenceSystem {
    explicit CU_IntelligenceSystem(View content = {})
        : menu(content[1]), army(content[2]), report(content[3]) {}

    CU_IntelligenceSystemMenu menu;
    CU_ArmyDetail army;
    CU_EventDetail report;
};
