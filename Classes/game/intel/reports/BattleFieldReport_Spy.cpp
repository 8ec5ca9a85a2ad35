/*
 * Shows a spy's visit in the battle table and lists what was found as extra rows. showSpy uses the
 * shared methods for head, names, officers and armies, then calls the add methods in the order in
 * which their rows are to appear. All of them append to extraRows, and layOut closes the work.
 */
#include "game/intel/reports/BattleFieldReport.h"

#include "game/fight/model/InvestResultReport.h"
#include "game/intel/common.h"
#include "game/ui/figures/officer.h"
#include "game/ui/figures/unit.h"

using namespace intel;
using sheet::addLine;

// What was seen is for the eyes of the spies' own commander.
void BattleFieldReport::showSpy(const InvestResultReport& report, const UserIntelligence* entry) {
    CleanTable();
    // An entry keeps milliseconds and a report seconds; the head wants seconds.
    showHead("ui_new/ui_newicon/spy.png",
             entry ? Util::GetSubtypeString(entry) : Util::getReportTypeString(report.getType()),
             entry ? entry->time / 1000 : report.startTime);
    if (report.turn > 0) showTurns(report.turn);
    showNames(report);
    showOfficers(report, StarLook::UpToFamous);
    showArmies(report);
    resources.hide(); // nothing was taken

    // The rows below are added in any case; this alone decides whether the reader sees them.
    extras.show(Util::PlayerIsWinner(entry));
    // CleanTable doesn't turn these two headings back, so a battle needs a freshly made table
    // after a spy's visit.
    extras["#spoils"].hide();
    extras["#findings"].show();
    addTroops(report);
    addStores(report.amounts);
    addBuildings(report.buildings);
    addTechnologies(report.technologies);
    addOfficers(report);
    layOut();
}

void BattleFieldReport::addStores(const ReportAmounts& amounts) {
    const struct {
        const char *name, *picture;
        int64_t amount;
    } goods[] = {{"crop", "grain", amounts.crop},
                 {"steel", "steel", amounts.steel},
                 {"oil", "oil", amounts.oil},
                 {"metal", "metal", amounts.metal},
                 {"gold", "gold", amounts.gold}};
    for (const auto& [name, picture, amount] : goods)
        addLine(extraRows, std::string("ui_hud/hud_") + picture + ".png",
                CommmonOp::Trim(text("investreport", name)), std::to_string(amount));
}

// A row for each kind, with the levels of all that stand there.
void BattleFieldReport::addBuildings(const std::vector<int>& ids) {
    std::map<int, std::string> levels;
    for (int id : ids) {
        // An id is the kind times 100 plus the level. Ids 1203, 1205 and 701 give kind 7 with "1"
        // and kind 12 with "3,5", sorted by kind. The name is then read from level 1, here 1201,
        // and a kind without that entry gets no row.
        std::string& list = levels[id / 100];
        list += (list.empty() ? "" : ",") + std::to_string(id % 100);
    }
    for (const auto& [series, list] : levels)
        if (const GameBuilding* first = tables().GetGameBuildingByID(series * 100 + 1))
            addLine(extraRows, "building/1-" + std::to_string(series) + ".png", first->bname, list);
}

void BattleFieldReport::addTroops(const InvestResultReport& report) {
    for (const auto* list : {&report.defences, &report.armies})
        for (const auto& [unit, count] : *list) {
            // The row starts with a blank name, which showUnit then fills in along with the
            // picture.
            const View row = addLine(extraRows, "", " ", count);
            showUnit({.picture = row["#unit"], .name = row[1]}, unit);
        }
}

// Two to a row.
void BattleFieldReport::addTechnologies(const std::vector<int>& ids) {
    // An index past the end gives an empty name, so three ids make two rows and the second has one
    // name. Only the first row carries the picture and the title.
    const auto nameAt = [&](size_t i) {
        const GameBuilding* known = i < ids.size() ? tables().GetGameBuildingByID(ids[i]) : nullptr;
        return known ? known->bname + "  " : "";
    };
    for (size_t i = 0; i < ids.size(); i += 2)
        addLine(extraRows, i ? "" : "ui_kit/ico_microscope.png", i ? " " : text("investreport", "technology"),
                " " + nameAt(i) + nameAt(i + 1));
}

void BattleFieldReport::addOfficers(const InvestResultReport& report) {
    // The levels belong to the defenders alone, in their order. An attacker uses none up, and
    // defenders left over when the levels run out get no row.
    auto level = report.officerLevels.begin();
    for (const ReportOfficerinfo& officer : report.officers)
        if (!officer.attacker && level != report.officerLevels.end())
            addLine(extraRows, "ui_kit/ico_captain-hat-profile.png",
                    faceOf(0, 0, {officer.firstName, officer.secondName, officer.lastName}).name,
                    rankName(*level++));
}
