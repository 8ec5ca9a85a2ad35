/*
 * Answers questions about intelligence entries: their kind, the icon, words and times shown for
 * them, and which one belongs to a troop. Icons, words and report requests come from one table by
 * kind, read through lookOf. Entry is a pointer that may be null, and the functions that take one
 * test it before reading. Lists are collected anew from the store at each call. The last part
 * writes a report as a tagged JSON line for sharing and reads its members back, giving 0 or an
 * empty string for a line it cannot use.
 */
#include "game/intel/IntelSystemUtil.h"

#include "base/CKqString.h"
#include "base/JsonView.h"
#include "engine/core/clock.h"
#include "game/data/GridType.h"
#include "game/data/LangTable.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/UserTroop.h"
#include "game/data/cells.h"
#include "game/data/vocabulary.h"
#include "game/fight/model/FightReport.h"
#include "game/map/CMap.h"
#include "game/net/CMainLoop.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/march/marching.h"

#include <algorithm>

using namespace intel;
using Entry = IntelSystemUtil::Entry;

namespace {

// The targetCellKind of an entry that came without its ground; TargetGround then asks the map.
constexpr int NoGroundGiven = 50;

// The defaults are what a null entry or a kind outside the table gets: a plain march that has no
// report to ask for.
struct Look {
    const char* icon = "send";
    const char *type = "march", *subtype = "march";
    Request request = NoRequest;
};

const Look& lookOf(Entry entry) {
    static const Look other;
    static const std::map<int32_t, Look> looks = {
        {MapFight, {"battle_red", "fight", "map"}},
        {ConquestFight, {"battle_red", "fight", "conquer"}},
        {PlunderMarch, {"Plunder", "march", "map"}},
        {ConquestMarch, {"Conquer", "march", "conquer"}},
        {SpyMarch, {"spy", "march", "invest"}},
        {DispatchMarch, {"send", "march", "dispatch"}},
        {TransportMarch, {"Transport2", "march", "transport"}},
        {MarchHome, {"return", "march", "back"}},
        {FightWarning, {"warning", "warning", "warning"}},
        {MarchWarning, {"send", "warning", "marchwarning"}},
        {PlunderReport, {"Plunder", "report", "mapreport", BattleRequest}},
        {ConquestReport, {"Conquer", "report", "conquerreport", BattleRequest}},
        {SpyReport, {"spy", "report", "invest", SpyRequest}},
        {TransportResult, {"Transport2", "march", "transportresult", TroopRequest}},
        {DispatchResult, {"send", "march", "march", TroopRequest}},
        {PracticeResult, {"practice", "practice", "practiceresult", PracticeRequest}},
        {FleeReport, {"send", "flee", "fleereport", FleeRequest}},
        {GarrisonResult, {"station", "garrison", "garrisonresult", TroopRequest}},
    };
    const auto found = entry ? looks.find(entry->kind) : looks.end();
    // Both results are static, so the reference stays good after the call.
    return found == looks.end() ? other : found->second;
}

// True if the entry has one of the kinds; null has none.
template<class... Kinds> bool is(Entry entry, Kinds... kinds) {
    return entry && ((entry->kind == kinds) || ...);
}

std::string iconFile(const std::string& name) { return "ui_new/ui_newicon/" + name + ".png"; }
std::string kindText(const std::string& name) { return text("intel", "intel_type_" + name); }

// The caller owns the entry, and it is not put into the store. The time is in milliseconds,
// counted from now.
std::unique_ptr<UserIntelligence> fake(Kind kind, int64_t millisecondsAhead = 0) {
    auto entry = std::make_unique<UserIntelligence>();
    entry->id = 111;
    entry->targetCell = 30303;
    entry->kind = kind;
    entry->time = eng::clk::ms() + millisecondsAhead;
    return entry;
}

Json::Value sharedMember(const std::string& line, const char* name) {
    Json::Value all;
    // The JSON begins after the first closing bracket, so the tag itself must not contain one. The
    // test for an object comes before the lookup because a JSON array or number cannot be asked
    // for a member by name.
    const bool whole = IntelSystemUtil::isCommand(line, IntelSystemUtil::ShareTag) &&
                       parseJson(std::string_view(line).substr(line.find(']') + 1), all) && all.isObject();
    return whole ? all[name] : Json::Value();
}

} // namespace

