#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <map>

// One officer, the player's own or on offer in a club.
class UserOfficer : public QV7UserDataBase {
public:
    enum State : int32_t {
        Idle = 1,
        Marching,
        Camping,
        Fighting,
        Free,
        Captive,
        Waiting,
        Practising,
        IdleInGroup = 10,
        WorkingInGroup
    };

    UserOfficer() : QV7UserDataBase(3) {}

    // Puts the item on the part unless the part has one.
    void insertItem(int32_t part, int32_t itemId) { items.emplace(part, itemId); }
    // The grade of the skill that the officer's level opens.
    int32_t getOfficerUsefulSkillID() const { return usefulSkill(skill, level); }
    static int32_t usefulSkill(int32_t skill, int32_t level);

    int64_t id = 0;                   // "offiid"
    int64_t ownerId = 0;              // "playerid"
    int64_t cityId = 0;               // "cityid"
    int32_t firstName = 0;            // "ofname": id of a GameOfficer text, as all names
    int32_t secondName = 0;           // "osname"
    int32_t lastName = 0;             // "olname"
    int32_t picture = 0;              // "oimage"
    int32_t level = 0;                // "lv"
    int32_t experience = 0;           // "oexp"
    int32_t rear = 0;                 // "rear"
    int32_t military = 0;             // "milit"
    int32_t wisdom = 0;               // "wisdom"
    int32_t addedRear = 0;            // "arear"
    int32_t addedMilitary = 0;        // "amilit"
    int32_t addedWisdom = 0;          // "awisdom"
    int32_t state = 0;                // "state": 1 idle, 2 march, 3 camp, 4 fight ...
    int32_t rank = 0;                 // "rankid"
    int32_t star = 0;                 // "star"
    int32_t points = 0;               // "point": skill points to spend
    int32_t loyalty = 0;              // "loyal"
    int32_t skill = 0;                // "skid"
    int32_t extraSkill = 0;           // "xskill"
    std::map<int32_t, int32_t> items; // "items": part ("ipart") to item id ("iid")
};
