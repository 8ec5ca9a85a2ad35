/*
 * Runs an App in a headless screen, under a clock that moves only when told, and records what it
 * does. The constructor fakes the clock and hooks log, host calls and sounds into the lists of one
 * Machine; the destructor unhooks them. Touches, text and keys go to the input functions, and a
 * step then runs a Stage frame. Drawing stays blind until somebody asks for a picture, which is
 * then kept until the next step clears it.
 */
#include "engine/host/Rig.h"

#include "engine/audio/Audio.h"
#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/gfx/canvas.h"
#include "engine/host/App.h"
#include "engine/host/Screen.h"
#include "engine/host/host.h"
#include "engine/scene/Layer.h"
#include "engine/scene/Stage.h"
#include "engine/scene/touch.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/Widget.h"

#include <GLES2/gl2.h>
#include <SDL_image.h>
#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <filesystem>
#include <mutex>
#include <utility>

namespace eng {

struct Rig::Machine {
    Screen screen;
    double time = 0;
    std::string ownFolder; // the writable one, when the test named none
    std::mutex guard;
    std::vector<std::string> lines, missing, calls, sounds;
    std::vector<uint8_t> picture; // of the last frame, once asked for
    bool drawsAll = false;

    // Draws the stage as it stands, without moving it on. The blindness is lifted for this one
    // drawing, then set again unless all frames are to be drawn. The result refers to the kept
    // picture, so the next drawing or step changes it.
    const std::vector<uint8_t>& draw() {
        canvas::blind(false);
        screen.begin();
        Stage::draw(screen.width(), screen.height());
        canvas::blind(!drawsAll);
        return picture = screen.pixels();
    }
    // With drawsAll the last step has already drawn its frame, so reading the pixels is enough;
    // otherwise the frame has to be drawn now.
    const std::vector<uint8_t>& look() {
        if (!picture.empty()) return picture;
        return drawsAll ? picture = screen.pixels() : draw();
    }
};

static bool saysMissing(const std::string& line) {
    const bool ofLayout = line.find(".json: ") != line.npos && line.find('{') == line.npos;
    return ofLayout || line.ends_with(": no such picture") || line.ends_with(": no such frame");
}

Rig::Rig(App* app) : machine(std::make_unique<Machine>()) {
    Machine& m = *machine;
    // "./" counts as no folder named. `mkdtemp` writes the final name over the X's in place, so it
    // needs the string's own buffer.
    if (files::writable() == "./") {
        std::string folder = std::filesystem::temp_directory_path() / "qv7.XXXXXX";
        if (mkdtemp(folder.data())) files::setWritable(m.ownFolder = folder);
    }
    readLog([&m](const std::string& line) {
        std::lock_guard lock(m.guard);
        m.lines.push_back(line);
        if (saysMissing(line)) m.missing.push_back(line);
    });
    // A method "share" with the arguments "a" and "b" is noted as "share a b"; the class and the
    // signature are left out.
    host::carry([&m](const char*, const char* method, const char*, const std::vector<std::string>& args) {
        std::string line = method;
        for (const std::string& arg : args) line += " " + arg;
        m.calls.push_back(line);
        return false; // whoever offers the method answers as ever
    });
    audio::listen([&m](const std::string& file) { m.sounds.push_back(file); });
    clk::now(m.time);
    clk::fake(m.time);
    canvas::blind(true);
    // The hooks are in place before this, so what the app logs, plays or calls while it launches
    // is recorded too.
    if (!m.screen.open("rig", 1920, 1080, true) || !app->launched()) {
        logLine("the rig cannot start");
        exit(1);
    }
}

Rig::~Rig() {
    // The hooks refer to the Machine, which dies right after this body, so they have to go first.
    // A writable folder that the caller named is left alone.
    canvas::blind(false);
    readLog(nullptr);
    audio::listen(nullptr);
    host::carry(nullptr);
    clk::real();
    std::error_code ignored;
    if (!machine->ownFolder.empty()) std::filesystem::remove_all(machine->ownFolder, ignored);
}

void Rig::step(int frames, double dt) {
    for (int i = 0; i < frames; ++i) {
        // The clock moves before the frame, so that whatever reads it during the frame sees the
        // new time.
        clk::fake(machine->time += dt);
        machine->picture.clear();
        machine->screen.begin();
        Stage::frame(dt, machine->screen.width(), machine->screen.height());
        if (!machine->drawsAll) glFlush(); // else the driver keeps what nobody asks to see
    }
}

void Rig::drawAll() {
    machine->drawsAll = true;
    canvas::blind(false);
}

void Rig::run(double seconds) {
    // The margin absorbs rounding: one second at 1/60 takes 60 steps, where a sum just short of
    // the end would ask for a 61st. Time is passed in whole steps, so 0.01 seconds still takes
    // one.
    for (double end = machine->time + seconds - 1e-4; machine->time < end;) step();
}

double Rig::time() { return machine->time; }
// Only the clock jumps: no frame runs here, and the next step still passes its usual dt.
void Rig::setTime(double unixSeconds) { clk::fake(machine->time = unixSeconds); }

void Rig::down(int finger, Point view) { input::finger(Began, finger, view); }
void Rig::move(int finger, Point view) { input::finger(Moved, finger, view); }

void Rig::up(int finger) { input::finger(Ended, finger, input::lastPlace(finger)); }

// The step between gives the game a frame with the finger down; the last one lets it act on the
// release.
void Rig::tap(Point view) {
    down(0, view);
    step();
    up(0);
    step();
}

Point middleOf(const Node* node) { return node->toWorld({node->size().w / 2, node->size().h / 2}); }
// World y points up and view y down: at a design height of 720, a world y of 700 becomes 20.
Point inView(Point world) { return {world.x, Stage::designSize().h - world.y}; }

bool Rig::tap(Widget* widget) {
    if (!widget) return false;
    Point middle = middleOf(widget);
    // If another widget is found at the middle, even one of its own children, no finger is sent.
    if (widgetAt(middle) != widget) return false;
    tap(inView(middle));
    return true;
}

// Goes depth first and looks no deeper below a match. Among the children a visible match wins at
// once; the first hidden one is kept in case no other shows.
static Widget* rootOf(const std::string& layout, Node* from) {
    auto* widget = dynamic_cast<Widget*>(from);
    if (widget && widget->layoutFile() == layout) return widget;
    Widget* hidden = nullptr; // of two trees of one layout, the one that shows
    for (Node* child : from->children())
        if (Widget* found = rootOf(layout, child)) {
            if (found->visible()) return found;
            if (!hidden) hidden = found;
        }
    return hidden;
}

// "ui_mining:10000/50" finds the root loaded from "ui_mining.json" and follows "10000/50" from
// there. Without a colon the root itself is the answer; null when there is no scene, no such root,
// or the node found is no widget.
Widget* Rig::at(const std::string& path) {
    size_t colon = path.find(':');
    Widget* root = Stage::scene() ? rootOf(path.substr(0, colon) + ".json", Stage::scene()) : nullptr;
    if (!root || colon == std::string::npos) return root;
    return dynamic_cast<Widget*>(root->at(path.c_str() + colon + 1));
}

void Rig::type(const std::string& text) {
    input::text(text);
    step();
}

void Rig::enter() {
    input::key(Key::Enter);
    step();
}

bool Rig::shot(const std::string& png) {
    // A copy, because the alpha is overwritten below and the kept picture must stay as it was
    // read. The surface only borrows these bytes, so they have to outlive it.
    std::vector<uint8_t> rgba = machine->look();
    int w = machine->screen.width(), h = machine->screen.height();
    for (size_t i = 3; i < rgba.size(); i += 4) rgba[i] = 255;
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(rgba.data(), w, h, 32, w * 4, SDL_PIXELFORMAT_RGBA32);
    bool good = surface && IMG_SavePNG(surface, png.c_str()) == 0;
    SDL_FreeSurface(surface);
    return good;
}

Color Rig::pixel(Point view) {
    const std::vector<uint8_t>& rgba = machine->look();
    int w = machine->screen.width(), h = machine->screen.height();
    // Places outside the picture answer with the nearest pixel of its edge. At a width of 1920, x
    // 10 and y 2 start at byte (2 * 1920 + 10) * 4 = 15400.
    int x = std::clamp(int(view.x), 0, w - 1), y = std::clamp(int(view.y), 0, h - 1);
    const uint8_t* p = &rgba[(size_t(y) * size_t(w) + size_t(x)) * 4];
    return {p[0], p[1], p[2], 255};
}

int Rig::loseContext() {
    // This one has to be a copy: the second drawing overwrites the picture that `draw` refers to.
    const std::vector<uint8_t> before = machine->draw();
    if (!machine->screen.renew()) exit(1);
    const std::vector<uint8_t>& after = machine->draw();
    int changed = 0;
    // Compares red, green and blue of each pixel and leaves the alpha out.
    for (size_t i = 0; i < before.size(); i += 4) changed += memcmp(&before[i], &after[i], 3) != 0;
    return changed;
}

std::vector<std::string> Rig::log() {
    std::lock_guard lock(machine->guard);
    // Hands the lines over and leaves an empty list, under the lock that the log hook takes as
    // well.
    return std::exchange(machine->lines, {});
}

std::vector<std::string> Rig::takeMissing() {
    std::lock_guard lock(machine->guard);
    return std::exchange(machine->missing, {});
}

std::vector<std::string> Rig::sounds() { return std::exchange(machine->sounds, {}); }
std::vector<std::string> Rig::hostCalls() { return std::exchange(machine->calls, {}); }

} // namespace eng
