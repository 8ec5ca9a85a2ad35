/*
 * Plays the whole game by touches against a server of its own and counts what goes wrong. run() is
 * the heart: it steps the rig frame by frame, carries its time over to the server and lets the
 * network catch up, and until() waits by means of it. Failed waits and bad lines of the game's log
 * both end in fail(). The rig exists only after start(), so touches and waits come later;
 * enterGame() prepares the account, starts the app and goes through the login.
 */
#include "support/Tour.h"

#include "engine/engine.h"
#include "game/fight/FightPresenter.h"
#include "game/net/CMainLoop.h"
#include "game/net/LoginPresenter.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/group/chat/ChatPresenter.h"
#include "game/ui/start/UI_Login.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <gtest/gtest.h>
#include <regex>
#include <utility>

namespace {

// Seconds of game time in a step, so run(0.6) takes about twelve frames.
constexpr double Frame = 1 / 20.0;
constexpr int HelpPages = 300; // of the introduction and the tutorials

// Every node from the widget up to the stage is drawn.
bool inSight(const eng::Node* node) {
    for (; node; node = node->parent())
        if (!node->drawn()) return false;
    return true;
}

bool isOpening(const auto& presenter) {
    return presenter && presenter->connection && presenter->connection->IsOpening();
}

bool isReceiving(const auto& presenter) {
    return presenter && presenter->connection && presenter->connection->IsReceiving();
}

// What the log says when something is wrong. The game's talk with its servers is told apart first, for it may
// hold any word.
bool isFault(const std::string& line) {
    static const std::regex talk("^(Raw String|decoded response|Connection |lastError:)"),
        refused("\"CMD_STATUS\":2"),
        wrong("missing|no such|not a |no property list|unknown|wrong type|[Ii]nvalid|can't|can ?not|refused|"
              "[Ee]rror|[Ff]ail|broken|forgotten|no texture|no pixel|no drawing|larger than|and no ");
    // A line of network talk counts only if it carries the status 2, whatever else is in it. Any
    // other line counts if one of the words is found, such as "no texture".
    return std::regex_search(line, talk) ? std::regex_search(line, refused) : std::regex_search(line, wrong);
}

} // namespace

// The server is built from the fields of given, so given may be moved into options only
// afterwards. A saved world lies in the home folder that was named, or else in the Tour's own.
Tour::Tour(Options given)
    : server(given.saved ? (given.home.empty() ? ownHome.path : given.home) + "/world.json" : "", given.speed,
             given.peopled, given.repeatable),
      options(std::move(given)) {
    if (options.home.empty()) options.home = ownHome.path;
    // The server counts in milliseconds and the faked clock in seconds; both begin at the same
    // moment.
    if (options.repeatable) eng::clk::fake(double(server.now) / 1000);
    eng::files::setWritable(options.home);
    UI_Login::getInstance()->accountServer = {"127.0.0.1", server.port()};
}

Tour::~Tour() {
    if (rig) readLog(); // which holds all that is missing
}

void Tour::start() {
    rig = std::make_unique<eng::Rig>(&app);
    // The server's clock starts level with the rig's, and run() keeps it so after each frame.
    server.now = int64_t(rig->time() * 1000);
}

// However busy the machine is, what a frame asks is answered before the next.
void Tour::run(double seconds) {
    for (const double end = rig->time() + seconds; rig->time() < end;) {
        rig->step(1, Frame);
        // Connections open in real time. Waiting here, between two frames, keeps a slow machine
        // from using up game time.
        while (isOpening(hub().game) || isOpening(hub().fight) || isOpening(hub().chat))
            std::this_thread::yield();
        // The clock is set before the server works, so its answers bear the time of this frame.
        server.now = int64_t(rig->time() * 1000);
        server.settle();
        // The server has answered by now, but the bytes may still be on their way. The next frame
        // has to find them received.
        while (isReceiving(hub().game) || isReceiving(hub().fight) || isReceiving(hub().chat))
            std::this_thread::sleep_for(std::chrono::microseconds(50));
        if (afterFrame) afterFrame();
    }
}

