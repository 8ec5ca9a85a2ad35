#include "engine/update/Archive.h"

#include "engine/core/files.h"
#include "engine/core/log.h"

#include <filesystem>
#include <memory>
#include <zip.h>

namespace eng {
namespace {

bool staysInside(const std::string& name) {
    if (name.empty() || name[0] == '/' || name.find('\\') != std::string::npos) return false;
    auto parts = std::filesystem::path(name).lexically_normal();
    std::string first = parts.begin()->string();
    return first != ".." && first != "." && !first.starts_with("settings") &&
           name.find("..") == std::string::npos;
}

bool readEntry(zip_t* archive, zip_uint64_t index, std::string& bytes) {
    std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> entry(zip_fopen_index(archive, index, 0), zip_fclose);
    if (!entry) return false;
    bytes.clear();
    char block[65536];
    zip_int64_t n;
    while ((n = zip_fread(entry.get(), block, sizeof block)) > 0) bytes.append(block, size_t(n));
    return n == 0 && zip_file_get_error(entry.get())->zip_err == 0;
}

} // namespace

bool unpack(const std::string& archive, const std::string& folder) {
    std::unique_ptr<zip_t, void (*)(zip_t*)> zip(
        zip_open(archive.c_str(), ZIP_RDONLY | ZIP_CHECKCONS, nullptr), zip_discard);
    if (!zip) return false;
    zip_int64_t count = zip_get_num_entries(zip.get(), 0);
    for (zip_int64_t i = 0; i < count; ++i) {
        const char* name = zip_get_name(zip.get(), zip_uint64_t(i), 0);
        if (name && staysInside(name)) continue;
        logLine("%s: refused for its entry %s", archive.c_str(), name ? name : "without a name");
        return false;
    }
    std::string bytes;
    for (zip_int64_t i = 0; i < count; ++i) // a damaged one must not leave half a version behind
        if (!readEntry(zip.get(), zip_uint64_t(i), bytes)) return false;
    for (zip_int64_t i = 0; i < count; ++i) {
        std::string path = folder + zip_get_name(zip.get(), zip_uint64_t(i), 0);
        std::error_code error;
        std::filesystem::create_directories(path.substr(0, path.rfind('/')), error);
        if (path.ends_with('/')) continue;
        if (!readEntry(zip.get(), zip_uint64_t(i), bytes) || !files::write(path, bytes)) return false;
    }
    return true;
}

} // namespace eng
