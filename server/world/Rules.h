#pragma once
#include "game/data/QV7GameDataSys.h"
#include "server/world/Records.h"

#include <span>

namespace server {

// What things cost, take and yield, from the tables that the game itself reads.
class Rules {
public:
    Rules(const QV7GameDataSys& tables, double speed) : tables(tables), speed(speed) {}

    const QV7GameDataSys& tables;
    const double speed; // of all that takes time

    using Effect = int32_t GameInfluence::*;
    const GameInfluence& effects(int32_t iid) const; // of zeroes when there are none
    int ofBuildings(const City& city, Effect effect) const;
    int ofTechs(const Player& player, Effect effect) const;
    int ofPolicies(const Player& player, Effect effect) const;
    int ofTitle(const Player& player, Effect effect) const;
    bool policyInEffect(const Player& player, int32_t policy) const;

    static Goods price(const GameBuilding& building);
    static Goods price(const GameArmy& unit);
    // Whether the city has the buildings and the player the technologies of a list of needs.
    bool meets(const Player& player, const City& city, const IdList& needs) const;

    int64_t buildTime(const Player& player, const City& city, const GameBuilding& building) const;
    int64_t researchTime(const Player& player, const City& city, const GameBuilding& tech) const;
    int64_t trainTime(const Player& player, const City& city, const GameArmy& unit, int32_t count) const;
    int64_t scaled(double seconds) const; // real milliseconds
    // Diamonds for finishing at once what takes this long; building and research are free near their end.
    static int64_t haste(int64_t milliseconds, bool training);

    struct Economy {
        Goods hourly, storage;
        double people = 0; // most that can live here
        double growth = 0; // of them in an hour
    };
    Economy economy(const Player& player, const City& city) const;
    double employed(const City& city) const;
    // Brings stores and people from city.counted to now.
    void produce(const Player& player, City& city, int64_t now) const;

    int buildsAtOnce(const Player& player) const;
    int troopsOut(const City& city) const;
    int armySize(const Player& player, const City& city, std::span<const Officer* const> officers) const;
    int landLimit(const Player& player, const std::map<int64_t, City>& cities) const;
    double capacity(const Player& player, const Counts& army) const;
    int population(const Counts& army) const;
    int hits(int32_t unit, int32_t other) const; // percent of damage

private:
    enum class Skill { Rear, Military, Wisdom };
    double bestOfficer(const Player& player, const City& city, Skill skill) const;
    int ofMayor(const Player& player, const City& city, Effect effect) const;
    int64_t duration(double seconds, double percent) const { return scaled(seconds * 100 / percent); }
};

} // namespace server
