#pragma once

#include "game/ui/kit/Screen.h"

// The town hall: the player's abilities and the policies, under one roof.
class UI_TownHall : public Single<UI_TownHall>, public Screen {
public:
    enum Page { Abilities, Policies };

    void showtownhall(Page first = Abilities);
    void showpolicybytype(int type);
    void touchbutton(View button); // on a card whose tag is a hundred times a type of policies
    void closetownhall();

private:
    friend class Single<UI_TownHall>;
    UI_TownHall() : Screen("ui_townhall.json", 5000) {}
    void initcontrols() override;
    void showplayerabilitymap();
    void showcurrentactivepolicy();

    Tabs tabs;
};
