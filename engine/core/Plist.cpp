/*
 * Turns a JSON file into a tree of Plist values: load reads and parses the text, and of copies it
 * level by level. A lookup that finds nothing answers the shared empty none, so lookups can be
 * chained without checks and end in number's default.
 */
#include "engine/core/Plist.h"

#include "engine/core/files.h"
#include "engine/core/log.h"

#include <cstdlib>
#include <json/reader.h>
#include <memory>

namespace eng {

static const Plist none;

// Single values are kept as text; true and false become "1" and "0" so that number can read them.
Plist Plist::of(const Json::Value& from) {
    Plist out;
    if (from.isArray())
        for (const Json::Value& item : from) out.items.push_back(of(item));
    else if (from.isObject())
        for (const std::string& key : from.getMemberNames()) out.entries[key] = of(from[key]);
    else if (from.isBool())
        out.value = from.asBool() ? "1" : "0";
    else
        out.value = from.asString();
    return out;
}

static bool parse(const std::string& bytes, Json::Value& root, std::string& problem) {
    std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
    // Nesting beyond the reader's limit throws instead of answering false; here both become a
    // plain failure.
    try {
        return reader->parse(bytes.data(), bytes.data() + bytes.size(), &root, &problem);
    } catch (const Json::Exception& tooDeep) {
        problem = tooDeep.what();
        return false;
    }
}

bool Plist::load(const std::string& file, Plist& out) {
    std::string bytes, problem = "no such file";
    Json::Value root;
    bool good = files::read(file, bytes) && parse(bytes, root, problem);
    out = good ? of(root) : Plist();
    if (!good) logLine("%s: %s", file.c_str(), problem.c_str());
    return good;
}

const Plist& Plist::operator[](const std::string& key) const {
    auto it = entries.find(key);
    return it == entries.end() ? none : it->second;
}

const Plist& Plist::operator[](size_t i) const { return i < items.size() ? items[i] : none; }

double Plist::number(double otherwise) const {
    char* end = nullptr;
    double d = strtod(value.c_str(), &end);
    // strtod leaves end at the start when it finds no number: "abc" gives otherwise, "12px" gives
    // 12.
    return end == value.c_str() ? otherwise : d;
}

} // namespace eng