// -- Kinds

bool IntelSystemUtil::IsMarch(Entry entry) { return entry && entry->isMarch(); }
bool IntelSystemUtil::IsFightMarch(Entry entry) { return is(entry, PlunderMarch, ConquestMarch); }
bool IntelSystemUtil::IsBack(Entry entry) { return is(entry, MarchHome); }
bool IntelSystemUtil::IsFight(Entry entry) { return entry && entry->isFight(); }
bool IntelSystemUtil::IsEvent(Entry entry) {
    // Narrower than the History mask: the transport, dispatch, practice and garrison results are
    // not events and so get no outcome picture in the list.
    return is(entry, PlunderReport, ConquestReport, SpyReport, FleeReport);
}
bool IntelSystemUtil::IsWarning(Entry entry) { return entry && entry->isWarning(); }
bool IntelSystemUtil::IsInvestReport(Entry entry) { return is(entry, SpyReport); }
bool IntelSystemUtil::IsTransportReport(Entry entry) { return is(entry, TransportResult); }
bool IntelSystemUtil::IsPracticeReport(Entry entry) { return is(entry, PracticeResult); }
bool IntelSystemUtil::IsGarrisonReport(Entry entry) { return is(entry, GarrisonResult); }

bool IntelSystemUtil::IsComingHere(Entry entry) {
    const UserCity* city = store().GetCurrentCity();
    // Only a march home counts, and only if it ends at the city now selected; one bound for
    // another of the player's cities gives false.
    return IsBack(entry) && city && entry->targetCell == city->cell();
}

bool IntelSystemUtil::PlayerIsWinner(Entry entry) { return entry && entry->winnerId == self().getPlayerID(); }

int IntelSystemUtil::GetReportRequestType(Entry entry) { return lookOf(entry).request; }

// -- Pictures and texts

std::string IntelSystemUtil::GetIconFile(Entry entry) { return iconFile(lookOf(entry).icon); }

std::string IntelSystemUtil::GetIconFileReport(int battleType) {
    // The type is a set of bits, and Raid is tested first: a battle with both bits set is shown as
    // a raid.
    return iconFile(battleType & FightReport::Raid    ? "Plunder"
                    : battleType & FightReport::Siege ? "Conquer"
                                                      : "battle");
}

std::string IntelSystemUtil::GetTypeString(Entry entry) {
    if (!entry) return "--";
    const std::string type = kindText(lookOf(entry).type);
    // Only these three reports get the side in brackets before the word. The player is the
    // attacker if the entry's source is his id, and the defender otherwise.
    if (!is(entry, PlunderReport, ConquestReport, SpyReport)) return type;
    return "[" + text("intel", entry->sourceId == self().getPlayerID() ? "attack" : "defence") + "]" + type;
}

std::string IntelSystemUtil::GetSubtypeString(Entry entry) { return kindText(lookOf(entry).subtype); }

std::string IntelSystemUtil::GetSubtypeStringReport(int battleType) {
    return kindText(battleType & FightReport::Raid    ? "mapreport"
                    : battleType & FightReport::Siege ? "conquerreport"
                                                      : "march");
}

std::string IntelSystemUtil::getReportTypeString(int reportKind) {
    if (reportKind == BattleRequest) return text("intel", "battlereport");
    return reportKind == SpyRequest ? text("intel", "investreport") : kindText("report");
}

int IntelSystemUtil::TargetGround(const UserIntelligence& entry) {
    // With no map loaded the placeholder itself is returned, so callers must not take the result
    // for a known ground.
    const bool askMap = entry.targetCellKind == NoGroundGiven && hub().map;
    return askMap ? hub().map->getGridType(entry.targetCell) : entry.targetCellKind;
}

