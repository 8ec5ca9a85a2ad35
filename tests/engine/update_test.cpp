/*
 * The update path is tested here from download to removal. A local FileServer offers a version
 * number and an archive, and the Downloader must install the archive only if the number is newer
 * and every entry is allowed. The Archive tests call unpack and removeUnpacked directly on
 * temporary folders. They check that a refused archive changes nothing, and that removal takes
 * only files that came from an archive.
 */
#include "FileServer.h"

#include "engine/engine.h"
#include "engine/update/Archive.h"

#include <csignal>
#include <filesystem>
#include <gtest/gtest.h>
#include <sys/resource.h>

using namespace eng;

namespace {

struct Ears : DownloaderDelegate {
    std::string heard;
    int percent = 0;
    void onError(int code) override { heard += "error " + std::to_string(code); }
    void onProgress(int now) override { percent = now; }
    void onSuccess() override { heard += "success"; }
    // Waits up to 6000 times 10 ms, about a minute, for an error or success; progress alone
    // doesn't end it. The delegate's calls are run here by runMainCalls, so without this loop a
    // queued result would not arrive. After a timeout the text is empty and the caller's
    // comparison fails.
    const std::string& wait() {
        for (int i = 0; i < 6000 && heard.empty(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            runMainCalls();
        }
        return heard;
    }
};

} // namespace

// What the server offers, what the player's machine has afterwards.
TEST(Downloader, InstallsOnlyWhatIsSoundAndNewer) {
    // The installed version is 1010001 in all cases. A number that isn't newer gives error 2 and
    // an unreadable one error 1, both before the download starts. Error 3 comes after a start,
    // when the archive is missing or has an entry that isn't allowed.
    struct {
        const char *version, *entry;
        bool starts;
        const char *heard, *installed;
    } const cases[] = {
        {"1010002\n", "sub/new.txt", true, "success", "1010002"},
        {"1010001", "sub/new.txt", false, "error 2", "1010001"},
        {"<html>", "sub/new.txt", false, "error 1", "1010001"},
        {"", "sub/new.txt", false, "error 1", "1010001"},
        {"1010002", "../outside.txt", true, "error 3", "1010001"},
        {"1010002", "/tmp/outside.txt", true, "error 3", "1010001"},
        {"1010002", "settings", true, "error 3", "1010001"},
        {"1010002", nullptr, true, "error 3", "1010001"}, // no archive at all
    };
    for (const auto& c : cases) {
        char name[] = "/tmp/update.XXXXXX";
        std::string folder = mkdtemp(name) + std::string("/");
        files::setWritable(folder);
        files::setPaths({});
        store::setText("current-version-code", "1010001");
        FileServer server;
        server.files["version.txt"] = c.version;
        server.files["package.zip"] =
            c.entry ? archive(folder, {{"a.txt", "first"}, {c.entry, "new"}}) : "no archive";
        server.start();

        // Declared before the downloader, so it is destroyed after it and the delegate pointer
        // stays valid throughout.
        Ears ears;
        Ptr<Downloader> downloader =
            make<Downloader>(server.address + "package.zip", server.address + "version.txt", folder);
        downloader->setDelegate(&ears);
        EXPECT_EQ(downloader->start(), c.starts) << c.version;
        EXPECT_EQ(ears.wait(), c.heard) << c.version << " " << (c.entry ? c.entry : "");
        EXPECT_EQ(store::getText("current-version-code"), c.installed);
        EXPECT_EQ(store::getInt("downloaded-version-code"), 0);
        bool good = std::string(c.heard) == "success";
        EXPECT_EQ(files::exists("sub/new.txt"), good);
        // a.txt is harmless in every archive, but it must be absent too when the entry beside it
        // is refused.
        EXPECT_EQ(files::exists("a.txt"), good);
        std::filesystem::remove_all(folder);
    }
    EXPECT_FALSE(make<Downloader>("http://127.0.0.1/package.exe", "http://127.0.0.1/v", "/tmp/")->start());
}

TEST(Archive, TouchesNothingUnlessItsFilesFit) {
    char name[] = "/tmp/update.XXXXXX";
    const std::string folder = mkdtemp(name) + std::string("/");
    const auto unpacks = [&](size_t size) {
        // One repeated letter packs very small. That matters below, where the archive itself has
        // to be written under a limit of 1 MiB while its b.txt unpacks to 2 MiB.
        const std::string zip = archive(folder, {{"a.txt", "new"}, {"b.txt", std::string(size, 'b')}});
        EXPECT_TRUE(files::write(folder + "a.zip", zip));
        return unpack(folder + "a.zip", folder);
    };
    EXPECT_TRUE(files::write(folder + "a.txt", "old"));
    const auto kept = [&] {
        std::string bytes;
        return files::read(folder + "a.txt", bytes) && bytes == "old" && !files::exists(folder + "b.txt");
    };
    EXPECT_FALSE(unpacks(100 << 20)) << "larger than any file of the game";
    EXPECT_TRUE(kept());

    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // Going over the file size limit raises SIGXFSZ, which ends the process by default. Ignored,
    // it lets the write fail with an error that unpack can handle.
    signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit is lowered. The hard one is kept, so the old value can be set again
    // without special rights.
    const rlimit full{1 << 20, before.rlim_max}; // as on a full disk, the second file can't be written
    setrlimit(RLIMIT_FSIZE, &full);
    EXPECT_FALSE(unpacks(2 << 20));
    setrlimit(RLIMIT_FSIZE, &before);
    EXPECT_TRUE(kept());
    // The same archive fits once the limit is lifted, so it was the failed write that stopped it
    // before.
    EXPECT_TRUE(unpacks(2 << 20));
    EXPECT_FALSE(kept());
    std::filesystem::remove_all(folder);
}

TEST(Archive, LeavesAloneWhatIsntAnUpdates) {
    char name[] = "/tmp/update.XXXXXX";
    // The game folder lies inside the temporary one, so "../thesis.txt" would hit a file that this
    // test owns and can check.
    const std::string outside = mkdtemp(name) + std::string("/"), folder = outside + "game/";
    std::filesystem::create_directories(folder + "table");
    const std::string theirs[] = {outside + "thesis.txt", folder + "world.json", folder + "table/kept.txt"};
    for (const std::string& file : theirs) ASSERT_TRUE(files::write(file, "theirs"));
    const auto unpacks = [&](const std::map<std::string, std::string>& entries) {
        return files::write(outside + "a.zip", archive(outside, entries)) &&
               unpack(outside + "a.zip", folder);
    };
    for (const char* entry : {"../thesis.txt", "/tmp/thesis.txt", "x/../../thesis.txt", "..\\thesis.txt",
                              "world.json", "./World.JSON", ".//settings.key", "unpacked-files",
                              "unpacking/a.txt", "game.log", "second/qv7/settings", "table"}) {
        // The content matters for the entry "unpacked-files": taken as the list of unpacked files,
        // it would name a file outside the folder for removal.
        EXPECT_FALSE(unpacks({{"a.txt", "new"}, {entry, "../thesis.txt\n"}})) << entry;
        EXPECT_FALSE(files::exists(folder + "a.txt")) << entry;
    }

    // world.json is refused at the top of the folder but allowed in server/, and two spellings of
    // one path in the same archive are accepted.
    const std::string brought[] = {folder + "sub/new.txt", folder + "server/world.json", folder + ".layouts"};
    EXPECT_TRUE(unpacks(
        {{"sub/new.txt", "1"}, {"./sub//new.txt", "2"}, {"server/world.json", "3"}, {".layouts", "4"}}));
    for (const std::string& file : brought) EXPECT_TRUE(files::exists(file)) << file;
    std::string list; // which an earlier version took from an archive
    EXPECT_TRUE(files::read(folder + "unpacked-files", list));
    // Foreign names are put in front of the real list. Removal must pass over them and still go on
    // to delete the files that were unpacked.
    EXPECT_TRUE(files::write(folder + "unpacked-files", "../thesis.txt\nworld.json\n" + list));
    EXPECT_TRUE(removeUnpacked(folder));
    for (const std::string& file : brought) EXPECT_FALSE(files::exists(file)) << file;
    for (const std::string& file : theirs) EXPECT_TRUE(files::exists(file)) << file;
    std::filesystem::remove_all(outside);
}
