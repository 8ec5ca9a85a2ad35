#include "game/ui/kit/Screen.h"

#include "engine/engine.h"
#include "game/net/CMainLoop.h"

bool Screen::isLoaded() const { return root; }

bool Screen::isShown() const { return root && root->visible(); }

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
    if (root) return true;
    root = eng::ui::load(layout);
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
    root->setVisible(true);
    return true;
}

void Screen::unload() {
    if (!root) return;
    root->detach();
    root = nullptr;
    ui = {};
}

void Screen::later(float seconds, std::function<void()> call) const {
    ui->play(eng::act::after(seconds, std::move(call)));
}

void Screen::onTap(eng::Widget* widget, std::function<void()> call) {
    widget->onTouch([call = std::move(call)](eng::Widget*, int event) {
        if (event == eng::Ended) call();
    });
}

void Screen::fillRows(eng::ScrollView* list, eng::Widget* row, int count,
                      const std::function<void(eng::Widget*, int)>& fill) {
    list->removeChildren();
    const eng::Size size = row->size();
    const eng::Point anchor = row->anchor();
    list->setInnerSize({list->size().w, size.h * count});
    const float top = list->innerSize().h;
    for (int i = 0; i < count; ++i) {
        eng::Widget* copy = row->clone();
        copy->setVisible(true);
        copy->setPos({row->pos().x, top - size.h * (i + 1 - anchor.y)});
        list->addChild(copy);
        fill(copy, i);
    }
}
