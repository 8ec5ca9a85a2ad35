/*
 * Plays out wars among three players on a server whose clock the tests move themselves, and checks
 * what is left behind: the fallen and wounded, the reports, the posts of officers and the places
 * of cities. The fixture puts Ada and Cy into one group and Bob into another, so that a helper and
 * an enemy are at hand. A test arranges cities by reaching into the game through server.with,
 * starts a march or a battle, and lets time go by with server.pass. The outcome is read back
 * through look or through a client's own requests.
 */
#include "server/Marches.h"

#include "game/data/GridType.h"
#include "game/data/formulas/groups.h"
#include "game/data/formulas/land.h"
#include "server/commands/Groups.h"
#include "server/settlers.h"

namespace {

// Bob stands before Ada's city, where Cy has sent her his men.
struct Wars : Marches {
    Client cy{server};
    // The id of the troop that sendGuests() sent last and of the battle that attack() opened; 0
    // stands for none.
    int64_t guests = 0, fight = 0;
    enum : int64_t { Colonel = 901, Mayor };

    // A building's id is its series times 100 plus its level, so Ada's city gets an Embassy of
    // level 5. Both officers are entered twice, in Ada's own list and in a post of her city; a
    // test that moves one of them can compare the two posts afterwards.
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
    // The army comes out of Cy's first city. The hour that passes is enough for it to be camping
    // at Ada's when the method returns, so a battle opened after that finds the guests in place.
    void sendGuests(const Counts& army) {
        server.with([&](Game& game) {
            City& city = *game.cities(*game.player(cy.player)).front();
            guests = game.setOut({.cid = city.cityid, .tat = Troop::Station, .army = army},
                                 {city.cell, game.world.cities.at(home).cell})
                         .tid;
        });
        server.pass(3600);
    }
    // Opens a battle at Ada's city and returns about a second into it, with its id in fight.
    // Whatever the city should defend itself with must be set before the call, because what is
    // added later doesn't take part.
    void attack(int errand, const Counts& army) {
        beAtWar();
        server.with([&](Game& game) {
            const City& from = game.world.cities.at(theirs);
            Troop& troop = game.setOut({.cid = theirs, .tat = errand, .army = army},
                                       {from.cell, game.world.cities.at(home).cell});
            // Brings the arrival forward to this moment, so that no marching time has to pass; the
            // second that follows lets the game handle it.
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
    // Looks into the player's first city alone.
    Counts wounded(const Client& of) {
        return look([&](Game& game) { return game.cities(*game.player(of.player)).front()->wounded; });
    }
};

TEST_F(Wars, AnAllyWhoHelpsToDefendHasHisPartInEverything) {
    server.with([&](Game& game) { game.world.cities.at(home).armies = {{Rifles, 100}, {Pillbox, 50}}; });
    sendGuests({{Rifles, 300}, {Tanks, 100}});
    attack(Troop::Conquer, {{Tanks, 400}});
    // These come when the battle is already open. At the end exactly 1000 riflemen are left: the
    // 100 who stood in the line are gone, and the recruits are untouched.
    server.with([&](Game& game) { game.world.cities.at(home).armies[Rifles] += 1000; }); // recruits
    server.pass(3600);

    EXPECT_THAT(city(home).armies, ElementsAre(Pair(Rifles, 1000))) << "who didn't fight didn't fall";
    // One in five of the fallen is wounded: 20 of Ada's 100 riflemen, and 60 of Cy's 300 with 20
    // of his 100 tanks. The 50 pillboxes leave no entry at all.
    EXPECT_THAT(wounded(ada), ElementsAre(Pair(Rifles, 20))) << "no pillbox goes to hospital";
    EXPECT_THAT(wounded(cy), ElementsAre(Pair(Rifles, 60), Pair(Tanks, 20)));
    EXPECT_THAT(honour(cy), AllOf(Gt(honour(ada) / 2), Lt(honour(ada))));
    // Both defenders and the attacker hold a report of the same battle, naming Bob as the winner.
    for (const Client* each : {&ada, &bob, &cy})
        EXPECT_THAT(past(*each),
                    Contains(AllOf(Field(&Intel::uicid, fight), Field(&Intel::uiwinner, bob.player))));
}

TEST_F(Wars, WhoFallsIsGoneThoughTheAttackersHomeFallsMeanwhile) {
    server.with([&](Game& game) { game.world.cities.at(home).armies = {{Rifles, 100}, {Pillbox, 50}}; });
    attack(Troop::Conquer, {{Tanks, 400}});
    // Takes away the city that the attackers came from while they are still fighting. The battle
    // has to be reckoned up without it, and the defenders' losses must still be taken from Ada's
    // city.
    server.with([&](Game& game) { game.loseCity(*game.player(bob.player), game.world.cities.at(theirs)); });
    server.pass(3600);
    EXPECT_THAT(city(home).armies, IsEmpty());
    EXPECT_EQ(city(home).owner, ada.player);
}

TEST_F(Wars, WhoLosesHisLastCityReadsThatItWasACity) {
    server.with([&](Game& game) {
        game.world.cities.at(home).armies = {};
        game.player(bob.player)->design = 1108;
    });
    attack(Troop::Conquer, {{Tanks, 400}});
    server.pass(3600);
    EXPECT_FALSE(look([&](Game& game) { return game.world.cities.contains(home); }));
    // By now the city is no longer among the world's cities, so the report must carry the kind of
    // ground itself. ElementsAre also demands that it is her only report.
    EXPECT_THAT(past(ada), ElementsAre(Field(&Intel::ttype, ground::City)));
}

TEST_F(Wars, WhoStandsInTheLineCantLeaveAndOthersMay) {
    const int32_t wild = city(home).cell + 3;
    // The same request is sent twice, during the battle and after it, so the difference in the
    // answers can come only from the battle.
    Json::Value led = march(Troop::Rob, wild, {{Tanks, 1}});
    led["off1"] = Colonel;
    // Names the riflemen as the ones who go out against robbers. That binds them and the Colonel,
    // who holds the city's mofficer post, while the tanks stay free to march.
    server.with([&](Game& game) { game.world.cities.at(home).defence = {Rifles}; });
    attack(Troop::Rob, {{Tanks, 400}});
    EXPECT_EQ(refusal(march(Troop::Rob, wild, {{Tanks, 100}})), 0) << "robbers meet only the riflemen";
    EXPECT_EQ(refusal(march(Troop::Rob, wild, {{Rifles, 6000}})), 13);
    // The single tank could go, as the 100 before it did; it is the Colonel who is held back, and
    // with a refusal code other than that for the riflemen.
    EXPECT_EQ(refusal(led), 5);
    server.pass(3600);
    EXPECT_EQ(refusal(led), 0);
}

// Counts how many turns the fighters stand still before they move, for armies with and without
// something slower before them, and with or without a commander who watches and gives orders. For
// a watched battle it also checks that the signs shown before a turn agree with what then happens.
TEST_F(Wars, AircraftWithoutAnOrderWaitForTheArmy) {
    constexpr int Howitzers = 30301, Turn = 28;
    constexpr int Nobody = -1, First = 0, Second = 1; // on the line
    // A client of its own that acts for Bob's player, opening the battle and giving orders in his
    // name.
    Client general(server);
    general.player = bob.player;
    const struct {
        const char* army;
        Counts units;
        bool watched;
        int advances; // by his order
        int waits;    // so many turns
    } cases[] = {{"alone", {{Fighters, 50}}, false, Nobody, 0},
                 {"guns that stand", {{Howitzers, 50}, {Fighters, 50}}, false, Nobody, 0},
                 {"guns that were told to go", {{Howitzers, 50}, {Fighters, 50}}, true, First, 0},
                 {"tanks", {{Tanks, 400}, {Fighters, 50}}, false, Nobody, 4},
                 {"tanks, and their commander looks on", {{Tanks, 400}, {Fighters, 50}}, true, Nobody, 4},
                 {"tanks, and he sends them ahead", {{Tanks, 400}, {Fighters, 50}}, true, Second, 0}};
    beAtWar();
    for (const auto& [army, units, watched, advances, waits] : cases) {
        server.with([&](Game& game) {
            // The defenders are set anew for each case, since the battle before may have cost some
            // of them.
            game.world.cities.at(home).armies = {{Rifles, 1000}};
            City& from = game.world.cities.at(theirs);
            from.armies = units;
            game.setOut({.cid = theirs, .tat = Troop::Conquer, .army = units},
                        {from.cell, game.world.cities.at(home).cell})
                .tftime = game.now();
        });
        server.pass(1);
        fight = look([](Game& game) { return game.world.fights.begin()->first; });
        // The fighters are the last kind in each army, so this is their place in the line: 0 when
        // they are alone, 1 behind howitzers or tanks.
        const int fighters = int(units.size()) - 1;
        Json::Value signs; // that the game shows before a turn
        const auto enter = [&] {
            signs = general.get(cmd::OpenFight, object({{"fid", Json::Int64(fight)}}))["coslot"];
        };
        if (watched) enter();
        if (advances != Nobody) {
            Json::Value orders = object({{"fid", Json::Int64(fight)}});
            orders["alist"].append(advances);
            general.send(cmd::FinishFightStep, orders);
            // Asks again after the order, because the signs fetched before it don't take it into
            // account.
            enter();
        }
        const auto haveGone = [&] {
            return look(
                [&](Game& game) { return game.world.fights.at(fight).battle.at(fighters).position > 0; });
        };
        int turns = 0;
        // A turn passes before the first look, so turns stays 0 when the fighters move at once.
        // With tanks they are found standing after turns one to four and gone after the fifth,
        // which makes 4. The bound of 10 ends the loop if they don't move at all.
        for (server.pass(Turn); !haveGone() && turns < 10; server.pass(Turn)) {
            ++turns;
            if (!watched) continue;
            EXPECT_EQ(signs[fighters], fight::StandBy) << army << turns;
            // The answer to the turn just played brings the signs for the next one. When the loop
            // ends, signs therefore holds what was shown before the turn in which the fighters
            // went.
            signs = general.await(cmd::FinishFightStep)->GetCommandBody()["coslot"];
        }
        EXPECT_EQ(turns, waits) << army;
        if (watched) {
            EXPECT_EQ(signs[fighters], fight::Advance) << army << ": shown before they go";
            EXPECT_EQ(signs[fight::SideSlots], 0) << "the other side's are its secret";
        }
        // The next case takes the first battle in the world for its own, so nothing of this one
        // may remain.
        server.with([](Game& game) {
            game.world.fights.clear();
            game.world.troops.clear();
        });
    }
}

TEST_F(Wars, PeaceBringsTroopsHomeAndEndsBattles) {
    const auto group = [&](const Client& of) {
        return Json::Int64(look([&](Game& game) { return game.player(of.player)->clubid; }));
    };
    // The meaning of with depends on the step: for war and for asking peace it is the other
    // group's id, for making peace it is the id of the request.
    const auto negotiate = [&](Client& who, int step, Json::Value with) {
        who.get(cmd::ClubDiplomacy, object({{"dipop", step}, {"dipcid", with}}));
    };
    const auto makePeace = [&] {
        negotiate(ada, diplomacy::AskPeace, group(bob));
        // Takes the invitation with the highest id, which is the request that Ada has just made.
        const int64_t request = look([](Game& game) { return game.world.invites.rbegin()->first; });
        negotiate(bob, diplomacy::MakePeace, Json::Int64(request));
    };
    // Kept from before any march, so that it shows after both rounds whether the 400 tanks came
    // back in full.
    const auto armies = city(theirs).armies;
    // Peace is made once while Bob's army is still on its way and once when it is fighting. Since
    // it ends the war, each round declares war afresh, and Bob's reports are cleared to leave just
    // the one of that round. An army turned back on the road brings a FleeReport, one called out
    // of battle a ConquestReport.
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

TEST_F(Wars, AnOfficerWhoMovesGivesUpHisPost) {
    server.with([&](Game& game) {
        Player& player = *game.player(ada.player);
        const int32_t cell = game.world.cities.at(home).cell;
        const City& base = game.found(player, Game::Europe, cell + 600 * 3, 411, City::Base, "Watch");
        game.setOut({.cid = home, .officers = {Mayor}, .tat = Troop::Dispatch, .army = {{Rifles, 1}}},
                    {cell, base.cell});
    });
    server.pass(3600);
    // The Mayor went along and his post falls vacant; the Colonel, who stayed, shows that the
    // other post isn't emptied with it.
    EXPECT_EQ(city(home).mayorid, 0);
    EXPECT_EQ(city(home).mofficer, Colonel);
}

// Bob takes Ada's capital while one of her armies camps, and one is on its way home.
TEST_F(Wars, AnArmyThatIsOutWhenItsCityFallsGoesToTheNextCapital) {
    // Kept because the city is looked up by its place once it has fallen; its id may not outlive
    // the conquest.
    const int32_t cell = city(home).cell;
    int64_t next = 0, away = 0;
    server.with([&](Game& game) {
        Player& loser = *game.player(ada.player);
        next = game.found(loser, Game::Europe, cell - 600 * 5, 121, City::Town, "Next").cityid;
        game.player(bob.player)->design = 1108;
        const City& capital = game.world.cities.at(home);
        game.claim(Game::Europe, cell + 2, capital);
        game.setOut({.cid = home, .officers = {Colonel}, .tat = Troop::Dispatch, .army = {{Rifles, 500}}},
                    {cell, cell + 2});
        away =
            game.setOut({.cid = home, .tat = Troop::Dispatch, .army = {{Tanks, 70}}}, {cell, cell + 600 * 60})
                .tid;
        // Must come after both armies have set out, as they are drawn from this city. With no men
        // and no wall it falls within the two seconds that pass from the attack to the check.
        game.world.cities.at(home).armies.clear();
        razeWall(game.world.cities.at(home));
    });
    server.pass(1500);
    // Turns the tanks round before the city falls, so that they are marching towards a home that
    // is lost under way, while the riflemen still camp.
    server.with([&](Game& game) { game.sendHome(game.world.troops.at(away)); });
    attack(Troop::Conquer, {{Tanks, 400}});
    server.pass(1);
    EXPECT_EQ(city(look([&](Game& game) { return game.cityAt(Game::Europe, cell)->cityid; })).owner,
              bob.player);
    server.pass(36000);
    // Exactly the two armies, 500 and 70: nothing was lost and nothing else came.
    EXPECT_THAT(city(next).armies, ElementsAre(Pair(Rifles, 500), Pair(Tanks, 70)));
    EXPECT_EQ(look([&](Game& game) { return game.player(ada.player)->officer(Colonel)->state; }),
              Officer::Idle);
}

// On the newcomers' map, where the place that a city leaves free is often the best one for the next.
TEST_F(Wars, WhoLosesHisOnlyCityBeginsAnewInAnotherPlace) {
    const int64_t old = look([&](Game& game) {
        Player &loser = *game.player(cy.player), &victor = *game.player(bob.player);
        for (Player* each : {&loser, &victor}) {
            // Asks for a free place anew at each turn of the loop, so that the second city is
            // placed with the first already standing.
            game.moveCity(game.world.cities.at(each->uccid), Game::Newcomers, game.freePlace());
            each->ptlist.clear();
        }
        City& open = game.world.cities.at(loser.uccid);
        open.armies.clear();
        razeWall(open);
        victor.honer = 1000;
        game.beginWar(victor, loser);
        game.beginWar(loser, victor);
        game.setOut({.cid = theirs, .tat = Troop::Conquer, .army = {{Tanks, 100}}},
                    {game.world.cities.at(theirs).cell, open.cell});
        return open.cityid;
    });
    // Read before time passes, since the old city is gone afterwards and its place can't be asked
    // for any more.
    const int32_t cell = city(old).cell;
    server.pass(36000);
    server.with([&](Game& game) {
        EXPECT_FALSE(game.world.cities.contains(old));
        EXPECT_EQ(game.cityAt(Game::Newcomers, cell)->owner, bob.player);
        // Looks up the loser's uccid anew, as it must name the new city by now.
        EXPECT_NE(game.city(*game.player(cy.player), game.player(cy.player)->uccid)->cell, cell);
    });
}

TEST_F(Wars, NobodyLeavesForEuropeOutOfABattle) {
    // True if the game carried out the order. The same order is used in the battle and after it,
    // so nothing but the battle can explain the refusal.
    const auto leave = [&] {
        const Json::Value order =
            object({{"iindex", formulas::TransferOrder}, {"cityid", Json::Int64(home)}});
        return ada.ask(cmd::UseItem, order)->GetCommandStatus() == 1;
    };
    server.with([&](Game& game) {
        for (int64_t id : {home, theirs})
            game.moveCity(game.world.cities.at(id), Game::Newcomers, game.freePlace());
        game.world.cities.at(home).defence = {Rifles};
    });
    attack(Troop::Rob, {{Tanks, 400}});
    EXPECT_FALSE(leave());
    server.pass(3600);
    EXPECT_TRUE(leave());
}

// Ada's second city holds the land on which men of her first one camp.
TEST_F(Wars, ACampFightsToTheEndThoughItsLandIsGivenUp) {
    server.with([&](Game& game) {
        Player& player = *game.player(ada.player);
        const int32_t cell = game.world.cities.at(home).cell;
        const City& watch = game.found(player, Game::Europe, cell + 3, 111, City::Town, "Watch");
        game.setOut({.cid = home, .tat = Troop::Dispatch, .army = {{Rifles, 500}}}, {cell, cell + 2});
        // Empties the city once the 500 have left, so that any camper who came home later would
        // show up in its armies.
        game.world.cities.at(home).armies.clear();
        // Makes sure of the premise: the camp stands on land of the second city and not of the one
        // that its men come from.
        EXPECT_EQ(game.land(Game::Europe, cell + 2)->city, watch.cityid);
    });
    server.pass(3600);
    server.with([&](Game& game) {
        const City& from = game.world.cities.at(theirs);
        game.setOut({.cid = theirs, .tat = Troop::Rob, .army = {{Tanks, 400}}},
                    {from.cell, game.world.cities.at(home).cell + 2});
    });
    while (look([](Game& game) { return game.world.fights.empty(); })) server.pass(10);
    // The second city, three cells from the first; giving it up takes away the land under the camp
    // in the middle of the battle.
    const Json::Value watch = object({{"mapID", 1}, {"gid", city(home).cell + 3}});
    EXPECT_EQ(ada.ask(cmd::DestroyGrid, watch)->GetCommandStatus(), 1);
    server.pass(7200);
    // No rifleman returned, so the camp fought to the end, and no troop was left stranded on
    // ground without an owner.
    EXPECT_THAT(city(home).armies, IsEmpty());
    EXPECT_TRUE(look([](Game& game) { return game.world.troops.empty(); }));
}

TEST_F(Wars, GuestsGoHomeWhenTheFriendshipEnds) {
    sendGuests({{Rifles, 300}});
    const auto where = [&] { return look([&](Game& game) { return game.world.troops.at(guests).ts; }); };
    EXPECT_EQ(where(), Troop::Camping);
    // Fetches what messages have gathered so far, since the check below looks at just the first in
    // the list.
    cy.get(cmd::Ping);
    cy.get(cmd::ClubOP, object({{"cop", membership::Leave}}));
    EXPECT_EQ(where(), Troop::Marching);
    EXPECT_EQ(cy.get(cmd::Ping)["ml"][0]["mt"], Notice::NewIntelligence) << "their player hears of it";
    server.pass(3600);
    EXPECT_EQ(city(look([&](Game& game) { return game.player(cy.player)->uccid; })).armies[Rifles], 6000);
}

TEST_F(Wars, WhoBecomesNeutralOrAnAllyAttacksNobodyAnyMore) {
    // Clears Bob's reports before each march, so that a single FleeReport can only be that of the
    // march just sent.
    const auto send = [&](int errand, int32_t target) {
        server.with([&](Game& game) {
            const City& from = game.world.cities.at(theirs);
            game.player(bob.player)->past.clear();
            game.setOut({.cid = theirs, .tat = errand, .army = {{Tanks, 400}}}, {from.cell, target});
        });
    };
    const auto fled = ElementsAre(Field(&Intel::uitype, Intel::FleeReport));
    send(Troop::ConquerTown, famous);
    // The city passes to Ada's group and the alliance is entered on both sides while the tanks are
    // under way. What counts is how the two stand on arrival, not at the start.
    server.with([&](Game& game) {
        Group& friends = game.world.groups.at(game.player(ada.player)->clubid);
        game.world.strongholds[famous] = {.group = friends.clubid};
        friends.allies = {game.player(bob.player)->clubid};
        game.world.groups.at(game.player(bob.player)->clubid).allies = {friends.clubid};
    });
    server.pass(3600);
    EXPECT_THAT(past(bob), fled);

    send(Troop::Rob, city(theirs).cell + 3);
    // Enacted for 7200'000 milliseconds, two hours, so it still holds when the army arrives within
    // the hour that passes next.
    server.with([&](Game& game) { game.enact(*game.player(bob.player), policy::Neutrality, 7200'000); });
    server.pass(3600);
    EXPECT_THAT(past(bob), fled);
}

TEST_F(Wars, AnAllianceEndsTheBattleForAFamousCity) {
    server.with([&](Game& game) {
        Group& friends = game.world.groups.at(game.player(ada.player)->clubid);
        Group& foes = game.world.groups.at(game.player(bob.player)->clubid);
        game.world.strongholds[famous] = {.group = friends.clubid};
        game.setOut({.cid = theirs, .tat = Troop::ConquerTown, .army = {{Tanks, 2000}}},
                    {game.world.cities.at(theirs).cell, famous});
        while (game.world.fights.empty()) game.advance(game.now() + 10'000);
        friends.allies = {foes.clubid};
        foes.allies = {friends.clubid};
        // The alliance has to be entered on both sides first. The battle must then be over as soon
        // as the call returns, without any time passing, and the city stays with those who held
        // it.
        groups::ceaseFire(game, friends.clubid, foes.clubid);
        EXPECT_TRUE(game.world.fights.empty());
        EXPECT_EQ(game.world.strongholds.at(famous).group, friends.clubid);
    });
}

TEST_F(Wars, NoNewcomerSettlesInTheMiddleOfABattle) {
    const int32_t place = look([&](Game& game) {
        City& from = game.world.cities.at(theirs);
        game.moveCity(from, Game::Newcomers, game.freePlace());
        // Asked after Bob's city has taken a place, so this is the one that the next newcomer
        // would get.
        const int32_t next = game.freePlace();
        game.setOut({.cid = theirs, .tat = Troop::Rob, .army = {{Rifles, 10}}}, {from.cell, next});
        return next;
    });
    while (look([](Game& game) { return game.world.fights.empty(); })) server.pass(10);
    EXPECT_NE(look([](Game& game) { return game.freePlace(); }), place);
}

TEST_F(Wars, WhoJoinsHisBesiegersIsLeftInPeace) {
    attack(Troop::Conquer, {{Tanks, 400}});
    server.with([&](Game& game) {
        Player& besieged = *game.player(ada.player);
        // She must leave her old group before she can join Bob's; the battle is over by the time
        // she is in.
        groups::leave(game, besieged);
        groups::join(game, besieged, game.world.groups.at(game.player(bob.player)->clubid));
        EXPECT_TRUE(game.world.fights.empty());
    });
    server.pass(3600);
    EXPECT_EQ(city(home).owner, ada.player);
    // The 2000 he began with: the 400 who attacked are back among the 1600 who stayed.
    EXPECT_EQ(city(theirs).armies[Tanks], 2000);
}

TEST_F(Wars, WhatTheGroupsFamousCitiesGaveIsKeptWhenTheyAreLost) {
    double hourly = 0;
    server.with([&](Game& game) {
        Player& player = *game.player(cy.player);
        for (const auto& [cell, each] : game.rules.tables.All<GameNpcCity>())
            game.world.strongholds[cell] = {.group = player.clubid};
        City& own = *game.city(player, player.uccid);
        // Starts from nothing, so that the stock at the end is just what was earned in the five
        // hours.
        own.stock = {};
        hourly = game.rules.economy(player, own).crop.hourly;
    });
    server.pass(5 * 3600);
    server.with([&](Game& game) {
        Player& player = *game.player(cy.player);
        groups::leave(game, player);
        const City& own = *game.city(player, player.uccid);
        EXPECT_LT(game.rules.economy(player, own).crop.hourly, hourly);
        // The five hours count at the rate that held while they passed. Had they been reckoned
        // after he left, at the lower rate, the stock would fall short by far more than 1.
        EXPECT_NEAR(own.stock.crop, 5 * hourly, 1);
    });
}

// Ada is one of them, Bob's rival and Cy's fellow.
TEST_F(Wars, TheWorldsOwnCommandersSendNobodyOutOfABattle) {
    attack(Troop::Conquer, {{Tanks, 400}});
    // Lets the world's own commanders deal with one player and returns how many troops are out.
    // The one expected is Bob's army before Ada's city; a raid or guests would make it two.
    const auto attend = [&](const Client& each) {
        return look([&](Game& game) {
            settlers::attend(game, *game.player(each.player));
            return game.world.troops.size();
        });
    };
    server.with([&](Game& game) {
        game.player(ada.player)->standIn = true;
        game.player(bob.player)->nextRaid = 1;
        City& host = *game.cities(*game.player(cy.player)).front();
        host.blist.push_back({game.world.newId(), series::Embassy * 100 + 5});
    });
    EXPECT_EQ(attend(bob), 1u) << "no raid";
    EXPECT_EQ(attend(cy), 1u) << "no guests";
}

} // namespace
