#pragma once

#include "game/ui/kit/PopUp.h"

#include <map>
#include <string>

class UserCity;
struct GameBuilding;

// The menu of new buildings, on three tabs.
class UI_NewBuildMenu : public PopUp<UI_NewBuildMenu> {
public:
    void showbuildmenu();
    void showbuildingbyguideid(); // the numbered tutorial points at one
    void closemenu();
    void renew(); // every second while open

private:
    friend class Single<UI_NewBuildMenu>;
    UI_NewBuildMenu() : PopUp("ui_buildmenu.json", 5000) {}
    void initcontrols() override;
    void openTab(int tab);
    void showitemsintype(int tab);
    void fillEntry(View entry, const GameBuilding& building);
    void showState(View entry, const GameBuilding& building, const UserCity& city);
    void touchlayout(View entry, int event);
    static void SetBuildIcon(View image, const std::string& picture, bool grey);

    Tabs tabs;
    Rows entries;
    std::map<int, Rows> cells; // what each building needs and costs
};
