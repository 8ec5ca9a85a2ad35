/*
 * Opens the shared boxes through their own singletons or through HUD controls, takes a picture of
 * each and closes it again. The steps run in one session and hand the screen on to one another:
 * changeSettings opens the settings panel, the messages appear while it is open, and openPopUps
 * borrows a label from it before closing it. The tutorial and the purchase come last, once the
 * panel is gone. Most checks lie in the taps, which need the named widget to be there.
 */
#include "support/Tour.h"

#include "../host/DesktopHost.h"
#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/vocabulary.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/dialogs/UI_Reward.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/kit/say.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/UI_NewGuide.h"

// The boxes and pop-ups that every screen shares, each in all its states.

static const std::string box = "ui_questwarning:4111/5218/12";

// Lets the tour run on for 0.6 before the picture, so that what was just opened or changed has
// time to appear.
static void look(Tour& tour, const std::string& name) {
    tour.run(0.6);
    tour.shot(name);
}

static void changeSettings(Tour& tour) {
    // The entry tapped next sits in this column, which may have been scrolled. If the widget is no
    // ScrollView the cast gives null and the scrolling is skipped.
    if (auto* column = dynamic_cast<eng::ScrollView*>(tour.at("ui_hud:4700"))) column->toTop();
    tour.tap("ui_hud:4700/11661");
    look(tour, "settings");
    tour.tap("ui_zhanghu:10000/100/9");
    look(tour, "notifications");
    tour.tap("ui_zhanghu:400/3");
}

// Kinds 1 and 2 are closed by a tap on the box itself, but a question (kind 3) is closed by its
// button 4816/82. The pause after each tap keeps one box from running into the next.
static void readMessages(Tour& tour) {
    for (const auto& [kind, name] : {std::pair{1, "information"}, {2, "notice"}, {3, "question"}}) {
        say(kind == 3 ? 20 : 50, kind);
        look(tour, name);
        tour.tap(kind == 3 ? box + "/4816/82" : box);
        tour.run(0.5);
    }
    // A text of several lines together with a speaker's name in Chinese characters shows how the
    // box copes with length and with other glyphs.
    UI_Warning::getInstance()->showMessageBox(
        20, 3,
        "The quartermaster reports that neither the fuel nor the ammunition will last for a march of that "
        "length, "
        "Commander. Shall we send the troops all the same, and let the depots on the way provide for them?",
        "司令官山田太", "background/adviser1.png");
    look(tour, "long-question");
    tour.tap(box + "/4816/82");
    UI_Warning::getInstance()->showMessageBoxClub("They say the old bridge still stands.", "Tom Harwick",
                                                  "background/adviser1.png");
    look(tour, "officer-speaks");
    tour.tap("ui_questwarning:5111/5218/112");
}

// Needs the settings panel that changeSettings left open, since the number pad is given that
// panel's label 500 to work on. The panel may therefore be closed only at the end.
static void openPopUps(Tour& tour) {
    auto* version = dynamic_cast<eng::Label*>(tour.at("ui_zhanghu:500"));
    UI_NumberPad::getInstance()->onclicknumberinputcontrolls(version, nullptr, 250000, 0);
    for (const char* key : {"3", "7", "15"}) tour.tap(std::string("ui_numberpad:10000/") + key);
    look(tour, "number-pad");
    tour.tap("ui_numberpad:10000/12");
    tour.closes("ui_numberpad");

    // The callback does nothing, so the box can be shown without anything being bought.
    UI_DiamondConfirm::getInstance()->showConfirm([] {}, 20);
    look(tour, "diamonds");
    tour.tap("ui_diamondsure:10000/6000");
    for (const auto& [kind, name] :
         {std::pair{1000, "own-diamonds"}, {1001, "production"}, {12, "handbook"}}) {
        UI_Info::getInstance()->showinfo(kind);
        look(tour, name);
        tour.tap("ui_info");
    }
    tour.closeFrame();
    tour.closes("ui_zhanghu");
}

static void receive(Tour& tour) {
    using Reward = UI_Reward::RewardInfo;
    const std::vector<Reward> all{{1, UI_Reward::Crop, 5000},
                                  {2, 300402, 3},
                                  {3, 30100, 500},
                                  {1, UI_Reward::Oil, 1234567},
                                  {2, 200112, 1},
                                  {3, 30600, 40},
                                  {1, UI_Reward::Honour, 60},
                                  {2, 300603, 2},
                                  {1, UI_Reward::Diamond, 100},
                                  {2, 300128, 1},
                                  {1, UI_Reward::PolicyHours, 10},
                                  {1, UI_Reward::Population, 800}};
    // The count cuts a front part out of the list: 1 shows the crop alone, 12 shows the whole of
    // it. A count above all.size() would run past the end of the vector.
    for (size_t count : {1, 12}) {
        UI_Reward::getInstance()->ShowResourceAndEquipReward({all.begin(), all.begin() + long(count)});
        look(tour, std::to_string(count) + "-rewards");
        tour.tap("ui_jiangli:4000/3000");
    }
    UI_Reward::getInstance()->ShowFunctionByHelpId(77);
    look(tour, "new-functions");
    tour.tap("ui_jiangli:4000/3000");
}

static void learn(Tour& tour) {
    delete UI_Guide::existing(); // the numbered one, which the display has ended
    UI_NewGuide* guide = UI_NewGuide::getInstance();
    // Just guide1 is opened by a call. The pictures named guide2 and guide44 show what the tap on
    // the step before leads to, so the order of this list matters.
    for (const char* step : {"guide1", "guide2", "guide44"}) {
        // The std::string makes this a comparison of text; two plain char pointers would be
        // compared by address.
        if (step == std::string("guide1")) guide->showNewGuide(step);
        look(tour, step);
        tour.tap("ui_guide:4533");
    }
    guide->showGuideArrow(tour.at("ui_hud:1200"), "guide4");
    look(tour, "arrow");
    guide->GuideArrowIsClicked(tour.at("ui_hud:1200"), "guide4");
    guide->closemenu();

    tour.tap("ui_hud:1060");
    tour.run(1);
    // Stored before getInstance() is called, so that the value is already in place when the
    // numbered guide is set up and shown.
    eng::store::setInt("guardid", 1);
    UI_Guide::getInstance()->setguidemodeflag();
    UI_Guide::getInstance()->showguide(tour.at("ui_hud:2100"));
    look(tour, "numbered-step");
    // Removes the numbered guide again, so that it doesn't lie over the purchase that follows.
    delete UI_Guide::existing();
}

// By way of the host, which a desktop program is itself.
static void buy(Tour& tour) {
    offerDesktopHost();
    // Taken before the order goes out; read later, it could already include the new diamonds and
    // the wait below would never end.
    const int64_t before = self().getPlayerMoney();
    // The first argument joins the player's ID with two more fields: for player 7 it is "7|3|0".
    UI_Setting::getInstance()->buyProduct(std::to_string(self().getPlayerID()) + "|3|0", "0", "4.99",
                                          "Box of Diamonds");
    tour.until([] { return UI_Warning::getInstance()->isShowing(96); }, "the purchase is confirmed");
    // self() is read anew at each poll. With 100 diamonds before, the wait ends at exactly 700.
    tour.until([&] { return self().getPlayerMoney() == before + 600; },
               "the diamonds are there, at first twice");
    look(tour, "bought");
}

static const Area dialogs("dialogs", 5, [](Tour& tour) {
    UI_Warning::getInstance()->closemenu(); // the general's greeting
    changeSettings(tour);
    readMessages(tour);
    openPopUps(tour);
    receive(tour);
    learn(tour);
    buy(tour);
});
