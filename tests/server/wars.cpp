#include "server/Marches.h"

#include "game/data/GridType.h"
#include "game/data/formulas/groups.h"
#include "server/commands/Groups.h"

namespace {

// Bob stands before Ada's city, where Cy has sent her his men.
struct Wars : Marches {
    Client cy{server};
    int64_t guests = 0, fight = 0;
    enum : int64_t { Colonel = 901, Mayor };

    Wars() {
        cy.enter("Cy");
        server.with([&](Game& game) {
            City& own = game.world.cities.at(home);
            own.blist.push_back({game.world.newId(), series::Embassy * 100 + 5});
            settle(game, *game.player(cy.player), famous + 8 * 600);
            Group& friends = groups::found(game, *game.player(ada.player), "Friends");
            groups::join(game, *game.player(cy.player), friends);
            groups::found(game, *game.player(bob.player), "Foes");
            for (const int64_t id : {Colonel, Mayor})
                game.player(ada.player)->officers.push_back({.offiid = id, .cityid = home});
            own.mofficer = Colonel;
            own.mayorid = Mayor;
        });
    }
    void sendGuests(const Counts& army) {
        server.with([&](Game& game) {
            City& city = *game.cities(*game.player(cy.player)).front();
            guests = game.setOut({.cid = city.cityid, .tat = Troop::Station, .army = army},
                                 {city.cell, game.world.cities.at(home).cell})
                         .tid;
        });
        server.pass(3600);
    }
    void attack(int errand, const Counts& army) {
        beAtWar();
        server.with([&](Game& game) {
            const City& from = game.world.cities.at(theirs);
            Troop& troop = game.setOut({.cid = theirs, .tat = errand, .army = army},
                                       {from.cell, game.world.cities.at(home).cell});
            troop.tftime = game.now();
        });
        server.pass(1);
        fight =
            look([](Game& game) { return game.world.fights.empty() ? 0 : game.world.fights.begin()->first; });
    }
    std::vector<Intel> past(const Client& of) {
        return look([&](Game& game) { return game.player(of.player)->past; });
    }
    int32_t honour(const Client& of) {
        return look([&](Game& game) { return game.player(of.player)->honer; });
    }
    Counts wounded(const Client& of) {
        return look([&](Game& game) { return game.cities(*game.player(of.player)).front()->wounded; });
    }
};

TEST_F(Wars, an_ally_who_helps_to_defend_has_his_part_in_everything) {
    server.with([&](Game& game) { game.world.cities.at(home).armies = {{Rifles, 100}, {Pillbox, 50}}; });
    sendGuests({{Rifles, 300}, {Tanks, 100}});
    attack(Troop::Conquer, {{Tanks, 400}});
    server.with([&](Game& game) { game.world.cities.at(home).armies[Rifles] += 1000; }); // recruits
    server.pass(3600);

    EXPECT_THAT(city(home).armies, ElementsAre(Pair(Rifles, 1000))) << "who didn't fight didn't fall";
    EXPECT_THAT(wounded(ada), ElementsAre(Pair(Rifles, 20))) << "no pillbox goes to hospital";
    EXPECT_THAT(wounded(cy), ElementsAre(Pair(Rifles, 60), Pair(Tanks, 20)));
    EXPECT_THAT(honour(cy), AllOf(Gt(honour(ada) / 2), Lt(honour(ada))));
    for (const Client* each : {&ada, &bob, &cy})
        EXPECT_THAT(past(*each),
                    Contains(AllOf(Field(&Intel::uicid, fight), Field(&Intel::uiwinner, bob.player))));
}

TEST_F(Wars, who_falls_is_gone_though_the_attackers_home_falls_meanwhile) {
    server.with([&](Game& game) { game.world.cities.at(home).armies = {{Rifles, 100}, {Pillbox, 50}}; });
    attack(Troop::Conquer, {{Tanks, 400}});
    server.with([&](Game& game) { game.loseCity(*game.player(bob.player), game.world.cities.at(theirs)); });
    server.pass(3600);
    EXPECT_THAT(city(home).armies, IsEmpty());
    EXPECT_EQ(city(home).owner, ada.player);
}

TEST_F(Wars, who_loses_his_last_city_reads_that_it_was_a_city) {
    server.with([&](Game& game) {
        game.world.cities.at(home).armies = {};
        game.player(bob.player)->design = 1108;
    });
    attack(Troop::Conquer, {{Tanks, 400}});
    server.pass(3600);
    EXPECT_FALSE(look([&](Game& game) { return game.world.cities.contains(home); }));
    EXPECT_THAT(past(ada), ElementsAre(Field(&Intel::ttype, ground::City)));
}

TEST_F(Wars, who_stands_in_the_line_cant_leave_and_others_may) {
    const int32_t wild = city(home).cell + 3;
    Json::Value led = march(Troop::Rob, wild, {{Tanks, 1}});
    led["off1"] = Colonel;
    server.with([&](Game& game) { game.world.cities.at(home).defence = {Rifles}; });
    attack(Troop::Rob, {{Tanks, 400}});
    EXPECT_EQ(refusal(march(Troop::Rob, wild, {{Tanks, 100}})), 0) << "robbers meet only the riflemen";
    EXPECT_EQ(refusal(march(Troop::Rob, wild, {{Rifles, 6000}})), 13);
    EXPECT_EQ(refusal(led), 5);
    server.pass(3600);
    EXPECT_EQ(refusal(led), 0);
}

TEST_F(Wars, peace_brings_troops_home_and_ends_battles) {
    const auto group = [&](const Client& of) {
        return Json::Int64(look([&](Game& game) { return game.player(of.player)->clubid; }));
    };
    const auto negotiate = [&](Client& who, int step, Json::Value with) {
        who.get(cmd::ClubDiplomacy, object({{"dipop", step}, {"dipcid", with}}));
    };
    const auto makePeace = [&] {
        negotiate(ada, diplomacy::AskPeace, group(bob));
        const int64_t request = look([](Game& game) { return game.world.invites.rbegin()->first; });
        negotiate(bob, diplomacy::MakePeace, Json::Int64(request));
    };
    const auto armies = city(theirs).armies;
    for (const bool arrived : {false, true}) {
        negotiate(ada, diplomacy::War, group(bob));
        server.with([&](Game& game) {
            game.player(bob.player)->past.clear();
            const City& from = game.world.cities.at(theirs);
            game.setOut({.cid = theirs, .tat = Troop::Conquer, .army = {{Tanks, 400}}},
                        {from.cell, game.world.cities.at(home).cell});
        });
        while (arrived && look([](Game& game) { return game.world.fights.empty(); })) server.pass(10);
        makePeace();
        server.pass(3600);
        EXPECT_EQ(city(theirs).armies, armies);
        EXPECT_THAT(past(bob),
                    ElementsAre(Field(&Intel::uitype, arrived ? Intel::ConquestReport : Intel::FleeReport)));
    }
}

TEST_F(Wars, an_officer_who_moves_gives_up_his_post) {
    server.with([&](Game& game) {
        Player& player = *game.player(ada.player);
        const int32_t cell = game.world.cities.at(home).cell;
        const City& base = game.found(player, Game::Europe, cell + 600 * 3, 411, City::Base, "Watch");
        game.setOut({.cid = home, .officers = {Mayor}, .tat = Troop::Dispatch, .army = {{Rifles, 1}}},
                    {cell, base.cell});
    });
    server.pass(3600);
    EXPECT_EQ(city(home).mayorid, 0);
    EXPECT_EQ(city(home).mofficer, Colonel);
}

} // namespace
