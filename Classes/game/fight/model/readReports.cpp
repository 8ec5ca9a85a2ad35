/*
 * Turns the JSON bodies of the fight server into reports, turns and slots. The small readers at
 * the top handle lists of numbers and slots, the next ones the blocks that several bodies share,
 * and the functions after the unnamed namespace put these together for one kind of body each.
 * Order counts: the start slots need the distance of the field, the result slots take their number
 * from the start slots, and the slots of the last turn, if it has them, replace a result that was
 * read before.
 */
#include "game/fight/model/readReports.h"

#include "base/JsonView.h"
#include "base/bounded.h"

namespace fight {
namespace {

using Slots = std::vector<ReportArmyInfo>;

// The division cuts off the rest: 1999 milliseconds give 1 second.
int64_t seconds(JsonView milliseconds) { return bounded(milliseconds) / 1000; }
int length(JsonView list) { return list.isArray() ? list.size() : 0; }

std::vector<int> numbers(JsonView list) {
    std::vector<int> all;
    for (JsonView number : list) all.push_back(number.integer());
    return all;
}

// A null leaves the value as it was, so a default or an earlier reading survives. The size of the
// field picks the reader: 64-bit fields go through `bounded`, smaller ones through `headcount`.
void readIfThere(JsonView number, auto& value) {
    if (number.isNull()) return;
    value = sizeof value == sizeof(int64_t) ? bounded(number) : headcount(number);
}

// One field of the slots, as far as both reach.
void fill(Slots& slots, int ReportArmyInfo::*field, JsonView list) {
    // With three slots and five numbers the last two numbers are dropped; with five slots and
    // three numbers the last two slots keep what they had.
    auto slot = slots.begin();
    for (JsonView number : list)
        if (slot != slots.end()) (*slot++).*field = headcount(number);
}

Slots readSlots(JsonView armies, JsonView counts) {
    // The armies alone decide how many slots there are; a longer list of counts adds none.
    Slots slots(length(armies));
    fill(slots, &ReportArmyInfo::army, armies);
    fill(slots, &ReportArmyInfo::count, counts);
    return slots;
}

// So many slots, which stay empty unless there is a count for each.
Slots readWholeSlots(int size, JsonView armies, JsonView counts) {
    // For a size of 12 and 11 counts the result is 12 empty slots, not 11 filled ones. The resize
    // also settles the number when `armies` is longer or shorter than the counts.
    Slots slots = length(counts) == size ? readSlots(armies, counts) : Slots();
    slots.resize(size);
    return slots;
}

std::vector<int> readCommands(JsonView list) {
    std::vector<int> commands = numbers(list);
    // An order out of range becomes 0 but keeps its place in the list, because the index is the
    // number of the slot. BattleLine::beginTurn passes over a 0.
    for (int& command : commands)
        if (command < StandBy || command > Launch) command = 0;
    return commands;
}

Slots readLine(JsonView body) {
    Slots slots = readSlots(body["caslot"], body["cnslot"]);
    fill(slots, &ReportArmyInfo::position, body["cpslot"]);
    fill(slots, &ReportArmyInfo::state, body["csslot"]);
    fill(slots, &ReportArmyInfo::range, body["crslot"]);
    // The orders are checked by readCommands first, so they can't go through `fill`, which takes
    // its numbers straight from the JSON.
    auto slot = slots.begin();
    for (int command : readCommands(body["coslot"]))
        if (slot != slots.end()) (slot++)->command = command;
    return slots;
}

void readStartSlots(JsonView body, FightReport& report) {
    // Unless both lists are there, the report keeps the start slots it has. This matters to
    // readReplay, which fills a report that exists already.
    if (!body.has("iaslot") || !body.has("inslot")) return;
    report.startSlots = readWholeSlots(length(body["iaslot"]), body["iaslot"], body["inslot"]);
    // The slots from SideSlots on begin at the far end of the field; those before it keep their
    // default position.
    for (size_t slot = SideSlots; slot < report.startSlots.size(); ++slot)
        report.startSlots[slot].position = report.distance;
}

void readResultSlots(JsonView body, const char* armies, FightReport& report) {
    // A report without start slots gets an empty result here, however many armies the body lists.
    if (body.has(armies) && body.has("cnslot"))
        report.resultSlots = readWholeSlots(report.startSlots.size(), body[armies], body["cnslot"]);
}

ReportOfficerinfo readOfficer(JsonView row) {
    ReportOfficerinfo officer{.firstName = row["fofn"].integer(),
                              .secondName = row["fosn"].integer(),
                              .lastName = row["foln"].integer(),
                              .picture = row["fri"].integer(),
                              .attacker = row["foia"].flag()};
    readIfThere(row["frlv"], officer.level);
    readIfThere(row["frst"], officer.star);
    return officer;
}

// What a running fight and a report both say.
void readFight(JsonView body, FightReport& report) {
    report.distance = headcount(body["bdis"]);
    report.battleType = body["btype"].integer();
    report.weather = body["bwth"].integer();
    report.attackerId = body["aid"].big();
    report.attackerName = nameOf(body["aname"]);
    report.defenderId = body["did"].big();
    report.defenderName = nameOf(body["dname"]);
    // Without this, a second reading into the same report would append its officers to the old
    // ones.
    report.officers.clear();
    for (JsonView row : body["folist"]) report.officers.push_back(readOfficer(row));
}

void readCities(JsonView body, FightReport& report) {
    report.attackerCityId = body["acid"].big();
    report.defenderCityId = body["dcid"].big();
}

void readHeader(JsonView body, FightReport& report) {
    report.setID(body["reportid"].big());
    report.turn = modest(body["tturn"]);
    report.startTime = seconds(body["stime"]);
    report.endTime = seconds(body["etime"]);
    // Has to come before readStartSlots, which places the defenders at the distance read here.
    readFight(body, report);
    readStartSlots(body, report);
}

void readAmounts(JsonView body, ReportAmounts& amounts) {
    readIfThere(body["crop"], amounts.crop);
    readIfThere(body["steel"], amounts.steel);
    readIfThere(body["oil"], amounts.oil);
    readIfThere(body["metal"], amounts.metal);
    readIfThere(body["gold"], amounts.gold);
}

void readGains(JsonView body, ReplayReport& report) {
    // A list, even an empty one, replaces the old items; without a list they stay. Of two rows
    // with the same index the later one counts.
    if (body["ilist"].isArray()) report.items.clear();
    for (JsonView row : body["ilist"]) report.items[row["iindex"].integer()] = headcount(row["inum"]);
    readAmounts(body, report.amounts);
}

// Leaves the number of the turn to the callers, who find it under different names: `frturn` in a
// report, `cturn` in a running fight.
Turninfo readDeeds(JsonView body) {
    Turninfo turn;
    turn.attackerSkills = numbers(body["aslist"]);
    turn.defenderSkills = numbers(body["dslist"]);
    for (JsonView each : body["alist"]) {
        JsonRow row(each); // in the order of the names
        ReplayArmyAction& action = turn.actions.emplace_back();
        action.state = row["festa"].integer();
        action.counter = row["frab"].flag();
        action.damage = headcount(row["frdam"]);
        action.move = headcount(row["frmove"]);
        action.slot = modest(row["frslot"]);
        action.target = modest(row["frtar"]);
    }
    return turn;
}

// The last of them is also the result.
void readTurns(JsonView list, ReplayReport& report) {
    report.forgetTurns();
    for (JsonView row : list) {
        Turninfo& turn = report.turns.emplace_back(readDeeds(row));
        turn.turn = modest(row["frturn"]);
        turn.slots = readLine(row);
    }
    // If the last turn has no slots, the result stays as readResultSlots or an earlier reading
    // left it.
    if (!report.turns.empty() && !report.turns.back().slots.empty())
        report.resultSlots = report.turns.back().slots;
}

} // namespace

std::shared_ptr<FightReport> readOpening(JsonView body, int64_t clockAhead) {
    auto report = std::make_shared<FightReport>();
    report->fightId = body["fid"].big();
    report->turn = modest(body["cturn"]);
    // `clockAhead` is in seconds, so it is added after the milliseconds have been divided.
    report->startTime = seconds(body["stime"]) + clockAhead;
    report->endTime = seconds(body["ctime"]) + clockAhead;
    readFight(body, *report);
    readCities(body, *report);
    report->solo = body["solo"].flag();
    report->startSlots = readSlots(body["iaslot"], body["inslot"]);
    report->resultSlots = readLine(body);
    // Comes last, when both lists of slots are filled.
    report->parseCarryRelation();
    return report;
}

Turninfo readTurn(JsonView body) {
    Turninfo turn = readDeeds(body);
    turn.fightId = body["fid"].big();
    turn.turn = modest(body["cturn"]);
    turn.time = seconds(body["ctime"]);
    turn.standing = readCommands(body["coslot"]);
    return turn;
}

std::shared_ptr<ReplayReport> readBattleReport(JsonView body) {
    // The type is tested as a set of bits, so a campaign battle is found whatever other bits are
    // set with it.
    const bool ofCampaign = body["btype"].integer() & FightReport::Campaign;
    auto report = ofCampaign ? std::make_shared<QuestReport>() : std::make_shared<ReplayReport>();
    readHeader(body, *report);
    readResultSlots(body, "caslot", *report);
    readTurns(body["frlist"], *report);
    readGains(body, *report);
    // A campaign report ends here and keeps the defaults for outcome, cities, place and support.
    if (ofCampaign) return report;

    report->outcome = body["brr"].integer();
    report->attackerCityName = nameOf(body["acn"]);
    report->defenderCityName = nameOf(body["dcn"]);
    report->x = body["posx"].integer();
    report->y = body["posy"].integer();
    readIfThere(body["fips"], report->supportBefore);
    readIfThere(body["ffps"], report->supportAfter);
    readIfThere(body["gt"], report->gridType);
    return report;
}

std::shared_ptr<InvestResultReport> readSpyReport(JsonView body) {
    auto report = std::make_shared<InvestResultReport>();
    readHeader(body, *report);
    readCities(body, *report);
    readResultSlots(body, "caslot", *report);
    // The first turn, if it lists armies, overrides the result from the body. Its own armies then
    // decide the number of slots, not the start slots.
    if (const JsonView first = body["frlist"][0]; first.has("caslot"))
        report->resultSlots = readSlots(first["caslot"], first["cnslot"]);

    report->spiedWeather = body["bwth"].integer();
    report->spiedX = body["posx"].integer();
    report->spiedY = body["posy"].integer();
    readAmounts(body, report->amounts);
    readIfThere(body["popu"], report->population);
    readIfThere(body["psupport"], report->support);
    report->buildings = numbers(body["blist"]);
    report->technologies = numbers(body["tlist"]);
    for (JsonView row : body["alist"]) report->armies.push_back({row["aid"].integer(), row["anum"].text()});
    // The first pair spells out the type that the two braced ones take. Level and star are added
    // together, so one index fits both lists; an officer without a level is left out of both.
    for (auto [level, star] : {std::pair("molv", "mostar"), {"rolv", "rostar"}, {"wolv", "wostar"}}) {
        if (!body.has(level)) continue;
        report->officerLevels.push_back(body[level].integer());
        report->officerStars.push_back(body[star].integer());
    }
    return report;
}

std::shared_ptr<ReplayReport> readResult(JsonView body) {
    auto report = std::make_shared<ReplayReport>();
    readHeader(body, *report);
    // The armies come from the starting list `iaslot` here, and just the counts from the end of
    // the fight.
    readResultSlots(body, "iaslot", *report);
    readGains(body, *report);
    return report;
}

void readReplay(JsonView body, ReplayReport& report) {
    readHeader(body, report);
    readTurns(body["frlist"], report);
    // Replaces the number that readHeader has set, so it must follow both calls: after 8 turns it
    // is 9.
    report.turn = int(report.turns.size()) + 1;
    readGains(body, report);
}

} // namespace fight
