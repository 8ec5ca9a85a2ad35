/*
 * Plays purchases through the client's own dialogs by touches, then holds the outcome against the
 * client's state, the server's world or both. Money orders, goods for diamonds, the month card and
 * the quartermaster's shelves are tried in turn. State that a test needs is arranged at the server
 * before the dialog opens, so that the dialog draws what was arranged. The later tests move the
 * clock, silence the server or cut the line between a touch and its answer, because a purchase
 * must be booked once whatever happens in between.
 */
#include "Shopping.h"

#include "game/net/CMainLoop.h"
#include "game/net/Connection.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/shop/UI_GoldShop.h"
#include "host/DesktopHost.h"

using namespace testing;

namespace {

constexpr char Buy[] = "ui_shangcheng:30000/5";

// With usemoneyneedcheck off, a tap that spends diamonds goes through without the question of
// ui_diamondsure. The midnight test turns it on when it needs that dialog to stand open.
struct Shops : Shopping {
    Shops() {
        offerDesktopHost();
        eng::store::setBool("usemoneyneedcheck", false);
    }

    // Rows are tagged in tens: offer 3 is found under 10000/1000/30, and its child 5 takes the
    // touch.
    void choose(int offer) {
        ada.tapAndWait("ui_shangcheng:10000/1000/" + std::to_string(offer * 10) + "/5");
    }
};

} // namespace

TEST_F(Shops, TheHostIsToldPlayerOfferAndPrice) {
    std::vector<std::string> told;
    eng::host::offer("pay", [&](const std::vector<std::string>& arguments) { told = arguments; });
    ada.open(HUD::Mall, "ui_shangcheng");
    choose(3);
    // An id beyond 32 bits: 1000000 * 4294967296 + 5 is 4294967296000005, and the host must be
    // told it uncut.
    self().setPlayerID((1000000LL << 32) + 5);
    tour.rig->tap(tour.at(Buy));
    EXPECT_EQ(told, (std::vector<std::string>{"4294967296000005|3|1", "0", "4.99", "Box of Diamonds"}));
}

TEST_F(Shops, AnOrderOutlivesTheGameAndIsBookedOnce) {
    // Held by reference, because the lambda below polls it for the moment when the order leaves
    // the list.
    const auto& waiting = UI_Setting::getInstance()->checkingOrders();
    // ASSERT_EQ leaves only this lambda when it fails, so the test body goes on with its own
    // checks.
    const auto endTheGameAndReturn = [&] {
        ASSERT_EQ(waiting.size(), 1);
        hub().restartGame(false);
        tour.takeUp();
        tour.until([&] { return waiting.empty(); }, "it is confirmed", 8);
        tour.run(4);
    };
    ada.open(HUD::Mall, "ui_shangcheng");
    EXPECT_TRUE(tour.shows("ui_shangcheng:10000/1000/20/6"));
    choose(2);
    tour.rig->tap(tour.at(Buy));
    tour.server.settle(); // the server books it, and the game never reads the answer
    // Offer 2 brings 60, and the first purchase counts twice: 120. The later one adds a single 60,
    // which makes the 180 at the end.
    EXPECT_EQ(onServer().umoney, 2 * 60);
    tour.expect("\"invalidcid\":91");
    endTheGameAndReturn();
    // Still 120 after the restart: confirming the order that was kept must not book it again.
    EXPECT_EQ(onServer().umoney, 2 * 60);

    ada.open(HUD::Mall, "ui_shangcheng");
    EXPECT_FALSE(tour.shows("ui_shangcheng:10000/1000/20/6")); // only the first counts twice
    choose(2);
    // Paused before the tap, so the order exists only in the client's list. The server's balance
    // stays at 120 until the game has come back and handed the order in.
    hub().pause(); // this one doesn't even reach the server
    tour.rig->tap(tour.at(Buy));
    EXPECT_EQ(onServer().umoney, 2 * 60);
    hub().resume();
    endTheGameAndReturn();
    EXPECT_EQ(self().getPlayerUnbindingMoney(), 3 * 60);
}

