/*
 * Writes a wrapped call down as readable text and hands back the result prepared for it. called()
 * demangles the symbol, cuts its parameter list into types and prints the registers by the types
 * that belong to them. Calls land in watch::calls and names in watch::reached, while
 * watch::results is just read here, so a test fills and clears these shared containers itself.
 */
#include "answers/Watch.h"

#include "game/ui/kit/Screen.h"

#include <cstdlib>
#include <cxxabi.h>
#include <gtest/gtest.h>
#include <memory>

namespace {

// The demangled text is malloc'ed, hence std::free. A symbol that can't be demangled gives null
// and is returned as it is.
std::string plain(const char* symbol) {
    const std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(symbol, nullptr, nullptr, nullptr),
                                                      std::free);
    return name ? name.get() : symbol;
}

// Splits at commas outside angle brackets: "std::map<int, long>, int" gives two types, empty text
// none.
std::vector<std::string> split(const std::string& types) {
    std::vector<std::string> list;
    int depth = 0;
    for (size_t i = 0; i < types.size(); ++i) {
        depth += (types[i] == '<') - (types[i] == '>');
        if (list.empty() || (types[i] == ',' && !depth)) list.emplace_back();
        if (depth || (types[i] != ',' && !(types[i] == ' ' && list.back().empty()))) list.back() += types[i];
    }
    return list;
}

std::string shown(const std::string& type, int64_t value) {
    if (type == "float" || type == "double") ADD_FAILURE() << "a stand-in can't carry a " << type;
    // A bool fills just the low byte of its register; the rest may hold leftovers.
    if (type == "bool") return value & 0xff ? "true" : "false";
    if (type == "int") return std::to_string(int32_t(value));
    if (type == "long") return std::to_string(value);
    if (type.starts_with("std::__cxx11::basic_string")) return *reinterpret_cast<const std::string*>(value);
    if (type.starts_with("std::vector<int")) {
        std::string list;
        for (int element : *reinterpret_cast<const std::vector<int>*>(value))
            list += (list.empty() ? "" : " ") + std::to_string(element);
        return "[" + list + "]";
    }
    if (type == "View") return *reinterpret_cast<const View*>(value) ? "..." : "none";
    return value ? "..." : "none";
}

} // namespace

int64_t watch::called(const char* symbol, const std::array<int64_t, 6>& registers) {
    const std::string function = plain(symbol);
    const size_t open = function.find('(');
    std::string name = function.substr(0, open);
    // A Screen function called on a UI_Item is noted under UI_Item, from the object's dynamic
    // type.
    if (name.starts_with("Screen::") && name != "Screen::endAll") // by the screen that is asked
        name.replace(0, name.find(':'), plain(typeid(*reinterpret_cast<Screen*>(registers[0])).name()));
    reached.insert(name);
    std::string arguments;
    // With :: in the name, register 0 is taken for the object and arguments start at 1. Those past
    // the sixth register are left out.
    size_t at = name.find("::") != name.npos; // after the object
    for (const std::string& type : split(function.substr(open + 1, function.rfind(')') - open - 1)))
        if (at < registers.size())
            arguments += (arguments.empty() ? "" : ", ") + shown(type, registers[at++]);
    const bool onlyAsks = function.ends_with(" const") || name.ends_with("::GetInstance");
    if (!onlyAsks) calls.push_back(name + "(" + arguments + ")");
    const auto result = results.find(name);
    return result == results.end() ? 0 : result->second;
}
