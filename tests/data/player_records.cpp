/*
 * Drives the player store and the records it holds, mostly by writing values and reading them
 * back. The store is one shared object, and it hands out its own records, so a change made through
 * one shows in later lookups. Map reads and requests to the server go through the hooks of
 * dataCalls, which a test replaces before it acts.
 */
#include "game/data/DataCalls.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/UserTroop.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Pair;

static auto& store() { return *QV7UserDataSys::GetInstance(); }

TEST(PlayerStore, InsertingUnderATakenIdReplacesTheRecord) {
    for (const char* name : {"Old Harbour", "New Harbour"}) {
        auto city = std::make_unique<UserCity>();
        city->name = name;
        store().InsertUserCityByID(7, std::move(city));
    }
    EXPECT_EQ(store().GetUserCityByID(7)->name, "New Harbour");
    EXPECT_EQ(store().GetUserCityByID(8), nullptr);
    // Ends the shared object. store() asks GetInstance anew each time, so the next line meets an
    // empty store and not a dangling reference.
    QV7UserDataSys::Destroy();
    EXPECT_EQ(store().GetUserCityByID(7), nullptr);
}

TEST(PlayerStore, BuildsGridsFromTheMapOnce) {
    // The level is the last digit of the cell: 359999 % 10 = 9. That is also the last cell of the
    // map, so 360000 and -1 below lie just outside.
    dataCalls.mapCell = [](int32_t cell) { return GridGround{cell % 10, 12, true, 5}; };
    auto grid = store().GetUserGridByID(359999);
    ASSERT_TRUE(grid);
    EXPECT_EQ(grid->level, 9);
    EXPECT_EQ(grid->areaId, 12);
    EXPECT_EQ(grid->type, 5);
    EXPECT_TRUE(grid->flag);
    // Overwrites the 5 from the map. Building the grid a second time would bring it back.
    grid->type = 1;
    EXPECT_EQ(store().GetUserGridByID(359999)->type, 1);
    EXPECT_EQ(store().GetUserGridByID(360000), nullptr);
    EXPECT_EQ(store().GetUserGridByID(-1), nullptr);
    EXPECT_EQ(store().GetGridMap().size(), 1u);
}

TEST(PlayerStore, TellsWhomAGridBelongsTo) {
    struct {
        int32_t cell, belong, colour;
        int64_t owner;
        int32_t relation, toPlayer9;
    } cases[] = {
        {100, 0, 2, 9, 1, 1},      // belongs to no city
        {101, 500, 0, 0, 5, 2},    // the city at 500 is player 9's
        {102, 500, 1, 9, 2, 2},    //
        {103, 501, 2, 0, 4, 6},    //
        {104, 501, 3, 9, 3, 2},    //
        {105, 501, 4, 0, 1, 6},    // unknown colour
        {106, 400000, 1, 0, 1, 6}, // a city off the map
        {107, 400000, 1, 9, 1, 2}, //
        {400000, 500, 1, 9, 1, 1}, // off the map
    };
    // Player 9 owns the grid at 500, and 501 has no owner. So 101 is his through its city, 104
    // through its own owner, and 103 through neither, which gives 6.
    store().GetUserGridByID(500)->ownerId = 9;
    for (auto& c : cases) {
        if (auto grid = store().GetUserGridByID(c.cell)) {
            grid->belong = c.belong;
            grid->colour = c.colour;
            grid->ownerId = c.owner;
        }
        EXPECT_EQ(store().GetGridBelong(c.cell), c.relation) << c.cell;
        EXPECT_EQ(store().GetGridBelong(c.cell, 9), c.toPlayer9) << c.cell;
    }
}

TEST(PlayerStore, KeepsRankingsInOrderWithoutRepeats) {
    auto add = [](int32_t kind, int32_t type, int64_t id) {
        auto entry = std::make_unique<TopInfo>();
        entry->type = type;
        entry->rankedId = id;
        store().AddTopInfo(kind, std::move(entry));
    };
    for (int64_t id = 1; id <= 25; id++) add(8, 8, id), add(8, 8, id);
    EXPECT_EQ(store().getTopInfo(8).size(), 25u);
    // Pages count from 0 and hold ten: page 2 skips 20 of the 25 entries and starts at id 21.
    auto page = store().getTopInfo(8, 2);
    ASSERT_EQ(page.size(), 5u);
    EXPECT_EQ(page.front()->rankedId, 21);
    EXPECT_TRUE(store().getTopInfo(8, 3).empty());
    add(3, 3, 1), add(3, 3, 2); // no ranking: only its first entry is kept
    EXPECT_EQ(store().getTopInfo(3).size(), 1u);
    store().ClearTopInfo(8);
    EXPECT_TRUE(store().getTopInfo(8).empty());
}

