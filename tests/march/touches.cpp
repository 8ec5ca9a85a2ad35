/*
 * Drives the client's map and march windows by touch against a local server and compares what the
 * screen says with what the server holds. Each test builds a Front on the fixture's tour, often
 * with a callback that shapes the world first, then taps cells, tools and widgets, lets time pass
 * with sleep and reads the server back through world, city or troop. Widgets are addressed by a
 * window's name and a path of numbers below it. Figures shown in a planner have to be read before
 * the march is confirmed, because the window closes with it.
 */
#include "support/Front.h"

#include "game/data/UserGrid.h"
#include "game/data/formulas/land.h"
#include "game/map/CMap.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/march/UI_Mining.h"
#include "game/ui/march/UI_Zhushou.h"
#include "support/CityPlayer.h"
#include "support/IntelPlayer.h"

#include <gmock/gmock.h>

using namespace testing;
using server::Game;
using server::Troop;

namespace {

// The world runs at its true speed, and the player sleeps through the waiting.
struct Map : Test {
    Tour tour{{.home = "", .pictures = "", .speed = 1, .peopled = false}};

    // The test's own Front is a local of its body and is gone by now, while the tour still lives;
    // the picture is taken first, so it exists even when the check fails.
    ~Map() override {
        tour.shot("end");
        EXPECT_EQ(tour.faults(), 0);
    }
    // Runs look on the server's game and hands its result out by value. The result must have a
    // default value to begin with, so look may not return void; callbacks that only act end in ",
    // 0" or return what they assigned.
    template<class Look> auto world(Look look) {
        decltype(look(std::declval<Game&>())) seen{};
        tour.server.with([&](Game& game) { seen = look(game); });
        return seen;
    }
    // A cell without a city gives a blank City instead of a failure, so a wrong cell shows up as
    // empty stores and armies.
    server::City city(int cell) {
        return world([=](Game& game) {
            const server::City* found = game.cityAt(Front::Europe, cell);
            return found ? *game.city(*game.player(found->owner), found->cityid) : server::City();
        });
    }
    // Empty once the troop has left the world's list, be it merged into its city again or
    // destroyed. Callers that dereference the result count on the troop still being there.
    std::optional<Troop> troop(int64_t id) {
        return world([=](Game& game) {
            return game.world.troops.contains(id) ? std::optional(game.world.troops.at(id)) : std::nullopt;
        });
    }
    // Runs one second awake before the absence. Longer waits are made of several calls, such as
    // 590 twice.
    void sleep(double seconds) { // under ten minutes, or the offline report would open
        tour.run(1);
        tour.leave(seconds);
    }
};

TEST_F(Map, TimeOilAndCropShownAreThoseTaken) {
    int base = 0;
    Front ada(tour, [&](Front& front, Game& game) {
        // Set inside the callback because front.home is not known earlier, and before the table of
        // marches below copies it.
        base = front.home + 3; // its lands touch those of the city, which has an airfield
        game.found(*game.playerNamed("Ada"), Front::Europe, base, 411, server::City::Base, "Watch");
        game.cityAt(Front::Europe, front.home)->blist.push_back({game.world.newId(), 11003, 520, 696});
    });
    // One march with two officers and mixed units, one to a base of her own and one by scouts, so
    // the shown costs are tested with and without officers.
    const struct {
        int cell;
        tool::Tool tool;
        std::map<int, int> units;
        int officers;
    } marches[] = {{ada.farm, tool::Rob, {{Rifles, 900}, {Tanks, 300}}, 2},
                   {base, tool::Dispatch, {{HeavyTanks, 100}}, 0},
                   {ada.strangers, tool::Spy, {{Scouts, 90}}, 0}};
    for (const auto& march : marches) {
        ada.use(march.cell, march.tool);
        for (int slot = 1; slot <= march.officers; ++slot) {
            tour.tap("march_menu:50002/200/" + std::to_string(slot) + "/105");
            ada.pickOfficer();
        }
        for (const auto& [unit, count] : march.units) ada.choose(unit, count);
        // Taken from the open planner after officers and units are chosen, since either may change
        // the figures.
        const std::string time = tour.text("march_menu:50002/300/3"),
                          crop = tour.text("march_menu:50002/300/4"),
                          oil = tour.text("march_menu:50002/300/5");
        const server::Goods before = city(ada.home).stock; // over its limit, so nothing grows
        ada.confirm();
        ASSERT_TRUE(tour.until([&] { return !tour.shows("march_menu"); }, "the troop sets out"));
        // Troops are ordered by id, so the last one is the one that has just set out.
        const Troop sent = world([](Game& game) { return game.world.troops.rbegin()->second; });
        // The server's times are in milliseconds; both sides go through durationText, so the
        // comparison is made on the text the player sees.
        EXPECT_EQ(durationText((sent.tftime - sent.tbtime) / 1000), time);
        EXPECT_EQ(before.crop - city(ada.home).stock.crop, std::stod(crop));
        EXPECT_EQ(before.oil - city(ada.home).stock.oil, std::stod(oil));
        // Without this, a planner showing 0 and a server taking 0 would pass.
        EXPECT_GT(std::stod(oil), 0);
    }
}

TEST_F(Map, EveryKindOfMarchArrivesAndReturns) {
    Front ada(tour);
    // Four troops leave by the helper, which returns their ids; the transport goes through the
    // planner by hand, because it also needs its cargo typed in.
    const int64_t spy = ada.send(ada.strangers, tool::Spy, {{Scouts, 3}});
    const int64_t raid = ada.send(ada.enemys, tool::Rob, {{Tanks, 50}});
    const int64_t conquest = ada.send(ada.farm, tool::Conquer, {{HeavyTanks, 100}});
    const int64_t camp = ada.send(ada.site, tool::Dispatch, {{Rifles, 200}});
    ada.use(ada.friends, tool::Transport);
    ada.choose(Rifles, 300);
    tour.tap("march_menu:50002/12");
    tour.enterNumber("march_add_resource:10000/4/50/4", 5000);
    tour.tap("march_add_resource:10000/200");
    ada.confirm();
    tour.closes("march_menu");
    tour.until([] { return hub().map->m_mapTroopTracks.size() >= 2; }, "the marches show on the map");
    // Read while the transport is still on its way, so that the gift can be seen as a difference
    // afterwards.
    const double gold = city(ada.friends).stock.gold;

    sleep(500);
    // The spies, the raiders and the conquerors have come home and been dissolved; only the 200 in
    // camp stay out.
    for (int64_t id : {spy, raid, conquest}) EXPECT_FALSE(troop(id));
    EXPECT_NEAR(city(ada.friends).stock.gold, gold + 5000, 20);
    // The 300 carriers are home and the 200 in camp are not: 12000 - 200 = 11800 rifles. Scouts
    // and tanks are back at their full 400.
    EXPECT_THAT(city(ada.home).armies,
                IsSupersetOf({Pair(Scouts, 400), Pair(Tanks, 400), Pair(Rifles, 11800)}));
    EXPECT_GT(city(ada.home).stock.steel, 60000); // from Dee
    ada.tapCell(ada.farm);
    EXPECT_EQ(tour.text("ui_hud:3300/5"), "Ada");

    ada.use(ada.site, tool::Withdraw);
    tour.run(1);
    // The troop is not removed at once: for the journey home it stays in the world with a new
    // errand.
    EXPECT_EQ(troop(camp)->tat, Troop::Withdraw);
    ada.use(ada.friends, tool::Station);
    // 2001 is one man above the limit and is refused; 2000 is accepted in the same window, which
    // shows that the refusal left it open.
    tour.enterNumber("ui_zhujun:41000/9050/101/30101", 2001);
    tour.tap("ui_zhujun:41000/9000");
    tour.hears(msg::ArmyTooLarge);
    tour.enterNumber("ui_zhujun:41000/9050/101/30101", 2000);
    const std::string time = tour.text("ui_zhujun:41000/1111");
    tour.tap("ui_zhujun:41000/9000");
    tour.closes("ui_zhujun");
    const Troop garrison = world([](Game& game) { return game.world.troops.rbegin()->second; });
    EXPECT_EQ(durationText((garrison.tftime - garrison.tbtime) / 1000), time);
    sleep(300);
    EXPECT_EQ(troop(garrison.tid)->ts, Troop::Camping);
    // The 200 from the camp are home again, and the 2000 stand with Bob: 12000 - 2000 = 10000.
    EXPECT_EQ(city(ada.home).armies[Rifles], 10000);

    IntelPlayer reader(tour);
    reader.openMenu(IntelPlayer::Troops);
    reader.openRow(0);
    EXPECT_FALSE(tour.shows("march_terraininfo:50001/7/700"));
    // Calls the garrison home through the report of her troops instead of the map, which brings
    // the city back to 12000 below.
    tour.tap("march_terraininfo:50001/7/600");
    sleep(300);
    EXPECT_EQ(city(ada.home).armies[Rifles], 12000);
}

TEST_F(Map, ABaseLetsItsTroopsOutAgainAndItsBuildingsGrow) {
    int base = 0;
    Front ada(tour, [&](Front& front, Game& game) {
        base = front.home + 3;
        game.found(*game.playerNamed("Ada"), Front::Europe, base, 411, server::City::Base, "Watch").stock = {
            5000, 5000, 5000, 5000, 5000};
    });
    // These 200 rifles join the army of the base and are the ones sent out of it at the end.
    ada.send(base, tool::Dispatch, {{Rifles, 200}});
    sleep(300);
    EXPECT_EQ(city(base).armies[Rifles], 200);

    // The base has to be the current city first. That also decides where the last march of this
    // test starts: ada.send leaves from the current city.
    ada.use(base, tool::MakeCurrent);
    tour.run(1);
    ada.use(base, tool::Enter);
    tour.run(1);
    CityPlayer commander(tour);
    for (const int building : {10101, 10301}) {
        // Stops here when the building is missing, since the next line uses its position without
        // asking.
        ASSERT_TRUE(commander.stands(building));
        commander.tap(commander.city().placedBuilding(building)->pos());
        commander.useTool(HUD::UpgradeTool);
        tour.opens("ui_accelerator");
        tour.shot("base" + std::to_string(building));
        tour.tap("ui_accelerator:10000/1000/4");
        tour.run(1);
    }
    sleep(300);
    // An upgrade raises the id by one, so 10101 and 10301 have become 10102 and 10302.
    EXPECT_TRUE(commander.stands(10102) && commander.stands(10302));

    ada.send(ada.home, tool::Dispatch, {{Rifles, 200}});
    sleep(300);
    // The men have gone out to the base and come back, so no rifle may be lost or counted twice.
    EXPECT_EQ(city(ada.home).armies[Rifles], 12000);
    EXPECT_EQ(city(base).armies[Rifles], 0);
}

TEST_F(Map, ASliderIsFineAtFirstAndFollowsATypedNumber) {
    Front ada(tour,
              [](Front& front, Game& game) { game.cityAt(Front::Europe, front.home)->armies[30201] = 30; });
    ada.use(ada.farm, tool::Rob);
    // With 12000 rifles the scale is bent to be fine at the low end: 7 per cent picks 7 men where
    // an even scale would pick 840, and 40 picks 3005 and not 4800. With only 30 units it is even
    // and rounds down: 55 per cent of 30 is 16.5, which gives 16.
    const struct {
        int unit, percent;
        const char* count;
    } steps[] = {{Rifles, 7, "7"},       {Rifles, 40, "3005"}, {Rifles, 85, "9000"},
                 {Rifles, 100, "12000"}, {Rifles, 0, "0"},     {30201, 55, "16"}};
    for (const auto& [unit, percent, count] : steps) {
        ada.slide(unit, percent);
        // Each kind of unit has its own row in the planner, the rifles in 501 and the other kind
        // in 502.
        EXPECT_EQ(tour.text(unit == Rifles ? "march_menu:50002/100/501/1" : "march_menu:50002/100/502/1"),
                  count);
    }
    // The reverse of the second step: typing 3005 must put the slider back at 40. It also replaces
    // the 0 left by the last slide of the rifles.
    ada.choose(Rifles, 3005);
    EXPECT_EQ(View(tour.at("march_menu:50002/100/501/9")).as<eng::Slider>()->percent(), 40);
    ada.confirm();
    tour.closes("march_menu");
    // Exactly these two kinds in exactly these numbers, so the typed count and the slider's count
    // both reach the server.
    EXPECT_THAT(world([](Game& game) { return game.world.troops.rbegin()->second.army; }),
                ElementsAre(Pair(Rifles, 3005), Pair(30201, 16)));
}

TEST_F(Map, AGarrisonThatStopsFlyingTakesTheRoad) {
    Front ada(tour, [](Front& front, Game& game) {
        game.moveCity(*game.cityAt(Front::Europe, front.friends), Front::Europe, front.friends + 3);
        // moveCity changes the server's world only; Front's own note of the cell has to follow, or
        // the test would tap the empty place.
        front.friends += 3;
    });
    ada.use(ada.friends, tool::Station);
    // Aircraft alone are entered first and men on foot after them, so the plan begins as a flight
    // and has to turn into a march by road. The time is read only after both.
    tour.enterNumber("ui_zhujun:41000/9050/109/30901", 10);
    tour.enterNumber("ui_zhujun:41000/9050/101/30101", 10);
    const std::string time = tour.text("ui_zhujun:41000/1111");
    tour.tap("ui_zhujun:41000/9000");
    tour.closes("ui_zhujun");
    const Troop sent = world([](Game& game) { return game.world.troops.rbegin()->second; });
    // The way sent to the server leads through six cells, as a road does, and the time shown must
    // be that of this road.
    EXPECT_EQ(formulas::cellsEntered(sent.tglist).size(), 6);
    EXPECT_EQ(durationText((sent.tftime - sent.tbtime) / 1000), time);
}

TEST_F(Map, GuestsOfACityTakePlacesInItsEmbassy) {
    Front ada(tour, [](Front& front, Game& game) {
        Front::camp(game, front.home, front.friends, Troop::Station, {{Rifles, 300}});
    });
    ada.use(ada.friends, tool::Station);
    // Waits for the text instead of reading it once, because the number of guests arrives from the
    // server after the window is open.
    tour.until([&] { return tour.text("ui_zhujun:41000/4000").starts_with("300/"); }, "they are counted");
}

// A cell of a region next to that of `home`.
int beyondThePasses(int home) {
    // Each pass joins two areas, whose first member is a region's index. If one of them is the
    // region of home, the other is the neighbour; with several such passes the last one counts.
    // The result is the cell of the first listed city there, so the neighbouring region must
    // contain a city.
    const CMap& map = *hub().map;
    const int own = map.getGridIndex(home);
    int next = 0;
    for (const auto& pass : map.m_vecTerminals) {
        const int one = pass->areas.front().first, other = pass->areas.back().first;
        if (one == own || other == own) next = one == own ? other : one;
    }
    return std::ranges::find(map.m_listCities, next,
                             [&](const _city& city) { return map.getGridIndex(city.cell); })
        ->cell;
}

TEST_F(Map, ARegionsNameLeavesWithTheMap) {
    Front ada(tour);
    // Looks the widget up anew each time, since a pointer kept from the first look would say
    // nothing about whether the name is still there.
    const auto name = [] { return HUD::getInstance()->widgets()->child(7043); };
    tour.goToMap();
    tour.until(name, "the region's name appears");
    tour.goToCity();
    EXPECT_FALSE(name());
}

TEST_F(Map, ThePlannerRefusesWithAReasonAndStaysOpen) {
    Front ada(tour, [](Front& front, Game& game) {
        game.world.strongholds[front.lyon].group = game.playerNamed("Ada")->clubid;
    });
    tour.goToMap();
    tour.run(1);
    // Gives every pass to Dee after the map has been opened, so the client has to learn of it by
    // the click that follows.
    tour.server.with([&](Game& game) {
        for (int cell = 0; cell < server::Terrain::Cells; ++cell)
            if (ground::isPass(game.gridType(Front::Europe, cell)))
                game.claim(Front::Europe, cell, *game.cityAt(Front::Europe, ada.enemys));
    });
    hub().DoClickGrid(ada.farm); // which tells whose the passes are by now
    tour.run(1);
    UIMarch& planner = *UIMarch::getInstance();
    // Dereferenced without a check: the test relies on the map listing a city of that name.
    const int paris = std::ranges::find(hub().map->m_listCities, "Paris", &_city::name)->cell;
    const int walledIn = ada.enemys, abroad = beyondThePasses(ada.home);
    // Blocks the four cells beside the city in the client's map alone, which leaves no road into
    // it.
    for (int side : {-1, 1, -MapWidth, MapWidth}) hub().map->SetGridFlag(walledIn + side, true);
    formulas::Force elevenKinds;
    // Steps through the kinds from 30101 to 31101 by hundreds, eleven in all and so one more than
    // a march may have.
    for (int unit = Rifles; unit <= 31101; unit += 100) elevenKinds[unit] = 1;
    constexpr int64_t Plenty = 60000;
    // Crop and oil are plentiful unless a row says otherwise, so that each row has one reason to
    // be refused. With both stores at 0 the tanks are refused for their crop and the scouts for
    // their oil. The numbers beside the units are slider percentages, not counts.
    const struct {
        void (UIMarch::*kind)();
        int cell;
        formulas::Force percents;
        int message; // 0: none
        int64_t crop = Plenty, oil = Plenty, gold = 0;
    } refusals[] = {
        {&UIMarch::showmarchmenu_rob, ada.farm, {}, msg::ChooseTroops},
        {&UIMarch::showmarchmenu_rob, ada.farm, {{Tanks, 10}}, msg::NoCrop, 0, 0},
        {&UIMarch::showmarchmenu_spy, ada.farm, {{Scouts, 10}}, msg::NoOil, 0, 0},
        {&UIMarch::showmarchmenu_transport,
         ada.friends,
         {{Rifles, 1}},
         msg::LoadTooHeavy,
         Plenty,
         Plenty,
         21},
        {&UIMarch::showmarchmenu_dispatch, ada.site, {{Rifles, 100}}, msg::ArmyTooLarge},
        {&UIMarch::showmarchmenu_conquer, ada.farm, elevenKinds, msg::TenKindsOnMarch},
        {&UIMarch::showmarchmenu_conquer, ada.lyon, {{Fighters, 10}}, msg::AircraftCannotConquer},
        {&UIMarch::showmarchmenu_rob, cellAt(5, 5), {{Rifles, 1}}, msg::RegionsNotJoined},
        {&UIMarch::showmarchmenu_conquer, walledIn, {{Rifles, 1}}, msg::NoWay},
        {&UIMarch::showmarchmenu_transport, abroad, {{Rifles, 1}}, msg::PassBlocked},
        {&UIMarch::showmarchmenu_dispatch, ada.lyon, {{Rifles, 10}}, 0}, // too few; the notice blinks
        {&UIMarch::showmarchmenu_conquer, paris, {{Fighters, 1}}, msg::LoadTooHeavy}, // with its own fuel
    };
    for (const auto& refusal : refusals) {
        SCOPED_TRACE(refusal.message);
        // Sets the target directly instead of tapping, so that cells far off the screen can be
        // tried without moving the map.
        planner.selectedGrid = refusal.cell;
        planner.showmarchmenu();
        (planner.*refusal.kind)();
        // A missing road is already announced when the planner opens. That box is read away here,
        // so that the one awaited below comes from the confirmation.
        if (refusal.message && UI_Warning::getInstance()->isShowing(refusal.message))
            tour.readBox(); // no road
        for (const auto& [unit, percent] : refusal.percents) planner.touchslider(unit, percent);
        planner.carry({.gold = refusal.gold});
        // Changes only the client's copy of the city, and only after the planner is open; the
        // refusal must therefore come from the client's own check.
        currentCity()->crop = refusal.crop;
        currentCity()->oil = refusal.oil;
        ada.confirm();
        if (refusal.message) tour.hears(refusal.message);
        tour.run(0.3);
        // A refusal must leave the plan on the screen. It is closed only afterwards, so that the
        // next row starts with a new one.
        EXPECT_TRUE(tour.shows("march_menu"));
        tour.closeFrame();
    }
    UI_Zhushou::getInstance()->showmanagemenu(walledIn);
    tour.hears(msg::NoWay); // before anybody is chosen
    tour.closeFrame();
    // After all these confirmations the server must have no troop at all, which proves that no
    // refused march was sent.
    EXPECT_TRUE(world([](Game& game) { return game.world.troops.empty(); }));

    // Undoes the last row's stores before marches that are meant to be possible.
    currentCity()->crop = currentCity()->oil = Plenty;
    ada.use(ada.strangers + 1, tool::Conquer);
    tour.opens("march_menu");
    EXPECT_EQ(tour.text("march_menu:50002/50"), "Population") << "they fight for no owner";
    tour.closeFrame();
    ada.use(ada.farm, tool::Conquer);
    tour.opens("march_menu");
    EXPECT_EQ(tour.text("march_menu:50002/50"), "Defenders");
    const auto* advice = View(tour.at("march_menu:50002/50003")).as<eng::ScrollView>();
    ada.confirm();
    tour.hears(msg::ChooseTroops);
    tour.run(0.3);
    // The advice stands at its top after the refusal and moves away from it once aircraft are
    // chosen, so both positions are needed to show that it scrolls.
    EXPECT_EQ(advice->innerPos().y, 0) << "scrolled to its word on the refusal";
    ada.choose(Fighters, 20);
    EXPECT_LT(advice->innerPos().y, 0);
    ada.confirm();
    // A conquest by aircraft alone is allowed here but asked about first, unlike the one of Lyon
    // above, which is refused outright.
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::AskOnlyAircraft));
    tour.answerBox(true);
    tour.closes("march_menu");
}

