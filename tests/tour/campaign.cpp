/*
 * Drives the game through battles by tapping interface paths and takes named pictures on the way:
 * the campaign on both sides, a campaign battle on the fight server, practice, and three ways a
 * raid can end. A script acts on whatever screen the step before left open, so its taps can't be
 * reordered. Where play would take too long, the scripts change the server's records or the battle
 * itself, and such changes have to be in place before the client loads or refreshes what they
 * touch.
 */
#include "game/fight/Local_Fight_Center.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/ui/kit/order.h"
#include "support/CampaignPlayer.h"
#include "support/IntelPlayer.h"

// The campaign, the practice ground, and how a battle ends.

static void look(Tour& tour, const std::string& name, double after = 0.6) {
    tour.run(after);
    tour.shot(name);
}

// Call it once per player: the ids come from star and player id alone, so a second call would add
// the same three ids again. The order of the stars matters too, as callers pick officers by index.
static void hireOfficers(server::Player& player, server::City& city) {
    // For star 3 of a player with id 2 this gives offiid 900 + 3 + 20 = 923, lv 6 and milit 60.
    // Stars stay below ten, so the ids of two players can't meet.
    for (int star : {1, 3, 4})
        player.officers.push_back({.offiid = 900 + star + player.id * 10,
                                   .ofname = 1001 + star,
                                   .olname = 2001 + star,
                                   .oimage = 2 * star,
                                   .lv = 2 * star,
                                   .star = star,
                                   .skid = star == 3 ? 1121 : 1011,
                                   .rear = 30,
                                   .milit = 20 * star,
                                   .wisdom = 45,
                                   .cityid = city.cityid,
                                   .playerid = player.id});
}

static const Area campaign("campaign", 20, [](Tour& tour) {
    CampaignPlayer player(tour);
    player.reach(10104);
    tour.tap("ui_hud:1400");
    look(tour, "chapters");
    player.choose(10104);
    look(tour, "battle");
    tour.tap("ui_zhanyi:5757/20000/9000");
    look(tour, "arrow", 5);
    look(tour, "briefing", 8);
    tour.tap("ui_battle:3883/6");
    look(tour, "talk");
    // Two boxes are read by hand to stop at the key point for a picture; hearThemOut then gets
    // through the rest of the talk.
    for (int lines = 0; lines < 2; ++lines) {
        tour.readBox();
        tour.run(0.5);
    }
    look(tour, "key-point");
    player.hearThemOut();
    // The reference points into the running local battle, so the change counts from the next turn
    // on. Index SideSlots is the first slot after the player's own side. Making that enemy strong
    // and far-reaching is what turns the fight into a defeat.
    Local_Slot_Data& riflemen = Local_Fight_Center::getInstance()->battle->at(fight::SideSlots);
    riflemen.attack = riflemen.range = 100'000; // to be done in one turn
    player.fightToTheEnd();
    look(tour, "lost");
    tour.tap("ui_combat_report:40");

    // The lost battle is begun again by a direct call instead of through the chapter list, and has
    // to come up with its own screen once more.
    UI_Battle::getInstance()->beginbattle(10104);
    tour.opens("ui_battle:3883/5215");
    look(tour, "again");
    tour.tap("ui_battle:3883/7");

    // In this battle the script gives no orders. It waits for #complete to show, and the boxes
    // that follow lead on to ui_transferorder.
    player.reach(10106);
    player.brief(10106);
    tour.until([&] { return tour.shows("ui_battle:3883/#complete"); }, "the story ends", 30);
    look(tour, "story");
    tour.readBox();
    look(tour, "call-to-europe", 1);
    tour.tap("ui_transferorder:6124/7111");
    tour.readBox();
    tour.tap("ui_battle:3883/7");

    player.reach(20103);
    tour.tap("ui_hud:1400");
    player.choose(20103);
    look(tour, "winter-battle");
    tour.tap("ui_zhanyi:5757/20000/9000");
    look(tour, "winter-briefing", 10);
    tour.tap("ui_battle:3883/6");
    player.hearThemOut();
    look(tour, "winter-field");
    player.leave();
});

