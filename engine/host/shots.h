#pragma once

#include <string>

namespace eng {

// For authors of layouts: draws every layout file of the package alone, hidden parts and templates too, into one PNG
// each in this folder. Labels without a text show their tag. Answers the exit status.
int takeShots(const std::string& folder);

}  // namespace eng
