// What a player orders in his buildings, by touches; each price shown is compared with what the server takes.
#include "engine/engine.h"
#include "engine/ui/TouchRouter.h"
#include "game/data/formulas/market.h"
#include "game/data/messages.h"
#include "game/data/vocabulary.h"
#include "game/net/CMainLoop.h"
#include "game/net/CommandId.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_Policy.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/order.h"
#include "game/ui/kit/say.h"
#include "game/ui/kit/words.h"
#include "server/world/market.h"
#include "support/CityPlayer.h"
#include "support/Governor.h"

#include <gmock/gmock.h>

using namespace server;
using testing::ElementsAre;

namespace {

// These are the beginnings of widget paths, to which the tests add the tags below. Transport lies
// inside Cities, so its page is reached through that menu.
const std::string Factory = "ui_armsfactory:31000/", Wall = "ui_wall:31000/", Cities = "ui_menu:38000/",
                  Transport = Cities + "5000/1000/";

// A test prepares the world at the server through its Governor, gives orders by touches, and then
// compares three things: what the page promised, what the server's copy of the city or player
// lost, and what the page says afterwards. Snapshots of the city are copies, so one taken before
// an order stays as it was. A price has to be read before the touch that spends it.
class Orders : public testing::Test {
protected:
    void TearDown() override {
        // The Governor is a local of the test's body and is gone by now, while tour belongs to the
        // fixture and can still take the picture and count the faults.
        tour.shot("end");
        EXPECT_EQ(tour.faults(), 0);
    }
    // Gives before minus after, in the order crop, steel, oil, metal, gold. Rounding hides the
    // fractions that the city makes between two snapshots. Crop that falls by 30000 gives {30000,
    // 0, 0, 0, 0}; a good that grew would come out negative.
    static std::vector<int64_t> spent(const City& before, const City& after) {
        Goods gone = before.stock;
        gone += -after.stock;
        return {std::llround(gone.crop), std::llround(gone.steel), std::llround(gone.oil),
                std::llround(gone.metal), std::llround(gone.gold)};
    }
    // Works for the running orders in tlist and the waiting ones in wlist alike, since both keep
    // the number of units in tpara2.
    static std::vector<int64_t> counts(const auto& orders) {
        std::vector<int64_t> all;
        for (const auto& order : orders) all.push_back(order.tpara2);
        return all;
    }
    // The unit comes first, because the number is typed into the panel that belongs to the chosen
    // unit. The page may cut the number to what is possible, so a test that cares must read it
    // back.
    void choose(Governor& ada, const std::string& page, int unit, int count) {
        ada.tap(page + "2000/" + std::to_string(unit) + "/1");
        tour.enterNumber(page + "20000/6", count);
    }
    void openTransport(Governor& ada) { // to the first of her other cities
        ada.tap("ui_hud:1020");
        tour.tap(Cities + "38216");
        tour.tap(Transport + "100");
        ada.tap(Transport + "100/1000/0");
    }

    Tour tour{{.home = "", .pictures = "", .speed = 1}};
};

// The result has the shape of spent(), so the two can be compared directly. Fields 2 to 5 are
// crop, steel, oil and metal; the closing 0 is the gold, which these orders don't cost. Field 1
// holds the people and is read apart.
std::vector<int64_t> priceShown(Governor& ada, const std::string& page) {
    std::vector<int64_t> price;
    for (const char* good : {"2", "3", "4", "5"}) price.push_back(ada.number(page + "20000/100/" + good));
    price.push_back(0);
    return price;
}

} // namespace

TEST_F(Orders, SoldiersAreTrainedQueuedCancelledAndSpedUp) {
    Governor ada(tour);
    ada.enter(HUD::ArmyFactory);
    tour.tap(Factory + "20000/7"); // in this factory alone
    choose(ada, Factory, 30401, 20);
    const auto price = priceShown(ada, Factory);
    const int64_t people = ada.number(Factory + "20000/100/1");
    const std::string time = tour.text(Factory + "20000/2");
    // The snapshot is taken right before the order, so that little but the order itself can lie
    // between it and the next one.
    const City before = ada.capital();
    ada.tap(Factory + "8");
    const City ordered = ada.capital();
    EXPECT_EQ(spent(before, ordered), price);
    // People come and go in fractions while time runs, so one more or less is allowed.
    EXPECT_NEAR(before.pnum - ordered.pnum, double(people), 1);
    ASSERT_THAT(counts(ordered.tlist), ElementsAre(20));
    EXPECT_EQ(durationText((ordered.tlist[0].tftime - ordered.tlist[0].tbtime) / 1000), time);

    // The 20 are already in training, so 101 to 105 fill the five places of the waiting list and
    // 106 is turned away. The counts differ so that each order can be recognized after one is
    // cancelled.
    for (int count = 101; count <= 106; ++count) { // the sixth finds no room
        choose(ada, Factory, 30101, count);
        ada.tap(Factory + "8");
    }
    EXPECT_THAT(counts(ada.capital().wlist), ElementsAre(101, 102, 103, 104, 105));
    tour.run(3.5);
    // Row 1 is the second in the waiting list, the order of 102; those behind it move up.
    ada.tap(Factory + "1000/10000/1/1");
    EXPECT_THAT(counts(ada.capital().wlist), ElementsAre(101, 103, 104, 105));
    // Cancelling the order in training lets the first waiting one begin, so the page now shows 101
    // in work.
    tour.tap(Factory + "1000/100/10");
    tour.answerBox(true);
    tour.run(0.5);
    EXPECT_EQ(ada.number(Factory + "1000/100/2"), 101);

    // The price on the page is kept before the dialog opens, to be compared with the diamonds that
    // are really taken.
    const int64_t diamonds = ada.player().money(), haste = ada.number(Factory + "1000/100/5");
    ada.tap(Factory + "1000/100/9");
    tour.tap("ui_speedup:10000/4000/200");
    ada.payDiamonds();
    tour.closes("ui_speedup");
    EXPECT_EQ(diamonds - ada.player().money(), haste);
    EXPECT_EQ(haste, 4);
    // She begins with 1200 of this unit. The 101 just finished make 1301, and the 103 that follow
    // make 1404 after the wait.
    EXPECT_EQ(ada.number(Factory + "2000/30101/4"), 1301);
    ada.wait(620);
    EXPECT_EQ(ada.number(Factory + "2000/30101/4"), 1404);
}

