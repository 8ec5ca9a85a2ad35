/*
 * Drives a new player's first session by touches and takes pictures along the way. playOpening
 * goes from the start through registration, log-in, story and the choice of side and name, then
 * hands over to fightFirstBattle, and afterwards waits until the game has loaded. The steps form
 * one chain: a tap relies on the screen that the steps before it have brought up, so they can't be
 * reordered.
 */
#include "support/opening.h"

#include "game/data/kinds.h"
#include "game/data/vocabulary.h"
#include "game/ui/start/UI_Login.h"
#include "support/BattlePlayer.h"

// As the adviser leads him.
void fightFirstBattle(Tour& tour) {
    BattlePlayer player(tour);
    // Looks for the arrow first and taps second, since the tap itself may move the lesson on.
    const auto pointedAt = [&](const std::string& place) {
        player.expect(tour.shows(place + "/#guidearrow"), "the arrow points at " + place);
        tour.tap(place);
    };
    player.awaitField();
    player.readLesson();
    tour.shot("first-battle");
    // Thirty seconds are longer than the twenty of the countdown, so one that ran on would no
    // longer read 20. It is checked before the words are read.
    const auto readsSlowly = [&] {
        tour.run(30);
        player.expect(player.text("100043") == "Orders: 20", "the countdown waits while he reads");
        player.readLesson();
    };
    readsSlowly();
    for (int i = 0; i < 2; ++i) player.readLesson();
    const std::string turnArrow = player.place("100031/100040/#guidearrow");
    player.expect(tour.shows(turnArrow), "the arrow points at the turn");
    tour.shot("first-turn");
    for (int i = 0; i < 2; ++i) player.readLesson();
    player.expect(!tour.shows(turnArrow), "that arrow has gone");
    tour.tap(player.army(1)); // not yet
    // The arrow must still be at the first army, so the early tap on the second has changed
    // nothing.
    pointedAt(player.army(0));
    tour.shot("first-order");
    pointedAt(player.place("1500/3"));
    pointedAt(player.place("1500/5"));
    tour.run(0.5);
    tour.tap("ui_guide:5519"); // beside the adviser's words
    tour.run(0.5);
    pointedAt(player.army(1));
    tour.shot("second-order");
    readsSlowly(); // that the enemy's front line will stop them
    tour.tap(player.place("1500/3"));
    tour.tap(player.place("20001"));
    for (int i = 0; i < 2; ++i) player.readLesson();
    tour.until([&] { return tour.shows("ui_guide:4533"); }, "the adviser speaks after the first turn");
    for (int i = 0; i < 3; ++i) player.readLesson();
    player.endTurn();
    player.watch();
    player.endTurn();
    // Stops partway through the turn for a picture; watch then sees it out.
    tour.run(1.2);
    tour.shot("first-shots");
    player.watch();
    player.fightToTheEnd();
    player.expect(player.battle().won(), "the first battle is won");
    player.expect(self().checkHelpInfo(function::WayIn), "he needn't fight it again");
    tour.run(1);
    tour.shot("first-victory");
    player.readLesson();
    tour.tap("ui_combat_report:40");
}

void playOpening(Tour& tour, int side) {
    tour.start();
    tour.run(2);
    tour.shot("logo");
    tour.opens("ui_login");
    tour.until([&] { return tour.shows("ui_login:57/#startmenu/#startgame"); }, "the start button shows");
    tour.run(0.5);
    tour.shot("start-menu");
    tour.tap("ui_login:57/#startmenu/#startgame");

    tour.opens("ui_register");
    tour.run(1);
    tour.shot("sign-in");
    tour.tap("ui_register:30000/300");
    tour.run(0.5);
    tour.shot("sign-in-without-account");
    tour.tap("ui_register:40000/10");
    tour.tap("ui_register:30000/200/40");
    tour.run(3);
    tour.type("ui_register:20000/500/40", "mustermann77");
    tour.type("ui_register:20000/500/30", "geheim12");
    tour.type("ui_register:20000/500/20", "geheim12");
    tour.tap("ui_register:20000/500/10");
    tour.run(1.5);
    tour.type("ui_register:20000/500/50", "1234");
    tour.shot("registration");
    tour.tap("ui_register:20000/400");

    tour.until([&] { return tour.shows("ui_login:57/20"); }, "the log-in shows");
    tour.run(1);
    tour.shot("log-in");
    tour.tap("ui_login:57/20");
    tour.opens("ui_NewUser");
    tour.run(9);
    tour.shot("story");

    // This wait gets forty seconds instead of the usual twenty, as the story has to play first.
    tour.until([&] { return tour.shows("ui_questwarning:4111/5218/12"); }, "the soldier speaks", 40);
    tour.run(1);
    tour.shot("soldier");
    tour.readBox();
    tour.run(9);
    tour.shot("visitors");
    tour.tap("ui_NewUser:5231");
    tour.run(2.2);
    tour.shot("sides");
    tour.tap("ui_NewUser:5231/5247");
    tour.run(0.5);
    tour.shot("side-question");
    // 5247 is tapped first whichever side is wanted, and 5302 leaves the choice open again. With
    // side = 2 the taps are 5247, 5302, 5248, 5301; any value but 1 leads to 5248.
    tour.tap("ui_NewUser:5231/5253/5302");
    tour.tap(side == 1 ? "ui_NewUser:5231/5247" : "ui_NewUser:5231/5248");
    tour.tap("ui_NewUser:5231/5253/5301");
    tour.run(3);
    tour.type("ui_NewUser:5231/4500/4649/4744", "Erika");
    tour.shot("name");
    tour.tap("ui_NewUser:5231/4500/4649/4745");
    tour.until([&] { return tour.shows("ui_questwarning:4111/5218/12"); }, "the general speaks");
    tour.run(1);
    tour.shot("general");
    for (int i = 0; i < 4; ++i) tour.readBox();
    fightFirstBattle(tour);
    tour.opens("ui_loading");
    tour.run(1);
    tour.shot("loading");
    // Loading is over when this flag says so, not when some widget shows, and it may take thirty
    // seconds.
    tour.until([] { return UI_Login::getInstance()->gameLoaded; }, "the game stands", 30);
    tour.run(3);
    tour.shot("welcome");
}
