#pragma once

#include "game/data/TopInfo.h"
#include "game/ui/group/old/RecycledRows.h"
#include "game/ui/kit/Screen.h"

// A draft of a list of groups. No button leads here.
class UI_Draft : public Single<UI_Draft>, public Screen {
public:
    void showDraft();
    void closeDraft() { unload(); }
    void initdata();                             // entries for trying it out
    void showDetail(const TopInfo& entry) const; // no row leads here

    std::vector<TopInfo> entries;

private:
    friend class Single<UI_Draft>;
    UI_Draft() : Screen("ui_xinxiu.json", 6000) {}
    void initcontrols() override;
    void showSlots(int from, int count) const;
    void nextPage();
    void upPage();
    void scrollmove();

    RecycledRows rows;
};
