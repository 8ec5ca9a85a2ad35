#pragma once

#include <string>

// Who wears a uniform or flies a flag has a picture a side, "NAME1.png" for the Allies and "NAME2.png" for
// the Axis. This is the one for the player's own side.
std::string sidePicture(const std::string& name);
