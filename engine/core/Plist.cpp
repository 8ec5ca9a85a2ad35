#include "engine/core/Plist.h"

#include "engine/core/files.h"
#include "engine/core/log.h"

#include <cstdlib>
#include <cstring>
#include <json/reader.h>
#include <memory>
#include <pugixml.hpp>

namespace eng {

static const Plist none;

struct PlistReader {
    static Plist value(const pugi::xml_node& node, int depth) {
        Plist out;
        if (depth > 64) return out;  // outside files may nest without end
        const char* kind = node.name();
        if (!strcmp(kind, "array")) {
            for (const pugi::xml_node& item : node.children()) out.items.push_back(value(item, depth + 1));
        } else if (!strcmp(kind, "dict")) {
            for (pugi::xml_node key = node.child("key"); key; key = key.next_sibling("key"))
                out.entries[key.text().get()] = value(key.next_sibling(), depth + 1);
        } else if (!strcmp(kind, "true") || !strcmp(kind, "false")) {
            out.value = *kind == 't' ? "1" : "0";
        } else {
            out.value = node.text().get();
        }
        return out;
    }

    static Plist value(const Json::Value& from) {
        Plist out;
        if (from.isArray())
            for (const Json::Value& item : from) out.items.push_back(value(item));
        else if (from.isObject())
            for (const std::string& key : from.getMemberNames()) out.entries[key] = value(from[key]);
        else if (from.isBool()) out.value = from.asBool() ? "1" : "0";
        else out.value = from.asString();
        return out;
    }
    static bool json(const std::string& bytes, Plist& out, std::string& problem) {
        Json::Value root;
        std::unique_ptr<Json::CharReader> reader(Json::CharReaderBuilder().newCharReader());
        try {
            if (!reader->parse(bytes.data(), bytes.data() + bytes.size(), &root, &problem)) return false;
        } catch (const Json::Exception& tooDeep) {
            problem = tooDeep.what();
            return false;
        }
        out = value(root);
        return true;
    }
};

bool Plist::load(const std::string& file, Plist& out) {
    std::string bytes;
    out = {};
    if (!files::read(file, bytes)) {
        logLine("%s: no such file", file.c_str());
        return false;
    }
    if (bytes[0] == '{') {  // the same in its short form
        std::string problem;
        if (PlistReader::json(bytes, out, problem)) return true;
        logLine("%s: no property list: %s", file.c_str(), problem.c_str());
        return false;
    }
    pugi::xml_document document;
    pugi::xml_parse_result result = document.load_buffer(bytes.data(), bytes.size());
    pugi::xml_node root = document.child("plist").first_child();
    if (!result || !root) {
        logLine("%s: no property list: %s", file.c_str(), result ? "nothing in it" : result.description());
        return false;
    }
    out = PlistReader::value(root, 0);
    return true;
}

const Plist& Plist::operator[](const std::string& key) const {
    auto it = entries.find(key);
    return it == entries.end() ? none : it->second;
}

const Plist& Plist::operator[](size_t i) const { return i < items.size() ? items[i] : none; }

double Plist::number(double otherwise) const {
    char* end = nullptr;
    double d = strtod(value.c_str(), &end);
    return end == value.c_str() ? otherwise : d;
}

}  // namespace eng
