#pragma once

#include "game/ui/kit/Screen.h"

class NpcCityInfo;

// The pop-up of UI_NPCCity: who holds a famous city and who has fought for it.
class FamousCityInfo : public Single<FamousCityInfo>, public Screen {
public:
    using Screen::load;
    using Screen::unload;
    View button(int tag) const { return panel[tag]; }
    void open(int cityId);
    void showTruce(int cityId) const;

private:
    friend class Single<FamousCityInfo>;
    FamousCityInfo() : Screen("ui_famouscityinfo.json", 5000) {}
    void initcontrols() override;

    View panel;
    Rows groups, players;
};
