/*
 * Drives three city panels on a simulated display, the upgrade panel, the build menu and the
 * speed-up popup, and reads back what they show by node path. Each test makes its own Panels,
 * which starts the main loop, opens the city and fills its stores. The test then writes straight
 * into the city or self(), opens the panel through its singleton, taps, lets time run and compares
 * texts, colours and visibility. The panels read that shared state, so it must be set before they
 * open, and asked() tells which requests a tap has sent since it was last called.
 */
#include "game/data/QV7GameDataSys.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_NewBuildMenu.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "support/Display.h"

#include <gtest/gtest.h>

namespace {

class Panels : public Display {
public:
    Panels() {
        hub().InitMainLoop();
        UI_City::getInstance()->showcity();
        // 9000 is above the dearest cell of the upgrade cases, 8590, so a good is short only where
        // a test lowers it.
        fill(9000);
    }
    // Half a second makes 5 steps. The product is cut to a whole number, so less than a tenth of a
    // second runs nothing.
    void run(double seconds) { rig->step(int(seconds * 10), 0.1); } // coarsely, for speed
    void fill(int64_t stock) { city->crop = city->steel = city->oil = city->metal = city->gold = stock; }
    eng::Color color(const std::string& place) { return at(place)->color(); }
};

// The panel's name stands before the colon, then one number for each level of nodes below it.
const std::string Panel = "ui_accelerator:10000/1000/";
constexpr eng::Color Green{87, 235, 72}, Red{244, 55, 55};

} // namespace

// The id is the building as it stands and the panel tells of the next level, so 10101 gives
// "Lv.2". With 10103 built, a need of Government House Lv.1 is met and one of Lv.4 is not. Steel
// is at 100, enough for 60 but short for 240, and 9 diamonds pay a price of 9 but not one of 20.
TEST(UpgradePanel, TellsWhatTheNextLevelNeeds) {
    struct Case {
        int id;
        std::string name, cells, atOnce; // + enough, - short
    };
    Panels game;
    game.build({10103, 10201, 10302});
    game.city->steel = 100;
    self().setPlayerMoney(9);
    for (const auto& [id, name, cells, atOnce] :
         {Case{10101, "Government House Lv.2", "+320 -240 +80 +240 ", "free"},
          Case{10105, "Government House Lv.6", "+2100 -1570 +520 +1570 ", "+1"},
          Case{10107, "Government House Lv.8", "+5370 -4030 +1340 +4030 ", "+9"},
          Case{10108, "Government House Lv.9", "+8590 -6440 +2150 +6440 ", "-20"},
          Case{10201, "Dwelling Lv.2", "+Government House Lv.1 . +100 +60 +0 +50 ", "free"},
          Case{10404, "Officers' Club Lv.5", "+Headquarters Lv.1 -Government House Lv.4 +790 -520 +130 +390 ",
               "free"}}) {
        SCOPED_TRACE(name);
        UI_Accelerator::getInstance()->showupgradelayout(id);
        EXPECT_EQ(game.text(Panel + "2"), name);
        std::string shown;
        // The cells are numbered from 1 without a gap, so the first missing node ends the list.
        for (int cell = 1, last = 0; game.at(Panel + "100/" + std::to_string(cell)); ++cell) {
            const std::string place = Panel + "100/" + std::to_string(cell);
            if (!game.at(place)->visible()) continue;
            // Writes a dot for each hidden cell that was passed over. For the Dwelling cell 1 is
            // shown and cell 2 hidden, so at cell 3 last goes from 1 to 2 and adds one dot, then
            // to 3 and stops.
            for (; ++last < cell;) shown += ". ";
            shown += (game.color(place + "/101") == Green ? "+" : "-") + game.text(place + "/101") + " ";
        }
        EXPECT_EQ(shown, cells);
        // The label for "free" and the price exclude each other, so the price counts only while
        // node 8/1 is hidden.
        const std::string price =
            game.at(Panel + "8/1")->visible()
                ? "free"
                : (game.color(Panel + "8/2") == Red ? "-" : "+") + game.text(Panel + "8/2");
        EXPECT_EQ(price, atOnce);
        UI_Accelerator::getInstance()->closemenu();
    }
}

TEST(UpgradePanel, SaysWhyNotAndStaysOpen) {
    Panels game;
    struct Case {
        int id;
        std::function<void()> setting;
        int message;
    };
    // Makes a setting that empties one good, chosen by a pointer to the member, and leaves the
    // others full.
    const auto stock = [&](int64_t UserCity::*good) { return [&game, good] { game.city->*good = 0; }; };
    const auto protect = [] {
        // The finish lies so far ahead that the protection can't run out during the test.
        self().timerList = {{.id = 1, .finish = INT64_MAX / 2, .kind = TimerState, .para1 = StateNewbie}};
    };
    for (const auto& [id, setting, message] :
         {Case{10101, stock(&UserCity::crop), 1}, Case{10101, stock(&UserCity::steel), 3},
          Case{10101, stock(&UserCity::oil), 2}, Case{10101, stock(&UserCity::metal), 4},
          Case{10503, [] {}, 14}, Case{10103, protect, 170}}) {
        SCOPED_TRACE(message);
        // The settings write into state that all cases share, so each round first restores the
        // stock, the buildings and the timers.
        game.fill(9000);
        game.build({10103, 10305});
        self().timerList.clear();
        // The case of message 14 is about a missing building, so here 10305 is left out.
        if (message == 14) game.build({10103});
        setting();
        UI_Accelerator::getInstance()->showupgradelayout(id);
        EXPECT_TRUE(game.tap(Panel + "4"));
        EXPECT_TRUE(UI_Warning::getInstance()->isShowing(message));
        EXPECT_TRUE(game.shows("ui_accelerator"));
        UI_Warning::getInstance()->closemenu();
        // Gives the warning time to go, so that the next case meets only its own.
        game.run(0.5);
        UI_Accelerator::getInstance()->closemenu();
    }
    // Not one of the refused taps may have sent a request.
    EXPECT_EQ(game.asked(), "");
}

