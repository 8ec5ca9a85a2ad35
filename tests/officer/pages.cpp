/*
 * Puts records straight into the client's own store, without a server's answer, and checks what
 * the officers' screens and their calculations make of them. That allows unknown states, missing
 * records and values beyond the usual range. The screens are single shared instances, so a test
 * first sets up the city and the player, then shows the screen, then reads its nodes or touches
 * them directly.
 */
#include "support/Display.h"

#include "engine/core/clock.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/officer/UIMarch_Jumpout.h"
#include "game/ui/officer/UI_Club.h"
#include "game/ui/officer/UI_PlayerAbilityMap.h"
#include "game/ui/officer/silingbuMenu.h"

#include <gtest/gtest.h>

// What the officers' screens make of records that the local server never sends.
namespace {

struct Staff : Display {
    // The store takes over the record, but the object itself doesn't move, so the reference stays
    // good and a test can go on changing its fields.
    UserOfficer& add(int64_t id, int star, int military = 10, int wisdom = 10, int rear = 10) {
        auto made = std::make_unique<UserOfficer>();
        UserOfficer& officer = *made;
        officer.id = id;
        officer.star = star;
        officer.picture = officer.level = officer.state = 1;
        officer.military = military;
        officer.wisdom = wisdom;
        officer.rear = rear;
        store().InsertUserOfficerByID(id, std::move(made));
        city->officerIdList.push_back(id);
        return officer;
    }
};

} // namespace

TEST(Headquarters, ListsPostsFirstThenByStarsAndSkipsNobodyForAMissingPicture) {
    Staff game;
    game.add(1, 2);
    game.add(2, 5).picture = 999;
    game.add(3, 1, 10, 30, 30).state = 9;
    game.add(4, 0);
    game.add(5, 2);
    game.add(6, 1);
    game.city->officerIdList.push_back(7); // without a record
    game.city->mayorId = game.city->rOfficerId = 3;
    game.city->wOfficerId = 6;
    game.city->mOfficerId = 8; // of another city
    // 3 and 6 hold posts and come first, 3 only once despite his two. Then 2 with five stars, and
    // 1 before 5 as they were added. 4 has no star, 7 no record, and 8 isn't in the city's list.
    EXPECT_EQ(silingbuMenu::sortOfficer(game.city->officerIdList), (std::list<int64_t>{3, 6, 2, 1, 5}));

    silingbuMenu::getInstance()->showsilingbu();
    const std::string first = "silingbu:192/139/50000/";
    EXPECT_EQ(game.text("silingbu:192/4689/44807"), "100");
    EXPECT_EQ(game.text(first + "44581/1123"), "Mayor and Staff officer");
    EXPECT_EQ(game.text(first + "4458/116"), "In camp");
    EXPECT_EQ(game.at(first + "115/114")->color(), (eng::Color{255, 255, 0})) << "wisdom wins a tie";

    for (int64_t id = 10; id < 70; ++id) game.add(id, 1);
    // With the 60 new ones 65 could be listed, so 50 is the limit.
    EXPECT_EQ(silingbuMenu::getInstance()->showOfficerListHead(), 50);
}

TEST(Headquarters, BarsStretchSmallAbilitiesAndStayFullAboveTheirEnd) {
    Staff game;
    UserOfficer& officer = game.add(1, 1);
    silingbuMenu::getInstance()->showsilingbu();
    // The figures fit 1 - (1 - m / 450)² in whole percent, rounded down: 300 gives 1 - 1/9, or 88.
    // Above 450 the curve would fall again, to 0 at 900, so the value must be held at its end.
    for (auto [military, bar] : {std::pair{0, 0}, {45, 19}, {225, 75}, {300, 88}, {450, 100}, {900, 100}}) {
        officer.military = military;
        silingbuMenu::getInstance()->showofficerstatuspage(1);
        EXPECT_EQ(View(game.at("silingbu_junguan:40000/6666/100")).as<eng::LoadingBar>()->percent(), bar)
            << military;
    }
}