TEST_F(Map, NoMarchIsPlannedBeyondTheLimitsOfLandsAndTroops) {
    Front ada(tour, [](Front& front, Game& game) {
        while (game.roomForLand(*game.playerNamed("Ada"))) front.claim(game, ground::isSite);
    });
    ada.use(ada.farm, tool::Conquer);
    tour.hears(msg::EnoughLand);

    ada.tapCell(ada.farm);
    // Only the length of the client's list matters here; the added ids stand for no troops.
    currentCity()->troopIdList.resize(20);
    ada.use(tool::Rob);
    tour.hears(msg::NoFurtherTroop);
    // The list still holds its 20 entries, so hearing of the headquarters now shows that this
    // check comes before the one for the number of troops. Dividing by 100 drops the level from
    // the building's id.
    std::erase_if(currentCity()->buildingList,
                  [](const auto& each) { return each.id / 100 == series::Headquarters; });
    ada.use(tool::Rob);
    tour.hears(msg::MarchNeedsHeadquarters);
    EXPECT_FALSE(tour.shows("march_menu"));
}

TEST_F(Map, EachKindOfCellHasItsTools) {
    using namespace tool;
    int camp = 0, base = 0, town = 0, pass = 0;
    Front ada(tour, [&](Front& front, Game& game) {
        // The camp, the base, the town and the pass are made or found here because their cells
        // enter the table below.
        camp = front.claim(game, ground::isSite);
        Front::camp(game, front.home, camp, Troop::Dispatch, {{Rifles, 100}});
        base = game.found(*game.playerNamed("Ada"), Front::Europe, front.home + cellAt(4, 3), 411, 2, "Watch")
                   .cell;
        town =
            game.found(*game.playerNamed("Ada"), Front::Europe, front.home + cellAt(4, 6), 111, 1, "Lowick")
                .cell;
        pass = front.freeCell(game, ground::isPass, 60);
    });
    // For each cell, the tools offered for a march from a city and those offered to a troop
    // marching on from its camp. The lists are compared in order, so changing the order of the
    // buttons also breaks this test.
    const struct {
        int cell;
        std::vector<Tool> usual, fromCamp;
    } cells[] = {
        {ada.farm, {Conquer, Rob, Spy}, {Conquer, Rob}},
        {ada.site, {Dispatch, Practice, FoundCity, BuildBase, MoveCity, Abandon}, {Dispatch, Practice}},
        {camp, {FoundCity, BuildBase, tool::Info, Withdraw}, {}},
        {ada.home, {Enter, tool::Info}, {Enter}},
        {base, {Dispatch, Transport, FoundCity, tool::Info, Abandon, MakeCurrent}, {}},
        {town, {Dispatch, Transport, tool::Info, Abandon, MakeCapital, MakeCurrent}, {}},
        {ada.friends, {Transport, Station}, {}},
        {ada.friends + 1, {}, {}},
        {ada.strangers, {Spy, DeclareWar}, {}},
        {ada.enemys, {Conquer, Rob, Spy}, {Conquer, Rob}},
        {ada.lyon + 1, {Conquer, tool::Info}, {Conquer, tool::Info}},
        {pass, {Conquer, Spy, tool::Info}, {Conquer, tool::Info}},
    };
    for (const auto& [cell, usual, fromCamp] : cells) {
        // The tap comes first, so that the client has the cell's data when toolsFor reads it from
        // the store.
        ada.tapCell(cell);
        EXPECT_EQ(toolsFor(*store().GetUserGridByID(cell), false), usual) << cellText(cell);
        EXPECT_EQ(toolsFor(*store().GetUserGridByID(cell), true), fromCamp) << cellText(cell);
    }
    EXPECT_EQ(store().GetGridBelong(ada.farm), 1); // nobody's, and so without a border

    // Home is tapped just before Lyon, so a relation left over from the earlier cell would show up
    // as her own.
    ada.tapCell(ada.home);
    ada.tapCell(ada.lyon);
    EXPECT_EQ(relationTo(*store().GetUserGridByID(ada.lyon)), OthersCell) << "whatever was tapped before";

    // A touch that meets one of the game's own requests waits for it, unless she turns to something else.
    const auto askForNews = [] { hub().DoRefreshIntelligence(then::Intelligence); };
    const auto logInAgain = [] { hub().DoReconnet(true); };
    // Selects another cell, silences the server, starts the request and touches the farm while the
    // answer is outstanding. After wait has run and the server speaks again, the result tells
    // whether the farm was opened. The first tap matters: had the farm been selected before, the
    // last comparison would prove nothing.
    const auto touchMeanwhile = [&](const auto& request, const auto& wait) {
        ada.tapCell(ada.strangers);
        tour.server.silent = true;
        request();
        tour.rig->tap(eng::inView(hub().map->ConvertGrid(ada.farm) - eng::Point{0, 60}));
        wait();
        tour.server.silent = false;
        tour.run(2);
        return tour.shows("ui_Maptoolmenu") && UIMarch::getInstance()->selectedGrid == ada.farm;
    };
    EXPECT_TRUE(touchMeanwhile(askForNews, [&] { tour.run(4); }));
    // The server speaks for a tenth of a second between two silences of three seconds, and the
    // touch must outlast both.
    EXPECT_TRUE(touchMeanwhile(askForNews, [&] { // on a slow line, which is no dead one
        tour.run(3);
        tour.server.silent = false;
        tour.run(0.1);
        tour.server.silent = true;
        tour.run(3);
    }));
    EXPECT_TRUE(touchMeanwhile(logInAgain, [&] { tour.run(1); }));
    // Leaving for the city drops the waiting touch, so no menu may open over it later.
    EXPECT_FALSE(touchMeanwhile(askForNews, [&] {
        UI_Mask::getInstance()->hidemask(1);
        tour.goToCity();
    }));
    // The connection is noted when this callback is made, before the silence starts. The touch has
    // to survive the change to a new one.
    EXPECT_TRUE(touchMeanwhile(askForNews, [&, dead = hub().game->connection] {
        tour.until([&] { return hub().game->connection != dead; }, "a dead line is replaced", 6);
    }));

    ada.tapCell(ada.strangers);
    tour.tap("ui_hud:3300");
    tour.opens("ui_plinfo");
}

