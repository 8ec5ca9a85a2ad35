/*
 * Plays the game at random until the time is up or nothing has freed him for too long. Each round
 * looks at the node tree, gathers the drawn layouts and touchable widgets into sight, and then
 * acts, heads for a haunt or seeks a way out, according to how long he has been held. The gestures
 * choose from the last sight, so a look must come before them. Chance comes from the one seeded
 * generator, so adding, dropping or reordering a roll changes what a seed plays.
 */
#include "RestlessPlayer.h"

#include "engine/engine.h"
#include "engine/ui/TouchRouter.h"
#include "game/data/cells.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/scene/FightLayer.h"
#include "game/map/CMap.h"
#include "lines.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

// Seconds without feelFree before play gives up. Uneasy must stay below it, or he would give up
// before he ever sought the way out.
constexpr double Patience = 60;
constexpr double Uneasy = 20;                // held for so long, he only looks for the way out
constexpr double Visit = 25, Lingering = 12; // seconds between two haunts, and in which he closes none
constexpr char CloseButton[] = "ui_menu_bg:10000/2", Box[] = "ui_questwarning:4111/5218/12";
constexpr char OtherAccount[] = "ui_login:57/30"; // he has none, and would spend his day on the form

} // namespace

// Time away is no playing time: leave adds its seconds to absence, which moves the end. Begun at
// 0, play(100) with one leave of 700 seconds lasts until 800.
void RestlessPlayer::play(double seconds) {
    feelFree();
    absence = 0;
    for (const double end = tour.rig->time() + seconds; tour.rig->time() < end + absence;) {
        // An outage can be rolled as long as 69 seconds, more than Patience, so the server returns
        // early once he is uneasy.
        if (isOffline() && (tour.rig->time() > serverBackAt || heldFor() > Uneasy)) startServer();
        look();
        // Asked after the look, which may have just freed him.
        if (heldFor() > Patience) return giveUp();
        heldFor() > Uneasy ? seekWayOut() : act();
        tour.run(roll(4) ? 0.1 : 0.5);
        tour.rig->log(); // he is refused all day
        for (const std::string& line : tour.rig->takeMissing()) tell("misses " + line);
    }
}

// Being drawn isn't enough: the display counts as reached only when a finger at the middle of one
// of its widgets would hit that widget and nothing above it.
bool RestlessPlayer::headsHome() {
    look();
    const auto isInReach = [](const Target& target) {
        return target.place == "ui_hud:1010" && eng::widgetAt(target.middle) == target.widget;
    };
    if (!sight.layouts.contains("ui_combat_field") && !sight.layouts.contains("ui_menu_bg") &&
        std::ranges::any_of(sight.targets, isInReach))
        return true;
    for (const char* wayIn : {"ui_login:57/#startmenu/#startgame", "ui_login:57/20"})
        if (tour.shows(wayIn) && tour.rig->tap(tour.rig->at(wayIn))) return false;
    // With the box up he touches a chosen widget half the time, otherwise a quarter of the time;
    // the rest goes to the corner.
    const bool isElsewhere = tour.shows(Box) ? !roll(2) : !roll(4); // the button that leads out
    isElsewhere ? touch(1) : tapCorner();
    return false;
}

// With seenSinceHome empty, the next look finds its layouts new and frees him, so he arrives with
// his full patience.
void RestlessPlayer::visit(const Haunt& haunt) {
    tell("goes to " + haunt.layout);
    seenSinceHome.clear();
    const std::string side = haunt.cell ? "ui_hud:1080" : "ui_hud:1060";
    if (tour.shows(side) && tapWhenReached(side)) tour.run(1);
    if (haunt.cell) tapCell(haunt.cell);
    if (haunt.open) haunt.open();
    for (auto place = haunt.taps.begin(); place != haunt.taps.end(); ++place) {
        // A place is skipped when the next one lies inside it and already shows: with "a:1" and
        // then "a:1/2", only the second is tapped if it is there. The last place is never skipped.
        const bool isOpenAlready =
            place + 1 != haunt.taps.end() && place[1].starts_with(*place + "/") && tour.shows(place[1]);
        if (!isOpenAlready && !tapWhenReached(*place)) break;
    }
    // Set even when the way was cut short, so the next haunt still waits for Visit seconds.
    visitedAt = tour.rig->time();
}

