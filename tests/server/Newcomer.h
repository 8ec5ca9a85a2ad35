#pragma once

#include "support/LocalServer.h"

#include "server/world/Game.h"

// A newcomer who does what his quests say and nothing else: no diamonds, no speed-ups, no orders in battle,
// no campaign. Each time that he looks he tries each open quest, and gives the order that brings it nearer.
class Newcomer {
public:
    Newcomer(LocalServer& server, int side);
    virtual ~Newcomer() = default;

    // The minutes since he began; -1 when the quest isn't done in time.
    int playUntil(int32_t goal, int mostMinutes);

    server::Player me;
    std::vector<GameTask> tasks; // that he has, but for the campaign's
    int marches = 0;

protected:
    void look();
    void followQuests();
    bool ask(int32_t command, std::initializer_list<std::pair<const char*, Json::Value>> members);
    static Json::Value listOf(const Json::Value& one);

    virtual void workOn(const GameTask& task);
    void build(int32_t bid, int count = 1);
    void train(int32_t kind, int32_t wanted);
    virtual void conquer(int level, int advised);
    bool attack(int32_t cell, const server::Counts& army, int32_t errand = server::Troop::Conquer);
    virtual std::vector<int64_t> leaders() const { return {officer()}; } // of a march
    int32_t nearestLand(server::Game& game, int level) const;            // -1 when there is none
    void hire();
    Json::Int64 officer() const { return me.officers.at(0).offiid; }

    LocalServer& server;
    Client client;
    server::City city; // his capital
    std::vector<server::Troop> troops;

private:
    int seconds = 0, places = 0;
};
