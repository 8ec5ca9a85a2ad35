#pragma once

#include "game/map/PlaceFields.h"
#include "game/ui/kit/Screen.h"

// Jumps to a place on the world map whose coordinates the player types.
class UI_Mapmove : public Single<UI_Mapmove>, public Screen {
public:
    void startmapmove();
    void closemenu();

private:
    friend class Single<UI_Mapmove>;
    UI_Mapmove() : Screen("ui_mapmove.json", 5000) {}
    void initcontrols() override;

    PlaceFields place;
};
