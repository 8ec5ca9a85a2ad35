#pragma once

#include "AppDelegate.h"
#include "engine/host/Rig.h"
#include "support/LocalServer.h"
#include "support/Scratch.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace eng {
class Widget;
} // namespace eng

// Plays the game as a player does, by touches, against a local server of its own that lives in the game's
// time. What goes wrong on the way is noted, fails the test, and doesn't end the tour. Places of widgets are
// written as "ui_login:57/20": the layout's name and the tags (or #names) that lead there.
class Tour {
public:
    struct Options {
        std::string home{};     // settings and world; "": new ones, forgotten at the end
        std::string pictures{}; // folder; "": none are taken
        int firstPicture = 1;
        double speed = 60;   // of building, marches and production
        bool peopled = true; // by the commanders of data/world.json
        bool saved = true;   // the world, into a file and by a thread of its own
        // The same touches give the same game: it begins at a fixed hour, and the server works between
        // frames.
        bool repeatable = true;
    };
    explicit Tour(Options options);
    ~Tour();
    void start();               // the program
    void takeUp();              // from the logo on: the two taps of a player who has been here
    void leave(double seconds); // to another program, and back

    void run(double seconds); // of the game's time
    // False, and a fault, when it didn't come to pass in time.
    bool until(const std::function<bool()>& reached, const std::string& what, double seconds = 20);
    eng::Widget* at(const std::string& place); // null, and a fault, when there is none
    bool shows(const std::string& place);      // there and, like all above it, not hidden

    // Waits until a finger would reach the widget.
    void tap(const std::string& place);
    void tap(eng::Widget* widget, const std::string& name);
    // Into an edit box or the field below it, behind what stands there.
    void type(const std::string& place, const std::string& text);
    void opens(const std::string& layout) {
        until([=, this] { return shows(layout); }, layout + " opens");
    }
    void closes(const std::string& layout) {
        until([=, this] { return !shows(layout); }, layout + " closes");
    }

    void enterNumber(const std::string& field, int64_t number);
    void enterNumber(int64_t number); // on the number pad that is open
    void slide(const std::string& slider, int percent);
    std::string text(const std::string& place); // of the label or button that he sees there, or "(none)"

    void goToCity(); // from wherever the player stands
    void goToMap();
    void closeFrame();        // by its cross
    void readBox();           // touches the message box that stands until then
    void answerBox(bool yes); // of a question
    void hears(int message);  // from the adviser, whose box he sends away
    void awaitAnswer();       // as long as the mask stands

    void readLog(); // for faults
    // Looks at the log, then takes a picture. The next lines of the log with this text are no faults.
    void shot(const std::string& name);
    void expect(const std::string& logged) { expected.push_back(logged); }
    void fail(const std::string& what);
    int faults() const { return faultCount; }

    // The short way into the game: a player on the server who knows his way, and the two taps of a later
    // start.
    void enterGame(const std::string& name = "Ada");
    void chooseAccount(const std::string& name); // that of the next start

private:
    Scratch ownHome;

public:
    AppDelegate app;
    LocalServer server;
    std::unique_ptr<eng::Rig> rig;    // the game, from its start on
    std::function<void()> afterFrame; // when its answers have come, before the game reads them

private:
    Options options;
    std::vector<std::string> expected;
    int faultCount = 0;
};

// The stops of an area. A file of this folder holds one:
//     static const Area city("city", 3, [](Tour& tour) { tour.tap(...); tour.opens(...); tour.shot(...); });
// Each is played in a game of its own, so that none depends on another. Its pictures count from `number` x
// 100; when that is taken, qv7_tour names a free one.
struct Area {
    // `inGame`: the player stands in the game when it begins; else the program hasn't started yet.
    Area(const char* name, int number, void (*play)(Tour&), bool inGame = true, bool peopled = true);
    const char* name;
    int number;
    void (*play)(Tour&);
    bool inGame;
    bool peopled;
    static std::vector<Area>& all();
};
