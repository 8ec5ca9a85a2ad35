#pragma once

#include "game/fight/model/Battle.h"
#include "game/fight/model/weather.h"
#include "game/ui/kit/Single.h"

#include <memory>
#include <optional>

class FightReport;

enum class Local_Fight_Type { Attack = 1, Defend, AttackCity, DefendCity }; // what the player does
enum class Local_Fight_Initial_Type { None, Practice, Campaign, FirstBattle };

// The battles that no server hears of. It stands in for the fight server: it opens the battle with a report
// and answers each turn's orders with the turn.
class Local_Fight_Center : public Single<Local_Fight_Center> {
public:
    void setSide(bool attacker, Local_Side_Data side);
    void setSides(Local_Side_Data attacker, Local_Side_Data defender);
    // After setSides.
    void initiallocalfight(Local_Fight_Type type, Local_Fight_Initial_Type occasion,
                           int weather = fight::weather::Sun);
    // Slots of the line; a list ends at its first negative. Who isn't named keeps his order.
    void oncommandsent(const std::vector<int>& standby, const std::vector<int>& advance,
                       const std::vector<int>& back, const std::vector<int>& launch);
    void releasememory() { battle.reset(); }
    void settestdata();

    bool withDefences() const { return fightType >= Local_Fight_Type::AttackCity; }

    Local_Fight_Type fightType = Local_Fight_Type::Attack;
    Local_Fight_Initial_Type initialType = Local_Fight_Initial_Type::None;
    std::optional<fight::Battle> battle;

private:
    void openfightsys(int weather);
    std::shared_ptr<FightReport> buildfightreport() const;
    void startnextturn();
    void sendActions(Turninfo turn);
};
