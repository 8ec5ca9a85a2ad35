#pragma once

#include "game/ui/kit/PopUp.h"

// The player's mines, and what waits there to be collected.
class UI_Mining : public PopUp<UI_Mining> {
public:
    void showmining();
    void closemining();
    void onMiningLoaded();
    void onstartminingcallback();
    void showminingbytype(int groundType);
    void touchcityitem(int cell); // turns to the mines of the player's city there
    void run();                   // now and then brings the amounts up to date
    void simulategain();

private:
    friend class Single<UI_Mining>;
    UI_Mining() : PopUp(&UI_Mining::closemining, "ui_mining.json", 5000) {}
    void initcontrols() override;
    void askServer(int sections);
    void showGain(View row, int cell) const;
    static void touchwilditem(int cell);
    void touchbutton(); // collects

    View panel;
    Tabs tabs;
    Rows lands; // tagged with their cells
    int64_t cityId = 0;
    int ticks = 0;
};
