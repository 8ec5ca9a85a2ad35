#pragma once

#include "game/map/PlaceFields.h"
#include "game/ui/kit/PopUp.h"

// Jumps to a place on the world map whose coordinates the player types.
class UI_Mapmove : public PopUp<UI_Mapmove> {
public:
    void startmapmove();
    void closemenu();

private:
    friend class Single<UI_Mapmove>;
    UI_Mapmove() : PopUp("ui_mapmove.json", 5000) {}
    void initcontrols() override;

    PlaceFields place;
};
