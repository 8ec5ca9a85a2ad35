#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <map>
#include <vector>

class QV7GameDataSys;

// How many can march, how long they take and what they use up. The planner shows these figures and the server
// charges them, so even their rounding, much of it in single precision, is part of the rules.
namespace formulas {

using Force = std::map<int32_t, int32_t>; // unit id to count
using Route = std::vector<int>;           // first cell, corners, last cell

enum Errand : int32_t {
    Spy = 1,
    Rob,
    Conquer,
    Transport,
    Dispatch,
    Withdraw,
    Station,
    ConquerTown, // a famous city
    DispatchTown,
};
constexpr int64_t LeastFamousGarrison = 5000; // people

// All that a player, his city and his officers bring to a march. Records that the tables lack count as
// nothing.
struct Backing {
    struct Officer {
        int32_t ability = 0; // the one that its place asks for
        int32_t skill = 0;
    };
    std::array<Officer, 3> officers{}; // military, wisdom, rear
    int32_t mayorSkill = 0;
    int32_t headquarters = 0, title = 0, groupFuelTech = 0;
    std::vector<int32_t> technologies{}, policies{};
    std::vector<int32_t> depots{}; // the buildings at both ends of a road over friendly ground
    bool amongNewcomers = false;
};
// A garrison for a friend goes without officers, policies or depots; the mayor sees it off.
Backing forGarrison(const QV7GameDataSys& tables, Backing backing);

// The length of a route, weighted for time and for oil.
struct Way {
    float distance = 0, oilDistance = 0;
};
Way flight(int from, int to);
Way overland(const QV7GameDataSys& tables, const Route& route, const std::function<int32_t(int)>& groundOf);
std::vector<int> cellsEntered(const Route& route);

bool flies(const QV7GameDataSys& tables, const Force& force); // not when nobody goes
int64_t people(const QV7GameDataSys& tables, const Force& force);
int32_t armyLimit(const QV7GameDataSys& tables, const Backing& backing); // in people
float marchSpeed(const QV7GameDataSys& tables, const Backing& backing, const Force& force);
float marchSeconds(const Way& way, float speed);
int64_t marchOil(const QV7GameDataSys& tables, const Backing& backing, const Force& force, const Way& way);
int64_t marchCrop(const QV7GameDataSys& tables, const Backing& backing, const Force& force, float seconds);
int64_t capacity(const QV7GameDataSys& tables, const Backing& backing, const Force& force);

struct MarchCosts {
    float speed = 0, seconds = 0;
    int64_t oil = 0, crop = 0;
};
MarchCosts marchCosts(const QV7GameDataSys& tables, const Backing& backing, const Force& force,
                      const Way& way);

} // namespace formulas