// Tries for up to ten seconds, 20 times half a second. The half second also follows a tap that
// succeeds, which gives the next screen time to come.
bool RestlessPlayer::tapWhenReached(const std::string& place) {
    for (int tries = 0; tries < 20; ++tries) {
        const bool tapped = tour.shows(place) && tour.rig->tap(tour.rig->at(place));
        tour.run(0.5);
        if (tapped) return true;
    }
    return false;
}

void RestlessPlayer::tapCell(int cell) {
    if (hub().map) hub().map->MovotoTarget(cellX(cell), cellY(cell));
    for (int tries = 0; tries < 2; ++tries) { // the first touch after a jump is no tap
        tour.run(0.6);
        // The map is asked for again since it may go while the frames run. The menu counts only
        // from the second round on, as one that shows in the first is not the work of this tap.
        if (!hub().map || (tries && tour.shows("ui_Maptoolmenu:4000"))) return;
        tour.rig->tap(eng::inView(hub().map->ConvertGrid(cell)) + eng::Point{0, 60});
    }
}

// Keeps the places of the last sight before replacing it. Two looks at an unchanged screen
// therefore leave nothing that counts as new.
void RestlessPlayer::look() {
    seenBefore.clear();
    for (const Target& target : sight.targets) seenBefore.insert(target.place);
    sight = {};
    collect(eng::Stage::scene(), "", "");
    seen.insert(sight.layouts.begin(), sight.layouts.end());
    // The set is compared as a whole: going from A to A with B and back to A frees him twice, but
    // opening B again does not, so going back and forth is no progress.
    if (seenSinceHome.insert(sight.layouts).second) feelFree();
    const FightLayer* battle = FightSysManager::curFightlayer;
    const bool isFirst = battle && sight.layouts.contains("ui_NewUser"); // which he can't leave
    // There a new turn counts as progress. The turn is exchanged only when isFirst holds, so other
    // battles don't disturb it.
    if (isFirst && std::exchange(turn, battle->turn) != battle->turn) feelFree();
}

// Layout and place are copies, so siblings don't see each other's path. Under a layout "x", tag 5
// and below it tag 3 give "x:5" and "x:5/3"; nodes that are no widgets add nothing, and one that
// isn't drawn hides all below it.
void RestlessPlayer::collect(eng::Node* node, std::string layout, std::string place) {
    if (!node->drawn()) return;
    if (auto* widget = dynamic_cast<eng::Widget*>(node)) {
        if (const std::string file = widget->layoutFile(); !file.empty()) {
            sight.layouts.insert(layout = file.substr(0, file.find('.')));
            place = layout + ":";
        } else {
            place += (place.ends_with(':') ? "" : "/") + std::to_string(node->tag());
        }
        if (widget->touchable() && place != OtherAccount) {
            const eng::Point middle = eng::middleOf(widget);
            if (eng::Rect{0, 0, 1920, 1080}.contains(middle))
                sight.targets.push_back({widget, layout, place, middle});
        }
    }
    for (eng::Node* child : node->children()) collect(child, layout, place);
}