TEST_F(Shops, GoodsAreBoughtForDiamondsThatThePlayerHas) {
    ada.open(HUD::Mall, "ui_shangcheng");
    tour.tap("ui_shangcheng:3");
    EXPECT_FALSE(tour.rig->at("ui_shangcheng:10000/1000/90")); // policy hours
    choose(8);
    tour.tap("ui_shangcheng:30000/4");
    // 99 pieces for 1980 are 20 each, more than the 500 diamonds he starts with, so the purchase
    // below is refused.
    EXPECT_EQ(tour.text("ui_shangcheng:30000/1") + " " + tour.text("ui_shangcheng:30000/2"), "99 1980");
    tour.tap(Buy);
    tour.hears(msg::NoDiamonds); // which leads to the diamonds
    tour.tap("ui_shangcheng:3");
    choose(8);
    tour.tap("ui_shangcheng:30000/3");
    tour.rig->tap(tour.at(Buy));
    // Looked at straight after the touch, before the wait for the message: the mask has to be up
    // while the answer is still on its way.
    EXPECT_TRUE(UI_Mask::getInstance()->isShown()) << "on a slow line he would buy again";
    tour.hears(msg::PurchaseComplete);
    // Two pieces at 20 leave 500 - 40 = 460.
    EXPECT_EQ(tour.text("ui_shangcheng:6"), "460");
    EXPECT_EQ(self().itemCounts[300402], 2);
}

TEST_F(Shops, TheMonthCardPaysOnceADayUntilItsLast) {
    // Joins the days left with the names of the buttons in sight, such as "30 collected". A second
    // visible button would lengthen the text and break the comparison.
    const auto offers = [&] {
        std::string what = tour.text("ui_monthcard:10000/3000");
        for (auto [tag, name] : {std::pair{"6000", " buy"}, {"7000", " collect"}, {"5000", " collected"}})
            if (tour.shows(std::string("ui_monthcard:10000/") + tag)) what += name;
        return what;
    };
    // The dialog is opened anew after the absence, so what offers() reads belongs to the new day.
    const auto later = [&](int days) {
        tour.tap("ui_monthcard:6000");
        stayAway(days);
        ada.open(HUD::MonthCard, "ui_monthcard");
    };
    ada.open(HUD::MonthCard, "ui_monthcard");
    EXPECT_EQ(offers(), "0 buy");
    tour.tap("ui_monthcard:10000/6000");
    tour.hears(msg::PurchaseComplete);
    EXPECT_THAT(offers(), EndsWith(" collect"));
    // Day 1 leaves 30 and 600 diamonds, day 2 leaves 29 and 700. The loop ends on the morning of
    // day 3.
    for (int day : {1, 2}) {
        EXPECT_THAT(offers(), EndsWith(" collect"));
        tour.tap("ui_monthcard:10000/7000");
        tour.hears(msg::MonthCardCollected);
        EXPECT_EQ(offers(), std::to_string(31 - day) + " collected");
        EXPECT_EQ(self().getPlayerMoney(), 500 + 100 * day);
        later(1);
    }
    // From day 3 to day 30, the last that pays. One more day and the card is for sale again.
    later(27);
    EXPECT_EQ(offers(), "1 collect") << "however late he comes on the last day";
    later(1);
    EXPECT_EQ(offers(), "0 buy");
}

TEST_F(Shops, TheQuartermasterSellsEachSlotOnceAndChangesHisGoodsThrice) {
    // Slot 1 costs more than the 5000 gold, slot 2 is empty and must show no goods, and slot 3 can
    // be paid for.
    ada.arrange([](Game& game, Player& player, City& city) {
        city.blist.push_back({game.world.newId(), 10601, 760, 700});
        city.stock.gold = 5000;
        player.shop = {.lut = game.now(), .sl = {{300300, 6}, {0, 0}, {300401, 2}}};
    });
    UI_GoldShop::getInstance()->showmenu();
    const std::string shelf = "ui_junbeisuo:60000/1000/";
    ada.tapAndWait(shelf + "30001");
    EXPECT_FALSE(tour.rig->at(shelf + "30002"));
    tour.tap("ui_junbeisuo:10000/5");
    tour.hears(msg::NoGold);
    tour.tap("ui_junbeisuo:10000/6");

    ada.tapAndWait(shelf + "30003");
    tour.tap("ui_junbeisuo:10000/5");
    tour.hears(msg::PurchaseComplete);
    EXPECT_NEAR(std::stoi(tour.text("ui_junbeisuo:30000")), 5000 - 1000, 2);
    EXPECT_EQ(self().itemCounts[300401], 5 + 2);
    tour.tap(shelf + "30003");
    tour.hears(msg::SoldOut);

    // Counted before the goods change, since the three changes must leave this list as long as it
    // was.
    const size_t lines = tour.at("ui_junbeisuo:8000")->children().size();
    for (int left : {3, 2, 1}) {
        EXPECT_THAT(tour.text("ui_junbeisuo:50000/1000"), EndsWith("(" + std::to_string(left) + ")"));
        ada.tapAndWait("ui_junbeisuo:50000");
    }
    EXPECT_FALSE(tour.shows("ui_junbeisuo:50000"));
    // Three changes at 20 diamonds each: 500 - 60 = 440.
    EXPECT_EQ(onServer().money(), 500 - 3 * 20);
    EXPECT_EQ(tour.at("ui_junbeisuo:8000")->children().size(), lines); // of the next level
}

