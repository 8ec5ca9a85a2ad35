/*
 * Plays the officers' screens through touches on the client while a local server answers in the
 * same process. A test arranges the server's record, taps nodes by their paths, then compares what
 * a node shows with what the server has stored. Figures that a tap will change are read
 * beforehand, since the panel showing them may close or redraw. The order of taps matters: a
 * button belongs to a panel that an earlier tap opened, and a message box is answered before the
 * next step. Some tests change one side alone, so that client and server disagree at a chosen
 * moment.
 */
#include "support/Governor.h"
#include "support/MarchPlayer.h"
#include "support/OfficerPlayer.h"

#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/kit.h"
#include "game/ui/officer/UI_Club.h"
#include "game/ui/officer/UI_Practice.h"
#include "server/world/Officers.h"
#include "server/world/Standing.h"

#include <gtest/gtest.h>

// An officer's career, against the local server.
using server::Game, server::Officer, server::Player;

namespace {

// The player is built on the tour, and members are constructed in the order of declaration, so the
// tour has to stay first.
struct Officers : testing::Test {
    Tour tour{{}};
    OfficerPlayer player{tour};

    Officers() {
        tour.enterGame();
        player.build(3, 5);
    }
    // Hands out a copy of the server's record as it is now, so a test asks again after each
    // change. A missing index throws instead of reading past the list.
    Officer officer(size_t index = 0) { return player.onServer().officers.at(index); }
    // The round sum lets a test state the money left exactly, and the title is one that allows
    // copying an officer.
    void rich() {
        player.change([](Game&, Player& ada) {
            ada.bmoney = 20000;
            ada.honer = 100; // his second title
            ada.design = 1102;
        });
    }
};

// These are references, not copies: binding them reads nothing, so it doesn't matter whether the
// strings of the other source file have been constructed yet.
const std::string &List = OfficerPlayer::List, &Page = OfficerPlayer::Page, &Skill = OfficerPlayer::Skill,
                  &Slots = OfficerPlayer::Slots, &Gear = OfficerPlayer::Gear, &Bar = OfficerPlayer::Bar,
                  &Drinks = OfficerPlayer::Drinks, &Hiring = OfficerPlayer::Hiring,
                  &Practice = OfficerPlayer::Practice;

} // namespace

// Goodwill is followed from end to end: 40 is too little to hire, the free beer makes it 70, the
// paid one 100, and the hiring uses up all of it.
TEST_F(Officers, DrinksWinAnOfficer) {
    // Chance decides whether the saying appears, so it is looked for after each beer and tapped
    // only if it is there.
    const auto hearOut = [&] { // now and then somebody speaks over a beer
        const std::string saying = "ui_questwarning:5111/5218/112";
        if (tour.shows(saying)) player.tap(saying);
    };
    player.change([](Game&, Player& ada) { ada.ofriend = 40; });
    player.openClub();
    player.tap(Bar + "3960");
    player.tap(Hiring + "500/202");
    tour.hears(msg::NoGoodwill);
    player.tap(Hiring + "200");

    // Read before the first beer, which is free, so that the 100 for the second, ordered within
    // the ten minutes' wait, is the whole difference later.
    const int64_t diamonds = self().getPlayerMoney();
    player.tap(Bar + "3959");
    player.tap(Drinks + "400/2201");
    EXPECT_EQ(tour.text("ui_club:30/2"), "70");
    EXPECT_NEAR(UI_Club::NextDrinkFreeWaitTime(), 600, 3);
    hearOut();
    player.tap(Drinks + "400/2201");
    player.payDiamonds();
    EXPECT_EQ(tour.text("ui_club:30/5"), std::to_string(diamonds - 100));
    hearOut();

    player.tap(Drinks + "5343");
    player.tap(Bar + "3960");
    player.tap(Hiring + "500/202");
    tour.answerBox(true);
    tour.opens("ui_club:3000/700");
    EXPECT_EQ(tour.text("ui_club:3000/700/90"), "40");
    // Kept now because the next tap leaves this panel, and the headquarters must list the same
    // name.
    const std::string name = tour.text("ui_club:3000/700/60");
    player.tap("ui_club:3000/700/70");
    tour.run(0.5);
    EXPECT_EQ(tour.text("ui_club:30/2"), "0");
    player.closeFrame();
    player.openHeadquarters();
    EXPECT_EQ(tour.text(List + "50000/113"), name);
    EXPECT_EQ(tour.text("silingbu:192/4689/90002"), "1/3");
}

