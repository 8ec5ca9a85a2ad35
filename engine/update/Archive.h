#pragma once

#include <string>

namespace eng {

// Unpacks a zip archive into a folder. False, and no file there touched, when it is broken, swells beyond
// reason, finds the disk full, or an entry would land outside the folder or on what isn't an update's there.
bool unpack(const std::string& archive, const std::string& folder);
// Takes away all files that were ever unpacked there. False when there are none.
bool removeUnpacked(const std::string& folder);

} // namespace eng
