// What happens by itself must come to be seen by itself: the books are held a quiet minute after it.
#include "game/ui/kit/kit.h"
#include "support/Bookkeeper.h"
#include "support/Front.h"
#include "support/Governor.h"
#include "support/GroupPlayer.h"

#include <gtest/gtest.h>

using server::City;
using server::Game;
using server::Timer;
using server::Troop;

namespace {

constexpr int Hour = 3600, Builders = 7, Neutrality = 14;

// Each test changes the server's world behind the game's back or plays by touches, and then has
// the books balanced. As books is declared after tour, it is destroyed before the tour it was made
// with.
class Books : public testing::Test {
protected:
    // Fixes the time zone before the first tour of the suite, so that local times don't depend on
    // the machine.
    static void SetUpTestSuite() { setenv("TZ", "UTC", 1); }

    // The first call opens the books unless the test has done so, and later calls go on with the
    // same ones. The minute passes before the balance, so news has that long to reach the game.
    void expectTheWorldAsItIs() {
        if (!books) books.emplace(tour);
        tour.run(60);
        books->balance();
    }
    // Jumps to the arrival instead of playing through the march: tftime is in milliseconds, so
    // 90,000 ahead moves the clock by 90 seconds. The second after it lets the game and the server
    // act on it. The troop must still be on its way, or at() throws.
    void arrive(int64_t troop) {
        double left = 0;
        change([&](Game& game, server::Player&) {
            left = double(game.world.troops.at(troop).tftime - game.now()) / 1000;
        });
        tour.rig->setTime(tour.rig->time() + left);
        tour.run(1);
    }
    void change(const std::function<void(Game&, server::Player&)>& call) { tour.server.with("Ada", call); }

    Tour tour{{.speed = 1, .peopled = false}};
    std::optional<Bookkeeper> books;
};

} // namespace

TEST_F(Books, KnowAConqueredCity) {
    Front ada(tour);
    change([&](Game& game, server::Player& player) {
        player.design = 1108;
        // Without a garrison the hundred rifles meet no defenders there.
        game.cityAt(Front::Europe, ada.enemys)->armies.clear();
        Front::camp(game, ada.home, ada.enemys, Troop::Conquer, {{Rifles, 100}});
    });
    expectTheWorldAsItIs();
}

TEST_F(Books, KnowWhatTroopsBringAndTake) {
    Front ada(tour);
    change([&](Game& game, server::Player&) {
        Front::camp(game, ada.home, ada.home, Troop::Withdraw, {{Rifles, 2000}}).cargo = {.crop = 15000};
    });
    expectTheWorldAsItIs();
    // The second half starts from books that have just balanced, so a difference after it comes
    // from the robbers. Her own garrison is taken away first, which leaves the city open to them.
    change([&](Game& game, server::Player& player) {
        game.city(player, player.uccid)->armies.clear();
        Front::camp(game, ada.enemys, ada.home, Troop::Rob, {{Rifles, 2000}});
    });
    expectTheWorldAsItIs();
}

TEST_F(Books, KnowWhatAFriendBrings) {
    Front ada(tour);
    change([&](Game& game, server::Player&) {
        Front::camp(game, ada.friends, ada.home, Troop::Transport, {{Rifles, 900}}).cargo = {.steel = 15000};
    });
    expectTheWorldAsItIs();
}

TEST_F(Books, KnowThePowerOfEveryCityAtOnce) {
    Governor ada(tour, [](Game& game, server::Player& player, City& capital) {
        City& harbour = Governor::addCity(game, player, "Harbour", 3);
        harbour.blist = capital.blist;
        // The copied list still bears the capital's ids; each building needs its own, or two
        // cities would share them.
        for (server::Building& building : harbour.blist) building.buid = game.world.newId();
        harbour.armies = {{Rifles, 5000}};
    });
    // Opened and balanced before the touches, so that the later check compares with the state
    // before them.
    books.emplace(tour);
    books->balance();
    ada.tap("ui_hud:1020");
    ada.tap("ui_menu:38000/5000/525/1");
    ada.tap("ui_menu:38000/5000/525/1/60/64");
    expectTheWorldAsItIs();
}

// And what they are worth, until she has been expelled.
TEST_F(Books, KnowTheGroupsTechnologies) {
    Governor ada(tour, [](Game& game, server::Player& player, City&) {
        server::Group& owls = server::groups::found(game, game.newPlayer("Otto", 1), "Owls");
        owls.honour = 24000;
        server::groups::join(game, player, owls);
    });
    const std::string factory = "ui_armsfactory:31000/";
    std::vector<int64_t> times;
    // Checks the books, orders 100 units and compares the time shown with the one the server has
    // set. It waits until that work is done, so the next call finds the factory without it. The
    // three calls run without techniques, with all of them, and after she has left the group.
    const auto train = [&] {
        expectTheWorldAsItIs();
        ada.enter(HUD::ArmyFactory);
        ada.tap(factory + "2000/30101/1");
        tour.enterNumber(factory + "20000/6", 100);
        const std::string shown = tour.text(factory + "20000/2");
        ada.tap(factory + "8");
        const Timer work = ada.capital().tlist.front(); // the largest share
        times.push_back((work.tftime - work.tbtime) / 1000);
        EXPECT_EQ(shown, durationText(times.back()));
        ada.leave();
        ada.wait(double(times.back()));
    };
    train();
    change([](Game& game, server::Player& player) { // another member has finished them all
        // Written straight into the server's group, so the game has to learn of it without having
        // asked.
        for (const auto& [id, tech] : game.rules.tables.All<GameGroupTech>())
            game.world.groups.at(player.clubid).techs.insert(id);
    });
    train();
    change([](Game& game, server::Player& player) { server::groups::leave(game, player); });
    train();
    EXPECT_LT(times[1], times[0]);
    // Exactly the first time again, so nothing of the group's techniques lingers.
    EXPECT_EQ(times[2], times[0]);
}

