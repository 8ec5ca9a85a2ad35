/*
 * Drives the settings screen with taps and typed text, then reads the result from labels, stored
 * values and the calls that reach the host. Widgets are found by paths of tags under a layout, so
 * a renumbered layout breaks these tests as surely as changed behaviour does. A fresh Shell opens
 * each test, while the screen is a singleton; the test of pending orders deletes it to play a new
 * start of the program. Purchases, orders and notifications are tested through the methods of
 * UI_Setting, without its menu.
 */
#include "support/Display.h"

#include "engine/ui/TouchRouter.h"
#include "game/data/UserIntelligence.h"
#include "game/net/Encryptor.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/start/UI_Login.h"

#include <algorithm>
#include <gtest/gtest.h>

static const std::string list = "ui_zhanghu:10000/100/";

TEST(Settings, ShowAndKeepWhatThePlayerChooses) {
    Shell shell;
    UI_Setting* settings = UI_Setting::getInstance();
    settings->PreloadSE();
    // The code is read in pairs of digits from the right: 21234 is 2, 12 and 34, and in 1010001
    // the digit before the last three pairs is dropped. An empty, non-numeric or four-digit code
    // falls back to 1.0.0.
    for (const auto& [code, version] : {std::pair{"", "1.0.0"},
                                        {"9999", "1.0.0"},
                                        {"none", "1.0.0"},
                                        {"10001", "1.0.1"},
                                        {"1010001", "1.0.1"},
                                        {"21234", "2.12.34"}}) {
        eng::store::setText("current-version-code", code);
        settings->showmenu();
        EXPECT_EQ(shell.text("ui_zhanghu:500"), version) << code;
        shell.tap("ui_menu_bg:10000/2");
        EXPECT_FALSE(shell.at("ui_zhanghu")) << "closed with its frame";
    }
    eng::store::setText("useraccount", "MUSTERMANN77WWWWWWWWWWWWWWWWWW");
    UI_Login::getInstance()->addServerList({.id = 12, .name = "Plymouth", .ip = "", .fip = "", .cip = ""});
    settings->saveserverid(12);
    settings->showmenu();
    shell.run(0.2);
    shell.shot("settings");
    EXPECT_EQ(shell.text(list + "5"), "12 -- Plymouth");

    // Called to take away the sounds recorded so far, so that the search at the end finds a click
    // made by the taps below.
    shell.rig->sounds();
    for (const char* box : {"6", "12"}) EXPECT_TRUE(shell.tap(list + box));
    // The default passed in is the opposite of the value expected, so a key that was never written
    // fails too.
    EXPECT_FALSE(eng::store::getBool("audio", true));
    EXPECT_FALSE(settings->GetUseMoneyNeedCheck());

    EXPECT_TRUE(shell.tap(list + "9"));
    shell.run(0.2);
    shell.shot("notifications");
    EXPECT_TRUE(shell.tap("ui_zhanghu:400/1000/3"));
    settings->onregistersuccess(); // the line was broken for a moment
    EXPECT_TRUE(eng::pressNamed("return"));
    EXPECT_FALSE(shell.shows("ui_zhanghu:400"));
    // The box with tag 3 switches kind 2 and must leave kind 3 as it was.
    EXPECT_FALSE(eng::store::getBool("local_notification_2", true));
    EXPECT_TRUE(eng::store::getBool("local_notification_3", false));
    const auto sounds = shell.rig->sounds();
    EXPECT_NE(std::find(sounds.begin(), sounds.end(), "effect/click.wav"), sounds.end()) << "plays, unheard";
}