TEST(BuildMenu, CountsWhatTheCityMayHave) {
    Panels game;
    // Opens the menu afresh for each question, so it shows the city as it is now. The result is
    // "none" without such an entry, and " closed" is added when the entry can't be touched.
    const auto entry = [&](int tab, int id) {
        UI_NewBuildMenu::getInstance()->showbuildmenu();
        game.tap("ui_buildmenu:" + std::to_string(tab));
        game.run(0.6);
        const std::string place = "ui_buildmenu:1000/" + std::to_string(id);
        std::string shown = "none";
        if (game.at(place)) shown = game.text(place + "/4") + (game.at(place)->touch() ? "" : " closed");
        UI_NewBuildMenu::getInstance()->closemenu();
        return shown;
    };
    // One building is 10801 and the rest are 10201, so 31 gives thirty of the latter.
    const auto fillWith = [&](int count) {
        game.city->buildingList.assign(count, {.id = 10201});
        game.city->buildingList.front().id = 10801;
    };
    fillWith(31);
    // The list has thirty of 10201 and none of 10501, yet both read 29/30, so the number isn't
    // simply the count of the kind.
    EXPECT_EQ(entry(1, 10201), "29/30");
    EXPECT_EQ(entry(2, 10501), "29/30");
    game.city->timerList = {{.id = 5, .kind = TimerBuild, .para1 = 10201},
                            {.id = 6, .kind = TimerBuild, .para1 = 11501}};
    EXPECT_EQ(entry(1, 10201), "30/30 closed") << "what is begun counts";
    EXPECT_EQ(entry(2, 10501), "29/30");
    EXPECT_EQ(entry(1, 11501), "1/1 closed");
    EXPECT_EQ(entry(1, 11601), "0/1");
    EXPECT_EQ(entry(3, 10801), "1/1 closed");
    EXPECT_EQ(entry(3, 11201), "none") << "a dockyard needs the sea";
    // Any site of city type 2 will do, and the last one found stays.
    for (const auto& [id, site] : QV7GameDataSys::GetInstance()->All<GameCity>())
        if (site.citytype == 2) game.city->templateId = id;
    EXPECT_EQ(entry(3, 11201), "0/1");
}

TEST(BuildMenu, ATechnologyThatIsNeededHasItsOwnRow) {
    Panels game;
    // The needs are written into the game's own table, and before the menu opens, so that its
    // cells are laid out from them.
    const_cast<GameBuilding*>(QV7GameDataSys::GetInstance()->GetGameBuildingByID(11501))->bdep = {
        10101, 20101, 10301};
    UI_NewBuildMenu::getInstance()->showbuildmenu();
    std::string cells;
    for (eng::Node* cell : game.at("ui_buildmenu:1000/11501/100")->children())
        cells += cell->visible() ? 'x' : '.';
    // Read in pairs, each of the three needs stands alone beside a hidden cell, and the last four
    // cells are all shown.
    EXPECT_EQ(cells, "x.x.x.xxxx");
}

TEST(SpeedUp, ThePriceFallsWithTheTime) {
    Panels game;
    UI_SpeedUp* popup = UI_SpeedUp::getInstance();
    struct Case {
        int kind, left;
        std::string price;
    };
    // For kinds 1 and 2 the first 300 seconds are free, and each 180 begun after that costs 1: 480
    // leaves 180 and costs 1, 481 leaves 181 and costs 2. Kinds 3 and 4 have nothing free, so even
    // one second costs 1.
    for (const auto& [kind, left, price] :
         {Case{1, 300, "0"}, Case{2, 301, "1"}, Case{2, 480, "1"}, Case{2, 481, "2"}, Case{3, 1, "1"},
          Case{4, 180, "1"}, Case{4, 181, "2"}}) {
        SCOPED_TRACE(left);
        // Timers are in milliseconds on the clock of the server, which is the local one less the
        // offset.
        const int64_t now = eng::clk::sec() - game.hud->timeOffset;
        popup->ShowMenu(kind, {.id = 9, .begin = (now - 60) * 1000, .finish = (now + left) * 1000}, nullptr,
                        22);
        EXPECT_EQ(game.text("ui_speedup:10000/4000/100"), price);
    }
    // The last second is over; a new opening has nothing to do with the old one's end.
    const int64_t now = eng::clk::sec() - game.hud->timeOffset;
    const auto open = [&](int left) {
        popup->ShowMenu(1, {.id = 9, .begin = (now - 60) * 1000, .finish = (now + left) * 1000}, nullptr, 22);
    };
    open(1);
    popup->Update();
    game.run(0.5);
    open(1000);
    // By now 1.5 seconds have passed since the first opening ended, longer than a finished popup
    // takes to close, so a close left over from it would show here.
    game.run(1);
    EXPECT_TRUE(game.shows("ui_speedup"));
    popup->CloseMenu();
    game.run(1.2);
    EXPECT_FALSE(game.shows("ui_speedup"));
}

