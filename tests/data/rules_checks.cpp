/*
 * Runs the game's checks and queries in a small prepared world and compares what they answer and
 * what they show. makeWorld sets the world up, the helpers below change one thing in it, such as a
 * timer, a report or a missing building, and the call goes through sim(). Message boxes and orders
 * leave through the hooks of dataCalls, so the tests replace these to catch message numbers and
 * arguments. Timers and reports hold milliseconds, while worldTime is in seconds.
 */
#include "rules_world.h"

#include "engine/core/clock.h"
#include "engine/core/store.h"
#include "game/data/DataCalls.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/data/UserTroop.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

static auto& sim() { return rulesOf(); }
static auto& here() { return town(Capital); }
// Column 20 of row 20 on a map 600 cells wide: 20 + 12000 = 12020. The rows below use it as the
// cell of Capital, which cannot be given up and cannot move while certain reports aim at it.
static constexpr int32_t ownCell = 20 + 20 * 600;

// Makes the id from the number of entries, which stays unique as long as none is removed in
// between. The time is stored as given, so callers multiply seconds by 1000 themselves.
static void addIntel(int32_t kind, int32_t cell, int64_t subject = 0, int64_t time = 0) {
    auto entry = std::make_unique<UserIntelligence>();
    entry->kind = kind;
    entry->targetCell = cell;
    entry->subjectId = subject;
    entry->time = time;
    auto& store = *QV7UserDataSys::GetInstance();
    store.InsertUserIntelByID(int64_t(store.GetIntelMap().size()) + 1, std::move(entry));
}

// Adds a timer to the player; those of a town are written to its own timerList. It ends the given
// seconds after worldTime, so 0 means this very moment. For a policy, kind 12, para1 tells active
// from cooling down, and the policy's number stands in para3 while active but in para2 while
// cooling down.
static void addTimer(int32_t kind, int64_t para1, int64_t para2, int64_t para3, int64_t seconds = 60) {
    player().timerList.push_back({.finish = (worldTime + seconds) * 1000,
                                  .kind = kind,
                                  .para1 = para1,
                                  .para2 = para2,
                                  .para3 = para3});
}

// Goes by series, so the building is removed whatever its level. A pointer to it from building()
// is dead afterwards.
static void removeBuilding(int32_t series) {
    here().buildingList.remove_if([&](auto& building) { return building.series() == series; });
}

// The rows call this inside their functions, not while the table is built, because makeWorld runs
// later, once for each row.
static const UserBuilding* building(int32_t series) { return here().findBuilding(series); }

// Ten entries are 600 people. checkmaxarmy takes them with a second argument of 600 and refuses
// with 46 at 599. Eleven entries get 193 even with 0 there, so that refusal comes before 46.
static std::list<TroopArmyInfo> units(int count) {
    return std::list<TroopArmyInfo>(size_t(count), {.armyId = 30401, .count = 10}); // 60 people each
}

