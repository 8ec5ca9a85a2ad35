/*
 * A Front sets up the lands, cities and camps around Ada on the server, and five areas then march
 * from there: the tools of each kind of cell, the planner, the dialogs, the adviser's lessons and
 * the rehearsed first raid. Each one begins with its own Front, and cells chosen during the setup
 * are handed out through captured variables. Most steps follow one course: use a tool on a cell,
 * see that its page opens, look at it and close it before the next cell is touched.
 */
#include "support/Front.h"

#include "game/map/CMap.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/march/UI_PassInfo.h"
#include "support/BattlePlayer.h"
#include "support/numberedTutorial.h"

using server::Game;
using server::Troop;

namespace {

void look(Tour& tour, const std::string& name) {
    tour.run(0.6);
    tour.shot(name);
}

void closeFrame(Tour& tour) {
    tour.closeFrame();
    // The pause lets the frame leave the screen, so that the next tap reaches the map.
    tour.run(0.3);
}

// The tools of every kind of cell.
const Area tools(
    "cell-tools", 10,
    [](Tour& tour) {
        int camp = 0, base = 0, pass = 0, mountain = 0, contested = 0;
        // The setup fills the variables above by reference, so the list of cells must be built
        // after it, not before.
        Front ada(tour, [&](Front& front, Game& game) {
            camp = front.claim(game, ground::yieldsResource);
            Front::camp(game, front.home, camp, Troop::Dispatch, {{Rifles, 100}});
            base = front.home + cellAt(4, 3);
            game.found(*game.playerNamed("Ada"), Front::Europe, base, 411, server::City::Base, "Watch");
            game.cityAt(Front::Europe, front.enemys)->deserted = true;
            pass = front.freeCell(game, ground::isPass, 60);
            mountain = front.freeCell(game, ground::isBarren, 60);
            contested = front.freeCell(game, ground::isSite);
            // A hostile errand on somebody else's site makes this the cell with a battle; the camp
            // above is there on a peaceful one.
            Front::camp(game, front.home, contested, Troop::Rob, {{Rifles, 100}});
        });
        // Adding 1 gives the next cell in the row. Beside the cities of friends and enemies that
        // is their land, but beside Lyon it still counts as the famous city.
        const std::pair<int, const char*> cells[] = {{ada.farm, "free-land"},
                                                     {ada.site, "own-site"},
                                                     {camp, "camp"},
                                                     {ada.home, "own-city"},
                                                     {base, "own-base"},
                                                     {ada.friends, "friends-city"},
                                                     {ada.strangers, "strangers-city"},
                                                     {ada.enemys, "enemys-city"},
                                                     {ada.lyon + 1, "famous-city"},
                                                     {ada.friends + 1, "friends-land"},
                                                     {ada.enemys + 1, "enemys-land"},
                                                     {pass, "pass"},
                                                     {mountain, "mountains"}};
        // The battle comes first and by itself, because its tool leads away to the battlefield,
        // and the commander has to come back from there before the map can be tapped again.
        ada.tapCell(contested);
        tour.shot("battle");
        ada.use(tool::Watch);
        BattlePlayer commander(tour);
        commander.awaitField();
        commander.leave();
        for (const auto& [cell, name] : cells) {
            ada.tapCell(cell);
            tour.shot(name);
        }
    },
    false, false);

const Area planner(
    "planner", 11,
    [](Tour& tour) {
        // The units with 2 as their last digit belong to the other side, which makes them captured
        // ones in Ada's city.
        Front ada(tour, [](Front& front, Game& game) { // with some captured units
            game.cityAt(Front::Europe, front.home)->armies.insert({{30102, 250}, {30402, 35}});
        });
        ada.use(ada.farm, tool::Conquer);
        tour.opens("march_menu");
        look(tour, "empty");
        // Each tap on an empty place brings up the officers, so one has to be picked before the
        // next place is tapped.
        for (int slot : {1, 2, 3}) {
            tour.tap("march_menu:50002/200/" + std::to_string(slot) + "/105");
            ada.pickOfficer();
        }
        // The kinds are taken from the highest number downwards in steps of 100: 31301 to 30701
        // are moved to 10, and 30601 and those below to 30. The loop stops short of the riflemen,
        // who get an exact number afterwards.
        for (int unit = 31301; unit > Rifles; unit -= 100) ada.slide(unit, unit > 30601 ? 10 : 30);
        for (int captured : {30402, 30102}) ada.slide(captured, 70);
        ada.choose(Rifles, 2500);
        look(tour, "full");
        View(tour.at("march_menu:50002/100")).as<eng::ScrollView>()->toBottom();
        look(tour, "full-end");
        tour.tap("march_menu:50002/12");
        for (const char* row : {"20", "40", "50"})
            tour.enterNumber("march_add_resource:10000/4/" + std::string(row) + "/4", 60000);
        look(tour, "cargo");
        tour.tap("march_add_resource:10000/200");
        // Taking the riflemen away after the goods are loaded leaves too few to carry them, so the
        // planner has to refuse the march.
        ada.slide(Rifles, 0);
        ada.confirm();
        look(tour, "overloaded");
        // The first picture has the message on it; three seconds later it shows the planner as the
        // refusal leaves it.
        tour.run(3);
        look(tour, "refused");
        closeFrame(tour);

        ada.use(ada.strangers, tool::Spy);
        ada.choose(Scouts, 5);
        look(tour, "spy");
        closeFrame(tour);
        ada.use(ada.lyon, tool::Conquer);
        tour.opens("march_menu");
        look(tour, "against-a-famous-city");
        closeFrame(tour);
        ada.use(ada.friends, tool::Transport);
        ada.slide(Rifles, 30);
        look(tour, "transport");
        closeFrame(tour);
        ada.use(ada.friends, tool::Station);
        tour.enterNumber("ui_zhujun:41000/9050/101/30101", 1500);
        look(tour, "station");
    },
    false, false);

const Area dialogs(
    "map-dialogs", 12,
    [](Tour& tour) {
        int camp = 0, pass = 0;
        int second = 0, othersPass = 0;
        Front ada(tour, [&](Front& front, Game& game) {
            server::Player& player = *game.playerNamed("Ada");
            // Five fields are claimed, and camp keeps only the last. The loop below then treats
            // the others as lands that have been worked.
            for (int i = 0; i < 5; ++i)
                camp = front.claim(game, [](int type) { return type == ground::Crop; });
            for (auto& [key, land] : game.world.lands)
                if (land.cell != camp) {
                    // The fields have been mined for 7,200,000 milliseconds, two hours. Those on
                    // odd cells have also lost 120 and those on even cells nothing, so both cases
                    // appear in the list of mines.
                    land.mined = game.now() - 7200'000;
                    land.robbed = land.cell % 2 * 120;
                }
            // The pass is claimed after that loop, so it is not counted among the mined lands.
            pass = front.claim(game, ground::isPass, 60);
            othersPass = front.freeCell(game, ground::isPass, 100);
            second = game.found(player, Front::Europe, front.home + cellAt(4, 3), 111, server::City::Town,
                                "Lowick")
                         .cell;
            game.cityAt(Front::Europe, front.enemys)->deserted = true;
            // Lyon has been held by Ada's group for ten minutes. The share of the group is the sum
            // of its two players, 12,400 + 3,600 = 16,000; change them together.
            game.world.strongholds[front.lyon] = {
                .group = player.clubid,
                .since = game.now() - 600'000,
                .byGroups = {{player.clubid, 16000}},
                .byPlayers = {{player.id, 12400}, {game.playerNamed("Bob")->id, 3600}}};
            const server::Counts army{{Rifles, 2400}, {30301, 60}, {Tanks, 120}, {Fighters, 40}};
            // A 0 among the three officers leaves that place empty. The camps thus show a gap in
            // the middle, gaps at both ends and no officer at all.
            const auto& staff = front.officers;
            Front::camp(game, front.home, camp, Troop::Dispatch, army, {staff[0], 0, staff[2]}).cargo = {
                1200, 0, 340};
            Front::camp(game, front.home, pass, Troop::Dispatch, army);
            Front::camp(game, front.home, front.lyon, Troop::DispatchTown, army, {0, staff[1], 0});
            Front::camp(game, front.friends, front.lyon, Troop::DispatchTown, {{Rifles, 5000}});
        });
        // The name of the layout does three jobs: it is what must open, what the picture is called
        // and where the closing tap is looked for. With an empty close the page stays open, and
        // the caller has to put it away.
        const auto visit = [&](int cell, tool::Tool tool, const std::string& layout,
                               const std::string& close) {
            ada.use(cell, tool);
            tour.opens(layout);
            look(tour, layout);
            if (!close.empty()) tour.tap(layout + ":" + close);
        };
        visit(ada.site, tool::FoundCity, "ui_Buildcity", "40000/7000");
        ada.use(ada.site, tool::BuildBase);
        tour.answerBox(true);
        look(tour, "base");
        tour.tap("ui_Buildcity:40000/7000");
        // The tap given here does not close the page but leads on to the list of cities, which is
        // then left by its own button.
        visit(ada.site, tool::MoveCity, "ui_qiancheng", "10000/6000");
        look(tour, "city-list");
        tour.tap("ui_qiancheng:10000/9000");
        // The first declaration is sent and brings up a message that has to be read away. The
        // second time the page is only left, by another button.
        visit(ada.strangers, tool::DeclareWar, "ui_xuanzhan", "2000/100");
        tour.run(1);
        tour.readBox();
        visit(ada.strangers, tool::DeclareWar, "ui_xuanzhan", "2000/1000");
        visit(ada.enemys, tool::Spoils, "ui_abandon", "10000/5000");
        visit(pass, tool::Info, "ui_aikouinfo", "30000/6000");
        visit(othersPass, tool::Info, "ui_aikouinfo", "30000/6000");
        UI_PassStation::getInstance()->ShowMenu(pass); // no tool leads here, nor to marching on
        look(tour, "pass-garrison");
        UI_PassStation::getInstance()->closemenu();
        // Choosing the troop in the camp first makes it the one that marches, so the planner opens
        // for troops already in the field and not for those at home.
        ada.tapCell(camp);
        UIMarch::getInstance()->touchbutton(tool::Troop);
        tour.run(1);
        ada.use(ada.farm, tool::Rob);
        look(tour, "marching-on");
        closeFrame(tour);
        visit(camp, tool::Info, "march_terraininfo", "");
        closeFrame(tour);
        // This tap leads on as well, from the cell's information to the page of the famous city,
        // where the garrison placed in the setup is seen.
        visit(ada.lyon, tool::Info, "ui_famouscityinfo", "30000/6001");
        look(tour, "famous-city");
        tour.tap("ui_famouscity:10000/4000");
        tour.opens("ui_famouscity:88800");
        look(tour, "garrison-troop");
        tour.tap("ui_famouscity:88800/5000");
        closeFrame(tour);
        tour.tap("ui_hud:2400");
        look(tour, "mining");
        tour.tap("ui_mining:10000/#close");
        ada.tapCell(second);
        look(tour, "second-city");
        visit(second, tool::MakeCapital, "ui_capitalmove", "10000/9000");
        ada.use(second, tool::Abandon);
        look(tour, "city-to-give-up");
        // The answer is no, because the second city must still stand when the capital falls below.
        tour.answerBox(false);

        // The first loss leaves Ada the second city, so she is told of a fallen capital and goes
        // on. The second loss takes her last one and ends the game.
        ada.loseCapital();
        tour.readBox();
        look(tour, "capital-lost");
        tour.tap("ui_capitalfall:10000/9050");
        ada.loseCapital();
        tour.opens("ui_gameover");
        look(tour, "game-over");
    },
    false, false);

// What the adviser says to a player who is new to the map. No lesson takes the place of another.
void learnToMarch(Tour& tour) {
    Front ada(tour);
    // The game is started anew and the lessons are struck from the server's record before takeUp,
    // so that the player comes in without having heard them.
    hub().restartGame(false);
    tour.server.with("Ada", [](Game&, server::Player& player) {
        const std::set<int> unlearnt{9, 10, 11, 12, 25, 31, 37, 38, 43, 67};
        std::erase_if(player.hinfo, [&](int lesson) { return unlearnt.contains(lesson); });
    });
    tour.takeUp();
    // The lessons must come one after the other in the order given, each already marked as heard
    // while it is on the screen. The tap dismisses one and lets the next appear, so a lesson that
    // is missed or out of turn is reported by its number.
    const auto hear = [&](std::initializer_list<int> lessons) {
        for (int lesson : lessons) {
            tour.run(0.5);
            if (!self().checkHelpInfo(lesson)) tour.fail("lesson " + std::to_string(lesson) + " is missed");
            tour.shot("lesson-" + std::to_string(lesson));
            tour.tap("ui_guide:4533");
        }
    };
    ada.tapCell(ada.farm);
    hear({9, 10, 11});
    ada.tapCell(ada.strangers);
    hear({37, 38, 67});
    // All four neighbours of the enemy's city are flagged, left and right by 1 and the rows above
    // and below by MapWidth, so no march can reach it.
    for (int side : {-1, 1, -MapWidth, MapWidth}) hub().map->SetGridFlag(ada.enemys + side, true);
    ada.use(ada.enemys, tool::Rob);
    tour.until([] { return UI_Warning::getInstance()->isShowing(msg::NoWay); }, "she hears of no way");
    // Lesson 12 is the next one due in the planner. It must still be unheard here, since the
    // message about the way has the screen, and it is the first to come in the loop below.
    if (self().checkHelpInfo(12)) tour.fail("a lesson takes the place of the message");
    look(tour, "no-way");
    closeFrame(tour);
    // Each opening of the planner brings only one lesson, so it is closed and opened again for the
    // next.
    for (int lesson : {12, 25, 31, 43}) {
        ada.use(ada.strangers, tool::Spy);
        hear({lesson});
        closeFrame(tour);
    }
}
const Area lessons("march-lessons", 13, learnToMarch, false, false);

// The numbered tutorial lets a finger reach only what it points at, and sends nobody.
void rehearseRaid(Tour& tour) {
    Front ada(tour);
    // The cell is chosen before the tutorial takes over, for afterwards a finger reaches only what
    // it points at.
    ada.tapCell(ada.farm);
    const UI_Guide& guide = takeUpNumberedTutorial(62);
    UIMarch::getInstance()->shownewbiefighttools();

    const std::function<void()> deeds[] = {[&] { ada.use(tool::Rob); },
                                           [&] { ada.slide(Rifles, 100); },
                                           [&] { tour.tap("march_menu:50002/200/1/105"); },
                                           [&] { ada.pickOfficer(); },
                                           [&] {
                                               tour.rig->tap({300, 300});
                                           },
                                           [&] { ada.confirm(); }};
    // Each picture is taken before the deed that ends its step: at step-63 the tool is used, and
    // the guide must then reach 64. The new number is fixed when the condition is made, so the six
    // deeds lead from 63 to 69.
    for (int step = 63; const auto& deed : deeds) {
        look(tour, "step-" + std::to_string(step));
        deed();
        tour.until([&, next = ++step] { return guide.getguideid() == next; }, "the next step comes", 2);
    }
    tour.until([] { return UI_Warning::getInstance()->isShowing(msg::MarchBegun); }, "the adviser speaks");
    look(tour, "under-way");
    // The server is asked directly, because on the screen the rehearsed march looks like a real
    // one.
    tour.server.with([&](Game& game) {
        if (!game.world.troops.empty()) tour.fail("a real troop has set out");
    });
}
const Area rehearsal("first-raid", 14, rehearseRaid, false, false);

} // namespace
