/*
 * Plays one long war in a single test, with one player driving the real client and two others
 * sending bare requests to the same local server. The fixture arranges groups, cities and armies
 * before play begins. Each phase then sends troops, lets the time of their march pass with wait
 * and calls expectOneTruth, which compares client and server. Nothing is reset between phases, so
 * every march and agreement builds on the outcome of those before it and their order matters.
 */
#include "support/Bookkeeper.h"
#include "support/Front.h"

#include "game/data/formulas/groups.h"
#include "game/ui/kit/kit.h"
#include "server/commands/Groups.h"
#include "support/IntelPlayer.h"

#include <gmock/gmock.h>

using namespace testing;
using namespace server;

namespace {

struct Remote : Client {
    Remote(LocalServer& server, const char* name) : Client(server) { enter(name); }

    // The city id and the road are read from the server's own world, so a Remote needs no map. The
    // reference to the city is used only inside the callback, and the request goes out after it
    // has returned.
    void send(LocalServer& world, int from, int to, int errand, const Counts& army) {
        Json::Value order = object({{"tat", errand}});
        world.with([&](Game& game) {
            const City& home = *game.cityAt(Front::Europe, from);
            order["cid"] = Json::Int64(home.cityid);
            order["tglist"] = toJson(game.road({.cid = home.cityid, .mid = home.map, .cell = from}, to));
        });
        for (const auto& [unit, count] : army)
            order["alist"].append(object({{"aid", int(unit)}, {"anum", count}}));
        get(cmd::TroopMove, order);
    }
    int honour() { return get(cmd::RefreshData, object({{"ropid", 0}}))["honer"].asInt(); }
};

// Ada plays the game itself. Dee, whose group is at war with hers, and Bob, her ally, send requests.
struct Evening : Test {
    // Members are built in this order: the tour first, since its server is handed to the Remotes,
    // then Bob and Dee, and only then Front with prepare.
    Tour tour{{.home = "", .pictures = "", .speed = 1, .peopled = false}};
    Remote bob{tour.server, "Bob"}, dee{tour.server, "Dee"};
    Front ada{tour, prepare};
    Bookkeeper books{tour};
    int64_t anvils = 0, wolves = 0;

    Evening() {
        // The ids can be read only here, after ada is built, because prepare founds the Wolves.
        tour.server.with("Ada", [&](Game&, Player& player) { anvils = player.clubid; });
        tour.server.with("Dee", [&](Game&, Player& player) { wolves = player.clubid; });
    }
    ~Evening() override { EXPECT_EQ(tour.faults(), 0); }

    static void prepare(Front& front, Game& game) {
        Player &ada = *game.playerNamed("Ada"), &dee = *game.playerNamed("Dee");
        ada.ptlist.clear();
        dee.ptlist.clear();
        Group& wolves = groups::found(game, dee, "Wolves");
        // War is stored in each group separately, so both lists are set; one alone would make it
        // one-sided.
        wolves.wars = {ada.clubid};
        game.world.groups.at(ada.clubid).wars = {wolves.clubid};
        for (int cell : {front.home, front.enemys, front.friends}) {
            City& city = *game.cityAt(Front::Europe, cell);
            city.blist.push_back({game.world.newId(), 11303});
            if (cell != front.home) city.armies = {{Rifles, 1000}, {Tanks, 500}};
            for (int building : {10310, 10905})
                city.blist.push_back({game.world.newId(), building, 520, 696});
            city.stock = {50000, 50000, 50000, 50000, 50000};
        }
    }

    // Splits a long absence into pieces of at most 500 seconds: 1200 becomes 500, 500 and 200. The
    // 25 seconds awake follow once, at the end.
    void wait(double seconds) {
        for (; seconds > 0; seconds -= 500) tour.leave(std::min(seconds, 500.));
        tour.run(25); // the regular news
    }
    void agree(int dipop, Client& who, int64_t with) {
        who.get(cmd::ClubDiplomacy, object({{"dipop", dipop}, {"dipcid", Json::Int64(with)}}));
    }

    // What the game has of her is what the server has, and each hears the same of the others.
    void expectOneTruth(const char* when) {
        SCOPED_TRACE(when);
        books.balance();
        EXPECT_EQ(tour.faults(), 0);
        tour.server.with(
            "Ada", [](Game&, Player& player) { EXPECT_EQ(self().getPlayerDesignation(), player.design); });
        const Json::Value top = object({{"tt", 8}, {"TOPTEN_PAGE", 1}});
        EXPECT_EQ(bob.get(cmd::TopClub, top)["TOPTEN_STRING"], dee.get(cmd::TopClub, top)["TOPTEN_STRING"]);
    }
    // Copies the newest report out of the callback. The player must already have one, as back()
    // needs a list that is not empty.
    Intel last(const char* name) {
        Intel event;
        tour.server.with(name, [&](Game&, Player& player) { event = player.past.back(); });
        return event;
    }
};

TEST_F(Evening, OfWarEndsWithTheSameNumbersForEverybody) {
    expectOneTruth("before");
    // Bob's men get 300 seconds to arrive before Dee's tanks set out, so he shares in the defence,
    // its report and its honour.
    bob.send(tour.server, ada.friends, ada.home, Troop::Station, {{Rifles, 500}});
    wait(300);
    dee.send(tour.server, ada.enemys, ada.home, Troop::Rob, {{Tanks, 300}});
    wait(1200);
    expectOneTruth("after the defence");
    for (const char* each : {"Bob", "Dee"}) EXPECT_EQ(last(each).uicid, last("Ada").uicid) << each;
    EXPECT_GT(bob.honour(), 0);

    IntelPlayer reader(tour);
    reader.openMenu(IntelPlayer::Reports);
    reader.openRow(0);
    tour.shot("defence");
    reader.back();
    reader.closeMenu();

    // The attack must leave before peace is made: the test wants a troop whose war ends while it
    // is on the road, which then reports that it fled.
    dee.send(tour.server, ada.enemys, ada.home, Troop::Conquer, {{Tanks, 200}});
    agree(diplomacy::AskPeace, dee, anvils);
    int64_t request = 0;
    // Invites are ordered by id, so the last key belongs to the request Dee has just made.
    tour.server.with([&](Game& game) { request = game.world.invites.rbegin()->first; });
    hub().DoClubDiplomacy(anvils, request, diplomacy::MakePeace, 0);
    wait(1200);
    expectOneTruth("at peace");
    EXPECT_EQ(last("Dee").uitype, Intel::FleeReport);

    agree(diplomacy::War, dee, anvils);
    wait(30);
    ada.send(ada.enemys, tool::Conquer, {{HeavyTanks, 80}, {Tanks, 400}});
    wait(1500);
    expectOneTruth("after the conquest");
    EXPECT_EQ(self().cityList.size(), 2u);
    EXPECT_EQ(last("Ada").uicid, last("Dee").uicid);
    tour.shot("conquest");

    tour.expect("143"); // an account that is known
    tour.chooseAccount("Dee");
    hub().restartGame(false);
    tour.takeUp();
    tour.run(60);
    // The loser's client is now checked against the server too, with a Bookkeeper made for her
    // name.
    Bookkeeper(tour, "Dee").balance();
    tour.shot("loser");
}

} // namespace
