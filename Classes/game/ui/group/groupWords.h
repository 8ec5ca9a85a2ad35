#pragma once

#include <cstdint>
#include <string>

// A code is a number x 10000 + the title's id: "No.3 Brigade". "-" for a title that the tables lack.
std::string groupTitleText(int64_t code);
std::string playerTitleText(int64_t code);
std::string postText(int post, const std::string& unknown = " ");
std::string ageText(int64_t seconds); // "3h ago"

// A stranger's words as one harmless line of so many characters at most: nothing in it breaks the line or
// turns its direction.
std::string oneLine(const std::string& words, size_t longest = 200);
