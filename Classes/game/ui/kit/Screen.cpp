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
    for (Screen* screen : screens) screen->unload();
    PlayersObjects::forgetAll();
}

bool Screen::load() {
    if (ui) return true;
    eng::Widget* root = eng::ui::load(layout);
    if (!root) return false;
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

void Screen::unload() { std::exchange(ui, {}).remove(); }

void Screen::later(float seconds, std::function<void()> call) const {
    ui->play(eng::act::after(seconds, std::move(call)));
}