TEST_F(Orders, FactoriesOfTheLevelShareAnOrderAndEachCountsDown) {
    Governor ada(tour, [](Game&, Player& player, City&) { player.techs.insert(21803); });
    ada.enter(HUD::ArmyFactory);
    static_cast<eng::ScrollView*>(tour.at(Factory + "2000"))->toBottom();
    // Two of the three factories can take the order, so 10 are split into 5 and 5, and the time on
    // the page must be that of one share, not of the whole.
    choose(ada, Factory, 30901, 10); // fighters need level 3, which the second factory lacks
    const std::string time = tour.text(Factory + "20000/2");
    ada.tap(Factory + "8");
    const City ordered = ada.capital();
    ASSERT_THAT(counts(ordered.tlist), ElementsAre(5, 5));
    EXPECT_EQ(durationText((ordered.tlist[0].tftime - ordered.tlist[0].tbtime) / 1000), time);

    ada.tap(Factory + "3");
    const std::string first = tour.text(Factory + "3000/0/3");
    tour.run(3);
    EXPECT_NE(tour.text(Factory + "3000/0/3"), first);
    EXPECT_EQ(tour.text(Factory + "3000/2/3"), tour.text(Factory + "3000/0/3")) << "though they end together";
    // Row 1 is the factory whose level is too low. The unit can still be chosen there, but the
    // button answers with a message instead of an order.
    ada.tap(Factory + "3000/1");
    ada.tap(Factory + "2000/30901/1");
    EXPECT_TRUE(tour.shows(Factory + "20000/300"));
    tour.tap(Factory + "8");
    tour.hears(msg::TroopsNeedResearch);
    EXPECT_TRUE(tour.shows(Factory + "8")) << "no research helps";
}

TEST_F(Orders, AUnitThatNeedsNothingIsSharedAmongAllFactories) {
    Governor ada(tour);
    // The tables are shared by the whole program, so the old list has to be put back, or later
    // tests would find a unit without needs. The empty list must hold until the order has been
    // given.
    IdList& needs = const_cast<GameArmy*>(tables().GetGameArmyByID(30101))->adep;
    const IdList usual = std::exchange(needs, {});
    ada.enter(HUD::ArmyFactory);
    choose(ada, Factory, 30101, 30);
    ada.tap(Factory + "8");
    needs = usual;
    // With no need to tell the factories apart, 30 are shared among three, 10 in each.
    EXPECT_THAT(counts(ada.capital().tlist), ElementsAre(10, 10, 10));
}

TEST_F(Orders, DefencesTakeRoomOnTheWallAndItemsSpeedThemUpThere) {
    // Without people or diamonds, the order shows that defences need no people, and the speeding
    // up can be owed to the items alone.
    Governor ada(tour, [](Game&, Player& player, City& city) {
        city.pnum = 0;
        player.umoney = player.bmoney = 0;
        player.items = {{300401, 5}};
    });
    ada.enter(HUD::Wall);
    EXPECT_EQ(tour.text(Wall + "7"), "60/1000");
    choose(ada, Wall, 31601, 999);
    // The typed 999 are cut to the room that is left: 1000 less 60 is 940, and at 4 places apiece
    // that is 235. The order then fills the wall to exactly 1000.
    EXPECT_EQ(ada.number(Wall + "20000/1"), 235);
    const auto price = priceShown(ada, Wall);
    const City before = ada.capital();
    ada.tap(Wall + "8");
    EXPECT_EQ(spent(before, ada.capital()), price);
    EXPECT_EQ(tour.text(Wall + "7"), "1000/1000");

    ada.tap(Wall + "1000/100/9");
    ada.tap("ui_speedup:10000/1000/400/100000");
    tour.run(1);
    const int64_t haste = ada.number(Wall + "1000/100/5");
    // The touch falls into a moment when no order can go out, and the list is built anew before
    // the way is free. The chosen items must still be used afterwards, which shows in the lower
    // price.
    hub().game->ready = false; // another order is under way
    tour.tap("ui_speedup:10000/1000/500");
    UI_SpeedUp::getInstance()->RefreshItems(); // and meanwhile the list comes anew
    hub().game->ready = true;
    ada.wait(0);
    EXPECT_LT(ada.number(Wall + "1000/100/5"), haste);
    EXPECT_EQ(ada.number("ui_speedup:10000/4000/100"), ada.number(Wall + "1000/100/5"));
}

TEST_F(Orders, TheListOfDefendersIsSavedOnlyOnceItIsKnown) {
    Governor ada(tour, [](Game&, Player&, City& city) { city.defence = {30401, 30101, 30201}; });
    const std::string page = "ui_citydefence:31000/";
    ada.enter(HUD::Wall);
    // Touches are delivered directly, with no time run between them, so the answer with the list
    // can't arrive before the page is left. A save at that point would replace the three defenders
    // with a list the page had not yet read.
    tour.at("ui_wall:20000")->deliver(eng::Ended, {}); // and away again before the list has come
    tour.at(page + "2000/200002/1")->deliver(eng::Ended, {});
    tour.at("ui_wall:10000")->deliver(eng::Ended, {});
    tour.run(0.6);
    EXPECT_THAT(ada.capital().defence, ElementsAre(30401, 30101, 30201));

    // Now the list has come before anything is changed. The first defender, 30401, is struck out
    // and 30301 is added; it stands there once although its row is tapped twice. Leaving the page
    // sends the result.
    ada.tap("ui_wall:20000");
    tour.tap(page + "6307/100000/5864");
    tour.tap(page + "2000/200002/1");
    tour.tap(page + "2000/200002/1");
    ada.leave();
    EXPECT_THAT(ada.capital().defence, ElementsAre(30101, 30201, 30301));
}

