/*
 * Describes one side of a local battle by its army counts, officers and level of technology, and
 * turns it into Local_Side_Data. The constructor fixes the army ids for the side; later steps
 * change only the counts, so an army's index always tells its kind. A spy's report can fill the
 * counts and part of the rest. toSide then builds a new value and leaves this one unchanged.
 */
#include "game/fight/campaign/FightData.h"

#include "game/data/UserOfficer.h"
#include "game/data/formulas/technology.h"
#include "game/data/vocabulary.h"
#include "game/fight/model/InvestResultReport.h"

#include <algorithm>
#include <cstdlib>

namespace InviteFight {

FightData::Officer FightData::Officer::custom(int quality, int rank, Ability specialty, int baseSkill) {
    constexpr struct { int plain, special; } qualities[] = {{10, 40}, {30, 70}, {50, 130}};
    // Quality must be 1 to 3, as it picks the row. Quality 2 at rank 5 with Wisdom as specialty
    // gives a wisdom of 70 + 5 - 1 = 74, and 30 for the other two.
    const auto [plain, special] = qualities[quality - 1];
    const auto ability = [&](Ability which) { return which == specialty ? special + rank - 1 : plain; };
    Officer officer{.level = rank,
                    .skill = UserOfficer::usefulSkill(baseSkill, rank),
                    .military = ability(Ability::Military),
                    .wisdom = ability(Ability::Wisdom),
                    .rear = ability(Ability::Rear)};
    officer.face.star = quality;
    return officer;
}

// The classes 301 to 313, then the defences 315 to 317.
FightData::FightData(int side) : side(side) {
    for (int kind = 0; kind < Kinds; ++kind)
        armies[kind].id = (301 + kind + (kind >= FirstDefence)) * 100 + side;
}

bool FightData::hasArmy() const {
    return std::ranges::any_of(armies, [](const Army& army) { return army.count > 0; });
}

bool FightData::hasRoomFor(int kind) const {
    // A kind already in use may always grow. A new one needs a free place: the kinds whose count
    // isn't 0 must be fewer than MostKinds.
    return armies[kind].count > 0 || Kinds - std::ranges::count(armies, 0, &Army::count) < MostKinds;
}

void FightData::clearDefences() {
    for (int kind = FirstDefence; kind < Kinds; ++kind) armies[kind].count = 0;
}

FightData::Officer FightData::getMaxPara() const {
    // Each ability is the best of any officer, so the three may come from different men: 40 and 10
    // beside 10 and 70 give 40 and 70.
    Officer best;
    for (const Officer& officer : officers)
        for (int Officer::*ability : {&Officer::military, &Officer::wisdom, &Officer::rear})
            best.*ability = std::max(best.*ability, officer.*ability);
    return best;
}

// Whichever side the spied armies are of, they fight for this one.
void FightData::takeFrom(const InvestResultReport& spied) {
    for (Army& army : armies) {
        const auto seen = std::ranges::find_if(spied.armies, [&](const InvestArmyinfo& other) {
            return fight::classOf(other.army) == fight::classOf(army.id);
        });
        // A class that wasn't seen drops to 0. The count is text: one that doesn't start with a
        // number gives 0, and one too large for an int is held at INT32_MAX.
        army.count =
            seen == spied.armies.end()
                ? 0
                : int(std::clamp(std::strtoll(seen->count.c_str(), nullptr, 10), 0LL, 0LL + INT32_MAX));
    }
    // The last two digits of an id are its level. The technologies are read second and win if both
    // lists have the laboratory; if neither has, the former level stays.
    for (const std::vector<int>* seen : {&spied.buildings, &spied.technologies})
        if (const auto centre = std::ranges::find(*seen, series::Laboratory, [](int id) { return id / 100; });
            centre != seen->end())
            technology = std::min(*centre % 100, HighestTechnology);

    auto place = officers.begin();
    for (const ReportOfficerinfo& officer : spied.officers) {
        // Officers beyond the last place are left out, and places that get none keep what they
        // had. Skills and abilities aren't touched.
        if (officer.attacker || place == officers.end()) continue; // the spies' own
        place->face.name = faceOf(0, 0, {officer.firstName, officer.lastName}).name;
        place->face.star = officer.star;
        place++->level = officer.level;
    }
}

Local_Side_Data FightData::toSide() const {
    Local_Side_Data made{.technologies = converttechlist(technology)};
    for (int kind = 0; kind < Kinds; ++kind) {
        const auto [id, count] = armies[kind];
        if (count <= 0) continue;
        if (kind < FirstDefence)
            made.add(id, count);
        else // each has its own place on the wall
            made.slots[Local_Side_Data::FirstDefence + kind - FirstDefence] = {.army = id, .count = count};
    }
    const Officer best = getMaxPara();
    made.officer = {.attack = best.military, .armour = best.wisdom, .rear = best.rear};
    for (size_t place = 0; place < officers.size(); ++place) {
        made.officer.names[place] = officers[place].face.name;
        made.officer.skills[place] = officers[place].skill;
    }
    return made;
}

std::vector<int> converttechlist(int level) {
    std::vector<int> known;
    for (const auto& [id, record] : tables().All<GameBuilding>())
        if (formulas::worksWith(tables(), id, series::Laboratory * 100 + level)) known.push_back(id);
    return known;
}

} // namespace InviteFight
