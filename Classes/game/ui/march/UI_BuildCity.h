#pragma once

#include "game/data/kinds.h"
#include "game/ui/kit/PopUp.h"
#include "game/ui/kit/TextBox.h"

class UserCity;

// Cuts a name that is too wide for the map's name plates.
class UI_BuildCity_Delegate : public eng::EditBoxDelegate {
    void editBoxEditingDidBegin(eng::EditBox*) override {}
    void editBoxEditingDidEnd(eng::EditBox*) override {}
    void editBoxTextChanged(eng::EditBox*, const std::string&) override {}
    void editBoxReturn(eng::EditBox* box) override;
};

// Founding a city or a military base, or making a city of a base.
class UI_BuildCity : public PopUp<UI_BuildCity> {
public:
    void showmenu(int type, int grid); // a city::Type
    void showPrice();
    void renew() { showPrice(); } // every second while open
    void onRefused(int message);  // which says what the capital lacks, if it lacks anything
    void closemenu();

private:
    friend class Single<UI_BuildCity>;
    UI_BuildCity() : PopUp("ui_Buildcity.json", 6000) {}
    void initcontrols() override;
    const UserCity* baseThere() const; // that becomes a city
    void confirm();

    View panel, naming, costs, name;
    int type = 0, cell = 0;
};
