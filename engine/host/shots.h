#pragma once

#include <string>

namespace eng {

// For authors of layouts: draws every layout file of the package alone into a PNG in this folder, and each of
// its hidden parts over it into another, "ui_login-53.png". Labels without a text show their tag. Answers the
// exit status.
int takeShots(const std::string& folder);

} // namespace eng
