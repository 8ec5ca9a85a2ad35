#pragma once

#include "game/fight/scene/panels.h"

namespace fight {

// The card of one of the battle's officers.
class CU_OfficerInfo {
public:
    void showmenu(const fightOfficerInfo& officer, View parent);
    void closemenu() { ui.hide(); }
    void releasemenu() { std::exchange(ui, {}).remove(); }

private:
    View ui;
};

// The two pages of a battle's result, empty: UI_FightResult is the one that fills them.
class CU_FightResult {
public:
    void showmenu(int64_t report);
    void showresult() const { turnTo(false); }
    void showcount() const { turnTo(true); }
    void closemenu() { releasemenu(); }
    void releasemenu() { std::exchange(ui, {}).remove(); }

    int64_t reportId = 0;

private:
    void turnTo(bool count) const;

    View ui;
};

} // namespace fight
