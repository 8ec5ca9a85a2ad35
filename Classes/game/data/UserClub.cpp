/*
 * Looks up group technologies by series without adding missing ones, answering zeros for those.
 */
#include "game/data/UserClub.h"

std::pair<int32_t, int32_t> UserClub::getGroupTechExp(int32_t series) const {
    auto found = techs.find(series);
    return found == techs.end() ? std::pair(0, 0) : found->second;
}

int32_t UserClub::getFinishGroupTech(int32_t series) const {
    auto found = finishedTechs.find(series);
    return found == finishedTechs.end() ? 0 : found->second;
}
