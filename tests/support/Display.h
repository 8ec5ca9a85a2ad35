/*
 * Builds a HUD over one city in memory and puts a TestPeer at the far end of its connection. The
 * constructor loads the game's tables, fills in the player and the city, then connects, and starts
 * the HUD last. A test alters the city through `city` or `build`, and reads from `asked` which
 * requests this brought forth.
 */
#pragma once

#include "support/Shell.h"

#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/vocabulary.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/HUD.h"
#include "support/TestPeer.h"

// The head-up display over a player's only city, with a server that reads what it asks for.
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
        self().currentCityId = self().capitalCityId = 2001;
        self().cityList = {{2001, 300, 300, 500}};
        auto made = std::make_unique<UserCity>();
        // `made` is moved away below, so the bare pointer is taken first; it owns nothing.
        city = made.get();
        city->id = 2001;
        city->type = 1;
        city->name = "Aldern";
        city->crop = 12480;
        city->gold = 21600;
        city->freePopulation = 532;
        city->support = 70;
        city->tax = 20;
        QV7UserDataSys::GetInstance()->InsertUserCityByID(2001, std::move(made));

        hub().game = LoginPresenter::CreatePresenter();
        hub().game->connection = server.connect();
        hub().game->loggedIn = true;
        hub().hud = hud;
        hud->init();
        hud->currentCity = 2001;
        hud->isRunning = true;
        hud->widgets().show();
    }

    // Replaces the former list. The fourth value follows from the id: 5 gives {5, 0, 0, 105}.
    void build(std::initializer_list<int> buildings) {
        city->buildingList.clear();
        for (int id : buildings) city->buildingList.push_back({id, 0, 0, 100 + id});
    }
    // What the display has asked since: the number of the request, and of the screen it is for.
    std::string asked() {
        // Empties the queue, so a second call tells only what came since. A request 12 with
        // uiindex 3 adds "12:3 ", and a missing uiindex reads as 0.
        std::string all;
        while (!server.isQuiet()) {
            const Json::Value request = server.request();
            all += std::to_string(request["CMD_ID"].asInt()) + ":" +
                   std::to_string(request["CMD_BODY"]["uiindex"].asInt()) + " ";
        }
        return all;
    }

    TestPeer server;
    UserCity* city = nullptr;
    HUD* hud = HUD::getInstance();
};