TEST(Settings, TakeLettersAndDigitsAndLongEnoughAccounts) {
    Shell shell;
    UI_Setting::getInstance()->showmenu();
    // Entry 1 is shown and entry 2 hidden by hand, so the way to the account form does not depend
    // on what showmenu chose.
    shell.at(list + "1")->setVisible(true);
    shell.at(list + "2")->setVisible(false);
    shell.run(0.1);
    ASSERT_TRUE(shell.tap(list + "1"));
    // Empties the container's edit box, taps it for the keyboard, types, and ends the entry with
    // Escape. A frame passes before the text is read back, and that is what the box kept, not
    // necessarily what was typed.
    const auto typeInto = [&](const std::string& container, const std::string& text) {
        eng::EditBox* box = nullptr;
        for (eng::Node* child : shell.at(container)->children())
            if (auto* entry = dynamic_cast<eng::EditBox*>(child)) box = entry;
        box->setText("");
        EXPECT_TRUE(shell.rig->tap(box)) << container;
        shell.rig->type(text);
        eng::input::key(eng::Key::Escape);
        shell.rig->step();
        return box->text();
    };
    const auto confirms = [&] { return dynamic_cast<eng::Button*>(shell.at("ui_zhanghu:200/3"))->usable(); };
    // Letters become capitals and the hyphen ends the text, so "cd" is lost as well. Two letters
    // are too few: the hint 11 shows and the button stays unusable.
    EXPECT_EQ(typeInto("ui_zhanghu:200/10", "ab-cd"), "AB");
    EXPECT_FALSE(confirms());
    EXPECT_TRUE(shell.shows("ui_zhanghu:200/11"));
    EXPECT_EQ(typeInto("ui_zhanghu:200/10", "marlow"), "MARLOW");
    EXPECT_TRUE(confirms());
    EXPECT_FALSE(shell.shows("ui_zhanghu:200/11"));
    typeInto("ui_zhanghu:200/20", "secret");
    // Differs from the field above in the case of one letter, so the comparison must heed case.
    typeInto("ui_zhanghu:200/30", "secreT");
    EXPECT_TRUE(shell.shows("ui_zhanghu:200/6"));
    shell.run(0.2);
    shell.shot("account");
    EXPECT_FALSE(confirms());
    typeInto("ui_zhanghu:200/30", "secret");
    EXPECT_TRUE(confirms());
    EXPECT_TRUE(eng::pressNamed("close"));
    EXPECT_FALSE(shell.shows("ui_zhanghu:200"));
}

TEST(Host, SellsAndTheGameSaysThanksOnce) {
    Shell shell;
    UI_Setting* settings = UI_Setting::getInstance();
    settings->buyProduct("diamonds_100", "0", "4.99", "100 diamonds");
    EXPECT_EQ(shell.rig->hostCalls(), std::vector<std::string>{"pay diamonds_100 0 4.99 100 diamonds"});
    // Noting the purchase twice still makes one thanks. Before the log-in runCheckRecharge shows
    // nothing but keeps the note; afterwards it opens box 96 and drops the note, so the last check
    // finds nothing.
    settings->buyProductSuccessCallBackAndroid();
    settings->buyProductSuccessCallBackAndroid();
    EXPECT_FALSE(UI_Warning::getInstance()->isShowing(96));
    settings->runCheckRecharge();
    EXPECT_FALSE(UI_Warning::getInstance()->isShowing(96)) << "the log-in takes longer than a second";
    hub().game->loggedIn = true;
    settings->runCheckRecharge();
    EXPECT_TRUE(UI_Warning::getInstance()->isShowing(96));
    shell.run(0.3);
    EXPECT_TRUE(shell.tap("ui_questwarning:4111/5218/12"));
    shell.run(0.3);
    settings->runCheckRecharge();
    EXPECT_FALSE(UI_Warning::getInstance()->isShowing(96));
}

