/*
 * Works out what a map cell is to the player and which menu buttons it gets. relationTo and
 * famousCityOn sort the cell, and both describe and toolsFor build on them: one fills in its
 * words, the other its actions. toolsFor goes through ofCell to a helper for the kind of ground,
 * then removes or adds tools for a camp, a newcomer or a fight. Nothing is kept here between
 * calls, so a change in the store, the map or the rules shows at the next call.
 */
#include "game/ui/march/cellTools.h"

#include "game/data/GridType.h"
#include "game/data/UserGrid.h"
#include "game/data/formulas/land.h"
#include "game/data/kinds.h"
#include "game/map/CMap.h"
#include "game/ui/kit/kit.h"

#include <set>

using namespace tool;
using Tools = std::set<Tool>;

// ofFamousCity compares the ownerId of a famous city with a group's id, so here it must not pass
// for a player's: such a city is never OwnCell. A cell with ownerId 0 is OthersCell whatever its
// colour.
Relation relationTo(const UserGrid& grid) {
    if (grid.ownerId == self().getPlayerID() && !famousCityOn(grid.id)) return OwnCell;
    return grid.ownerId && grid.colour == colour::Friendly ? GroupsCell : OthersCell;
}

bool isNeutral(const UserGrid& grid) {
    return ground::isCity(grid.type) && grid.policy == policy::Neutrality;
}

// Also null while the hub has no map.
const _city* famousCityOn(int cell) {
    return hub().map ? hub().map->IsInCity(cellX(cell), cellY(cell)) : nullptr;
}

std::string famousCityName(const std::string& key) {
    // A text of one space counts as missing, and the key itself is shown.
    const std::string name = text("cityname", key);
    return name == " " ? key : name;
}

CellWords describe(const UserGrid& grid) {
    constexpr int Mountains = 21, Wasteland = 32;
    CellWords words{.place = cellText(grid.id, 3)};
    if (const _city* famous = famousCityOn(grid.id)) {
        words.name = famousCityName(famous->name);
        if (grid.ownerId) words.group = grid.ownerName;
        return words;
    }
    const GameGridInfo& kind = *tables().GetGameGridInfoByType(grid.type);
    const int level = std::max(grid.level, 0);
    const bool hasLevel = !ground::isCity(grid.type) && !ground::isPass(grid.type) &&
                          grid.type != Mountains && grid.type != Wasteland;
    words.name = (hasLevel ? levelText(level) + " " : "") + CommmonOp::Trim(kind.grname);
    // Cut to a whole number and shown only where it differs from gobase: with a gobase of 100, a
    // yield of 120 is shown and one of 100 is not.
    if (const auto yield = int(formulas::hourlyYield(kind, level)); yield != kind.gobase)
        words.yield = std::to_string(yield) + "/" + text("tech", "hour");
    // Has to follow the yield, which it replaces.
    if (isNeutral(grid)) words.yield = text("tech", "neutral");
    // If the store does not know the owner, nick and group stay single spaces.
    if (const UserPlayerInfo* owner =
            relationTo(grid) == OwnCell ? &self() : store().GetUserPlayerInfoByID(grid.ownerId)) {
        words.nick = owner->getPlayerNick();
        if (!owner->getClubName().empty()) words.group = owner->getClubName();
    }
    return words;
}

static void drop(Tools& tools, std::initializer_list<Tool> unwanted) {
    for (Tool each : unwanted) tools.erase(each);
}

// And not from a military base.
static bool commandsFromCity() { return currentCity() && currentCity()->type == city::Town; }

static Tools ofOwnCity(const UserGrid& grid) {
    const UserCity* capital = capitalCity();
    const bool isCapital = capital && capital->cell() == grid.id;
    const bool isCurrent = currentCity() && currentCity()->cell() == grid.id;
    Tools tools = isCurrent ? Tools{Info, Enter} : Tools{Info, Dispatch, Transport, MakeCurrent};
    // The current city and the capital can't be given up. A town that is neither, seen from
    // another town, ends with Info, Dispatch, Transport, MakeCurrent, Abandon and MakeCapital.
    if (!isCurrent && !isCapital) tools.insert(Abandon);
    if (!isCurrent && grid.type == ground::Base) tools.insert(FoundCity);
    if (!isCapital && grid.type != ground::Base && commandsFromCity()) tools.insert(MakeCapital);
    return tools;
}

