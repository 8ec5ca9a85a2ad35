#pragma once
#include "game/data/QV7GameDataSys.h"
#include "game/data/formulas/economy.h"
#include "game/data/formulas/effects.h"
#include "server/world/World.h"

#include <span>

namespace server {

// What things cost, take and yield, from the tables that the game itself reads.
class Rules {
public:
    Rules(const QV7GameDataSys& tables, const World& world, double speed)
        : tables(tables), speed(speed), world(world) {}

    const QV7GameDataSys& tables;
    const double speed; // of all that takes time

    using Effect = formulas::Effect;
    const GameInfluence& effects(int32_t iid) const; // of zeroes when there are none
    int ofBuildings(const City& city, Effect effect) const;
    // Only those technologies work that the city's own technology centre is good enough for.
    bool worksIn(const City& city, int32_t tech) const;
    std::vector<int32_t> techsIn(const Player& player, const City& city) const;
    int ofTitle(const Player& player, Effect effect) const;
    static std::vector<int32_t> policies(const Player& player); // in effect

    // The highest level of a help::Series that is finished, or null.
    const GameGroupTech* groupTech(const Group& group, int32_t series) const;
    const GameGroupTech* groupTech(const Player& player, int32_t series) const;

    static Goods price(const GameBuilding& building); // as the table has it
    Goods price(const Player& player, const City& city, const GameBuilding& building) const;
    static Goods price(const GameArmy& unit);
    static int recruits(const GameArmy& unit);                        // free people that one takes
    bool isWeapon(int64_t unit) const;                                // that stands on a city's wall
    Counts freeWeapons(const Player& player, const City& city) const; // which nobody has to build
    int wallSpaceLeft(const Player& player, const City& city) const;
    // Whether the city has the buildings and the technologies of a list of needs.
    bool meets(const Player& player, const City& city, const IdList& needs) const;

    int64_t buildTime(const Player& player, const City& city, const GameBuilding& building) const;
    int64_t researchTime(const Player& player, const City& city, const GameBuilding& tech) const;
    int64_t trainTime(const Player& player, const City& city, const GameArmy& unit, int32_t count) const;
    int64_t scaled(double seconds) const; // real milliseconds

    formulas::Household household(const Player& player, const City& city) const;
    formulas::CityEconomy economy(const Player& player, const City& city) const;
    double employed(const City& city) const;
    // Brings stores, support, people and wounded from city.counted to now.
    void produce(const Player& player, City& city, int64_t now) const;

    int troopsOut(const Player& player, const City& city) const;
    int landLimit(const Player& player, const std::map<int64_t, City>& cities) const;
    int population(const Counts& army) const;

private:
    int64_t stepsSinceCounted(const City& city, int64_t now, double seconds) const;
    void moveSupport(City& city, int64_t now) const;
    void nurse(City& city, int64_t now) const;
    int64_t duration(double seconds, int32_t pace) const { return scaled(seconds * 100 / pace); }

    const World& world;
};

} // namespace server
