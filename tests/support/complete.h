#pragma once

#include "engine/host/Rig.h"

#include <gtest/gtest.h>

// For a fixture's end: a wrong tag or a picture that isn't there fails the test.
inline void expectNothingMissing(eng::Rig* rig) {
    for (const std::string& line : rig ? rig->takeMissing() : std::vector<std::string>())
        ADD_FAILURE() << line;
}
