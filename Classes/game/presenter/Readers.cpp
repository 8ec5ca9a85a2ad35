/*
 * Turns rows of JSON into the game's records, so that answers that share a shape read it alike.
 * Readers take fields by key and pass many of them through a check that fits the kind of number:
 * places and cells against the map, counts through headcount, amounts through bounded and small
 * figures through modest. Some readers are built on others, as readPlayerWhole is on readPlayer.
 * When a record is updated in place, a missing field overwrites the old value with 0 or empty
 * text, unless the reader tests for it first, as with money and a city's name.
 */
#include "game/presenter/Readers.h"
#include "base/bounded.h"
#include "engine/core/clock.h"
#include "game/data/QV7GameDataSys.h"

#include <algorithm>

namespace answers {

// Numbers of 32 bits may come in more: the lower ones count.
static int32_t low(JsonView number) { return int32_t(number.big()); }
// The lower half is taken first and then checked: 4294967301, which is 2 to the 32nd plus 5, gives
// 5. It is made a JSON value again for modest.
static int32_t trait(JsonView number) {
    const Json::Value lowHalf = low(number);
    return modest(lowHalf);
}

// Good places run from 0 to MapWidth - 1; MapWidth itself already reads as 0.
int32_t readPlace(JsonView place) {
    const int32_t at = place.integer();
    return at >= 0 && at < MapWidth ? at : 0;
}

// Tested in 64 bits, so that a larger number can't pass for a cell once it is narrowed.
int32_t readCell(JsonView cell) { return isCell(cell.big()) ? cell.integer() : 0; }

// Elements of other kinds are dropped here, so callers look up keys in a row without testing it
// first.
std::vector<JsonView> objects(JsonView list) {
    std::vector<JsonView> rows;
    rows.reserve(list.isArray() ? list.size() : 0);
    for (JsonView row : list)
        if (row.isObject()) rows.push_back(row);
    return rows;
}

std::map<int32_t, int32_t> pairs(JsonView list, const char* key, const char* value) {
    std::map<int32_t, int32_t> all;
    for (JsonView row : objects(list)) all.emplace(row[key].integer(), headcount(row[value]));
    return all;
}

std::map<int32_t, int64_t> readAchievementDates(JsonView list) {
    std::map<int32_t, int64_t> dates;
    // Of two dates for one achievement the first is kept, since emplace doesn't overwrite.
    for (JsonView row : objects(list)) dates.emplace(row["paid"].integer(), bounded(row["padate"]));
    return dates;
}

_timer readTimer(JsonView row) {
    _timer timer{.id = row["timerid"].big(),
                 .begin = bounded(row["tbtime"]),
                 .finish = bounded(row["tftime"]),
                 .kind = row["ttype"].integer(),
                 .para1 = row["tpara1"].big(),
                 .para2 = row["tpara2"].big(),
                 .para3 = row["tpara3"].big()};
    // For these two kinds para2 is a count and is checked as one; for others it stays the full 64
    // bits, such as the entry of warList for a war.
    if (timer.kind == TimerTrain || timer.kind == TimerMonthCard) timer.para2 = headcount(row["tpara2"]);
    if (timer.kind == TimerWarDeclared || timer.kind == TimerState) timer.text = nameOf(row["timerstr"]);
    return timer;
}

_wait readWait(JsonView row) {
    return {.id = row["timerid"].big(),
            .para1 = row["tpara1"].integer(),
            .para2 = row["tpara2"].integer(),
            .para3 = row["tpara3"].big()};
}

UserBuilding readBuilding(JsonView row) {
    return {.id = row["bid"].integer(),
            .x = modest(row["bpx"]),
            .y = modest(row["bpy"]),
            .uniqueId = row["buid"].big()};
}

void readCityState(JsonView row, UserCity& city) {
    city.x = readPlace(row["cposx"]);
    city.y = readPlace(row["cposy"]);
    city.crop = bounded(row["crop"]);
    city.metal = bounded(row["metal"]);
    city.steel = bounded(row["steel"]);
    city.oil = bounded(row["oil"]);
    city.gold = bounded(row["gold"]);
    city.support = modest(row["psupport"]);
    city.freePopulation = headcount(row["pnum"]);
    city.tax = modest(row["tax"]);
    city.honest = modest(row["honest"]);
    city.weather = row["weather"].integer();
    // The stores just read are those of this moment, so counting begins anew from it.
    city.countFrom(eng::clk::ms());
    const GameCity* plan = QV7GameDataSys::GetInstance()->GetGameCityByID(city.templateId);
    // A name in the row comes first, then that of the template. With neither, the city keeps the
    // name it has; plan is read only when it isn't null.
    if (row.has("cname") || plan) city.name = row.has("cname") ? nameOf(row["cname"]) : plan->cityname;
}

UserOfficer readOfficer(JsonView row) {
    UserOfficer officer;
    officer.id = row["offiid"].big();
    officer.firstName = row["ofname"].integer();
    officer.secondName = row["osname"].integer();
    officer.lastName = row["olname"].integer();
    officer.picture = row["oimage"].integer();
    officer.level = trait(row["lv"]);
    officer.experience = row["oexp"].integer();
    officer.state = low(row["state"]);
    officer.rank = low(row["rankid"]);
    officer.star = trait(row["star"]);
    officer.skill = low(row["skid"]);
    officer.extraSkill = low(row["xskill"]);
    officer.rear = trait(row["rear"]);
    officer.military = trait(row["milit"]);
    officer.wisdom = trait(row["wisdom"]);
    officer.addedRear = trait(row["arear"]);
    officer.addedMilitary = trait(row["amilit"]);
    officer.addedWisdom = trait(row["awisdom"]);
    officer.points = trait(row["point"]);
    officer.loyalty = trait(row["loyal"]);
    officer.cityId = row["cityid"].big();
    officer.ownerId = row["playerid"].big();
    // Keyed by ipart, so the officer has at most one item for each.
    officer.items = pairs(row["items"], "ipart", "iid");
    return officer;
}

_clubmenber readMember(JsonView row) {
    return {.id = row["cmemberid"].big(),
            .contribution = row["cmembercon"].integer(),
            .totalContribution = row["cmembertcon"].integer(),
            .post = row["cmemberpos"].integer(),
            .honour = row["cmemberhoner"].integer(),
            .designation = row["cmemberdes"].integer(),
            .name = nameOf(row["cmembername"])};
}

std::unique_ptr<UserTroop> readTroop(JsonView row) {
    auto troop = std::make_unique<UserTroop>();
    troop->id = row["tid"].big();
    troop->officer1 = row["off1"].big();
    troop->officer2 = row["off2"].big();
    troop->officer3 = row["off3"].big();
    troop->mapId = row["mid"].integer();
    troop->x = readPlace(row["posx"]);
    troop->y = readPlace(row["posy"]);
    troop->originX = readPlace(row["oposx"]);
    troop->originY = readPlace(row["oposy"]);
    troop->state = row["ts"].integer();
    troop->gold = bounded(row["tg"]);
    troop->crop = bounded(row["tc"]);
    troop->steel = bounded(row["tst"]);
    troop->metal = bounded(row["tm"]);
    troop->oil = bounded(row["to"]);
    troop->tcp = row["tcp"].integer();
    troop->cityId = row["cid"].big();
    const auto addUnits = [&](JsonView list, int state) {
        for (JsonView unit : objects(list))
            troop->armyList.push_back({unit["aid"].integer(), headcount(unit["anum"]), state});
    };
    // The state marks whose units they are: 1 for the troop's own, 0 for those of others. The
    // second list counts only beside the first.
    if (row["alist"].isArray()) {
        addUnits(row["alist"], 1);
        addUnits(row["allist"], 0);
    }
    troop->til = numbers<std::list<int32_t>>(row["til"]);
    troop->gridList = cells<std::list<int32_t>>(row["tglist"]);
    return troop;
}

InviteInfo readInvitation(JsonView row) {
    InviteInfo invitation;
    invitation.id = row["inviteid"].big();
    invitation.inviterId = row["ibeginid"].big();
    invitation.targetId = row["itargetid"].big();
    invitation.kind = row["itype"].integer();
    invitation.text = row["istring"].text();
    invitation.inviterName = nameOf(row["ibname"]);
    invitation.targetName = nameOf(row["itname"]);
    return invitation;
}

TopInfo readRanked(JsonView row) {
    TopInfo entry;
    entry.rankedId = row["tcid"].big();
    entry.name = nameOf(row["tn"]);
    entry.secondName = nameOf(row["tpn"]);
    entry.type = row["ttype"].integer();
    entry.value = bounded(row["tc"]);
    entry.value1 = bounded(row["tec1"]);
    entry.value2 = bounded(row["tec2"]);
    entry.text = row["tec3"].text();
    return entry;
}

void readMoney(JsonView row, UserPlayerInfo& player) {
    // Both parts or nothing: the total is their sum, so half an answer would show too little
    // money. With 300 bought and 50 given, the three setters get 350, 300 and 50.
    if (!isMember(row, "bmoney") || !isMember(row, "umoney")) return;
    const int64_t bought = bounded(row["umoney"]), given = bounded(row["bmoney"]);
    player.setPlayerMoney(bought + given);
    player.setPlayerUnbindingMoney(bought);
    player.setPlayerBindingMoney(given);
}

void readDesignation(JsonView row, UserPlayerInfo& player) {
    // One number holds both: the last four digits are the designation, those before them the rank.
    // 30025 gives designation 25 and rank 3.
    const int64_t code = row["design"].big();
    player.setPlayerDesignation(code % 10000);
    player.setPlayerDesignationRank(int32_t(code / 10000));
}

void readPlayer(JsonView row, UserPlayerInfo& player) {
    player.setPlayerID(row["PLAYER_ID"].big());
    readMoney(row, player);
    player.setPlayerAccPoint(row["uacp"].integer());
    player.setPlayerClubID(row["clubid"].big());
    player.setPlayerNick(nameOf(row["unick"]));
    player.setPlayerGender(row["gender"].integer());
    player.setPlayerFaction(modest(row["faction"]));
    player.setPlayerHoner(row["honer"].integer());
    player.setPlayerRecord(row["record"].integer());
    readDesignation(row, player);
    player.setPlayerThumbnail(row["uthum"].integer());
    player.setPlayerThumbnailURL(row["uthumu"].text());
    player.setPlayerNuclear(row["nuclear"].integer());
    player.setPlayerInfomationDetail(row["infodetail"].integer());
    player.setPlayerLoginTimes(row["lcount"].integer());
    player.setClubName(nameOf(row["cname"]));
}

void readPlayerWhole(JsonView row, UserPlayerInfo& player) {
    readPlayer(row, player);
    player.setClubPos(row["cpos"].integer());
    player.setCityNum(modest(row["citynum"]));
    player.setTotalPopulation(headcount(row["totalpop"]));
    player.setFlagName(nameOf(row["fname"]));
    player.setOfficerFriendShip(modest(row["ofriend"]));
}

void readShop(JsonView body, ShopState& shop) {
    shop.refreshTime = bounded(body["lut"]);
    shop.refreshCount = headcount(body["uts"]);
    size_t slot = 0;
    for (JsonView row : objects(body["sl"])) {
        // Rows beyond the slots are dropped; with fewer rows, the later slots keep what they had.
        if (slot == shop.itemIds.size()) return;
        shop.itemIds[slot] = row["ski"].integer();
        // The slot moves on only here, after both arrays have been written for it.
        shop.counts[slot++] = headcount(row["skn"]);
    }
}

void setTechnologyLevel(UserCity& city, int level) {
    // The id is the series times 100 plus the level, so a level of 100 would run into the next
    // series.
    level = std::clamp(level, 0, 99);
    using series::Laboratory;
    const auto centre = std::ranges::find(city.buildingList, Laboratory, &UserBuilding::series);
    // Without a centre, level 0 changes nothing and a higher one adds it.
    if (centre == city.buildingList.end()) {
        if (level) city.buildingList.push_back({.id = Laboratory * 100 + level});
    } else if (level) {
        // Changed in place, so the building keeps its position and uniqueId.
        centre->id = Laboratory * 100 + level;
    } else {
        city.buildingList.erase(centre);
    }
}

} // namespace answers