TEST_F(Officers, TheGuestCostsWhatHisButtonSaysWhateverHisStars) {
    rich();
    // The club is visited once before the change, so that the guest is altered after he has been
    // seated for the day.
    player.openClub();
    player.closeFrame();
    player.change([](Game&, Player& ada) {
        ada.guest.star = 5;
        ada.guest.skid = 1011;
    });
    player.openClub();
    player.tap(Bar + "3959");
    const std::string button = Drinks + "600/5379/223";
    EXPECT_EQ(tour.text(button + "/10"), "120");
    // The lacking goodwill is 4934, and 49340 / 3 = 16446.67 is rounded up to whole diamonds.
    EXPECT_EQ(tour.text(button + "/5721"), "16447"); // (5000 + 54 - 120) x 10 / 3
    player.tap(button);
    // The hiring is paid for while the server gives no answer, and another request goes out
    // meanwhile. The late answer must still open the new officer's panel and not be lost to that
    // refresh.
    tour.server.silent = true;
    player.payDiamonds();
    hub().DoRefreshIntelligence(then::Intelligence); // as the game does by itself now and then
    tour.server.silent = false;
    tour.opens("ui_club:3000/700");
    player.tap("ui_club:3000/700/70");
    EXPECT_TRUE(tour.shows(Drinks + "600/5380")) << "his table is empty";
    EXPECT_EQ(player.onServer().money(), 20000 - 16447);
    EXPECT_EQ(officer().skid, 1011);
}

// Three times the club changes between the choice and the payment or confirmation. No attempt may
// take money or hire a substitute, which the empty list of officers proves for all three together.
TEST_F(Officers, TheClubHiresNobodyInThePlaceOfWhoHasLeft) {
    // Changes the server's record first and then lets the client fetch the club again, while the
    // question about the earlier choice is still open.
    const auto refresh = [&](const std::function<void(Game&, Player&)>& change) {
        tour.server.with("Ada", change);
        hub().DoRefreshClubOfficer(currentCityId(), then::Nothing);
        tour.run(1);
    };
    rich();
    player.openClub();
    player.tap(Bar + "3959");
    player.tap(Drinks + "600/5379/223");
    refresh([](Game&, Player& ada) { ada.guestDay = 0; }); // another guest comes
    player.payDiamonds();
    EXPECT_EQ(player.onServer().money(), 20000);

    player.tap(Drinks + "600/5379/223");
    refresh([](Game&, Player& ada) { ada.guest = {}; });
    player.payDiamonds();
    EXPECT_TRUE(tour.shows(Drinks + "600/5380")) << "his table is empty";

    player.tap(Drinks + "5343");
    player.tap(Bar + "3960");
    player.tap(Hiring + "400/201");
    refresh([](Game&, Player& ada) { ada.offers.clear(); }); // others take the seats
    // The refusal has to be announced before the box is answered, because the answer is what sends
    // the outdated choice.
    tour.expect("\"invalidcid\":40");
    tour.answerBox(true);
    tour.run(1);
    EXPECT_FALSE(tour.shows("ui_club:3000/700"));
    EXPECT_TRUE(player.onServer().officers.empty());

    // Others have been seated by now, so there is a front offer. Hiring exactly him shows that the
    // screen has taken over the new list after the refusal.
    const int64_t newcomer = player.onServer().offers.front().offiid;
    player.tap(Hiring + "400/201");
    tour.answerBox(true);
    tour.opens("ui_club:3000/700");
    EXPECT_EQ(officer().offiid, newcomer);
}

TEST(AMayor, RaisesTheHarvestOfHisCity) {
    Tour tour({.home = "", .pictures = "", .speed = 1});
    Governor ada(tour);
    const std::string screen = "ui_shizheng_0:";
    // The first two characters, the sign and the space, are cut off, so "+ 120" becomes 120.
    const auto shown = [&] { return std::stoi(tour.text(screen + "20000/1000/100/3").substr(2)); }; // "+ 120"
    // Takes the harvest from the server's own rules, so that the figure on the screen is checked
    // against a second source.
    const auto grown = [&] {
        double crop = 0;
        ada.atServer([&](Game& game, Player& player, server::City& city) {
            crop = game.rules.economy(player, city).crop.hourly;
        });
        return crop;
    };
    ada.enter(HUD::Government);
    // Both figures are needed from before the appointment, as the test compares ratios and not
    // amounts.
    const int shownBefore = shown();
    const double grownBefore = grown();
    for (const char* place : {"40000", "10000/3000"}) ada.tap(screen + place);
    ada.tap(OfficerPlayer::Picker + "9");
    ada.tap(screen + "80000");
    EXPECT_EQ(ada.capital().mayorid, ada.player().officers[0].offiid);
    // A third of 31 is about 10.3 percent, and a ratio of 1.103 lies within the 0.01 allowed
    // around 1.1.
    EXPECT_NEAR(double(shown()) / shownBefore, 1.1, 0.01) << "a third of his 31 in percent";
    EXPECT_NEAR(grown() / grownBefore, 1.1, 0.01);
}

