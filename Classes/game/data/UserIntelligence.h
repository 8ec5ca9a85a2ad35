#pragma once

#include "game/data/QV7UserDataBase.h"
#include "game/data/kinds.h"

#include <cstdint>
#include <string>
#include <vector>

// One entry of the intelligence feed.
class UserIntelligence : public QV7UserDataBase {
public:
    UserIntelligence() : QV7UserDataBase(7) {}

    bool isFight() const {
        return kind == intel::MapFight || kind == intel::ConquestFight || kind == intel::FightWarning;
    }
    bool isMarch() const {
        return (kind >= intel::PlunderMarch && kind <= intel::MarchHome) ||
               kind == intel::TownDispatchMarch || kind == intel::TownConquestMarch;
    }
    bool isWarning() const { return kind == intel::MarchWarning; }
    // Reports that ClearUserFightResult drops.
    bool isReport() const {
        return (kind >= intel::PlunderReport && kind <= intel::DispatchResult) ||
               kind == intel::PracticeResult;
    }

    int64_t id = 0;              // "uiid"
    std::string text;            // "uic"
    int64_t sourceId = 0;        // "uisi": player
    int64_t secondId = 0;        // "uici"; of a campaign report: the battle
    int64_t subjectId = 0;       // "uicid": the troop, fight or report it is about
    std::string secondText;      // set by the client alone
    int32_t kind = 0;            // "uitype": an intel::Kind
    int64_t time = 0;            // "uitime", server milliseconds
    int32_t targetCell = 0;      // "uitar"
    int64_t winnerId = 0;        // "uiwinner"
    int32_t conquestResult = 0;  // "emg"
    int32_t targetCellKind = 50; // "ttype"
    bool read = true;            // "isr": read mark

    // Of a practice that goes on, if the server tells them.
    int32_t hours = 0;             // "pc"
    std::vector<int64_t> officers; // "pol"
};
