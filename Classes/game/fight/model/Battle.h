#pragma once

#include "game/fight/model/Local_Side_Data.h"

class QV7GameDataSys;
struct GameCampaignTroop;

// The rules of a battle, the same on a server and in the game itself. They know no chance and no clock.
namespace fight {

struct Battle {
    Local_Side_Data attacker{}, defender{};
    int turn = 0; // the last one played
    int distance = 0;

    // By its number on the line.
    Local_Slot_Data& at(int slot) {
        return attacks(slot) ? attacker.slots[slot] : defender.slots[slot - SideSlots];
    }
    const Local_Slot_Data& at(int slot) const { return const_cast<Battle&>(*this).at(slot); }
    bool anyLeft(bool ofAttacker) const;
    bool anyToCommand(bool ofAttacker) const; // a city's defences fight by themselves
    std::vector<ReportArmyInfo> line() const; // all its slots, as reports tell them

    int carrierOf(int slot) const; // the first that could take it, or NoSlot
    void embark();                 // all aircraft that have a carrier
    // Not for what is no army's slot or never moves.
    void order(int slot, Local_Slot_Data::Order order);
};

// Howitzers and scouts stand until they are told to move.
constexpr bool waitsForAnOrder(int army) { return classOf(army) == 303 || classOf(army) == 307; }

// The armies that the campaign lends the player, who attacks, and those of his enemy.
Battle campaignBattle(const QV7GameDataSys& tables, const GameCampaignTroop& troops);

// Percent that a side's technologies add to its units.
struct Additions {
    int attack = 0, armour = 0, range = 0, speed = 0, airSpeed = 0, hitPoints = 0;

    // The levels of a series add up.
    static Additions of(const QV7GameDataSys& tables, const std::vector<int>& technologies);
};

// Gives the armies their values and the line its length, and puts the defender at its end. A slot whose army
// the tables don't know, or give no hit points, is emptied.
void drawUp(const QV7GameDataSys& tables, Battle& battle, const Additions& attacker,
            const Additions& defender);
void drawUp(const QV7GameDataSys& tables, Battle& battle); // with what the sides' technologies add
void initialspecialstatus(const QV7GameDataSys& tables, Battle& battle); // drawUp ends with it

// Everybody moves and strikes once.
Turninfo playTurn(const QV7GameDataSys& tables, Battle& battle);

} // namespace fight
