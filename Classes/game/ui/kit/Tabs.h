#pragma once

#include "game/ui/kit/View.h"

#include <memory>
#include <vector>

// The pictures of a tab that is an image. A button shows its own pressed picture instead.
struct TabLook {
    const char *on, *off;
};
constexpr TabLook TopTabs{"ui_new/ui_newbutton/topbutton_on.png", "ui_new/ui_newbutton/topbutton_off.png"};
constexpr TabLook SideTabs{"ui_new/ui_newbutton/tabbutton_on.png", "ui_new/ui_newbutton/tabbutton_off.png"};
constexpr TabLook SmallTabs{"ui_new/ui_newbutton/sbutton_on_type2.png", "ui_new/ui_newbutton/sbutton_on.png"};

// Controls of which one is lit. A tap lights it, shows its page alone, and calls.
//     tabs = Tabs({{ui[4078], [this] { showequips(); }}, {ui[4079], [this] { showgoods(-1); }}});
class Tabs {
public:
    struct Tab {
        View control;
        std::function<void()> opened{};
        View page{};
    };
    static constexpr int None = -1;

    Tabs() : Tabs(std::vector<Tab>()) {}
    explicit Tabs(std::vector<Tab> tabs, TabLook look = TopTabs);

    void open(int index) const;  // as a tap does; they count from 0
    void light(int index) const; // without the call
    int current() const { return state->current; }

private:
    struct State {
        std::vector<Tab> tabs;
        TabLook look;
        int current = None;
    };
    std::shared_ptr<State> state; // shared with the controls' handlers
};