TEST_F(Shops, TheQuartermasterSellsWhatStandsOnHisShelvesAlsoAtMidnight) {
    const std::string shelf = "ui_junbeisuo:60000/1000/", first = shelf + "30001",
                      sale = "ui_junbeisuo:10000/";
    const std::string refresh = "ui_junbeisuo:50000";
    // Sets the clock to 23:59:55 of the server's local day, and the five seconds that follow carry
    // it over midnight. At 10:00:00 the jump is 86395 - 36000 = 50395 seconds.
    const auto awaitMidnight = [&] {
        const tm now = eng::clk::local(rules().serverTime());
        tour.rig->setTime(tour.rig->time() + 86395 - now.tm_hour * 3600 - now.tm_min * 60 - now.tm_sec);
        tour.run(5);
    };
    ada.arrange([](Game& game, Player& player, City& city) {
        city.blist.push_back({game.world.newId(), 10601, 760, 700});
        city.stock.gold = 5000;
        player.shop = {.lut = game.now(), .uts = 3, .sl = {{300401, 2}}};
    });
    UI_GoldShop::getInstance()->showmenu();
    // The sale is opened before midnight and paid for after it. He must get the two pieces that he
    // saw, not whatever the new day has put into the slot.
    ada.tapAndWait(first);
    awaitMidnight();
    tour.run(5);
    tour.tap(sale + "5");
    tour.hears(msg::PurchaseComplete);
    EXPECT_EQ(self().itemCounts[300401], 5 + 2) << "as he has read it";
    EXPECT_THAT(tour.text(refresh + "/1000"), EndsWith("(3)"));

    awaitMidnight();
    // Without an answer the client can't know the new goods, so it has to take away the old ones
    // and the button for changing them.
    tour.server.silent = true;
    tour.run(5);
    EXPECT_FALSE(tour.rig->at(first) || tour.shows(refresh)) << "what he reads isn't there any more";
    tour.server.silent = false;
    tour.until([&] { return tour.rig->at(first); }, "the new goods");

    eng::store::setBool("usemoneyneedcheck", true);
    // The question is opened on the old day and answered on the new one. The three changes must
    // still be there, and no diamonds may be gone.
    ada.tapAndWait(refresh);
    awaitMidnight();
    tour.run(5);
    tour.tap("ui_diamondsure:10000/5000");
    tour.run(1);
    EXPECT_THAT(tour.text(refresh + "/1000"), EndsWith("(3)"));
    EXPECT_EQ(onServer().money(), 500) << "a new day's goods are free";

    ada.tapAndWait(refresh);
    // The change is paid for at the server though the client hears nothing. After reconnecting it
    // must show (2), with 20 diamonds taken once.
    setReachable(hub().game->connection->GetSendSocket(), false); // the answer is lost
    tour.tap("ui_diamondsure:10000/5000");
    tour.run(2);
    hub().DosetLogoutTime(eng::clk::sec());
    hub().DoReconnet(true);
    tour.until([&] { return tour.text(refresh + "/1000").ends_with("(2)"); },
               "the goods that he has paid for");
    EXPECT_EQ(onServer().money(), 500 - 20);

    setReachable(hub().game->connection->GetSendSocket(), false);
    tour.rig->setTime(tour.rig->time() + 86400); // the machine sleeps, and its line dies
    tour.until([&] { return tour.text(refresh + "/1000").ends_with("(3)"); }, "the next morning's goods", 60);

    // The building goes while the dialog still shows its goods. The purchase is completed all the
    // same, and only then does the slot disappear.
    ada.arrange([](Game&, Player&, City& city) {
        std::erase_if(city.blist,
                      [](const auto& building) { return building.series() == series::Quartermaster; });
        city.stock.gold = 5000;
    });
    ada.tapAndWait(first);
    tour.tap(sale + "5");
    tour.hears(msg::PurchaseComplete);
    EXPECT_FALSE(tour.rig->at(first)) << "his depot was torn down meanwhile";
}
