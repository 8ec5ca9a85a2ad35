/*
 * Four areas follow a war through a Theatre, which sends troops, brings them to their targets and
 * opens the panel and the menu of intelligence. The first looks at troops and news while they
 * happen, the second at the reports left behind, the third at marches that met nobody, and the
 * last at what a player finds on coming back. Empty pages are taken first, because they cannot be
 * had again once a troop has set out. Where a report is written straight into the server, tellNews
 * has to follow before the player can read it.
 */
#include "support/Theatre.h"

#include "engine/engine.h"
#include "game/intel/IntelKind.h"
#include "game/intel/IntelligenceSystem.h"
#include "server/world/Game.h"

using namespace server;

static const std::string panel = Theatre::Panel, menu = Theatre::Menu;

// A unit's number is its kind times 100 plus its side, so kind 301 of side 1 is 30101. The counts
// fall from 12,000 for the first kind to 1,200 for the tenth and are rounded down on the way: the
// seventh has 12,000 / 7 = 1,714. One army thus shows both long and short numbers.
static Counts tenKinds(int side) {
    Counts army;
    for (int kind = 301; kind <= 310; ++kind) army[kind * 100 + side] = 12'000 / (kind - 300);
    return army;
}

static void followTheWar(Tour& tour) {
    Theatre theatre(tour);
    tour.goToMap();
    theatre.openPanel();
    tour.shot("no-troops");
    tour.tap(panel + "4000");
    tour.shot("no-news");
    theatre.openMenu(Theatre::Troops);
    tour.shot("no-troops-listed");
    theatre.openMenu(Theatre::Enemy);
    tour.shot("nothing-listed");
    theatre.closeMenu();

    // The first troop is taken through arrival and battle before any other sets out, so that the
    // panel can be seen with a single one.
    theatre.arrive(theatre.send({Troop::Conquer, theatre.wildLand(0), {{Theatre::Tanks, 50}}}));
    theatre.fightOut();
    theatre.openPanel();
    tour.shot("one-troop");
    theatre.send(
        {Troop::Conquer, theatre.wildLand(1), tenKinds(1), 3, {120'000, 3400, 56'000, 780, 9'000'000}, 4000});
    theatre.send({Troop::Spy, theatre.bobsCity, {{Theatre::Scouts, 5}}, 0, {}, 75});
    theatre.arrive(theatre.send({Troop::Rob, theatre.wildLand(2)}));
    theatre.practise(2, false);
    theatre.arrive(theatre.send({.errand = Troop::Rob, .target = theatre.home, .commander = "Bob"}));
    // Two marches on the second city stay under way, one with 1:35 to go and one with 31:40, so
    // that a near and a far arrival are listed together.
    for (double seconds : {95, 1900})
        theatre.send(
            {.errand = Troop::Rob, .target = theatre.secondCity, .seconds = seconds, .commander = "Bob"});
    theatre.openPanel();
    tour.shot("troops");
    // The panel fades from one view to another. Full opacity means that the change is over; an
    // earlier picture would catch it halfway.
    tour.until([&] { return tour.at(panel + "2000/20000/1000")->find(10)->opacity() == 255; },
               "the officers take their turn");
    tour.shot("their-officers");
    tour.tap(panel + "4000");
    tour.shot("news");
    tour.rig->down(0, {200, 880});
    tour.rig->move(0, {1600, 250});
    // The move gets a moment to take effect before the finger is lifted.
    tour.run(0.1);
    tour.rig->up(0);
    tour.run(0.1);
    tour.shot("dragged");

    theatre.openMenu(Theatre::Troops);
    tour.shot("troops-tab");
    // Rows 1 and 2 are expected to hold a large and a small troop, so a change to the troops sent
    // above may call for other rows here.
    theatre.openRow(1);
    tour.shot("large-troop");
    // The open troop has to be left first, since the next row is opened from the list.
    tour.tap(menu + "2/300");
    theatre.openRow(2);
    tour.shot("small-troop");
    tour.tap(menu + "2/300");
    theatre.openMenu(Theatre::Enemy);
    tour.shot("enemy-tab");
    tour.tap(menu + "1/600/2");
    tour.shot("battles");
    tour.tap(menu + "1/600/1");
    tour.tap(Theatre::row(0) + "/11/12");
    tour.shot("marches");
}
static const Area intelligence("intelligence", 25, followTheWar, true, false);