// Each row: what is wrong, or nothing; the check; its answer; the message it shows and its kind.
TEST(Checks, RefuseWithTheirNumbers) {
    constexpr int info = Information, notice = Notice, question = Question;
    struct {
        // Plain function pointers: the lambdas in the rows cannot capture anything and have to
        // reach the world through sim(), here() and player().
        void (*given)();
        bool (*check)();
        bool answer;
        // Both 0 means that no box may appear, even where the answer is false.
        int message, kind;
    } cases[] = {
        {[] {}, [] { return sim().cropcheck(1000); }, true, 0, 0},
        {[] { here().crop = 999; }, [] { return sim().cropcheck(1000); }, false, 1, notice},
        {[] {}, [] { return sim().oilcheck(1000); }, true, 0, 0},
        {[] { here().oil = 999; }, [] { return sim().oilcheck(1000); }, false, 2, notice},
        {[] {}, [] { return sim().steelcheck(1000); }, true, 0, 0},
        {[] { here().steel = 999; }, [] { return sim().steelcheck(1000); }, false, 3, notice},
        {[] {}, [] { return sim().metalcheck(1000); }, true, 0, 0},
        {[] { here().metal = 999; }, [] { return sim().metalcheck(1000); }, false, 4, notice},
        {[] {}, [] { return sim().goldcheck(1000); }, true, 0, 0},
        {[] { here().gold = 999; }, [] { return sim().goldcheck(1000); }, false, 5, notice},
        {[] { player().setPlayerMoney(50); }, [] { return sim().moneycheck(50); }, true, 0, 0},
        {[] {}, [] { return sim().moneycheck(50); }, false, 6, question},
        {[] { player().setPlayerUnbindingMoney(50); }, [] { return sim().UnbindMoneyCheck(50); }, true, 0, 0},
        {[] { player().setPlayerMoney(50); }, [] { return sim().UnbindMoneyCheck(50); }, false, 234, info},
        {[] { player().setPlayerMoney(50); }, [] { return sim().ClubCheckDiamond(1, 50); }, true, 0, 0},
        {[] {}, [] { return sim().ClubCheckDiamond(1, 50); }, false, 6, question},

        {[] {},
         [] {
             // Buildings and technologies share one list. An id has its series in front and the
             // level in the last two digits: 10102 is series 101 at level 2.
             return sim().builddependencecheck({10102, 20101});
         },
         true, 0, 0},
        {[] {}, [] { return sim().builddependencecheck({10104}); }, false, 13, notice},
        {[] {}, [] { return sim().upgradedependencecheck({10103}); }, true, 0, 0},
        {[] {}, [] { return sim().upgradedependencecheck({20105}); }, false, 14, notice},
        {[] {},
         [] {
             return sim().researchdependencecheck({10703, 20102});
         },
         true, 0, 0},
        {[] {},
         [] {
             // Both requirements are unmet, and the message is the building's, 112. The next row
             // has the building and gets the technology's, 15.
             return sim().researchdependencecheck({10704, 20105});
         },
         false, 112, notice},
        {[] {},
         [] {
             return sim().researchdependencecheck({10703, 20105});
         },
         false, 15, notice},
        {[] {}, [] { return sim().traindependencecheck({10503}); }, true, 0, 0},
        {[] {}, [] { return sim().traindependencecheck({10504}); }, false, 0, 0},
        {[] { player().currentCityId = 0; }, [] { return sim().traindependencecheck({10504}); }, true, 0, 0},

        {[] {}, [] { return sim().abandongridcheck(2, 5000); }, true, 18, question},
        {[] { addIntel(2, 5000); }, [] { return sim().abandongridcheck(2, 5000); }, false, 0, 0},
        {[] {}, [] { return sim().abandongridcheck(1, 5000); }, true, 20, question},
        {[] {}, [] { return sim().abandongridcheck(1, ownCell); }, false, 114, notice},
        {[] { player().cityList.resize(1); }, [] { return sim().abandongridcheck(1, 5000); }, false, 19,
         notice},

        {[] {
             // With three troops there is room for another; with four, the next row refuses.
             here().troopIdList = {1, 2, 3};
         },
         [] { return sim().checktroopmax(); }, true, 0, 0},
        {[] {
             here().troopIdList = {1, 2, 3, 4};
         },
         [] { return sim().checktroopmax(); }, false, 26, notice},
        {[] {
             // Policy 2 makes room for one more, so the same four troops pass.
             here().troopIdList = {1, 2, 3, 4}, addTimer(12, PolicyActive, 0, 2);
         },
         [] { return sim().checktroopmax(); }, true, 0, 0},
        {[] { removeBuilding(103); }, [] { return sim().checktroopmax(); }, false, 25, info},
        {[] { player().setPlayerDesignation(1104); }, [] { return sim().checkcitymax(); }, true, 0, 0},
        {[] {}, [] { return sim().checkcitymax(); }, false, 27, notice},
        {[] {}, [] { return sim().CheckMilitaryMax(); }, true, 0, 0},
        {[] { player().setPlayerDesignation(1); }, [] { return sim().CheckMilitaryMax(); }, false, 168,
         notice},
        {[] { player().setPlayerDesignation(1102); }, [] { return sim().CheckMilitaryMax(); }, false, 168,
         notice},
        {[] { here().type = 2, player().setPlayerDesignation(1101); },
         [] { return sim().CheckMilitaryMax(); }, false, 177, notice},

        {[] {}, [] { return sim().checkcityweather(); }, false, 28, info},
        {[] { here().weather = 2; }, [] { return sim().checkcityweather(); }, false, 29, info},
        {[] { here().weather = 4; }, [] { return sim().checkcityweather(); }, false, 31, info},
        {[] { player().currentCityId = 0; }, [] { return sim().checkcityweather(); }, false, 0, 0},

        {[] {}, [] { return sim().marchcropcheck(1000, 1, 0); }, true, 0, 0},
        {[] {}, [] { return sim().marchcropcheck(1001, 1, 9999); }, false, 8, notice},
        {[] {}, [] { return sim().marchcropcheck(9999, 2, 9999); }, true, 0, 0},
        {[] {}, [] { return sim().marchcropcheck(1000, 2, 999); }, false, 8, notice},
        {[] {}, [] { return sim().checkmaxarmy(units(10), 600); }, true, 0, 0},
        {[] {}, [] { return sim().checkmaxarmy(units(11), 0); }, false, 193, notice},
        {[] {}, [] { return sim().checkmaxarmy(units(10), 599); }, false, 46, notice},
        {[] {}, [] { return sim().checkmaxarmy({}, 600); }, false, 157, notice},
        {[] { addTimer(12, PolicyActive, 0, 14); }, [] { return sim().isSelfNeutral(); }, true, 85, question},
        {[] { addTimer(12, PolicyCooldown, 14, 0); }, [] { return sim().isSelfNeutral(); }, false, 0, 0},

        {[] {
             // Training does not take a place in the build list, so only one of the two is used.
             here().timerList = {{.kind = TimerBuild}, {.kind = TimerTrain}};
         },
         [] { return sim().CheckCityBuildList(); }, true, 0, 0},
        {[] {
             here().timerList = {{.kind = TimerBuild}, {.kind = TimerBuild}};
         },
         [] { return sim().CheckCityBuildList(); }, false, 48, info},
        {[] {
             // Region 1 turns the plain refusal of the row before, 48, into question 47.
             here().timerList = {{.kind = TimerBuild}, {.kind = TimerBuild}}, here().region = 1;
         },
         [] { return sim().CheckCityBuildList(); }, false, 47, question},
        {[] {
             // A count and a value: this makes three copies of the build timer. With policy 7
             // active the question no longer comes, and the refusal is 48 even in region 1.
             here().timerList = {3, {.kind = TimerBuild}}, here().region = 1,
             addTimer(12, PolicyActive, 0, 7);
         },
         [] { return sim().CheckCityBuildList(); }, false, 48, info},

        {[] { here().ApplyUserTech({20201}); }, [] { return sim().CheckCanInvest(); }, true, 0, 0},
        {[] {}, [] { return sim().CheckCanInvest(); }, false, 124, notice},
        {[] {}, [] { return sim().CheckBuildingIsWorking(building(105)); }, true, 0, 0},
        {[] { here().timerList = {{.id = building(105)->uniqueId}}; },
         [] { return sim().CheckBuildingIsWorking(building(105)); }, false, 125, info},
        {[] { here().timerList = {{.kind = TimerTrain, .para3 = building(105)->uniqueId}}; },
         [] { return sim().CheckBuildingIsWorking(building(105)); }, false, 125, info},
        {[] { player().setTechTimerList({{.kind = TimerResearch, .para2 = Capital}}); },
         [] { return sim().CheckBuildingIsWorking(building(107)); }, false, 125, info},
        {[] { player().setTechTimerList({{.kind = TimerResearch, .para2 = Bastion}}); },
         [] { return sim().CheckBuildingIsWorking(building(107)); }, true, 0, 0},
        {[] { addTimer(TimerState, StateCapitalMoved, 0, 0, 1); },
         [] { return sim().CheckIsInChangeCapitalCD(); }, false, 191, info},
        {[] { addTimer(TimerState, StateCapitalMoved, 0, 0, 0); },
         [] { return sim().CheckIsInChangeCapitalCD(); }, true, 0, 0},

        {[] {}, [] { return sim().CanUseCityManagementByBuildingSeries(103); }, true, 0, 0},
        {[] { removeBuilding(103); }, [] { return sim().CanUseCityManagementByBuildingSeries(103); }, false,
         188, info},
        {[] { removeBuilding(104); }, [] { return sim().CanUseCityManagementByBuildingSeries(104); }, false,
         187, info},
        {[] { removeBuilding(105); }, [] { return sim().CanUseCityManagementByBuildingSeries(105); }, false,
         186, info},
        {[] { removeBuilding(107); }, [] { return sim().CanUseCityManagementByBuildingSeries(107); }, false,
         189, info},
        {[] { removeBuilding(113); }, [] { return sim().CanUseCityManagementByBuildingSeries(113); }, false,
         190, info},
        {[] {}, [] { return sim().CanUseCityManagementByBuildingSeries(109); }, false, 0, 0},
        {[] { player().currentCityId = 0; }, [] { return sim().CanUseCityManagementByBuildingSeries(103); },
         false, 52, info},

        {[] { addIntel(4, ownCell, 0, worldTime * 1000); }, [] { return sim().CanMoveCity(Capital); }, true,
         0, 0},
        {[] { here().troopIdList = {1}; }, [] { return sim().CanMoveCity(Capital); }, false, 135, info},
        {[] { addIntel(11, ownCell); }, [] { return sim().CanMoveCity(Capital); }, false, 227, info},
        {[] { addIntel(4, ownCell, 0, (worldTime + 1) * 1000); }, [] { return sim().CanMoveCity(Capital); },
         false, 135, info},
        {[] {}, [] { return sim().CanMoveCity(99); }, false, 0, 0},

        // An officer of two stars asks for a friendship of 600; headquarters 3 has three places.
        {[] { player().setOfficerFriendShip(600); }, [] { return sim().HireOfficer(22); }, true, 24,
         question},
        {[] { player().setOfficerFriendShip(599); }, [] { return sim().HireOfficer(22); }, true, 36, notice},
        {[] {
             // HireOfficer answers true even when there is no place left. Only the box tells the
             // offer, question 24, from the refusals 36 and 37.
             here().officerIdList = {21, 22, 23};
         },
         [] { return sim().HireOfficer(22); }, true, 37, notice},
        {[] { removeBuilding(103); }, [] { return sim().HireOfficer(22); }, true, 37, notice},

        {[] {
             // Four entries with a para3 of 7 and four with 8. Eight in all still leave room,
             // since the limit is counted for each para3 value by itself.
             here().waitList = {4, {.para3 = 7}}, here().waitList.resize(8, {.para3 = 8});
         },
         [] { return sim().CheckWaitList(0) && sim().CheckWaitList(7); }, true, 0, 0},
        {[] {
             // Five entries of one value are too many, and asking with 0 notices it although no
             // entry has a para3 of 0.
             here().waitList = {5, {.para3 = 7}};
         },
         [] { return sim().CheckWaitList(0); }, false, 0, 0},
        {[] {
             here().waitList = {5, {.para3 = 7}};
         },
         [] { return sim().CheckWaitList(7); }, false, 0, 0},
        {[] {
             // The five entries of 7 take no room from 8.
             here().waitList = {5, {.para3 = 7}};
         },
         [] { return sim().CheckWaitList(8); }, true, 0, 0},
    };
    for (size_t i = 0; i < std::size(cases); i++) {
        auto& c = cases[i];
        // Undoes whatever the row before has changed.
        makeWorld(Capital);
        int message = 0, kind = 0;
        // The hooks hold references to message and kind, which are new variables in each turn of
        // the loop, so they have to be set again before the row runs.
        dataCalls.showMessage = [&](int32_t id, int32_t boxKind) { message = id, kind = boxKind; };
        // Giving up land asks through a hook of its own. It is recorded as a question so that the
        // table can check both ways alike.
        dataCalls.askToGiveUp = [&](int32_t id, int32_t) { message = id, kind = question; };
        c.given();
        EXPECT_EQ(c.check(), c.answer) << "row " << i << ", message " << c.message;
        EXPECT_EQ(message, c.message) << "row " << i;
        EXPECT_EQ(kind, c.kind) << "row " << i << ", message " << c.message;
    }
}

