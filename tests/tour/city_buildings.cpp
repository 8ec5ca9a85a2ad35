/*
 * Visits the screens behind the city's buildings and takes pictures of them in good times, in
 * poverty, as a newcomer and late in the game. Governor opens and leaves the screens and runs
 * functions on the server that set the scene; a screen is usually opened or tapped again
 * afterwards to show the change. What is done to the player lasts for the rest of an area, so the
 * steps that take her money or goods mostly come last. The areas differ chiefly in the state they
 * start from.
 */
#include "support/Governor.h"

#include "engine/engine.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_TownHall.h"
#include "game/ui/city/techCenterMenu.h"
#include "game/ui/kit/View.h"
#include "game/ui/kit/order.h"
#include "server/world/market.h"

using namespace server;

// Leaves a little of each of the five goods and no money of either kind. It has the shape atServer
// asks for and can be handed over as it is.
static void impoverish(Game&, Player& player, City& city) {
    city.stock = {20, 20, 20, 20, 20};
    player.umoney = player.bmoney = 0;
}

// Brings rows that lie outside the visible part within reach of a tap. The pause lets the list
// come to rest first.
static void scroll(Tour& tour, const std::string& list, int percent = 100) {
    if (auto* view = dynamic_cast<eng::ScrollView*>(tour.at(list))) view->toPercent(float(percent));
    tour.run(0.1);
}

// -- Factory and wall

static void visitFactory(Tour& tour, Governor& ada) {
    const std::string page = "ui_armsfactory:31000/";
    ada.enter(HUD::ArmyFactory);
    tour.shot("factory-idle");
    // Four orders, one kind of them twice, fill the queue for the picture of a busy factory.
    for (const char* unit : {"30401", "30101", "30201", "30101"}) {
        tour.tap(page + "2000/" + unit + "/1");
        tour.enterNumber(page + "20000/6", 120);
        // The cast to std::string makes this compare the letters; two plain pointers would be
        // compared by address.
        if (unit == std::string("30401")) tour.shot("factory-unit");
        ada.tap(page + "8");
    }
    // With the queue busy, a unit that isn't open yet is chosen, to have both states in one
    // picture.
    tour.tap(page + "2000/30501/1");
    tour.shot("factory-busy-unit-locked");
    ada.tap(page + "3");
    tour.shot("factories");
    // The script makes the button visible itself before tapping it.
    View(tour.at(page + "1")).show();
    tour.tap(page + "1");
    tour.shot("match-ups");
    tour.tap(page + "2");
    tour.closes(page + "2");
    ada.leave();
}

static void visitWall(Tour& tour, Governor& ada) {
    const std::string page = "ui_wall:31000/";
    ada.enter(HUD::Wall);
    tour.shot("wall-idle");
    tour.tap(page + "2000/31601/1");
    // The first order is set with the slider, the later ones by typing a number, so both ways of
    // entry are used.
    tour.slide(page + "20000/5", 40);
    tour.shot("wall");
    ada.tap(page + "8");
    // With the order above this makes six, two for each of the three kinds.
    for (const char* unit : {"31501", "31701", "31601", "31501", "31701"}) {
        tour.tap(page + "2000/" + unit + "/1");
        tour.enterNumber(page + "20000/6", 9);
        ada.tap(page + "8");
    }
    tour.shot("wall-busy");
    ada.tap("ui_wall:20000");
    tour.shot("defenders");
    tour.tap("ui_citydefence:31000/1");
    tour.shot("defenders-none");
    ada.tap("ui_wall:30000");
    tour.shot("garrison-empty");
    // Another player's troop is placed on the city's own map and cell, which makes it a garrison.
    // Its id is drawn first because it serves both as the key and as tid. The page was seen empty
    // before and is tapped again to show the troop.
    ada.atServer([](Game& game, Player&, City& city) {
        const int64_t id = game.world.newId();
        game.world.troops[id] = {.tid = id,
                                 .player = game.newPlayer("Friend", 2).id,
                                 .mid = city.map,
                                 .cell = city.cell,
                                 .army = {{30102, 400}, {30502, 25}, {30902, 12}}};
    });
    ada.tap("ui_wall:30000");
    tour.shot("garrison");
    ada.leave();
}

