#include "server/WorldFile.h"

#include "engine/core/files.h"

#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <stdexcept>
#include <sys/file.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace server {

static std::runtime_error trouble(const std::string& path, const std::string& what) {
    return std::runtime_error("The world in " + path + " " + what + ".");
}

// Behind a link, even one to a file that is still to be made: writing would replace the link itself.
static fs::path realPlace(const fs::path& name) {
    const fs::path path = fs::absolute(name);
    return fs::weakly_canonical(fs::is_symlink(path) ? path.parent_path() / fs::read_symlink(path) : path);
}

// The lock is a file beside it, for the world's own is replaced at each writing. A plain name would be looked
// for in the package.
WorldFile::WorldFile(const std::string& name)
    : path(realPlace(name)), lock(open((path + ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600)) {
    if (lock < 0) throw trouble(path, std::string("can't be written: ") + std::strerror(errno));
    if (flock(lock, LOCK_EX | LOCK_NB)) {
        close(lock);
        throw trouble(path, "is in use by another server");
    }
    sweep();
}

WorldFile::~WorldFile() { close(lock); }

// What a server that was killed while it wrote has left.
void WorldFile::sweep() const {
    std::error_code ignored;
    for (const auto& file : fs::directory_iterator(fs::path(path).parent_path(), ignored))
        if (file.path().string().starts_with(path + eng::files::Unfinished)) fs::remove(file, ignored);
}

bool WorldFile::read(World& world) const {
    if (!eng::files::exists(path)) return false;
    std::string text;
    return (eng::files::read(path, text) && readWorld(text, world)) ? true
                                                                    : throw trouble(path, "can't be read");
}

void WorldFile::write(const World& world) const {
    if (!eng::files::write(path, writeWorld(world), 0600)) throw trouble(path, "can't be written");
}

} // namespace server