TEST(Checks, HandOnWhatTheBoxesNeed) {
    makeWorld(Capital);
    std::vector<int64_t> hire, drink;
    dataCalls.rememberHire = [&](int64_t officer, int32_t ability) { hire = {officer, ability}; };
    dataCalls.drink = [&](int64_t city, int32_t kind, int32_t cost) { drink = {city, kind, cost}; };
    player().setPlayerMoney(100);
    // Exactly the price is enough, so the order goes on to the drink hook with the current town,
    // the kind and the cost.
    sim().ClubCheckDiamond(2, 100);
    EXPECT_THAT(drink, ElementsAre(Capital, 2, 100));

    // A reference into the store, so HireOfficer reads the values that the loop writes here.
    auto& officer = *QV7UserDataSys::GetInstance()->GetUserOfficerByID(22);
    struct {
        int32_t military, wisdom, rear, best;
    } cases[] = {{70, 30, 30, 1}, {30, 70, 30, 2}, {70, 70, 70, 0}, {70, 70, 30, 2}};
    // The ability remembered is the highest one, 1 for military and 2 for wisdom. A tie of these
    // two goes to wisdom, and three equal values give 0.
    for (auto& c : cases) {
        officer.military = c.military, officer.wisdom = c.wisdom, officer.rear = c.rear;
        sim().HireOfficer(22);
        EXPECT_THAT(hire, ElementsAre(22, c.best));
    }
}