TEST(Host, PendingOrdersOutliveTheProgramAndKeepTheirPlayer) {
    Shell shell;
    const auto orders = [] {
        std::string text;
        for (const auto& [id, order] : UI_Setting::getInstance()->checkingOrders())
            text += id + ":" + order.data + "," + order.sign + "," + order.player + " ";
        return text;
    };
    // An order takes the player's id at the moment it is added: "b" gets 7 and "a" gets 8, and a
    // later change of player leaves them alone.
    self().setPlayerID(7);
    UI_Setting::getInstance()->addCheckingOrder("b", "{\"ü\":1}", "s+/=");
    self().setPlayerID(8);
    UI_Setting::getInstance()->addCheckingOrder("a", "data", "sign");
    UI_Setting::getInstance()->removeCheckingOrder("unknown");
    const std::string before = orders();
    EXPECT_EQ(before, "a:data,sign,8 b:{\"ü\":1},s+/=,7 ");
    delete UI_Setting::getInstance();
    EXPECT_EQ(orders(), "");
    UI_Setting::getInstance()->loadCheckingOrder();
    EXPECT_EQ(orders(), before);

    delete UI_Setting::getInstance();
    // Orders are stored under this key as a Base64-encoded JSON array. This entry has no player,
    // so loading gives it the current id, 8.
    eng::store::setText("langtable", b64_encode(R"([{"orderid":"c","data":"d","sign":"s"}])"));
    UI_Setting::getInstance()->loadCheckingOrder();
    EXPECT_EQ(orders(), "c:d,s,8 ") << "an order that names nobody is the player's";

    delete UI_Setting::getInstance();
    eng::store::setText("langtable", "no list of orders");
    UI_Setting::getInstance()->loadCheckingOrder();
    EXPECT_EQ(orders(), "");
}

TEST(Host, IsToldWhatEndsWhileThePlayerIsAway) {
    Shell shell;
    hub().InitMainLoop();
    HUD::getInstance()->timeOffset = 0;
    const int64_t now = int64_t(shell.rig->time());
    const auto timer = [&](int kind, int64_t seconds, int64_t para1 = 0, int64_t para2 = 0) {
        return _timer{
            .id = 1, .finish = (now + seconds) * 1000, .kind = kind, .para1 = para1, .para2 = para2};
    };
    UI_Setting* settings = UI_Setting::getInstance();
    settings->ResetAllLocalNotification();
    EXPECT_TRUE(shell.rig->hostCalls().empty()) << "there is no city";

    auto city = std::make_unique<UserCity>();
    city->id = self().currentCityId = 5;
    city->timerList = {timer(TimerBuild, 9), timer(TimerBuild, 10), timer(TimerTrain, 60),
                       timer(TimerMine, 60)};
    QV7UserDataSys::GetInstance()->InsertUserCityByID(5, std::move(city));
    self().setTechTimerList({timer(TimerResearch, 100)});
    self().timerList = {timer(12, 200, PolicyActive), timer(TimerWarDeclared, 300),
                        timer(TimerDrink, 0, 1, 1), timer(TimerDrink, 0, 1, 2)};
    auto attack = std::make_unique<UserIntelligence>();
    attack->kind = 2;
    attack->time = (now + 500) * 1000;
    QV7UserDataSys::GetInstance()->InsertUserIntelByID(1, std::move(attack));

    settings->ResetAllLocalNotification();
    // The order counts: old notices are removed before new ones are added. Of the two building
    // timers the one at 9 seconds is left out, the attack at 500 is announced ten seconds early,
    // and the two drink timers together give one notice at 600.
    const std::vector<std::string> all{"removeAllNotify", "addNotify 1 10",  "addNotify 2 60",
                                       "addNotify 5 100", "addNotify 7 200", "addNotify 4 300",
                                       "addNotify 6 600", "addNotify 3 490"};
    EXPECT_EQ(shell.rig->hostCalls(), all);
    // The host's numbers are one above the stored kinds: kind 1, the one left on, arrives there as
    // 2.
    for (int kind = 0; kind < 8; ++kind)
        eng::store::setBool(("local_notification_" + std::to_string(kind)).c_str(), kind == 1);
    settings->ResetAllLocalNotification();
    EXPECT_EQ(shell.rig->hostCalls(), (std::vector<std::string>{"removeAllNotify", "addNotify 2 60"}));
}
