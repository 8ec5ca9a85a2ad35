/*
 * Feeds damaged samples to every reader in the shared table, each reader being a test of its own
 * with a corpus folder of the same name. A reader reports trouble by ending the process, so
 * surviving the calls is the test itself and their results aren't looked at.
 */
#include <filesystem>
#include <fstream>
#include <random>

#include <gtest/gtest.h>

#include "Readers.h"
#include "base/CKqLog.h"
#include "support/folders.h"

// Every sample whole, cut at every length, with a flipped bit in every byte, and with seeded heavier damage.
class Damage : public testing::TestWithParam<Reader> {};

TEST_P(Damage, IsSurvived) {
    debug_out().m_bLogFile = debug_out().m_bErrFile = debug_out().m_bWrnFile = 0;
    std::mt19937 random(1944);
    int samples = 0;
    for (auto& entry : std::filesystem::directory_iterator(testsFolder() + "/base/corpus/" +
                                                           std::string(GetParam().name))) {
        std::ifstream file(entry.path(), std::ios::binary);
        std::string sample(std::istreambuf_iterator<char>(file), {});
        // An empty sample would also make the remainder by sample.size() below a division by zero.
        ASSERT_FALSE(sample.empty());
        ++samples;
        GetParam().read(sample);
        for (size_t i = 0; i < sample.size(); ++i) {
            GetParam().read(sample.substr(0, i));
            std::string flipped = sample;
            flipped[i] ^= char(1 << random() % 8);
            GetParam().read(flipped);
        }
        for (int i = 0; i < 200; ++i) {
            std::string damaged = sample;
            for (int hits = 1 + random() % 4; hits--;) {
                // Takes out up to 3 bytes and puts in up to 7 from elsewhere in the sample; the
                // place may be the very end. A short text can become empty, hence the check before
                // the next remainder.
                damaged.replace(random() % (damaged.size() + 1), random() % 4, sample,
                                random() % sample.size(), random() % 8);
                if (!damaged.empty()) damaged[random() % damaged.size()] = char(random());
            }
            GetParam().read(damaged);
        }
    }
    // An empty folder would otherwise pass without testing anything.
    EXPECT_GT(samples, 0);
}

// The reader's name becomes part of the test's name, so it may hold just letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(Readers, Damage, testing::ValuesIn(readers),
                         [](auto& info) { return std::string(info.param.name); });