TEST_F(Officers, IsEquippedPromotedTaughtAndDismissed) {
    player.enlist(1, [](Officer& made) {
        made.lv = 2;
        made.oexp = 100;
    });
    player.change([](Game&, Player& ada) { ada.items = {{200112, 1}, {200121, 1}}; });
    player.openHeadquarters();
    player.openOfficer(0);

    player.tap(Slots + "4478");
    EXPECT_FALSE(tour.shows(Gear + "4482/100001")) << "a uniform is no weapon";
    player.tap(Gear + "4482/100000");
    player.tap(Gear + "54693");
    // The weapon gives 12 of these: with it he later shows 67, without it 55. The promotion
    // accounts for the other step, from 40 to 55 of his own.
    EXPECT_EQ(tour.text(Page + "6666/400"), "52");

    player.tap(Page + "44612");
    // The first attempt lacks the item and must leave him as he is. The same button works once the
    // item is there.
    player.tap(Page + "4784/5102");
    tour.hears(msg::PromotionNeedsItems);
    player.change([](Game&, Player& ada) { ada.items[300301] = 1; });
    player.tap(Page + "4784/5102");
    tour.hears(msg::OfficerPromoted);
    EXPECT_EQ(tour.text(Page + "4461/44611"), "First Lieutenant");
    EXPECT_EQ(tour.text(Page + "6666/400"), "67");

    EXPECT_EQ(tour.text(Skill + "44638"), "2000") << "the promotion brought them";
    player.tap(Skill + "44601/44641");
    // This skill costs more than the 2000 points at hand, so learning it only brings the warning.
    // The next choice has to replace it.
    player.tap("ui_officerskill:10000/1000/1021");
    player.tap("ui_officerskill:10000/9020");
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::NoSkillPoints));
    tour.answerBox(false);
    player.tap("ui_officerskill:10000/1000/1011");
    player.tap("ui_officerskill:10000/3000"); // the choice holds on another tab
    player.tap("ui_officerskill:10000/9020");
    EXPECT_EQ(tour.text(Skill + "44644/44643"), "Steady Fire Lv.2");
    player.tap(Skill + "44644/44640");
    tour.answerBox(true);
    tour.opens(Skill + "44601");
    EXPECT_EQ(officer().skid, 0);

    player.tap(Page + "50086");
    tour.hears(msg::UnequipFirst);
    player.tap(Slots + "4478");
    player.tap(Gear + "5023");
    EXPECT_EQ(tour.text(Page + "6666/400"), "55");
    // Only the client's city is told that he is mayor, which is enough to test the wording, since
    // the client composes the question.
    currentCity()->mayorId = officer().offiid;
    player.tap(Page + "50086");
    tour.run(0.5);
    EXPECT_EQ(tour.text("ui_questwarning:4111/5218/12/11"), "Shall I dismiss this officer? (Mayor)");
    tour.answerBox(true);
    tour.opens("silingbu:192/#empty");
    // The weapon went back to the stores when he took it off, so it isn't lost with him.
    EXPECT_TRUE(player.onServer().items.contains(200112));
}

