/*
 * Runs the game from command line to exit. runApp() settles the folders first, because files needs
 * them, then opens the screen, launches the app and repeats frames until the Stage has ended. In
 * each frame Window::read() drains SDL's events before the Stage advances, turning mouse, wheel
 * and touch into numbered fingers in design units, and keys into text input or presses of named
 * widgets. Window also remembers which fingers are down and whether the app is away, so that the
 * app and the input code get matching beginnings and ends.
 */
#include "engine/host/App.h"

#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/host/Screen.h"
#include "engine/host/shots.h"
#include "engine/scene/Stage.h"
#include "engine/scene/touch.h"
#include "engine/ui/TextEntry.h"
#include "engine/ui/TouchRouter.h"

#include <SDL.h>
#include <algorithm>
#include <cstdio>
#include <cstring>
#include <filesystem>
#include <map>
#include <utility>

namespace eng {

namespace {

struct Options {
    std::string package, writable;
    int w = 1600, h = 900;
    bool headless = false;
};

class Window {
public:
    Window(App* app, Screen& screen) : app(app), screen(screen) {}
    void read();

private:
    void take(const SDL_Event& e);
    void press(const SDL_KeyboardEvent& e);
    void wheel(float steps);
    void background(bool away);
    void keepShape(int w, int h);
    int fingerOf(SDL_FingerID touch);
    Point mouse(int x, int y) const;

