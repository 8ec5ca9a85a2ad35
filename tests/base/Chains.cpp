/*
 * Checks small pieces of the base library one by one: linked lists and their index, logs, bit
 * streams, tables, paths, settings and a tridiagonal solver. The first list test follows the
 * lifetime of elements through Counted, whose counter is static and so carries over whatever is
 * still alive. The log and settings tests write real files into the current folder and judge by
 * what they find there.
 */
#include "base/CKqConfiguration.h"
#include "base/CKqLList.h"
#include "base/CKqLog.h"
#include "base/CKqPath.h"
#include "base/CKqStream.h"
#include "base/CKqTableLoader.h"
#include "base/MKqSpline.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

struct Counted : CKqListData {
    inline static int living = 0;
    Counted() { ++living; }
    ~Counted() override { --living; }
};

// Builds from the back: each new element takes over the chain so far through m_pNext, so the
// returned Item holds the first element and the rest hangs on it. A length of 0 gives an empty
// Item.
CKqLList::Item chainOf(int length) {
    CKqLList::Item first;
    while (length--) {
        auto before = std::make_unique<Counted>();
        before->m_pNext = first.release();
        first = std::move(before);
    }
    return first;
}

} // namespace

TEST(Chain, GoesWithItsFirstElementOrBecomesPartOfAList) {
    // Dropped at once as a temporary. Freeing it with one nested call per element would take
    // 500,000 stack frames.
    chainOf(500'000);
    EXPECT_EQ(Counted::living, 0);
    CKqLList list;
    list.AddLists(chainOf(3));
    EXPECT_EQ(list.GetCount(), 3);
    list.DeleteList(0);
    EXPECT_EQ(Counted::living, 2) << "the others stay";
}

// The index is made anew for the 9th and the 17th element, and moves in place for all others.
TEST(Chain, IsFollowedByItsIndex) {
    CKqLList list(true);
    std::vector<CKqListData*> expected;
    const auto agrees = [&] {
        for (int i = 0; CKqListData * item : expected)
            if (list.PointTo(i++) != item) return false;
        return list.GetCount() == std::ssize(expected);
    };
    for (int count = 0; count < 20; ++count) {
        // Stays within 0 to count, so the end of the list is tried too: for count 1, 7 % 2 gives
        // 1, the end; for count 3, 21 % 11 is 10 and 10 % 4 gives 2.
        const int place = count * 7 % 11 % (count + 1);
        CKqLList::Item item = chainOf(1);
        // The address is noted before the move, after which item no longer holds it.
        expected.insert(expected.begin() + place, item.get());
        list.InsertList(place, std::move(item));
        ASSERT_TRUE(agrees()) << count;
    }
    for (int place : {19, 0, 8}) {
        list.DeleteList(place);
        expected.erase(expected.begin() + place);
        ASSERT_TRUE(agrees()) << place;
    }
}

TEST(Log, SideFilesHaveSwitchesOfTheirOwn) {
    CKqLog log("switched");
    log.m_sPrefix = "switched";
    log.m_bEcho = log.m_bLogFile = log.m_bWrnFile = 0;
    for (int kind : {CKqLog::Errors, CKqLog::Warnings}) log.DisplayMsg(1, kind, "title", "%s", "text");
    // file_size throws when there is no file, so this asks for an empty one.
    EXPECT_EQ(std::filesystem::file_size("switched"), 0u);
    EXPECT_TRUE(std::filesystem::exists("switchedEr0.log"));
    EXPECT_FALSE(std::filesystem::exists("switchedWr0.log"));
}

TEST(Log, MovesToOtherFiles) {
    using std::filesystem::exists, std::filesystem::file_size;
    CKqLog log("first");
    log.m_sPrefix = "first";
    log.m_bEcho = 0;
    log.DisplayMsg(1, CKqLog::Errors, "title", "%s", "text");
    log.ChangeFileName("second", 1);
    log.ChangeErrFileName("errors", 1);
    log.ChangeWrnFileName("warnings", 1); // there is no old one
    EXPECT_FALSE(exists("first") || exists("firstEr0.log"));
    log.DisplayMsg(1, CKqLog::Errors, "title", "%s", "text");
    EXPECT_GT(file_size("errors"), 0u);
    EXPECT_EQ(file_size("warnings"), 0u);

    const auto written = file_size("second");
    log.ChangeFileNameEx("second", 1, 0);
    log << "more";
    log.m_iFlushInterval = -1;
    log._Flush();
    // The four bytes of "more" come on top of the old size, so changing to the same name with
    // these arguments must keep the content.
    EXPECT_EQ(file_size("second"), written + 4);
}

TEST(Streams, TraceTheirValuesAndNoteAReadBeyondTheEnd) {
    CKqMemoryStream stream(2);
    CKqStream::m_sExtraDebug = debug_out().m_bEcho = 1;
    testing::internal::CaptureStdout();
    stream.Write(5, 4);
    // Both switches are global and would make later tests talk; the error code starts from 0 so
    // that the 1 below comes from the failed read.
    CKqStream::m_sExtraDebug = debug_out().m_bEcho = m_igErrCode = 0;
    EXPECT_EQ(testing::internal::GetCapturedStdout(), " <write 5> ");
    int value = 0;
    EXPECT_FALSE(stream.Read(value, 4));
    EXPECT_EQ(m_igErrCode, 1);
}

TEST(Tables, LeaveTheirEntriesToWhoAsksForThem) {
    CKqTableListData table;
    table.m_piDimension = {1, 1};
    table.Measure();
    table.Cell(0) = "kept";
    std::unique_ptr<CKqTableEntry> entry;
    {
        CKqStringTableLoader loader(1);
        loader.m_bOwnEntries = false;
        ASSERT_TRUE(loader.LoadTable(table));
        // With m_bOwnEntries off the loader leaves the entry alive when it goes, and this pointer
        // has to free it.
        entry.reset(loader.FindEntry(0));
    }
    EXPECT_STREQ(static_cast<CKqStringTableEntry&>(*entry).m_Strings.at(0).GetBuffer(), "kept");
}

TEST(Path, OnADriveWithoutAFolderStaysThere) {
    EXPECT_STREQ(CKqPath("C:file.txt").Full().GetBuffer(), "C:file.txt");
}

TEST(Configuration, IsSavedAgainWhereItWasSavedLast) {
    CKqConfiguration settings(0);
    ASSERT_TRUE(settings.SaveAs("twice.cfg", 0));
    std::filesystem::remove("twice.cfg");
    EXPECT_TRUE(settings.Save());
    EXPECT_TRUE(std::filesystem::exists("twice.cfg"));
}

TEST(Tridiagonal, LeavesWhatLiesBehindItsUpperValues) {
    // The diagonal is 2 throughout: 2*1 + 2 = 4, 1 + 2*2 + 3 = 8 and 2 + 2*3 = 8 give 1, 2, 3. The
    // last argument is the highest index, and 77 would belong to an unknown that doesn't exist.
    double lower[] = {0, 1, 1}, upper[] = {1, 1, 77}, rhs[] = {4, 8, 8}, out[3];
    ZGF(lower, upper, rhs, out, 2);
    for (int i : {0, 1, 2}) EXPECT_NEAR(out[i], i + 1, 1e-12);
    EXPECT_EQ(upper[2], 77);
}
