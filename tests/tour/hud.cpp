/*
 * One area plays five parts in a fixed order: map and city, the sheets of the goods, the
 * newcomer's protection, the board of topics and at last the longest names. They share one running
 * game, so each part starts from the screen that the one before leaves behind. Where no button
 * brings about the state that is wanted, the code writes it straight into the player's data or
 * calls the screen itself.
 */
#include "support/Tour.h"

#include "engine/engine.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UserSelfInfo.h"
#include "game/data/vocabulary.h"
#include "game/net/CommandId.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/tutorial/UI_LeaveNewbie.h"

// The head-up display over map and city, what opens from it, and the board of topics.

static void lookAround(Tour& tour) {
    HUD* hud = HUD::getInstance();
    if (!hud->showsMap) tour.tap("ui_hud:1080");
    // The labels are given by hand, so the picture reads the same wherever the map happens to
    // stand.
    hud->SetOutcity("Lv.3 Farm", "419/h", "[183,422]", "Anvils", "Penrow");
    tour.run(1);
    tour.shot("map");
    tour.tap("ui_hud:1060");
    tour.run(1);
    tour.shot("city");
    tour.tap("ui_hud:4600");
    tour.run(0.5);
    tour.shot("buildings");
    // The button that opened the list of buildings also puts it away, and the sheets need the
    // display clear.
    tour.tap("ui_hud:4600");
}

static void openSheets(Tour& tour) {
    for (const char* good : {"crop", "steel", "oil", "metal", "population", "gold"}) {
        // The name of the good is both the last part of the path and the name of the picture:
        // "crop" taps ui_hud:1030/#crop. Gold stands last because the tax page is reached from its
        // sheet, which is still open after the loop.
        tour.tap(std::string("ui_hud:1030/#") + good);
        tour.run(0.6);
        tour.shot(good);
    }
    tour.tap("ui_hud_resource_block:#gold/100/6");
    tour.run(0.3);
    tour.shot("tax");
    tour.tap("ui_hud_resource_block:5000/4");
    // The tax page must be gone before the next tap, which is meant for the sheet beneath it.
    tour.closes("ui_hud_resource_block:5000");
    tour.run(1);
    tour.tap("ui_hud_resource_block");
    tour.run(0.5);
}

static void askForProtection(Tour& tour) {
    // The clock counts milliseconds: 3 * 86,400 * 1000 = 259,200,000, three days from now.
    const int64_t end = eng::clk::ms() + 3 * 86400 * 1000LL;
    // The timer is put into the player's own list before the city is shown, so that the display
    // finds it when it looks for a protection to offer.
    self().timerList.push_back({.id = 1, .finish = end, .kind = TimerState, .para1 = StateNewbie});
    HUD::getInstance()->showcity();
    tour.tap("ui_hud:3600");
    tour.run(0.5);
    tour.shot("protection");
    tour.tap("ui_newprotect");                 // anywhere
    UI_LeaveNewbie::getInstance()->showmenu(); // by an item, or a campaign
    tour.run(0.5);
    tour.shot("transfer-order");
    UI_LeaveNewbie::getInstance()->closemenu();
}

// Its button is the first of a column that begins at its end.
static void openBoard(Tour& tour) {
    tour.rig->down(0, {1852, 300});
    // Ten moves lead from 300 to 660, with a little time between them so that the column can
    // follow the finger. The second after the release lets it come to rest before its button is
    // tapped.
    for (float y = 300; y < 700; y += 40) tour.rig->move(0, {1852, y}), tour.run(0.05);
    tour.rig->up(0);
    tour.run(1);
    tour.tap("ui_hud:4700/11671");
}

static void vote(Tour& tour) {
    openBoard(tour);
    tour.run(1);
    tour.shot("contact");
    tour.tap("ui_FAQ_0:1010");
    tour.run(1);
    tour.shot("no-topics");

    // A second player writes the topics, and only after the empty board has had its picture. The
    // frame is then closed and the board opened afresh to show them. The title made of W is the
    // widest for its length.
    Client other(tour.server);
    other.enter("Penrow");
    for (const char* title :
         {"Let tanks cross the Alps", "More trucks", "WWWWWWWWWWWWWWWWWWWW", "Rain slows everybody",
          "A medal for cooks", "Longer nights", "Who took my mine?"})
        other.get(cmd::NewVote, object({{"tt", title}, {"ct", "They can, they should, and they will."}}));
    tour.closeFrame();
    openBoard(tour);
    tour.tap("ui_FAQ_0:1010");
    tour.run(1);
    tour.shot("topics");
    tour.tap(tour.at("ui_FAQ_0:10000/1000/1"), "the first topic");
    tour.opens("ui_FAQ_vote");
    tour.run(1);
    tour.shot("topic");
    tour.tap("ui_FAQ_vote:10000/200/10");
    tour.run(1);
    tour.shot("voted");
    tour.tap("ui_FAQ_vote:10000/1");

    self().setPlayerHoner(100000);
    tour.tap("ui_FAQ_0:10000/500");
    tour.run(1);
    tour.shot("new-topic");
    tour.tap("ui_FAQ_0:10000/3000/20");
    tour.closeFrame();
}

static const Area display(
    "display", 4,
    [](Tour& tour) {
        UI_Warning::getInstance()->closemenu(); // the general's greeting
        lookAround(tour);
        openSheets(tour);
        askForProtection(tour);
        vote(tour);

        // Names as long as they may be, in the widest letters.
        self().setPlayerNick("司令官山田太");
        self().setClubName("第三装甲師団");
        self().setPlayerClubID(1);
        // The setters above only change data; this call puts the new names on the display.
        HUD::getInstance()->playerinfoinit();
        tour.run(1);
        UI_Warning::getInstance()->closemenu();
        HUD::getInstance()->showmap();
        HUD::getInstance()->SetOutcity("新しい東京都", "419/h", "[183,422]", "第三装甲師団", "司令官山田太");
        tour.run(0.5);
        tour.shot("long-names");
        // The name is changed while the map is showing, so the tap that follows enters the city
        // with the long name already in place.
        QV7UserDataSys::GetInstance()->GetCurrentCity()->name = "新しい東京都";
        tour.tap("ui_hud:1060");
        tour.shot("long-city-name");
    },
    true, false);
