/*
 * Fights the campaign's battles in the bare fight model, without windows or server, to prove that
 * each can be won by its own key point and that the later ones can't be won by simpler play. A
 * plan is asked before each turn for an order to every slot of the attacker, and play carries the
 * battle on until it is decided or time is up. Repeated games with some orders left out show that
 * a plan doesn't hang on perfect timing.
 */
#include "engine/core/files.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/kinds.h"
#include "game/fight/model/Battle.h"
#include "support/folders.h"

#include <algorithm>
#include <gtest/gtest.h>
#include <random>

using namespace fight;

namespace {

using enum Local_Slot_Data::Order;

constexpr int Howitzers = 303, LightTanks = 304, HeavyTanks = 306;

// What a plan tells an army of the attacker to do now.
using Plan = int (*)(const Battle&, const Local_Slot_Data&);

bool isHowitzer(const Local_Slot_Data& army) { return classOf(army.army) == Howitzers; }
// A range of classes, so 305 counts as a tank too although it has no name here.
bool isTank(const Local_Slot_Data& army) {
    return classOf(army.army) >= LightTanks && classOf(army.army) <= HeavyTanks;
}
bool flies(const Local_Slot_Data& army) { return army.type == unit::Air; }
// Speed tells armies from the defences of a city, which cannot move.
bool anyArmy(const Local_Slot_Data& army) { return army.speed > 0; }

// Dead armies stay in their slots, so alive is asked before the kind.
bool enemyHas(const Battle& battle, bool (*kind)(const Local_Slot_Data&)) {
    return std::ranges::any_of(battle.defender.slots,
                               [&](const Local_Slot_Data& army) { return army.alive() && kind(army); });
}

int endTurnOnly(const Battle&, const Local_Slot_Data& army) { return isHowitzer(army) ? Stand : Advance; }
int forward(const Battle&, const Local_Slot_Data&) { return Advance; }
int stand(const Battle&, const Local_Slot_Data&) { return Stand; }

// Keeps the howitzers at the edge of their range to the nearest living enemy, who stands at the
// higher position. With a range of 1000 and a speed of 100 they advance at a gap of 1200, stand at
// 950 and go back at 850. Without an enemy the gap is the whole field.
int howitzersGo(const Battle& battle, const Local_Slot_Data& army) {
    if (!isHowitzer(army)) return Stand;
    int gap = battle.distance;
    for (const Local_Slot_Data& enemy : battle.defender.slots)
        if (enemy.alive()) gap = std::min(gap, enemy.position - army.position);
    return gap > army.range ? Advance : gap < army.range - army.speed ? Back : Stand;
}
// Waits until nothing that can move is left to the enemy, then brings the howitzers up against the
// defences.
int howitzersGoLast(const Battle& battle, const Local_Slot_Data& army) {
    return enemyHas(battle, anyArmy) ? Stand : howitzersGo(battle, army);
}
int aircraftWait(const Battle& battle, const Local_Slot_Data& army) {
    return flies(army) && enemyHas(battle, flies) ? Stand : Advance;
}
int aircraftStay(const Battle&, const Local_Slot_Data& army) { return flies(army) ? Stand : Advance; }
int waitForTheirTanks(const Battle& battle, const Local_Slot_Data&) {
    return enemyHas(battle, isTank) ? Stand : Advance;
}

// The package has to be set before the tables are filled from it. They are the game's single
// instance, so the tests here must not change them.
struct KeyPoints : testing::Test {
    KeyPoints() {
        eng::files::setPackage(packageFolder());
        tables.InitArmyData();
        tables.InitGameData();
    }

    // Answers how many of his men are left, 0 for no victory. Of his orders one in ten comes a turn late.
    int play(const GameCampaignTroop& troops, Plan plan, std::mt19937* late = nullptr) {
        Battle battle = campaignBattle(tables, troops);
        drawUp(tables, battle, {}, {});
        // These are the orders an army keeps if its first one comes late. Later on a late army
        // goes on with whatever it was told last.
        for (Local_Slot_Data& army : battle.attacker.slots) army.order = endTurnOnly(battle, army);
        while (battle.turn < LastTurn - 1 && battle.anyLeft(true) && battle.anyLeft(false)) {
            // A copy, so that every slot is judged by the field as it was before this turn's
            // orders.
            const Battle seen = battle;
            for (int slot = 0; slot < SideSlots; ++slot)
                if (!late || (*late)() % 10)
                    battle.order(slot, Local_Slot_Data::Order(plan(seen, seen.at(slot))));
            playTurn(tables, battle);
        }
        int left = 0;
        for (const Local_Slot_Data& army : battle.attacker.slots) left += army.count;
        return battle.anyLeft(false) ? 0 : left;
    }
    int winsOfAHundred(const GameCampaignTroop& troops, Plan plan) {
        // One generator runs through all hundred games, so they differ from each other, while the
        // fixed seed gives each plan the same sequence of late orders.
        std::mt19937 late(1944);
        int wins = 0;
        for (int game = 0; game < 100; ++game) wins += play(troops, plan, &late) > 0;
        return wins;
    }

    QV7GameDataSys& tables = *QV7GameDataSys::GetInstance();
};

TEST_F(KeyPoints, WinEveryBattleAndFromTheThirdOnNothingElseDoes) {
    const std::map<int, Plan> keyPoints = {
        {101, forward},           {102, forward}, {103, stand}, {104, howitzersGo},     {105, aircraftWait},
        {201, waitForTheirTanks}, {202, stand},   {203, stand}, {204, howitzersGoLast}, {205, aircraftStay},
    }; // by chapter and stage
    for (const auto& [id, troops] : tables.All<GameCampaignTroop>()) {
        SCOPED_TRACE(id);
        // Drops the side from the id: 20102 becomes 2 * 100 + 2 = 202, so both sides share a key
        // point. An id that isn't in the map makes at throw and the test fail.
        const int battle = id / 10000 * 100 + id % 100;
        const Plan keyPoint = keyPoints.at(battle);
        EXPECT_GE(winsOfAHundred(troops, keyPoint), 95);
        // In the first two stages waiting isn't ruled out, but it must leave fewer men than
        // attacking does.
        if (battle < 103) {
            EXPECT_GT(play(troops, endTurnOnly), play(troops, stand)) << "who waits loses more";
        } else {
            EXPECT_EQ(play(troops, endTurnOnly), 0);
            EXPECT_LE(winsOfAHundred(troops, forward), 2);
        }
    }
    // Ten battles for two sides. Without this the loop would also pass on an empty table.
    EXPECT_EQ(tables.All<GameCampaignTroop>().size(), 20u);
}

} // namespace
