/*
 * Declares the factory page as a single instance on top of TrainingScreen, whose shared code
 * reaches it through the private overrides. These supply what depends on factories, such as free
 * population and who takes an order.
 */
#pragma once

#include "game/ui/city/army/TrainingScreen.h"

// The arms factory: trains the army, in one of the city's factories or in all.
class UI_ArmyFactory : public Single<UI_ArmyFactory>, public TrainingScreen {
public:
    void showmanagemenu(int64_t buildingId);
    void onrefresharmydata();
    void closemenu();

private:
    friend class Single<UI_ArmyFactory>;
    UI_ArmyFactory();
    void initcontrols() override;
    void showBuilding() override;
    int64_t room() const override;
    bool CheckCurrentBuilding(const GameArmy& unit) const override;
    std::vector<int64_t> buildingsFor(const GameArmy& unit) const override;
    void tileTouched(View tile) override;
    void tick() override;

    void touchbuildingitem(int64_t buildingId);
    void ChangeTrainListByID(int64_t buildingId);
    void ShowBuildingPage();
    void slide(bool toFactories);
    void callback_guide() const override;

    // One tile for each built factory, found by its place in the list and not by id.
    Rows factories;
};