TEST_F(Map, AToolThatCannotBeUsedSaysWhy) {
    // Takes a site next to the home city. It must exist for the test to mean anything; if there
    // are several, the last one is used.
    int beside = 0;
    Front ada(tour, [&](Front& front, Game& game) {
        for (int cell : server::Terrain::neighbours(front.home))
            if (ground::isSite(game.gridType(Front::Europe, cell))) beside = cell;
    });
    const struct {
        int cell;
        tool::Tool tool;
        int message;
    } refusals[] = {{beside, tool::FoundCity, msg::CityTooClose},
                    {beside, tool::BuildBase, msg::CityTooClose},
                    {beside, tool::MoveCity, msg::CannotMoveTooClose},
                    {ada.enemys, tool::Rob, msg::PlayerIsNeutral}};
    for (const auto& [cell, tool, message] : refusals) {
        ada.tapCell(cell);
        // Only the site beside the city counts as lying within its lands; the enemy's city does
        // not.
        EXPECT_EQ(UIMarch::getInstance()->checkgridisbelongtocity(), cell == beside);
        // Written to the client's store after the tap, so Rob is refused on what the client knows
        // while the server's Dee is unchanged.
        store().GetUserGridByID(ada.enemys)->policy = 14; // neutrality
        ada.use(tool);
        tour.hears(message);
        // The tool menu stays open after the refusal, so the player can choose another tool.
        EXPECT_TRUE(tour.shows("ui_Maptoolmenu"));
    }

    ada.use(ada.site, tool::Dispatch);
    // Makes the first officer mayor in the client only. The second is then accepted without a
    // word, and the first is refused as being on duty.
    currentCity()->mayorId = ada.officers[0];
    UIMarch::getInstance()->checkcitycommanders(ada.officers[1]);
    EXPECT_FALSE(UI_Warning::getInstance()->isShowing(msg::OfficerOnDuty));
    UIMarch::getInstance()->checkcitycommanders(ada.officers[0]);
    tour.hears(msg::OfficerOnDuty);
}