TEST_F(Orders, TheDefendersAreSetWhenTheGameIsLeftAndReadAnewAfterwards) {
    Governor ada(tour, [](Game&, Player&, City& city) { city.defence = {30401, 30101}; });
    const std::string page = "ui_citydefence:31000/";
    ada.enter(HUD::Wall);
    ada.tap("ui_wall:20000");
    tour.tap(page + "6307/100000/5864");
    // No time is run before the check, so the list must reach the server within the call to
    // pause() itself.
    hub().pause();
    EXPECT_THAT(ada.capital().defence, ElementsAre(30101));
    // The list at the server now differs from the one on the page. After resuming, 30301 must be
    // added to the new 30201; with the old list the result would be 30101 and 30301.
    ada.atServer([](Game&, Player&, City& city) { city.defence = {30201}; }); // from another device
    hub().resume();
    tour.run(3);
    EXPECT_FALSE(tour.shows("ui_questwarning")) << "he has waited for no answer";
    tour.tap(page + "2000/200002/1");
    ada.leave();
    EXPECT_THAT(ada.capital().defence, ElementsAre(30201, 30301));

    ada.enter(HUD::Wall);
    ada.tap("ui_wall:20000");
    tour.rig->log();
    hub().restartGame(false);
    // The lines are joined into one text so that a single pattern can demand the order: command
    // 147 has to stand somewhere before 126.
    std::string log;
    for (const std::string& line : tour.rig->log()) log += line;
    EXPECT_THAT(log, testing::ContainsRegex("\"CMD_ID\":147,.*\"CMD_ID\":126,")) << "before the goodbye";
}

TEST_F(Orders, TheDefendersAreSetWhenTheWindowIsClosed) {
    Governor ada(tour, [](Game&, Player&, City& city) { city.defence = {30401, 30101}; });
    ada.enter(HUD::Wall);
    ada.tap("ui_wall:20000");
    tour.tap("ui_citydefence:31000/6307/100000/5864");
    // As with the pause, no time is run afterwards: what is on the page must be sent before
    // ended() returns.
    tour.app.ended();
    EXPECT_THAT(ada.capital().defence, ElementsAre(30101));
}

TEST_F(Orders, ResearchOpensAUnit) {
    Governor ada(tour, [](Game&, Player&, City& city) {
        // The laboratory of level 4 gives way to one of level 10. The removal looks for the exact
        // id 10704, so the one just added stays.
        city.blist.push_back({1, 10710, 1500, 700}),
            std::erase_if(city.blist, [](auto& b) { return b.bid == 10704; });
    });
    const std::string trees = "TechCenter_1:10000/1000/", page = "TechCenter_1:10000/3000/";
    ada.enter(HUD::ArmyFactory);
    ada.tap(Factory + "2000/30301/1");
    // The unit still lacks its research, so the button leads to the tree, where the technology in
    // question must be in view.
    ada.tap(Factory + "8");
    EXPECT_TRUE(tour.shows(trees + "20000/2180202/10000"));
    tour.tap(trees + "20000/2180202");
    const int64_t gold = ada.number(page + "3");
    const City before = ada.capital();
    ada.tap(page + "400");
    // Research costs gold and none of the four other goods, so the whole list is compared and not
    // just its last number.
    EXPECT_THAT(spent(before, ada.capital()), ElementsAre(0, 0, 0, 0, gold));
    tour.tap(trees + "20000/2070203");
    EXPECT_FALSE(tour.shows(page + "400")) << "one at a time";
    tour.tap(trees + "20000/2180202");
    // So little time is left that finishing costs nothing, and the same button that gave the order
    // now ends it.
    EXPECT_EQ(tour.text(page + "3"), "FREE");
    ada.tap(page + "400");

    // The research is ordered, cancelled and ordered again. The cancelled one must leave the
    // effect at +4%, and the second must still be able to run to its end and raise it to +8%.
    tour.tap(trees + "20000/2070203");
    ada.tap(page + "400");
    tour.tap(trees + "20000/2070203");
    tour.tap(page + "500");
    tour.answerBox(true);
    tour.run(0.5);
    tour.tap(trees + "20000/2070203");
    ada.tap(page + "400");
    EXPECT_EQ(tour.text("TechCenter_1:10000/500/100/207"), "+4%");
    ada.wait(95);
    EXPECT_EQ(tour.text("TechCenter_1:10000/500/100/207"), "+8%");
    ada.leave();

    ada.enter(HUD::ArmyFactory);
    // The same unit that led to the tree before is now trained, which closes the circle.
    choose(ada, Factory, 30301, 1);
    ada.tap(Factory + "8");
    EXPECT_THAT(counts(ada.capital().tlist), ElementsAre(1));
}

TEST_F(Orders, ALongResearchIsFinishedForDiamonds) {
    Governor ada(tour, [](Game&, Player& player, City& city) {
        // The id is changed in place, so the laboratory keeps its spot in the city, and the two
        // earlier technologies are given so that the block below can be ordered.
        std::ranges::find(city.blist, 10704, &Building::bid)->bid = 10710;
        player.techs.insert({20102, 20103});
    });
    const std::string panel = "TechCenter_1:10000/", block = panel + "1000/10000/2010407";
    ada.enter(HUD::TechCenter);
    static_cast<eng::ScrollView*>(tour.at(panel + "1000"))->toPercent(80);
    tour.tap(block);
    const std::string time = tour.text(panel + "3000/7");
    ada.tap(panel + "3000/400");
    // The research was ordered last, so its timer is the last in the list.
    const Timer research = ada.player().ptlist.back();
    EXPECT_EQ(durationText((research.tftime - research.tbtime) / 1000), time);

    tour.tap(block);
    // One price has to appear three times: on the page, in the dialog and in what is taken from
    // her diamonds.
    const int64_t diamonds = ada.player().money(), price = ada.number(panel + "3000/3");
    ada.tap(panel + "3000/400");
    EXPECT_EQ(ada.number("ui_speedup:10000/4000/100"), price);
    tour.tap("ui_speedup:10000/4000/200");
    ada.payDiamonds();
    tour.closes("ui_speedup");
    EXPECT_GT(price, 0);
    EXPECT_EQ(diamonds - ada.player().money(), price);
    EXPECT_EQ(tour.text(panel + "500/100/201"), "+16%");
}

TEST_F(Orders, AResearchIsSpedUpByItemsWithoutADiamond) {
    Governor ada(tour, [](Game&, Player& player, City& city) {
        std::ranges::find(city.blist, 10704, &Building::bid)->bid = 10710;
        player.techs.insert({20102, 20103});
        // With no diamonds at all, the shortened time can come from the items alone.
        player.umoney = player.bmoney = 0;
        player.items = {{300401, 3}};
    });
    const std::string panel = "TechCenter_1:10000/", block = panel + "1000/10000/2010407";
    const auto secondsLeft = [&] {
        // The player is kept in a local because the iterator points into its list. The timer is
        // looked up by its type, as other timers may stand in the same list, and the rest is
        // counted by the server's clock.
        const Player player = ada.player();
        const auto research = std::ranges::find(player.ptlist, TimerResearch, &Timer::ttype);
        return (research->tftime - tour.server.now) / 1000;
    };
    ada.enter(HUD::TechCenter);
    static_cast<eng::ScrollView*>(tour.at(panel + "1000"))->toPercent(80);
    tour.tap(block);
    ada.tap(panel + "3000/400");
    tour.tap(block);
    ada.tap(panel + "3000/400");
    const int64_t before = secondsLeft();
    ada.tap("ui_speedup:10000/1000/400/100000");
    tour.run(1);
    ada.tap("ui_speedup:10000/1000/500");
    // One item takes off 300 seconds. The few seconds that run during the touches count as well,
    // hence the margin of 5. One of three items is used, so two remain.
    EXPECT_NEAR(before - secondsLeft(), 300, 5);
    EXPECT_EQ(ada.player().items[300401], 2);
}

