/*
 * Prepares the server's world for one kind of player, then answers a list of screens with the taps
 * or the call that open them. Buildings, troops, groups and cities are put in place first, because
 * the ways in the list lead through them. Cells come out of that preparation too, so a change
 * there can bar a way that itself looks untouched. Small builders put the shared start of a way in
 * front of the taps that differ. Where the game has merely to be brought to a starting point, the
 * list is empty.
 */
#include "scenes.h"

#include "game/ui/city/UI_TownHall.h"
#include "game/ui/group/UI_Logistics.h"
#include "game/ui/march/UI_Mining.h"
#include "game/ui/shop/UI_GoldShop.h"
#include "support/CampaignPlayer.h"
#include "support/Front.h"
#include "support/Governor.h"
#include "support/GroupPlayer.h"
#include "support/opening.h"

using namespace server;

namespace {

// The money is set, not added, so the sum is the same whatever the player owned before. The items
// come from the rules' table, so a new one reaches the scenes without a change here.
void enrich(Game& game, server::Player& player) {
    player.umoney = 50'000;
    for (const auto& [id, item] : game.rules.tables.All<GameItem>()) game.giveItem(player, id, 3);
}

std::string hud(int control) { return "ui_hud:" + std::to_string(control); }

// The menu must be open before the button beneath it can be tapped, so these two go in front and
// the further taps keep their order behind them: the way to ui_garrison has three taps, the last
// on ui_wall.
Haunt managed(const char* layout, int control, std::vector<std::string> further = {}) {
    further.insert(further.begin(),
                   {hud(HUD::Manage), hud(HUD::Manage) + "/3900/" + std::to_string(control)});
    return {layout, further};
}

// The cell must not be 0, which a Haunt takes to mean that it has none and begins in the city.
Haunt onMap(const char* layout, int cell, tool::Tool tool, std::vector<std::string> further = {}) {
    further.insert(further.begin(), "ui_Maptoolmenu:4000/" + std::to_string(tool));
    return {layout, further, cell};
}

const Haunt Chat{"ui_mail", {"ui_chat:4566"}};

} // namespace

Haunts scenes::governor(Tour& tour) {
    Governor(tour, [](Game& game, server::Player& ada, City& capital) {
        enrich(game, ada);
        Governor::addCity(game, ada, "Harbour", 3);
        server::Player& bob = game.newPlayer("Bob", 1);
        Group& ravens = game.world.groups.at(groups::found(game, ada, "Ravens").clubid);
        groups::join(game, bob, ravens);
        ravens.honour = 5000;
        capital.blist.push_back({game.world.newId(), series::Club * 100 + 3, 1400, 736});
        capital.wounded = {{30101, 40}, {30401, 3}};
        const int64_t id = game.world.newId();
        game.world.troops[id] = {.tid = id,
                                 .player = bob.id,
                                 .cid = bob.uccid,
                                 .mid = capital.map,
                                 .cell = capital.cell,
                                 .army = {{30101, 400}}};
    });
    // The last way below taps 10104 in the campaign, so the campaign has to have come that far.
    CampaignPlayer(tour).reach(10104);
    const std::string campaign = hud(HUD::Campaign), box = "ui_questwarning:4111/5218/12";
    return {managed("ui_club", HUD::Club),
            managed("silingbu_junguan", HUD::Headquarters, {"silingbu:192/139/50000"}),
            managed("ui_garrison", HUD::Wall, {"ui_wall:30000"}),
            managed("ui_armsfactory", HUD::ArmyFactory),
            managed("TechCenter_1", HUD::TechCenter),
            managed("ui_shizheng_0", HUD::Government),
            managed("ui_zhengfudalou", HUD::Group, {"ui_guild_new:1/30"}),
            managed("ui_zhihuibu_0", HUD::Group, {"ui_guild_new:2/30"}),
            {.layout = "ui_townhall", .open = [] { UI_TownHall::getInstance()->showtownhall(); }},
            {.layout = "ui_houqin", .open = [] { UI_Logistics::getInstance()->showLogistics(); }},
            {"ui_jiaoyihang", {hud(HUD::Trade)}},
            {"ui_invitefight", {campaign, "ui_zhanyi:10000/3/#practice"}},
            Chat,
            {"ui_combat_field",
             {campaign, "ui_zhanyi:10000/1/400/10104", "ui_zhanyi:5757/20000/9000", "ui_battle:3883/6", box,
              box, box}}};
}

Haunts scenes::general(Tour& tour) {
    // Filled in by the function that Front is given, and read again for the ways below; hence the
    // capture by reference.
    int camp = 0, pass = 0;
    const Front ada(tour, [&](Front& front, Game& game) {
        server::Player& player = *game.playerNamed("Ada");
        enrich(game, player);
        camp = front.claim(game, ground::yieldsResource);
        pass = front.claim(game, ground::isPass, 60);
        game.world.strongholds[front.lyon] = {.group = player.clubid, .since = game.now()};
        const Counts army{{Rifles, 2400}, {Tanks, 120}};
        Front::camp(game, front.home, camp, Troop::Dispatch, army, {front.officers[0], 0, 0});
        Front::camp(game, front.home, pass, Troop::Dispatch, army);
        Front::camp(game, front.home, front.lyon, Troop::DispatchTown, army);
    });
    return {onMap("ui_famouscity", ada.lyon, tool::Info, {"ui_famouscityinfo:30000/6001"}),
            onMap("ui_aikouinfo", pass, tool::Info),
            onMap("ui_zhujun", ada.friends, tool::Station),
            onMap("march_menu", ada.enemys, tool::Conquer),
            onMap("march_terraininfo", camp, tool::Info),
            onMap("ui_Buildcity", ada.site, tool::FoundCity),
            onMap("ui_qiancheng", ada.site, tool::MoveCity),
            onMap("ui_xuanzhan", ada.strangers, tool::DeclareWar),
            onMap("march_menu", ada.farm, tool::Rob),
            Chat};
}