    App* app;
    Screen& screen;
    // SDL's ids of touches now down, with the small number each goes by; the mouse is always
    // finger 0.
    std::map<SDL_FingerID, int> fingers;
    // `held` means that finger 0 is down through the left button; `away` is the state last told to
    // the app.
    bool held = false, away = false;
};

} // namespace

// The first match counts. An option that stands last has no value and is treated as absent.
static std::string valueOf(int argc, char** argv, const char* option) {
    for (int i = 1; i + 1 < argc; ++i)
        if (!strcmp(argv[i], option)) return argv[i + 1];
    return "";
}

// Copies the string before SDL's memory is freed; null becomes an empty string.
static std::string taken(char* text) { // from SDL
    std::string result = text ? text : "";
    SDL_free(text);
    return result;
}

static int heightFor(int w) { return w * 9 / 16; }

static Options optionsOf(int argc, char** argv) {
    Options o;
    o.package = valueOf(argc, argv, "--package");
    o.writable = valueOf(argc, argv, "--writable");
    o.headless = std::any_of(argv, argv + argc, [](const char* a) { return !strcmp(a, "--headless"); });
    if (o.headless) o.w = 1920, o.h = 1080;
    // Without --window the text is empty and the defaults stay. "1000x100" gives 1000 x 562 in a
    // window, as the next line replaces the height, but stays 1000 x 100 when headless.
    sscanf(valueOf(argc, argv, "--window").c_str(), "%dx%d", &o.w, &o.h);
    if (!o.headless) o.h = heightFor(o.w);
    std::string here = taken(SDL_GetBasePath());
    // A folder given by --package wins; otherwise the first of these that exists beside the
    // program, since the others are skipped once one is set.
    for (const char* place : {"package", "../package", "../share/qv7"}) // a build's and an installation's
        if (o.package.empty() && std::filesystem::is_directory(here + place)) o.package = here + place;
    if (o.writable.empty()) o.writable = taken(SDL_GetPrefPath("", "qv7"));
    return o;
}

// From window units to design units: at x = 400 in a window 800 wide, a design 1600 wide gives
// 800.
Point Window::mouse(int x, int y) const {
    int w = 1, h = 1;
    SDL_GetWindowSize(screen.handle(), &w, &h);
    Size design = Stage::designSize();
    return {float(x) * design.w / float(w), float(y) * design.h / float(h)};
}

// Where no widget lies, a turn of the wheel is a pinch of two fingers round the pointer. They are cancelled
// in the end, so that they press nothing that lies beside it.
void Window::wheel(float steps) {
    int x = 0, y = 0;
    SDL_GetMouseState(&x, &y);
    Point at = mouse(x, y);
    if (routeWheel(at, steps)) return;
    // Far from the numbers of the mouse and of real touches, which count up from 0, so a pinch
    // doesn't disturb a finger that is down.
    constexpr int ids[] = {1001, 1002};
    // One step up moves each finger from 100 to 115 units from the pointer, so the pinch widens by
    // 15 percent. The clamp keeps the fingers from meeting or crossing on a strong turn down.
    float reach = 100, further = std::clamp(reach + steps * 15, 20.f, 180.f);
    for (auto [event, r] :
         {std::pair(Began, reach), std::pair(Moved, further), std::pair(Cancelled, further)}) {
        input::finger(event, ids[0], at - Point{r, 0});
        input::finger(event, ids[1], at + Point{r, 0});
    }
}

// While nobody types, keys press the widgets that the layouts name after them.
static void pressFor(int key) {
    // Keypad 1 to 9 follow each other in SDL as the digits do, so one shift serves them: keypad 3
    // becomes SDLK_3 and presses "3". Keypad 0 comes after 9 there and needs its own line.
    if (key >= SDLK_KP_1 && key <= SDLK_KP_9) key += SDLK_1 - SDLK_KP_1;
    if (key == SDLK_KP_0) key = SDLK_0;
    if (key >= SDLK_0 && key <= SDLK_9) pressNamed(std::string(1, char(key)));
    if (key == SDLK_BACKSPACE) pressNamed("backspace");
    // The form is sent only when no widget named "return" took the key.
    if (key == SDLK_RETURN || key == SDLK_KP_ENTER) pressNamed("return") || TextEntry::sendForm();
    if (key == SDLK_ESCAPE) // who can't refuse, agrees
        pressNamed("escape") || pressNamed("back") || pressNamed("close") || pressNamed("return");
}

void Window::press(const SDL_KeyboardEvent& e) {
    if (!input::typedAt()) {
        // A key held down presses its widget once. While somebody types, repeats do pass, so a
        // held backspace goes on deleting.
        if (!e.repeat) pressFor(e.keysym.sym);
        return;
    }
    // Only keys that give no text are listed; letters arrive as SDL_TEXTINPUT, and listing them
    // here would enter them twice.
    static constexpr std::pair<int, Key> keys[] = {
        {SDLK_RETURN, Key::Enter},  {SDLK_KP_ENTER, Key::Enter}, {SDLK_BACKSPACE, Key::Backspace},
        {SDLK_DELETE, Key::Delete}, {SDLK_LEFT, Key::Left},      {SDLK_RIGHT, Key::Right},
        {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},        {SDLK_ESCAPE, Key::Escape},
        {SDLK_TAB, Key::Tab}};
    for (auto [code, key] : keys)
        if (e.keysym.sym == code) input::key(key);
    if (e.keysym.sym == SDLK_v && (e.keysym.mod & KMOD_CTRL)) input::text(taken(SDL_GetClipboardText()));
}

// The height follows the width.
void Window::keepShape(int w, int h) {
    // A width of 1280 wants a height of 720. Maximized windows are left alone, as their size is
    // the desktop's to choose.
    const int wanted = heightFor(w);
    if (h != wanted && !(SDL_GetWindowFlags(screen.handle()) & SDL_WINDOW_MAXIMIZED))
        SDL_SetWindowSize(screen.handle(), w, wanted);
}

void Window::background(bool leaves) {
    // Several events can report the same change, such as minimizing and entering the background;
    // the app hears of it once.
    if (away == leaves) return;
    away = leaves;
    away ? app->toBackground() : app->toForeground();
}

// Small numbers, free again when their finger lifts.
int Window::fingerOf(SDL_FingerID touch) {
    if (auto it = fingers.find(touch); it != fingers.end()) return it->second;
    // The lowest free number: with 1 and 2 down, lifting 1 makes the next touch 1 again.
    int id = 1;
    while (std::any_of(fingers.begin(), fingers.end(), [id](const auto& f) { return f.second == id; })) ++id;
    return fingers[touch] = id;
}

void Window::take(const SDL_Event& e) {
    Size design = Stage::designSize();
    switch (e.type) {
    case SDL_QUIT: return Stage::end();
    case SDL_MOUSEBUTTONDOWN:
        if (e.button.button != SDL_BUTTON_LEFT) return;
        held = true;
        return input::finger(Began, 0, mouse(e.button.x, e.button.y));
    case SDL_MOUSEMOTION:
        if (held) input::finger(Moved, 0, mouse(e.motion.x, e.motion.y));
        return;
    case SDL_MOUSEBUTTONUP:
        // A release counts only if the press was seen and not cancelled since, so finger 0 never
        // ends twice.
        if (e.button.button == SDL_BUTTON_LEFT && std::exchange(held, false))
            input::finger(Ended, 0, mouse(e.button.x, e.button.y));
        return;
    case SDL_MOUSEWHEEL: return wheel(e.wheel.preciseY);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP: {
        int id = fingerOf(e.tfinger.fingerId);
        int event = e.type == SDL_FINGERDOWN ? Began : e.type == SDL_FINGERUP ? Ended : Moved;
        // Erased only after its number was read, so that Ended carries the same id as Began.
        if (event == Ended) fingers.erase(e.tfinger.fingerId);
        // SDL gives touches as fractions of the window from 0 to 1, so the design size alone
        // scales them.
        return input::finger(event, id, {e.tfinger.x * design.w, e.tfinger.y * design.h});
    }
    case SDL_TEXTINPUT: return input::text(e.text.text);
    case SDL_KEYDOWN: return press(e.key);
    case SDL_APP_WILLENTERBACKGROUND: return background(true);
    case SDL_APP_DIDENTERFOREGROUND: return background(false);
    case SDL_RENDER_DEVICE_RESET: // the context was lost meanwhile
        if (!screen.renew()) Stage::end();
        return;
    case SDL_WINDOWEVENT:
        if (e.window.event == SDL_WINDOWEVENT_RESIZED) keepShape(e.window.data1, e.window.data2);
        // SDL sends this also for sizes set by the program, so the correction made in keepShape()
        // reaches the screen too.
        if (e.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) screen.resized();
        if (e.window.event == SDL_WINDOWEVENT_MINIMIZED) background(true);
        if (e.window.event == SDL_WINDOWEVENT_RESTORED) background(false);
        if (e.window.event == SDL_WINDOWEVENT_MAXIMIZED) background(false); // as it was before
        if (e.window.event == SDL_WINDOWEVENT_FOCUS_LOST && std::exchange(held, false))
            input::finger(Cancelled, 0, input::lastPlace(0)); // the button's release goes elsewhere
    }
}

void Window::read() {
    SDL_Event e;
    while (SDL_PollEvent(&e)) take(e);
    // Asked after all events, so that a change they made counts at once. SDL is called only when
    // its state differs.
    bool typing = input::typedAt();
    if (typing != bool(SDL_IsTextInputActive())) typing ? SDL_StartTextInput() : SDL_StopTextInput();
}

int runApp(App* app, int argc, char** argv) {
    if (Stage::ended()) return logLine("the game has ended here: it begins anew in a new process"), 1;
    Options options = optionsOf(argc, argv);
    if (!std::filesystem::is_directory(options.package))
        return logLine("the game's data is missing: name its folder with --package"), 1;
    files::setPackage(options.package);
    if (options.writable.empty())
        return logLine("the game can't keep its settings in your home folder: name another with --writable"),
               1;
    std::error_code refused; // then the first file written there says so
    std::filesystem::create_directories(options.writable, refused);
    files::setWritable(options.writable);
    // Shots are taken without opening the window here or launching the app; their result becomes
    // the exit code.
    if (std::string shots = valueOf(argc, argv, "--shots"); !shots.empty()) return takeShots(shots);
    Screen screen;
    if (!screen.open(app->title(), options.w, options.h, options.headless)) return 1;
    SDL_StopTextInput();
    Window window(app, screen);
    // The app launches with the screen already open. If it refuses, no frame runs and ended() is
    // not called.
    if (!app->launched()) return 1;

    double frequency = double(SDL_GetPerformanceFrequency());
    auto seconds = [frequency] { return double(SDL_GetPerformanceCounter()) / frequency; };
    double last = seconds();
    while (!Stage::ended()) {
        double begun = seconds();
        window.read();
        screen.begin();
        // The step is the time between the starts of two frames, with drawing and sleep included;
        // the first one is close to 0.
        Stage::frame(begun - std::exchange(last, begun), screen.width(), screen.height());
        if (!Stage::halted()) screen.show();
        // At an interval of 1/60 second, 6 ms of work leave 10.67 ms, cut to a sleep of 10. A
        // frame that ran over doesn't sleep, and the next starts at once.
        double left = Stage::interval() - (seconds() - begun);
        if (left > 0.001) SDL_Delay(unsigned(left * 1000));
    }
    // The screen is still open here, as it closes only when this function returns.
    app->ended();
    return 0;
}

} // namespace eng
