// RESTLESS_SEED=7 RESTLESS_MINUTES=10 plays another game than the short one of each case, and prints its
// deeds. RESTLESS_PICTURES names a folder for the picture of a dead end. One case a process.
#include "RestlessPlayer.h"

#include "base/JsonView.h"
#include "game/net/BaseCommand.h"
#include "game/net/NetCalls.h"
#include "support/BattlePlayer.h"
#include "support/Governor.h"
#include "support/GroupPlayer.h"

#include <gtest/gtest.h>

namespace {

std::string setting(const char* name, const std::string& otherwise) {
    const char* value = std::getenv(name);
    return value ? value : otherwise;
}

void enrich(server::Game& game, server::Player& player, server::City&) {
    player.umoney = 50'000;
    for (const auto& [id, item] : game.rules.tables.All<GameItem>()) game.giveItem(player, id, 3);
    Governor::addCity(game, player, "Harbour", 3);
}

// One value somewhere in it goes, or becomes what no server should send.
void spoil(Json::Value& value, std::mt19937& dice) {
    if (!value.empty() && (value.isObject() || value.isArray()) && dice() % 8)
        return spoil(*std::next(value.begin(), int(dice() % value.size())), dice);
    static const Json::Value odd[] = {
        Json::nullValue, Json::arrayValue, Json::objectValue, 0,     -1,     7,
        987654,          INT32_MAX,        INT32_MIN,         1e300, "%s%n", Json::Int64(INT64_MAX)};
    value = odd[dice() % std::size(odd)];
}

class Restless : public testing::Test {
protected:
    void play(unsigned ownSeed, bool lineBreaks) {
        const unsigned seed = unsigned(std::stoul(setting("RESTLESS_SEED", std::to_string(ownSeed))));
        dice.seed(seed);
        if (seed % 3) GroupPlayer::makeGroup(tour.server, "Ravens", {"Ada", "Bob", "Cleo"}, 5000);
        if (seed % 2) tour.goToMap();
        if (seed % 4 == 0) goToBattle();
        RestlessPlayer player(tour, {seed, lineBreaks, std::getenv("RESTLESS_SEED") != nullptr});
        player.play(60 * std::stod(setting("RESTLESS_MINUTES", "1")));
        std::printf("seed %u touched %zu widgets and saw", seed, player.widgetsTouched());
        for (const std::string& layout : player.layoutsSeen()) std::printf(" %s", layout.c_str());
        std::printf("\n");
    }

    void goToBattle() {
        BattlePlayer general(tour);
        general.enter(general.besiege({.army = {{30101, 900}, {30401, 30}}, .garrison = {{30101, 700}}}));
    }

    // Every third answer is spoiled, and now and then an old one comes again, when its screen has long
    // closed.
    void alterAnswers() {
        netCalls.handleAnswer = [this](LoginPresenter& game, const BaseResponse& answer) {
            if (answer.GetCommandId() == cmd::Login) return handleAnswer(game, answer); // or he is a newcomer
            Json::Value message = object({{"CMD_ID", answer.GetCommandId()},
                                          {"CMD_STATUS", answer.GetCommandStatus()},
                                          {"CMD_BODY", answer.GetCommandBody()}});
            if (dice() % 3 == 0)
                for (int i = 0; i < 3; ++i) spoil(message["CMD_BODY"], dice);
            BaseResponse altered;
            altered.Read(writeJson(message));
            handleAnswer(game, altered);
            past.push_back(altered);
            if (dice() % 10 == 0) handleAnswer(game, BaseResponse(past[dice() % past.size()]));
        };
    }
    void TearDown() override { netCalls.handleAnswer = handleAnswer; }

    Tour tour{{.pictures = setting("RESTLESS_PICTURES", "")}};
    Governor ada{tour, enrich};
    const decltype(netCalls.handleAnswer) handleAnswer = netCalls.handleAnswer;
    std::mt19937 dice;
    std::vector<BaseResponse> past;
};

} // namespace

TEST_F(Restless, OnASoundLine) { play(4, false); }

TEST_F(Restless, WhileTheServerComesAndGoes) { play(1, true); }

TEST_F(Restless, WithAlteredAnswers) {
    alterAnswers();
    play(2, false);
}
