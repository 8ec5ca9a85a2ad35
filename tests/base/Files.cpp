/*
 * Checks files in plain, binary, packed and scrambled form, along with paths, logs and times. Most
 * file tests write with one object, let it go out of scope so that the bytes are on disk, and then
 * read with CKqFile, CKqFileAndroid or the plain stream in content(). The log and time tests set a
 * faked clock and must give the real one back, since it is shared by the whole process.
 */
#include <filesystem>
#include <fstream>

#include <gtest/gtest.h>

#include "base/CKqFileAndroid.h"
#include "base/CKqLog.h"
#include "base/CKqPath.h"
#include "base/PackedFrame.h"
#include "engine/core/clock.h"

namespace {

constexpr int binary = CKqFile::MODE_BINARY, packed = binary | CKqFile::MODE_COMPRESS;

// A file that can't be opened gives an empty string, the same as an empty file.
std::string content(const std::string& name) {
    std::ifstream file(name, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

void put(const std::string& name, const std::string& bytes) {
    std::ofstream(name, std::ios::binary) << bytes;
}

struct Values {
    int number = 0;
    long big = 0;
    float real = 0;
    CKqString text{}, longText{};

    // Has to follow the order in write(), which isn't the order of the members. It is a template
    // because both file classes are read with it.
    template<class File> void read(File& file) { file >> number >> text >> real >> big >> longText; }
    bool operator==(const Values&) const = default;
};

const Values written{-7, 70000, 2.5f, "word", std::string(3000, 'x')};

void write(CKqFile& file, const char* between) {
    for (int i = 0; i < 2; ++i) {
        file << written.number;
        // Skipped for an empty separator, because in binary mode even an empty text puts its four
        // length bytes into the file and would shift all that follows.
        if (*between) file << between;
        file << written.text;
        if (*between) file << between;
        file << written.real;
        if (*between) file << between;
        file << written.big;
        if (*between) file << between;
        file << written.longText;
        if (*between) file << between;
    }
}

} // namespace

TEST(Files, GiveBackWhatWasWritten) {
    for (auto [mode, between] : {std::pair(0, " "), {binary, ""}, {packed, ""}}) {
        {
            CKqFile file("values", mode | CKqFile::MODE_WRITE);
            write(file, between);
        }
        CKqFile file("values", mode | CKqFile::MODE_READ);
        for (int i = 0; i < 2; ++i) {
            Values read;
            read.read(file);
            EXPECT_EQ(read, written) << mode;
        }
        // The Android class is tried with the binary modes alone.
        if (!mode) continue;
        CKqFileAndroid android(std::filesystem::absolute("values").string(), mode | CKqFile::MODE_READ);
        Values read;
        read.read(android);
        EXPECT_EQ(read, written) << mode;
        // One of the two sets has been read, so the end isn't reached yet.
        EXPECT_TRUE(android.Good());
    }
}

TEST(Files, HaveTheBytesThatOthersExpect) {
    {
        CKqFile file("bytes", binary | CKqFile::MODE_WRITE);
        file << 1 << 2L << "ab"
             << "" << 'c';
    }
    // Numbers take four bytes, lowest first, even the long. A text is its length and then its
    // characters, without a closing zero: 4 + 4 + (4 + 2) + 4 + 1 = 19 bytes.
    EXPECT_EQ(content("bytes"), std::string("\1\0\0\0\2\0\0\0\2\0\0\0ab\0\0\0\0c", 19));
    {
        CKqFile file("bytes", packed | CKqFile::MODE_WRITE);
        for (int i = 0; i < 1250; ++i) file << i;
    }
    std::string frame = content("bytes");
    // A frame starts with the size of its packed part and ends with the size of the unpacked data,
    // four bytes each, hence the 8. Here 1250 numbers make 5000 bytes, which is 0x1388.
    EXPECT_EQ(*reinterpret_cast<const uint32_t*>(frame.data()), frame.size() - 8);
    EXPECT_EQ(frame.substr(frame.size() - 4), std::string("\x88\x13\0\0", 4));
}

// A value that isn't there whole ends the file, and the caller keeps what it had.
TEST(Files, EndAtTheirLastWholeValue) {
    // The text announces three bytes and two are there. It comes out empty instead of staying
    // "old", while the values asked for after it stay untouched.
    std::string bytes("\5\0\0\0\3\0\0\0ab", 10);
    put("short", bytes);
    put("short.bct", frame::pack(bytes));
    auto check = [](auto&& file) {
        int number = 0, next = -1;
        CKqString text("old");
        char rest = 'r';
        file >> number >> text >> next >> rest;
        EXPECT_EQ(number, 5);
        EXPECT_TRUE(text == "");
        EXPECT_EQ(next, -1);
        EXPECT_EQ(rest, 'r');
        EXPECT_FALSE(file.Good());
    };
    check(CKqFile("short", binary));
    check(CKqFile("short.bct", packed));
    check(CKqFileAndroid(std::filesystem::absolute("short").string(), binary));
    check(CKqFileAndroid(std::filesystem::absolute("short.bct").string(), packed | CKqFile::MODE_READ));
}

TEST(Files, RefuseDamagedFrames) {
    // The variable doesn't get in the way of the namespace of the same name, since a name before
    // :: is looked up among namespaces and types alone.
    std::string text(1000, 'a'), image, frame = frame::pack(text);
    // Overwrites the closing size, which is 1000 in the sound frame, and leaves the packed part as
    // it is.
    auto withSize = [&](uint32_t size) {
        std::string changed = frame;
        memcpy(changed.data() + changed.size() - 4, &size, 4);
        return frame::unpack(changed, image);
    };
    EXPECT_EQ(withSize(999), frame::Result::Damaged);
    EXPECT_EQ(withSize(UINT32_MAX), frame::Result::Damaged);
    // A size slightly too large has a result of its own: the image is still delivered, filled up
    // with zeros to the 1004 bytes claimed.
    EXPECT_EQ(withSize(1004), frame::Result::Uneven);
    EXPECT_EQ(image, text + std::string(4, '\0'));
    EXPECT_EQ(frame::unpack(frame.substr(0, frame.size() - 1), image), frame::Result::Short);
    // The image was full from the call before, so unpack has to clear it when it fails.
    EXPECT_TRUE(image.empty());

    put("damaged.bct", frame.substr(0, 20));
    CKqFileAndroid file(std::filesystem::absolute("damaged.bct").string(), packed | CKqFile::MODE_READ);
    // A frame that can't be unpacked leaves no data at all, and Text() must cope with that.
    EXPECT_EQ(file.m_pData, nullptr);
    EXPECT_EQ(file.Text(), "");
}

TEST(Files, AreScrambledWithAKey) {
    {
        CKqCryptFile file("key", "scrambled", CKqFile::MODE_WRITE);
        file << 12345 << "attack at dawn";
    }
    EXPECT_EQ(content("scrambled").find("attack"), std::string::npos);
    CKqCryptFile file("key", "scrambled", CKqFile::MODE_READ);
    int number = 0;
    CKqString text;
    // The blanks don't end the text here; it comes back whole from one read.
    file >> number >> text;
    EXPECT_EQ(number, 12345);
    EXPECT_TRUE(text == "attack at dawn");
}

TEST(Paths, AreTakenApart) {
    // A backslash wins over a slash that comes later, which puts "b/c" into the name. The last dot
    // starts the extension, so ".profile" is nothing but extension. A slash directly before the
    // name leaves an empty folder and is lost in Full().
    struct {
        const char *path, *drive, *dir, *name, *ext, *full;
    } cases[] = {
        {"C:dir/sub/file.tar.gz", "C", "dir/sub", "file.tar", "gz", "C:dir/sub/file.tar.gz"},
        {"a\\b/c.txt", "", "a", "b/c", "txt", "a/b/c.txt"},
        {"/abs/file", "", "/abs", "file", "", "/abs/file"},
        {"/file", "", "", "file", "", "file"},
        {".profile", "", "", "", "profile", ".profile"},
        {"C:/file", "C", "", "file", "", "C:file"},
    };
    for (auto& c : cases) {
        CKqPath path(c.path);
        EXPECT_TRUE(path.m_sDrive == c.drive && path.m_sDir == c.dir && path.m_sName == c.name &&
                    path.m_sExt == c.ext)
            << c.path;
        EXPECT_TRUE(path.Full() == c.full) << path.Full().GetBuffer();
    }
}

TEST(Paths, MakeFolders) {
    EXPECT_TRUE(CKqPath::CreateDir("./a/b/c", 1));
    EXPECT_TRUE(std::filesystem::is_directory("a/b/c"));
    put("file", "");
    // A plain file stands where the folder would have to go.
    EXPECT_FALSE(CKqPath::CreateDir("file/a", 0));
}

TEST(Log, GoesOnInTheNextFile) {
    eng::clk::fake(0);
    CKqLog log("log");
    log.m_bEcho = 0;
    log.m_iMaxFileSize = 100;
    log.m_iMaxCount = 1;
    // Each line is 6 + 60 + 1 = 67 bytes, so the second one passes the limit of 100 and the files
    // change after every two messages. Numbered files are used again: log0 ends with messages 6
    // and 7, while log keeps 0 and 1.
    for (int i = 0; i < 8; ++i) log.DisplayMsg(1, CKqLog::Errors, "Title", "%060d", i);
    std::string line = "Title " + std::string(59, '0');
    EXPECT_EQ(content("log0"), line + "6\n" + line + "7\n");
    EXPECT_EQ(content("log"), line + "0\n" + line + "1\n");
    // Formatted by the same function with the clock standing still, so the expected text doesn't
    // depend on the time zone.
    CKqString time;
    CKqTime::GetTimeOfDayStr(time, 0);
    EXPECT_EQ(content("Er0.log"),
              std::string(time) + " : " + line + "4\n" + std::string(time) + " : " + line + "5\n");
    eng::clk::real();
}

TEST(Log, ReportsAnUnopenedFileOnce) {
    // Static, because a lambda that captures can't become a plain function pointer.
    static int messages;
    debug_out().m_pfnShowUpMsg = [](int, const char*, const char* message) {
        ++messages;
        EXPECT_STREQ(message, "open file no/such/file Fail!");
    };
    CKqFile("no/such/file", CKqFile::MODE_READ);
    debug_out().m_pfnShowUpMsg = nullptr;
    EXPECT_EQ(messages, 1);

    CKqLog nowhere("no/such/folder/log"); // says nothing about itself
    nowhere.m_bEcho = 0;
    nowhere.DisplayMsg(0, "Title", "message");
}

TEST(Time, CountsSeconds) {
    setenv("TZ", "EST5EDT", 1);
    tzset();
    // Years count from 1900, months and days from 0. Midnight in this zone is 5:00 UTC, hence
    // 18000 seconds.
    EXPECT_EQ(CKqTime::TotalSec(70, 0, 0, 0, 0, 0, 0), 5 * 3600);
    // Months beyond the year carry over: month 14 of 2014 is month 2 of 2015.
    EXPECT_EQ(CKqTime::TotalSec(114, 14, 0, 0, 0, 0, 0), CKqTime::TotalSec(115, 2, 0, 0, 0, 0, 0));
    EXPECT_EQ(CKqTime::TotalSec(69, 0, 0, 0, 0, 0, 0), -1);
    // Daylight saving time by the old rule, from the C library's point of view still in force in 2005.
    for (auto [month, day, hour] :
         {std::tuple(3, 2, 1), {3, 2, 3}, {6, 0, 0}, {9, 29, 1}, {9, 29, 3}, {11, 0, 0}}) {
        tm t{};
        t.tm_year = 105, t.tm_mon = month, t.tm_mday = day + 1, t.tm_hour = hour, t.tm_isdst = -1;
        // The clock goes back on 30 October 2005, so 1:00 comes twice that morning, an hour apart.
        bool ambiguous = month == 9 && hour == 1;
        EXPECT_EQ(CKqTime::TotalSec(105, month, day, hour, 0, 0, -1),
                  mktime(&t) + (ambiguous && !t.tm_isdst ? -3600 : 0))
            << month << ' ' << day << ' ' << hour;
    }
    setenv("TZ", "UTC", 1);
    tzset();
    // This would be second 0, and the function answers -1 for it as it does for times before 1970.
    EXPECT_EQ(CKqTime::TotalSec(70, 0, 0, 0, 0, 0, 0), -1);

    eng::clk::fake(1394010307); // 5 March 2014, 9:05:07
    CKqString text;
    CKqTime::GetTimeOfDayStr(text, 0);
    EXPECT_TRUE(text == "2014-3-5 9:5:7");
    EXPECT_TRUE(CKqTime::GetDateString() == "140305");

    CKqTimer timer(10);
    eng::clk::fake(1394010307 + 12);
    EXPECT_TRUE(timer.OnTime());
    // The next interval counts from second 10 and ends at 20; counted from now it would end at 22.
    timer.Reset(1); // 2 s of the next interval are over
    eng::clk::fake(1394010307 + 19);
    EXPECT_FALSE(timer.OnTime());
    eng::clk::fake(1394010307 + 20);
    EXPECT_TRUE(timer.OnTime());
    eng::clk::real();
}
