#pragma once

#include "game/ui/city/army/TrainingScreen.h"

// The city wall: builds the weapons that stand on it. Its tabs lead to the defenders and the garrison.
class UI_Wall : public Single<UI_Wall>, public TrainingScreen {
public:
    void showmanagemenu(int64_t buildingId);
    void onrefresharmydata_wall();
    void closemenu();

private:
    friend class Single<UI_Wall>;
    UI_Wall();
    void initcontrols() override;
    void showBuilding() override;
    int64_t room() const override;
    std::vector<int64_t> buildingsFor(const GameArmy& unit) const override;
    void showUnitTile(View tile, int unit) const override;

    static void ShowWall();
    static void ShowDefensiveSetting();
    static void ShowGarrison();

    Tabs tabs;
};
