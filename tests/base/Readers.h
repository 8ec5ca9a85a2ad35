#pragma once

#include <string>
#include <vector>

// Everything in the base library that reads what comes from outside. Each takes any bytes without harm, and
// aborts when something it could read doesn't survive being written and read again. Samples lie in
// corpus/NAME.
struct Reader {
    const char* name;
    void (*read)(const std::string& bytes);
};

extern const std::vector<Reader> readers;