TEST(Headquarters, WhoeverHealsHasReadThePrice) {
    Staff game;
    self().setPlayerMoney(100);
    game.city->woundedMap = {{30101, 4}};
    silingbuMenu::getInstance()->showsilingbu();
    silingbuMenu::getInstance()->showWoundedInfo();
    game.city->woundedMap = {{30101, 4000}}; // a battle has ended
    // Empties the record of requests, so that the loop sees only what the touches send.
    game.asked();
    // The first touch sends nothing and only brings the price up to date; the second, with 60 on
    // show, sends the order.
    for (const char* asked : {"", "50:0 "}) {
        game.at("silingbu_wounded:4118")->deliver(eng::Ended, {});
        EXPECT_EQ(game.asked(), asked);
        EXPECT_EQ(game.text("silingbu_wounded:4118/12"), "60");
    }
}

TEST(Picker, OffersAMarchTheFittestOfThoseWhoAreFree) {
    Staff game;
    game.add(1, 1, 20);
    game.add(2, 1, 15).addedMilitary = 10;
    game.add(3, 1, 99).state = UserOfficer::Marching;
    game.add(4, 1, 98);
    UIMarch_Jumpout* picker = UIMarch_Jumpout::getInstance();
    // 4 already has another place in this march and isn't offered again, whereas 1 holds the very
    // place being filled and is.
    picker->marchOfficers = {1, 4, 0};

    self().setPlayerDesignation(1101);
    picker->showjumpoutlayoutbytype(UIMarch_Jumpout::MarchWisdom);
    EXPECT_FALSE(picker->isShown());
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(msg::TitleTooLowForPost));

    picker->showjumpoutlayoutbytype(UIMarch_Jumpout::MarchMilitary);
    const View list = game.at("march_jumpout:50003/1");
    // Added ability counts: 15 + 10 puts officer 2 at 25, ahead of officer 1 with 20.
    EXPECT_EQ(list[0][4].as<eng::Label>()->text() + list[1][4].as<eng::Label>()->text(), "2520");
    EXPECT_FALSE(list.optional(2));
    list[0]->deliver(eng::Ended, {});
    game.at("march_jumpout:50003/9")->deliver(eng::Ended, {});
    EXPECT_EQ(picker->marchOfficers[0], 2);
    EXPECT_FALSE(picker->isShown());
}

TEST(Club, TheNextFreeBeerComesAfterTenMinutesAndThenNextDay) {
    Staff game;
    const int64_t now = rules().serverTime();
    const tm local = eng::clk::local(now);
    const int today = local.tm_hour * 3600 + local.tm_min * 60 + local.tm_sec;
    // Just after midnight 240 seconds ago would be yesterday, so the drink is moved no further
    // back than the start of the day.
    const int ago = std::min(today, 240);
    const struct {
        int64_t drunk, count, wait;
    } cases[] = {{now - ago, 1, 600 - ago},
                 {now - ago, 2, 86399 - today},
                 {now - today - 1, 2, 0},
                 {now - 86400 * 365, 2, 0}};
    EXPECT_TRUE(UI_Club::IsDrinkFree());
    for (const auto& [drunk, count, wait] : cases) {
        // The timer holds milliseconds, while the cases are in seconds.
        self().timerList = {{.finish = drunk * 1000, .kind = TimerDrink, .para1 = 1, .para2 = count}};
        EXPECT_NEAR(UI_Club::NextDrinkFreeWaitTime(), wait, 1) << count << " " << now - drunk;
    }
}

TEST(PowerChart, FillsItsRingsWithWhatThereIs) {
    const struct {
        formulas::Powers powers;
        // An empty chart starts at 95 and a full one ends at 310. The scale follows the largest
        // power up to 100: 40 on a scale of 80 is half of the 215 between, giving 202.5, and 5
        // beside a 250 is a twentieth, giving 105.75.
        float first;
    } cases[] = {{{40, 73, 20, 0, 55, 10, 5, 60}, 202.5f}, {{}, 95}, {{250, 3}, 310}, {{5, 250}, 105.75f}};
    for (const auto& [powers, first] : cases)
        EXPECT_FLOAT_EQ(UI_PlayerAbilityMap::cornersOf(powers)[0].y, first);
    EXPECT_FLOAT_EQ(formulas::totalPower({250, 10, 1, 1, 10, 1, 10, 1}), 290) << "beyond the cap all counts";
}
