/*
 * Unpacks an update in stages, so that a bad archive is found before the folder's own files
 * change. unpack judges all entry names, writes the entries to a subfolder and lets moveInto
 * rename them into place. moveInto first adds their names to a list in the folder, and
 * removeUnpacked later deletes what that list names. The list has to be written before the first
 * move, so that files from a try that broke off can still be removed.
 */
#include "engine/update/Archive.h"

#include "engine/core/files.h"
#include "engine/core/log.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <memory>
#include <sstream>
#include <vector>
#include <zip.h>

namespace fs = std::filesystem;

namespace eng {
namespace {

constexpr char Unpacked[] = "unpacked-files"; // in the folder: their names, a line each
constexpr char Beside[] = "unpacking/";       // in the folder, while they are unpacked

// What the game, its server and a second player keep in the folder, beside their logs. Each may have an
// ending.
constexpr const char* kept[] = {"settings", "world.json", Unpacked,   Beside,
                                "second/",  "debug_out",  "spare_out"};

bool isForUpdates(const std::string& name) {
    // A line break would split a name in the list of unpacked files.
    if (name.empty() || name[0] == '/' || name.find_first_of("\\\n") != std::string::npos ||
        name.find("..") != std::string::npos)
        return false;
    // Turns "./settings" into "settings", so that the comparison with the kept names finds it.
    std::string plain = fs::path(name).lexically_normal();
    for (char& c : plain) c = char(std::tolower((unsigned char)c)); // some disks don't tell them apart
    // "game.log" is refused, "logs/game.log" is not.
    const bool isLog = plain.ends_with(".log") && plain.find('/') == std::string::npos;
    return !isLog && std::ranges::none_of(kept, [&](const char* own) { return plain.starts_with(own); });
}

constexpr size_t LargestFile = 64 << 20;

bool readEntry(zip_t* archive, zip_uint64_t index, std::string& bytes) {
    std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> entry(zip_fopen_index(archive, index, 0), zip_fclose);
    if (!entry) return false;
    bytes.clear();
    char block[65536];
    zip_int64_t n = 0;
    // Checks the size as it grows, so at most one block is read beyond the limit.
    while (bytes.size() <= LargestFile && (n = zip_fread(entry.get(), block, sizeof block)) > 0)
        bytes.append(block, size_t(n));
    // n is 0 only at the end of the entry: it stays positive when the limit stopped the loop and
    // is negative after a read error.
    return n == 0 && zip_file_get_error(entry.get())->zip_err == 0;
}

std::vector<std::string> readNames(zip_t* archive) {
    std::vector<std::string> names;
    for (zip_int64_t i = 0, count = zip_get_num_entries(archive, 0); i < count; ++i) {
        const char* name = zip_get_name(archive, zip_uint64_t(i), 0);
        // An entry without a readable name still takes its place, since unpackEntries uses the
        // position as the entry's index. isForUpdates then refuses the empty name, and with it the
        // archive.
        names.emplace_back(name ? name : "");
    }
    return names;
}

bool unpackEntries(zip_t* archive, const std::vector<std::string>& names, const std::string& folder) {
    std::string bytes;
    for (size_t i = 0; i < names.size(); ++i) {
        const std::string path = folder + names[i];
        std::error_code error; // then the file can't be written
        // For "a/b.png" this makes "a", for the folder entry "a/b/" both levels.
        fs::create_directories(path.substr(0, path.rfind('/')), error);
        if (path.ends_with('/')) continue;
        if (!readEntry(archive, i, bytes) || !files::write(path, bytes)) return false;
    }
    return true;
}

// Moves take no room, so a full disk can't end them half-way; nor can a folder where a file belongs.
bool moveInto(const fs::path& folder, const fs::path& from) {
    std::string list;
    // Names from earlier updates stay in the list, so removal covers those too.
    if (files::exists(folder / Unpacked)) files::read(folder / Unpacked, list);
    std::vector<fs::path> names;
    std::error_code error;
    // The first pass only makes folders and gathers names. No file moves until all places have
    // been looked at.
    for (const auto& entry : fs::recursive_directory_iterator(from, error)) {
        const fs::path name = entry.path().lexically_relative(from);
        if (entry.is_directory())
            fs::create_directories(folder / name, error);
        else if (fs::is_directory(folder / name))
            return false;
        else
            list += names.emplace_back(name).string() + '\n';
        if (error) return false;
    }
    if (!files::write(folder / Unpacked, list)) return false;
    for (const fs::path& name : names) {
        fs::rename(from / name, folder / name, error);
        if (error) return false;
    }
    return true;
}

} // namespace

bool unpack(const std::string& archive, const std::string& folder) {
    std::unique_ptr<zip_t, void (*)(zip_t*)> zip(
        zip_open(archive.c_str(), ZIP_RDONLY | ZIP_CHECKCONS, nullptr), zip_discard);
    if (!zip) return false;
    const std::vector<std::string> names = readNames(zip.get());
    if (const auto bad = std::ranges::find_if_not(names, isForUpdates); bad != names.end()) {
        logLine("%s: refused for its entry %s", archive.c_str(), bad->c_str());
        return false;
    }
    const std::string beside = folder + Beside;
    std::error_code ignored;
    fs::remove_all(beside, ignored); // what an earlier try left
    const bool good = unpackEntries(zip.get(), names, beside) && moveInto(folder, beside);
    fs::remove_all(beside, ignored);
    return good;
}

bool removeUnpacked(const std::string& folder) {
    std::string list;
    if (!files::exists(folder + Unpacked) || !files::read(folder + Unpacked, list)) return false;
    std::error_code ignored;
    std::istringstream names(list);
    for (std::string name; std::getline(names, name);)
        if (isForUpdates(name)) fs::remove(folder + name, ignored);
    // The list goes last: if the removal breaks off, the next call still knows the names.
    return fs::remove(folder + Unpacked, ignored);
}

} // namespace eng
