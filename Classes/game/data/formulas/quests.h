#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

class QV7GameDataSys;
struct GameTask;

// The judge of quests. The game asks it to point at a reward, the server before it pays one.
namespace quest {

enum Kind : int32_t { Daily = 1, Career = 3, Campaign = 4, FirstSteps = 5, LogIn = 6 };

enum Condition : int32_t {
    Soldiers = 6,
    Building = 7,
    Technology = 10,
    Honour = 12,
    NewDay = 13,
    DaysInARow = 14,
    TechnologiesOfList = 15,
    OfficersOfStar = 16,
    ResourceLands = 17,
    OfficersOfLevel = 18,
    BattlesOfChapter = 19,
    ByItsId = 20,
};

// Quests that the code knows by their number.
enum Id : int32_t {
    First = 0,
    HeadquartersAndFactory = 3,
    FourWorks = 4,
    AnOfficer = 5,
    APromotion = 6,
    AWildLand = 7,
    OpensCampaign = 11,
    FiveDwellings = 13,
    LeaveTrainingArea = 137,
    TenDwellings = 156,
    DailyOrders = 272,
};

// What a player has, as far as quests ask.
struct Holdings {
    struct Officer {
        int32_t level = 0, star = 0;
    };
    struct City {
        int32_t cell = 0;
        std::vector<int32_t> buildings{}, technologies{}; // series x 100 + level
        std::vector<Officer> officers{};
        std::map<int32_t, int32_t> army{};
    };
    struct Land {
        int32_t cell = 0, level = 0;
        bool yields = false;
    };

    int32_t side = 0, daysInARow = 0;
    int64_t honour = 0;
    bool leftTrainingArea = false;
    std::vector<City> cities{};
    size_t current = 0; // the city that the player looks at
    std::vector<int32_t> technologies{};
    std::vector<Land> lands{};
    std::vector<int32_t> battlesWon{}; // of the campaign
};

struct Progress {
    int64_t have = 0, need = 0;

    bool operator==(const Progress&) const = default;
};

struct Verdict {
    bool met = false;
    std::optional<Progress> progress{}; // none where nothing is counted
};

// Whether a day's task was done today is not the judge's to know.
Verdict judge(const GameTask& task, const Holdings& holdings, const QV7GameDataSys& tables);

// Outside the block of three by three cells that a city owns from the start.
bool isBeyondCity(int32_t cell, int32_t cityCell);

// A chapter of the campaign opens with its first battle.
struct Chapter {
    int32_t quest = 0, battle = 0;
    int32_t opener = 0;                // the quest that leads to it
    std::optional<int32_t> previous{}; // the last quest of the chapter before
};
std::vector<Chapter> chaptersOf(int32_t side);

} // namespace quest