TEST_F(Orders, WhoLacksDiamondsSeesTheMallThatHeAgreedToVisit) {
    Governor ada(tour, [](Game&, Player& player, City&) {
        player.umoney = player.bmoney = 0;
        player.ptlist.clear(); // no protection, which holds the government at its level
    });
    CityPlayer builder(tour);
    const eng::Point government = builder.city().placedBuilding(10105)->pos();
    // The mall is closed again each time, so that the second way to it starts from the city and
    // can't pass by finding it still open.
    const auto lookAtMall = [&] {
        tour.opens("ui_shangcheng");
        tour.run(1);
        ada.leave();
    };
    builder.tap(government);
    builder.useTool(HUD::UpgradeTool);
    // There are two ways to run short: finishing at once in place of an ordinary upgrade, and
    // hastening one that is already under way. The first asks a question, the second shows a box
    // to be read; both must end in the mall.
    tour.tap("ui_accelerator:10000/1000/8");
    tour.answerBox(true);
    lookAtMall();

    builder.upgrade(government);
    builder.hasten(government);
    tour.tap("ui_speedup:10000/4000/200");
    tour.readBox();
    lookAtMall();
}

TEST_F(Orders, TheTreeBearsAResearchOfNoTimeAndATechnologyOfNoColumn) {
    Governor ada(tour);
    const std::string tree = "TechCenter_1:10000/1000/10000/";
    IdList& needs = const_cast<GameBuilding*>(tables().GetGameBuildingByID(20501))->bdep;
    // The technology now needs a laboratory of level 11, for which the tree has no column, so its
    // blocks must be left out without harm to the rest. The usual needs are put back as soon as
    // the page is built.
    const IdList usual = std::exchange(needs, {10711});
    ada.atServer([](Game& game, Player& player, City& city) {
        // The timer begins and ends at the same moment, a minute ahead, so it is still in the list
        // when the tree is drawn. Its length is 0, and a share of that length can't be had by
        // dividing; the bar has to show 0.
        const int64_t end = game.now() + 60'000;
        player.ptlist.push_back({game.world.newId(), end, end, TimerResearch, 20201, city.cityid});
    });
    ada.enter(HUD::TechCenter);
    needs = usual;
    EXPECT_FALSE(tour.shows(tree + "2050111") || tour.shows(tree + "2050100"));
    ASSERT_TRUE(tour.shows(tree + "2020101/#timermask"));
    EXPECT_EQ(static_cast<eng::LoadingBar*>(tour.at(tree + "2020101/#timermask"))->percent(), 0);
}

TEST_F(Orders, TheWoundedAreHealedAlsoByAVeryRichCity) {
    Governor ada(tour, [](Game&, Player&, City& city) {
        city.wounded = {{30101, 101}, {30401, 60}};
        // Five thousand million is more than 32 bits can hold, whose greatest number without a
        // sign is 4294967295. The sum must pass through the server's answer and the page
        // undamaged.
        city.stock.gold = 5e9;
    });
    const std::string ward = "ui_shizheng_0:#wounded/411/", result = "ui_shizheng_0:#wounded/4111/";
    ada.enter(HUD::Government);
    EXPECT_EQ(tour.text("ui_shizheng_0:20000/1000/500/1"), "5000000000");
    ada.tap("ui_shizheng_0:70000");
    const int64_t gold = ada.number(ward + "4114/41141");
    const City before = ada.capital();
    tour.tap(ward + "4119");
    tour.answerBox(true);
    tour.opens(result + "4693");
    EXPECT_THAT(spent(before, ada.capital()), ElementsAre(0, 0, 0, 0, gold));
    EXPECT_EQ(ada.number(result + "41118"), gold);
    // Of 30101 she had 1200 before, so what goes beyond that is the number healed, and the result
    // page must name the same.
    EXPECT_EQ(ada.number(result + "41113/75000/41114/41115/41116"), ada.capital().armies[30101] - 1200);
    EXPECT_TRUE(eng::pressNamed("return"));
    tour.closes(result + "4693");

    // What the gold has not healed is healed for diamonds, at the price read from the page
    // beforehand; after that nobody may be left in the ward.
    const int64_t diamonds = ada.player().money(), price = ada.number(ward + "4113/41131");
    ada.tap(ward + "4118");
    ada.payDiamonds();
    EXPECT_EQ(diamonds - ada.player().money(), price);
    EXPECT_EQ(ada.capital().armies[30401], 96);
    EXPECT_TRUE(ada.capital().wounded.empty());
}

