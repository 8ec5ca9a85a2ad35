#pragma once

#include "game/data/QV7GameDataBase.h"

// A battle of the campaign.
struct GameBattle : QV7GameDataBase {
    GameBattle() : QV7GameDataBase(27) {}

    int32_t battleid{}; // chapter x 10000 + side x 100 + stage
    int32_t camp{};     // side whose badge it shows
    std::string name, subname, time, target;
    std::string topic;                       // briefing; "$" starts a page
    std::string key;                         // last line before the fight
    int32_t task{};                          // quest that the first win finishes
    int32_t coordinater{}, subcoordinater{}; // place on the campaign map
    int32_t type{};                          // 1 opens the next at once, 3 is a story without a fight
    IdList dialogue;                         // GameDialogue
    int32_t helpid{};                        // GameWiki of the chapter
    std::string image;
    int32_t ahonor{};
    IdList item;

    bool leadsOn() const { return type == 1; }
    bool isStory() const { return type == 3; }
    bool hasTarget() const { return target != "null"; }
};

struct GameCampaignTroop : QV7GameDataBase {
    GameCampaignTroop() : QV7GameDataBase(26) {}

    int32_t battleid{};
    int32_t battletype{};
    std::string name;
    IdCounts myal, eyal; // own and enemy units
    int32_t camp{};
    IdList myoffi, eyoffi;

    bool isInTheField() const { return battletype == 1; }
    bool isForACity() const { return battletype == 2; }
};

// An arrow that draws itself over the picture of a campaign battle.
struct GameBattleArrow : QV7GameDataBase {
    GameBattleArrow() : QV7GameDataBase(30) {}

    int32_t id{}, battleid{};
    int32_t x{}, y{}, width{}, height{}; // its part of the picture
    int32_t stencilX{}, stencilY{};      // way of the mask that uncovers it
    float delay{}, movedelay{};          // seconds
    int32_t inv{};
};

// Factors on what a fight earns, by the difference between the land's level and the player's title.
struct GameDeltaLevelRate : QV7GameDataBase {
    GameDeltaLevelRate() : QV7GameDataBase(27) {}

    int32_t delta{};
    float fhrate{}, ferate{}; // experience of the player, of the officers
    float phrate{}, perate{};
};

// What practising on a land gives to each officer an hour.
struct GamePractice : QV7GameDataBase {
    GamePractice() : QV7GameDataBase(34) {}

    int32_t gridlv{}; // level of the land
    int32_t money{};  // diamonds it costs
    int32_t exp{}, honor{};
    std::string name;
    int32_t time{};
};

// A line spoken before a campaign battle.
struct GameDialogue : QV7GameDataBase {
    GameDialogue() : QV7GameDataBase(22) {}

    int32_t id{};
    std::string name, img; // speaker and portrait
    std::string dia;
};
