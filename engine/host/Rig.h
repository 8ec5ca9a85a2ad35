#pragma once

#include "engine/core/Geometry.h"

#include <memory>
#include <string>
#include <vector>

namespace eng {

class App;
class Node;
class Widget;

// Plays the program without a screen, frame by frame. Places are view points, y down.
struct Rig {
    explicit Rig(App* app);
    ~Rig();

    void step(int frames = 1, double dt = 1 / 60.); // moves the clock along; nothing sleeps
    void run(double seconds);
    double time();
    void setTime(double unixSeconds);

    void down(int finger, Point view);
    void move(int finger, Point view);
    void up(int finger);
    void tap(Point view);
    bool tap(Widget* widget); // false when something covers it
    void type(const std::string& text);
    void enter();

    // Only frames that somebody looks at are drawn, unless their drawing is to be measured.
    void drawAll();
    Widget* at(const std::string& path); // "ui_mining:10000/50", tags or #names from a loaded root
    bool shot(const std::string& png);
    Color pixel(Point view);
    // Destroys the OpenGL context, as a phone does in the background. Answers how many pixels of the frame
    // look different in the new one.
    int loseContext();
    // All since the last call.
    std::vector<std::string> log(), sounds(), hostCalls();
    std::vector<std::string>
    takeMissing(); // the lines of the log about a widget or a picture that isn't there

private:
    struct Machine;
    std::unique_ptr<Machine> machine;
};

Point middleOf(const Node* node); // in the world
Point inView(Point world);        // where a finger of the rig touches it

} // namespace eng
