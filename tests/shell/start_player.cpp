/*
 * Hands JSON answers to the main scene as if they had just arrived and reads from the user data
 * what became of the cities, the lands and the report. The fixture first sets up the package
 * folder, the rig and the game tables; a test then sets what it needs in self(), calls tell() and
 * looks into store(). Both lead to one singleton, so a second tell() works on what the first left
 * behind.
 */
#include "AppDelegate.h"
#include "MainScene.h"
#include "base/JsonView.h"
#include "engine/engine.h"
#include "engine/host/Rig.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserSelfInfo.h"
#include "support/complete.h"
#include "support/folders.h"

#include <gmock/gmock.h>

using namespace testing;

namespace {

// The game as it starts, to which the player information is told.
class PlayerInformation : public Test {
protected:
    PlayerInformation() {
        eng::files::setPackage(packageFolder());
        rig = std::make_unique<eng::Rig>(&app);
        QV7GameDataSys::GetInstance()->InitGameData();
    }
    static void tell(const std::string& text) {
        Json::Value body;
        // A failed assertion leaves just this function: the calling test runs on with the data it
        // had.
        ASSERT_TRUE(parseJson(text, body)) << text;
        g_pMainScene->ProcessRefreshPlayerinfo(body);
    }
    static QV7UserDataSys& store() { return *QV7UserDataSys::GetInstance(); }
    static UserSelfInfo& self() { return *store().GetSelfInfo(); }

    void TearDown() override { expectNothingMissing(rig.get()); }

    AppDelegate app;
    std::unique_ptr<eng::Rig> rig;
};

// Made of edge cases: crop and buid don't fit into 32 bits, army 30101 comes twice, both cities
// name land 77, and land 360000 lies one past the last cell of a 600 by 600 map.
constexpr char TwoCities[] = R"({"citylit": [
    {"cityid": 7, "cposx": 10, "cposy": 20, "cityrid": 0, "pnum": 30, "crop": 5000000000, "cname": "Home",
     "armylist": [{"id": 30101, "num": 5}, {"id": 30101, "num": 9}],
     "blist": [{"bid": 10101, "bpx": 1, "bpy": 2, "buid": 9000000000}],
     "tlist": [{"timerid": 3, "tbtime": 1, "tftime": 2, "ttype": 1, "tpara1": 10102}],
     "wlist": [{"timerid": 4, "tpara1": 30101, "tpara2": 6}],
     "bwlist": [{"gid": 77, "troopid": 8}, {"gid": 360000}]},
    {"cityid": 8, "cposx": 11, "cposy": 20, "cityrid": 3, "bwlist": [{"gid": 77}]}]})";

} // namespace

TEST_F(PlayerInformation, FillsCitiesAndLands) {
    self().setPlayerID(1001);
    self().capitalCityId = 7;
    tell(TwoCities);

    const UserCity* home = store().GetUserCityByID(7);
    ASSERT_TRUE(home);
    EXPECT_EQ(home->name, "Home");
    EXPECT_EQ(home->crop, 5000000000);
    // Of two entries for one army the first stays: 5, not 9.
    EXPECT_THAT(home->armyMap, ElementsAre(Pair(30101, 5)));
    ASSERT_EQ(home->buildingList.size(), 1u);
    EXPECT_EQ(home->buildingList.front().uniqueId, 9000000000);
    EXPECT_EQ(home->getTimerList().front().para1, 10102);
    EXPECT_EQ(home->getWaitList().front().para2, 6);

    const UserGrid* land = store().GetUserGridByID(77);
    EXPECT_EQ(land->ownerId, 1001);
    EXPECT_EQ(land->belong, 11 + 20 * 600) << "the last city that names a land has it";
    // City 8 names the land without a troopid, so the 8 that city 7 gave doesn't outlast it.
    EXPECT_EQ(land->troopId, 0);

    EXPECT_EQ(self().capitalRegion, 0);
    const int employed = QV7GameDataSys::GetInstance()->GetGameBuildingByID(10101)->bhpopu;
    ASSERT_EQ(self().cityList.size(), 2u);
    EXPECT_EQ(self().cityList.front().population, 30 + employed);
}

TEST_F(PlayerInformation, LostCityLeavesTheListOnly) {
    self().capitalCityId = 7;
    tell(TwoCities);
    // The second answer replaces the city list but not the store behind it: city 8 has left the
    // list and is still found by its ID, while city 7, told without an armylist, loses its armies.
    tell(R"({"citylit": [{"cityid": 7}]})");
    EXPECT_EQ(self().cityList.size(), 1u);
    EXPECT_TRUE(store().GetUserCityByID(8));
    EXPECT_TRUE(store().GetUserCityByID(7)->armyMap.empty());
    // A citylit that isn't a list leaves the former list as it was.
    tell(R"({"citylit": "none"})");
    EXPECT_EQ(self().cityList.size(), 1u);
}

TEST_F(PlayerInformation, ReportsWhatHappenedMeanwhile) {
    tell("{}");
    EXPECT_FALSE(self().loginReport);
    tell(R"({"rtime": 3600000, "rcrop": 12, "rwoil": 3, "attacks": 2, "rtech": [40101, 40201],
             "rarmylist": [{"aid": 30101, "anum": 4}]})");
    ASSERT_TRUE(self().loginReport);
    EXPECT_EQ(self().loginReport->time, 3600000);
    EXPECT_EQ(self().loginReport->rwOil, 3);
    EXPECT_EQ(self().loginReport->attacks, 2);
    EXPECT_THAT(self().loginReport->techs, ElementsAre(40101, 40201));
    EXPECT_THAT(self().loginReport->armies, ElementsAre(Pair(30101, 4)));
}