// The other side's first chapter, from the list to an army as its prize.
static void fightForTheAxis(Tour& tour) {
    constexpr int Orchard = 10203, Grenadiers = 30102;
    // The player is made by a bare client and moved to faction 2 before the game enters, so that
    // the game loads her on that side from the start.
    Client(tour.server).enter("Ada");
    tour.server.with("Ada", [](server::Game&, server::Player& ada) { ada.faction = 2; });
    tour.enterGame();
    CampaignPlayer player(tour);
    // Counts in her first city on the server, not in the client, so the check at the end proves
    // that the prize was really booked.
    const auto grenadiers = [&] {
        int64_t count = 0;
        tour.server.with("Ada", [&](server::Game& game, server::Player& ada) {
            count = game.cities(ada).front()->armies[Grenadiers];
        });
        return count;
    };
    // The count is taken before the battle because the check compares the difference: with 100
    // before, there must be exactly 140 after.
    const int64_t before = grenadiers();
    player.reach(Orchard);
    tour.tap("ui_hud:1400");
    look(tour, "chapters");
    player.choose(Orchard);
    look(tour, "army-as-prize");
    tour.tap("ui_zhanyi:5757/20000/9000");
    look(tour, "briefing", 10);
    tour.tap("ui_battle:3883/6");
    player.hearThemOut();
    look(tour, "field");
    // Both slots get their order before the fight is played out. It has to end in a victory, or
    // there would be no reward screen to close below.
    for (int slot : {0, 1}) player.order(slot, fight::StandBy);
    player.fightToTheEnd();
    look(tour, "rewarded", 1.5);
    tour.tap("ui_jiangli:4000/3000");
    tour.tap("ui_combat_report:40");
    player.expect(grenadiers() == before + 40, "the prize is of his side");
    tour.tap("ui_hud:1400");
    player.choose(Orchard + 1);
    look(tour, "item-as-prize");
}
static const Area axis("axis-campaign", 23, fightForTheAxis, false);

// A battle of the campaign on the fight server. No button of the game starts one.
static const Area questFight("quest-fight", 24, [](Tour& tour) {
    constexpr int Bridge = 10102, PriorityOrder = 300401;
    CampaignPlayer player(tour);
    IntelPlayer war(tour);
    player.reach(Bridge);
    // Her items are emptied first so that the check for exactly 2 of the prize can't be upset by
    // what she owned before.
    tour.server.with("Ada", [](server::Game&, server::Player& ada) { ada.items.clear(); });
    FightSysManager::StartQuest(Bridge);
    look(tour, "loading", 1);
    player.awaitField();
    player.endTurn();
    player.watch();
    player.leave();

    // Starting the same battle again must take up the one she left. One turn was ended before
    // leaving, so the count has to stand at 2; a battle begun afresh would fail here.
    FightSysManager::StartQuest(Bridge);
    player.awaitField();
    player.expect(player.battle().turn == 2, "it goes on where it was left");
    tour.tap(player.army(1));
    look(tour, "taken-up");
    tour.tap(player.place("1500/5"));
    player.fightToTheEnd();
    tour.opens("ui_combat_report");
    look(tour, "spoils", 1);
    tour.tap("ui_combat_report:40");
    // The client learns of the result after the report, so the script waits until battle 10103
    // counts as open before it looks at the server's books.
    tour.until([] { return self().getBattleState(Bridge + 1) == 2; }, "the next battle is open");
    tour.server.with("Ada", [&](server::Game&, server::Player& ada) {
        player.expect(ada.items[PriorityOrder] == 2, "the prize is his");
    });

    // The finished battle is looked up in the reports and played again from there, which needs the
    // fight above to have ended.
    war.openMenu(IntelPlayer::Reports);
    look(tour, "history");
    war.openRow(0);
    look(tour, "quest-report");
    tour.tap(IntelPlayer::Menu + std::string("3/500"));
    player.awaitField();
    for (int turn = 0; turn < 6; ++turn) tour.tap(player.place("100001/100004"));
    look(tour, "replay");
    player.leave();
});

static const Area practiceBattle("practice-battle", 21, [](Tour& tour) {
    CampaignPlayer player(tour);
    tour.server.with(
        "Ada", [](server::Game& game, server::Player& ada) { hireOfficers(ada, *game.cities(ada).front()); });
    // The officers were added on the server behind the client's back, so the client is told to
    // fetch that section before the practice screen lists them.
    refreshCity(section::CityOfficers);
    // Bob's city must be filled before the spying, as the practice screen later takes the enemy
    // from that report. If he had no officers before, officers[1] is the star 3 one, and he gets
    // the mofficer post.
    player.spyOnBob([](server::Player& bob, server::City& city) {
        city.armies = {{30101, 900}, {30301, 80}, {30401, 60}, {30901, 20}, {31501, 30}, {31601, 20}};
        hireOfficers(bob, city);
        city.mofficer = bob.officers[1].offiid;
    });
    player.openPractice();
    look(tour, "empty");
    tour.tap("ui_invitefight:5151");
    // 250000 men stand against the 1110 units given to Bob's city, so the battle can be relied on
    // to end in the picture of a victory.
    player.muster(0, 250000);
    player.muster(4, 400);
    tour.tap("ui_invitefight:4024/4031/4100");
    tour.tap("ui_invitefight:90001/#own/58/502");
    look(tour, "own-officers");
    tour.tap("ui_invitefight:90001/#own/104");
    tour.tap("ui_invitefight:4024/4032/4100");
    tour.tap("ui_invitefight:90001/4566");
    tour.tap("ui_invitefight:90001/57/97");
    tour.tap("ui_invitefight:90001/57/97/54/602");
    tour.tap("ui_invitefight:90001/57/99");
    look(tour, "ranks");
    tour.tap("ui_invitefight:90001/57/99/54/83");
    look(tour, "made-up-officer");
    tour.tap("ui_invitefight:90001/57/56");
    look(tour, "own-side");
    tour.tap("ui_invitefight:66");
    tour.tap("ui_invitefight:90002/201/2000");
    look(tour, "spy-reports");
    tour.tap("ui_invitefight:90002/90012");
    look(tour, "enemy", 1);
    tour.tap("ui_invitefight:67");
    player.awaitField();
    player.fightToTheEnd();
    look(tour, "won");
    tour.tap("ui_combat_report:40");
    look(tour, "back");
});

