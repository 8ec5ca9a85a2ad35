#pragma once

#include "game/ui/kit/PopUp.h"

#include <cstdint>

// What the next level of a building brings, needs and costs.
class UI_Accelerator : public PopUp<UI_Accelerator> {
public:
    // Whose work is being sped up or stopped: the answers tell this screen.
    enum Source { FromCity = 1, FromTechnologyCentre, FromArmyFactory, FromWall };

    void showupgradelayout(int buildingId); // as it stands
    View getupgradebutton() const;
    void closemenu();
    void refresh(); // closes when the building has grown or gone
    void renew();   // every second while open

    int source = 0;

private:
    friend class Single<UI_Accelerator>;
    UI_Accelerator() : PopUp("ui_accelerator.json", 10000) {}
    void initcontrols() override;
    void upgrade();
    void finishNow();
    void DiamondConfirmCallback();
    void showHaste(); // how long it takes, and what it costs to have it at once
    void showCells(); // what the next level needs and costs
    void makeRoom();
    bool mayUpgrade() const; // says why not
    bool isTooDear() const;  // to have it at once

    View panel, content;
    Rows cells;
    int nextId = 0;
    int price = 0; // diamonds, for having it at once
};
