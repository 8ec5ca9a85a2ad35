#pragma once

#include "game/data/QV7GameDataBase.h"

// One level of a building (ids 10000 to 19999) or of a technology.
struct GameBuilding : QV7GameDataBase {
    GameBuilding() : QV7GameDataBase(3) {}

    int32_t bid{};    // series x 100 + level
    int32_t series{}; // bid / 100
    int32_t blv{};    // level
    std::string bname, bdesc, bimage;
    int32_t btype{};  // 1: group technologies lower its cost and time outside the capital
    int32_t bftime{}; // seconds to build or research
    IdList bdep;      // buildings and technologies it needs
    int32_t bccrop{}, bcsteel{}, bcoil{}, bcmetal{}, bcgold{}, bcnec{}; // cost
    int32_t bhpopu{};                                                   // people it employs
    int32_t iid{};                                                      // its effects: GameInfluence
    int32_t bcpopu{}, bhds{}, bpid{};
};

// The effects of one thing: a building level, technology, skill, policy, title, famous city, item or reward.
// Each reader looks only at the fields that concern it. "Percent" is added to 100.
struct GameInfluence : QV7GameDataBase {
    GameInfluence() : QV7GameDataBase(2) {}

    int32_t iid{};
    std::string iname, idesc;

    // Production an hour, and percent on it.
    int32_t cropi{}, steeli{}, metali{}, oili{}, goldi{};
    int32_t cropir{}, steelir{}, metalir{}, oilir{}, goldir{};

    // What a city can hold.
    int32_t mcrop{}, msteel{}, mmetal{}, moil{}, mgout{}; // storage; mgout is gold
    int32_t mpeople{}, pratea{};                          // people, and their growth an hour
    int32_t mwdspace{}, wda{};                            // space for defence units, percent on it
    int32_t mdefunit{};                                   // soldiers held back against robbers
    int32_t matroop{};                                    // garrison of allies

    // Limits of the player.
    int32_t mcity{};                 // cities
    int32_t mwres{};                 // wild lands
    int32_t mtroops{};               // troops out at once
    int32_t moffunit{}, moffunita{}; // soldiers in a march, percent on it

    // Percent of speed: building, research, training; marches, of a building those over friendly ground;
    // marches and battles.
    int32_t ibsa{}, irsa{}, itsa{};
    int32_t mspeed{}, isa{};

    // Percent in marches: crop and oil saved, load carried.
    int32_t imcca{}, imoca{}, ica{};

    // Percent in battles: attack, armour, range, hit points.
    int32_t iaaa{}, iaa{}, ira{}, iahp{};

    // Percent that only the technology page and the famous cities show.
    int32_t tdefa{}, mires{}, wdrec{}, ihwar{}, iala{};

    // Rewards: goods, diamonds, honour, people, friendship; ianum soldiers of iarmy + side; iinum items
    // iitem.
    int32_t crop{}, steel{}, metal{}, oil{}, gold{}, money{}, ihonor{}, cpeople{}, icc{};
    int32_t iarmy{}, ianum{}, iitem{}, iinum{};

    // What a piece of equipment adds to the officer's abilities.
    int32_t irear{}, imilit{}, iwis{};

    // Kept from the tables, read by nothing yet.
    int32_t mtwait{}, vipexp{}, mrbding{}, mgouta{}, mpeoplea{}, mdefunita{}, mronum{}, mofficer{}, mbuild{};
    int32_t mdwait{}, mwdis{}, idetail{}, mwdura{}, wdra{}, mgold{}, nuclear{}, offsd{}, effdura{}, efftar{};
    int32_t fftime{}, ide{}, icpos{}, iccon{}, iana{}, iada{}, iasa{}, mtrain{}, ioo{}, iod{};
    bool freeWar{}, self{};
};

struct GamePolicy : QV7GameDataBase {
    GamePolicy() : QV7GameDataBase(20) {}

    int32_t id{};
    std::string name, desc, icon;
    int32_t type{};   // tab; hours are owned by type
    int32_t price{};  // diamonds an hour
    int32_t cdbase{}; // hours of cool-down after the first hour used
    float cdaddi{};   // and after each further one
    int32_t iid{};    // GameInfluence
    IdList cid;
    int32_t cnn{}, bn{}, dn{}, tn{}, hn{};
    bool ccn{}, cn{};
};
