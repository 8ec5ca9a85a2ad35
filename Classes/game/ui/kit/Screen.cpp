/*
 * Loads a screen's layout, shows it and takes it away again. show() calls load() when needed,
 * which hangs the hidden root on the stage and then runs initcontrols(); unload() removes it.
 * Every constructed screen stands in one set until its destructor, and endAll() goes through that
 * set.
 */
#include "game/ui/kit/Screen.h"

#include "engine/engine.h"
#include "game/net/CMainLoop.h"

bool Screen::isLoaded() const { return bool(ui); }

bool Screen::isShown() const { return ui.shown(); }

eng::UiLayer* Screen::stage() const { return CMainLoop::CreateInstace()->rootLayer; }

static std::set<Screen*>& screens = *new std::set<Screen*>; // some of them are never destroyed

Screen::Screen(const char* layout, int z) : layout(layout), height(z) { screens.insert(this); }

Screen::~Screen() {
    unload();
    screens.erase(this);
}

void Screen::endAll() {
    // Unloading leaves the set as it is, but destroying a screen erases from it, so the objects
    // are forgotten only after this loop.
    for (Screen* screen : screens) screen->unload();
    PlayersObjects::forgetAll();
}

// A layout that an update has broken takes the update with it: the game has one of its own.
static eng::Widget* read(const char* layout) {
    using namespace eng;
    if (Widget* root = ui::load(layout)) return root;
    if (!files::find(layout).starts_with(files::writable())) return nullptr;
    Downloader::forget(files::writable());
    return ui::load(layout);
}

bool Screen::load() {
    if (ui) return true;
    eng::Widget* root = read(layout);
    if (!root) return false;
    // Set before initcontrols(), which finds its widgets through `ui`.
    ui = root;
    root->setZ(height);
    root->setVisible(false);
    stage()->addWidget(root);
    initcontrols();
    return true;
}

bool Screen::show() {
    if (!load()) return false;
    ui.show();
    return true;
}

// `ui` is emptied first, so isLoaded() is already false while the widgets go.
void Screen::unload() { std::exchange(ui, {}).remove(); }

void Screen::later(float seconds, std::function<void()> call) const {
    ui->play(eng::act::after(seconds, std::move(call)));
}
