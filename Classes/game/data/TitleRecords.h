#pragma once

#include "game/data/QV7GameDataBase.h"

// A title of the player.
struct GameDesignation : QV7GameDataBase {
    GameDesignation() : QV7GameDataBase(14) {}

    int32_t did{};
    std::string dname;
    int32_t dlv{};
    int32_t honor{}; // honour it needs
    int32_t diid{};  // GameInfluence
    int32_t dtype{};
};

// A title of a group; its last digit is the group's level.
struct GameGroupDesignation : QV7GameDataBase {
    GameGroupDesignation() : QV7GameDataBase(40) {}

    int32_t did{};
    std::string dname;
    int32_t honor{};
    int32_t ppl{};            // members
    int32_t r2cbn{}, r2cb{};  // a research paid with each resource: price and gain
    int32_t d2cbn{}, d2cb{};  // and with diamonds
    int32_t r2cbb{}, d2cbt{}; // how often a day a member may do the one and the other
    int32_t dtype{}, diid{}, dlv{}, unlock{};
};

// A post in a group and what its holder may do.
struct GameGuildPost : QV7GameDataBase {
    GameGuildPost() : QV7GameDataBase(28) {}

    int32_t postid{};
    std::string name, changedes;
    int32_t type{}, maxnum{}, needcon{};
    bool invite{}, approve{}, exit{}, dissolve{}, kickoff{}, appchief{}, appadc{}, appelite{};
    bool resign{}, depose{}, appcap{}, team{}, tactic{}, board{}, report{}, diplo{};
};

// One level of a group technology.
struct GameGroupTech : QV7GameDataBase {
    GameGroupTech() : QV7GameDataBase(47) {}

    int32_t id{}, series{}, lv{};
    int32_t tlv{};              // highest level of the series
    int32_t glv{};              // level that the group needs
    int32_t needcb{}, nextcb{}; // experience to this level, and to the next
    int32_t iid{};              // GameInfluence
    int32_t spinf{};            // or a plain percentage or number
    std::string icon, name, desc, unlockdesc;
    int32_t sptype{};
};