TEST_F(Map, ACampShowsFifteenOfItsUnits) {
    Front ada(tour, [](Front& front, Game& game) {
        server::Counts army;
        // Two levels of each of ten kinds, from 30101 to 31001, make twenty units, which is five
        // more than the window shows.
        for (int unit = Rifles; unit <= 31001; unit += 100) army[unit] = army[unit + 1] = 5;
        Front::camp(game, front.home, front.site, Troop::Dispatch, army);
    });
    ada.use(ada.site, tool::Info);
    // The rows count from 0, so the fifteenth is number 14 and number 15 must be absent.
    tour.opens("march_terraininfo:50001/7/300/14");
    EXPECT_FALSE(tour.shows("march_terraininfo:50001/7/300/15"));
    EXPECT_THAT(tour.text("march_terraininfo:50001/3"), testing::ContainsRegex("[a-z] \\["));
}

TEST_F(Map, APassIsHeldByItsMilitiaAndThenByItsConquerors) {
    int pass = 0, inMountains = 0, militia = 0;
    Front ada(tour, [&](Front& front, Game& game) {
        pass = front.freeCell(game, ground::isPass, 60);
        inMountains = front.freeCell(
            game, [](int type) { return type == 27; }, 60);
        // An attacker made up only to ask the server who would defend the cell; it is never added
        // to the world. The number of those defenders is what the planner should show.
        const Troop attacker{
            .player = game.playerNamed("Ada")->id, .mid = Front::Europe, .cell = inMountains};
        militia = game.rules.population(game.defenders(attacker).units);
    });
    ada.use(inMountains, tool::Conquer);
    tour.opens("march_menu");
    EXPECT_EQ(tour.text("march_menu:50002/60"), std::to_string(militia));
    tour.closeFrame();
    // Sends a troop, then sets its arrival to now and advances the game, so that the length of the
    // road plays no part. The two absences leave time for the fight. The result is empty if the
    // troop is no more.
    const auto attack = [&](const std::map<int, int>& units) {
        const int64_t id = ada.send(pass, tool::Conquer, units);
        tour.server.with([=](Game& game) {
            // The time is changed first and the game advanced second, or the arrival would not yet
            // be due.
            game.world.troops.at(id).tftime = game.now();
            game.advance(game.now());
        });
        sleep(590);
        sleep(590);
        return troop(id);
    };
    EXPECT_FALSE(attack({{Rifles, 20}})) << "nobody is left of so few";
    const std::optional<Troop> holders = attack({{HeavyTanks, 150}});
    ASSERT_TRUE(holders);
    EXPECT_EQ(holders->ts, Troop::Camping);

    ada.use(pass, tool::Info);
    tour.opens("ui_aikouinfo:30000/1000/10000");
    // The count comes from the surviving troop and not from the 150 sent, so the window must show
    // the losses as well.
    EXPECT_EQ(tour.text("ui_aikouinfo:30000/1000/10000/41162/41163"),
              std::to_string(holders->army.at(HeavyTanks)));
}

