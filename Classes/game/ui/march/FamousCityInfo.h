#pragma once

#include "game/ui/kit/PopUp.h"

class NpcCityInfo;

// The pop-up of UI_NPCCity: who holds a famous city and who has fought for it.
class FamousCityInfo : public PopUp<FamousCityInfo> {
public:
    using Screen::load;
    View button(int tag) const { return panel[tag]; }
    void open(int cityId);
    void closemenu();
    void showTruce(int cityId) const;

private:
    friend class Single<FamousCityInfo>;
    FamousCityInfo() : PopUp("ui_famouscityinfo.json", 5000) {}
    void initcontrols() override;

    View panel;
    Rows groups, players;
};
