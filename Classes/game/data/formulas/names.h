#pragma once

#include <cstddef>
#include <cstdint>
#include <string_view>

// What commanders, groups and cities may be called.
namespace formulas {

constexpr size_t LongestName = 6;

// Letters and digits that everybody sees, since the game's fonts have them, and the six signs between Z and
// a.
bool isNameSign(char32_t sign);
// One to six of them, a letter or digit among them.
bool isName(std::string_view text);
// Whether a reader could take the one for the other. Signs that names can't have any more count for nothing.
bool looksLike(std::string_view name, std::string_view other);

} // namespace formulas