TEST_F(Map, ATroopInCampMarchesOnWithWhatItCarries) {
    int64_t id = 0;
    Front ada(tour, [&](Front& front, Game& game) {
        Troop& camped = Front::camp(game, front.home, front.site, Troop::Dispatch, {{Tanks, 100}});
        // Supplies of a known size, so that the cost of the next march can be checked against what
        // is left of them.
        camped.cargo = {.crop = 500, .oil = 500};
        id = camped.tid;
    });
    ada.tapCell(ada.site);
    // From here on the planner works for the troop in camp and not for the city, until the march
    // is sent.
    UIMarch::getInstance()->touchbutton(tool::Troop);
    tour.run(1);
    ada.use(ada.farm, tool::Rob);
    tour.opens("march_menu");
    // The slider is moved to 20 per cent without effect, because a troop in camp cannot be
    // divided.
    ada.slide(Tanks, 20);
    EXPECT_EQ(tour.text("march_menu:50002/100/501/1"), "100") << "all of them go";
    UIMarch::getInstance()->showRemarchTroops();
    tour.tap("march_menu:50007/9");
    const double oil = std::stod(tour.text("march_menu:50002/300/5"));
    ada.confirm();
    tour.closes("march_menu");
    // The road starts at the camp, and the oil comes out of the troop's own cargo and not out of
    // the city's store. With the march sent, the planner has to leave this mode, or the next plan
    // would still be for the camp.
    EXPECT_EQ(troop(id)->tglist.front(), ada.site);
    EXPECT_EQ(troop(id)->cargo.oil, 500 - oil);
    EXPECT_FALSE(UIMarch::getInstance()->isRemarching());
}

TEST_F(Map, ATroopInCampIsWarnedOnceOfItsCropAndStoppedByItsOil) {
    Front ada(tour, [](Front& front, Game& game) {
        Front::camp(game, front.home, front.site, Troop::Dispatch, {{Tanks, 100}});
    });
    ada.tapCell(ada.site);
    UIMarch::getInstance()->touchbutton(tool::Troop);
    tour.run(1);
    ada.use(ada.farm, tool::Rob);
    // The troop has no cargo. The first confirmation only warns of the crop, the second gets past
    // that and is stopped by the oil, and so is the third: the warning is not repeated, and the
    // lack of oil cannot be overridden.
    for (int message : {msg::NoCropForMarch, msg::TroopLacksOil, msg::TroopLacksOil}) {
        ada.confirm();
        tour.hears(message);
    }
    EXPECT_TRUE(tour.shows("march_menu"));
}

