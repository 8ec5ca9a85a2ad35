#include "engine/core/Plist.h"

#include "engine/core/files.h"
#include "engine/core/log.h"

#include <cstdlib>
#include <cstring>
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
};

bool Plist::load(const std::string& file, Plist& out) {
    std::string bytes;
    out = {};
    if (!files::read(file, bytes)) {
        logLine("%s: no such file", file.c_str());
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
