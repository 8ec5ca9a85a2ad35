#pragma once

#include "base/JsonView.h"
#include "game/data/InviteInfo.h"
#include "game/data/TopInfo.h"
#include "game/data/UserCity.h"
#include "game/data/UserClub.h"
#include "game/data/UserGoldShop.h"
#include "game/data/UserOfficer.h"
#include "game/data/UserPlayerInfo.h"
#include "game/data/UserTroop.h"
#include "game/data/cells.h"

#include <map>
#include <memory>
#include <vector>

// The shapes that several answers share, each read in one place. What a server leaves out or sends as another
// kind of value reads as 0, "" or an empty list.
namespace answers {

// Unlike JsonView::has, also when the member is null: some say all by being there.
inline bool isMember(JsonView object, const char* key) {
    return object.isObject() && object.raw().isMember(key);
}

inline bool isCell(int64_t cell) { return cell >= 0 && cell < MapWidth * MapWidth; }

// What is no column or row, or no cell, of the map reads as 0.
int32_t readPlace(JsonView place);
int32_t readCell(JsonView cell);

// The elements of a list that are objects.
std::vector<JsonView> objects(JsonView list);

template<class Record> std::list<Record> readAll(JsonView list, Record (*reader)(JsonView)) {
    std::list<Record> records;
    for (JsonView row : objects(list)) records.push_back(reader(row));
    return records;
}

// The numbers of a list, as whatever holds many.
template<class All> All numbers(JsonView list) {
    All all;
    for (JsonView element : list)
        if (element.raw().isNumeric()) all.insert(all.end(), typename All::value_type(element.big()));
    return all;
}

template<class All> All cells(JsonView list) {
    All all;
    for (int64_t cell : numbers<std::vector<int64_t>>(list))
        if (isCell(cell)) all.push_back(typename All::value_type(cell));
    return all;
}

// Pairs of a list. Of two with the same key the first counts.
std::map<int32_t, int32_t> pairs(JsonView list, const char* key, const char* value);

std::map<int32_t, int64_t> readAchievementDates(JsonView list);

_timer readTimer(JsonView row);
_wait readWait(JsonView row);
UserBuilding readBuilding(JsonView row);
// Place, stores, people and name of a city of the player, as the log-in and each refresh tell them.
void readCityState(JsonView row, UserCity& city);
UserOfficer readOfficer(JsonView row);
_clubmenber readMember(JsonView row);
// A troop with its units: the own and, of a report, those of others.
std::unique_ptr<UserTroop> readTroop(JsonView row);
InviteInfo readInvitation(JsonView row);
TopInfo readRanked(JsonView row);

// What every answer about a player holds, and what only the longer ones add.
void readPlayer(JsonView row, UserPlayerInfo& player);
void readPlayerWhole(JsonView row, UserPlayerInfo& player);
void readMoney(JsonView row, UserPlayerInfo& player);
void readDesignation(JsonView row, UserPlayerInfo& player);
void readShop(JsonView body, ShopState& shop);

// The city's technology centre, which is kept as a building. Level 0 takes it away.
void setTechnologyLevel(UserCity& city, int level);

} // namespace answers