TEST_F(Map, ATroopOpensAMineAndWhatRobbersLeaveIsCollected) {
    int mine = 0, resource = 0;
    Front ada(tour, [&](Front& front, Game& game) {
        mine = front.idleMine(game);
        resource = game.mineAt(*game.land(Front::Europe, mine))->gotype;
    });
    // Both addresses are built after Front, since the callback fills in the mine's cell.
    const std::string row = "ui_mining:10000/1000/" + std::to_string(mine),
                      start = "march_terraininfo:50001/7/700";
    // Opens the list of mines and turns to the page of this mine's resource, whose button is ten
    // times the resource's number.
    const auto openMines = [&] {
        tour.tap("ui_hud:2400");
        tour.run(0.8);
        tour.tap("ui_mining:10000/" + std::to_string(10 * resource));
    };
    ada.send(mine, tool::Dispatch, {{Rifles, 1}});
    sleep(590);
    openMines();
    // Arriving is not enough to open a mine: it stays marked idle until the troop is told to
    // start.
    EXPECT_TRUE(tour.shows(row + "/#idle"));
    tour.tap("ui_mining:10000/#close");

    ada.use(mine, tool::Info);
    tour.tap(start);
    tour.closes("march_terraininfo");
    tour.hears(0);
    sleep(590);
    ada.use(mine, tool::Info);
    tour.opens("march_terraininfo");
    EXPECT_FALSE(tour.shows(start));
    // About 600 seconds at 330 an hour give 55.
    EXPECT_THAT(std::stoi(tour.text("march_terraininfo:50001/7/500/2")),
                AllOf(Gt(50), Lt(60))); // of 330 an hour
    // The man is called home, but the mine goes on yielding.
    tour.tap("march_terraininfo:50001/7/600");
    sleep(300);

    // Dee's single robber is placed on the mine without a battle, so the loss is just what he can
    // carry.
    tour.server.with([&](Game& game) { Front::camp(game, ada.enemys, mine, Troop::Rob, {{Rifles, 1}}); });
    sleep(300);
    openMines();
    EXPECT_EQ(tour.text(row + "/6"), " (-20)"); // what one man carries
    const double waiting = std::stod(tour.text(row + "/5")), before = city(ada.home).stock.sum();
    // 590, 300 and 300 seconds at 330 an hour come to about 109; less the 20 taken that is 89, and
    // the moments spent in the windows bring it near 90.
    EXPECT_NEAR(waiting, 90, 3);
    tour.tap("ui_mining:10000/50");
    tour.until([&] { return tour.text(row + "/5") == "0"; }, "the mine is empty");
    // Compares the sum of all goods, so the test holds whichever resource the mine yields.
    EXPECT_NEAR(city(ada.home).stock.sum(), before + waiting, 2);
    EXPECT_FALSE(tour.shows(row + "/6"));
    tour.tap(row);
    EXPECT_NEAR(hub().map->m_ptViewCentre.x, cellX(mine), 1);
}

TEST_F(Map, AConqueredLandIsMinedAndCollectedAndGivenUp) {
    Front ada(tour, [](Front& front, Game& game) {
        game.found(*game.playerNamed("Ada"), Front::Europe, front.home + cellAt(4, 6), 111, 1, "Lowick");
        // Replaces Front's usual farm with a cell of steel, because the page opened and the store
        // checked below are those of steel.
        front.farm = front.freeCell(game, [](int type) { return type == ground::Steel; });
    });
    ada.send(ada.farm, tool::Conquer, {{HeavyTanks, 100}});
    for (int rest = 0; rest < 2; ++rest) sleep(590);
    tour.tap("ui_hud:2400");
    tour.run(0.8);
    tour.tap("ui_mining:10000/20");
    const std::string waiting = "ui_mining:10000/1000/" + std::to_string(ada.farm) + "/5";
    const double earlier = std::stod(tour.text(waiting));
    tour.run(12);
    // Steps the window by hand after twelve seconds awake, so the amount shown is worked out again
    // before it is read.
    for (int tick = 0; tick < 21; ++tick) UI_Mining::getInstance()->run();
    const double shown = std::stod(tour.text(waiting));
    EXPECT_GT(earlier, 20);
    EXPECT_GT(shown, earlier);
    tour.tap("ui_mining:10000/50");
    tour.until([&] { return tour.text(waiting) == "0"; }, "the mine is empty");
    // The city began with 60000 steel, and what was shown last is what must be added. The margin
    // of 3 covers what is mined between reading and collecting.
    EXPECT_NEAR(city(ada.home).stock.steel, 60000 + shown, 3);
    tour.tap("ui_mining:10000/50");
    tour.hears(msg::HarvestTooSoon);
    UI_Mining::getInstance()->touchcityitem(ada.home + cellAt(4, 6));
    tour.closes(waiting); // only the capital mines
    tour.tap("ui_mining:10000/#close");

    ada.use(ada.farm, tool::Abandon);
    tour.answerBox(true);
    ada.tapCell(ada.farm);
    // The client's own store must know of the loss, not only the server.
    EXPECT_EQ(store().GetUserGridByID(ada.farm)->ownerId, 0);
}

TEST_F(Map, TheLandThatIsGivenUpIsTheOneInQuestion) {
    int wood = 0;
    Front ada(tour, [&](Front& front, Game& game) { wood = front.claim(game, ground::yieldsResource); });
    // A cell without any record of land counts as not held, as does one whose owner is 0.
    const auto isHeld = [&](int cell) {
        return world([=](Game& game) {
            return game.land(Front::Europe, cell) && game.land(Front::Europe, cell)->owner;
        });
    };
    ada.tapCell(wood);
    say(msg::Done); // behind which the question waits
    ada.use(tool::Abandon);
    // Another cell of hers is selected while the question is still hidden. The answer must apply
    // to the cell for which it was asked, not to the one selected now.
    ada.tapCell(ada.site);
    tour.answerBox(true);
    tour.run(1);
    EXPECT_FALSE(isHeld(wood));
    EXPECT_TRUE(isHeld(ada.site));
}

