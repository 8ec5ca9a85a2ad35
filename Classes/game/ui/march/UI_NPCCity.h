#pragma once

#include "game/ui/kit/Screen.h"

class NpcCityInfo;
class UserTroop;
struct GameNpcCity;

// A famous city: first a pop-up about its holders (FamousCityInfo), from there the screen of the city itself.
class UI_NPCCity : public Single<UI_NPCCity>, public Screen {
public:
    void showinfomenu(int cell);
    void onRefreshNpcCityInfo(int cityId);
    void run();
    void closeinfomenu();

    void showmenu();
    void onRefreshTroopDetail();
    void closemenu();

private:
    friend class Single<UI_NPCCity>;
    UI_NPCCity() : Screen("ui_famouscity.json", 5000) {}
    void initcontrols() override;
    void initinfomenu();
    void showFacts(const NpcCityInfo& state, bool held);
    void showGifts(const GameNpcCity& city);
    void showGarrison(const NpcCityInfo& state, bool held);
    void touchtroop(View row, int64_t troopId);
    void showOfficers(const UserTroop& troop);
    void sendTroop();
    void recall();

    View garrison, detail;
    Rows troops, rewards, bonuses, officers, units;
    int chosenCity = 0; // its middle cell
    int64_t chosenTroop = 0;
};
