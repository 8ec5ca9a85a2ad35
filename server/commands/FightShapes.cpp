/*
 * Turns fights, turns and orders into the JSON the game reads. A common shape of sides, names and
 * lines is the base for both the opening of a fight and its final report, each adding its own
 * fields. Lines of armies are sent as parallel lists, one per field, in which the same index means
 * the same slot. Nothing here changes a fight.
 */
#include "server/commands/FightShapes.h"

#include "server/world/Terrain.h"

namespace server {
namespace {

using Line = std::vector<ReportArmyInfo>;

// One field of every slot. The game takes lines of two lengths only.
Json::Value column(const Fight& fight, const Line& line, int ReportArmyInfo::*field) {
    // The length follows the kind of fight and not the line: a shorter line is filled up with 0,
    // and slots beyond the length are dropped.
    const size_t slots = fight.btype & Fight::Siege ? fight::ReportSlots : fight::FieldSlots;
    Json::Value list(Json::arrayValue);
    for (size_t slot = 0; slot < slots; ++slot) list.append(slot < line.size() ? line[slot].*field : 0);
    return list;
}

void putLine(const Fight& fight, const Line& line, Json::Value& out) {
    out["caslot"] = column(fight, line, &ReportArmyInfo::army);
    out["cnslot"] = column(fight, line, &ReportArmyInfo::count);
    out["cpslot"] = column(fight, line, &ReportArmyInfo::position);
    out["csslot"] = column(fight, line, &ReportArmyInfo::state);
    out["crslot"] = column(fight, line, &ReportArmyInfo::range);
}

Json::Value fightShape(const Fight& fight) {
    Json::Value out;
    out["bdis"] = fight.battle.distance;
    out["btype"] = fight.btype;
    out["bwth"] = fight.weather;
    out["aid"] = Json::Int64(fight.attacker);
    out["did"] = Json::Int64(fight.defender);
    out["aname"] = fight.aname;
    out["dname"] = fight.dname;
    out["folist"] = fight.officers;
    // Two states go out together: iaslot and inslot hold the line as it was at the start, while
    // putLine() adds the line as it stands now.
    const Line start = fight.startLine();
    out["iaslot"] = column(fight, start, &ReportArmyInfo::army);
    out["inslot"] = column(fight, start, &ReportArmyInfo::count);
    putLine(fight, fight.battle.line(), out);
    return out;
}

} // namespace

Json::Value standingOrders(const Fight& fight, bool ofAttacker) {
    const auto command = [](const Local_Slot_Data& army) {
        switch (army.order) {
        case Local_Slot_Data::Stand: return fight::StandBy;
        case Local_Slot_Data::Back: return fight::Retreat;
        case Local_Slot_Data::Launch: return fight::Launch;
        default: return fight::Advance;
        }
    };
    // Slots of the other side are skipped and keep the command of a fresh ReportArmyInfo, so its
    // orders do not leak. column() then brings the list to the length this fight needs.
    Line line(fight::FieldSlots);
    for (int slot = 0; slot < fight::FieldSlots; ++slot)
        if (fight::attacks(slot) == ofAttacker) line[slot].command = command(fight.battle.at(slot));
    return column(fight, line, &ReportArmyInfo::command);
}

Json::Value fightOfficers(Player& player, const std::vector<int64_t>& officers, bool attacker) {
    Json::Value list(Json::arrayValue);
    // Ids that the player has no officer for are passed over, so the list can be shorter than the
    // ids given.
    for (int64_t id : officers)
        if (const Officer* officer = player.officer(id)) {
            Json::Value& line = list.append(Json::objectValue);
            line["fofn"] = officer->ofname;
            line["fosn"] = officer->osname;
            line["foln"] = officer->olname;
            line["fri"] = officer->oimage;
            line["frlv"] = officer->lv;
            line["frst"] = officer->star;
            line["foia"] = attacker;
        }
    return list;
}

Json::Value openingShape(const Fight& fight, const Player& viewer, int64_t now) {
    constexpr int64_t TurnAsTheGameCounts = 30000; // it finds the end of this turn from the start
    Json::Value out = fightShape(fight);
    out["fid"] = Json::Int64(fight.fid);
    out["START_TIME"] = out["ctime"] = Json::Int64(now);
    out["cturn"] = fight.battle.turn + 1;
    // Counted back from the end of the turn, so that start plus cturn turns gives due again. With
    // battle.turn 2 and due 1000000, cturn is 3 and stime is 1000000 - 3 * 30000 = 910000.
    out["stime"] = Json::Int64(fight.due - TurnAsTheGameCounts * (fight.battle.turn + 1));
    out["acid"] = Json::Int64(fight.acid);
    out["dcid"] = Json::Int64(fight.dcid);
    out["solo"] = fight.solo;
    // The viewer gets the orders of his own side: true picks the attacker's slots, false the
    // defender's.
    out["coslot"] = standingOrders(fight, fight.attacker == viewer.id);
    return out;
}

Json::Value turnShape(const Turninfo& turn) {
    Json::Value out;
    out["aslist"] = toJson(turn.attackerSkills);
    out["dslist"] = toJson(turn.defenderSkills);
    out["alist"] = Json::arrayValue;
    for (const ReplayArmyAction& action : turn.actions) {
        Json::Value& line = out["alist"].append(Json::objectValue);
        line["frslot"] = action.slot;
        line["frmove"] = action.move;
        line["frtar"] = action.target;
        line["frdam"] = action.damage;
        line["festa"] = action.state;
        line["frab"] = action.counter;
    }
    return out;
}

Json::Value recordedTurnShape(const Fight& fight, const Turninfo& turn) {
    // The record is the live turn plus its number and the line kept with that turn, under the same
    // keys as in fightShape().
    Json::Value out = turnShape(turn);
    out["frturn"] = turn.turn;
    putLine(fight, turn.slots, out);
    return out;
}

Json::Value fightReport(const Fight& fight) {
    Json::Value out = fightShape(fight);
    // The report goes by the number of its fight, so one id serves for both.
    out["reportid"] = Json::Int64(fight.fid);
    out["rtype"] = 1;
    out["brr"] = fight.won() ? 1 : fight.lost() ? -1 : 0;
    out["tturn"] = fight.battle.turn;
    // This is the time stored with the fight, unlike the stime that openingShape() works out from
    // due.
    out["stime"] = Json::Int64(fight.stime);
    out["acn"] = fight.acn;
    out["dcn"] = fight.dcn;
    // Cells are numbered row by row. If Side were 100, cell 1234 would be posx 34 and posy 12.
    out["posx"] = fight.cell % Terrain::Side;
    out["posy"] = fight.cell / Terrain::Side;
    out["frlist"] = fight.turns;
    out["ilist"] = Json::arrayValue;
    return out;
}

} // namespace server