TEST_F(Map, ABaseIsBuiltAndBecomesACityAndTheCapital) {
    Front ada(tour);
    // Answers the question that precedes the window, then types the name and confirms it; the
    // window stays open if the name is refused.
    const auto name = [&](const std::string& typed) {
        tour.answerBox(true);
        tour.opens("ui_Buildcity");
        tour.run(0.5);
        tour.type("ui_Buildcity:40000/20000", typed);
        tour.tap("ui_Buildcity:40000/4000");
    };
    ada.use(ada.site, tool::BuildBase);
    name("No name");
    tour.hears(msg::NotFounded);
    tour.tap("ui_Buildcity:40000/3000");
    ada.use(ada.site, tool::BuildBase);
    // Assigns the site on the server without telling the client, and returns the new owner so that
    // world has a result to hand out.
    const auto giveSiteTo = [&](const char* owner) {
        world([&](Game& game) {
            return game.land(Front::Europe, ada.site)->owner = game.playerNamed(owner)->id;
        });
    };
    // The client still believes the site is hers and sends the request, so this refusal comes from
    // the server. Once the site is given back, a second tap in the same window must succeed with
    // the name still in place.
    giveSiteTo("Dee"); // while the name is typed
    name("Watch");
    tour.expect("\"invalidcid\":33");
    tour.until([] { return UI_Warning::getInstance()->isShowing(msg::NotFounded); }, "she is refused");
    EXPECT_EQ(tour.text("ui_questwarning:4111/5218/12/11"), text("tech", "badsite"));
    tour.hears(msg::NotFounded);
    giveSiteTo("Ada");
    tour.tap("ui_Buildcity:40000/4000");
    tour.closes("ui_Buildcity");
    EXPECT_EQ(city(ada.site).ctype, server::City::Base);
    // Counted on the server, since a new base brings the lands around it with it; the display must
    // start with the same number.
    const auto lands = world([](Game& game) {
        const int64_t ada = game.playerNamed("Ada")->id;
        return std::ranges::count_if(game.world.lands,
                                     [=](const auto& land) { return land.second.owner == ada; });
    });
    tour.until([&] { return tour.text("ui_hud:1030/200/3").starts_with(std::to_string(lands) + "/"); },
               "the lands round it are counted");
    for (int cell : server::Terrain::neighbours(ada.site))
        EXPECT_EQ(store().GetUserGridByID(cell)->ownerId,
                  world([=](Game& game) { return game.land(Front::Europe, cell)->owner; }));
    // A base costs three tenths of the crop price of building 10110, and the two refusals before
    // it must have cost nothing.
    EXPECT_EQ(city(ada.home).stock.crop, 60000 - tables().GetGameBuildingByID(10110)->bccrop * 3 / 10);

    const auto stockUp = [&](double steel) {
        world([&](Game& game) { return game.cityAt(Front::Europe, ada.home)->stock.steel = steel; });
    };
    // Sets the steel on the server alone, too low for a city, so the client asks and the server
    // refuses.
    stockUp(9999);
    const auto promote = [&] { // it keeps its name
        ada.use(ada.site, tool::FoundCity);
        tour.answerBox(true);
        tour.opens("ui_Buildcity");
        tour.run(0.5);
        tour.tap("ui_Buildcity:40000/4000");
    };
    promote();
    tour.expect("\"invalidcid\":163");
    tour.until([] { return UI_Warning::getInstance()->isShowing(msg::Failed); }, "she is refused");
    EXPECT_EQ(tour.text("ui_questwarning:4111/5218/12/11"),
              UI_Warning::getInstance()->getWarningText(msg::NoSteel));
    tour.hears(msg::Failed);
    stockUp(60000);
    promote();
    tour.run(1);
    EXPECT_EQ(city(ada.site).ctype, server::City::Town);
    EXPECT_EQ(city(ada.site).cname, "Watch");
    ada.use(ada.site, tool::MakeCurrent);
    tour.until([&] { return currentCityId() == city(ada.site).cityid; }, "the new city is the current one");

    // Noted before the move, whose price of 500 is checked as a difference below.
    const auto diamonds = self().getPlayerMoney();
    const auto makeCapital = [&](int cell) {
        ada.use(cell, tool::MakeCapital);
        tour.run(0.5);
        tour.tap("ui_capitalmove:10000/9050");
    };
    makeCapital(ada.site);
    tour.tap("ui_diamondsure:10000/5000");
    tour.closes("ui_capitalmove");
    tour.hears(msg::CapitalMoved);
    EXPECT_EQ(self().capitalCityId, city(ada.site).cityid);
    EXPECT_EQ(world([](Game& game) { return game.playerNamed("Ada")->uccid; }), self().capitalCityId);
    tour.until([=] { return self().getPlayerMoney() == diamonds - 500; }, "the change is paid for");

    makeCapital(ada.home); // not again for a week
    tour.hears(msg::CapitalNotMoved);
    // A week has 168 hours, so directly after the move 167:59 remain.
    EXPECT_THAT(tour.text("ui_capitalmove:10000/2000"), StartsWith("167:59:"));
    // The question of payment must not appear while the waiting time runs.
    EXPECT_FALSE(tour.shows("ui_diamondsure"));

    world([&](Game& game) {
        return game.loseCity(*game.playerNamed("Ada"), *game.cityAt(Front::Europe, ada.home)), 0;
    });
    refreshCity(section::CityList);
    tour.run(1);
    tour.tap("ui_capitalmove:10000/9050");
    tour.hears(msg::OtherCityLost);
}

TEST_F(Map, ACityMovesForItsOrder) {
    constexpr int AskForOrder = 251;
    Front ada(tour);
    const auto move = [&] {
        ada.use(ada.site, tool::MoveCity);
        tour.run(0.8);
        tour.tap("ui_qiancheng:10000/9050");
    };
    // Tried without the item first: a question about the order must come up instead of a move.
    move();
    tour.until([] { return UI_Warning::getInstance()->isShowing(AskForOrder); }, "she is told what it takes");
    tour.answerBox(false);
    tour.tap("ui_qiancheng:10000/9000");
    world(
        [](Game& game) { return game.giveItem(*game.playerNamed("Ada"), formulas::RelocationOrder, 1), 0; });
    move();
    tour.closes("ui_qiancheng");
    // Client city and map are updated separately, so both are awaited. The map must show the city
    // at the new cell and no longer at the old one.
    tour.until([&] { return currentCity()->cell() == ada.site; }, "the game knows where its city stands");
    const auto isCity = [](int cell) { return hub().map->getGridType(cell) == ground::City; };
    tour.until([&] { return isCity(ada.site) && !isCity(ada.home); }, "the map has moved it too");
}

