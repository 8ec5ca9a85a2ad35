/*
 * Checks how the static tables get from packed JSON into the data singleton, and how lookups
 * answer for keys that are missing, doubled or odd. The StaticTables fixture gives each test a
 * package folder of its own; table() packs the test's JSON into it and returns the path that a
 * Load call takes. Log messages are counted through the callback of debug_out. The last test turns
 * to the shipped package instead and lets any message fail it.
 */
#include "base/CKqLog.h"
#include "base/PackedFrame.h"
#include "engine/core/files.h"
#include "game/data/LangTable.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/TableReader.h"
#include "support/folders.h"

#include <filesystem>
#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::Pair;

namespace {

// Outside the fixture because the log callback captures nothing and can reach only a global.
int logLines = 0;

auto& store() { return *QV7GameDataSys::GetInstance(); }

// A package of its own for each test, with tables made of the JSON that the test gives.
class StaticTables : public testing::Test {
protected:
    // The folder's name is ready here although it is declared last: member initializers run before
    // the constructor's body.
    StaticTables() {
        std::filesystem::create_directories(folder + "/table");
        std::filesystem::current_path(folder); // the log writes here
        eng::files::setPackage(folder);
        debug_out().m_pfnShowUpMsg = [](int, const char*, const char*) { ++logLines; };
        logLines = 0;
    }
    // The singleton outlives the fixture, so its records must go. The process has to leave the
    // folder before it is deleted, or it would be left without a working directory.
    ~StaticTables() override {
        store().cleanGameData();
        std::filesystem::current_path("/");
        std::filesystem::remove_all(folder);
    }

    // The path is relative to the package. Where the call is nested in a Load statement, the
    // string behind c_str() lives to the end of that statement, which is long enough for the load.
    std::string table(const std::string& name, const std::string& json) const {
        const std::string path = "table/" + name + ".bct";
        eng::files::write(folder + "/" + path, frame::pack(json));
        return path;
    }

    // The process id keeps test programs that run side by side out of each other's folders.
    const std::string folder = testing::TempDir() + "static_tables_" + std::to_string(getpid());
};

// However many records or fields are wrong, a table costs one line: the fourth case has two bad
// records, the fifth three bad fields. Good records beside them are kept.
TEST_F(StaticTables, ABrokenTableIsEmptyAndLeavesOneLineInTheLog) {
    struct {
        const char* what;
        std::string bytes;
        size_t records;
    } cases[] = {
        {"no frame", "not a table", 0},
        {"no JSON", frame::pack("[{\"id\": 1"), 0},
        {"no list", frame::pack("{\"id\": 1}"), 0},
        {"records that are none", frame::pack("[7, null, {\"id\": 1}]"), 1},
        {"wrong types", frame::pack(R"([{"id": 1, "slot": "many", "pref": 5e9, "itemadd": 3}, {"id": 2}])"),
         2},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        logLines = 0;
        store().cleanGameData();
        // Written directly, as table() would pack the first case into a proper frame.
        eng::files::write(folder + "/table/goldshop.bct", c.bytes);
        // The result is 1 for a broken table too, so it can't be used to detect one.
        EXPECT_EQ(store().LoadGoldShop("table/goldshop.bct"), 1);
        EXPECT_EQ(store().All<GameGoldShop>().size(), c.records);
        EXPECT_EQ(logLines, 1);
    }
    // These checks need the case of wrong types to be the last, since its records are still in the
    // store. A text for a number, a number beyond 32 bits and a number for a list each leave the
    // field at its default, and the record survives.
    const GameGoldShop* shop = store().GetGameGoldShopByID(1);
    EXPECT_EQ(shop->slot, 0);
    EXPECT_EQ(shop->pref, 0);
    EXPECT_TRUE(shop->itemadd.empty());

    logLines = 0;
    store().LoadGoldShop("table/absent.bct");
    EXPECT_EQ(logLines, 1);
    EXPECT_TRUE(store().GetGameGoldShopByID(1)); // what was there stays
}

TEST_F(StaticTables, ListsPairsAndMapsFillTheirFields) {
    // Ids pair up with the counts at the same place. In the first record the second 5 with its 9
    // is ignored, as the first pair of a key stays; in the second record 7 has no count and is
    // dropped.
    store().LoadEmall(table("emall", R"([{"id": 1, "item": [5, 7, 5], "itemn": [2, 1, 9], "cost": 2.5}, 
                                         {"id": 2, "item": [5, 7], "itemn": [2]}])")
                          .c_str());
    EXPECT_THAT(store().GetGameEmallByID(1)->item, ElementsAre(Pair(5, 2), Pair(7, 1)));
    EXPECT_EQ(store().GetGameEmallByID(1)->cost, 2.5f);
    EXPECT_THAT(store().GetGameEmallByID(2)->item, ElementsAre(Pair(5, 2)));

