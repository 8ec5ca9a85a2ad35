/*
 * Keeps one of several controls lit and shows its page. The touch handlers hold copies of the Tabs
 * object, and all copies share one State, so a tap and a call from the screen change the same
 * current tab. open() lights the tab before it calls, so the callback already finds the new
 * current().
 */
#include "game/ui/kit/Tabs.h"

#include "engine/ui/Button.h"

Tabs::Tabs(std::vector<Tab> tabs, TabLook look)
    : state(std::make_shared<State>(State{std::move(tabs), look})) {
    for (int index = 0; const Tab& tab : state->tabs) {
        tab.control->setTouch(true);
        tab.control->onTouch([all = *this, index = index++](eng::Widget*, int event) {
            if (event == eng::Ended) all.open(index);
            if (event == eng::Cancelled && index == all.current()) all.light(index); // a button goes out
        });
    }
}

void Tabs::open(int index) const {
    const auto held = state; // the call may replace these tabs
    light(index);
    // An index out of range, such as None, puts all tabs out and calls nothing.
    if (index >= 0 && index < int(held->tabs.size()) && held->tabs[size_t(index)].opened)
        held->tabs[size_t(index)].opened();
}

void Tabs::light(int index) const {
    state->current = index;
    View page;
    for (int i = 0; const Tab& tab : state->tabs) {
        const bool lit = i++ == index;
        if (dynamic_cast<eng::Button*>(tab.control.widget()))
            tab.control.lit(lit);
        else
            tab.control.picture(lit ? state->look.on : state->look.off);
        tab.page.hide();
        if (lit) page = tab.page;
    }
    // Shown only after the loop: if tabs 0 and 1 share a page, tab 1 would hide it again after tab
    // 0 had shown it.
    page.show(); // several tabs may share one
}