TEST_F(Map, AWarIsDeclaredAndBeginsAndACityIsTaken) {
    Front ada(tour);
    ada.tapCell(ada.strangers);
    const auto before = self().timerList;
    // Gives the client one minute of protection that the server knows nothing of. With the server
    // silent, the refusal can only come from the client; the timers are put back afterwards so
    // that the real declaration can follow.
    self().timerList.push_back({.finish = eng::clk::ms() + 60'000, .kind = TimerState, .para1 = StateNewbie});
    tour.server.silent = true; // nothing is asked
    ada.use(tool::DeclareWar);
    tour.hears(msg::NotWhileProtected);
    EXPECT_TRUE(tour.shows("ui_Maptoolmenu"));
    tour.server.silent = false;
    self().timerList = before;

    ada.use(ada.strangers, tool::DeclareWar);
    tour.run(0.8);
    tour.tap("ui_xuanzhan:2000/100");
    tour.hears(msg::WarDeclared);
    ada.use(ada.strangers, tool::DeclareWar);
    tour.opens("ui_xuanzhan");
    // War begins ten minutes after it is declared, and a few seconds have passed already.
    EXPECT_THAT(tour.text("ui_xuanzhan:2000/700/1"), StartsWith("00:09:5"));
    sleep(590);
    // The 590 seconds asleep and these 10 awake complete the ten minutes; the same open window
    // must then turn to the 72 hours that the war lasts.
    tour.run(10);
    EXPECT_THAT(tour.text("ui_xuanzhan:2000/700/1"), StartsWith("71:59:")) << "the war has begun";
    tour.tap("ui_xuanzhan:2000/1000");
    ada.send(ada.strangers, tool::Conquer, {{Tanks, 100}});
    sleep(300);
    EXPECT_EQ(city(ada.strangers).owner, self().getPlayerID());
    tour.until([] { return self().cityList.size() == 2; }, "the game knows of its new city");
    tour.run(2);

    tour.goToCity();
    tour.tap("ui_hud:1020");
    const std::string card = "ui_menu:38000/5000/525/1/";
    tour.until([&] { return tour.shows(card + "52"); }, "the cities are listed");
    EXPECT_EQ(tour.text(card + "52"), "Calder");
    EXPECT_EQ(tour.text(card + "56"), "100");
    tour.tap("ui_menu:38000/5000/525/1");
    tour.tap(card + "60/64");
    // currentCity() may be null while the cities change, so it is asked for first.
    tour.until([&] { return currentCity() && currentCity()->cell() == ada.strangers; }, "she enters it");
    EXPECT_EQ(tour.text("ui_hud:3200/10203"), "Calder");
    tour.run(1);
    CityPlayer mayor(tour);
    mayor.build(1, 11501, CityPlayer::lot(3));
    // An entry in the server's list for the conquered city proves that the order reached that city
    // and not her old one.
    tour.until([&] { return !city(ada.strangers).tlist.empty(); }, "she builds there");
}

TEST_F(Map, ANewCityIsOnTheSmallMapBeforeTheViewMovesAgain) {
    Front ada(tour, [](Front&, Game&) {});
    // Takes the brightest of the three colour channels, so the test depends on the dot being there
    // and not on its colour. Below 180 counts as no dot.
    const auto dot = [&] { // eight cells above the middle
        const eng::Color at = tour.rig->pixel({1550, 1080 - 260 - 1.7f * 16});
        return std::max({at.r, at.g, at.b});
    };
    tour.goToMap();
    const auto middle = hub().map->m_ptViewCentre;
    // Eight cells off the middle in both directions, to match the point that dot reads; changing
    // one means changing the other.
    const int cell = cellAt(int(middle.x) + 8, int(middle.y) + 8);
    tour.run(2);
    // The place must be dark before the city is founded, or the later check would pass without it.
    EXPECT_LT(dot(), 180);
    tour.server.with([=](Game& game) {
        game.found(*game.playerNamed("Dee"), Front::Europe, cell, 411, server::City::Town, "Den");
    });
    hub().map->ProcRefreshMapEvent({}); // as at the end of a drag or a battle
    tour.run(2);
    EXPECT_GE(dot(), 180);
}

TEST_F(Map, ATroopThatHasMadeCampIsOnTheMapWithoutATouch) {
    Front ada(tour);
    tour.goToMap();
    const int64_t troop = world([&](Game& game) {
        Troop& guard = Front::camp(game, ada.home, ada.site, Troop::Dispatch, {{Rifles, 100}});
        // Arrival is set thirty seconds ahead: the first run of 21 seconds ends before it and the
        // second, at 42, after it. One round of news thus finds the troop on the road and another
        // finds it in camp.
        guard.tftime = game.now() + 30'000;
        return guard.tid;
    });
    tour.run(21); // the regular news, while it is on its way and when it has arrived
    tour.run(21);
    EXPECT_EQ(world([&](Game& game) { return game.world.troops.at(troop).ts; }), Troop::Camping);
    // Nothing has tapped the site, so the troop can be known here only through the news.
    EXPECT_EQ(store().GetUserGridByID(ada.site)->troopId, troop);
}

TEST_F(Map, ACityThatFallsElsewhereIsNamedAndNoLongerCounted) {
    // Four columns and three rows away from home, which is where both the founding and the attack
    // find the city.
    const int lowick = 4 + 3 * MapWidth;
    Front ada(tour, [&](Front& front, Game& game) {
        // Without its wall the city can fall to the 100 rifles placed before it below.
        razeWall(game.found(*game.playerNamed("Ada"), Front::Europe, front.home + lowick, 111,
                            server::City::Town, "Lowick"));
    });
    tour.server.with("Dee", [&](Game& game, server::Player& dee) {
        dee.design = 1108;
        Front::camp(game, ada.enemys, ada.home + lowick, Troop::Conquer, {{Rifles, 100}});
    });
    tour.until([] { return UI_Warning::getInstance()->isShowing(msg::OtherCityLost); }, "she hears of it");
    EXPECT_EQ(tour.text("ui_questwarning:4111/5218/12/11"), "We have lost a city, Commander: Lowick");
    tour.readBox();
    // The box is read before this wait, and the list of cities has to shrink without any further
    // touch.
    tour.until([] { return self().cityList.size() == 1; }, "the city is no longer hers");
    // Losing another city must not move the player out of the one she is in.
    EXPECT_EQ(currentCity()->cell(), ada.home);
}

TEST_F(Map, AFamousCityIsTakenGarrisonedAndLeft) {
    Front ada(tour, [](Front& front, Game& game) {
        game.cityAt(Front::Europe, front.home)->armies[HeavyTanks] = 1500;
    });
    ada.use(ada.lyon + 1, tool::Conquer);
    tour.tap("march_menu:50002/200/1/105");
    ada.pickOfficer();
    // 1150 of the 1500 put into the city above go, under one officer.
    ada.choose(HeavyTanks, 1150);
    ada.confirm();
    tour.closes("march_menu");
    // Three absences of 550 seconds, 1650 together, cover the march and the fight while each stays
    // short of the offline report.
    for (int rest = 0; rest < 3; ++rest) sleep(550);

    ada.use(ada.lyon, tool::Info);
    tour.opens("ui_famouscityinfo");
    EXPECT_EQ(tour.text("ui_famouscityinfo:30000/1000"), "[Anvils] Lyon");
    // A span of a day has begun to run with the conquest, so the hours shown start at 23.
    EXPECT_THAT(tour.text("ui_famouscityinfo:30000/2600"), StartsWith("23:"));
    tour.tap("ui_famouscityinfo:30000/6001");
    tour.tap("ui_famouscity:50000");
    tour.tap("march_menu:50002/200/1/105");
    ada.pickOfficer();
    ada.choose(Rifles, 5000);
    ada.confirm();
    tour.closes("march_menu");
    sleep(300);

    ada.use(ada.lyon, tool::Info);
    tour.tap("ui_famouscityinfo:30000/6001");
    EXPECT_EQ(tour.text("ui_famouscity:30001/1000"), "5000");
    // Selects the garrison and sends it home.
    tour.tap("ui_famouscity:10000/4000");
    tour.tap("ui_famouscity:88800/5001");
    tour.closes("ui_famouscity");
    sleep(300);
    // All 5000 are back in the army, so the stay has cost no one.
    EXPECT_EQ(city(ada.home).armies[Rifles], 12000);
}

TEST_F(Map, TheGovernmentFleesAndWithTheLastCityTheGameIsOver) {
    const int refuge = 4 + 3 * MapWidth;
    Front ada(tour, [&](Front& front, Game& game) {
        game.found(*game.playerNamed("Ada"), Front::Europe, front.home + refuge, 111, server::City::Town,
                   "Lowick");
    });
    // There is a second city, so this first loss moves the government to it; the same call further
    // down takes the last one and ends the game.
    ada.loseCapital();
    tour.hears(msg::CityLost);
    // The message must name the lost city and its cell, not the refuge that is current afterwards.
    EXPECT_EQ(tour.text("ui_capitalfall:10000/2000"), "Aldern " + cellText(ada.home, 3));
    tour.tap("ui_capitalfall:10000/9050");
    tour.until([&] { return currentCity() && currentCity()->cell() == ada.home + refuge; },
               "the refuge is shown");
    EXPECT_EQ(self().cityList.size(), 1);

    ada.loseCapital();
    tour.opens("ui_gameover");
    EXPECT_THAT(tour.text("ui_gameover:10000/1000"), StartsWith("Dee has taken your last city."));
    tour.tap("ui_gameover:10000/9050");
    // Leaving the last window leads into a new start, which is taken up here until there is a
    // current city again.
    tour.takeUp();
    EXPECT_EQ(currentCity()->region, 0);
}

} // namespace