// A weighted draw: each rank is an exponential random number times the boredom, and the lowest
// rank that a finger can reach wins. A place touched twice has boredom 3 + 2 * 2 = 7 and comes
// first a seventh as often as an untouched one. The roll is shifted by one so that the logarithm
// never gets 0.
const RestlessPlayer::Target* RestlessPlayer::choose() {
    std::vector<std::pair<double, size_t>> order;
    for (const Target& target : sight.targets) {
        const auto known = touches.find(target.place);
        double boredom = known == touches.end() || heldFor() > Uneasy ? 1 : 3 + 2 * known->second;
        if (seenBefore.contains(target.place)) boredom *= 20; // what has just come up catches his eye
        if (target.place == CloseButton && tour.rig->time() < visitedAt + Lingering) boredom *= 50;
        order.emplace_back(-std::log((roll(1000) + 1) / 1001.) * boredom, order.size());
    }
    std::ranges::sort(order);
    for (const auto& [rank, index] : order)
        if (const Target& target = sight.targets[index]; eng::widgetAt(target.middle) == target.widget)
            return &target;
    return nullptr;
}

void RestlessPlayer::act() {
    if (!haunts.empty() && !isOffline() && tour.rig->time() > visitedAt + Visit && !roll(8)) {
        // The seed sets the first haunt and each arrival moves on by one: seed 7 begins at 3, seed
        // 14 at 6, both modulo the number of haunts. While headsHome returns false, visits stays
        // as it is.
        if (headsHome()) visit(haunts[(options.seed / 7 * 3 + visits++) % haunts.size()]);
        return;
    }
    // Of 200 moods, 135 tap once, 15 twice, 25 the ground, 12 drag, 3 pinch, 4 type, 3 wait, 1
    // leaves and 2 stop the server.
    const int mood = roll(200);
    if (mood < 135) return touch(1);
    if (mood < 150) return touch(2);
    if (mood < 175) return tapGround();
    if (mood < 187) return drag();
    if (mood < 190) return pinch();
    if (mood < 194) return type();
    if (mood < 197) return tell("waits"), tour.run(1 + roll(4));
    if (mood < 198) return leave();
    if (options.lineBreaks && !isOffline()) stopServer();
}

void RestlessPlayer::seekWayOut() {
    if (!roll(3)) return tapCorner();
    roll(8) ? touch(1) : tapGround();
}

// Screens close in their upper right corner.
void RestlessPlayer::tapCorner() {
    // Covered widgets go first, or the corner could be one that no finger reaches. As y points up,
    // the largest x + y is the upper right.
    std::erase_if(sight.targets,
                  [](const Target& target) { return eng::widgetAt(target.middle) != target.widget; });
    const auto corner = std::ranges::max_element(
        sight.targets, {}, [](const Target& target) { return target.middle.x + target.middle.y; });
    // With one target left, choose can only return that one. With none, touch falls back on the
    // ground.
    if (corner != sight.targets.end()) sight.targets = {Target(*corner)};
    touch(1);
}

void RestlessPlayer::touch(int times) {
    const Target* target = choose();
    if (!target) return tapGround();
    ++touches[target->place];
    const bool atTheDoor = target->layout == "ui_login" || target->layout == "ui_register";
    const bool atHome = (target->layout == "ui_hud" && hub().game->loggedIn) ||
                        (atTheDoor && dynamic_cast<eng::Button*>(target->widget));
    // Touching home makes any layouts new again, so the next look frees him.
    if (atHome) seenSinceHome.clear();
    // Asked before the taps, so that the widget need not outlive them.
    const bool takesText = dynamic_cast<eng::TextEntry*>(target->widget);
    tell((times > 1 ? "double-taps " : "taps ") + target->place);
    while (times--) tour.rig->tap(eng::inView(target->middle));
    if (takesText) type();
}

// Buildings and cells are no widgets, and those that matter lie around the middle.
void RestlessPlayer::tapGround() {
    const eng::Point at = roll(3) ? eng::Point{float(660 + roll(600)), float(340 + roll(400))} : anywhere();
    tell("taps at " + std::to_string(int(at.x)) + "," + std::to_string(int(at.y)));
    tour.rig->tap(at);
    tour.run(0.3); // its tools come in
    look();
    std::erase_if(sight.targets, [this](const Target& target) { return seenBefore.contains(target.place); });
    // Only what the tap brought up is left. Without this check touch would find nothing and call
    // tapGround again, and so on.
    if (choose()) touch(1);
}

