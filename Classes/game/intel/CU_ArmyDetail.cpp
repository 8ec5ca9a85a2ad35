/*
 * Fills the page of one troop on the move from its intelligence entry, the troop itself and its
 * home city. The page hands all three to its item block, which writes the route, officers and
 * cargo, and then adds one row for each kind of unit. The block keeps nothing but its view, so the
 * countdown can be renewed alone through showTime when the march is passed in again.
 */
#include "game/intel/CU_ArmyDetail.h"

#include "game/data/UserOfficer.h"
#include "game/data/UserTroop.h"
#include "game/intel/common.h"
#include "game/ui/figures/officer.h"
#include "game/ui/figures/unit.h"

using namespace intel;

// The units list is built from model.cell, so model must stay declared before units in the class:
// members are initialised in the order of declaration.
CU_ArmyDetail::CU_ArmyDetail(View page)
    : page(page), backButton(page[300]), trickButton(page[500]), recallButton(page[600]),
      item(page[700]), model{page[1000]}, units(page[800], model.cell, 0) {}

void CU_ArmyDetail::show(const UserIntelligence& march, const UserTroop& troop, const UserCity& home) {
    item.show(march, troop, home);
    recallButton.show(!Util::IsBack(&march));
    // Without this the rows of the troop shown before would stay in the list beside the new ones.
    CleanArmyList();
    for (const auto& [unit, count] : troop.getTroopArmyListMap()) model.getSelfClone(units).show(unit, count);
    units.arrange();
}

void CU_ArmyTypeItem::show(int unitId, int count) const {
    showUnit({.picture = cell[2], .ground = cell[1], .name = cell[3], .model = cell[5], .count = cell[4]},
             unitId, count);
}

void CU_ArmyDetailItem::show(const UserIntelligence& march, const UserTroop& troop,
                             const UserCity& home) const {
    block[1].picture(Util::GetIconFile(&march));
    block[2].text(Util::GetSubtypeString(&march));
    // A march home runs from the troop's origin cell to the home city, so the city's name moves
    // from block 4 to block 3.
    const bool back = Util::IsBack(&march);
    const int from = back ? cellAt(troop.originX, troop.originY) : home.cell();
    block[4].text(back ? groundName(from) : home.name);
    block[7].text(cellText(from, 3));
    block[3].text(back ? home.name : targetName(march));
    block[8].text(cellText(march.targetCell, 3));
    showTime(march);

    const auto officers = officersOf(troop);
    for (int slot = 0; const UserOfficer* officer : officers) showLeader(++slot, officer);
    const auto bonus = [](const UserOfficer* officer, Ability ability) {
        return "+" + std::to_string(officer ? abilityOf(*officer, ability) : 0) + "%";
    };
    block[101].text(bonus(officers[0], Ability::Military));
    block[102].text(bonus(officers[1], Ability::Wisdom));

    block[9].text(Util::CalcArmyCapacity(troop.getTroopArmyListMap(), home.id));
    for (int tag = 40; const int64_t amount : {troop.crop, troop.steel, troop.oil, troop.metal, troop.gold})
        block[tag++].text(amount);
}

void CU_ArmyDetailItem::showTime(const UserIntelligence& march) const {
    block[6].text(Util::IsTimeUp(&march, serverOffset(), 0) ? text("intel", "waiting") : timeLeft(&march));
}

void CU_ArmyDetailItem::showLeader(int slot, const UserOfficer* officer) const {
    // Slots count from 1 and each has its own ten tags: slot 2 has its name at 21, rank at 22,
    // skill at 23 and head at 24.
    const View name = block[10 * slot + 1], rank = block[10 * slot + 2], skill = block[10 * slot + 3];
    const View head = block[10 * slot + 4], frame = head[1].show(officer), ground = head[3].show(officer);
    block[("#vacant" + std::to_string(slot)).c_str()].show(!officer);
    if (!officer) {
        head.picture("skill_bg.png");
        for (const View& label : {name, rank, skill}) label.text(" ");
        return;
    }
    showOfficer({.head = head, .ground = ground, .frame = frame, .name = name},
                faceOf(*officer, Named::InFull));
    rank.text(rankName(officer->level));
    skill.text(skillName(officer->skill, " "));
}
