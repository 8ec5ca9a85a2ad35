#pragma once

#include "engine/scene/Node.h"
#include "scenes.h"
#include "support/Tour.h"

#include <map>
#include <random>
#include <set>

// Does whatever comes to his mind, most gladly what he hasn't done yet. He is free whenever he touches the
// head-up display of a game that is logged in or a button of the log-in, or sees screens that he hasn't seen
// since. A minute without that is a fault of the tour.
class RestlessPlayer {
public:
    struct Options {
        unsigned seed = 1;
        bool lineBreaks = false; // the server stops or falls silent, and comes back
        bool tells = false;      // prints each deed before he does it
    };
    RestlessPlayer(Tour& tour, Haunts haunts, Options options)
        : tour(tour), haunts(std::move(haunts)), options(options), dice(options.seed) {}

    void play(double seconds);
    bool headsHome(); // true when nothing covers the head-up display, else he does one thing for it
    void visit(const Haunt& haunt); // as far as the way is open

    size_t widgetsTouched() const { return touches.size(); }
    const std::set<std::string>& layoutsSeen() const { return seen; }

private:
    struct Target {
        eng::Widget* widget;
        std::string layout, place;
        eng::Point middle; // y up
    };
    struct Sight {
        std::vector<Target> targets;
        std::set<std::string> layouts;
    };

    void look();
    void collect(eng::Node* node, std::string layout, std::string place);
    const Target* choose(); // null when no finger reaches anything
    void act();
    void seekWayOut();
    void tapCorner();
    void touch(int times);
    bool tapWhenReached(const std::string& place);
    void tapCell(int cell);
    void tapGround();
    void drag();
    void pinch();
    void type();
    void leave();
    void stopServer();
    void startServer();
    void giveUp();

    bool isOffline() const { return closedPort || tour.server.silent; }
    void feelFree() { freeAt = tour.rig->time(); }
    double heldFor() const { return tour.rig->time() - freeAt; }
    int roll(int sides) { return int(dice() % unsigned(sides)); }
    eng::Point anywhere() { return {float(roll(1920)), float(roll(1080))}; }
    void tell(const std::string& deed) const;

    Tour& tour;
    const Haunts haunts;
    const Options options;
    std::mt19937 dice;
    Sight sight;
    std::map<std::string, int> touches; // by place
    std::set<std::string> seen;         // layouts, ever
    std::set<std::string> seenBefore;   // places, at the last look
    std::set<std::set<std::string>> seenSinceHome;
    size_t visits = 0;
    int turn = 0; // of the first battle
    double freeAt = 0, serverBackAt = 0, absence = 0, visitedAt = 0;
    uint16_t closedPort = 0; // while the server is away
};