static void read(Tour& tour, Theatre& theatre, int index, const std::string& name,
                 const std::string& sheet = "") {
    // Every caller passes 0 right after something was reported, because the newest report heads
    // the list.
    theatre.openReport(index);
    tour.shot(name);
    // With no sheet named, or with one that is not a scroll view, the cast gives null and there is
    // only one picture. Otherwise the end of the sheet is taken too: "large-battle" is followed by
    // "large-battle-end".
    if (auto* longer = dynamic_cast<eng::ScrollView*>(sheet.empty() ? nullptr : tour.at(sheet))) {
        longer->toBottom();
        tour.run(0.1);
        tour.shot(name + "-end");
    }
    // Going back to the list is part of the job, as the next call opens its row from there.
    theatre.back();
}

static void growBobsCity(Game& game, Player& bob) {
    // The reference matters: buildings and troops must go into the city in the server's world, not
    // into a copy.
    City& city = *game.city(bob, bob.uccid);
    for (int id : {10203, 10205, 10304, 10502, 10703, 11504, 11506, 11602})
        city.blist.push_back({game.world.newId(), id});
    bob.techs = {20101, 20102, 20301, 20401, 21001, 21801};
    // merge adds only kinds that the city lacks; a count that is already there stays as it is.
    city.armies.merge(tenKinds(2));
}

// For the fullest page: on this server no battle for a city brings items.
static void addItems(Game& game, Player& ada) {
    // This takes the last thing that happened to Ada, so it must run straight after the battle and
    // never with an empty past. The report is copied, enlarged and filed again under its old
    // number, so her entry still leads to it.
    const int64_t id = ada.past.back().uicid;
    Json::Value report = *game.report(id);
    for (int item : {300401, 200113, 300505}) report["ilist"].append(object({{"iindex", item}, {"inum", 2}}));
    game.file(id, report);
}

// A battle of the campaign has few kinds of units; its page is tried with those of other battles.
static void fileAsCampaign(Game& game, Player& ada) {
    Intel entry = ada.past.back();
    Json::Value report = *game.report(entry.uicid);
    report["btype"] = 32;
    entry.uici = 10101;
    // The assignment inside the call gives the entry and the filed report the same new number.
    // That has to happen before the entry is remembered, or it would still lead to the earlier
    // report. The original battle stays in her list, and the campaign is added after it.
    game.file(entry.uicid = game.world.newId(), report);
    game.remember(ada, entry);
}