TEST_F(Orders, NobodyPaysMoreForHealingThanHeHasAgreedTo) {
    Governor ada(tour, [](Game&, Player& player, City& city) {
        city.wounded = {{30101, 2}};
        player.umoney = 5000;
    });
    const std::string ward = "ui_shizheng_0:#wounded/411/", question = "ui_diamondsure:10000/";
    // A fight is opened near the city and ended once her game has had time to hear of it. The
    // wounded are set after endFight(), so their number is exact whatever the fight itself did.
    const auto battleEnds = [&](int wounded) { // of which her game hears before its next heartbeat
        ada.atServer([](Game& game, Player& player, City& city) {
            const int64_t id = game.world.newId();
            Troop& troop = game.world.troops[id] = {.tid = id, .player = player.id, .cid = city.cityid};
            troop.cell = city.cell + 3;
            troop.army = {{30101, 1}};
            game.openFight(troop);
        });
        tour.run(0.6);
        ada.atServer([=](Game& game, Player&, City& city) {
            // Ids grow, so the last fight in the map is the one just opened.
            game.endFight(game.world.fights.rbegin()->first);
            city.wounded = {{30101, wounded}};
        });
        tour.run(0.6);
    };
    // The question names the price in two parts; only their sum can be compared with the price.
    const auto asked = [&] { return ada.number(question + "1000") + ada.number(question + "2000"); };
    const int64_t diamonds = ada.player().money();
    ada.enter(HUD::Government);
    ada.tap("ui_shizheng_0:70000");
    EXPECT_EQ(ada.number(ward + "4113/41131"), 1);
    // The page still shows the price of 1 for two wounded when 3000 lie there, so the question
    // must name the new price and not the one on the page.
    battleEnds(3000);
    ada.tap(ward + "4118");
    const int64_t first = asked();
    EXPECT_GT(first, 1);
    // The number doubles while the question is open. His yes was to the old price, so nothing is
    // taken and he is asked again, now for twice as much; the second yes pays.
    battleEnds(6000);
    ada.payDiamonds();
    EXPECT_EQ(ada.player().money(), diamonds);
    EXPECT_EQ(asked(), 2 * first);
    ada.payDiamonds();
    EXPECT_EQ(diamonds - ada.player().money(), 2 * first);
    ada.tap("ui_shizheng_0:#wounded/4111/4693");

    // Where no question names the price, he has read it on the page.
    battleEnds(3000);
    const City before = ada.capital();
    // The page still has the price from before the battle. The first touch takes no gold and
    // brings the new price; the second asks the question.
    ada.tap(ward + "4119");
    const int64_t gold = ada.number(ward + "4114/41141");
    tour.tap(ward + "4119");
    battleEnds(6000);
    tour.answerBox(true);
    tour.run(1);
    // The snapshot is older than both touches and the answer, so this shows that none of them took
    // gold, although he said yes.
    EXPECT_THAT(spent(before, ada.capital()), ElementsAre(0, 0, 0, 0, 0));
    EXPECT_EQ(ada.number(ward + "4114/41141"), 2 * gold);
    say(msg::NotOpenYet); // behind which the question waits
    // Two questions are now on their way, one for gold and one for diamonds. The yes belongs to
    // the gold, and the other is closed without paying, so the gold is spent and the diamonds stay
    // at 2 * first.
    tour.tap(ward + "4119");
    ada.tap(ward + "4118");
    tour.until([] { return UI_Warning::getInstance()->isShowing(msg::AskHeal); }, "he is asked");
    tour.answerBox(true);
    tour.tap(question + "6000");
    tour.opens("ui_shizheng_0:#wounded/4111/4693");
    EXPECT_THAT(spent(before, ada.capital()), ElementsAre(0, 0, 0, 0, 2 * gold));
    EXPECT_EQ(ada.number("ui_shizheng_0:#wounded/4111/41118"), 2 * gold);
    ada.tap("ui_shizheng_0:#wounded/4111/4693");

    // Without a question, the page is the only place where the price can be read. The first touch
    // after the battle therefore just shows the new one, 3 * first for 9000 wounded, and the
    // second pays it: 2 and 3 make 5 * first in all.
    eng::store::setBool("usemoneyneedcheck", false);
    battleEnds(9000);
    ada.tap(ward + "4118");
    EXPECT_EQ(diamonds - ada.player().money(), 2 * first);
    EXPECT_EQ(ada.number(ward + "4113/41131"), 3 * first);
    ada.tap(ward + "4118");
    EXPECT_EQ(diamonds - ada.player().money(), 5 * first);
}

