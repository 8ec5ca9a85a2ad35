#pragma once

#include "game/data/QV7GameDataBase.h"

// A piece of an officer: part of a name, or the base name of the portraits.
struct GameOfficer : QV7GameDataBase {
    GameOfficer() : QV7GameDataBase(5) {}

    int32_t otid{};
    std::string otvalue, otforen;
    int32_t otgender{}, otnation{}, ottype{};
};

struct GameOfficerLv : QV7GameDataBase {
    GameOfficerLv() : QV7GameDataBase(10) {}

    int32_t lv{};
    int32_t ntexp{}; // experience that the promotion needs
};

// One grade of a skill.
struct OfficerSkill : QV7GameDataBase {
    OfficerSkill() : QV7GameDataBase(15) {}

    int32_t skid{}; // family + grade - 1
    int32_t sklv{}; // grade
    std::string name, desc, sklife;
    std::string ski; // picture file
    int32_t atype{}; // 1 battle, 2 march, 3 city
    int32_t ptbuy{}; // price in points
    int32_t iid{};   // GameInfluence
    int32_t skmt{};  // turns of a battle in which it works
    int32_t ptsell{}, skcdt{};
    IdList targets; // ids it is limited to; no table fills it
};

struct GameOfficerRank : QV7GameDataBase {
    GameOfficerRank() : QV7GameDataBase(31) {}

    int32_t rankid{}; // the officer's level
    std::string name;
    int32_t iid{};     // added to each ability
    IdCounts inid;     // items that the promotion needs
    IdCounts itemnid;  // and items of any kind of a group, by the group's first id
    std::string iname; // name of that group
    std::string ranki, des;
    int32_t lvneed{};
};

struct GameOfficerStar : QV7GameDataBase {
    GameOfficerStar() : QV7GameDataBase(39) {}

    int32_t star{};
    int32_t sgener{}; // friendship that hiring needs
    int32_t maxprop{}, prob{}, sbonus{};
    std::string sdesc, sari;
};

// A medal or title that the commander can show.
struct GameInscription : QV7GameDataBase {
    GameInscription() : QV7GameDataBase(29) {}

    int32_t insid{};
    std::string name, des;
    int32_t funcid{}, pvp{}; // the progress that counts, and whether only against players
    int32_t insreq{};        // how much of it
    int32_t preins{};        // the one to earn before
    int32_t isshow{};        // 1 medal, 0 title
    std::string img_al, img_ax, inst_al, inst_ax; // picture and text of each side
    int32_t type{};
};

struct OfficerEvent : QV7GameDataBase {
    OfficerEvent() : QV7GameDataBase(15) {}

    int32_t cisid{}, type{};
    std::string cis;
};

// What an officer in the club says over a drink.
struct GameClubOfficerSaying : QV7GameDataBase {
    GameClubOfficerSaying() : QV7GameDataBase(42) {}

    int32_t id{}, sayingtype{}, faction{};
    std::string officername, officerhead, saying;
};

struct GameClubWaiterTalk : QV7GameDataBase {
    GameClubWaiterTalk() : QV7GameDataBase(43) {}

    int32_t id{};
    std::string talk;
};