static const Area army(
    "army", 30,
    [](Tour& tour) {
        Governor ada(tour);
        visitFactory(tour, ada);
        visitWall(tour, ada);
        // Poverty comes after both full visits, because their orders have to be paid for.
        ada.atServer(impoverish);
        ada.enter(HUD::ArmyFactory);
        tour.tap("ui_armsfactory:31000/2000/30401/1");
        tour.shot("factory-too-poor");
        ada.leave();
        ada.enter(HUD::Wall);
        tour.tap("ui_wall:31000/2000/31601/1");
        tour.shot("wall-too-poor");
    },
    false);

// -- Technology centre and policies

static void visitCentre(Tour& tour, Governor& ada) {
    const std::string panel = "TechCenter_1:10000/";
    ada.enter(HUD::TechCenter);
    tour.shot("technologies");
    tour.tap(panel + "1000/10000/2010203");
    tour.shot("technology");
    tour.tap(panel + "1000/10000/2010101");
    tour.shot("technology-known");
    // The locked technology lies further down, so the list is moved to its end before the tap.
    scroll(tour, panel + "1000");
    tour.tap(panel + "1000/10000/2010407");
    tour.shot("technology-locked");
    ada.leave();
    ada.atServer(impoverish);
    ada.enter(HUD::ArmyFactory);
    // Unit 30501 is locked. For such a unit the button that otherwise places an order leads to the
    // technology it needs, so the next taps are in the technology panel although the factory was
    // entered.
    tour.tap("ui_armsfactory:31000/2000/30501/1");
    ada.tap("ui_armsfactory:31000/8");
    tour.tap(panel + "1000/20000/2180404");
    tour.shot("technology-needed-too-poor");
    ada.leave();
    // The panel for another city's technologies is opened directly with a made-up list, which
    // spares the spying.
    techCenterMenu::getInstance()->showmanagemenuforintelligence({20101, 20102, 20201, 20301}, 10703);
    tour.run(0.2);
    tour.shot("technologies-spied");
    ada.leave();
}

static void choosePolicy(Tour& tour, Governor& ada) {
    // The column may have been scrolled, and the policy button has to be in view. If no such
    // column is there, nothing is moved.
    if (auto* column = dynamic_cast<eng::ScrollView*>(tour.at("ui_hud:4700"))) column->toTop();
    ada.tap("ui_hud:4700/11681");
    tour.slide("ui_policy:1000/800/4", 75);
}

static void visitPolicies(Tour& tour, Governor& ada) {
    choosePolicy(tour, ada);
    tour.shot("policy-to-buy");
    // Buying is done in two steps, the button and then the payment. The later pictures of the
    // policy in force and at rest depend on it.
    ada.tap("ui_policy:1000/100/7");
    ada.payDiamonds();
    tour.run(3.5); // the adviser has spoken
    tour.shot("policy-in-force");
    tour.tap("ui_policy:500");
    tour.shot("policy-alone");
    for (const char* tab : {"100", "200", "400"}) {
        tour.tap(std::string("ui_policy:") + tab);
        tour.shot(std::string("policies-") + tab);
    }
    ada.leave();
    // The town hall is opened by a direct call, and its policy button has to lead to the same
    // panel.
    UI_TownHall::getInstance()->showtownhall();
    tour.run(1);
    tour.shot("town-hall");
    ada.tap("ui_townhall:20");
    tour.shot("town-hall-policies");
    // Lays down the policy bought above. The box asks first, and yes puts the policy to rest.
    tour.tap("ui_policy:1000/100/9");
    tour.answerBox(true);
    tour.run(3.5);
    tour.shot("policy-resting");
    ada.leave();
    tour.closes("ui_policy");
}

static const Area research(
    "research", 31,
    [](Tour& tour) {
        Governor ada(tour);
        // The policies go first because they cost diamonds, and visitCentre leaves the player
        // without money.
        visitPolicies(tour, ada);
        visitCentre(tour, ada);
    },
    false);

// -- Government house and city panel

static void visitGovernment(Tour& tour, Governor& ada) {
    const std::string screen = "ui_shizheng_0:";
    ada.enter(HUD::Government);
    tour.shot("government");
    ada.tap(screen + "20000/10");
    tour.slide(screen + "20000/5000/3", 60);
    tour.shot("tax");
    ada.tap(screen + "20000/5000/4");
    ada.tap(screen + "40000");
    tour.shot("posts");
    // Looked at before anybody is wounded; the same tab is tapped again once the server has some.
    ada.tap(screen + "70000");
    tour.shot("nobody-wounded");
    ada.atServer([](Game&, Player&, City& city) {
        // Goes through 13 kinds for both sides: 0 gives 30101, 1 gives 30102, 2 gives 30201 and 25
        // gives 31302. The numbers fall from 40 to 40 / 26 = 1, so no row is empty.
        for (int kind = 0; kind < 26; ++kind)
            city.wounded[30101 + kind / 2 * 100 + kind % 2] = 40 / (kind + 1);
    });
    ada.tap(screen + "70000");
    tour.shot("wounded");
    tour.tap(screen + "#wounded/411/4119");
    tour.answerBox(true);
    tour.opens(screen + "#wounded/4111");
    tour.run(0.5);
    tour.shot("healed");
    tour.tap(screen + "#wounded/4111/4693");
    ada.leave();
}

