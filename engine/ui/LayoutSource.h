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

// A layout file with everything written out; what is left is widgets with fields of their own. What a file
// may write to save words:
//     "use": "title left"      the fields of these styles, from the file's own "defs" or from look.json
//     "file": "tile.json"      those of another layout, its kids too
//     "kids": "1T 2T 5L{6I}"   kids that need no fields
//     "each": { ... }          fields for every kid, and kids for those that have none; they stand apart in
//                              the member "given", because not every kid's kind knows them
//     "lay": [x, y, dx, dy, n] places for the kids without one, in rows of n
struct LayoutSource {
    Json::Value root;
    std::vector<std::string> problems;

    bool read(const std::string& file); // false: absent or no JSON
};

} // namespace eng
