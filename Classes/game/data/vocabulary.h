#pragma once

#include "game/data/LangTable.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UI_DataSimulate.h"
#include "game/data/UserCity.h"
#include "game/data/UserSelfInfo.h"

// Short names for what nearly every file of the game reads.
inline const QV7GameDataSys& tables() { return *QV7GameDataSys::GetInstance(); }
inline QV7UserDataSys& store() { return *QV7UserDataSys::GetInstance(); }
inline UI_DataSimulate& rules() { return *UI_DataSimulate::getInstance(); }
inline UserSelfInfo& self() { return *store().GetSelfInfo(); }
inline UserCity* currentCity() { return store().GetCurrentCity(); } // null until the server has sent it
inline UserCity* capitalCity() { return store().GetUserCityByID(self().capitalCityId); }
inline int64_t currentCityId() { return self().currentCityId; }

// Of a language table; a single space when there is none.
inline std::string text(const std::string& table, const std::string& key) {
    return LangTable::getInstance()->getString(table, key);
}
