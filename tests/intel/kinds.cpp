/*
 * Checks how intelligence entries are grouped, named, timed and listed, and the text form in which
 * a report is shared. The Entries tests put made-up entries into the user data and ask
 * IntelSystemUtil about them, under a fixed clock and time zone so that the expected times can be
 * written out. The ShareLine tests work on strings alone: first a round trip, then lines that a
 * stranger might write.
 */
#include "game/intel/IntelSystemUtil.h"

#include "engine/core/clock.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserGrid.h"
#include "game/data/UserIntelligence.h"
#include "game/data/UserSelfInfo.h"
#include "support/Shell.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using Util = IntelSystemUtil;

namespace {

constexpr int64_t Now = 1'700'000'000, Me = 7;

class Entries : public testing::Test {
protected:
    Entries() {
        QV7GameDataSys::GetInstance()->InitArmyData();
        QV7GameDataSys::GetInstance()->InitGameData();
        data.GetSelfInfo()->setPlayerID(Me);
        // In UTC, Now is 2023-11-14 22:13:20; the expected clock times below rest on that.
        setenv("TZ", "UTC", 1);
        tzset();
        eng::clk::fake(Now);
    }
    // The player is the source, and the time is kept in milliseconds. The subject id is 100 more
    // than the id, so a mix-up of the two shows. The reference leads to the stored entry, which a
    // test can go on changing.
    UserIntelligence& add(int64_t id, int kind, int64_t secondsAhead = 0) {
        auto entry = std::make_unique<UserIntelligence>();
        entry->kind = kind;
        entry->subjectId = 100 + id;
        entry->sourceId = Me;
        entry->time = (Now + secondsAhead) * 1000;
        data.InsertUserIntelByID(entry->id = id, std::move(entry));
        return *data.GetIntelByID(id);
    }

    Shell shell;
    QV7UserDataSys& data = *QV7UserDataSys::GetInstance();
};

// One letter for each group that claims the entry; empty when none does.
std::string groupsOf(Util::Entry entry) {
    return std::string(Util::IsMarch(entry) ? "M" : "") + (Util::IsFight(entry) ? "F" : "") +
           (Util::IsEvent(entry) ? "E" : "") + (Util::IsWarning(entry) ? "W" : "");
}

std::vector<int64_t> idsOf(const std::list<Util::Entry>& entries) {
    std::vector<int64_t> ids;
    for (Util::Entry entry : entries) ids.push_back(entry->id);
    return ids;
}

} // namespace