static void visitPanel(Tour& tour, Governor& ada, const std::string& state) {
    const std::string panel = "ui_menu:38000/";
    ada.tap("ui_hud:1020");
    tour.tap(panel + "5000/525/0");
    tour.shot("cities-" + state);
    // Row 19 exists only in the area that founded enough cities, so the end of the list is visited
    // for "many" alone.
    if (state == "many") {
        scroll(tour, panel + "5000/525");
        tour.tap(panel + "5000/525/19");
        tour.shot("cities-last");
    }
    tour.tap(panel + "38216");
    tour.tap(panel + "5000/1000/100");
    tour.shot("transport-targets-" + state);
    // A transport needs a second city as its target, which the "few" visit doesn't count on.
    if (state == "many") {
        ada.tap(panel + "5000/1000/100/1000/0");
        tour.slide(panel + "5000/1000/30002", 33);
        tour.shot("transport");
    }
    for (const auto& [tab, name] :
         {std::pair{"38213", "army-"}, {"38214", "defences-"}, {"38212", "officers-"}}) {
        tour.tap(panel + tab);
        tour.shot(name + state);
    }
    ada.leave();
}

static void visitPoorCity(Tour& tour, Governor& ada) {
    const std::string screen = "ui_shizheng_0:", panel = "ui_menu:38000/";
    // Nothing gives the money back, so this visit has to come after the rich ones.
    ada.atServer(impoverish);
    ada.enter(HUD::Government);
    ada.tap(screen + "70000");
    tour.tap(screen + "#wounded/411/4119");
    tour.run(0.5);
    tour.shot("wounded-too-poor");
    tour.run(3.5); // the adviser has spoken
    tour.tap(screen + "80000");
    tour.shot("government-poor");
    ada.leave();
    ada.tap("ui_hud:1020");
    tour.tap(panel + "38216");
    tour.tap(panel + "5000/1000/100");
    ada.tap(panel + "5000/1000/100/1000/0");
    tour.shot("transport-poor");
    ada.leave();
}

static const Area government(
    "government", 32,
    [](Tour& tour) {
        // The two posts are taken by the first two officers, so the player needs at least two. The
        // loop founds 21 towns, which makes 22 cities with the capital, and ctype alternates
        // between 2 and 1.
        Governor ada(tour, [](Game& game, Player& player, City& city) {
            city.mayorid = player.officers[0].offiid;
            city.rofficer = player.officers[1].offiid;
            for (int i = 1; i < 22; ++i)
                Governor::addCity(game, player, "Town " + std::to_string(i), 3 * i).ctype = 1 + i % 2;
        });
        visitGovernment(tour, ada);
        visitPanel(tour, ada, "many");
        visitPoorCity(tour, ada);
        HUD::getInstance()->ShowCityInfo(ada.capital().cityid);
        tour.run(0.6);
        tour.shot("city-brief");
    },
    false);

// -- The trading house, and what a newcomer finds in these screens

static void fillMarket(Game& game, Player&, City&) {
    Player& seller = game.newPlayer("Merchant", 2);
    // The amount runs from 10,000 to 600,000 and the last value from 8 to 12. For i = 10 they are
    // (1 + 70 % 60) * 10,000 = 110,000 and 8 + 10 * 0.2 = 10.
    for (int i = 0; i < 500; ++i) market::offer(game, seller, 1, (1 + i * 7 % 60) * 10000, 8 + i % 21 * 0.2);
}