bool Tour::until(const std::function<bool()>& reached, const std::string& what, double seconds) {
    // The condition is tested before the first frame, so what is already true costs no time. A
    // timeout is recorded as a fault and answered with false, and the test goes on unless the
    // caller looks at the result.
    for (const double end = rig->time() + seconds; !reached(); run(Frame))
        if (rig->time() >= end)
            return fail("not within " + std::to_string(int(seconds)) + " s: " + what), false;
    return true;
}

// inSight() is true for null, as it has nothing to walk through, so the second test is what turns
// down a place that isn't found.
bool Tour::shows(const std::string& place) { return inSight(rig->at(place)) && rig->at(place); }

eng::Widget* Tour::at(const std::string& place) {
    eng::Widget* widget = rig->at(place);
    if (!widget) fail("no widget " + place);
    return widget;
}

void Tour::tap(const std::string& place) {
    if (until([&] { return shows(place); }, place + " shows")) tap(rig->at(place), place);
}

void Tour::tap(eng::Widget* widget, const std::string& name) {
    if (!widget) return fail("no widget " + name);
    // A tap may close the screen that owns the widget. The hold keeps the pointer valid for as
    // long as it is used here.
    const eng::Ptr<eng::Widget> held(widget);
    until([&] { return rig->tap(widget); }, "a finger reaches " + name, 5);
    run(Frame);
}

// The box that a finger meets there.
static eng::Widget* entryIn(eng::Node* node) {
    // An entry ends the search in its own branch even when it isn't drawn; the branches beside it
    // are still searched.
    if (auto* entry = dynamic_cast<eng::TextEntry*>(node)) return entry->drawn() ? entry : nullptr;
    for (eng::Node* child : node->children())
        if (eng::Widget* entry = entryIn(child)) return entry;
    return nullptr;
}

void Tour::type(const std::string& place, const std::string& text) {
    eng::Widget* area = at(place);
    if (!area) return;
    tap(entryIn(area), place);
    rig->type(text);
    eng::input::key(eng::Key::Escape); // Enter would go on
    rig->step();
}

void Tour::enterNumber(const std::string& field, int64_t number) {
    tap(field);
    enterNumber(number);
}

void Tour::enterNumber(int64_t number) {
    // The digits 1 to 9 are their own keys and 0 is key 10, so 205 is pressed as 14, 2, 10, 5, 12.
    // The number must not be negative, for there is no key for the sign.
    constexpr int Zero = 10, Confirm = 12, Clear = 14;
    const auto press = [this](int key) { tap("ui_numberpad:10000/" + std::to_string(key)); };
    press(Clear);
    for (const char digit : std::to_string(number)) press(digit == '0' ? Zero : digit - '0');
    press(Confirm);
    closes("ui_numberpad");
}

void Tour::slide(const std::string& slider, int percent) {
    const eng::Widget* bar = at(slider);
    if (!bar) return;
    const eng::Point middle = eng::inView(bar->worldPos());
    rig->down(0, middle);
    // Frames between the touches let the game take down, move and up one after the other.
    run(0.05);
    // The way is measured from the middle: on a bar 400 wide, 75 percent moves the finger 400 *
    // 25.2 / 100 = 100.8 to the right. The extra 0.2 percent puts it slightly beyond the mark
    // instead of short of it.
    rig->move(0, middle + eng::Point{bar->size().w * (float(percent) - 49.8f) / 100, 0});
    run(0.05);
    rig->up(0);
    run(0.05);
}

std::string Tour::text(const std::string& place) {
    eng::Widget* widget = shows(place) ? rig->at(place) : nullptr;
    if (const auto* label = dynamic_cast<eng::Label*>(widget)) return label->text();
    const auto* button = dynamic_cast<eng::Button*>(widget);
    return button ? button->title() : "(none)";
}

void Tour::goToCity() {
    // The button is tapped only if it is in sight, so a call without it costs a second and is no
    // fault.
    if (shows("ui_hud:1060")) tap("ui_hud:1060");
    run(1);
}

void Tour::goToMap() {
    if (shows("ui_hud:1080")) tap("ui_hud:1080");
    run(1);
}