TEST_F(Entries, EachKindHasItsGroupLookListAndReport) {
    using namespace intel;
    // list names the one list that holds the kind, 0 for none, and it need not follow the groups:
    // 24 is a march by group but in no list, 16 is in History without a group. 33 must not wrap at
    // 32 bits, or it would land on the bit of kind 1, a threat.
    const struct {
        int kind;
        const char *groups, *icon, *type, *subtype;
        uint32_t list;
        int request;
    } kinds[] = {
        {1, "F", "battle_red", "Battle", "Plunder", Threats, 0},
        {2, "F", "battle_red", "Battle", "Conquest", Threats, 0},
        {3, "M", "Plunder", "March", "Plunder", Marches, 0},
        {4, "M", "Conquer", "March", "Conquest", Marches, 0},
        {5, "M", "spy", "March", "Spying", Marches, 0},
        {6, "M", "send", "March", "Dispatch", Marches, 0},
        {7, "M", "Transport2", "March", "Transport", Marches, 0},
        {8, "M", "return", "March", "Return", Marches, 0},
        {10, "F", "warning", "Warning", "Warning", Threats, 0},
        {11, "W", "send", "Warning", "Unknown troops", Threats, 0},
        {12, "", "send", "March", "March", 0, 0},
        {13, "E", "Plunder", "[Attack] Report", "Plunder report", History, 1},
        {14, "E", "Conquer", "[Attack] Report", "Conquest report", History, 1},
        {15, "E", "spy", "[Attack] Report", "Spying", History, 2},
        {16, "", "Transport2", "March", "Transport report", History, 3},
        {17, "", "send", "March", "March", History, 3},
        {21, "", "practice", "Practice", "Practice report", History, 4},
        {22, "E", "send", "No battle", "Withdrawal report", History, 5},
        {23, "", "station", "Garrison", "Garrison report", History, 3},
        {24, "M", "send", "March", "March", 0, 0},
        {25, "M", "send", "March", "March", 0, 0},
        {0, "", "send", "March", "March", 0, 0},
        {-3, "", "send", "March", "March", 0, 0},
        {33, "", "send", "March", "March", 0, 0},
    };
    for (const auto& want : kinds) {
        SCOPED_TRACE(want.kind);
        const Util::Entry entry = &add(1, want.kind);
        EXPECT_EQ(groupsOf(entry), want.groups);
        EXPECT_EQ(Util::GetIconFile(entry), std::string("ui_new/ui_newicon/") + want.icon + ".png");
        EXPECT_EQ(Util::GetTypeString(entry), want.type);
        EXPECT_EQ(Util::GetSubtypeString(entry), want.subtype);
        EXPECT_EQ(Util::GetReportRequestType(entry), want.request);
        for (uint32_t list : {Threats, Marches, History})
            EXPECT_EQ((list & bitOf(want.kind)) != 0, list == want.list) << list;
    }

    UserIntelligence& suffered = add(1, ConquestReport);
    // Another source than the player turns the same report from attack to defence.
    suffered.sourceId = Me + 1;
    EXPECT_EQ(Util::GetTypeString(&suffered), "[Defence] Report");
    EXPECT_EQ(groupsOf(nullptr) + Util::GetTypeString(nullptr) + Util::TargetGridString(nullptr), "-- ");
}

TEST_F(Entries, TimesRunByTheServersClock) {
    // The second argument of RemainTimeString is added to the time left: -3 + 10 = 7, while -3
    // alone is held at zero. Hours run past 24 and do not turn into days.
    const Util::Entry late = &add(1, intel::PlunderMarch, -3), far = &add(2, intel::SpyMarch, 25 * 3600 + 61);
    EXPECT_EQ(Util::RemainTimeString(late, 0), "00:00:00");
    EXPECT_EQ(Util::RemainTimeString(late, 10), "00:00:07");
    EXPECT_EQ(Util::RemainTimeString(far, 0), "25:01:01");
    // The third argument is a delay: 3 seconds late is past a delay of 2, but not past one of 3.
    EXPECT_TRUE(Util::IsTimeUp(late, 0, 2));
    EXPECT_FALSE(Util::IsTimeUp(late, 0, 3));
    EXPECT_EQ(Util::StartTimeString(late), "22:13:17");
    EXPECT_EQ(Util::StartTimeWithDateString(late), "2023-11-14 22:13:17");
}

TEST_F(Entries, TargetsAreNamedByTheirGround) {
    auto farm = std::make_unique<UserGrid>();
    farm->level = 4;
    data.InsertUserGridByID(1805, std::move(farm));
    const int famous = QV7GameDataSys::GetInstance()->All<GameNpcCity>().begin()->first;
    UserIntelligence& entry = add(1, intel::PlunderReport);
    // Changes the one stored entry and reads it again. Cell 1805 reads as [5,3], which fits 3 *
    // 600 + 5. The grid's level 4 shows for a farm, but not for a city or a base.
    const auto target = [&](int ground, int cell) {
        entry.targetCellKind = ground;
        entry.targetCell = cell;
        return Util::TargetGridString(&entry);
    };
    EXPECT_EQ(target(1, 1805), "City [5,3]");
    EXPECT_EQ(target(19, 1805), "Military Base [5,3]");
    EXPECT_EQ(target(5, 1805), "Farm Lv4 [5,3]");
    EXPECT_EQ(target(99, 1805), " Lv4 [5,3]"); // an unknown ground has a blank name
    EXPECT_EQ(target(31, 1805), "Famous City [5,3]");
    // On a cell from the game's own table, the city's name must stand in place of the general one.
    EXPECT_THAT(target(31, famous), testing::Not(testing::ContainsRegex("^(Famous| |\\[)")));
}

