#pragma once

#include "game/data/QV7GameDataBase.h"

struct GameItem : QV7GameDataBase {
    GameItem() : QV7GameDataBase(1) {}

    // Path of the picture: "items/" or "sale/" before its file, by kind.
    std::string getItemImage() const;

    int32_t id{};
    std::string name, desc;
    std::string itemi; // picture file
    int32_t type{};    // what it does when used
    int32_t title{};   // quality, 0 to 4
    int32_t eqpart{};  // the officer's slot that it fits
    int32_t sellpr{};  // price in gold
    int32_t iid{};     // GameInfluence, or the seconds that a speed-up takes off
    int32_t istar{};   // stars of a piece of equipment
    int32_t amount{}, avllv{}, teffe{};
    std::string istari;
};

struct GameTier : QV7GameDataBase {
    GameTier() : QV7GameDataBase(8) {}

    int32_t tierid{};
    std::string tedes;
    IdList teitem, teiid;
};

struct GameVip : QV7GameDataBase {
    GameVip() : QV7GameDataBase(9) {}

    int32_t id{}, lv{};
    std::string desc;
    bool active{};
    int32_t nlvsd{}, vipnr{}, pid{}, vpid{};
};

// An offer of the mall.
struct GameEmall : QV7GameDataBase {
    GameEmall() : QV7GameDataBase(25) {}

    int32_t id{};
    std::string name, icon;
    int32_t type{};    // 2 month card, 3 pack for money, 4 policy hours, else goods
    float cost{};      // diamonds apiece
    std::string cstr;  // price as shown
    int32_t diamond{}; // diamonds at once
    int32_t date{};    // days it runs
    int32_t diamondpd{}, goldpd{}, croppd{}, steelpd{}, oilpd{}, metalpd{}, favorpd{}, skillpd{}; // a day
    IdCounts item, army; // what is in it
    IdCounts policy;     // hours by policy type
    std::string fgstr;   // bonus of the first purchase
    IdList insn;
    int32_t gold{}, iid{}, fgid{};
};

// The gold shop at one level of its building.
struct GameGoldShop : QV7GameDataBase {
    GameGoldShop() : QV7GameDataBase(46) {}

    int32_t id{};   // level
    int32_t slot{}; // goods on show
    int32_t pref{}; // diamonds for a refresh
    int32_t lref{}; // refreshes in a period
    IdList itemadd; // goods new at this level
    int32_t tref{};
};
