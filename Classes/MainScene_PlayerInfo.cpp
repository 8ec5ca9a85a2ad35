/*
 * Turns the player information from the server into stored cities, owned lands and marks on the
 * map, then asks for what the answer leaves out. Each city is read on top of the stored one,
 * painted on the map, summed up in the player's city list and given to the store. After that the
 * view goes to the capital the first time, and the HUD is either set up or told to wait for a
 * fresh city. The cities come first, since the capital and the later requests are looked up among
 * them.
 */
#include "MainScene.h"

#include "base/bounded.h"
#include "engine/core/clock.h"
#include "game/data/GridType.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/vocabulary.h"
#include "game/intel/UI_LoginReport.h"
#include "game/map/CMap.h"
#include "game/map/CMiniMap.h"
#include "game/net/CMainLoop.h"
#include "game/net/Section.h"
#include "game/net/then.h"
#include "game/presenter/Readers.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_Setting.h"

// What the server told of the player turned into his cities, lands and timers.

namespace {

constexpr int64_t LongAbsence = 600; // seconds
constexpr int CityGround = 4;        // tile

// Only adds to wildGridListByType, so applyCities has to empty the list before the first city. A
// cell the store doesn't know is passed over. Without a map the type stored earlier decides
// whether the land yields anything.
void readLand(JsonView land, const UserCity& city) {
    const int cell = land["gid"].integer();
    UserGrid* grid = store().GetUserGridByID(cell);
    if (!grid) return;
    grid->ownerId = self().getPlayerID();
    grid->belong = city.cell();
    grid->troopId = land["troopid"].big();
    if (hub().map) grid->type = hub().map->getGridType(cell);
    if (ground::yieldsResource(grid->type)) self().wildGridListByType.push_back(cell);
}

// What this answer doesn't tell, such as the officers, stays as it was.
std::unique_ptr<UserCity> readCity(JsonView from) {
    // Works on a copy, so the stored city stays whole until applyCities replaces it. Armies,
    // buildings, timers and waits are taken over as full lists, not merged with the old ones.
    const UserCity* known = store().GetUserCityByID(from["cityid"].big());
    auto city = known ? std::make_unique<UserCity>(*known) : std::make_unique<UserCity>();
    city->id = from["cityid"].big();
    city->templateId = from["tpid"].integer();
    city->region = from["cityrid"].integer();
    city->type = from["ctype"].integer();
    // Goes before the lands, as readLand asks the city for its cell.
    answers::readCityState(from, *city);
    for (JsonView land : from["bwlist"]) readLand(land, *city);
    city->armyMap = answers::pairs(from["armylist"], "id", "num");
    city->buildingList = answers::readAll(from["blist"], answers::readBuilding);
    city->ApplyUserTech(self().techList);
    city->setTimerList(answers::readAll(from["tlist"], answers::readTimer));
    city->setWaitList(answers::readAll(from["wlist"], answers::readWait));
    return city;
}

// Everybody who lives in the city, employed or not.
int populationOf(const UserCity& city) {
    // Summed in 64 bits and cut at INT32_MAX, so a huge sum can't turn negative in the int. A
    // building missing from the game data adds nothing. With 120 free people and two buildings of
    // 30 and 50 the result is 200.
    int64_t people = city.freePopulation;
    for (const UserBuilding& building : city.buildingList)
        if (const GameBuilding* known = QV7GameDataSys::GetInstance()->GetGameBuildingByID(building.id))
            people += known->bhpopu;
    return int(std::min<int64_t>(people, INT32_MAX));
}

void showOnMap(const UserCity& city) {
    CMap* map = hub().map;
    if (!map) return;
    if (city.id == self().capitalCityId) {
        if (hub().miniMap) hub().miniMap->SetCapital(city.x, city.y);
        map->SetCapital(city.x, city.y, city.name);
    }
    // The ground goes down first and the look of the city on top of it. If the template is
    // unknown, only the ground is painted.
    map->BrushWithRuber(CityGround, city.x, city.y, 1, 0);
    if (const GameCity* known = QV7GameDataSys::GetInstance()->GetGameCityByID(city.templateId))
        map->BrushWithSingleIndex(known->appe, city.x, city.y, 1, 0, -1);
}

// An answer without a city array changes nothing, while an empty array leaves the player with no
// cities and no wild lands in his lists. The region of the capital is taken anew here, as it may
// differ from what per20 found. The store becomes the owner at the end of each round, so
// everything that reads the city has to come before that.
void applyCities(JsonView cities) {
    if (!cities.isArray()) return;
    self().cityList.clear();
    self().wildGridListByType.clear();
    for (JsonView from : cities) {
        std::unique_ptr<UserCity> city = readCity(from);
        if (city->id == self().capitalCityId) self().capitalRegion = city->region;
        self().cityList.push_back({city->id, city->x, city->y, populationOf(*city)});
        showOnMap(*city);
        store().InsertUserCityByID(city->id, std::move(city));
    }
}

// Happens once, since it clears the flag that its caller asks for. The current city is set even
// when the capital isn't in the store or there is no map to move.
void goToCapital() {
    self().currentCityId = self().capitalCityId;
    const UserCity* capital = capitalCity();
    if (capital && hub().map) hub().map->MovotoTarget(capital->x, capital->y);
    hub().DosetbFirst(false);
}

std::unique_ptr<LoginReport> readReport(JsonView from) {
    auto report = std::make_unique<LoginReport>();
    // Pairs each key with the member it fills, so a further amount needs only another pair. The
    // counts and lists that aren't of this type are read one by one below.
    const std::pair<const char*, int64_t LoginReport::*> amounts[] = {
        {"rtime", &LoginReport::time},        {"rcrop", &LoginReport::crop},
        {"rsteel", &LoginReport::steel},      {"rmetal", &LoginReport::metal},
        {"roil", &LoginReport::oil},          {"rgold", &LoginReport::gold},
        {"rpopu", &LoginReport::population},  {"rwcrop", &LoginReport::rwCrop},
        {"rwsteel", &LoginReport::rwSteel},   {"rwmetal", &LoginReport::rwMetal},
        {"rwoil", &LoginReport::rwOil},       {"rrwcrop", &LoginReport::rrwCrop},
        {"rrwsteel", &LoginReport::rrwSteel}, {"rrwmetal", &LoginReport::rrwMetal},
        {"rrwoil", &LoginReport::rrwOil}};
    for (const auto& [key, amount] : amounts) (*report).*amount = bounded(from[key]);
    report->attacks = from["attacks"].integer();
    report->defences = from["defences"].integer();
    report->techs = answers::numbers<std::list<int32_t>>(from["rtech"]);
    report->armies = answers::pairs(from["rarmylist"], "aid", "anum");
    report->wounded = answers::pairs(from["rwlist"], "aid", "anum");
    return report;
}

} // namespace