TEST_F(Entries, FightsAndMarchesAreListedInTheirOrder) {
    add(1, intel::MapFight);
    add(2, intel::MarchHome, 50);
    add(3, intel::FightWarning);
    add(4, intel::SpyMarch, 20);
    add(5, intel::TownConquestMarch, 50);
    add(6, intel::MarchWarning, 1);
    // Asked twice, so that a result which piled up from call to call would show.
    Util::GetFights();
    EXPECT_THAT(idsOf(Util::GetFights()), ElementsAre(3, 1));
    EXPECT_THAT(Util::GetFightIDs(), ElementsAre(101, 103));
    // The sooner time comes first; 2 and 5 tie at 50 seconds. Entry 6 is sooner than these, but a
    // warning and no march.
    EXPECT_THAT(idsOf(Util::GetNewestMarches()), ElementsAre(4, 2, 5));
    EXPECT_EQ(Util::GetIntelligenceTypeByTroopID(104), intel::SpyMarch);
    // The lookup goes by subject id: 104 finds entry 4, while 4 finds nothing and gives 0.
    EXPECT_EQ(Util::GetIntelligenceTypeByTroopID(4), 0);
}

TEST(ShareLine, ComesBackAsItWasWritten) {
    EXPECT_EQ(Util::buildShareLine(5, 1, "abc"), R"([SHR]{"id":5,"type":1,"description":"abc"})");
    // 2^53 + 1 has no exact double, so an id read as floating point would come back changed.
    for (const int64_t id : {int64_t(1) << 53 | 1, INT64_MAX, INT64_MIN})
        for (const std::string description : {"", "\"Ada\" VS \\Bob]\n", "%s%n 将军"}) {
            const std::string line = Util::buildShareLine(id, 2, description);
            EXPECT_EQ(line.find('\n'), std::string::npos);
            EXPECT_EQ(Util::ParseShareCmdReportID(line), id);
            EXPECT_EQ(Util::ParseShareCmdType(line), 2);
            EXPECT_EQ(Util::ParseShareCmdDescription(line), description);
        }
}

TEST(ShareLine, OfAStrangerYieldsOnlyWhatIsSound) {
    // The expected text is id, type and description, with 0 or nothing for a field that is missing
    // or of the wrong type. Numbers are not cut to fit: 4294967297 is 2^32 + 1 and would become 1
    // in 32 bits. The long run of brackets would take a parser that calls itself for each level
    // very deep.
    const std::pair<std::string, std::string> lines[] = {
        {R"([SHR]{"description":"x","more":[1],"type":2,"id":9})", "9 2 x"},
        {R"([SHR]{"id":9})", "9 0 "},
        {R"([SHR]{"id":"9","type":[1],"description":7})", "0 0 "},
        {R"([SHR]{"id":1e30,"type":4294967297,"description":{"a":"b"}})", "0 0 "},
        {R"([SHR]{"id":1.5,"type":true,"description":null})", "0 0 "},
        {R"([shr]{"id":9,"type":1,"description":"x"})", "0 0 "},
        {R"( [SHR]{"id":9,"type":1,"description":"x"})", "0 0 "},
        {R"([SHR]{"id":9,"type":1,"descr)", "0 0 "},
        {"[SHR][9,1]", "0 0 "},
        {"[SHR]", "0 0 "},
        {"[SHR]" + std::string(100'000, '['), "0 0 "},
        {Util::buildShareLine(9, 1, std::string(2000, 'x')), "0 0 "}, // cut short
    };
    for (const auto& [line, read] : lines)
        EXPECT_EQ(std::to_string(Util::ParseShareCmdReportID(line)) + " " +
                      std::to_string(Util::ParseShareCmdType(line)) + " " +
                      Util::ParseShareCmdDescription(line),
                  read)
            << line.substr(0, 80);
}
