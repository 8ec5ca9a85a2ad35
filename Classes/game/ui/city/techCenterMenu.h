#pragma once

#include "game/data/QV7GameDataBase.h"
#include "game/ui/city/TechTree.h"
#include "game/ui/kit/Screen.h"

#include <optional>

struct _timer;

// The technology centre: three trees to the left; to the right the selected technology, or the sum of what
// works in this city.
class techCenterMenu : public Single<techCenterMenu>, public Screen {
public:
    void showmanagemenu(int64_t buildingId);
    void showmanagemenufortrain(const IdList& needs); // marks what a unit needs
    // Another player's technologies, as a spy saw them: only to be looked at.
    void showmanagemenuforintelligence(const std::vector<int32_t>& known, int32_t centreId);
    void onrefreshtechdata();
    void update(); // every second, also while closed
    void renew();  // every second while open
    void closemenu();

    void callback_showdeps();    // draws the lines when the selected technology lacks what it needs
    void resetallblocks() const; // to plain grounds that only say how far the centre reaches

private:
    enum Tree { Common, Military, Rear };

    friend class Single<techCenterMenu>;
    techCenterMenu() : Screen("TechCenter_1.json", 3000) {}
    void initcontrols() override;
    void open(Tree first, int32_t centreId);
    void showCentre(int32_t id);
    void showTree();
    TechTree& tree() { return trees[size_t(std::max(tabs.current(), 0))]; }
    void showBlocks();
    void touchtechblock(int technology);
    void resetselectblock();
    void showdeps();
    void callback_showinfopage();
    void callback_showbuff() const { ShowRight(summary, info); }
    static void ShowRight(View shown, View hidden);
    void showbuff() const;
    void showbuffforintelligence() const;
    void doinguidemode();
    TechTree::State stateOf(int technology) const;
    static std::optional<_timer> researchOf(int technology);

    void showinfopage();
    void showPrice(const GameBuilding& technology) const;
    void showHaste(const _timer& research) const;
    void researchtech();
    void speedUp(const _timer& research) const;
    static void DiamondConfirmCallback(const _timer& research);
    static void DoCancel(int technology);

    View panel, info, summary;
    Tabs tabs;
    std::array<TechTree, 3> trees;
    Rows needs, goods;
    std::optional<std::vector<int32_t>> spied;
    int32_t centre = 0; // the building's id
    int selected = 0;
};
