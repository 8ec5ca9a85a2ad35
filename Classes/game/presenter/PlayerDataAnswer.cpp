/*
 * Takes in the answers that carry a player's data. playerData decides whether they are about the
 * player himself or somebody else: readOther builds a new record for the store, while readOwn
 * updates self() in place, first the summary, then each section whose bit is set. The city list is
 * read before the sections of a city, since it may have to create the very record they go into.
 * The callback for the screen comes last, when the data is in place.
 */
#include "game/presenter/PlayerDataAnswer.h"

#include "base/bounded.h"
#include "game/net/Section.h"
#include "game/presenter/Handlers.h"
#include "game/presenter/Readers.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_Setting.h"

namespace answers {

using namespace section;

static void readScores(JsonView body, UserPlayerInfo& player) {
    player.setScoreBuild(float(body["psb"].real()));
    player.setScoreOfficer(float(body["pso"].real()));
    player.setScoreResource(float(body["psr"].real()));
    player.setScoreTechnology(float(body["pst"].real()));
    player.setScoreSafe(float(body["psd"].real()));
    player.setScoreArmy(float(body["psa"].real()));
    player.setScoreWar(float(body["psw"].real()));
    player.setScoreEconomic(float(body["pse"].real()));
}

static void readOther(JsonView body) {
    const int64_t id = body["PLAYER_ID"].big();
    // The player's own data lives in self(), so a row about him makes no second record.
    if (id == self().getPlayerID()) return;
    auto player = std::make_unique<UserPlayerInfo>();
    readPlayerWhole(body, *player);
    player->uad = body["uad"].integer();
    player->shownMedal = body["aa"].integer();
    if (body["uiindex"].integer() == then::PlayerCard) readScores(body, *player);
    if (isMember(body, "cname")) self().reportedGroupName = nameOf(body["cname"]);
    store().InsertUserPlayerInfoByID(id, std::move(player));
    // Looked up only after the insert, so it may be the record just stored.
    if (UserPlayerInfo* asked = store().GetUserPlayerInfoByID(body["ropid"].big()))
        asked->achievements.merge(readAchievementDates(body["pachiev"]));
}

void readMedal(JsonView medal) {
    if (medal.integer()) self().shownMedal = medal.integer();
}

static void readSummary(JsonView body) {
    self().setPlayerClubID(body["clubid"].big());
    if (!self().getPlayerClubID()) self().ReplaceHeldClub(nullptr); // its technologies count no more
    self().setClubName(nameOf(body["cname"]));
    readMedal(body["rdbody"]["aa"]);
    if (hub().hud) hub().hud->SetCommanderHead(self().shownMedal);
    readMoney(body, self());
    // Values come only when the server sends them. Without the check a missing key would overwrite
    // what is known.
    if (isMember(body, "honer")) self().setPlayerHoner(body["honer"].integer());
    if (isMember(body, "record")) self().setPlayerRecord(body["record"].integer());
    if (isMember(body, "nuclear")) self().setPlayerNuclear(body["nuclear"].integer());
    if (isMember(body, "ofriend")) self().setOfficerFriendShip(modest(body["ofriend"]));
    // Only the last four digits count: 120345 gives 345.
    if (isMember(body, "design")) self().setPlayerDesignation(body["design"].big() % 10000);
    if (isMember(body, "warlist")) self().warList = numbers<std::list<int64_t>>(body["warlist"]);
    if (body["itemlist"].isArray()) {
        // The list names an item once for each piece, so the counts start from nothing: 7, 7, 9
        // gives two of 7 and one of 9.
        self().itemCounts.clear();
        for (int32_t item : numbers<std::vector<int32_t>>(body["itemlist"])) ++self().itemCounts[item];
    }
    if (isMember(body, "uacp")) self().setPlayerAccPoint(bounded(body["uacp"]));
    if (body["up"].isArray()) self().upMap = pairs(body["up"], "pindex", "ptime");
    if (body["ump"].isArray()) self().umpMap = pairs(body["ump"], "pindex", "ptime");
    if (body["uiindex"].integer() == then::PlayerCard) readScores(body, self());
}

static void readMayor(int64_t id, JsonView row) {
    UserOfficer* mayor = store().GetUserOfficerByID(id);
    // Number 0 without a record means the city has no mayor.
    if (!mayor && !id) return;
    if (!mayor) {
        store().InsertUserOfficerByID(id, std::make_unique<UserOfficer>());
        // The new officer belongs to the store now, so it is fetched from there. A mayor already
        // known keeps everything but the names.
        mayor = store().GetUserOfficerByID(id);
        mayor->id = id;
    }
    mayor->firstName = row["ofname"].integer();
    mayor->secondName = row["osname"].integer();
    mayor->lastName = row["olname"].integer();
}

// Gives back the known record where there is one, so that sections read earlier are kept;
// otherwise it makes one with just its id.
static UserCity& cityOf(int64_t id) {
    if (UserCity* known = store().GetUserCityByID(id)) return *known;
    auto made = std::make_unique<UserCity>();
    made->id = id;
    store().InsertUserCityByID(id, std::move(made));
    return *store().GetUserCityByID(id);
}

// A city that was lost is forgotten, but for the one on the screen: it may be won back.
static void forgetLostCities() {
    // Collected first and deleted afterwards, because deleting inside the loop could pull away the
    // entry it stands on.
    std::vector<int64_t> lost;
    for (const auto& [id, city] : store().GetCityMap())
        if (id != currentCityId() && !std::ranges::count(self().cityList, id, &_citydata::id))
            lost.push_back(id);
    for (const int64_t id : lost) store().DeleteUserCityByID(id);
}

static void readCityList(LoginPresenter& game, JsonView list) {
    // Without a list nothing is known about the cities, so none may be cleared or forgotten.
    if (!list.isArray()) return;
    self().cityList.clear();
    bool isNew = false;
    for (JsonView row : objects(list)) {
        const int64_t id = row["cityid"].big(), mayor = row["mayorid"].big();
        self().cityList.push_back(
            {id, readPlace(row["cposx"]), readPlace(row["cposy"]), headcount(row["pnum"])});
        readMayor(mayor, row);
        // Must be asked before cityOf, which creates the missing record and would make every city
        // look known.
        isNew |= !store().GetUserCityByID(id);
        UserCity& city = cityOf(id);
        city.name = nameOf(row["cname"]);
        city.support = modest(row["psupport"]);
        city.type = row["ctype"].integer();
        city.region = row["cityrid"].integer();
        city.mayorId = mayor;
        setTechnologyLevel(city, modest(row["tl"]));
    }
    // Needs the finished list, or cities still to be read would count as lost. However many cities
    // are new, the welcome comes once.
    forgetLostCities();
    if (isNew) welcomeCity(game);
}

static void readOwn(LoginPresenter& game, JsonView body) {
    // One bit for each section: CityList | Troops reads those two and leaves the others as they
    // are.
    const int sections = body["rdtype"].integer();
    const int screen = body["uiindex"].integer();
    const JsonView data = body["rdbody"];
    readSummary(body);
    if (sections & Commander) readCommander(body);
    if (sections & CityList) readCityList(game, body["cl"]);

    UserCity* city = store().GetUserCityByID(body["rcid"].big());
    // Without a stored city for "rcid" all that follows is skipped, the player's own sections and
    // the notifications too.
    if (!city) return;
    readCitySections(game, *city, data, sections);
    if (sections & WildLands) readWildLands(data["wildlist"]);
    if (sections & Troops) readTroops(data["trooplist"]);
    if (sections & DayTasks) readDayTasks(game, data, screen);
    if (sections & Records) readRecords(data["purecord"]);
    if (sections & Achievements) readAchievements(data["pachiev"]);
    if (sections & Invitations) readInvitations(data["invitelist"], screen);
    if (sections & Technologies) readTechnologies(data["techlist"]);
    if (sections & PlayerTimers) readPlayerTimers(data["ptlist"]);
    UI_Setting::getInstance()->ResetAllLocalNotification();
}

void playerData(LoginPresenter& game, const BaseResponse& answer, JsonView body) {
    // An answer that names nobody is the player's own. With "ropid" it goes to readOther, even if
    // the id is his.
    const bool isOwn = !isMember(body, "ropid") &&
                       (!isMember(body, "PLAYER_ID") || body["PLAYER_ID"].big() == self().getPlayerID());
    if (!failed(answer)) isOwn ? readOwn(game, body) : readOther(body);
    // Called after a failure as well, with the data unchanged.
    OnUICallbackbyIndex(game, body["uiindex"].integer());
}

} // namespace answers
