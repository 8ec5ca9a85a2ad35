#include "march/Front.h"

#include "game/ui/kit/kit.h"

using server::Game;
using server::Troop;

namespace {

void look(Tour& tour, const std::string& name) {
    tour.run(0.6);
    tour.shot(name);
}

void closeFrame(Tour& tour) {
    tour.tap("ui_menu_bg:10000/2");
    tour.run(0.3);
}

// The tools of every kind of cell.
const Area tools(
    "cell-tools", 10,
    [](Tour& tour) {
        int camp = 0, base = 0, pass = 0, mountain = 0;
        Front ada(tour, [&](Front& front, Game& game) {
            camp = front.claim(game, ground::yieldsResource);
            Front::camp(game, front.home, camp, Troop::Dispatch, {{Rifles, 100}});
            base = front.home + cellAt(4, 3);
            game.found(*game.playerNamed("Ada"), Front::Europe, base, 411, server::City::Base, "Watch");
            game.cityAt(Front::Europe, front.enemys)->deserted = true;
            pass = front.freeCell(game, ground::isPass, 60);
            mountain = front.freeCell(game, ground::isBarren, 60);
        });
        const std::pair<int, const char*> cells[] = {{ada.farm, "free-land"},
                                                     {ada.site, "own-site"},
                                                     {camp, "camp"},
                                                     {ada.home, "own-city"},
                                                     {base, "own-base"},
                                                     {ada.friends, "friends-city"},
                                                     {ada.strangers, "strangers-city"},
                                                     {ada.enemys, "enemys-city"},
                                                     {ada.lyon + 1, "famous-city"},
                                                     {pass, "pass"},
                                                     {mountain, "mountains"}};
        for (const auto& [cell, name] : cells) {
            ada.tapCell(cell);
            tour.shot(name);
        }
    },
    false, false);

const Area planner(
    "planner", 11,
    [](Tour& tour) {
        Front ada(tour, [](Front& front, Game& game) { // with some captured units
            game.cityAt(Front::Europe, front.home)->armies.insert({{30102, 250}, {30402, 35}});
        });
        ada.use(ada.farm, tool::Conquer);
        tour.opens("march_menu");
        look(tour, "empty");
        for (int slot : {1, 2, 3}) {
            tour.tap("march_menu:50002/200/" + std::to_string(slot) + "/105");
            ada.pickOfficer();
        }
        ada.choose(Rifles, 12000);
        ada.choose(Tanks, 300);
        look(tour, "full");
        ada.choose(31301, 400);
        tour.tap("march_menu:50002/12");
        for (const char* row : {"20", "40", "50"})
            ada.enter("march_add_resource:10000/4/" + std::string(row) + "/4", 60000);
        look(tour, "cargo");
        tour.tap("march_add_resource:10000/200");
        ada.choose(Rifles, 0);
        ada.choose(31301, 0);
        ada.choose(HeavyTanks, 400);
        ada.choose(31001, 400);
        ada.choose(30501, 400);
        ada.confirm();
        look(tour, "overloaded");
        tour.run(3);
        closeFrame(tour);

        ada.use(ada.strangers, tool::Spy);
        ada.choose(Scouts, 5);
        look(tour, "spy");
        closeFrame(tour);
        ada.use(ada.lyon, tool::Conquer);
        tour.opens("march_menu");
        look(tour, "against-a-famous-city");
        closeFrame(tour);
        ada.use(ada.friends, tool::Station);
        ada.enter("ui_zhujun:41000/9050/101/30101", 1500);
        look(tour, "station");
    },
    false, false);

const Area dialogs(
    "map-dialogs", 12,
    [](Tour& tour) {
        int camp = 0, pass = 0;
        int second = 0;
        Front ada(tour, [&](Front& front, Game& game) {
            server::Player& player = *game.playerNamed("Ada");
            for (int i = 0; i < 5; ++i)
                camp = front.claim(game, [](int type) { return type == ground::Crop; });
            for (auto& [key, land] : game.world.lands) land.mined -= 7200'000;
            pass = front.claim(game, ground::isPass, 60);
            second = game.found(player, Front::Europe, front.home + cellAt(4, 3), 111, server::City::Town,
                                "Lowick")
                         .cell;
            game.cityAt(Front::Europe, front.enemys)->deserted = true;
            game.world.strongholds[front.lyon] = {
                .group = player.clubid,
                .since = game.now() - 600'000,
                .byGroups = {{player.clubid, 16000}},
                .byPlayers = {{player.id, 12400}, {game.playerNamed("Bob")->id, 3600}}};
            const server::Counts army{{Rifles, 2400}, {30301, 60}, {Tanks, 120}, {Fighters, 40}};
            const auto& staff = front.officers;
            Front::camp(game, front.home, camp, Troop::Dispatch, army, {staff[0], 0, staff[2]}).cargo = {
                1200, 0, 340};
            Front::camp(game, front.home, pass, Troop::Dispatch, army);
            Front::camp(game, front.home, front.lyon, Troop::DispatchTown, army, {0, staff[1], 0});
            Front::camp(game, front.friends, front.lyon, Troop::DispatchTown, {{Rifles, 5000}});
        });
        const auto visit = [&](int cell, tool::Tool tool, const std::string& layout,
                               const std::string& close) {
            ada.use(cell, tool);
            tour.opens(layout);
            look(tour, layout);
            if (!close.empty()) tour.tap(layout + ":" + close);
        };
        visit(ada.site, tool::FoundCity, "ui_Buildcity", "40000/7000");
        visit(ada.site, tool::MoveCity, "ui_qiancheng", "10000/6000");
        look(tour, "city-list");
        tour.tap("ui_qiancheng:10000/9000");
        visit(ada.strangers, tool::DeclareWar, "ui_xuanzhan", "2000/1000");
        visit(ada.enemys, tool::Spoils, "ui_abandon", "10000/5000");
        visit(pass, tool::Info, "ui_aikouinfo", "30000/6000");
        visit(camp, tool::Info, "march_terraininfo", "");
        closeFrame(tour);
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

        ada.loseCapital();
        tour.readBox();
        look(tour, "capital-lost");
        tour.tap("ui_capitalfall:10000/9050");
        ada.loseCapital();
        tour.opens("ui_gameover");
        look(tour, "game-over");
    },
    false, false);

} // namespace
