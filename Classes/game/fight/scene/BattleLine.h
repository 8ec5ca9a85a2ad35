#pragma once

#include "game/fight/model/Turninfo.h"

#include <array>
#include <map>
#include <string>

enum class t_side { Attacker, Defender };

namespace fight {

enum ArmyType { NoType, Land, Air, Navy };
// A slot's part in the first ordinary attack of a turn in which it had one.
enum class AttackOrder { Attacked, WasAttacked, None };

constexpr t_side sideOf(int slot) { return attacks(slot) ? t_side::Attacker : t_side::Defender; }
constexpr bool isSlot(int slot) { return slot >= 0 && slot < LineSlots; }
constexpr bool isDefence(int slot) { return slot >= FieldSlots; }

// The slots of a side, by their commands.
struct Orders {
    std::vector<int> standBy, advance, retreat, launch;
};

} // namespace fight

// One slot of the line, as the player sees it.
struct fightArmyinfo {
    int army = 0;       // GameArmy, 0 in an empty slot
    bool alive = false; // until its end has been shown
    bool killed = false, killedByCounter = false;
    int type = fight::NoType; // stays so for an army that the tables don't know
    std::string name;
    int count = 0;
    int command = fight::Advance;
    bool commanded = false; // in this turn
    int position = 0;
    int state = ReportArmyInfo::OnItsOwn;
    int range = 0;
    int moveDistance = 0;
    bool carried = false, carrier = false; // on board; with somebody on board

    bool known() const { return type != fight::NoType; }
    bool stands() const { return army > 0 && count > 0; }
};

// What a slot did and suffered in one turn.
struct fightArmyAction {
    int move = 0;
    int hitBy = fight::NoSlot;
    int target = fight::NoSlot;
    int damage = 0; // all that it took
};

// Who stands where, with what orders, and what a turn does to them. No widgets.
class BattleLine {
public:
    // How far an army can go to either side of the screen.
    struct Room {
        int left = 0, right = 0;
        bool blocked = false; // the enemy's front cuts its advance short
    };

    // Armies from `start`, all else from `now`. The city's defences count only `withDefences`.
    void fill(const std::vector<ReportArmyInfo>& now, const std::vector<ReportArmyInfo>& start,
              bool withDefences);
    void board(const std::map<int, std::vector<int>>& carriers);
    void setInfo(const std::vector<ReportArmyInfo>& now);
    // Answers the actions that make sense: those of a slot, with a slot or nobody as their target.
    std::vector<ReplayArmyAction> play(const std::vector<ReplayArmyAction>& actions);
    void forgetTurn();
    // Shows the commands that stand, 0 for one that isn't told. The player's own of the last turn may have
    // come too late to be among them, and stays.
    void beginTurn(const std::vector<int>& standing);
    void setCommand(int slot, int command); // a ship without aircraft on board doesn't launch, but advances

    fight::Orders ordersOf(t_side side) const;     // of those commanded in this turn
    static std::vector<int> armiesOf(t_side side); // the slots, without defences

    bool troopsAllGone(t_side side) const;
    bool anyToCommand(t_side side) const; // a city's defences fight by themselves
    int mostFowardAtkArmyPosition() const;
    int mostFowardDefArmyPosition() const;
    int64_t curTotalArmy(bool attacker) const; // in people
    bool existsCarriedArmy(int carrier, bool attacker) const;
    Room roomOf(int slot) const;
    int targetOf(int slot, int command) const; // whom it would attack, or fight::NoSlot

    int distance = 0;
    std::array<fightArmyinfo, fight::LineSlots> slots;
    // Of the last turn.
    std::array<fightArmyAction, fight::LineSlots> blows, counterBlows;
    std::array<fight::AttackOrder, fight::LineSlots> attackOrders{};

private:
    void lookOnBoard();
    void strike(const ReplayArmyAction& action);

    std::map<int, std::vector<int>> onBoard; // by the carrier's slot
};
