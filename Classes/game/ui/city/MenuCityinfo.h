#pragma once

#include "game/ui/city/ResourceTransportMenu.h"
#include "game/ui/city/cityLists.h"
#include "game/ui/kit/Screen.h"

// The city panel: all of the player's cities, and the army and officers of one. The head-up display keeps it
// while it is open.
class MenuCityinfo : public Screen {
public:
    MenuCityinfo() : Screen("ui_menu.json", 3000) {}

    void Show();
    void ShowBriefInfo(int64_t cityId); // only the army and the officers, of any own city
    void DoRefreshInfos(int sections);
    void DoRefreshBriefInfo();

    ResourceTransportMenu transport;

private:
    enum Page { Cities, Transport, Army, Defence, Officers };

    void initcontrols() override;
    void open(int64_t cityId, Page first, int screen);
    void SwitchPageTo(Page page) const;
    void cityinfoTouchTab() const;

    View panel;
    Tabs tabs;
    ListViewForAllcity cities;
    ListViewForArmy army;
    ListViewForDefence defence;
    OfficerList officers;
    int64_t shownCity = 0;
};