static void readReports(Tour& tour) {
    const std::string fightSheet = "ui_fightreport:3000/3005";
    Theatre theatre(tour);
    theatre.openMenu(Theatre::Reports);
    tour.shot("no-reports");

    theatre.happen({Troop::Rob, theatre.wildLand(0), {{Theatre::Riflemen, 300}}, 0});
    read(tour, theatre, 0, "small-battle");
    tour.server.with("Ada", fileAsCampaign);
    theatre.tellNews();
    read(tour, theatre, 0, "small-campaign");
    theatre.happen({Troop::Spy, theatre.wildLand(1), {{Theatre::Scouts, 1}}, 0});
    read(tour, theatre, 0, "land-spied");
    theatre.happen({Troop::Transport, theatre.secondCity, {{Theatre::Riflemen, 20}}, 0, {500}});
    read(tour, theatre, 0, "small-transport");
    // Nine thousand million of the last good is more than 32 bits can hold, so the page is tried
    // with a number that needs the wider type as well as the room.
    theatre.happen(
        {Troop::Transport, theatre.secondCity, tenKinds(1), 3, {120'000, 3400, 56'000, 780, 9'000'000'000}});
    read(tour, theatre, 0, "large-transport", "ui_transportreport:5000/3005");
    theatre.practise(3, true);
    read(tour, theatre, 0, "practice");
    tour.server.with("Ada", [&](Game& game, Player& ada) {
        // The finds are handed over here, so the page with items does not depend on what an
        // ordinary practice brings. Ada needs at least four officers for this.
        game.reportPractice(ada, {.cell = theatre.wildLand(1), .hours = 24}, ada.officers[3].offiid,
                            {{300401, 3}, {200113, 1}});
    });
    theatre.tellNews();
    read(tour, theatre, 0, "lucky-practice");

    // Bob's city has to grow before it is spied on, for the report shows what stands there at that
    // time.
    tour.server.with("Bob", growBobsCity);
    theatre.happen({Troop::Spy, theatre.bobsCity, {{Theatre::Scouts, 5}}, 2});
    read(tour, theatre, 0, "city-spied", fightSheet);
    Counts host = tenKinds(1);
    // Three times the usual army, from 36,000 down to 3,600 of a kind, meets the ten kinds that
    // were added to Bob's city. The loop needs a reference to change the counts in place.
    for (auto& [unit, count] : host) count *= 3;
    theatre.happen({Troop::Conquer, theatre.bobsCity, host, 3});
    tour.server.with("Ada", addItems);
    theatre.tellNews();
    read(tour, theatre, 0, "large-battle", fightSheet);
    tour.server.with("Ada", fileAsCampaign);
    theatre.tellNews();
    read(tour, theatre, 0, "large-campaign", fightSheet);
    // Bob's units carry side 2 in their last digit, hence Tanks + 1. This battle comes last so
    // that Ada's defence is the newest report when row 0 is opened below.
    theatre.happen({.errand = Troop::Rob,
                    .target = theatre.home,
                    .army = {{Theatre::Tanks + 1, 30}},
                    .commander = "Bob"});
    tour.shot("history");
    tour.tap(menu + "1/800/2");
    tour.shot("spy-reports");
    tour.tap(menu + "1/800/1");
    tour.shot("battle-reports");

    theatre.openRow(0);
    tour.shot("defence");
    tour.tap(menu + "3/700");
    tour.run(0.5);
    tour.tap("ui_share:10000/1000/100");
    tour.type("ui_share:10000/2", "He came with tanks.");
    tour.shot("share");
    tour.tap("ui_share:10000/9000");
}
static const Area reports("reports", 26, readReports, true, false);

// The row of a march that found nobody to fight only speaks; its page opens by a call.
static void findNobody(Tour& tour) {
    Theatre theatre(tour);
    // Bob is put under a newcomer's protection, so the raids on his city find nobody to fight.
    tour.server.with("Bob", [](Game& game, Player& bob) { game.setState(bob, StateNewbie, 1); });
    // The same course is run with a small army and with all ten kinds, to see the page both short
    // and full.
    for (const Counts& army : {Counts{{Theatre::Riflemen, 20}}, tenKinds(1)}) {
        theatre.arrive(theatre.send({Troop::Rob, theatre.bobsCity, army}));
        theatre.openReport(0);
        tour.shot("adviser");
        tour.readBox();
        int64_t report = 0;
        // The number of the report exists only once the troop has arrived, so it is fetched from
        // the server after that and carried out through the captured variable.
        tour.server.with("Ada", [&](Game&, Player& ada) { report = ada.past.back().uicid; });
        IntelligenceSystem::GetInstance()->ShowBattlefieldReport(report, intel::FleeRequest);
        // The page is filled from the server's answer, which must be in before the page is looked
        // for.
        theatre.waitForAnswers();
        tour.opens("ui_transportreport");
        tour.shot("report");
        theatre.back();
    }
}
static const Area nobodyToFight("nobody-to-fight", 58, findNobody, true, false);

static void comeBack(Tour& tour) {
    Theatre theatre(tour);
    // A quarter of an hour passes with nothing under way, which gives the report of an absence at
    // its emptiest. It must come before the marches below are sent.
    tour.leave(900);
    tour.opens("ui_denglubaogao");
    tour.shot("nothing-happened");
    tour.tap("ui_denglubaogao:4434/4621");
    tour.opens("ui_commanderinfo");

    theatre.send({Troop::Rob,
                  theatre.wildLand(0),
                  {{Theatre::Riflemen, 200}, {Theatre::Tanks, 8}, {Theatre::Scouts, 3}}});
    theatre.send({.errand = Troop::Rob,
                  .target = theatre.home,
                  .army = {{Theatre::Tanks + 1, 20}},
                  .commander = "Bob"});
    tour.server.with("Ada", [](Game& game, Player& ada) {
        // Each timer ends 60,000 milliseconds from now, a minute into the absence that follows.
        // They go straight into Ada's list on the server, so five can run at once whatever her
        // city would allow.
        for (int technology : {20101, 20301, 20401, 21001, 21801})
            ada.ptlist.push_back({.timerid = game.world.newId(),
                                  .tftime = game.now() + 60'000,
                                  .ttype = TimerResearch,
                                  .tpara1 = technology});
    });
    // That is one hour, two minutes and five seconds, long enough for the research to end while
    // she is away.
    tour.leave(3725);
    tour.opens("ui_denglubaogao");
    tour.shot("an-hour-away");
    tour.tap("ui_denglubaogao:4434/4616");
    theatre.waitForAnswers();
    tour.shot("its-reports");
}
static const Area absence("absence", 27, comeBack, true, false);
