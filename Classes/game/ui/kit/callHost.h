#pragma once

#include "engine/core/log.h"
#include "engine/host/host.h"

// Calls a static method of the activity around the game.
inline void callHost(const char* method, const char* signature, const std::vector<std::string>& arguments) {
    const bool called = eng::host::call("com/vemlo/qv7/MyNativeActivity", method, signature, arguments);
    eng::logLine(called ? "Share function" : "function share was not found");
    if (called) eng::logLine("function share() was called");
}