TEST_F(Orders, WhoFinishesNowReadsThePriceThatHoldsAfterAPolicy) {
    // While this policy is in force the upgrade costs less. It lasts 20 seconds, long enough to
    // read the price and short enough to run out during the test.
    const auto hurry = [](Game& game, Player& player, City&) {
        constexpr int PublicWorks = 1;
        game.enact(player, PublicWorks, 20'000);
    };
    Governor ada(tour, [&](Game& game, Player& player, City& city) {
        std::ranges::find(city.blist, 10105, &Building::bid)->bid = 10108;
        player.ptlist.clear(); // no protection, which holds the government at its level
        hurry(game, player, city);
    });
    CityPlayer builder(tour);
    const std::string button = "ui_accelerator:10000/1000/8", question = "ui_diamondsure:10000/";
    const auto asked = [&] { return ada.number(question + "1000") + ada.number(question + "2000"); };
    const auto policyEnds = [&] {
        // Her own list of timers is asked, not the server's, because the page goes by what her
        // game knows.
        const auto isOver = [] {
            return !std::ranges::count(self().timerList, PolicyActive, &_timer::para1);
        };
        tour.until(isOver, "the policy ends", 30);
    };
    builder.tap(builder.city().placedBuilding(10108)->pos());
    builder.useTool(HUD::UpgradeTool);
    const int64_t diamonds = ada.player().money(), cheap = ada.number(button + "/2");
    eng::store::setBool("usemoneyneedcheck", false);
    policyEnds();
    // The button still shows the cheap price although the policy is over. The touch must take
    // nothing and put the dear price there.
    ada.tap(button);
    EXPECT_EQ(ada.player().money(), diamonds) << "no question would name the new price";
    const int64_t dear = ada.number(button + "/2");
    EXPECT_GT(dear, cheap);

    eng::store::setBool("usemoneyneedcheck", true);
    // The policy is enacted at the server once more, so her game has to be told by a refresh
    // before the cheap price can return.
    ada.atServer(hurry);
    refreshCity(section::PlayerTimers);
    tour.run(1);
    ada.tap(button);
    EXPECT_EQ(asked(), cheap);
    policyEnds();
    // The first yes was to the cheap price, which no longer holds, so the question comes again
    // with the dear one and nothing is taken until he agrees to that.
    ada.payDiamonds();
    EXPECT_EQ(asked(), dear);
    EXPECT_EQ(ada.player().money(), diamonds);
    ada.payDiamonds();
    EXPECT_EQ(diamonds - ada.player().money(), dear);
}

TEST_F(Orders, TaxAndPostsAreSet) {
    Governor ada(tour, [](Game&, Player& player, City&) { player.officers[0].skid = 1091; });
    const std::string screen = "ui_shizheng_0:";
    ada.enter(HUD::Government);
    ada.tap(screen + "20000/10");
    // The typed number is no more than a proposal; the server has it after the touch on the button
    // below.
    tour.enterNumber(screen + "20000/5000/5", 51);
    EXPECT_TRUE(tour.shows(screen + "20000/5000/6"));
    ada.tap(screen + "20000/5000/4");
    EXPECT_EQ(ada.capital().tax, 51);
    EXPECT_EQ(tour.text(screen + "20000/1000/600/9"), "falling");

    ada.tap(screen + "40000");
    tour.tap(screen + "10000/1000/300");
    ada.tap(screen + "10000/2000");
    ada.tap("march_jumpout:50003/9");
    EXPECT_EQ(ada.capital().rofficer, ada.player().officers[0].offiid);
    EXPECT_EQ(tour.text(screen + "10000/1000/100/30"), "Crop output + 10 %");

    ada.atServer([](Game&, Player& player, City& city) {
        // The officer gives up the one post and takes the other at the server, and the page is
        // left and entered again after the refresh. The post is then empty, and the 15 % must show
        // what the mayor brings to it.
        city.rofficer = 0;
        city.mayorid = player.officers[0].offiid;
    });
    refreshCity(section::WholeCity, then::Nothing);
    ada.tap(screen + "80000");
    ada.tap(screen + "40000");
    EXPECT_EQ(tour.text(screen + "10000/1000/100/30"), "Crop output + 15 %") << "with the mayor's skill";
}

TEST_F(Orders, APolicyIsBoughtUsedAndEnded) {
    Governor ada(tour, [](Game&, Player& player, City&) { player.policyHours[1] = 3; });
    const std::string page = "ui_policy:1000/";
    UI_Policy::getInstance()->showmenubytype(1);
    tour.run(0.6);
    tour.tap(page + "100/8");
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::NotOpenYet));
    tour.run(3.5);
    tour.slide(page + "800/4", 42);
    EXPECT_EQ(tour.text(page + "800/3"), "10h");
    EXPECT_EQ(tour.text(page + "800/5"), "06:30:00");
    const int64_t diamonds = ada.player().money(), price = ada.number(page + "300/6");
    ada.tap(page + "100/7");
    // The maps are emptied while the question is open. What he agreed to buy must have been kept
    // by then and not be looked up in them again.
    self().upMap = self().umpMap = {}; // an answer comes while he is asked
    ada.payDiamonds();
    EXPECT_EQ(diamonds - ada.player().money(), price);
    // Ten hours are wanted and 3 are held already, so 7 are bought at 5 diamonds each.
    EXPECT_EQ(price, 7 * 5);
    tour.run(3.5);
    EXPECT_TRUE(tour.shows(page + "300/9"));
    EXPECT_FALSE(tour.shows(page + "100/8"));

    tour.tap("ui_policy:400"); // another is refused, though of another kind
    tour.slide(page + "800/4", 42);
    ada.tap(page + "100/7");
    tour.run(3.5);
    // The first policy is ended early. It can't be started again at once: its button stays away
    // until the time of rest is over.
    tour.tap("ui_policy:100");
    tour.tap(page + "100/9");
    tour.answerBox(true);
    tour.run(3.5);
    EXPECT_TRUE(tour.shows(page + "300/2"));
    EXPECT_FALSE(tour.shows(page + "100/7"));
    ada.wait(2 * 3600);
    tour.until([&] { return tour.shows(page + "100/7"); }, "the policy has rested");
}

TEST_F(Orders, OffersAreMadeBoughtAndPaid) {
    // With the market empty, the first offer Bob is shown is hers.
    Governor ada(tour, [](Game& game, Player&, City&) { game.world.offers.clear(); });
    Client bob(tour.server);
    bob.enter("Bob");
    const std::string screen = "ui_jiaoyihang:", sales = screen + "85/27/4105/";
    // Fills in the form and returns the sum it promises to the seller. The sum is read before the
    // touch that makes the offer, since it stands in the form. The price starts at the form's own
    // value and rises with each step.
    const auto offer = [&](int lots, int stepsUp) {
        ada.tap(sales + "58");
        tour.enterNumber(sales + "57/4522/4543", lots);
        for (int i = 0; i < stepsUp; ++i) tour.tap(sales + "57/54");
        const int64_t promised = ada.number(sales + "57/4567");
        ada.tap(sales + "57/55");
        return promised;
    };
    ada.tap("ui_hud:1100");
    ada.tap(screen + "40");
    const City before = ada.capital();
    const int64_t promised = offer(3, 2);
    // The goods leave the store when the offer is made, not when it is sold: 3 lots of 10000.
    EXPECT_THAT(spent(before, ada.capital()), ElementsAre(30000, 0, 0, 0, 0));
    EXPECT_EQ(tour.text(sales + "17/200/15/11"), "10.40");

    const Json::Value id = bob.get(cmd::RefreshTradeInfo, object({{"restype", 1}}))["tralist"][0]["tid"];
    // The refusal is announced beforehand, as the test ends by demanding that there were no
    // faults.
    tour.expect("\"invalidcid\":99");
    EXPECT_EQ(bob.ask(cmd::DealTrade, object({{"tid", id}}))->GetCommandBody()["ecode"], 2)
        << "given diamonds don't pay here";
    tour.server.with("Bob", [](Game& game, Player& player) {
        player.umoney = 100;
        market::offer(game, player, 8, 20000, 10.7);
    });
    bob.get(cmd::DealTrade, object({{"tid", id}}));
    tour.server.with("Bob", [&](Game&, Player& player) {
        // The buyer pays what her list showed as the price, while she gets what the form promised
        // her; the two are checked apart because they are rounded differently.
        EXPECT_EQ(100 - player.umoney, ada.number(sales + "17/200/15/13"));
    });
    EXPECT_EQ(ada.player().umoney, 400 + promised);

    ada.tap(screen + "42");
    ada.tap(screen + "75");
    ada.tap(screen + "85/83/68/100");
    // The dialog names the diamonds that will be left. It must agree with the server and with the
    // page after the purchase.
    const int64_t left = ada.number(screen + "9/4602");
    ada.tap(screen + "9/4");
    EXPECT_EQ(ada.player().umoney, left);
    EXPECT_EQ(ada.number(screen + "85/83/80"), left);
    // She had 90000 of oil and bought Bob's 20000.
    EXPECT_EQ(ada.capital().stock.oil, 110000);

    // One of the world's own commanders takes a fair offer and leaves a dear one, which is taken back.
    tour.server.with("Bob", [](Game&, Player& player) { player.standIn = true; });
    ada.tap(screen + "40");
    const int64_t fair = offer(2, 0);
    offer(1, 12);
    ada.wait(601);
    EXPECT_EQ(ada.player().umoney, left + fair);
    ada.tap(screen + "26");
    EXPECT_EQ(tour.text(screen + "85/27/4521/31/1000/30"), "Earned " + std::to_string(fair));
    // The oil bought from Bob: 2 lots at 10.7 are 21.4, and a buyer's sum is rounded up to 22.
    EXPECT_EQ(tour.text(screen + "85/27/4521/31/1001/30"), "Paid 22");
    ada.tap(screen + "40");
    tour.tap(sales + "17/200");
    ada.tap(sales + "24");
    // Of the 60000 offered, 50000 were sold. The last 10000 come back when the offer is withdrawn.
    EXPECT_EQ(ada.capital().stock.crop, 150000);
}

