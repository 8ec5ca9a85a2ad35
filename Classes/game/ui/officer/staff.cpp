/*
 * Answers questions about the current city's officers, buildings and posts straight from the
 * stored records, keeping no state of its own. Without a current city the lists are empty, lookups
 * give null and levels 0.
 */
#include "game/ui/officer/staff.h"

#include "game/data/vocabulary.h"

namespace staff {

// Keeps the order of the city's list and leaves out ids that have no record.
static std::vector<const UserOfficer*> recordsOf(std::list<int64_t> UserCity::*ids) {
    std::vector<const UserOfficer*> officers;
    if (const UserCity* city = currentCity())
        for (int64_t id : city->*ids)
            if (const UserOfficer* officer = store().GetUserOfficerByID(id)) officers.push_back(officer);
    return officers;
}

std::vector<const UserOfficer*> ofCity() { return recordsOf(&UserCity::officerIdList); }

std::vector<const UserOfficer*> inClub() { return recordsOf(&UserCity::hireableOfficerIdList); }

// The city's list decides: an officer with a record who isn't on it counts as gone.
const UserOfficer* find(int64_t id) {
    const UserCity* city = currentCity();
    return city && std::ranges::count(city->officerIdList, id) ? store().GetUserOfficerByID(id) : nullptr;
}

int levelOf(int series) {
    const UserBuilding* building = currentCity() ? currentCity()->findBuilding(series) : nullptr;
    return building ? building->level() : 0;
}

// 20 for each level: level 3 costs 60, and a negative level nothing.
int salaryOf(const UserOfficer& officer) { return std::max(officer.level, 0) * 20; }

std::string postOf(int64_t officer) {
    const UserCity* city = currentCity();
    if (!city) return "";
    const bool onStaff =
        officer == city->mOfficerId || officer == city->wOfficerId || officer == city->rOfficerId;
    if (officer != city->mayorId) return onStaff ? text("officer", "defenceofficer") : "";
    return text("officer", "mayor") +
           (onStaff ? text("officer", "and") + text("officer", "defenceofficer") : "");
}

// A player without a title counts as level 0, which is still enough for AnyTitle.
bool titleAllows(Title needed) {
    const GameDesignation* title = tables().GetGameDesignationByID(int32_t(self().getPlayerDesignation()));
    return (title ? title->dlv : 0) >= needed;
}

} // namespace staff