static const Area trade(
    "trade", 33,
    [](Tour& tour) {
        const std::string screen = "ui_jiaoyihang:", sales = screen + "85/27/4105/";
        // Offers, armies and officers are cleared away so that the empty pages of the market, the
        // army and the posts can be seen.
        Governor ada(tour, [](Game& game, Player& player, City& city) {
            game.world.offers.clear();
            city.armies.clear();
            player.officers.clear();
        });
        ada.tap("ui_hud:1100");
        tour.shot("market-empty");
        ada.tap(screen + "40");
        tour.shot("no-offers");
        ada.tap(screen + "26");
        tour.shot("no-deals");
        // The market was looked at empty first; the taps that follow have the screen fetch the new
        // offers.
        ada.atServer(fillMarket);
        ada.tap(screen + "42");
        ada.tap(screen + "76");
        tour.shot("market");
        ada.tap(screen + "85/83/68/101");
        tour.shot("buy");
        // This purchase is what the deals page shows further down, where it was empty before.
        ada.tap(screen + "9/4");
        scroll(tour, screen + "85/83/68");
        tour.shot("market-end");
        // With 500 offers and rows named from 100 on, 596 is close to the end, and there the
        // player can't pay.
        ada.tap(screen + "85/83/68/596");
        tour.shot("buy-too-dear");
        tour.tap(screen + "9/5");

        // The whole way of an offer: open the form, pick the goods, type the amount, confirm, and
        // find it again among her own offers.
        ada.tap(screen + "40");
        ada.tap(sales + "58");
        tour.tap(sales + "57/51");
        tour.shot("offer-goods");
        tour.tap(sales + "57/51/90000/90004");
        tour.enterNumber(sales + "57/4522/4543", 12);
        tour.tap(sales + "57/54");
        tour.shot("offer");
        ada.tap(sales + "57/55");
        tour.tap(sales + "17/200");
        tour.shot("own-offers");
        ada.tap(screen + "26");
        tour.shot("deals");
        ada.leave();

        // She has few cities here, so visitPanel leaves out the end of the list and the transport
        // itself.
        visitPanel(tour, ada, "few");
        ada.enter(HUD::Government);
        ada.tap("ui_shizheng_0:40000");
        tour.shot("posts-empty");
        ada.leave();

        // Taken away after the trade above, which needed goods and money. The same form and the
        // policy's buy button then have to show that she can't afford them.
        ada.atServer(impoverish);
        ada.tap("ui_hud:1100");
        ada.tap(screen + "40");
        ada.tap(sales + "58");
        tour.shot("offer-too-poor");
        tour.tap(sales + "57/56");
        ada.leave();
        choosePolicy(tour, ada);
        ada.tap("ui_policy:1000/100/7");
        tour.shot("policy-too-poor");
    },
    false);

// -- The same screens late in the game, when they are full