TEST(Queries, TimersRunOnTheServersClockButForTheNewcomers) {
    makeWorld(Capital);
    dataCalls.timeOffset = [] { return -100; }; // the server is 100 s ahead
    // Has 50 s left on the local clock but would be over on the server's, so the true answer below
    // shows which clock counts.
    addTimer(TimerState, StateNewbie, 0, 0, 50);
    // Ended 50 s ago by the server's clock, so the player has no card any more.
    addTimer(TimerMonthCard, 0, 3, 0, 50);
    addTimer(TimerState, StateCityMoved, Capital, 0, 70);
    EXPECT_TRUE(sim().CheckIsInNewbie());
    EXPECT_FALSE(sim().CheckHasMonthCard());
    // 70 - 100 = -30: a wait that is over comes back negative and is not cut to 0. A city without
    // such a timer gives 0.
    EXPECT_EQ(sim().GetMoveCityCD(Capital), -30);
    EXPECT_EQ(sim().GetMoveCityCD(Bastion), 0);
    // Comes from para2 of the month card, even though that card has run out.
    EXPECT_EQ(sim().GetPlayerAddGoldShopRefreshTimes(), 3);
}

TEST(Queries, MonthCardPaysOnceADay) {
    makeWorld(Capital);
    EXPECT_TRUE(sim().CheckHasGetMonthCard()); // no card: nothing to take
    // A card that ends at this very moment still counts; otherwise the answers below would all be
    // true, as without a card.
    addTimer(TimerMonthCard, 0, 0, 0);
    // The first age puts the stored time at 0, as if nothing had ever been taken. After exactly
    // 86400 s, one day, the card pays again.
    for (auto [takenAgo, taken] : {std::pair(worldTime, false), {86400, false}, {0, true}}) {
        eng::store::setInt("9LastGetMonthTime", int(worldTime - takenAgo));
        EXPECT_EQ(sim().CheckHasGetMonthCard(), taken) << takenAgo;
    }
}