Haunts scenes::ruler(Tour& tour) {
    // Offsets, not cells: they are added to the home cell both where the cities are founded and
    // where the ways tap the map, so the two uses must stay in step.
    const int lowick = cellAt(4, 3), watch = cellAt(-4, 3); // from her capital
    const Front ada(tour, [=](Front& front, Game& game) {
        server::Player& player = *game.playerNamed("Ada");
        enrich(game, player);
        player.policyHours = {{1, 20}, {2, 20}};
        City& capital = *game.cityAt(Front::Europe, front.home);
        City& harbour = game.found(player, Front::Europe, front.home + lowick, 111, City::Town, "Lowick");
        harbour.stock = {9000, 9000, 9000, 9000, 9000};
        // The copy brings the capital's building ids along, so each building gets a new one, or
        // two would share an id. It is made before the capital receives its further buildings,
        // which Lowick therefore lacks.
        harbour.blist = capital.blist;
        for (Building& building : harbour.blist) building.buid = game.world.newId();
        game.found(player, Front::Europe, front.home + watch, 411, City::Base, "Watch");
        capital.wounded = {{Rifles, 300}, {Tanks, 10}};
        // Thirty days in milliseconds are 2,592,000,000, more than 32 bits with a sign can hold;
        // hence the LL.
        player.ptlist.push_back({.timerid = game.world.newId(),
                                 .tbtime = game.now(),
                                 .tftime = game.now() + 30 * 86400'000LL,
                                 .ttype = TimerMonthCard,
                                 .tpara2 = 1});
        // The third value follows the last digit of the series in steps of 80: a series that ends
        // in 3 gets 1240. Two series that end alike would get the same value.
        for (int series :
             {series::Club, series::ArmsFactory, series::Farm, series::Embassy, series::Quartermaster})
            capital.blist.push_back({game.world.newId(), series * 100 + 2, 1000 + series % 10 * 80, 500});
        Group& own = game.world.groups.at(player.clubid);
        Group& wolves = groups::found(game, *game.playerNamed("Dee"), "Wolves");
        own.honour = 5000;
        own.wars = {wolves.clubid};
        wolves.wars = {own.clubid};
    });
    const std::string cities = hud(HUD::Cities), panel = "ui_menu:38000/";
    // Taps the list of cities, a card in it and then the button on that card, and ends at the
    // head-up display again. For card 1 the last tap is ui_menu:38000/5000/525/1/60/64.
    const auto city = [&](int card) {
        const std::string place = panel + "5000/525/" + std::to_string(card);
        return Haunt{"ui_hud", {cities, place, place + "/60/64"}};
    };
    return {managed("ui_armsfactory", HUD::ArmyFactory),
            city(1),
            managed("TechCenter_1", HUD::TechCenter),
            {"ui_menu", {cities, panel + "38216"}},
            managed("ui_shizheng_0", HUD::Government),
            {.layout = "ui_townhall", .open = [] { UI_TownHall::getInstance()->showtownhall(); }},
            onMap("march_menu", ada.farm, tool::Conquer),
            city(2),
            {"ui_jiaoyihang", {hud(HUD::Trade)}},
            managed("ui_zhengfudalou", HUD::Group, {"ui_guild_new:1/30"}),
            city(0),
            managed("ui_club", HUD::Club),
            onMap("march_menu", ada.enemys, tool::Rob),
            managed("ui_guildtec", HUD::Group, {"ui_guild_new:4/4000"}),
            onMap("ui_Buildcity", ada.site, tool::FoundCity),
            managed("silingbu_junguan", HUD::Headquarters, {"silingbu:192/139/50000"}),
            onMap("ui_practice", ada.site, tool::Practice),
            {.layout = "ui_junbeisuo", .open = [] { UI_GoldShop::getInstance()->showmenu(); }},
            onMap("ui_capitalmove", ada.home + lowick, tool::MakeCapital),
            {"ui_monthcard", {hud(1500)}},
            {.layout = "ui_houqin", .open = [] { UI_Logistics::getInstance()->showLogistics(); }},
            onMap("ui_questwarning", ada.home + watch, tool::FoundCity),
            {.layout = "ui_mining", .open = [] { UI_Mining::getInstance()->showmining(); }}};
}

Haunts scenes::besieger(Tour& tour) {
    Governor(tour, [](Game& game, server::Player& ada, City&) { enrich(game, ada); });
    tour.goToMap();
    BattlePlayer ada(tour);
    const BattlePlayer::Siege siege{.army = {{30101, 900}, {30401, 30}, {30901, 20}},
                                    .garrison = {{30101, 700}, {31502, 90}},
                                    .officers = 3};
    // Nothing is besieged until the way is opened, and each opening begins a new siege. The player
    // and the siege are captured by value because the function outlives this scene.
    const auto attack = [ada, siege]() mutable { FightSysManager::StartNormalFight(ada.besiege(siege)); };
    return {{.layout = "ui_combat_field", .open = attack}, Chat};
}

Haunts scenes::recruit(Tour& tour) {
    // The server has to know the player before the game logs in with the account stored below.
    Client(tour.server).enter("Adella");
    eng::store::setText("useraccount", "Adella");
    eng::store::setText("userpass", "secret");
    tour.start();
    tour.tap("ui_login:57/#startmenu/#startgame");
    tour.tap("ui_login:57/20");
    tour.opens("ui_NewUser");
    return {};
}

Haunts scenes::newcomer(Tour& tour) {
    playOpening(tour);
    return {};
}
