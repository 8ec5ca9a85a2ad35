#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/kit/Single.h"

#include <string>

namespace eng {
class ImageView;
} // namespace eng
class UserCity;
struct GameBuilding;

// The menu of new buildings, on three tabs.
class UI_NewBuildMenu : public Single<UI_NewBuildMenu>, public Screen {
public:
    void showbuildmenu();
    void showbuildingbyguideid(); // the numbered tutorial points at one
    void closemenu();

private:
    friend class Single<UI_NewBuildMenu>;
    UI_NewBuildMenu() : Screen("ui_buildmenu.json", 5000) {}
    void initcontrols() override;
    void touchimage(eng::Widget* sender, int event);
    void touchlayout(eng::Widget* sender, int event);
    void openTab(int tab);
    void showitemsintype(int tab);
    void fillEntry(eng::Widget* entry, const GameBuilding& building, const UserCity& city);
    static void fillCells(eng::Widget* cells, const GameBuilding& building, const UserCity& city);
    static void SetBuildIcon(eng::ImageView* image, const std::string& picture, bool grey);

    eng::ScrollView* list = nullptr;
    eng::Widget* model = nullptr;
};
