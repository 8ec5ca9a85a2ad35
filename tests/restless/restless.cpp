// RESTLESS_SEED=7 RESTLESS_MINUTES=10 plays another game than the short one of each case, and prints its
// deeds. RESTLESS_PICTURES names a folder for the picture of a dead end. One case a process.
#include "RestlessPlayer.h"
#include "Saboteur.h"
#include "support/Bookkeeper.h"

#include <gtest/gtest.h>
#include <optional>

namespace {

std::string setting(const char* name, const std::string& otherwise) {
    const char* value = std::getenv(name);
    return value ? value : otherwise;
}

enum Mode { SoundLine, BreakingLine, AlteredAnswers };

// The seed chooses among these.
constexpr Haunts (*Scenes[])(Tour&) = {scenes::governor, scenes::general, scenes::besieger, scenes::governor,
                                       scenes::general,  scenes::recruit, scenes::newcomer};

class Restless : public testing::Test {
protected:
    explicit Restless(double speed = 60)
        : tour{{.pictures = setting("RESTLESS_PICTURES", ""), .speed = speed}} {}
    static void SetUpTestSuite() { setenv("TZ", "UTC", 1); } // the days begin alike everywhere

    void play(unsigned ownSeed, Mode mode) {
        const unsigned seed = unsigned(std::stoul(setting("RESTLESS_SEED", std::to_string(ownSeed))));
        RestlessPlayer player(tour, Scenes[seed % std::size(Scenes)](tour),
                              {seed, mode == BreakingLine, std::getenv("RESTLESS_SEED") != nullptr});
        std::optional<Saboteur> saboteur;
        if (mode == AlteredAnswers) saboteur.emplace(tour, seed);
        player.play(60 * std::stod(setting("RESTLESS_MINUTES", "3")));
        if (saboteur) std::printf("spoiled answers: %s\n", saboteur->tally().c_str());
        std::printf("seed %u touched %zu widgets and saw", seed, player.widgetsTouched());
        for (const std::string& layout : player.layoutsSeen()) std::printf(" %s", layout.c_str());
        std::printf("\n");
    }

    // He passes over a way that is barred, so nothing else would tell that a screen has moved its buttons.
    void expectTheWaysOf(const Haunts& haunts) {
        RestlessPlayer player(tour, haunts, {});
        for (const Haunt& haunt : haunts) {
            tour.until([&] { return player.headsHome(); }, "he is home before " + haunt.layout, 60);
            player.visit(haunt);
            tour.opens(haunt.layout);
            if (tour.faults()) return tour.shot("lost");
        }
        tour.rig->log();
    }

    Tour tour;
};

// At the pace by which the game counts.
struct RestlessRuler : Restless {
    RestlessRuler() : Restless(1) {}
};

} // namespace

TEST_F(Restless, OnASoundLine) { play(7, SoundLine); }
TEST_F(Restless, WhileTheServerComesAndGoes) { play(1, BreakingLine); }
TEST_F(Restless, WithAlteredAnswers) { play(2, AlteredAnswers); }

// Between two of his busy minutes he keeps quiet, and then hours pass.
TEST_F(RestlessRuler, KeepsHisBooks) {
    const unsigned seed = unsigned(std::stoul(setting("RESTLESS_SEED", "1")));
    RestlessPlayer player(tour, scenes::ruler(tour),
                          {.seed = seed, .tells = std::getenv("RESTLESS_SEED") != nullptr});
    Bookkeeper books(tour);
    std::mt19937 dice(seed);
    const double hours[] = {0, 1, 4, 9};
    for (int day = 0; day < std::stoi(setting("RESTLESS_MINUTES", "3")); ++day) {
        player.play(60);
        tour.until([&] { return player.headsHome(); }, "he is home", 120);
        tour.run(60);
        books.balance();
        const double away = hours[dice() % std::size(hours)] * 3600;
        dice() % 2 ? tour.leave(away) : tour.rig->setTime(tour.rig->time() + away);
    }
}

TEST_F(Restless, KnowsHisCity) { expectTheWaysOf(scenes::governor(tour)); }
TEST_F(Restless, KnowsHisFront) { expectTheWaysOf(scenes::general(tour)); }