static Tools ofOthersCity(const UserGrid& grid) {
    // Without a record of the owner there is nothing to offer, not even Spy.
    if (!store().GetUserPlayerInfoByID(grid.ownerId)) return {};
    Tools tools = relationTo(grid) == GroupsCell                    ? Tools{Station, Transport}
                  : store().GetGridBelong(grid.id) == belong::Enemy ? Tools{Conquer, Rob, Spy}
                                                                    : Tools{DeclareWar, Spy};
    if (grid.type != ground::City) tools.erase(Station);
    if (grid.abandoned) tools.insert(Spoils);
    return tools;
}

static Tools ofFamousCity(const UserGrid& grid) {
    const int64_t group = self().getPlayerClubID();
    return group ? Tools{Info, group == grid.ownerId ? Dispatch : Conquer} : Tools{Info};
}

static Tools ofOwnLand(const UserGrid& grid) {
    // A troop on the land replaces the basic tools with Info and Withdraw; on a building site it
    // also rules out MoveCity, but not FoundCity or BuildBase.
    Tools tools = grid.troopId ? Tools{Info, Withdraw} : Tools{Dispatch, Practice, Abandon};
    if (!ground::isSite(grid.type)) return tools;
    tools.insert({FoundCity, BuildBase});
    if (!grid.troopId && commandsFromCity()) tools.insert(MoveCity);
    return tools;
}

static Tools ofCell(const UserGrid& grid) {
    const Relation relation = relationTo(grid);
    // The order of the tests matters: a city type is settled before the map is asked for a famous
    // city, and a pass before the rules for plain land.
    if (ground::isCity(grid.type)) return relation == OwnCell ? ofOwnCity(grid) : ofOthersCity(grid);
    if (famousCityOn(grid.id)) return ofFamousCity(grid);
    if (ground::isPass(grid.type)) return relation == OthersCell ? Tools{Conquer, Spy, Info} : Tools{Info};
    return relation == OwnCell      ? ofOwnLand(grid)
           : relation == OthersCell ? Tools{Conquer, Rob, Spy}
                                    : Tools{};
}

std::vector<Tool> toolsFor(const UserGrid& grid, bool fromCamp) {
    Tools tools = ofCell(grid);
    if (fromCamp) {
        // What a troop in the field can't do is taken out again. Somebody else's land goes from
        // Conquer, Rob, Spy to Conquer, Rob.
        drop(tools, {Transport, DeclareWar, Spy, Abandon, MakeCapital, MakeCurrent, FoundCity, BuildBase,
                     MoveCity, Withdraw, Station});
        if (!famousCityOn(grid.id) && !ground::isPass(grid.type)) tools.erase(Info);
        if (ground::isCity(grid.type)) tools.erase(Dispatch);
    }
    if (rules().CheckIsInNewbie()) drop(tools, {FoundCity, BuildBase, MoveCity, MakeCapital, Station});
    // Added after the removals, so that neither a camp nor a newcomer loses it.
    if (rules().CheckGridHasFight(grid.id)) tools.insert(Watch);

    // The set sorts by tag, so this list alone gives the order on screen. A new tool has to be
    // entered here too, or it will not appear.
    std::vector<Tool> menu{Watch,    Conquer,  Rob,         Spy,         DeclareWar, Dispatch, Transport,
                           Station,  Practice, FoundCity,   BuildBase,   MoveCity,   Enter,    Info,
                           Withdraw, Abandon,  MakeCapital, MakeCurrent, Spoils};
    std::erase_if(menu, [&](Tool each) { return !tools.contains(each); });
    return menu;
}