TEST_F(Orders, WhoWaitsForABuyerSeesHim) {
    Governor ada(tour, [](Game& game, Player& player, City&) {
        game.world.offers.clear();
        // An offer this large is 1200 lots at 10, which is the 12000 diamonds that Bob is given
        // below.
        market::offer(game, player, 1, 12'000'000, 10);
    });
    Client bob(tour.server);
    bob.enter("Bob");
    const std::string screen = "ui_jiaoyihang:", offers = screen + "25", deals = screen + "26",
                      offer = screen + "85/27/4105/17/200", deal = screen + "85/27/4521/31/1000";
    ada.tap("ui_hud:1100");
    ada.tap(screen + "40");
    // The list of deals is looked at once while it is empty. It must be read anew on the second
    // visit, or the sale would stay unseen.
    ada.tap(deals);
    EXPECT_FALSE(tour.rig->at(deal));
    ada.tap(offers);
    EXPECT_TRUE(tour.shows(offer));
    tour.server.with("Bob", [](Game& game, Player& player) {
        player.umoney = 12'000;
        EXPECT_TRUE(market::buy(game, player, game.world.offers.begin()->first));
    });
    tour.run(2);
    ada.tap(deals);
    EXPECT_EQ(tour.text(deal + "/29"), "12000000");
    ada.tap(offers);
    EXPECT_FALSE(tour.shows(offer));
}

TEST_F(Orders, GoodsGoFromTheCapitalToAnotherCity) {
    // Filled in while the Governor is being made, as the setup runs then, so the id is ready for
    // use below.
    int64_t second = 0;
    Governor ada(tour, [&](Game& game, Player& player, City&) {
        second = Governor::addCity(game, player, "Second", 3).cityid;
    });
    openTransport(ada);
    tour.slide(Transport + "30003", 33);
    tour.enterNumber(Transport + "40004", 777);
    // 33 hundredths of the 90000 in store. After the sending, 60300 must be left on the page.
    EXPECT_EQ(ada.number(Transport + "20003"), 29700);
    const City before = ada.capital();
    ada.tap(Cities + "200");
    EXPECT_THAT(spent(before, ada.capital()), ElementsAre(0, 0, 29700, 777, 0));
    EXPECT_EQ(ada.number(Transport + "10003"), 60300);

    tour.tap(Cities + "38215");
    tour.tap(Cities + "5000/525/1");
    ada.tap(Cities + "5000/525/1/60/64");
    EXPECT_EQ(HUD::getInstance()->currentCity, second);
    // The city may have oil of its own, so the load is a lower bound and not the exact sum.
    EXPECT_GE(currentCity()->oil, 29700);
}

TEST_F(Orders, NothingIsSentToACityThatWasLostMeanwhile) {
    int64_t second = 0, third = 0;
    Governor ada(tour, [&](Game& game, Player& player, City&) {
        second = Governor::addCity(game, player, "Second", 3).cityid;
        third = Governor::addCity(game, player, "Third", 6).cityid;
        Governor::addCity(game, player, "Fourth", 9);
    });
    // The loss and the news of it are apart: what tell does decides whether her game hears of it.
    // The first city is lost with a notice, the second without a word.
    const auto lose = [&](int64_t city, const std::function<void(Game&, Player&)>& tell) {
        ada.atServer([&](Game& game, Player& player, City&) {
            game.loseCity(player, game.world.cities.at(city));
            tell(game, player);
        });
    };
    openTransport(ada);
    tour.slide(Transport + "30003", 33);
    lose(second, [&](Game& game, Player& player) {
        game.tell(player, Notice::CityLost, second, "Second");
        game.tellTime(player);
    });
    tour.until([] { return self().cityList.size() == 3; }, "she hears of it");
    tour.readBox();
    EXPECT_EQ(tour.text(Transport + "100/1"), "--");

    tour.tap(Transport + "100");
    // With Second gone, Third moves up to row 0, so the same tag now means another city.
    EXPECT_THAT(tour.text(Transport + "100/1000/0"), testing::StartsWith("Third"));
    ada.tap(Transport + "100/1000/0");
    tour.slide(Transport + "30003", 33);
    lose(third, [](Game&, Player&) {});
    refreshCity(section::CityList); // as other news bring it
    tour.run(1);
    // The refresh brings a list without the chosen city, yet the number she filled in stays. The
    // loss comes to light when she sends, and the choice is then cleared.
    EXPECT_EQ(ada.number(Transport + "20003"), 29700);
    tour.tap(Cities + "200");
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::OtherCityLost));
    EXPECT_EQ(tour.text(Transport + "100/1"), "--");
}

TEST_F(Orders, ATroopThatComesHomeLeavesWhatWasFilledInAndClosesWhatWasOpen) {
    Governor ada(tour,
                 [](Game& game, Player& player, City&) { Governor::addCity(game, player, "Second", 3); });
    const std::string goals = Transport + "100/1000", wayThere = Cities + "5000/525/1/60";
    // Brings the sections that such an arrival refreshes, without needing a troop on the map.
    const auto troopComesHome = [&] {
        refreshCity(section::CityState | section::CityOfficers | section::Armies, then::CityInfo);
        tour.run(1);
    };
    openTransport(ada);
    tour.slide(Transport + "30003", 33);
    tour.tap(Transport + "100");
    EXPECT_TRUE(tour.shows(goals));
    troopComesHome();
    // The open list of cities closes, since what it was drawn from has been replaced, but the
    // chosen city and the number stay good enough to be sent.
    EXPECT_FALSE(tour.shows(goals));
    EXPECT_EQ(ada.number(Transport + "20003"), 29700);
    const City before = ada.capital();
    ada.tap(Cities + "200");
    EXPECT_THAT(spent(before, ada.capital()), ElementsAre(0, 0, 29700, 0, 0));

    tour.tap(Cities + "38215");
    tour.tap(Cities + "5000/525/1");
    EXPECT_TRUE(tour.shows(wayThere));
    troopComesHome();
    EXPECT_FALSE(tour.shows(wayThere));
}

