/*
 * Fills one table for the three kinds of fight report. Each show method first calls CleanTable,
 * then writes the head, the sides, their officers and armies, and ends with layOut. The two sides
 * share one set of methods that pick the panel through side(), so attacker and defender differ by
 * index alone. Rows gather in the lists of the sides and in extraRows, and layOut must come last
 * because it arranges what these lists then hold.
 */
#include "game/intel/reports/BattleFieldReport.h"

#include "game/data/GridType.h"
#include "game/fight/model/ReplayReport.h"
#include "game/intel/common.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/officer.h"
#include "game/ui/figures/unit.h"

using namespace intel;

namespace {

// Falls back step by step: the name in the report, then the nick of a player the store knows, then
// the reader's own nick for an id it doesn't know. Id 0 stands for nobody and goes to orUnknown as
// an empty name.
std::string nameOf(const std::string& name, int64_t playerId) {
    if (!name.empty()) return name;
    const UserPlayerInfo* known = store().GetUserPlayerInfoByID(playerId);
    return orUnknown(!playerId ? "" : known ? known->getPlayerNick() : self().getPlayerNick());
}

// Cuts the minus off the text, so -250 gives "250". The number is never negated, which would
// overflow for the lowest int64_t.
std::string withoutSign(int64_t amount) { return std::to_string(amount).substr(amount < 0); }

} // namespace

// Each view is looked up in the one before it, so the order in which the header declares the
// members matters. The three lists share the row template 30000, which lies in bothSides.
BattleFieldReport::BattleFieldReport(View page)
    : inlay(page, "ui_fightreport.json"), frame(inlay.root[3000]), scroll(frame[3005]),
      bothSides(scroll[100001]), resources(scroll[100002]), extras(scroll[100003]) {
    const View row = bothSides[30000];
    side(true) = {bothSides[10000], Rows(bothSides[10000][1000], row, 0)};
    side(false) = {bothSides[20000], Rows(bothSides[20000][1000], row, 0)};
    extraRows = Rows(extras[10000], row, 0);
}

void BattleFieldReport::CleanTable() {
    for (auto& [panel, armies] : sides) {
        armies.clear();
        panel[1].text("--");
        sheet::clearLeaders(panel);
    }
    // Undoes the nameless look that showQuest leaves behind, as the same table may be filled
    // again.
    nameSides(true);
    extraRows.clear();
}

// Without a name a side is called by its role.
void BattleFieldReport::nameSides(bool named) {
    for (const auto& [panel, armies] : sides) {
        panel[1].show(named);
        panel["#role"].show(named);
        panel["#nameless"].show(!named);
    }
}

void BattleFieldReport::showBattle(const ReplayReport& report, const UserIntelligence* entry) {
    CleanTable();
    showHead(entry ? Util::GetIconFile(entry) : Util::GetIconFileReport(report.battleType),
             entry ? Util::GetSubtypeString(entry) : Util::GetSubtypeStringReport(report.battleType),
             report.startTime);
    // Zero turns are written here, while showQuest and showSpy leave them out.
    if (report.turn >= 0) showTurns(report.turn);
    showNames(report);
    showOfficers(report, StarLook::UpToFamous);
    showArmies(report);
    showAmounts(report.amounts, report.attackerId == self().getPlayerID());
    sheet::addItems(extraRows, report);
    // Has to come before the size of extraRows is asked, since it may add the only rows there are.
    addOutcome(report, entry);
    extras.show(extraRows.size() > 0);
    layOut();
}

void BattleFieldReport::showQuest(const QuestReport& report, const UserIntelligence* entry) {
    const GameCampaignTroop* battle =
        entry ? tables().GetGameCampaignTroop(int32_t(entry->secondId)) : nullptr;
    CleanTable();
    showHead("ui_new/ui_newicon/battle.png",
             text("intel", "intel_type_questreport") + ": " + (battle ? battle->name : ""), report.startTime);
    if (report.turn > 0) showTurns(report.turn);
    // CleanTable has just switched the names on, so this must follow it.
    nameSides(false);
    showOfficers(report, StarLook::None);
    showArmies(report);
    showAmounts(report.amounts, true);
    extras.hide();
    layOut();
}

void BattleFieldReport::showHead(const std::string& icon, const std::string& kind, int64_t seconds) {
    frame[3001].picture(icon);
    frame[3002].text(kind);
    frame[3003].text(momentText(seconds));
}

