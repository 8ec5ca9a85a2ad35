/*
 * Asks a server for its version, fetches the package if that differs from the installed one, and
 * has it unpacked. start hands a Job to a worker thread, which fetches and unpacks, and sends
 * progress, settings and the result back to the main thread through onMain. There finish records
 * the version, puts the folder in front and tells the delegate. Each background run is enclosed by
 * hold and drop, so the Downloader outlives it. Versions are compared as text for equality, so a
 * lower number counts as new too.
 */
#include "engine/update/Downloader.h"

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/core/mainthread.h"
#include "engine/core/store.h"
#include "engine/update/Archive.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <curl/curl.h>
#include <thread>

namespace eng {
namespace {

constexpr const char *installedKey = "current-version-code", *fetchedKey = "downloaded-version-code";
constexpr int usualPatience = 5;     // seconds
constexpr size_t longestVersion = 9; // digits, so that it fits the settings' numbers
std::atomic<bool> busy = false;      // one download at a time, whoever started it

using Transfer = std::unique_ptr<CURL, void (*)(CURL*)>;

Transfer open(const std::string& address, int patience) {
    // Runs once, even if two threads come here together. If it fails, no transfer is ever opened.
    static const CURLcode global = curl_global_init(CURL_GLOBAL_DEFAULT);
    Transfer transfer(global == CURLE_OK ? curl_easy_init() : nullptr, curl_easy_cleanup);
    if (!transfer) return transfer;
    CURL* curl = transfer.get();
    curl_easy_setopt(curl, CURLOPT_URL, address.c_str());
    curl_easy_setopt(curl, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(curl, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(curl, CURLOPT_MAXREDIRS, 5L);
    // Otherwise the page that comes with a 404 would pass for the version or the package.
    curl_easy_setopt(curl, CURLOPT_FAILONERROR, 1L);
    // Keeps curl from using signals for its timeouts, which doesn't go with several threads.
    curl_easy_setopt(curl, CURLOPT_NOSIGNAL, 1L);
    // Limits only the connecting. Each caller sets its own limit for the rest.
    curl_easy_setopt(curl, CURLOPT_CONNECTTIMEOUT, long(patience));
    return transfer;
}

// The unnamed size is 1 for curl, so count is in bytes. Returning another number than count makes
// curl give up.
size_t collect(char* bytes, size_t, size_t count, void* text) {
    auto& out = *static_cast<std::string*>(text);
    if (out.size() + count > 1024) return 0; // no version file: ends the transfer
    out.append(bytes, count);
    return count;
}

bool isVersion(const std::string& text) {
    return !text.empty() && text.size() <= longestVersion &&
           std::all_of(text.begin(), text.end(), [](char c) { return c >= '0' && c <= '9'; });
}

// "" when the server has none to tell.
std::string askVersion(const std::string& address, int seconds) {
    std::string version;
    Transfer transfer = open(address, seconds);
    if (!transfer) return logLine("can not init curl"), "";
    curl_easy_setopt(transfer.get(), CURLOPT_TIMEOUT, long(seconds));
    curl_easy_setopt(transfer.get(), CURLOPT_WRITEFUNCTION, collect);
    curl_easy_setopt(transfer.get(), CURLOPT_WRITEDATA, &version);
    CURLcode result = curl_easy_perform(transfer.get());
    while (!version.empty() && std::isspace((unsigned char)version.back())) version.pop_back();
    // A web page sent with a good status also ends up here, and counts as a failure.
    if (result == CURLE_OK && !isVersion(version)) result = CURLE_WEIRD_SERVER_REPLY;
    if (result == CURLE_OK) return version;
    logLine("can not get version file content, error code is %d", int(result));
    return "";
}

} // namespace

// What the worker thread knows; it never touches the Downloader, whose references are the main thread's.
struct Downloader::Job {
    Downloader* owner;
    std::string package, version, folder, archive;
    int patience;
    bool fetched; // the archive is already here
    int percent = -1;
    std::atomic<bool> unwanted = false;

    static int progress(void* data, curl_off_t total, curl_off_t now, curl_off_t, curl_off_t) {
        auto* job = static_cast<Job*>(data);
        // 512 of 2048 bytes give 25. While the total is unknown it stays 0.
        int percent = total > 0 ? int(now * 100 / total) : 0;
        // Only a changed number is reported. `percent` starts at -1, so the first 0 is reported
        // too.
        if (percent != std::exchange(job->percent, percent)) job->report(percent);
        // Anything but 0 makes curl stop, and work then reports a Network error.
        return job->unwanted;
    }

    void report(int percent) {
        // Uses the job on the main thread, so it relies on onMain keeping the order: the call that
        // deletes the job is posted last.
        onMain([this, percent] {
            unwanted = owner->holders() == 1; // only this download still knows it
            if (!unwanted && owner->delegate()) owner->delegate()->onProgress(percent);
        });
    }

    bool fetch() {
        Transfer transfer = open(package, patience);
        // "wb" empties an archive left from before.
        std::unique_ptr<FILE, int (*)(FILE*)> file(std::fopen(archive.c_str(), "wb"), std::fclose);
        if (!transfer || !file) return false;
        CURL* curl = transfer.get();
        curl_easy_setopt(curl, CURLOPT_WRITEDATA, file.get());
        curl_easy_setopt(curl, CURLOPT_NOPROGRESS, 0L);
        curl_easy_setopt(curl, CURLOPT_XFERINFOFUNCTION, progress);
        curl_easy_setopt(curl, CURLOPT_XFERINFODATA, this);
        curl_easy_setopt(curl, CURLOPT_LOW_SPEED_LIMIT, 1L); // a line gone silent ends it too
        // With a patience of 5, the transfer ends after 20 seconds below one byte a second. There
        // is no limit on the whole, since a large package may take long.
        curl_easy_setopt(curl, CURLOPT_LOW_SPEED_TIME, long(patience) * 4);
        CURLcode result = curl_easy_perform(curl);
        if (result != CURLE_OK) logLine("can not get the package, error code is %d", int(result));
        // The last bytes may still be in the buffer, and a full disk shows only when they are
        // written. The file closes on return, before unpack opens it.
        return result == CURLE_OK && std::fflush(file.get()) == 0;
    }

    void work() {
        int error = 0;
        if (!fetched && !fetch()) error = DownloaderDelegate::Network;
        if (!error) {
            // Marks the archive as complete, so that a later start can skip the fetch if the
            // program ends while unpacking. One that was already here isn't marked again.
            if (!fetched)
                onMain([number = std::atoi(version.c_str())] { store::setInt(fetchedKey, number); });
            if (!unpack(archive, folder)) error = DownloaderDelegate::Unpacking;
        }
        // The worker's last step: from here the job belongs to the main thread, which deletes it
        // after finish.
        onMain([this, error] {
            std::unique_ptr<Job> end(this);
            owner->finish(*this, error);
        });
    }
};

bool Downloader::init(const std::string& packageAddress, const std::string& versionAddress,
                      const std::string& into) {
    package = packageAddress;
    versionFile = versionAddress;
    folder = into;
    return true;
}

bool Downloader::judge(const std::string& version) {
    // A failed check leaves no version from an earlier one for start to use.
    newVersion.clear();
    Ptr<Downloader> alive(this); // a report may replace it
    if (version.empty()) {
        if (ears) ears->onError(DownloaderDelegate::Network);
        return false;
    }
    if (store::getText(installedKey) == version) {
        logLine("there is not new version");
        // The installed update still has to go in front of the shipped files.
        files::putFirst(folder);
        if (ears) ears->onError(DownloaderDelegate::NoNewVersion);
        return false;
    }
    logLine("there is a new version: %s", version.c_str());
    newVersion = version;
    return true;
}

int Downloader::seconds() const { return patience > 0 ? patience : usualPatience; }

bool Downloader::checkOnly() { return !versionFile.empty() && judge(askVersion(versionFile, seconds())); }

void Downloader::check(std::function<void(bool)> then) {
    hold();
    // Address and limit are copied here, before the thread runs, so the worker reads no members.
    std::thread([this, then, address = versionFile, limit = seconds()] {
        // askVersion runs on the worker, as the capture is made there. Only the judging waits for
        // the main thread.
        onMain([this, then, version = askVersion(address, limit)] {
            then(judge(version));
            drop();
        });
    }).detach();
}

void Downloader::forget(const std::string& folder) {
    if (removeUnpacked(folder)) store::setText(installedKey, "");
}

bool Downloader::start() {
    // The check comes last because it blocks, and it is left out when newVersion is already known.
    if (busy || !package.ends_with(".zip") || (newVersion.empty() && !checkOnly())) return false;
    auto* job = new Job{this, package, newVersion, folder, folder + "package.zip", seconds(), false};
    // A leftover archive is used only if its mark is the wanted version: a mark of 12 serves "12",
    // not "13".
    job->fetched = store::getInt(fetchedKey) == std::atoi(newVersion.c_str()) && files::exists(job->archive);
    if (job->fetched) store::setInt(fetchedKey, 0); // if this try ends the program, the next fetches it anew
    busy = true;
    hold(); // to the end of `finish`
    std::thread([job] { job->work(); }).detach();
    return true;
}

void Downloader::finish(const Job& job, int error) {
    // Cleared before the delegate hears, so that it may call start again from its answer.
    busy = false;
    std::remove(job.archive.c_str()); // half a one may be what fills the disk
    store::setInt(fetchedKey, 0);
    if (!error) {
        // Takes the job's version, since a check during the download may have changed newVersion.
        store::setText(installedKey, job.version);
        files::putFirst(job.folder);
    }
    // One holder is this download itself. If there is no other, the update still counts as
    // installed but nobody is told.
    if (holders() > 1 && ears) {
        if (error)
            ears->onError(error);
        else
            ears->onSuccess();
    }
    // May delete this object, so nothing can follow.
    drop();
}

} // namespace eng
