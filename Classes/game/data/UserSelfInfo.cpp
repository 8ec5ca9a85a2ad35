/*
 * Changes to the own player's record that may need the server as well, and lookups that give a
 * fixed answer for an id not yet stored.
 */
#include "game/data/UserSelfInfo.h"

#include "engine/core/clock.h"
#include "game/data/DataCalls.h"

#include <algorithm>

void UserSelfInfo::addHelpInfo(int32_t id) {
    helpInfo.insert(id);
    if (id < 101 || id > 119) dataCalls.sendHelpInfo({id});
}

void UserSelfInfo::fixSelfCityList(int64_t cityId, int64_t playerId) {
    // City id 0 stands for no city. A city that now belongs to somebody else can be dropped here,
    // but a gained one is only known by its id, so its entry has to come from the server.
    if (cityId == 0) return;
    auto city =
        std::find_if(cityList.begin(), cityList.end(), [&](auto& entry) { return entry.id == cityId; });
    bool listed = city != cityList.end();
    if (playerId != getPlayerID()) {
        if (listed) cityList.erase(city);
    } else if (!listed) { // the answer rebuilds the list
        dataCalls.setLogoutTime(eng::clk::sec());
        dataCalls.refreshPlayerInfo();
    }
}

const TopInfo* UserSelfInfo::getClubInfo(int64_t groupId) const {
    auto found = clubInfos.find(groupId);
    return found == clubInfos.end() ? nullptr : &found->second;
}

int32_t UserSelfInfo::getBattleState(int32_t battleId) const {
    auto found = battleStates.find(battleId);
    return found == battleStates.end() ? 1 : found->second;
}
