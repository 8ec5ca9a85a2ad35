#pragma once

#include "game/ui/kit/Screen.h"
#include "game/ui/march/marching.h"

// Sending troops to stay in the city of a friend.
class UI_Zhushou : public Single<UI_Zhushou>, public Screen {
public:
    void showmanagemenu(int cell);
    void onrefresharmydata();
    void closemenu();

    int garrisonLevel = 0;      // of its embassy
    int garrisonPopulation = 0; // that is there already

private:
    friend class Single<UI_Zhushou>;
    UI_Zhushou() : Screen("ui_zhujun.json", 3001) {}
    void initcontrols() override;
    void showlistpage();
    void toucharmyinput(int32_t unit, int32_t available, View label);
    void OnLabelChanged();
    int garrisonLimit() const;
    UserTroop createtroop(int errand, int mapId) const;
    void touchbutton();

    View panel;
    Rows rows;
    formulas::Force force;
    MarchRoad road;
    formulas::MarchCosts costs;
};
