#include "game/data/UserOfficer.h"

int32_t UserOfficer::getOfficerUsefulSkillID() const {
    if (skill % 10 > 1) return skill; // names its grade itself
    int32_t grade = (level >= 2) + (level >= 5) + (level >= 8) + (level >= 12);
    return skill + grade;
}