static void flourish(Game& game, Player& player, City& city) {
    // Lifts each building to level 10 within its series: series 102 becomes 10210.
    for (Building& building : city.blist) building.bid = building.series() * 100 + 10;
    // The last figure is larger than 32 bits can hold, and the others are long enough to try the
    // room for digits.
    city.stock = {98'765'432, 87'654'321, 76'543'210, 65'432'109, 5'432'109'876};
    // People are set to what the economy wants less those employed, reckoned with the buildings
    // and stock just given and before the armies are filled.
    city.pnum = game.rules.economy(player, city).wanted - game.rules.employed(city);
    // The first ten kinds get ever smaller armies, from 1,234,567 for 301 down to 123,456 for 310;
    // 315 to 317 get 100 each.
    for (const int kind : {301, 302, 303, 304, 305, 306, 307, 308, 309, 310, 315, 316, 317})
        city.armies[kind * 100 + 1] = kind < 315 ? 1'234'567 / (kind - 300) : 100;
    // No technology is known at first, for the picture of the untouched tree. visitWholeTree fills
    // them in later.
    player.techs.clear();
    for (int i = 3; i <= 10; ++i) {
        // A copy, not a reference: push_back may move the list, and the original must keep its
        // values. The eight copies come from officers 0 and 1 in turn and get fresh ids, because
        // posts name their holder by id.
        Officer officer = player.officers[size_t(i % 2)];
        officer.offiid = game.world.newId();
        officer.ofname = 1000 + i;
        officer.olname = 2000 + i;
        officer.oimage = i;
        officer.star = 1 + i % 4;
        officer.wisdom = 12 * i;
        player.officers.push_back(officer);
    }
    // Starts at 1 and goes up with each post, so four different officers are appointed and officer
    // 0 stays free.
    for (size_t i = 1; int64_t * post : {&city.mayorid, &city.mofficer, &city.wofficer, &city.rofficer})
        *post = player.officers[i++].offiid;
}

static void visitWholeTree(Tour& tour, Governor& ada) {
    const std::string panel = "TechCenter_1:10000/", last = panel + "1000/10000/2040510";
    ada.enter(HUD::TechCenter);
    tour.shot("nothing-researched");
    ada.leave();
    ada.atServer([](Game& game, Player& player, City& city) {
        // Everything above 20000 counts as a technology here. 20405 is left out because it is the
        // one being researched.
        for (const auto& [id, record] : game.rules.tables.All<GameBuilding>())
            if (id > 20000 && id != 20405) player.techs.insert(id);
        // The research began an hour ago and has an hour and a half to go, in milliseconds.
        player.ptlist.push_back({game.world.newId(), game.now() - 3'600'000, game.now() + 5'400'000,
                                 TimerResearch, 20405, city.cityid});
        player.items = {{300401, 5}};
    });
    // Entered again, since the technologies were added on the server after the first look.
    ada.enter(HUD::TechCenter);
    // Nine pictures, three for each tab. The loop ends on tab 100 at the bottom of the list, which
    // is where the technology tapped next is found.
    for (const char* tab : {"300", "200", "100"}) {
        tour.tap(panel + tab);
        for (const int percent : {0, 50, 100}) {
            scroll(tour, panel + "1000", percent);
            tour.shot(std::string("tree-") + tab + "-" + std::to_string(percent));
        }
    }
    tour.tap(last);
    tour.shot("research");
    ada.tap(panel + "3000/400");
    tour.shot("research-speed-up");
    tour.tap("ui_speedup:10000/6000");
    // The change is made on the server only, so the player is refreshed and given time before the
    // purchase is tried. It must then fail for want of diamonds, and reading the box leads on to
    // ui_shangcheng.
    ada.atServer([](Game&, Player& player, City&) { player.umoney = player.bmoney = 0; });
    refreshPlayer();
    tour.run(1.5);
    ada.tap(panel + "3000/400");
    tour.tap("ui_speedup:10000/4000/200");
    tour.shot("research-too-few-diamonds");
    tour.readBox();
    tour.opens("ui_shangcheng");
    ada.leave();
}

static void visitBusyTrade(Tour& tour, Governor& ada) {
    const std::string screen = "ui_jiaoyihang:";
    ada.atServer([](Game& game, Player& player, City&) {
        game.world.offers.clear();
        // visitWholeTree left her without money, so she gets some again for the purchases below.
        player.umoney = 100'000;
        Player& other = game.newPlayer("Merchant", 2);
        for (int i = 0; i < 10; ++i) {
            // % binds tighter than <<, so her goods go through 1, 2, 4, 8 and 16 twice. The
            // merchant offers goods 1 alone. For i = 2 the amount is 750,000 and the last value
            // 9.6.
            market::offer(game, player, 1 << i % 5, (1 + i * 37) * 10000, 9 + i * 0.3);
            market::offer(game, other, 1, (1 + i * 37) * 10000, 9 + i * 0.3);
        }
    });
    ada.tap("ui_hud:1100");
    ada.tap(screen + "40");
    tour.shot("own-offers-many");
    ada.tap(screen + "42");
    // Nine purchases in a row, each from the top of the list, give the deals page enough to fill
    // it.
    for (int i = 0; i < 9; ++i) {
        ada.tap(screen + "85/83/68/100");
        ada.tap(screen + "9/4");
    }
    ada.tap(screen + "40");
    ada.tap(screen + "26");
    tour.shot("deals-many");
    ada.leave();
}

static const Area greatCity(
    "great-city", 34,
    [](Tour& tour) {
        Governor ada(tour, flourish);
        // Has to come before the factory, because the technologies it adds are what opens all the
        // units there.
        visitWholeTree(tour, ada);
        ada.enter(HUD::ArmyFactory);
        scroll(tour, "ui_armsfactory:31000/2000");
        tour.tap("ui_armsfactory:31000/2000/31001/1");
        tour.slide("ui_armsfactory:31000/20000/5", 80);
        tour.shot("factory-all-open");
        ada.leave();
        ada.enter(HUD::Government);
        tour.shot("government-rich");
        ada.tap("ui_shizheng_0:40000");
        tour.shot("posts-filled");
        ada.leave();
        ada.tap("ui_hud:1020");
        tour.tap("ui_menu:38000/38213");
        tour.shot("army-large");
        tour.tap("ui_menu:38000/38212");
        tour.shot("officers-ten");
        ada.leave();
        visitBusyTrade(tour, ada);
    },
    false);
