#pragma once

#include "game/map/PlaceFields.h"
#include "game/ui/kit/Screen.h"

// The small map, large on a screen of its own.
class UI_StrategyMap : public Single<UI_StrategyMap>, public Screen {
public:
    void showstrategymap();
    void update(); // the clock
    void closemenu();

private:
    friend class Single<UI_StrategyMap>;
    UI_StrategyMap() : Screen("ui_Map.json", 5000) {}
    void initcontrols() override;
    void showjuntuanfengbu(); // where the groups are
    void showzhanshifengbu(); // where there is war
    void toggle(View list, View other);
    void setWorldVisible(bool visible);

    PlaceFields place;
    View clock, wars, groups;
};
