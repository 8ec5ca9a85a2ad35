#include "engine/engine.h"

#include <arpa/inet.h>
#include <filesystem>
#include <gtest/gtest.h>
#include <map>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <zip.h>

using namespace eng;

namespace {

// Answers one request after another from a table of paths.
class FileServer {
public:
    std::map<std::string, std::string> files;

    FileServer() {
        sockaddr_in at{};
        at.sin_family = AF_INET;
        at.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof at;
        bind(door, reinterpret_cast<sockaddr*>(&at), length);
        getsockname(door, reinterpret_cast<sockaddr*>(&at), &length);
        listen(door, 8);
        address = "http://127.0.0.1:" + std::to_string(ntohs(at.sin_port)) + "/";
    }
    ~FileServer() {
        shutdown(door, SHUT_RDWR);
        worker.join();
        close(door);
    }
    void start() {
        worker = std::thread([this] { serve(); });
    }
    std::string address;

private:
    void serve() {
        for (int guest; (guest = accept(door, nullptr, nullptr)) >= 0; close(guest)) {
            char request[4096];
            ssize_t n = recv(guest, request, sizeof request, 0);
            std::string line(request, n > 0 ? size_t(n) : 0), path = line.substr(5, line.find(' ', 5) - 5);
            auto file = files.find(path);
            std::string answer =
                file == files.end()
                    ? "HTTP/1.0 404 No\r\n\r\n"
                    : "HTTP/1.0 200 Yes\r\nContent-Length: " + std::to_string(file->second.size()) +
                          "\r\n\r\n" + file->second;
            send(guest, answer.data(), answer.size(), MSG_NOSIGNAL);
        }
    }

    int door = socket(AF_INET, SOCK_STREAM, 0);
    std::thread worker;
};

std::string archive(const std::string& folder, const std::map<std::string, std::string>& entries) {
    std::string path = folder + "made.zip", bytes;
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, text] : entries)
        zip_file_add(zip, name.c_str(), zip_source_buffer(zip, text.data(), text.size(), 0), 0);
    zip_close(zip);
    files::read(path, bytes);
    return bytes;
}

struct Ears : DownloaderDelegate {
    std::string heard;
    int percent = 0;
    void onError(int code) override { heard += "error " + std::to_string(code); }
    void onProgress(int now) override { percent = now; }
    void onSuccess() override { heard += "success"; }
    const std::string& wait() {
        for (int i = 0; i < 500 && heard.empty(); ++i) {
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
            runMainCalls();
        }
        return heard;
    }
};

}  // namespace

// What the server offers, what the player's machine has afterwards.
TEST(Downloader, InstallsOnlyWhatIsSoundAndNewer) {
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
        {"1010002", nullptr, true, "error 3", "1010001"},  // no archive at all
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
        EXPECT_EQ(files::exists("a.txt"), good);
        std::filesystem::remove_all(folder);
    }
    EXPECT_FALSE(make<Downloader>("http://127.0.0.1/package.exe", "http://127.0.0.1/v", "/tmp/")->start());
}
