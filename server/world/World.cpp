#include "server/world/World.h"

namespace server {
namespace {

// Objects and lists of the two outer levels get a line for each element.
void writeLines(const Json::Value& value, int level, std::string& out) {
    if (level == 0 || !(value.isObject() || value.isArray()) || value.empty()) {
        out += writeJson(value);
        return;
    }
    out += value.isObject() ? "{\n" : "[\n";
    for (auto element = value.begin(); element != value.end(); ++element) {
        if (element != value.begin()) out += ",\n";
        if (value.isObject()) out += writeJson(element.key()) + ": ";
        writeLines(*element, level - 1, out);
    }
    out += value.isObject() ? "\n}" : "\n]";
}

} // namespace

std::string writeWorld(const World& world) {
    std::string out;
    writeLines(toJson(world), 2, out);
    return out + "\n";
}

bool readWorld(const std::string& text, World& world) {
    Json::Value root;
    if (!parseJson(text, root) || !root.isObject()) return false;
    fromJson(root, world);
    return true;
}

} // namespace server
