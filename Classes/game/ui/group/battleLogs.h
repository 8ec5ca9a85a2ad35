#pragma once

#include "game/data/UserClub.h"
#include "game/ui/kit/View.h"

// The widgets that show one battle of the group; a row names those that it has.
struct BattleViews {
    struct Side {
        View nick{}, group{}, result{};
    };
    Side attacker{}, defender{};
    View kind{}, place{};
};
void showBattle(const BattleViews& views, const _battlereport& battle);

// The last thirty: of all members, or those that they have shared.
int askBattles(bool shared);

// Leaves the framed screen for a report. When that is closed, the frame `returnTo` opens again.
void openReport(int64_t id, int kind, int returnTo = 0);
