#pragma once

#include "game/data/formulas/march.h"

#include <list>
#include <optional>

class UserCity;
class UserOfficer;
class UserTroop;
struct TroopArmyInfo;

// What the screens that send troops have in common.

using MarchOfficers = std::array<int64_t, 3>; // military, wisdom, rear; 0 for an empty place

const UserOfficer* marchingOfficer(int64_t id); // the player's own or his group's, or null
formulas::Backing backingOf(const UserCity& city, const MarchOfficers& officers = {});
formulas::Force marchingUnits(const UserCity& city); // all but those of the wall

std::list<TroopArmyInfo> buildarmylist(const formulas::Force& force); // those of which any go
// A march from the current city, with nothing to carry yet.
UserTroop newTroop(int errand, const formulas::Force& force, int mapId);
// Sends a troop that stands on the cell back to its city.
void withdrawTroop(int64_t troopId, int cell);

// The way between two cells. Searching it takes long, so that is done once, whoever is chosen to go.
class MarchRoad {
public:
    MarchRoad() = default;
    // To a friend the way over the group's ground is taken, if there is one.
    MarchRoad(int from, int to, bool toFriend) : from(from), to(to), toFriend(toFriend) {}

    formulas::Route route(bool byAir); // empty when there is none
    formulas::Way way(bool byAir);
    int error() const { return searchError; } // why there is none
    int pass() const { return passOnTheWay; } // to the next region, or -1
    bool hasGroupRoad();
    // Between two cities that friendly ground joins, the buildings of the player's own speed the march.
    std::vector<int32_t> depots();
    void searchAgainIfNone();

private:
    const formulas::Route& overland();

    int from = 0, to = 0;
    bool toFriend = false;
    std::optional<formulas::Route> groupRoad, road;
    formulas::Way length;
    int searchError = 0, passOnTheWay = -1;
};
