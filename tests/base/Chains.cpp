#include "base/CKqConfiguration.h"
#include "base/CKqLList.h"
#include "base/CKqLog.h"
#include "base/CKqPath.h"
#include "base/MKqSpline.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

struct Counted : CKqListData {
    inline static int living = 0;
    Counted() { ++living; }
    ~Counted() override { --living; }
};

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
    chainOf(500'000);
    EXPECT_EQ(Counted::living, 0);
    CKqLList list;
    list.AddLists(chainOf(3));
    EXPECT_EQ(list.GetCount(), 3);
    list.DeleteList(0);
    EXPECT_EQ(Counted::living, 2) << "the others stay";
}

TEST(Log, SideFilesHaveSwitchesOfTheirOwn) {
    CKqLog log("switched");
    log.m_sPrefix = "switched";
    log.m_bEcho = log.m_bLogFile = log.m_bWrnFile = 0;
    for (int kind : {CKqLog::Errors, CKqLog::Warnings}) log.DisplayMsg(1, kind, "title", "%s", "text");
    EXPECT_EQ(std::filesystem::file_size("switched"), 0u);
    EXPECT_TRUE(std::filesystem::exists("switchedEr0.log"));
    EXPECT_FALSE(std::filesystem::exists("switchedWr0.log"));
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
    double lower[] = {0, 1, 1}, upper[] = {1, 1, 77}, rhs[] = {4, 8, 8}, out[3];
    ZGF(lower, upper, rhs, out, 2);
    for (int i : {0, 1, 2}) EXPECT_NEAR(out[i], i + 1, 1e-12);
    EXPECT_EQ(upper[2], 77);
}
