/*
 * Sets up a Shell in which a player already owns a city, for tests that need the display over it.
 * The constructor loads the game tables, fills in the player, hands a finished city to the user
 * data and initializes the HUD last, so that its init() finds all of this in place.
 */
#pragma once

#include "Shell.h"

#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/ui/HUD.h"

inline UserSelfInfo& self() { return *QV7UserDataSys::GetInstance()->GetSelfInfo(); }

// A player with a city and the display over it.
class Display : public Shell {
public:
    Display() {
        QV7GameDataSys::GetInstance()->InitGameData();
        QV7GameDataSys::GetInstance()->InitArmyData();
        self().setPlayerID(7);
        self().setPlayerNick("Marlow");
        self().setPlayerFaction(1);
        self().setPlayerMoney(486);
        self().setPlayerHoner(2140);
        self().setPlayerDesignation(1103);
        self().setPlayerClubID(3);
        self().setClubName("Anvils");
        self().currentCityId = self().capitalCityId = 2001;
        self().cityList = {{2001, 300, 300, 500}};
        // The plain pointer is taken before made is moved away below; from then on city refers to
        // an object that it doesn't own.
        auto made = std::make_unique<UserCity>();
        city = made.get();
        city->id = 2001;
        city->type = 1;
        city->name = "Aldern";
        city->crop = 12480;
        city->steel = 3150;
        city->oil = 5260;
        city->metal = 9040;
        city->gold = 21600;
        city->freePopulation = 532;
        city->support = 70;
        city->tax = 20;
        // The last number counts up with the list: 100 for the first building, 109 for the tenth.
        for (int building : {10105, 10203, 10204, 10503, 10702, 11301, 10401, 10601, 10301, 10901})
            city->buildingList.push_back({building, 0, 0, 100 + int64_t(city->buildingList.size())});
        QV7UserDataSys::GetInstance()->InsertUserCityByID(2001, std::move(made));
        hud->init();
    }
    void learnAll() {
        for (int page = 1; page <= 300; ++page) self().addHelpInfo(page);
    }

    UserCity* city = nullptr;
    HUD* hud = HUD::getInstance();
};
