/*
 * Finds, reads and writes files. A relative name is looked for in the search folders in their
 * order and then in the package itself; read and exists go through find, while write uses its path
 * as given. The roots, the folders and the change counter are shared by all calls.
 */
#include "engine/core/files.h"

#include "engine/core/log.h"

#include <cerrno>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <memory>
#include <sys/stat.h>
#include <unistd.h>

namespace eng::files {

static std::string &writableRoot = *new std::string("./"), &packageRoot = *new std::string("package/");
static std::vector<std::string>& paths = *new std::vector<std::string>;

// Grows whenever the folders change, so a caller can tell that an earlier find may be out of date.
static unsigned changes = 0;

static std::string folder(const std::string& name) { return name.ends_with('/') ? name : name + "/"; }

static bool isFile(const std::string& path) {
    struct stat s;
    return stat(path.c_str(), &s) == 0 && S_ISREG(s.st_mode);
}

std::string writable() { return writableRoot; }
std::string package() { return packageRoot; }
// Absolute, since other names are looked for in the package.
void setWritable(const std::string& name) { writableRoot = folder(std::filesystem::absolute(name)); }
void setPackage(const std::string& name) { packageRoot = folder(std::filesystem::absolute(name)); }

void setPaths(std::vector<std::string> folders) {
    paths = std::move(folders);
    ++changes;
}

void putFirst(const std::string& name) {
    // Taken out first, so a folder already in the list moves to the front instead of standing
    // there twice.
    std::erase(paths, name);
    paths.insert(paths.begin(), name);
    ++changes;
}

unsigned searchOrder() { return changes; }

std::string find(const std::string& name) {
    if (name.empty()) return "";
    if (name[0] == '/') return isFile(name) ? name : "";
    for (const std::string& path : paths) {
        std::string full = folder(path) + name;
        // Folder "hd" and name "a.png" give "hd/a.png" below the package; an absolute folder is
        // used as it is.
        if (path.empty() || path[0] != '/') full = packageRoot + full;
        if (isFile(full)) return full;
    }
    std::string full = packageRoot + name;
    return isFile(full) ? full : "";
}

bool exists(const std::string& name) { return !find(name).empty(); }

bool read(const std::string& name, std::string& bytes) {
    bytes.clear();
    std::string path = find(name);
    if (path.empty()) return false;
    std::unique_ptr<FILE, int (*)(FILE*)> file(fopen(path.c_str(), "rb"), fclose);
    if (!file) return false;
    char block[65536];
    while (size_t n = fread(block, 1, sizeof block, file.get())) bytes.append(block, n);
    // fread answers 0 at the end and on an error alike; after an error the part already read is
    // thrown away.
    if (!ferror(file.get())) return true;
    bytes.clear();
    return false;
}

static bool writeAll(int file, const std::string& bytes) {
    for (size_t done = 0; done < bytes.size();) {
        // write may take fewer bytes than asked, so the loop goes on from done.
        ssize_t n = ::write(file, bytes.data() + done, bytes.size() - done);
        if (n < 0 && errno != EINTR) return false;
        if (n > 0) done += size_t(n);
    }
    return fsync(file) == 0;
}

bool write(const std::string& path, const std::string& bytes, unsigned mode) {
    // Written beside the target and renamed over it, so the old content stays until the new is
    // complete and synced.
    std::string fresh = path + Unfinished + "XXXXXX";
    int file = mkstemp(fresh.data());
    // mkstemp makes the file for its owner alone, hence the mode set here.
    bool good = file >= 0 && writeAll(file, bytes) && fchmod(file, mode) == 0;
    if (file >= 0) good = close(file) == 0 && good;
    good = good && rename(fresh.c_str(), path.c_str()) == 0;
    if (!good) {
        logLine("%s: cannot be written: %s", path.c_str(), strerror(errno));
        if (file >= 0) unlink(fresh.c_str());
    }
    return good;
}

} // namespace eng::files
