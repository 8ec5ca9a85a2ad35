/*
 * Measures what a player has reached and holds it against event tasks and missions. Both carry a
 * condition type and an id, and measure turns that pair into a number from his deeds, lands,
 * group, title or cities; eventProgress and missionProgress build on it, and checkMissions closes
 * the missions whose number is reached. The rest keeps the player's own calendar: dayOf turns a
 * time into the number of his day, and countDay uses that to carry on his row of days.
 */
#include "server/world/Deeds.h"

#include "game/data/GridType.h"
#include "game/data/UserCity.h"
#include "game/data/formulas/quests.h"

#include <algorithm>

namespace server {
namespace {

// The "conditiontype" of event tasks and missions; its "conditionid" stands behind it.
enum Measure : int32_t {
    DeedsDone = 1, // the Deed
    BuildingLevel, // its series
    SoldiersHeld,  // their class
    LandsHeld,
    LandLevel, // the kind of ground
    CitiesByWater,
    InGroup,
    TitleLevel,
};

int64_t landLevel(Game& game, const Player& player, int32_t type) {
    int64_t best = 0;
    for (const Land* land : wildLands(game, player))
        if (const Terrain::Cell& ground = game.terrain(land->map)[land->cell]; ground.type == type)
            best = std::max<int64_t>(best, ground.level);
    return best;
}

// Without those that a city has round it from the start.
int64_t landsHeld(Game& game, const Player& player) {
    const std::vector<City*> cities = game.cities(player);
    // A land counts only if it lies beyond every one of his cities; being close to a single one
    // leaves it out.
    return std::ranges::count_if(wildLands(game, player), [&](const Land* land) {
        return std::ranges::all_of(
            cities, [&](const City* city) { return quest::isBeyondCity(land->cell, city->cell); });
    });
}

int64_t inCities(Game& game, const Player& player, Measure measure, int32_t id) {
    constexpr int RiverBank = 2, Coast = 3;
    int64_t value = 0;
    for (const City* city : game.cities(player)) {
        const GameCity* kind = game.rules.tables.GetGameCityByID(city->tpid);
        // Units are numbered by class and faction: class 301 of faction 2 is 30102.
        const auto soldiers = city->armies.find(id * 100 + player.faction);
        // Of buildings the best one counts, while soldiers and cities by water are added up over
        // all cities.
        if (measure == BuildingLevel) value = std::max<int64_t>(value, city->level(id));
        if (measure == SoldiersHeld && soldiers != city->armies.end()) value += soldiers->second;
        if (measure == CitiesByWater && kind) value += kind->citytype == RiverBank || kind->citytype == Coast;
    }
    return value;
}

int64_t countOf(const Counts& counts, int64_t key) {
    const auto found = counts.find(key);
    return found == counts.end() ? 0 : found->second;
}

int64_t measure(Game& game, const Player& player, int32_t what, int32_t id) {
    // Only the last four digits name the title: 21101 is looked up as 1101.
    const GameDesignation* title = game.rules.tables.GetGameDesignationByID(player.design % 10000);
    switch (what) {
    case DeedsDone: return countOf(player.deeds, id);
    case LandsHeld: return landsHeld(game, player);
    case LandLevel: return landLevel(game, player, id);
    case InGroup: return player.clubid != 0;
    case TitleLevel: return title ? title->dlv : 0;
    // A type that is not in the list ends here too and gives 0.
    default: return inCities(game, player, Measure(what), id);
    }
}

} // namespace

int64_t dayOf(const Player& player, int64_t time) {
    // The zone is in seconds, the time in milliseconds. Whoever went from zone 0 to 3600 has a
    // step of 3600, so a time before the move is counted with 0 again. After a move west the step
    // is 0, and earlier times follow the new zone.
    const int32_t zone = player.zone - (time < player.zoneSince ? player.zoneStep : 0);
    return (time / 1000 + zone) / 86400;
}

void moveTo(const Game& game, Player& player, int32_t zone) {
    constexpr int64_t Day = 86400'000;
    if (zone == player.zone || game.now() < player.zoneSince + Day) return;
    // The step needs the old zone, so it is taken before that is overwritten.
    player.zoneStep = std::max(zone - player.zone, 0);
    player.zone = zone;
    player.zoneSince = game.now();
}

std::vector<const GameTask*> logInTasks(const Game& game) {
    std::vector<const GameTask*> row;
    for (const auto& [id, task] : game.rules.tables.All<GameTask>())
        if (task.TaskTypes == quest::LogIn) row.push_back(&task);
    return row;
}

void countDay(const Game& game, Player& player) {
    const int64_t today = dayOf(player, game.now());
    if (today == player.lastDay || today == player.lastDay - 1) return; // who goes west has a day twice
    // With seven rewards, the eighth day in a row counts as 1 again, and so does the first day
    // after a gap.
    const bool goesOn = today == player.lastDay + 1 && player.streak < std::ssize(logInTasks(game));
    player.streak = goesOn ? player.streak + 1 : 1;
    player.lastDay = today;
}

std::vector<const Land*> wildLands(Game& game, const Player& player) {
    // The pointers lead into the world's own lands and hold only while those entries stay.
    std::vector<const Land*> lands;
    for (const auto& [key, land] : game.world.lands)
        if (land.owner == player.id && !game.cityAt(land.map, land.cell)) lands.push_back(&land);
    return lands;
}

std::vector<int32_t> runningEventTasks(const Game& game, const Player& player) {
    const int64_t now = game.now();
    std::vector<int32_t> running;
    for (const auto& [id, event] : game.rules.tables.All<GameEvent>()) {
        if (!event.isOpenAt(now)) continue;
        // Ids without a record are passed over, and a task that pays only once drops out when it
        // is paid.
        for (int32_t task : event.tasklist)
            if (const GameEventTask* record = game.rules.tables.GetGameEventTaskByID(task);
                record && (record->comesAgain() || !player.eventsPaid.contains(task)))
                running.push_back(task);
    }
    return running;
}

int64_t eventProgress(Game& game, const Player& player, const GameEventTask& task) {
    // With a condition of 10 and two payments, a measure of 25 leaves a progress of 5. Lands and
    // soldiers can be lost again, so the difference may fall below 0 and is held there.
    const int64_t paidFor = countOf(player.eventsPaid, task.taskid) * task.conditionnum;
    return std::max<int64_t>(0, measure(game, player, task.conditiontype, task.conditionid) - paidFor);
}

static const GameOverLord* missionUnderWay(const Game& game, const Player& player) {
    for (const auto& [id, mission] : game.rules.tables.All<GameOverLord>())
        if (!player.missionsDone.contains(id)) return &mission;
    return nullptr;
}

int64_t missionProgress(Game& game, const Player& player) {
    const GameOverLord* mission = missionUnderWay(game, player);
    return mission ? measure(game, player, mission->conditiontype, mission->conditionid) : 0;
}

void checkMissions(Game& game, Player& player) {
    // One deed can complete several missions at once, hence the loop. It moves on because the
    // finished id is stored, so a record's id has to match its key in the table.
    while (const GameOverLord* mission = missionUnderWay(game, player)) {
        if (missionProgress(game, player) < mission->conditionnum) return;
        player.missionsDone.insert(mission->id);
        game.tell(player, Notice::Overlord);
    }
}

} // namespace server