TEST(Queries, LandAroundACity) {
    makeWorld(Capital);
    auto grid = [](int32_t cell) { return QV7UserDataSys::GetInstance()->GetUserGridByID(cell); };
    // Column 100 of row 100, where one row is 600 cells. So +601 and -599 are corners, 600 + 1 and
    // -600 + 1, while +2 is one column too far to touch the city.
    int32_t city = 100 + 100 * 600;
    grid(city)->type = 1;
    grid(city)->belong = city;
    for (int32_t cell : {city + 1, city + 601, city - 599, city + 2}) grid(cell)->belong = city;
    EXPECT_TRUE(sim().CheckCityNearby(city + 1));
    EXPECT_FALSE(sim().CheckCityNearby(city + 601)); // a corner is not beside it
    EXPECT_TRUE(sim().CheckGridIsBelongToCity(city + 1));
    EXPECT_TRUE(sim().CheckGridIsBelongToCity(city + 601));
    EXPECT_TRUE(sim().CheckGridIsBelongToCity(city - 599));
    // Naming the city in belong is not enough: the cell must touch it as well.
    EXPECT_FALSE(sim().CheckGridIsBelongToCity(city + 2));
    EXPECT_FALSE(sim().CheckGridIsBelongToCity(city - 1)); // belongs to nobody

    addIntel(13, city, 500);
    // A report of kind 13 is not taken for a fight, so its subject 500 is passed over.
    EXPECT_EQ(sim().GetFightIDByGridID(city), 0);
    addIntel(2, city, 501);
    // Lies on the neighbouring cell, so asking for the city's own cell must still give 501.
    addIntel(1, city + 1, 502);
    EXPECT_EQ(sim().GetFightIDByGridID(city), 501);
    EXPECT_TRUE(sim().CheckIsCityConquerFight(501));
    EXPECT_FALSE(sim().CheckIsCityConquerFight(502));
    // An id of 0, which no report here carries, answers true like a conquest.
    EXPECT_TRUE(sim().CheckIsCityConquerFight(0));
}
