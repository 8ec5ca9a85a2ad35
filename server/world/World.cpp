/*
 * Turns a world into JSON text and back. writeWorld lays out the two outer levels itself, with a
 * line for each record, and leaves the inside of a record to writeJson. readWorld takes any
 * layout, as it only parses.
 */
#include "server/world/World.h"

namespace server {
namespace {

// Each element of an object or a list gets a line.
void writeLines(const Json::Value& value, std::string& out, auto&& writeElement) {
    // Plain values such as now, and empty sections, stay in one piece.
    if (!(value.isObject() || value.isArray()) || value.empty()) {
        out += writeJson(value);
        return;
    }
    out += value.isObject() ? "{\n" : "[\n";
    for (auto element = value.begin(); element != value.end(); ++element) {
        if (element != value.begin()) out += ",\n";
        if (value.isObject()) out += writeJson(element.key()) + ": ";
        writeElement(*element);
    }
    out += value.isObject() ? "\n}" : "\n]";
}

} // namespace

std::string writeWorld(const World& world) {
    std::string out;
    const Json::Value root = toJson(world), &reports = root["reports"];
    writeLines(root, out, [&](const Json::Value& section) {
        // A report is a string of finished JSON, which writeJson would put in quotes. The section
        // is known by its address within root.
        const bool isWritten = &section == &reports; // as each Document is
        writeLines(section, out, [&](const Json::Value& record) {
            out += isWritten ? record.asString() : writeJson(record);
        });
    });
    return out + "\n";
}

bool readWorld(const std::string& text, World& world) {
    Json::Value root;
    // world stays untouched when this fails.
    if (!parseJson(text, root) || !root.isObject()) return false;
    fromJson(root, world);
    return true;
}

} // namespace server
