#pragma once
#include "server/world/World.h"

namespace server {

// The file that keeps a world, for one server at a time. Whatever goes wrong is a std::runtime_error that
// says it in one line.
class WorldFile {
public:
    explicit WorldFile(const std::string& path); // takes it until this object or the program ends
    ~WorldFile();
    WorldFile(const WorldFile&) = delete;

    bool read(World& world) const; // false: there is none yet
    void write(const World& world) const;

private:
    void sweep() const;

    const std::string path;
    const int lock;
};

} // namespace server