// Copying spends one officer for another, so a pick left over from a closed panel would cost the
// wrong man.
TEST_F(Officers, ACopySpendsOnlyWhoIsShownAsPicked) {
    player.enlist(3);
    player.enlist(2);
    player.enlist(1, [](Officer& made) {
        made.lv = 4;
        made.oexp = 200;
    });
    rich();
    const std::string panel = Page + "4785/";
    player.openHeadquarters();
    player.openOfficer(1);
    player.tap(Page + "50010");
    player.tap(panel + "4788/5131");
    player.pick(1);
    player.tap(panel + "4807");
    player.tap("silingbu_junguan:4060");

    player.openOfficer(0);
    player.tap(Page + "50010");
    // Nobody has been picked since this panel opened. The touch is delivered straight to the
    // button and must send nothing that spends an officer.
    tour.at(panel + "4806")->deliver(eng::Ended, {});
    tour.run(0.6);
    EXPECT_EQ(player.onServer().officers.size(), 3) << "the earlier pick is forgotten";

    // His 200 points of experience tell him from the other two, so the test needn't know his place
    // in the server's list.
    for (const Officer& each : player.onServer().officers)
        if (each.oexp == 200) currentCity()->mayorId = each.offiid;
    player.tap(panel + "4788/5131");
    player.pick(1);
    EXPECT_EQ(tour.text(panel + "4788/4640/#post"), "Mayor") << "whom the city would lose";
    // The promised rank and gain are noted before the copy, then compared with the list and with
    // the record.
    const std::string promised = tour.text(panel + "4891"), gain = tour.text(panel + "4894");
    const int before = officer().milit;
    player.tap(panel + "4806");
    tour.opens("silingbu:192");
    EXPECT_EQ(promised, "Major");
    EXPECT_EQ(gain, "+" + std::to_string(officer().milit - before));
    EXPECT_EQ(tour.text(List + "50000/118/117"), promised);
    EXPECT_EQ(tour.text("silingbu:192/4689/90002"), "2/3");
}

// The page stays open while the server's record behind it first goes on the march and then
// disappears. Every button tried must cope with both.
TEST_F(Officers, ThePageOutlastsItsOfficersRecord) {
    // He gets a skill so that the button which removes one has something to act on.
    player.enlist(2, [](Officer& made) { made.skid = 1011; });
    player.enlist(1);
    rich();
    player.openHeadquarters();
    player.openOfficer(0);
    player.change([](Game&, Player& ada) { ada.officers[0].state = Officer::Marching; });
    for (const std::string& button :
         {Page + "44612", Page + "50010", Page + "50086", Skill + "44644/44640"}) {
        player.tap(button);
        tour.hears(msg::OfficerOnDuty);
    }

    // Now there is no record left to ask about, so a tap may open neither a question nor a panel.
    player.change([](Game&, Player& ada) { ada.officers.erase(ada.officers.begin()); });
    for (const std::string& button :
         {Page + "44612", Page + "50010", Page + "50086", Skill + "44644/44640", Slots + "4478"}) {
        player.tap(button);
        EXPECT_FALSE(tour.shows("ui_questwarning:4111/5218") || tour.shows(Page + "4784") ||
                     tour.shows(Page + "4785") || tour.shows("ui_zhuangbei"))
            << button;
    }
    player.tap("silingbu_junguan:4060");
    EXPECT_EQ(tour.text("silingbu:192/4689/90002"), "1/3");
}

TEST_F(Officers, PractiseForWhatThePanelSaid) {
    player.enlist(1);
    player.enlist(2);
    rich();
    const Player before = player.onServer();
    MarchPlayer(tour).use(player.wildLand(), tool::Practice);
    tour.run(1);
    player.tap(Practice + "3000/200");
    player.pick(0);
    player.tap(Practice + "3000/400");
    EXPECT_FALSE(tour.shows(OfficerPlayer::Picker + "1/1")) << "who is seated isn't offered";
    player.pick(0);
    // Nine touches run into the limit of 8 hours, and one step back leaves 7. Without the limit
    // the count would end higher.
    for (int hour = 0; hour < 9; ++hour) tour.tap(Practice + "4000/600");
    tour.tap(Practice + "4000/700");
    const auto figure = [&](const char* place) { return std::stoi(tour.text(Practice + place)); };
    // What the panel promises is read before the order closes it. These numbers, not constants,
    // are what the server must later charge and grant.
    const int hours = figure("4000/300"), cost = figure("4000/200"), honour = figure("2000/910"),
              each = figure("3000/905");
    EXPECT_EQ(hours, 7);
    player.tap(Practice + "8000");
    player.payDiamonds();
    tour.closes("ui_practice");
    tour.hears(msg::PracticeBegun);
    // The bar may lag behind the server, so the test waits for the two to agree.
    tour.until([&] { return tour.text("ui_hud:1030/10372") == std::to_string(player.onServer().money()); },
               "the bar shows what is left");

    UI_Practice::getInstance()->showmenu(player.wildLand());
    tour.opens(Practice + "11000");
    tour.server.pass(hours * 3600);
    player.change([](Game&, Player&) {});
    hub().DoRequestIntel();
    tour.closes(Practice + "11000");
    const Player after = player.onServer();
    EXPECT_EQ(before.money() - after.money(), cost);
    EXPECT_EQ(after.honer - before.honer, honour);
    EXPECT_EQ(after.officers[1].oexp, each);

    player.tap(Practice + "9002");
    // The small window may be in either state by now, so these taps are made only if the nodes on
    // show call for them.
    if (!tour.shows("IntelligenceSystem_Small:2000")) player.tap("IntelligenceSystem_Small:1000");
    if (tour.shows("IntelligenceSystem_Small:3000")) player.tap("IntelligenceSystem_Small:3000");
    player.tap("IntelligenceSystem_Small:2000/1");
    player.tap("IntelligenceSystem_1:110000/1/400"); // the reports
    player.tap("IntelligenceSystem_1:110000/1/900/#list/0");
    const std::string report = "UI_PraticeReport:5000/3005/100001/";
    EXPECT_EQ(tour.text(report + "5"), std::to_string(each));
    EXPECT_EQ(tour.text(report + "4"), std::to_string(honour / 2)) << "each of the two has a report";
}

