/*
 * Writes what a server answer says of one city into that city's record. readCitySections goes
 * through the sections in a fixed order and gives each one whose bit is set to its reader, which
 * takes its own part of the same data. Officers are kept in the shared store, while the city holds
 * their ids. When an officer, army or building list is absent, the kept one stays; the timers are
 * emptied in any case.
 */
#include "base/bounded.h"
#include "game/map/CMap.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/PlayerDataAnswer.h"
#include "game/presenter/Readers.h"
#include "game/ui/HUD.h"

// What is about one city.

namespace answers {

using namespace section;

static void makeCurrent(const UserCity& city) {
    self().currentCityId = city.id;
    if (hub().map) hub().map->MovotoTarget(city.x, city.y);
}

static int64_t keep(JsonView row) {
    auto officer = std::make_unique<UserOfficer>(readOfficer(row));
    const int64_t id = officer->id;
    store().InsertUserOfficerByID(id, std::move(officer));
    return id;
}

void readOffer(JsonView list, UserCity& city) {
    if (!list.isArray()) return;
    city.hireableOfficerIdList.clear();
    for (JsonView row : objects(list)) city.hireableOfficerIdList.push_back(keep(row));
}

// The four posts are written even when no officer list comes, so one that the answer leaves out
// turns to 0.
static void readOfficers(LoginPresenter& game, JsonView data, UserCity& city) {
    city.mayorId = data["mayorid"].big();
    city.mOfficerId = data["mofficer"].big();
    city.wOfficerId = data["wofficer"].big();
    city.rOfficerId = data["rofficer"].big();
    if (!data["offilist"].isArray()) return;
    auto& ids = city.officerIdList;
    ids.clear();
    for (JsonView row : objects(data["offilist"])) {
        const int64_t id = keep(row);
        if (std::ranges::find(ids, id) == ids.end()) ids.push_back(id);
    }
    release(game);
}

static void readTimers(JsonView data, UserCity& city) {
    city.ClearTimerList();
    if (data["tlist"].isArray()) {
        // The waiting ones count only beside a timer list: alone they are ignored.
        if (data["wlist"].isArray()) city.setWaitList(readAll(data["wlist"], readWait));
        city.setTimerList(readAll(data["tlist"], readTimer));
    }
    if (hub().hud) hub().hud->SetTimerList();
}

static void readArmies(JsonView data, UserCity& city) {
    if (data["armylist"].isArray()) city.armyMap = pairs(data["armylist"], "id", "num");
    if (!data["woundedlist"].isArray()) return;
    city.woundedMap.clear();
    for (JsonView row : objects(data["woundedlist"])) {
        const int32_t unit = row["id"].integer(), count = headcount(row["num"]);
        if (!unit || !count) continue;
        const auto [known, isNew] = city.woundedMap.emplace(unit, count);
        // Several rows of one unit add up: 30 wounded and then 12 make 42. emplace leaves a known
        // entry alone, so isNew tells whether the count is still to be added.
        const int64_t sum = int64_t(known->second) + count;
        if (!isNew && sum >= 0) known->second = int32_t(sum);
    }
}

static void readBuildings(JsonView list, UserCity& city) {
    if (!list.isArray()) return;
    city.buildingList = readAll(list, readBuilding);
    // The buildings are new records, so the player's technologies must be applied after they are
    // in place.
    city.ApplyUserTech(self().techList);
}

void readCitySections(LoginPresenter& game, UserCity& city, JsonView data, int sections) {
    // Needs every bit of WholeCity; a request for some of its sections leaves the current city
    // alone.
    if ((sections & WholeCity) == WholeCity) makeCurrent(city);
    if (data.has("ctype")) city.type = data["ctype"].integer();
    // Of a city that has just been lost the server says nothing; its notice still names it.
    if (sections & CityState && data.has("crop")) readCityState(data, city);
    if (sections & ClubOfficers) readOffer(data["wofflist"], city);
    if (sections & CityOfficers) readOfficers(game, data, city);
    if (sections & CityTimers) readTimers(data, city);
    if (sections & Armies) readArmies(data, city);
    if (sections & Buildings) readBuildings(data["blist"], city);
}

} // namespace answers
