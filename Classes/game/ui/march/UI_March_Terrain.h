#pragma once

#include "game/ui/kit/Screen.h"

class UserGrid;
class UserTroop;

// A troop that stands on a cell: its officers, units and cargo, and the mine that it may open there.
class UI_March_Terrain : public Single<UI_March_Terrain>, public Screen {
public:
    void showmenu(int cell);
    void closemenu();
    void onMineOpened();

    int64_t troopId = 0; // the one to show where the cell names none of the player's

private:
    friend class Single<UI_March_Terrain>;
    UI_March_Terrain() : Screen("march_terraininfo.json", 3000) {}
    void initcontrols() override;
    const UserTroop* troop() const;
    void showmilitarybase();
    void showOfficers(const UserTroop& troop);
    void showCargo(const UserTroop& troop, int landsResource);
    void showMine(const UserGrid& grid, bool yields);
    void recall();
    void startMining();

    View detail;
    Rows officers, units;
    int cell = 0;
};