    // Pairs can also come as a list of objects, here aid with anum. A list that the JSON lacks,
    // such as eyal, stays empty.
    store().LoadCampaignTroop(
        table("troop", R"([{"battleid": 1, "myoffi": [1, 2], "myal": [{"aid": 30101, "anum": 50}]}])")
            .c_str());
    EXPECT_THAT(store().GetGameCampaignTroop(1)->myal, ElementsAre(Pair(30101, 50)));
    EXPECT_THAT(store().GetGameCampaignTroop(1)->myoffi, ElementsAre(1, 2));
    EXPECT_TRUE(store().GetGameCampaignTroop(1)->eyal.empty());

    store().LoadOfficerRank(
        table("rank", R"([{"rankid": 1, "inid": [10], "itemnid": [3], "num": [9]}])").c_str());
    EXPECT_TRUE(store().GetGameOfficerRankByID(1)->inid.empty()); // no counts, no needs
    EXPECT_THAT(store().GetGameOfficerRankByID(1)->itemnid, ElementsAre(Pair(3, 9)));

    // Army ids lose their last two digits: 30501 is found under 305, and the column 30201 becomes
    // 302. The map has all 20 entries whatever the JSON names, with 0 for the others.
    store().LoadArmyBuff(table("buff", R"([{"aid": 30501, "30201": 120}])").c_str());
    const IdCounts& buff = store().GetGameArmyBuffByID(305)->buff;
    EXPECT_EQ(buff.size(), 20u);
    EXPECT_EQ(buff.at(302), 120);
    EXPECT_EQ(buff.at(303), 0);

    // Milliseconds become seconds, cut towards zero: -1999 gives -1, not -2.
    store().LoadEventTask(
        table("task", R"([{"taskid": 1, "begintime": 1400000000999, "endtime": -1999}])").c_str());
    EXPECT_EQ(store().GetGameEventTaskByID(1)->begintime, 1400000000);
    EXPECT_EQ(store().GetGameEventTaskByID(1)->endtime, -1);
}

TEST_F(StaticTables, LookupsFollowTheirOwnRules) {
    const std::string posts =
        table("posts", R"([{"postid": 3}, {"postid": 7}, {"postid": 7, "name": "Late"}])");
    store().LoadGuildPost(posts.c_str());
    store().LoadGuildPost(posts.c_str()); // the start button can be pressed twice
    EXPECT_EQ(store().All<GameGuildPost>().size(), 2u);
    // There is no post 9. The lookup answers with post 7, the highest key here, instead of null.
    EXPECT_EQ(store().GetGameGuildPost(9), store().GetGameGuildPost(7));
    EXPECT_EQ(store().GetGameGuildPost(9)->name, ""); // the first record of a key stays
    EXPECT_EQ(store().GetGameGuildPost(3)->postid, 3);

    store().LoadGroupDesination(table("titles", R"([{"did": 2205}, {"did": 1300}])").c_str());
    // A title that isn't found by its own number is found 1000 higher: 1205 gives 2205, while 1300
    // matches directly.
    EXPECT_EQ(store().GetGameGroupDesignationByID(1205)->did, 2205);
    EXPECT_EQ(store().GetGameGroupDesignationByID(1300)->did, 1300);

    // Triggers are filed under dep, not under id.
    store().LoadTrigger(table("trigger", R"([{"id": 1, "dep": 5}])").c_str());
    EXPECT_TRUE(store().GetGameTriggerByID(5));
    EXPECT_FALSE(store().GetGameTriggerByID(1));

    store().LoadGridPopulation(
        table("lands", R"([{"level": 2, "popu": 300}, {"level": 2, "popu": 1}])").c_str());
    // Here too the first record of a level stays, and a level without one counts as 0.
    EXPECT_EQ(store().GetGameGridPopulation(2), 300);
    EXPECT_EQ(store().GetGameGridPopulation(3), 0);

    // An unknown type gets a stand-by record with a blank name, never null, and asking for it adds
    // nothing to the table.
    EXPECT_EQ(store().GetGameGridInfoByType(77)->grname, " ");
    EXPECT_TRUE(store().All<GameGridInfo>().empty());

    store().cleanGameData();
    // With the table empty there is no last post to fall back on, so the result is null.
    EXPECT_FALSE(store().GetGameGuildPost(3));
    EXPECT_EQ(store().GetGameGridPopulation(2), 0);
}