void Tour::closeFrame() { tap("ui_menu_bg:10000/2"); }

void Tour::readBox() {
    tap("ui_questwarning:4111/5218/12");
    run(0.5);
}

void Tour::answerBox(bool yes) {
    tap(std::string("ui_questwarning:4111/5218/12/4816/") + (yes ? "81" : "82"));
    run(0.5);
}

void Tour::hears(int message) {
    const auto stands = [=] { return UI_Warning::getInstance()->isShowing(message); };
    if (!until(stands, "the adviser says " + std::to_string(message), 8)) return;
    run(0.4);
    // The touch goes straight to the rig, because tap() would wait for a box that has just gone
    // and count a fault.
    if (stands()) rig->tap(at("ui_questwarning:4111/5218/12")); // some go by themselves
    until([&] { return !stands(); }, "the box goes", 5);
}

void Tour::awaitAnswer() {
    until([] { return !UI_Mask::getInstance()->isShown(); }, "the server has answered");
}

void Tour::fail(const std::string& what) {
    ++faultCount;
    // Outside a running test there is nothing to mark as failed, so the fault is only counted and
    // printed.
    if (testing::UnitTest::GetInstance()->current_test_info()) ADD_FAILURE() << what;
    // firstPicture goes up with each shot, so the number names the picture that would have come
    // next.
    std::printf("    FAULT before %d: %s\n", options.firstPicture, what.c_str());
}

void Tour::readLog() {
    for (const std::string& line : rig->log()) {
        const bool known = std::any_of(expected.begin(), expected.end(),
                                       [&](auto& part) { return line.find(part) != std::string::npos; });
        if (!known && isFault(line)) fail(line.substr(0, 300));
    }
    // Expected texts hold for one reading only. They have to be named again after each shot().
    expected.clear();
}

void Tour::shot(const std::string& name) {
    // The log is read even when no pictures are wanted, so each shot is also a check for faults.
    readLog();
    if (options.pictures.empty()) return;
    const std::string file = std::to_string(options.firstPicture++) + "-" + name + ".png";
    if (!rig->shot(options.pictures + "/" + file)) fail(file + " can't be written");
    std::printf("  %s\n", file.c_str());
}

void Tour::chooseAccount(const std::string& name) {
    // A separate client enters under this name before the game does and marks pages 1 to 300 as
    // known, so that the introduction and the tutorials don't come up during the tour.
    Client newcomer(server);
    newcomer.enter(name);
    Json::Value known;
    for (int page = 1; page <= HelpPages; ++page) known.append(page);
    newcomer.get(cmd::SetHelpInfo, object({{"hinfo", known}}));
    eng::store::setText("useraccount", name);
    eng::store::setText("userpass", "secret");
}

void Tour::enterGame(const std::string& name) {
    chooseAccount(name);
    // Stored before start(), as are the account's name and password, so the app finds them when it
    // launches.
    eng::store::setInt("Openinghasplayed", 1);
    start();
    takeUp();
}

void Tour::takeUp() {
    tap("ui_login:57/#startmenu/#startgame");
    tap("ui_login:57/20");
    // Both are needed: the display has to exist and the login has to report the game as loaded.
    until([] { return hub().hud && UI_Login::getInstance()->gameLoaded; }, "the game stands", 30);
    run(2);
}

void Tour::leave(double seconds) {
    hub().pause();
    app.toBackground();
    server.settle(); // it hears the farewell before its clock jumps
    // The server and the rig jump by the same time, so their clocks agree when the game comes
    // back.
    server.pass(seconds);
    rig->setTime(rig->time() + seconds);
    rig->step();
    app.toForeground();
    hub().resume();
    run(3);
}

Area::Area(const char* name, int number, void (*play)(Tour&), bool inGame, bool peopled)
    : name(name), number(number), play(play), inGame(inGame), peopled(peopled) {
    // Stores a copy, so making an Area anywhere is enough to enter it in the list.
    all().push_back(*this);
}

std::vector<Area>& Area::all() {
    // Made at the first call, so areas that are global objects can enter themselves in whatever
    // order they are initialised.
    static std::vector<Area> areas;
    return areas;
}
