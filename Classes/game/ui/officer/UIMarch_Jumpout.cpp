/*
 * Lists officers in a pop-up and hands the one picked to the screen that asked. The three public
 * ways in filter the officers differently, but all go through list, which notes the asker in
 * opener and resets the choice. A tap on a row goes to select, which unlocks the buttons, and
 * confirm uses opener to find the receiver. For the march planner the picks are also kept in
 * marchOfficers, so that the next listing can leave out officers placed elsewhere.
 */
#include "game/ui/officer/UIMarch_Jumpout.h"

#include "game/ui/city/UI_Government.h"
#include "game/ui/group/UI_Logistics.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/officer/UI_Practice.h"
#include "game/ui/officer/silingbuMenu.h"
#include "game/ui/officer/staff.h"

namespace {

enum { Panel = 50003, OwnRow = 100, GroupsRow = 200, ChooseOwn = 9, ChooseGroups = 10 };

// Has to be in the order of Ability, as listForMarch picks the label to colour by that index.
AbilityViews abilitiesIn(View row) { return {row[4], row[5], row[6]}; }

void showRow(View row, const UserOfficer& officer) {
    showOfficer({.head = row[1], .ground = row[2], .frame = row[9], .name = row[3]},
                faceOf(officer, Named::InFull));
    abilitiesIn(row).show(officer);
    row[7].text(skillName(officer.skill, "--"));
    row[8].text(rankName(officer.level));
    // Each star counts for 50 levels: level 12 with 3 stars gives 162.
    row.optional(10).text(officer.level + 50 * officer.star); // what the group asks for him
}

std::vector<const UserOfficer*> officersOfGroup() {
    std::vector<const UserOfficer*> officers;
    if (self().heldClub)
        for (const auto& officer : self().heldClub->officers) officers.push_back(&officer);
    return officers;
}

} // namespace

void UIMarch_Jumpout::initcontrols() {
    const View panel = ui[Panel];
    rows = Rows(panel[1], panel[OwnRow], 0);
    tabs = Tabs({{panel[2], [this] { listAnew(); }, panel[ChooseOwn]},
                 {panel[3], [this] { listAnew(); }, panel[ChooseGroups]}},
                SmallTabs);
    tabs.light(OwnOfficers);
    panel[4].onTap([this] { closejumpoutlayout(); });
    for (int button : {ChooseOwn, ChooseGroups}) panel[button].onTap([this] { confirm(); });
}

void UIMarch_Jumpout::showjumpoutlayoutbytype(int slot) {
    // Checked before show, so a refused player gets the message and no pop-up.
    if (!staff::titleAllows(slot == MarchWisdom ? staff::WisdomOfficer
                            : slot == MarchRear ? staff::RearOfficer
                                                : staff::AnyTitle))
        return say(msg::TitleTooLowForPost);
    show();
    opener = slot == CityPost ? MarchMilitary : slot;
    listAnew();
}

void UIMarch_Jumpout::ShowOfficerList(int64_t leftOut, int opener) {
    // Officers are listed whatever their state, so the asker must cope with one who is busy.
    Officers officers = staff::ofCity();
    std::erase_if(officers, [&](const UserOfficer* officer) { return officer->id == leftOut; });
    show();
    list(officers, opener);
    // Row 0 exists only if somebody is left.
    if (!officers.empty()) select(0);
}

void UIMarch_Jumpout::ShowSpareOfficerList(const std::list<int64_t>& leftOut, int opener) {
    Officers officers = staff::ofCity();
    std::erase_if(officers, [&](const UserOfficer* officer) {
        // Nobody is chosen beforehand here, so the buttons stay locked until a row is tapped.
        return officer->state != UserOfficer::Idle || std::ranges::count(leftOut, officer->id);
    });
    show();
    list(officers, opener);
}

void UIMarch_Jumpout::listAnew() {
    // The branches lead to list, which sets opener to the value just tested, so no more than one
    // of them runs.
    if (opener == MarchMilitary) showofficerchoosemenuinmilitorder();
    if (opener == MarchWisdom) showofficerchoosemenuinwisdomorder();
    if (opener == MarchRear) showofficerchoosemenuinrearorder();
}

void UIMarch_Jumpout::listForMarch(Opener slot, Ability needed) {
    const bool own = tabs.current() == OwnOfficers;
    Officers officers = own ? staff::ofCity() : officersOfGroup();
    std::erase_if(officers, [&](const UserOfficer* officer) {
        // Whoever holds this very place may be picked again, but not one from another place. With
        // {7, 9, 0} kept and the wisdom place open, 7 is left out and 9 stays if he is idle.
        const bool placedElsewhere =
            officer->id != marchOfficers[slot - 1] && std::ranges::count(marchOfficers, officer->id);
        return placedElsewhere || officer->state != (own ? UserOfficer::Idle : UserOfficer::IdleInGroup);
    });
    // Stable, so officers of equal ability keep the order in which they came.
    std::ranges::stable_sort(officers, std::greater(),
                             [&](const UserOfficer* officer) { return abilityOf(*officer, needed); });
    list(officers, slot);
    // Only after list, which has just made these rows.
    for (View row : rows) abilitiesIn(row)[needed].color({255, 180, 0});
}

void UIMarch_Jumpout::list(const Officers& officers, int asker) {
    opener = asker;
    // Row numbers of the former list mean nothing in the new one, so the choice is dropped and the
    // buttons locked until select.
    selected = -1;
    for (int button : {ChooseOwn, ChooseGroups}) ui[Panel][button].usable(false);
    listed.clear();
    rows.clear();
    for (const UserOfficer* officer : officers) {
        const View row = rows.add(ui[Panel][tabs.current() == OwnOfficers ? OwnRow : GroupsRow]);
        showRow(row, *officer);
        // The size before the push is this row's number, which keeps rows and listed in step. Ids
        // are stored rather than pointers, so the officers need to live only as long as this call.
        row.onTap([this, index = int(listed.size())] { select(index); });
        listed.push_back(officer->id);
    }
    rows.arrange();
    rows.rewind();
}

void UIMarch_Jumpout::select(int row) {
    rows[selected].picture("unselect_roll2_bg.png");
    selected = row;
    rows[selected].picture("select_roll1_bg.png");
    for (int button : {ChooseOwn, ChooseGroups}) ui[Panel][button].usable(true);
}

void UIMarch_Jumpout::confirm() {
    const bool fromGroup = tabs.current() == GroupsOfficers;
    // Closed before the receiver is called; the other way round, a pop-up that the receiver opens
    // again would be shut at once. The choice, the ids and opener are read after the closing and
    // must survive it.
    closejumpoutlayout();
    if (selected < 0) return;
    const int64_t officer = listed[size_t(selected)];
    switch (opener) {
    case OfficerCopy: return silingbuMenu::getInstance()->onChooseCCOfficer(officer);
    case CityPost: return UI_Government::getInstance()->OnChooseOfficer(officer);
    case PracticeFirst:
    case PracticeSecond:
    case PracticeThird: return UI_Practice::getInstance()->OnChooseOfficer(officer, opener);
    case GroupLogistics: return UI_Logistics::getInstance()->OnChooseOfficer(officer);
    }
    // Openers count from 1 and places from 0: MarchRear, 3, goes to place 2.
    if (isForMarch()) marchOfficers[size_t(opener - 1)] = officer;
    UIMarch::getInstance()->setmarchofficer(officer, opener, fromGroup);
}
