#pragma once

#include <json/value.h>

#include <string>
#include <vector>

namespace eng {

// How a layout file names a widget: "100I*^#row" is an image with tag 100 and name "row", hidden, a template.
struct LayoutId {
    int tag = -1;
    char kind = 'W';
    bool hidden = false, isTemplate = false;
    std::string name;

    static LayoutId of(const Json::Value& widget);
    std::string label() const; // "100I#row", as messages name it
};

// A layout file with everything written out: styles, included files, short kids and rows of places are
// resolved, what is left is widgets with fields of their own. Those that came from "each" stand apart in the
// member "given", because not every kid's kind knows them.
struct LayoutSource {
    Json::Value root;
    std::vector<std::string> problems;

    bool read(const std::string& file); // false: absent or no JSON
};

} // namespace eng
