#pragma once

#include "game/data/TopInfo.h"
#include "game/ui/kit/Screen.h"

#include <deque>

// A draft of a list of groups that grows as the player scrolls. No button leads here.
class UI_Draft : public Single<UI_Draft>, public Screen {
public:
    void showDraft();
    void closeDraft() { unload(); }
    void initdata();                             // entries for trying it out
    void showDetail(const TopInfo& entry) const; // no row leads here

    // Recycles rows that stand `apart`, the topmost first: `count` of them go from one end to the other.
    static void ScrollViewTurnPage(std::deque<View>& rows, int count, bool downwards, float apart);

    std::vector<TopInfo> entries;

private:
    friend class Single<UI_Draft>;
    UI_Draft() : Screen("ui_xinxiu.json", 6000) {}
    void initcontrols() override;
    void nextPage(int count);
    void scrollmove(int event);

    Rows rows;
};