// Can run again while the game is on: the first branch builds up the HUD, the second only
// refreshes a HUD that already runs. The requests after the branches go out either way.
void MainScene::ProcessRefreshPlayerinfo(const Json::Value& playerInfo) {
    const JsonView from(playerInfo);
    applyCities(from["citylit"]);
    if (hub().DogetbFirst()) goToCapital();

    // Exactly 600 seconds are not yet a long absence, 601 are. It makes the HUD start over even if
    // it is running.
    const bool wasAway = eng::clk::sec() - hub().DogetLogoutTime() > LongAbsence;
    // The report is kept whenever the answer has one, but it is shown only after a long absence.
    if (from.has("rtime")) self().loginReport = readReport(from);
    // Read after goToCapital, so that the first time the requests below ask for the capital and
    // not for whatever city was current before.
    const int64_t city = self().currentCityId;
    if (wasAway || !HUD::getInstance()->isRunning) {
        HUD::getInstance()->playerinfoinit(true);
        // Last, so that its frame comes back to where the player stands then.
        if (wasAway && from.has("rtime")) UI_LoginReport::getInstance()->showLoginReport();
    } else {
        HUD::getInstance()->updatesCity = false; // until the fresh city is here
        // All sections travel in one request, and then::BuildingsChanged names what follows on its
        // answer.
        hub().DoRefreshData(section::CityState | section::CityOfficers | section::CityTimers |
                                section::WildLands | section::Technologies | section::PlayerTimers,
                            city, then::BuildingsChanged, 0);
    }

    hub().DoLoginChat();
    hub().DoRefreshData(section::DayTasks, city, then::Nothing, 0);
    // The list covers all cities, so no single one is named and the id is 0.
    hub().DoRefreshData(section::CityList, 0, then::Nothing, 0);
    hub().DoRefreshMailList();
    hub().DoRefreshGroupTech(then::Nothing);
    if (self().getPlayerClubID() > 0) hub().DoRefreshGroupLand(); // which all yields depend on
    hub().DoRefreshOverlord(then::OverlordNews);
    UI_Setting::getInstance()->loadCheckingOrder();
}