void BattleFieldReport::showTurns(int turns) {
    frame[3004].text(std::to_string(turns) + " " + text("investreport", turns == 1 ? "oneturn" : "turn"));
}

void BattleFieldReport::showNames(const FightReport& report) {
    side(true).panel[1].text(nameOf(report.attackerName, report.attackerId));
    side(false).panel[1].text(nameOf(report.defenderName, report.defenderId));
}

void BattleFieldReport::showOfficers(const FightReport& report, StarLook look) {
    constexpr int Places = 3, MostStars = 5;
    int attackers = 0, defenders = 0;
    for (const ReportOfficerinfo& officer : report.officers) {
        // Each side counts for itself from 1. Attacker, attacker, defender get the slots 1, 2 and
        // 1; a fourth officer on a side is passed over.
        const int slot = ++(officer.attacker ? attackers : defenders);
        if (slot > Places) continue;
        const View panel = side(officer.attacker).panel;
        sheet::showLeader(panel, slot, faceOf(officer.picture, officer.star, {officer.lastName}),
                          officer.level,
                          officer.star >= 1 && officer.star <= MostStars ? look : StarLook::None);
        // Only for defenders: a level without a rank in the tables is written as a number, over
        // what showLeader put there. The label has tag 13, 23 or 33 by slot. Level 0 is looked up
        // as 1.
        if (!officer.attacker && !tables().GetGameOfficerRankByID(std::max(officer.level, 1)))
            panel[10 * slot + 3].text("Lv" + std::to_string(officer.level));
    }
}

// A slot whose result is missing counts as unchanged.
void BattleFieldReport::showArmies(const FightReport& report) {
    for (size_t slot = 0; slot < report.startSlots.size(); ++slot) {
        const ReportArmyInfo& start = report.startSlots[slot];
        if (start.army <= 0) continue;
        // A slot that began with 100 and ended with 60 reads 100, -40, 60, with the -40 in red.
        const int64_t left = slot < report.resultSlots.size() ? report.resultSlots[slot].count : start.count;
        // The slot's number alone decides the side, so empty slots are skipped but still counted.
        const View row = side(fight::attacks(int(slot))).armies.add();
        showUnit({.picture = row["#unit"], .name = row[1]}, start.army);
        row[2].text(start.count);
        row[3].text(left - start.count);
        if (left < start.count) row[3].color(ShortColor);
        row[4].text(left);
    }
}

// `forReader`: the amounts are the reader's gains, else his losses.
void BattleFieldReport::showAmounts(const ReportAmounts& amounts, bool forReader) {
    resources.show();
    // Tags 1 to 5 follow the order of this list; a good that changes place here lands in another's
    // field.
    for (int tag = 1;
         const int64_t amount : {amounts.crop, amounts.steel, amounts.oil, amounts.metal, amounts.gold}) {
        // An amount of 300 shows as "+300" in green for one who gains and as "-300" in red for one
        // who loses. A negative amount counts as a loss for both.
        const bool gained = forReader && amount >= 0;
        resources[10000][tag++]
            .text((gained ? "+" : "-") + withoutSign(amount))
            .color(gained ? GainColor : LossColor);
    }
}

void BattleFieldReport::addOutcome(const ReplayReport& report, const UserIntelligence* entry) {
    const int64_t before = report.supportBefore, after = report.supportAfter;
    // Support that fell from 80 to 65 reads "65 (80-15)". Where both values are 0 there is no
    // line.
    if ((report.gridType == ground::City || report.gridType == ground::Base) && (before || after))
        sheet::addLine(extraRows, "ui_kit/ico_family-house.png", text("intel", "support"),
                       std::to_string(after) + " (" + std::to_string(before) + "-" +
                           std::to_string(before - after) + ")");
    if (Util::PlayerIsWinner(entry) && entry->kind == ConquestReport && entry->conquestResult)
        sheet::addLine(extraRows, "ui_kit/ico_flying-flag.png",
                       CommmonOp::Trim(text("intel", "intel_type_report")),
                       text("intel", "conquer_result" + std::to_string(entry->conquestResult)));
}

// Works from the inside out: first the rows within each panel, then the two panels within
// bothSides, then the blocks within the scroll.
void BattleFieldReport::layOut() {
    for (const auto& [panel, armies] : sides) {
        panel["#columns"].show(armies.size() > 0);
        sheet::fitRows(panel, armies);
    }
    sheet::fitRows(extras, extraRows);
    sheet::stack(bothSides, {side(true).panel, side(false).panel});
    sheet::stack(scroll, {bothSides, resources, extras});
}
