#pragma once

#include "game/ui/group/GroupResearch.h"
#include "game/ui/kit/Screen.h"

#include <optional>

// The technologies of the group, which every member can advance with goods or diamonds.
class GroupTech : public Single<GroupTech>, public Screen {
public:
    void showmenu();
    void closemenu() { unload(); }
    void showDetail(); // of the chosen series
    void follow();     // other members research, too

private:
    friend class Single<GroupTech>;
    GroupTech() : Screen("ui_guildtec.json", 3000) {}
    void initcontrols() override;
    void showTechList();
    void touchresearch(int chosenSeries);
    void closeDetail();
    std::optional<GroupResearch> chosen() const; // while it can be researched
    void resourceresearch() const;
    void diamondresearch() const;

    Rows list;
    std::vector<GroupResearch> shown; // in the list
    int series = 0;
};