void RestlessPlayer::drag() {
    const Target* target = roll(2) ? choose() : nullptr;
    tell("drags " + (target ? target->place : "anywhere"));
    eng::Point at = target ? eng::inView(target->middle) : anywhere();
    // Up to 120 either way on each axis, taken four times. A drag isn't counted in touches, so it
    // makes no widget duller.
    const eng::Point step{float(roll(241) - 120), float(roll(241) - 120)};
    tour.rig->down(0, at);
    for (int i = 0; i < 4; ++i) {
        tour.run(0.04);
        tour.rig->move(0, at = at + step);
    }
    tour.rig->up(0);
}

// Where the two fingers come down on buttons, both are pressed at once.
void RestlessPlayer::pinch() {
    eng::Point at[2];
    for (eng::Point& finger : at) {
        const Target* target = roll(2) ? choose() : nullptr;
        tell("puts a finger on " + (target ? target->place : "anything"));
        finger = target ? eng::inView(target->middle) : anywhere();
    }
    // -40, 0 or 40 for each of three steps, so the fingers move up to 120 in opposite directions
    // or stay where they are.
    const float spread = float(roll(3) - 1) * 40;
    for (int finger : {0, 1}) tour.rig->down(finger, at[finger]);
    for (float i = 1; i <= 3; ++i) {
        tour.run(0.04);
        tour.rig->move(0, at[0] + eng::Point{spread * i, 0});
        tour.rig->move(1, at[1] - eng::Point{spread * i, 0});
    }
    for (int finger : {0, 1}) tour.rig->up(finger);
}

void RestlessPlayer::type() {
    static const std::string words[] = {"Bob",          "Ada",         "7",        "-1",
                                        "%s%n%d",       " ",           "\"\\<b>{", "Überfall 東京 🚀",
                                        "Night Ravens", "99999999999", "",         std::string(400, 'W')};
    const std::string& text = words[roll(std::size(words))];
    tell("types " + text.substr(0, 30));
    if (roll(2))
        for (int i = 0; i < 40; ++i) eng::input::key(eng::Key::Backspace);
    tour.rig->type(text);
    if (roll(4)) tour.rig->enter();
}

void RestlessPlayer::leave() {
    const int seconds = std::array{2, 2, 40, 700}[size_t(roll(4))];
    tell("leaves for " + std::to_string(seconds) + " s");
    tour.leave(seconds);
    // Moves the start of his being held along with the clock, or 700 seconds away would exceed
    // Patience at once.
    freeAt += seconds;
    absence += seconds;
}

void RestlessPlayer::stopServer() {
    tour.server.silent = !roll(3);
    tell(tour.server.silent ? "hears nothing of the server" : "loses the server");
    serverBackAt = tour.rig->time() + roll(roll(4) ? 15 : 70);
    if (!tour.server.silent) closedPort = cutTheLines(tour);
}

void RestlessPlayer::startServer() {
    tell("has a server again");
    // A silent server only has to speak again; a stopped one starts on the port it had. Both marks
    // are cleared, which ends isOffline.
    if (!std::exchange(tour.server.silent, false)) tour.server.start(std::exchange(closedPort, 0));
    feelFree();
}

void RestlessPlayer::giveUp() {
    std::string where;
    for (const std::string& layout : sight.layouts) where += " " + layout;
    tour.fail("seed " + std::to_string(options.seed) + ": nothing frees him from" + where);
    tour.shot("stuck-" + std::to_string(options.seed));
}

void RestlessPlayer::tell(const std::string& deed) const {
    if (!options.tells) return;
    std::printf("  %s\n", deed.c_str());
    // Flushed before the deed, so that its line is out even if the game dies of it.
    std::fflush(stdout);
}
