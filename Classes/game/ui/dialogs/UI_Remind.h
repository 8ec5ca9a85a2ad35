#pragma once

#include "game/ui/kit/Screen.h"

#include <map>

namespace badge { // where one may sit
enum Badge {
    ReportsSwitch = 2,
    Commander,
    Quests,
    FirstEquipment = 9, // one for each part
    LastEquipment = 13,
    FirstSteps, // the tabs of the quests
    Career,
    EveryDay,
    TalksTab,
    Campaign,
    Talks, // these two on the chat bar
    Mail,
    MailTab,
    Alarm,
    Management,
    Club,
    Drinks,
    MonthCard,
    ReportsMenu,
    History,
    Overlord
};
}

// The badges that point at news: at most one of each type, on the upper right corner of the widget it marks.
// Who knows the news shows and hides its type.
class UI_Remind : public Single<UI_Remind>, public Screen {
public:
    void showremindbytype(int type, View widget);
    void hideremindbytype(int type);
    bool isRemindShow(int type) const;
    void checkManageRemind(); // the city's management carries the badge of the club within it
    void ReleaseRemindMap();  // the widgets are gone
    void closemenu();

private:
    friend class Single<UI_Remind>;
    UI_Remind() : Screen("ui_remind.json", 2500) {}
    void initcontrols() override;
    void insertremindlistbytype(int type, View badge);

    View model;
    std::map<int, View> badges; // each goes with the widget it marks
};
