#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <string>

// One entry of the intelligence feed.
class UserIntelligence : public QV7UserDataBase {
public:
    UserIntelligence() : QV7UserDataBase(7) {}

    bool isFight() const { return kind == 1 || kind == 2 || kind == 10; }
    bool isMarch() const { return (kind >= 3 && kind <= 8) || kind == 24 || kind == 25; }
    bool isWarning() const { return kind == 11; }
    // Reports that ClearUserFightResult drops.
    bool isReport() const { return (kind >= 13 && kind <= 17) || kind == 21; }

    int64_t id = 0;              // "uiid"
    std::string text;            // "uic"
    int64_t sourceId = 0;        // "uisi": player
    int64_t secondId = 0;        // "uici"; of a campaign report: the battle
    int64_t subjectId = 0;       // "uicid": the troop, fight or report it is about
    std::string secondText;      // set by the client alone
    int32_t kind = 0;            // "uitype": 1 to 8, 10 to 17, 21 to 25
    int64_t time = 0;            // "uitime", server milliseconds
    int32_t targetCell = 0;      // "uitar"
    int64_t winnerId = 0;        // "uiwinner"
    int32_t conquestResult = 0;  // "emg"
    int32_t targetCellKind = 50; // "ttype"
    bool read = true;            // "isr": read mark
};