TEST(SpeedUp, TheWorkGoesOnWhileTheProgramPauses) {
    Panels game;
    self().itemCounts = {{300401, 30}}; // 5 min
    const int64_t now = eng::clk::sec() - game.hud->timeOffset;
    UI_SpeedUp* popup = UI_SpeedUp::getInstance();
    popup->ShowMenu(1, {.id = 9, .begin = now * 1000, .finish = (now + 3600) * 1000}, nullptr, 22);
    popup->RefreshItems();
    const std::string panel = "ui_speedup:10000/", items = panel + "1000/";
    game.tap(items + "400/100000");
    game.run(0.5);
    for (int i = 0; i < 5; ++i) {
        game.tap(items + "300/30");
        game.run(0.2);
    }
    // Choosing an item starts at 1, and five taps make it 6.
    EXPECT_EQ(game.text(items + "300/20"), "6");
    // Jumps ahead without any steps in between. Less than 590 of the 3600 seconds are left, so
    // after the free 300 two parts of 180 are begun and the price is 2.
    game.rig->setTime(game.rig->time() + 3010);
    popup->Update();
    EXPECT_EQ(game.text(panel + "4000/100"), "2");
    // Drops the requests made so far.
    game.asked();
    game.tap(items + "500");
    // Two items of 300 seconds cover what is left, so the chosen 6 must have come down to 2.
    EXPECT_EQ(game.server.request()["CMD_BODY"]["inum"], 2) << "more would be lost";
}

TEST(SpeedUp, ItemsShortenTheWork) {
    Panels game;
    self().itemCounts = {
        {300401, 30}, {300404, 1}, {300408, 2}, {300206, 1}}; // 5 min, for training, 2 h, no speed-up
    int paid = 0;
    UI_SpeedUp* popup = UI_SpeedUp::getInstance();
    const int64_t now = eng::clk::sec() - game.hud->timeOffset;
    popup->ShowMenu(
        1, {.id = 9, .begin = (now - 3600) * 1000, .finish = (now + 3600) * 1000}, [&] { ++paid; }, 22);
    popup->RefreshItems();
    const std::string items = "ui_speedup:10000/1000/", first = items + "400/100000",
                      second = items + "400/100001";
    EXPECT_TRUE(game.at(first));
    EXPECT_TRUE(game.at(second));
    // Only the items of five minutes and of two hours fit this work. The one for training and the
    // one that is no speed-up get no row.
    EXPECT_FALSE(game.at(items + "400/100002"));

    EXPECT_TRUE(game.tap(first));
    game.run(0.5);
    EXPECT_EQ(game.text(items + "300/50"), "00:05:00");
    // Twenty taps would make 21 out of the 30 owned, but the amount stops at 13.
    for (int i = 0; i < 20; ++i) {
        game.tap(items + "300/30");
        game.run(0.2);
    }
    EXPECT_EQ(game.text(items + "300/20"), "13") << "more would be lost";
    // The number pad lowers the amount at once, and the bar follows down.
    EXPECT_TRUE(game.tap(items + "300/40"));
    game.run(0.5);
    for (const char* key : {"14", "2", "12"}) EXPECT_TRUE(game.tap(std::string("ui_numberpad:10000/") + key));
    game.run(1.5);
    game.asked();
    EXPECT_TRUE(game.tap(items + "500")) << "the bar has come to rest";
    EXPECT_EQ(game.asked(), "122:22 ");
    UI_Mask::getInstance()->hidemask(1); // the answer is there
    // The answer is played by hand, and the callback may run only when an item ends the work.
    popup->OnAccByItem(true);
    game.run(1);
    EXPECT_EQ(paid, 0);
    // Two items of five minutes are gone from the hour: 3600 - 2 * 300 = 3000 seconds.
    EXPECT_EQ(game.text("ui_speedup:10000/3000/400"), "00:50:00");

    // Two hours are more than is left, so the work is done.
    EXPECT_TRUE(game.tap(second));
    game.run(1.5);
    EXPECT_TRUE(game.tap(items + "500"));
    popup->OnAccByItem(true);
    EXPECT_EQ(paid, 1);
    // The callback has run at once, but the popup stays until its time has run down to zero and
    // closes a little later.
    game.run(0.8);
    EXPECT_EQ(game.text("ui_speedup:10000/3000/400"), "00:00:00");
    game.run(0.4);
    EXPECT_FALSE(game.shows("ui_speedup"));
}