TEST_F(StaticTables, TextsFallBackToABlank) {
    // Unlike the tables above, the last text of an id wins. Ids are compared as text, so 7 and 07
    // differ; an entry without a value gives an empty text, a missing entry a single blank.
    table("langtable_quest",
          R"([{"id": "7", "value": "first"}, {"id": "7", "value": "last"}, {"id": "07"}])");
    table("langtable_item", R"({"id": "idle"})");
    const LangTable& texts = *LangTable::getInstance();
    EXPECT_EQ(texts.getString("quest", "7"), "last");
    EXPECT_EQ(texts.getString("quest", "07"), "");
    EXPECT_EQ(texts.getString("quest", "8"), " ");
    EXPECT_EQ(texts.getString("item", "idle"), " ");
    EXPECT_EQ(texts.getString("nowhere", "7"), " ");
    EXPECT_EQ(logLines, 14); // thirteen tables are missing and one is broken
}

// In type 4 the title decides too: 4 leads to items, 3 to sale. Type 11 gets no folder at all.
TEST(GameItem, FindsItsPicture) {
    struct {
        int32_t type, title;
        const char* path;
    } cases[] = {{2, 0, "items/a.png"}, {15, 0, "items/a.png"}, {4, 4, "items/a.png"},
                 {4, 3, "sale/a.png"},  {11, 0, "a.png"},       {7, 0, "sale/a.png"}};
    for (const auto& [type, title, path] : cases) {
        GameItem item;
        item.itemi = "a.png", item.type = type, item.title = title;
        EXPECT_EQ(item.getItemImage(), path) << type << ", " << title;
    }
}

// The shipped tables and the records know each other: a key that no field takes is a slip of the pen in one
// of them.
template<class Record> void expectKnownKeys(const std::string& path) {
    SCOPED_TRACE(path);
    const Keys<Record>& keys = keysOf<Record>();
    for (const Json::Value& element : readTable(path)) {
        Record record;
        EXPECT_EQ(keys.read(element, record), 0) << element.toStyledString();
        for (const std::string& name : element.getMemberNames()) {
            // These columns hold the counts for a list of ids, as itemn and num do above. They are
            // read together with that list, so no key of their own is registered.
            const bool counts = name == "itemn" || name == "policyn" || name == "freenum" || name == "num";
            EXPECT_TRUE(counts || std::ranges::count(keys.sorted(), name, &Key<Record>::name)) << name;
        }
    }
}

TEST(ShippedTables, LoadWholeWithoutAWordInTheLog) {
    eng::files::setPackage(packageFolder());
    debug_out().m_pfnShowUpMsg = [](int, const char*, const char* message) { ADD_FAILURE() << message; };
    store().InitServerData();
    store().InitArmyData();
    store().InitGameData();
    store().InitNotice();

// Of the five arguments that ALL_TABLES passes for a table only the file and the record are used;
// the file's name is turned into a string to make the path.
#define EXPECT_KNOWN_KEYS(file, Record, load, get, insert) expectKnownKeys<Record>("table/" #file ".bct");
    ALL_TABLES(EXPECT_KNOWN_KEYS)

    EXPECT_EQ(store().GetGameServerByID(0)->svport, 18001);
    EXPECT_GE(store().All<GameBuilding>().size(), 266u);
    EXPECT_EQ(store().GetGameGridPopulation(10), 1650);
    // Known keys only prove that each table fits its record. This follows a reference between two
    // tables: the iid of each building must have its influence.
    for (const auto& [id, building] : store().All<GameBuilding>())
        EXPECT_TRUE(store().GetGameInfluenceByID(building.iid)) << id;
}

} // namespace
