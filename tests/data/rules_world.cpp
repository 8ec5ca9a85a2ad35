/*
 * Builds the sample world that the rule tests calculate with: one player, three cities, their
 * officers, armies and timers. makeWorld sets the clock and the game's callbacks, loads the static
 * tables once for the process, then fills a fresh user data singleton. The player's technologies
 * have to be in place before the first addTown, which applies them to the city. town() and
 * player() look their object up anew, so call them again after makeWorld instead of keeping a
 * reference.
 */
#include "rules_world.h"

#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "game/data/DataCalls.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "support/folders.h"

#include <gtest/gtest.h>

static auto& store() { return *QV7UserDataSys::GetInstance(); }
UserCity& town(Town which) { return *store().GetUserCityByID(which); }
UserSelfInfo& player() { return *store().GetSelfInfo(); }

static void loadTables() {
    static bool loaded = false;
    if (loaded) return;
    loaded = true;
    eng::files::setPackage(packageFolder() + "/");
    eng::files::setWritable(testing::TempDir());
    auto& tables = *QV7GameDataSys::GetInstance();
    tables.InitArmyData();
    tables.InitGameData();
    // A famous city whose gifts don't depend on the map.
    GameInfluence gifts;
    // The group holds famous city 1, whose iid leads to influence 1, so these are the crop,
    // training and growth bonuses the economy test reckons with.
    gifts.cropir = 10, gifts.itsa = 5, gifts.pratea = 10;
    tables.InsertGameInfluenceByID(1, gifts);
    GameNpcCity famous;
    famous.iid = 1;
    tables.InsertGameNpcCity(1, famous);
}

// Unique ids start at a thousand times the town's id and run on from the listed buildings into the
// houses: the Capital's 11 buildings and 10 houses get 2000 to 2020.
static UserCity& addTown(Town id, int32_t freePeople, int32_t support, int32_t tax,
                         const std::list<int32_t>& buildings, int32_t houses = 0, int32_t house = 0) {
    auto city = std::make_unique<UserCity>();
    city->id = id;
    city->type = 1;
    city->x = 10 * id;
    city->y = 20;
    city->crop = city->steel = city->oil = city->metal = city->gold = 1000;
    city->freePopulation = freePeople;
    city->support = support;
    city->tax = tax;
    int64_t uniqueId = id * 1000;
    for (int32_t building : buildings) city->buildingList.push_back({.id = building, .uniqueId = uniqueId++});
    for (int32_t i = 0; i < houses; i++) city->buildingList.push_back({.id = house, .uniqueId = uniqueId++});
    city->ApplyUserTech(player().techList);
    // The stores count in milliseconds, the faked clock in seconds.
    city->countFrom(worldTime * 1000);
    player().cityList.push_back({.id = id, .x = city->x, .y = city->y});
    // The store takes the city over, so the pointer is empty from here on and the result has to be
    // looked up.
    store().InsertUserCityByID(id, std::move(city));
    return town(id);
}

struct Abilities {
    int32_t military, wisdom, rear;
};

static int64_t addOfficer(UserCity& city, int64_t id, int32_t level, int32_t star, Abilities abilities,
                          int32_t skill) {
    auto officer = std::make_unique<UserOfficer>();
    officer->id = id;
    officer->level = level;
    officer->star = star;
    officer->military = abilities.military;
    officer->wisdom = abilities.wisdom;
    officer->rear = abilities.rear;
    officer->skill = skill;
    city.officerIdList.push_back(id);
    store().InsertUserOfficerByID(id, std::move(officer));
    return id;
}

void makeWorld(Town current) {
    eng::clk::fake(worldTime);
    // Overrides left by an earlier test end here.
    dataCalls = DataCalls();
    dataCalls.timeOffset = [] { return 0; };
    dataCalls.mapCell = [](int32_t cell) { return GridGround{.level = 3, .type = 5}; }; // farms all over
    loadTables();
    // The lists below are appended to, so a player who stayed would own everything twice.
    QV7UserDataSys::Destroy();

    auto& self = player();
    self.setPlayerID(9);
    self.setPlayerClubID(77);
    self.setPlayerDesignation(1103);
    for (int32_t series : {201, 206, 208, 209, 212})
        for (int32_t level = 1; level <= 5; level++) self.techList.push_back(series * 100 + level);
    self.wildGridList = {5000, 5001};
    self.wildGridListByType = {5000};
    self.timerList = {{.kind = 12, .para1 = PolicyActive, .para3 = 5}}; // Harvest Drive: crop + 20 %
    self.heldClub = std::make_unique<UserClub>();
    self.heldClub->famousCities = {1};
    self.heldClub->finishedTechs = {
        {2, 6}, {3, 9}, {6, 18}, {7, 21}, {9, 27}}; // each at its third level: 15 %

    addTown(Outpost, 200, 100, 20, {10101, 11301});

    // A building's last two digits are its level. The 762 free people and 238 employed make 1000.
    auto& capital =
        addTown(Capital, 762, 100, 20,
                {10103, 10303, 10403, 10503, 10703, 11303, 11503, 11603, 11703, 11803, 11402}, 10, 10203);
    capital.mayorId = addOfficer(capital, 21, 4, 2, {30, 30, 70}, 1081);    // Foreman: building + 5 %
    capital.mOfficerId = addOfficer(capital, 22, 2, 2, {70, 30, 30}, 1051); // Night March
    capital.armyMap = {{31501, 100}};

    auto& bastion =
        addTown(Bastion, 4240, 80, 30, {10110, 10310, 10510, 10710, 11310, 11510, 11610, 11710, 11810, 11410},
                20, 10210);
    bastion.mayorId = addOfficer(bastion, 31, 12, 3, {50, 50, 130}, 1095); // Provider: goods + 25 %
    // Rear counts 130 + 20 = 150, a third of which is the 50 % for officers; the Capital's 70
    // gives 23.33.
    store().GetUserOfficerByID(31)->addedRear = 20;
    store().GetUserOfficerByID(31)->insertItem(1, 200112); // two stars
    bastion.armyMap = {{31501, 100}, {30101, 20000}};
    // Guns in training already take wall space: 100 x 3 + 50 x 4 leaves 2000 of 2500.
    bastion.timerList = {{.id = 3001, .kind = TimerTrain, .para1 = 31601, .para2 = 50}};

    self.capitalCityId = Capital;
    self.currentCityId = current;
}
