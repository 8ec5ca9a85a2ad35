/*
 * Cuts the text of a FIELDS list into single names at white space and drops the comma after each.
 */
#include "server/world/Fields.h"

#include <sstream>

namespace server {

std::vector<std::string> splitNames(const char* list) {
    std::istringstream in(list);
    std::vector<std::string> names;
    for (std::string name; in >> name;) {
        if (name.back() == ',') name.pop_back();
        names.push_back(name);
    }
    return names;
}

} // namespace server
