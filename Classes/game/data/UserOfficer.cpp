#include "game/data/UserOfficer.h"

int32_t UserOfficer::usefulSkill(int32_t skill, int32_t level) {
    if (!skill || skill % 10 > 1) return skill; // none, or it names its grade itself
    int32_t grade = (level >= 2) + (level >= 5) + (level >= 8) + (level >= 12);
    return skill + grade;
}
