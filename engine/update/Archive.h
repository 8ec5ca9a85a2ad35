#pragma once

#include <string>

namespace eng {

// Unpacks a zip archive into a folder. False, and nothing written, when it is broken or an entry would land
// outside the folder or on the settings kept there.
bool unpack(const std::string& archive, const std::string& folder);

} // namespace eng