TEST(PlayerStore, DropsReportsAndKeepsOtherIntelligence) {
    for (int32_t kind : {1, 12, 13, 17, 21, 22}) {
        auto entry = std::make_unique<UserIntelligence>();
        entry->kind = kind;
        store().InsertUserIntelByID(kind, std::move(entry));
    }
    store().ClearUserFightResult();
    std::vector<int64_t> left;
    for (auto& [id, entry] : store().GetIntelMap()) left.push_back(id);
    EXPECT_THAT(left, ElementsAre(1, 12, 22));
}

TEST(PlayerRecords, ScoresStopAtTheirLimits) {
    UserPlayerInfo player;
    player.setScoreBuild(0.005F);
    EXPECT_EQ(player.getScoreTotal(), 0);
    player.setScoreBuild(120);
    player.setScoreWar(90);
    EXPECT_EQ(player.getScoreBuild(), 100);
    // Too high a score is cut to the limit, not refused. The comparison is exact, so the limit has
    // to be this very float.
    EXPECT_EQ(player.getScoreWar(), 83.333F);
    EXPECT_EQ(player.getScoreTotal(), 19999);
}

TEST(PlayerRecords, HelpPagesGoToTheServerButForTheClientsOwn) {
    std::list<int32_t> sent;
    dataCalls.sendHelpInfo = [&](auto& ids) { sent.insert(sent.end(), ids.begin(), ids.end()); };
    auto& self = *store().GetSelfInfo();
    EXPECT_FALSE(self.checkHelpInfo(105));
    // 101, 105 and 119 stay with the client, while their neighbours 100 and 120 are sent. A
    // repeated id is sent again, hence 73 twice.
    for (int32_t id : {100, 101, 105, 119, 120, 73, 73}) self.addHelpInfo(id);
    EXPECT_TRUE(self.checkHelpInfo(105));
    EXPECT_THAT(sent, ElementsAre(100, 120, 73, 73));
}

TEST(PlayerRecords, CityListFollowsACityThatChangesHands) {
    int asked = 0;
    dataCalls.refreshPlayerInfo = [&] { asked++; };
    auto& self = *store().GetSelfInfo();
    self.setPlayerID(9);
    self.cityList = {{.id = 1}, {.id = 2}, {.id = 3}};
    // City 2 goes to player 8 and leaves the list, 5 was not in it, and 3 is there already and
    // must not be added twice. None of this needs the server.
    self.fixSelfCityList(2, 8);
    self.fixSelfCityList(5, 8);
    self.fixSelfCityList(3, 9);
    EXPECT_EQ(self.cityList.size(), 2u);
    EXPECT_EQ(self.cityList.back().id, 3);
    EXPECT_EQ(asked, 0);
    self.fixSelfCityList(4, 9); // won: the server tells what it is like
    EXPECT_EQ(asked, 1);
}

TEST(PlayerRecords, OfficersSkillGrowsWithTheLevel) {
    struct {
        int32_t skill, level, useful;
    } cases[] = {{2010, 1, 2010},  {2010, 2, 2011},  {2010, 4, 2011},  {2010, 5, 2012}, {2010, 8, 2013},
                 {2010, 11, 2013}, {2010, 12, 2014}, {1011, 12, 1015}, {2012, 12, 2012}};
    // Level 12 brings four steps, 2010 + 4 = 2014, and the same for 1011, while 2012 stays as it
    // is. Levels 4 and 11 are the last before a step.
    for (auto& c : cases) {
        UserOfficer officer;
        officer.skill = c.skill;
        officer.level = c.level;
        EXPECT_EQ(officer.getOfficerUsefulSkillID(), c.useful) << c.skill << " at level " << c.level;
    }
}

TEST(PlayerRecords, FirstItemOfAPartAndLastCountOfAUnitHold) {
    UserOfficer officer;
    officer.insertItem(3, 50);
    officer.insertItem(3, 60);
    EXPECT_THAT(officer.items, ElementsAre(Pair(3, 50)));
    UserTroop troop;
    troop.armyList = {{.armyId = 5, .count = 10}, {.armyId = 5, .count = 20}};
    // Two entries of army 5 give the later count, 20, not their sum of 30.
    EXPECT_THAT(troop.getTroopArmyListMap(), ElementsAre(Pair(5, 20)));
}
