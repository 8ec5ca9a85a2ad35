#pragma once

#include "game/ui/kit/Screen.h"

#include <set>

// Three pages over the commander's: how far he is with each deed, his medals, his titles. Each asks for its
// data when it is first shown.
class UI_inscription : public Single<UI_inscription>, public Screen {
public:
    void showMingke();
    void showHuizhang();
    void showChenghao();
    // Of somebody whose record the store has.
    void showHuizhang(int64_t playerId);
    void showChenghao(int64_t playerId);
    void hide() { ui.hide(); }
    void closemenu();

    void createMingke();
    void ShowPage(int64_t playerId); // the medals or the titles, as was asked last; 0: the player's own

private:
    enum Page { Deeds = 1000, Medals = 2000, Titles = 3000 };

    friend class Single<UI_inscription>;
    UI_inscription() : Screen("ui_inscription.json", 5500) {}
    void initcontrols() override;
    bool turnTo(Page page); // true when it is still to be built
    void slideDeedsIn() const;
    void createHuizhang(int64_t playerId);
    void createChenghao(int64_t playerId);
    void select(int medal);
    void wear() const;

    Rows deeds, medals, titles;
    std::set<Page> built;
    Page awaited = Medals;
    int selected = 0;
};