// A troop of hers raids the land below it, and is led until the result shows.
static void raid(Tour& tour, const server::Counts& army, const std::function<void(server::Fight&)>& turnTo) {
    int64_t fight = 0;
    tour.server.with("Ada", [&](server::Game& game, server::Player& ada) {
        server::City& home = *game.cities(ada).front();
        // raid is called several times for the same player, and hiring again would repeat the
        // officer ids.
        if (ada.officers.empty()) hireOfficers(ada, home);
        // Looks for the target from two cells past home onwards, stepping over cells whose grid
        // type has no gotype and cells where land is already recorded. With home at 100 it tries
        // 102, 103 and so on, and takes the first that passes both tests.
        int cell = home.cell + 2;
        while (!game.rules.tables.GetGameGridInfoByType(game.gridType(home.map, cell))->gotype ||
               game.land(home.map, cell))
            ++cell;
        server::Troop draft{.cid = home.cityid, .tat = server::Troop::Rob, .army = army};
        for (const server::Officer& officer : ada.officers) draft.officers.push_back(officer.offiid);
        server::Troop& troop = game.setOut(draft, {home.cell, cell});
        // Putting the troop on its target at once spares the march; the fight is then opened
        // there.
        troop.cell = cell;
        game.openFight(troop);
        // Fights are kept in order of their ids, so the last one is the fight just opened. turnTo
        // may bend it here, before the client has joined.
        fight = game.world.fights.rbegin()->first;
        turnTo(game.world.fights.at(fight));
    });
    // The fight was opened on the server alone. The client gets its intelligence anew, and a
    // moment for the answer, before it starts the fight by id.
    hub().DoRefreshIntelligence(then::Intelligence);
    tour.run(0.5);
    FightSysManager::StartNormalFight(fight);
    BattlePlayer player(tour);
    player.awaitField();
    player.fightToTheEnd();
    tour.opens("ui_combat_report");
}

static const Area results("results", 22, [](Tour& tour) {
    // Used for the two raids that are to be decided; the draw leaves the positions as they are.
    const auto closeBy = [](server::Fight& fight) { fight.battle.at(fight::SideSlots).position = 200; };
    server::Counts allArms;
    // Twelve kinds, 30101 to 31201 in steps of 100, with 120 of each: 1440 units in all.
    for (int unit = 30101; unit <= 31201; unit += 100) allArms[unit] = 120;
    raid(tour, allArms, closeBy);
    look(tour, "victory");
    const std::string told = tour.text("ui_combat_report:1000/20000/400");
    // Her whole honour is compared with this one report, so this has to be the first raid that
    // earns any. With 35 booked the report must read "+ 35". The test for more than zero keeps a
    // "+ 0" from passing.
    tour.server.with("Ada", [&](server::Game&, server::Player& ada) {
        if (ada.honer <= 0 || told != "+ " + std::to_string(ada.honer))
            tour.fail("the server has booked other honour than " + told);
    });
    tour.tap("ui_combat_report:20");
    tour.opens("ui_combat_report:2000");
    look(tour, "armies");
    tour.tap("ui_combat_report:40");

    raid(tour, {{30101, 2}}, closeBy);
    look(tour, "defeat");
    tour.tap("ui_combat_report:40");

    // Starting two turns before the last leaves too little time for either side to win, which
    // makes the draw.
    raid(tour, {{30101, 50}}, [](server::Fight& fight) { fight.battle.turn = fight::LastTurn - 2; });
    look(tour, "draw");
    tour.tap("ui_combat_report:40");
    tour.closes("ui_combat_field");
});