bool IntelSystemUtil::IsOnThisMap(const UserIntelligence& entry) {
    // Compares what the map holds at the cell with what the entry says. Without a map there is
    // nothing to contradict the entry, so the answer is true.
    return !hub().map || hub().map->getGridType(entry.targetCell) == TargetGround(entry);
}

std::string IntelSystemUtil::TargetGridString(Entry entry) {
    if (!entry) return " ";
    const int cell = entry->targetCell, type = TargetGround(*entry);
    std::string name = CommmonOp::Trim(tables().GetGameGridInfoByType(type)->grname);
    // A famous city takes its own name if the table has one for the cell. Cities and bases get no
    // level. Other grounds get one only while the map agrees with the entry, as the level is read
    // from the grid of today.
    if (type == ground::FamousCity) {
        if (const GameNpcCity* famous = tables().GetGameNpcCityByID(cell))
            name = text("cityname", famous->cname);
    } else if (type != ground::City && type != ground::Base && IsOnThisMap(*entry)) {
        const UserGrid* grid = store().GetUserGridByID(cell);
        // An unknown grid or a negative level is written as Lv0.
        name += " Lv" + std::to_string(grid ? std::max(grid->level, 0) : 0);
    }
    // Cells are numbered row by row: with W for the map's width, cell 2W + 5 reads [5,2].
    return name + " [" + std::to_string(cell % MapWidth) + "," + std::to_string(cell / MapWidth) + "]";
}

// -- Times

std::string IntelSystemUtil::StartTimeString(Entry entry) {
    return entry ? CommmonOp::TimeToString(entry->time, 1) : " ";
}

std::string IntelSystemUtil::StartTimeWithDateString(Entry entry) {
    if (!entry) return " ";
    // The entry's time is in milliseconds and local takes seconds; tm_year counts from 1900.
    const int year = eng::clk::local(entry->time / 1000).tm_year + 1900;
    return std::to_string(year) + "-" + CommmonOp::TimeToString(entry->time, 3);
}

int64_t IntelSystemUtil::RemainSeconds(const UserIntelligence& entry, int64_t offset) {
    // The offset is in seconds, the entry's time in milliseconds. A time of 65000 with offset 5 at
    // clock second 60 leaves 10. The result is negative once the moment has passed.
    return entry.time / 1000 + offset - eng::clk::sec();
}

std::string IntelSystemUtil::RemainTimeString(Entry entry, int64_t offset) {
    return entry ? CommmonOp::LeftTimeToString(RemainSeconds(*entry, offset)) : " ";
}

bool IntelSystemUtil::IsTimeUp(Entry entry, int64_t offset, int slack) {
    // The slack is how many seconds past the end are still let go. With slack 2, a remainder of -2
    // is not yet up and -3 is; with slack 0, a remainder of 0 is not up either.
    return entry && RemainSeconds(*entry, offset) < -slack;
}

// -- The player's list

bool IntelSystemUtil::HasIntel(int64_t id) { return store().GetIntelByID(id); }

const std::list<Entry>& IntelSystemUtil::GetFights() {
    // One list is shared by all calls: the next call empties and refills it under any reference
    // still held. The entries belong to the store, so the pointers last only as long as it keeps
    // them.
    static std::list<Entry> fights;
    fights.clear();
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->isFight()) fights.push_front(entry.get());
    return fights;
}

const std::list<Entry>& IntelSystemUtil::GetNewestMarches() {
    static std::list<Entry> marches;
    marches.clear();
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->isMarch()) marches.push_back(entry.get());
    // The smallest time comes first. The sort is stable, so marches with equal times keep the
    // map's order.
    marches.sort([](Entry one, Entry other) { return one->time < other->time; });
    return marches;
}

const std::vector<int64_t>& IntelSystemUtil::GetFightIDs() {
    static std::vector<int64_t> ids;
    ids.clear();
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->isFight()) ids.push_back(entry->subjectId);
    return ids;
}

Entry IntelSystemUtil::GetIntelByTroopID(int64_t troopId) {
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->subjectId == troopId) return entry.get();
    return nullptr;
}

