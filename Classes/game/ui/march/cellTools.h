#pragma once

#include <string>
#include <vector>

class UserGrid;
struct _city;

// What a cell is to the player, and what he can do with it.

namespace tool {
enum Tool { // the tags of their buttons
    Transport = 1,
    Info,
    DeclareWar,
    Spy,
    Dispatch,
    Abandon,
    MakeCurrent,
    Conquer = 9,
    Rob,
    FoundCity,
    BuildBase,
    Troop,
    MoveCity,
    Withdraw,
    Enter,
    MakeCapital,
    Practice,
    Station,
    Watch,
    Spoils,
};
}

enum Relation { OwnCell = 1, GroupsCell, OthersCell };
Relation relationTo(const UserGrid& grid);
bool isNeutral(const UserGrid& grid);
const _city* famousCityOn(int cell); // or null
std::string famousCityName(const std::string& key);

// A single space is an empty line.
struct CellWords {
    std::string name = " ", yield = " ", place = " ", group = " ", nick = " ";
};
CellWords describe(const UserGrid& grid);

// In the order of the menu. `fromCamp`: for a troop that is out already, and not for the current city.
std::vector<tool::Tool> toolsFor(const UserGrid& grid, bool fromCamp);
