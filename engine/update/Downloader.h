#pragma once

#include "engine/core/Ref.h"

#include <functional>
#include <memory>
#include <string>

namespace eng {

// Hears from a Downloader, on the main thread.
class DownloaderDelegate {
public:
    enum Error { Network = 1, NoNewVersion = 2, Unpacking = 3 };
    virtual ~DownloaderDelegate() = default;
    virtual void onError(int code) = 0;
    virtual void onProgress(int percent) = 0;
    virtual void onSuccess() = 0;
};

// Fetches a newer package of game files, unpacks it into a folder and puts that in front of the installed
// files. The setting "current-version-code" names the installed version, "downloaded-version-code" a package
// that is here but not yet unpacked (0 = none).
class Downloader : public Ref {
public:
    // The addresses of the package and of the file that says its version, and the folder, which ends in "/".
    bool init(const std::string& package, const std::string& version, const std::string& folder);

    DownloaderDelegate* delegate() const { return ears; }
    void setDelegate(DownloaderDelegate* delegate) { ears = delegate; }
    void setTimeout(int seconds) { patience = seconds; }

    // Whether there is another version than the installed one. The first waits for the answer, the second
    // calls when it is there.
    bool checkOnly();
    void check(std::function<void(bool isNewer)> then);
    // False when nothing is newer, a download already runs, or the package's address doesn't end in ".zip".
    // It waits for a check unless one has found a new version.
    bool start();
    // Goes back to the files and the version that the game was shipped with.
    static void forget(const std::string& folder);

private:
    struct Job;
    bool judge(const std::string& version);
    int seconds() const; // that a server may take to answer
    void finish(const Job& job, int error);

    DownloaderDelegate* ears = nullptr;
    int patience = 0;
    std::string package, versionFile, folder, newVersion;
};

} // namespace eng
