#pragma once

#include "game/data/UserOfficer.h"

#include <string>
#include <vector>

// What the officers' screens ask about the current city's officers. The records last until the next answer.
namespace staff {

std::vector<const UserOfficer*> ofCity(); // in the server's order
const UserOfficer* find(int64_t id);      // null when he serves here no more
std::vector<const UserOfficer*> inClub(); // who can be hired
int levelOf(int series);                  // of a building, 0 without one
int salaryOf(const UserOfficer& officer);
std::string postOf(int64_t officer); // "" without one

constexpr int64_t Never = 2'000'000'000; // in seconds of the clock: when a drink is free without a city

// Levels of the player's title that open something.
enum Title { AnyTitle = 0, OfficerCopy = 2, WisdomOfficer = 2, RearOfficer = 5 };
bool titleAllows(Title needed);

} // namespace staff
