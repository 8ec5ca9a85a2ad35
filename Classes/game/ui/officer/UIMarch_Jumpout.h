#pragma once

#include "game/ui/figures/officer.h"
#include "game/ui/kit/PopUp.h"

#include <array>
#include <list>

// The pop-up in which the player picks one officer, for whatever screen has asked.
class UIMarch_Jumpout : public PopUp<UIMarch_Jumpout> {
public:
    // Who gets the choice.
    enum Opener {
        MarchMilitary = 1,
        MarchWisdom,
        MarchRear,
        OfficerCopy,
        CityPost,
        PracticeFirst,
        PracticeSecond,
        PracticeThird,
        GroupLogistics
    };

    // For a place in the march planner: those who are ready, the fittest first.
    void showjumpoutlayoutbytype(int slot);
    // All officers of the city but one; the first is chosen.
    void ShowOfficerList(int64_t leftOut, int opener);
    // Those who are ready.
    void ShowSpareOfficerList(const std::list<int64_t>& leftOut, int opener);
    void closejumpoutlayout() { unload(); }

    // Who was picked for the planner's places, 0 for nobody. They outlast the pop-up.
    std::array<int64_t, 3> marchOfficers{};
    void resetofficerid() { marchOfficers = {}; }

private:
    using Officers = std::vector<const UserOfficer*>;
    enum Tab { OwnOfficers, GroupsOfficers };

    friend class Single<UIMarch_Jumpout>;
    UIMarch_Jumpout() : PopUp(&UIMarch_Jumpout::closejumpoutlayout, "march_jumpout.json", 6000) {}
    void initcontrols() override;

    void showofficerchoosemenuinmilitorder() { listForMarch(MarchMilitary, Ability::Military); }
    void showofficerchoosemenuinwisdomorder() { listForMarch(MarchWisdom, Ability::Wisdom); }
    void showofficerchoosemenuinrearorder() { listForMarch(MarchRear, Ability::Rear); }
    void listForMarch(Opener slot, Ability needed);
    void listAnew();
    void list(const Officers& officers, int opener);
    void select(int row);
    void confirm();
    bool isForMarch() const { return opener >= MarchMilitary && opener <= MarchRear; }

    Tabs tabs;
    Rows rows;
    std::vector<int64_t> listed; // by row
    int selected = -1;
    int opener = 0;
};
