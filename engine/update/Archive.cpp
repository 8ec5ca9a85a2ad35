#include "engine/update/Archive.h"

#include "engine/core/files.h"
#include "engine/core/log.h"

#include <algorithm>
#include <filesystem>
#include <memory>
#include <sstream>
#include <vector>
#include <zip.h>

namespace eng {
namespace {

bool staysInside(const std::string& name) {
    if (name.empty() || name[0] == '/' || name.find('\\') != std::string::npos) return false;
    auto parts = std::filesystem::path(name).lexically_normal();
    std::string first = parts.begin()->string();
    return first != ".." && first != "." && !first.starts_with("settings") &&
           name.find("..") == std::string::npos && name.find('\n') == std::string::npos;
}

constexpr size_t LargestFile = 64 << 20;
constexpr char Unpacked[] = "unpacked-files"; // in the folder: their names, a line each

bool readEntry(zip_t* archive, zip_uint64_t index, std::string& bytes) {
    std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> entry(zip_fopen_index(archive, index, 0), zip_fclose);
    if (!entry) return false;
    bytes.clear();
    char block[65536];
    zip_int64_t n = 0;
    while (bytes.size() <= LargestFile && (n = zip_fread(entry.get(), block, sizeof block)) > 0)
        bytes.append(block, size_t(n));
    return n == 0 && zip_file_get_error(entry.get())->zip_err == 0;
}

std::vector<std::string> readNames(zip_t* archive) {
    std::vector<std::string> names;
    for (zip_int64_t i = 0, count = zip_get_num_entries(archive, 0); i < count; ++i) {
        const char* name = zip_get_name(archive, zip_uint64_t(i), 0);
        names.emplace_back(name ? name : "");
    }
    return names;
}

bool unpackEntries(zip_t* archive, const std::vector<std::string>& names, const std::string& folder) {
    std::string bytes;
    for (size_t i = 0; i < names.size(); ++i) {
        const std::string path = folder + names[i];
        std::error_code error; // then the file can't be written
        std::filesystem::create_directories(path.substr(0, path.rfind('/')), error);
        if (path.ends_with('/')) continue;
        if (!readEntry(archive, i, bytes) || !files::write(path, bytes)) return false;
    }
    return true;
}

// Moves take no room, so a full disk can't end them half-way.
bool moveInto(const std::string& folder, const std::string& from, const std::vector<std::string>& names) {
    std::string list;
    if (files::exists(folder + Unpacked)) files::read(folder + Unpacked, list);
    for (const std::string& name : names)
        if (!name.ends_with('/')) list += name + '\n';
    if (!files::write(folder + Unpacked, list)) return false;
    std::error_code error;
    for (const std::string& name : names) {
        const std::filesystem::path path = folder + name;
        std::filesystem::create_directories(path.parent_path(), error);
        if (!name.ends_with('/')) std::filesystem::rename(from + name, path, error);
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
    if (const auto bad = std::ranges::find_if_not(names, staysInside); bad != names.end()) {
        logLine("%s: refused for its entry %s", archive.c_str(), bad->c_str());
        return false;
    }
    const std::string beside = folder + "unpacking/";
    std::error_code ignored;
    std::filesystem::remove_all(beside, ignored); // what an earlier try left
    const bool good = unpackEntries(zip.get(), names, beside) && moveInto(folder, beside, names);
    std::filesystem::remove_all(beside, ignored);
    return good;
}

bool removeUnpacked(const std::string& folder) {
    std::string list;
    if (!files::exists(folder + Unpacked) || !files::read(folder + Unpacked, list)) return false;
    std::error_code ignored;
    std::istringstream names(list);
    for (std::string name; std::getline(names, name);) std::filesystem::remove(folder + name, ignored);
    return std::filesystem::remove(folder + Unpacked, ignored);
}

} // namespace eng
