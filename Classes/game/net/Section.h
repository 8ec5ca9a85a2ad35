#pragma once

#include <cstdint>

// Parts of the player's data, as bits: what a refresh asks for, its answer holds, and a screen redraws.
namespace section {
enum Section : int32_t {
    CityState = 0x1,
    ClubOfficers = 0x2,
    CityOfficers = 0x4,
    Buildings = 0x8,
    Armies = 0x10,
    CityTimers = 0x20,
    WildLands = 0x40,
    Troops = 0x80,
    WholeCity = 0xff, // which becomes the current one
    Invitations = 0x100,
    Technologies = 0x200,
    PlayerTimers = 0x400,
    Records = 0x1000,
    DayTasks = 0x2000,
    Achievements = 0x4000,
    Commander = 0x10000,
    CityList = 0x20000,
};
}