int IntelSystemUtil::GetIntelligenceTypeByTroopID(int64_t troopId) {
    const Entry entry = GetIntelByTroopID(troopId);
    return entry ? entry->kind : 0;
}

// -- Troops

int64_t IntelSystemUtil::CalcArmyCapacity(const std::map<int32_t, int32_t>& armies, int64_t cityId) {
    const UserCity* home = store().GetUserCityByID(cityId);
    // A city that the store does not know adds nothing of its own: the capacity is reckoned with a
    // default Backing.
    return formulas::capacity(tables(), home ? backingOf(*home) : formulas::Backing{}, armies);
}

std::unique_ptr<TransportResultReport> IntelSystemUtil::ParseTransportResult(const UserTroop* troop) {
    if (!troop) return nullptr;
    auto report = std::make_unique<TransportResultReport>();
    // The order is fixed: crop, steel, oil, metal, gold, as on the troop's page.
    report->amounts = {troop->crop, troop->steel, troop->oil, troop->metal, troop->gold};
    return report;
}

// -- What the tutorial pretends

std::unique_ptr<UserIntelligence> IntelSystemUtil::GetFakeMarchIntelligence() {
    // Ends one second from now, so a countdown on it has something left to show.
    return fake(PlunderMarch, 1000);
}
std::unique_ptr<UserIntelligence> IntelSystemUtil::GetFakeFightIntelligence() { return fake(MapFight); }

std::unique_ptr<UserIntelligence> IntelSystemUtil::GetFakeReportIntelligence() {
    auto entry = fake(PlunderReport);
    // The other two keep the default subject; the report gets its own id, so that a search by
    // subject id can match it.
    entry->subjectId = entry->id;
    return entry;
}

// -- Share lines

std::string IntelSystemUtil::buildReportDescription(const ReportBase* report) {
    // The cast gives null both for a null report and for one that is no battle, and both end in an
    // empty description.
    const auto* fight = dynamic_cast<const FightReport*>(report);
    if (!fight || !IsShareable(fight->getType())) return "";
    const std::string unknown = kindText("marchwarning");
    // A side with id 0 is written with the word for unknown, whatever name the report carries.
    return (fight->attackerId ? fight->attackerName : unknown) + " VS " +
           (fight->defenderId ? fight->defenderName : unknown);
}

std::string IntelSystemUtil::buildShareLine(const ReportBase& report) {
    return buildShareLine(report.getID(), report.getType(), buildReportDescription(&report));
}

std::string IntelSystemUtil::buildShareLine(int64_t reportId, int kind, const std::string& description) {
    CKqString line;
    // The description has no quotes in the format because writeJson adds them and escapes the
    // text. A battle with id 7 gives, after the tag, {"id":7,"type":1,"description":"A VS B"}. The
    // cast makes the id fit %lld on every platform.
    line.Printf(R"([%s]{"id":%lld,"type":%d,"description":%s})", ShareTag, static_cast<long long>(reportId),
                kind, writeJson(description).c_str());
    return line;
}

bool IntelSystemUtil::isCommand(const std::string& text, const std::string& tag) {
    // The tag must stand at the very start; a leading space is enough to make the line ordinary
    // text.
    return text.starts_with("[" + tag + "]");
}

int64_t IntelSystemUtil::ParseShareCmdReportID(const std::string& text) {
    const Json::Value id = sharedMember(text, "id");
    // A missing member, a text in its place or a number too large for 64 bits gives 0, the same as
    // a line that is no share line.
    return id.isInt64() ? id.asInt64() : 0;
}

int IntelSystemUtil::ParseShareCmdType(const std::string& text) {
    const Json::Value type = sharedMember(text, "type");
    // 0 is also NoRequest, so a line without a usable type names no kind of report.
    return type.isInt() ? type.asInt() : 0;
}

std::string IntelSystemUtil::ParseShareCmdDescription(const std::string& text) {
    const Json::Value description = sharedMember(text, "description");
    return description.isString() ? description.asString() : "";
}
