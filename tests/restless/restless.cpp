// RESTLESS_SEED=7 RESTLESS_MINUTES=10 plays another game than the short one of each case, and prints its
// deeds. RESTLESS_PICTURES names a folder for the picture of a dead end. One case a process.
#include "RestlessPlayer.h"

#include "base/JsonView.h"
#include "game/net/BaseCommand.h"
#include "game/net/NetCalls.h"
#include "game/presenter/Answers.h"
#include "march/Front.h"
#include "server/commands/Groups.h"
#include "support/BattlePlayer.h"
#include "support/Governor.h"

#include <gtest/gtest.h>

namespace {

std::string setting(const char* name, const std::string& otherwise) {
    const char* value = std::getenv(name);
    return value ? value : otherwise;
}

void enrich(server::Game& game, server::Player& player) {
    player.umoney = 50'000;
    for (const auto& [id, item] : game.rules.tables.All<GameItem>()) game.giveItem(player, id, 3);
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

enum Mode { SoundLine, BreakingLine, AlteredAnswers };

class Restless : public testing::Test {
protected:
    void play(unsigned ownSeed, Mode mode) {
        const unsigned seed = unsigned(std::stoul(setting("RESTLESS_SEED", std::to_string(ownSeed))));
        dice.seed(seed);
        if (seed % 5 < 2)
            standAtTheFront();
        else
            governACity(seed % 3 != 0);
        if (seed % 2) tour.goToMap();
        if (seed % 4 == 0) goToBattle();
        if (mode == AlteredAnswers) alterAnswers();
        RestlessPlayer player(tour, {seed, mode == BreakingLine, std::getenv("RESTLESS_SEED") != nullptr});
        player.play(60 * std::stod(setting("RESTLESS_MINUTES", "3")));
        std::printf("seed %u touched %zu widgets and saw", seed, player.widgetsTouched());
        for (const std::string& layout : player.layoutsSeen()) std::printf(" %s", layout.c_str());
        std::printf("\n");
    }

    void governACity(bool leadsGroup) {
        Governor(tour, [=](server::Game& game, server::Player& ada, server::City&) {
            enrich(game, ada);
            Governor::addCity(game, ada, "Harbour", 3);
            if (!leadsGroup) return;
            const int64_t id = server::groups::found(game, ada, "Ravens").clubid;
            server::groups::join(game, game.newPlayer("Bob", 1), game.world.groups.at(id));
            game.world.groups.at(id).honour = 5000;
        });
    }

    void standAtTheFront() {
        Front(tour, [](Front&, server::Game& game) { enrich(game, *game.playerNamed("Ada")); });
    }

    void goToBattle() {
        tour.server.with([](server::Game& game) { game.newPlayer("Eve", 2); });
        BattlePlayer general(tour);
        general.enter(general.besiege(
            {.defender = "Eve", .army = {{30101, 900}, {30401, 30}}, .garrison = {{30101, 700}}}));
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
    std::mt19937 dice;
    std::vector<BaseResponse> past;
};

} // namespace

TEST_F(Restless, OnASoundLine) { play(4, SoundLine); }
TEST_F(Restless, WhileTheServerComesAndGoes) { play(1, BreakingLine); }
TEST_F(Restless, WithAlteredAnswers) { play(2, AlteredAnswers); }