TEST_F(Orders, AQuestionIsAboutTheBuildingForWhichItWasAsked) {
    Governor ada(tour);
    CityPlayer builder(tour);
    // The box is busy with another message, so the question waits while a second building is
    // touched. The yes comes when the selection has moved on and must still act on the first
    // building.
    const auto askAndTurnToAnother = [&](int tool, eng::Point place, eng::Point another) {
        say(msg::Done); // behind which the question waits
        builder.tap(place);
        builder.useTool(tool);
        builder.tap(another);
        tour.answerBox(true);
        tour.run(1);
    };
    const eng::Point laboratory = CityPlayer::lot(3), headquarters = CityPlayer::lot(4);
    for (const eng::Point place : {laboratory, headquarters}) {
        builder.upgrade(place);
        tour.run(1);
    }
    askAndTurnToAnother(HUD::StopTool, laboratory, headquarters);
    const City stopped = ada.capital();
    // Both works were running. The one at the laboratory is stopped, and the one that takes the
    // headquarters to level 6 goes on.
    ASSERT_EQ(stopped.tlist.size(), 1u);
    EXPECT_EQ(stopped.tlist[0].tpara1, 10306);

    const eng::Point first = CityPlayer::lot(5), second = CityPlayer::lot(6); // dwellings
    // Dwellings can share an id, so they are told apart by their place, not by their number.
    const auto standsAt = [&](eng::Point place) {
        return std::ranges::count_if(ada.capital().blist, [=](const Building& building) {
            return building.bpx == int(place.x) && building.bpy == int(place.y);
        });
    };
    askAndTurnToAnother(HUD::DemolishTool, first, second);
    EXPECT_EQ(standsAt(first), 0);
    EXPECT_EQ(standsAt(second), 1);
}

TEST_F(Orders, NoOtherCityIsChosenWhileGoodsAreOnTheirWay) {
    Governor ada(tour,
                 [](Game& game, Player& player, City&) { Governor::addCity(game, player, "Second", 3); });
    const std::string city = Transport + "100/1000/0";
    ada.tap("ui_hud:1020");
    tour.tap(Cities + "38216");
    tour.tap(Transport + "100");
    // No city has been chosen yet, so the button answers with a message and sends nothing.
    tour.tap(Cities + "200");
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::ChooseCity));
    tour.run(3.5);
    ada.tap(city);
    tour.slide(Transport + "30001", 50);
    // The page still believes in the crop on the slider, while the server has none, so the order
    // is bound to be refused.
    ada.atServer([](Game&, Player&, City& capital) { capital.stock.crop = 0; });

    tour.expect("\"invalidcid\":97");
    // No time is run between opening the list, sending and touching a city, so the answer is still
    // on its way when the touch comes; it must not get through.
    tour.at(Transport + "100")->deliver(eng::Ended, {});
    tour.at(Cities + "200")->deliver(eng::Ended, {});
    EXPECT_FALSE(tour.rig->tap(tour.at(city)));
    tour.run(4);
    EXPECT_FALSE(tour.shows(Transport + "30001")) << "after a refusal, until a city is chosen";
    ada.tap(city);
    EXPECT_TRUE(tour.shows(Transport + "30001"));
}

TEST_F(Orders, LongListsGrowOrStop) {
    Governor ada(tour, [](Game& game, Player& player, City& city) {
        for (int i = 1; i < 22; ++i) Governor::addCity(game, player, "Town", 3 * i);
        // Makes 26 units, two to each hundred: kind 0 is 30101, 1 is 30102, 2 is 30201, and so on
        // to 31302 for kind 25.
        for (int kind = 0; kind < 26; ++kind) city.wounded[30101 + kind / 2 * 100 + kind % 2] = 2;
    });
    ada.atServer([](Game& game, Player&, City&) {
        game.world.offers.clear();
        Player& seller = game.newPlayer("Merchant", 2);
        for (int i = 0; i < 501; ++i) market::offer(game, seller, 1, 10000, 10);
    });
    // Counts the rows with consecutive tags and stops at the first that isn't shown, so a gap
    // would end the count early.
    const auto rowsOf = [&](const std::string& list, int firstTag) {
        int rows = 0;
        while (tour.shows(list + std::to_string(firstTag + rows))) ++rows;
        return rows;
    };
    ada.tap("ui_hud:1100");
    EXPECT_EQ(rowsOf("ui_jiaoyihang:85/83/68/", 100), 501);
    ada.leave();
    ada.tap("ui_hud:1020");
    // She has 21 cities besides the capital, but the list ends after 20 rows.
    EXPECT_EQ(rowsOf(Cities + "5000/525/", 0), 20);
    ada.leave();
    ada.enter(HUD::Government);
    ada.tap("ui_shizheng_0:70000");
    EXPECT_EQ(rowsOf("ui_shizheng_0:#wounded/411/4116/", 70000), 20);
    // The list stops at 20 rows, yet the sum covers all 26 units with 2 wounded each.
    EXPECT_EQ(ada.number("ui_shizheng_0:#wounded/411/4112/41121"), 52);
}

TEST(Market, PricesAreCutAndSumsDontTipOver) {
    // Digits beyond the second are cut and not rounded, so 9.999 gives 9.99. As a float 16.8 lies
    // a little below 16.8, and cutting it plainly would give 16.79.
    for (const auto& [price, text] :
         {std::pair{12.3456f, "12.34"}, {0.5f, "0.50"}, {16.8f, "16.80"}, {9.999f, "9.99"}})
        EXPECT_EQ(UI_Trade::cutFloat(price), text);
    // Three lots at 2.5 are 7.5: the buyer's sum goes up to 8 and the seller's down to 7. The
    // float 10.6 lies a little above its number and 10.2 a little below, so rounding the exact
    // products would tip 53 over to 54 and 51 down to 50.
    EXPECT_EQ(formulas::buyerPays(3, 2.5f), 8);
    EXPECT_EQ(formulas::sellerGets(3, 2.5f), 7);
    EXPECT_EQ(formulas::buyerPays(5, 10.6f), 53);
    EXPECT_EQ(formulas::sellerGets(5, 10.2f), 51);
}
