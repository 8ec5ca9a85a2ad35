/*
 * Checks the engine's core: file search, settings, log, calls to the main thread, object lifetime,
 * property lists, clock and transforms. The Core fixture makes a save and a package folder for
 * each test and points the file functions at them; put and get work on paths below their common
 * home. The log's reader and the clock belong to the whole process, so a test that changes them
 * puts them back before it ends.
 */
#include "engine/core/core.h"

#include <filesystem>
#include <gtest/gtest.h>
#include <thread>

using namespace eng;
namespace fs = std::filesystem;

namespace {

struct Core : testing::Test {
    fs::path home = fs::temp_directory_path() / ("core" + std::to_string(getpid()));
    void SetUp() override {
        fs::create_directories(home / "save");
        fs::create_directories(home / "package");
        files::setWritable(home / "save");
        files::setPackage(home / "package");
    }
    void TearDown() override { fs::remove_all(home); }
    void put(const std::string& name, const std::string& bytes) {
        fs::create_directories((home / name).parent_path());
        ASSERT_TRUE(files::write(home / name, bytes));
    }
    // A missing file reads as an empty text here, since the result of read is ignored.
    std::string get(const std::string& name) {
        std::string bytes;
        files::read(home / name, bytes);
        return bytes;
    }
};

TEST_F(Core, FilesAreFoundInTheOrderOfTheFolders) {
    put("package/a.txt", "package");
    put("package/new scene/b.txt", "new scene");
    put("package/table/b.txt", "table");
    // The length is given because the text has a zero byte inside: 5 + 1 + 2 = 8. The size checked
    // below shows that neither it nor the line end is lost.
    put("save/table/b.txt", std::string("saved\0\r\n", 8));
    std::string save = files::writable(), bytes;
    EXPECT_EQ(save.back(), '/');

    files::setPaths({"new scene", "table"});
    EXPECT_TRUE(files::read("b.txt", bytes) && bytes == "new scene");
    EXPECT_TRUE(files::read("a.txt", bytes) && bytes == "package"); // listed nowhere, searched last
    // A full path skips the search, and doubled slashes do no harm: save already ends in one.
    EXPECT_TRUE(files::read("/" + save + "/table//b.txt", bytes) && bytes.size() == 8);
    files::putFirst(save + "table");
    EXPECT_TRUE(files::read("b.txt", bytes) && bytes.size() == 8);
    EXPECT_EQ(files::find("table"), ""); // a folder is no file
    EXPECT_FALSE(files::read("c.txt", bytes));
    // A failed read empties the buffer, so the bytes of an earlier file can't be taken for this
    // one's.
    EXPECT_EQ(bytes, "");
}

TEST_F(Core, SettingsOutliveTheProgramAndSecretsAreNotReadable) {
    auto restart = [this] { // the file is read again for another folder
        files::setWritable(home);
        // The value doesn't matter; any access makes the store load the other folder's settings
        // and forget these.
        store::getInt("any");
        files::setWritable(home / "save");
    };
    store::setText("userpass", "from an older version");
    // The password was stored before it was protected, so protect has to convert what is already
    // there.
    store::protect({"useraccount", "userpass"});
    store::setText("useraccount", "Montgomery");
    store::setText("note", "two\nlines\tand \\ more");
    store::setBool("music", false);
    store::setInt("version", 31);
    std::string file = get("save/settings");
    EXPECT_EQ(file.find("Montgomery"), file.npos);
    EXPECT_EQ(file.find("older"), file.npos);
    EXPECT_EQ(fs::status(home / "save/settings.key").permissions(),
              fs::perms::owner_read | fs::perms::owner_write);

    restart();
    EXPECT_EQ(store::getText("useraccount"), "Montgomery");
    EXPECT_EQ(store::getText("userpass"), "from an older version");
    EXPECT_EQ(store::getText("note"), "two\nlines\tand \\ more");
    EXPECT_FALSE(store::getBool("music", true));
    EXPECT_EQ(store::getInt("version"), 31);
    EXPECT_EQ(store::getInt("absent", 7), 7);
    store::setText("useraccount", "");
    // A text set to empty counts as set and doesn't fall back to the default.
    EXPECT_EQ(store::getText("useraccount", "x"), "");

    // A damaged file and a lost key cost one line and what can't be read.
    put("save/settings", get("save/settings") + "rubbish\n");
    // Without the key the protected texts are lost, while plain values such as the version are
    // still read. Both kinds of damage together make one log line.
    fs::remove(home / "save/settings.key");
    int lines = 0;
    readLog([&lines](const std::string&) { ++lines; });
    restart();
    EXPECT_EQ(store::getInt("version"), 31);
    EXPECT_EQ(store::getText("userpass"), "");
    // The reader refers to a local variable and must be gone before the test returns.
    readLog(nullptr);
    EXPECT_EQ(lines, 1);
}

// However many line ends a message has, none or two, it is printed with one, and the reader gets
// it without. The large text shows that length doesn't cut a line.
TEST_F(Core, LogLinesAreWholeAndEndOnce) {
    std::vector<std::string> lines;
    readLog([&lines](const std::string& line) { lines.push_back(line); });
    std::string large(15100, 'x');
    testing::internal::CaptureStderr();
    logLine("%s\n\n", large.c_str());
    logLine("second");
    readLog(nullptr);
    EXPECT_EQ(testing::internal::GetCapturedStderr(), large + "\nsecond\n");
    EXPECT_EQ(lines, (std::vector<std::string>{large, "second"}));
}

TEST_F(Core, CallsFromOtherThreadsRunInOrderAtTheNextFrame) {
    std::vector<int> seen;
    std::thread([&seen] {
        for (int i = 0; i < 3; ++i) onMain([&seen, i] { seen.push_back(i); });
        // A call queued while the calls run waits for the next round, so 9 is missing after the
        // first runMainCalls.
        onMain([&seen] { onMain([&seen] { seen.push_back(9); }); });
    }).join();
    EXPECT_TRUE(seen.empty());
    runMainCalls();
    EXPECT_EQ(seen, (std::vector<int>{0, 1, 2}));
    runMainCalls();
    EXPECT_EQ(seen.back(), 9);
}

TEST_F(Core, ObjectsNobodyHoldsLiveToTheEndOfTheFrame) {
    // Static because a local struct can't use an ordinary local variable of the function around
    // it.
    static int alive;
    struct Thing : Ref {
        Ptr<Thing> next;
        Thing() { ++alive; }
        ~Thing() override { --alive; }
        bool init(bool good = true) { return good; }
    };
    alive = 0;
    EXPECT_EQ(make<Thing>(false), nullptr);
    Thing* thing = make<Thing>();
    thing->next = make<Thing>();
    Weak<Thing> seen = thing;
    // The three are the object whose init failed, thing and its next. The failed one is unheld and
    // goes with the first freeUnheld, which leaves two; a Weak doesn't count as a holder.
    EXPECT_EQ(alive, 3);
    {
        Ptr<Thing> held = thing;
        Ref::freeUnheld();
        EXPECT_EQ(alive, 2);
    }
    EXPECT_EQ(seen.get(), thing); // dropped, but the frame isn't over
    Ref::freeUnheld();            // what only it held goes with it
    EXPECT_EQ(alive, 0);
    EXPECT_EQ(seen.get(), nullptr);

    delete make<Thing>(); // a plain delete in mid-frame isn't repeated at its end
    Ref::freeUnheld();
    EXPECT_EQ(alive, 0);
}

TEST_F(Core, PropertyListsReadTolerantly) {
    put("package/a.plist", R"({"size": [2.5, -3], "name": "smoke & fire", "on": true})");
    put("package/bad.plist", R"({"a": [1,)");
    Plist list;
    ASSERT_TRUE(Plist::load("a.plist", list));
    EXPECT_EQ(list["size"][0].number(), 2.5);
    EXPECT_EQ(list["size"][1].number(), -3);
    EXPECT_EQ(list["name"].text(), "smoke & fire");
    EXPECT_EQ(list["on"].number(), 1);
    // A missing entry can be asked for further entries at any depth, and the default comes out at
    // the end.
    EXPECT_EQ(list["absent"]["deeper"][4].number(7), 7);
    EXPECT_FALSE(Plist::load("bad.plist", list));
    EXPECT_FALSE(Plist::load("none.plist", list));
}

TEST_F(Core, TheClockStandsWhereATestPutsIt) {
    setenv("TZ", "Asia/Shanghai", 1);
    clk::fake(86399.29);
    EXPECT_EQ(clk::sec(), 86399);
    EXPECT_EQ(clk::ms(), 86399290);
    // 86399 s is 23:59:59 in UTC and, eight hours ahead, 7:59:59 of the next day.
    EXPECT_EQ(clk::local(clk::sec()).tm_hour, 7);
    clk::real();
    EXPECT_GT(clk::sec(), 1600000000);
}

TEST(Geometry, TransformsUndoThemselves) {
    Affine turn{0, -2, 2, 0, 30, 40}; // a quarter clockwise, doubled
    // x = 0 x 10 + 2 x 0 + 30 and y = -2 x 10 + 0 x 0 + 40.
    EXPECT_EQ(turn({10, 0}), (Point{30, 20}));
    EXPECT_EQ(turn.inverse()(turn({3, 4})), (Point{3, 4}));
    // In a product the right one acts first: 5 is shifted to 10, then turned.
    EXPECT_EQ((turn * Affine{1, 0, 0, 1, 5, 0})({5, 0}), turn({10, 0}));
    // The corners land on x 30 to 70 and y 20 to 40; the box is given as corner and size.
    EXPECT_EQ(turn.box({0, 0, 10, 20}), (Rect{30, 20, 40, 20}));
    EXPECT_EQ(Affine({0, 0, 0, 0, 5, 5}).inverse()({7, 7}), (Point{0, 0})); // scale 0
}

} // namespace