TEST_F(Books, CountTheTimeOnce) {
    Governor ada(tour, [](Game&, server::Player&, City& city) { city.stock = {100, 100, 100, 100, 100}; });
    // Each span passes twice, first while the game is left and then while it runs, so counting an
    // absence double or not at all would show. Apart from the quiet minutes that makes 2 * (8 + 3)
    // = 22 hours.
    for (const int hours : {8, 3}) {
        tour.leave(hours * Hour);
        expectTheWorldAsItIs();
        ada.wait(hours * Hour);
        expectTheWorldAsItIs();
    }
}

TEST_F(Books, PayTheOfficers) {
    Governor ada(tour, [](Game&, server::Player& player, City& city) {
        city.stock.gold = 9000;
        for (server::Officer& officer : player.officers) officer.lv = 12;
    });
    ada.wait(3 * Hour);
    expectTheWorldAsItIs();
}

TEST_F(Books, KnowWhichPoliciesAndWarsAreOver) {
    Front ada(tour);
    change([](Game& game, server::Player& player) {
        game.enact(player, Builders, 600'000);
        game.declareWar(*game.playerNamed("Cy"), player);
    });
    expectTheWorldAsItIs();
    // The first check comes a minute after the change, the second after 60 + 600 + 60 = 720
    // seconds.
    tour.run(600);
    expectTheWorldAsItIs();
}

// The capital pays, and the player looks at another city.
TEST_F(Books, OfferNoResearchThatTheCapitalCantPay) {
    Governor ada(tour, [](Game& game, server::Player& player, City& capital) {
        // The exchange hands the capital's whole stock to the harbour and leaves the capital with
        // nothing, so a check against the wrong city would let the research pass.
        Governor::addCity(game, player, "Harbour", 3).stock = std::exchange(capital.stock, {});
        server::groups::found(game, player, "Ravens").honour = 24000;
    });
    books.emplace(tour);
    ada.tap("ui_hud:1020");
    ada.tap("ui_menu:38000/5000/525/1");
    ada.tap("ui_menu:38000/5000/525/1/60/64");
    GroupPlayer(tour).openGroup();
    tour.run(1);
    ada.tap("ui_guild_new:4/4000");
    ada.tap("ui_guildtec:10000/1/800");
    ada.tap("ui_guildtec:30000/3000/800");
    // The refusal has to name what the capital lacks, though the harbour in view has been given
    // its stock.
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::NoCrop));
}

// -- By touches

TEST_F(Books, AConqueredCityIsEntered) {
    Front ada(tour, [](Front& front, Game& game) {
        game.playerNamed("Ada")->design = 1108;
        City& city = *game.cityAt(Front::Europe, front.enemys);
        city.armies.clear();
        city.stock = {5000, 5000, 5000, 5000, 5000};
    });
    // The troop is sent by touches and send returns its id, by which arrive finds it on the
    // server.
    arrive(ada.send(ada.enemys, tool::Conquer, {{Rifles, 100}}));
    expectTheWorldAsItIs();
    ada.use(ada.enemys, tool::MakeCurrent);
    // The switch needs an answer from the server, so the test waits for the name before it enters
    // the city.
    tour.until([&] { return currentCity() && currentCity()->name == "Dorn"; }, "the city is the current one");
    tour.run(1);
    tour.goToCity();
    expectTheWorldAsItIs();
}

TEST_F(Books, ABaseIsGivenUpWithItsLands) {
    // Set by the lambda while Front is being built, so it holds the real cell once ada exists.
    int base = 0;
    Front ada(tour, [&](Front& front, Game& game) {
        base = front.home + cellAt(4, 3);
        game.found(*game.playerNamed("Ada"), Front::Europe, base, 411, City::Base, "Watch");
    });
    ada.use(base, tool::Abandon);
    tour.answerBox(true);
    expectTheWorldAsItIs();
}

TEST_F(Books, ATroopGoesIntoABaseAndComesOut) {
    int base = 0;
    Front ada(tour, [&](Front& front, Game& game) {
        base = front.home + cellAt(4, 3);
        game.found(*game.playerNamed("Ada"), Front::Europe, base, 411, City::Base, "Watch");
    });
    arrive(ada.send(base, tool::Dispatch, {{Rifles, 300}}));
    expectTheWorldAsItIs();
    ada.use(base, tool::MakeCurrent);
    tour.until([&] { return currentCity() && currentCity()->name == "Watch"; },
               "the base is the current one");
    tour.run(1);
    // Sent from the base, which has become the current city, so the hundred are taken from the 300
    // that came in.
    arrive(ada.send(ada.home, tool::Dispatch, {{Rifles, 100}}));
    expectTheWorldAsItIs();
    change([&](Game& game, server::Player&) {
        // 300 went in and 100 came out. The server's own count is asked here, as balanced books
        // alone wouldn't prove the number.
        EXPECT_EQ(game.cityAt(Front::Europe, base)->armies[Rifles], 200);
    });
}
