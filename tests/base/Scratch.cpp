// The tests write their files, and the library its log, into a folder of their own.
#include <filesystem>

#include <gtest/gtest.h>

#include "base/CKqLog.h"

namespace {

class Scratch : public testing::Environment {
    void SetUp() override {
        std::string name = (access("/dev/shm", W_OK) ? testing::TempDir() : "/dev/shm/") + "base-XXXXXX";
        ASSERT_TRUE(mkdtemp(name.data()));
        folder = name;
        std::filesystem::current_path(folder);
        debug_out().m_bEcho = 0;
    }
    void TearDown() override {
        std::filesystem::current_path("/");
        std::filesystem::remove_all(folder);
    }

    std::filesystem::path folder;
};

auto* const scratch = testing::AddGlobalTestEnvironment(new Scratch);

} // namespace
