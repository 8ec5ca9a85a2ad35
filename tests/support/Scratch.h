#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

// A new folder that goes with this object.
struct Scratch {
    Scratch() {
        if (!mkdtemp(path.data())) std::abort();
    }
    ~Scratch() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
    Scratch(const Scratch&) = delete;

    std::string path = std::filesystem::temp_directory_path() / "qv7_test.XXXXXX";
};