TEST_F(Officers, ADeedEarnsAMedalToWear) {
    // Ten victories reach the first step and count towards the second, which needs 50.
    player.change([](Game&, Player& ada) { ada.did(server::Deed::BattleWon, 10); });
    player.openCommander();
    player.tap("ui_commanderinfo:200");
    const std::string deeds = "ui_inscription:1000/4479/";
    EXPECT_TRUE(tour.shows(deeds + "1000/4434"));
    EXPECT_EQ(tour.text(deeds + "1001/4485"), "(10/50)");
    EXPECT_EQ(tour.text(deeds + "1002/4481"), "Duellist") << "the third step waits for the second";
    player.tap("ui_commanderinfo:300");
    player.tap("ui_inscription:2000/5575");
    EXPECT_EQ(player.onServer().aa, 1);
}

// Client and server work out the eight powers separately, and this keeps the two results together.
// The city gets a mayor, armies, buildings and techniques so that no power stays at zero.
TEST_F(Officers, TheServerScoresAPlayerAsHisOwnChartDoes) {
    player.enlist(3, [](Officer& made) { made.skid = 1021; });
    player.change([](Game& game, Player& ada) {
        server::City& city = *game.city(ada, ada.uccid);
        city.mayorid = ada.officers[0].offiid;
        city.armies = {{30101, 5000}, {31501, 300}};
        for (int building : {11505, 10703, 10204}) city.blist.push_back({game.world.newId(), building});
        ada.techs = {20101, 20701};
    });
    formulas::Powers scores;
    tour.server.with("Ada", [&](Game& game, Player& ada) { scores = server::powersOf(game, ada); });
    const formulas::Powers chart = rules().getPlayerAbilities();
    for (size_t i = 0; i < chart.size(); ++i) {
        // Two zeros would agree without proving anything, so each power has to be above zero
        // first.
        EXPECT_GT(chart[i], 0) << i;
        EXPECT_NEAR(scores[i], chart[i], 0.01) << i;
    }
}

TEST_F(Officers, ANewcomerIsLedFromHisFirstDrinkToTheHeadquarters) {
    constexpr int OfficersOpened = 83;
    // The steps are struck from the server's record only. The restart below makes the client load
    // them again as not yet taken.
    tour.server.with("Ada", [](Game&, Player& ada) {
        for (int step : {24, 50, 68, 69, OfficersOpened, 122, 126}) ada.hinfo.erase(step);
    });
    hub().restartGame(false);
    tour.takeUp();
    // The speech is dismissed by touching a point of the screen, not a node, so it depends on the
    // layout.
    const auto listen = [&] {
        tour.rig->tap({960, 880}); // the adviser's speech
        tour.run(0.5);
    };
    player.openClub();
    listen();
    player.tap(Bar + "3959");
    player.tap(Drinks + "5343");
    player.tap(Bar + "3960");
    listen();
    player.tap(Hiring + "400/201");
    tour.answerBox(true);
    player.tap("ui_club:3000/700/70");
    player.closeFrame();
    player.tap("ui_jiangli:4000/3000");
    player.openHeadquarters();
    listen();
    // The same steps as were struck out above; the two lists have to be changed together.
    for (int step : {24, 50, 68, 69, OfficersOpened, 122, 126})
        EXPECT_TRUE(self().checkHelpInfo(step)) << step;
}
