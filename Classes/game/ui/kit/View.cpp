#include "game/ui/kit/View.h"

#include "engine/core/log.h"
#include "engine/core/mainthread.h"
#include "engine/ui/ui.h"

#include <algorithm>
#include <set>

// -- Finding

View View::operator[](int tag) const {
    // An empty parent returns here without a word; only a living one goes on to complain about the
    // child.
    if (const View child = optional(tag); child || !weak) return child;
    return found(nullptr, std::to_string(tag));
}

View View::operator[](const char* path) const { return weak ? found(weak->at(path), path) : View(); }

View View::find(int tag) const { return weak ? found(weak->find(tag), std::to_string(tag)) : View(); }

View View::optional(int tag) const { return weak ? weak->child<eng::Widget>(tag) : nullptr; }

View View::parent() const { return weak ? dynamic_cast<eng::Widget*>(weak->parent()) : nullptr; }

View View::found(eng::Node* node, const std::string& asked) const {
    auto* widget = dynamic_cast<eng::Widget*>(node);
    if (!widget) complain("/" + asked + " is missing");
    return widget;
}

// Once, with the layout and the way that leads here.
void View::complain(const std::string& what) const {
    std::string path = what;
    View at = *this;
    // Climbs to the nearest widget that knows its layout file. Asked for 7 under tag 3 under #row,
    // it builds "/3/7 is missing", then "/#row/3/7 is missing".
    for (; at.parent() && at->layoutFile().empty(); at = at.parent())
        path = "/" + (at->name().empty() ? std::to_string(at->tag()) : "#" + at->name()) + path;
    path = at->layoutFile() + ": " + path;
    static std::set<std::string> said;
    // The set lasts as long as the program, so a screen that refreshes often logs each fault once.
    if (said.insert(path).second) eng::logLine("%s", path.c_str());
}

eng::Widget* View::standIn(eng::Widget* made) const {
    // A widget that is gone is normal and stays unmentioned; one of the wrong type is logged.
    if (weak) complain(" is a " + weak->description() + " and no " + made->description());
    eng::onMain(
        [held = eng::Ptr<eng::Widget>(made)] { held->stop(); }); // what it is given to play never runs
    return made;
}

// -- Verbs

View View::text(const std::string& words) const {
    if (auto* button = dynamic_cast<eng::Button*>(widget()))
        button->setTitle(words);
    else if (auto* entry = dynamic_cast<eng::TextEntry*>(widget()))
        entry->setText(words);
    else if (weak)
        as<eng::Label>()->setText(words);
    return *this;
}

std::string View::typed() const { return as<eng::TextEntry>()->text(); }

View View::picture(const std::string& file) const {
    if (auto* button = dynamic_cast<eng::Button*>(widget()))
        button->setPicture(eng::Button::Normal, file);
    else if (weak)
        as<eng::PictureWidget>()->load(file);
    return *this;
}

View View::color(eng::Color color) const {
    if (auto* button = dynamic_cast<eng::Button*>(widget()))
        button->setTitleColor(color);
    else if (weak)
        weak->setColor(color);
    return *this;
}

View View::percent(int64_t percent) const {
    // Cut while still 64 bits wide, so that a huge number can't wrap when it becomes an int.
    const int cut = int(std::clamp<int64_t>(percent, 0, 100));
    if (auto* slider = dynamic_cast<eng::Slider*>(widget()))
        slider->setPercent(cut);
    else if (weak)
        as<eng::LoadingBar>()->setPercent(cut);
    return *this;
}

View View::part(int64_t done, int64_t whole) const {
    // The first test also catches a whole of 0. The division runs in floating point, as 100 * done
    // could overflow, and drops the fraction: 1 of 3 gives 33, 199 of 200 gives 99.
    return percent(done >= whole || whole <= 0 ? 100 : done <= 0 ? 0 : int64_t(100.L * done / whole));
}

View View::show(bool shown) const {
    if (weak) weak->setVisible(shown);
    return *this;
}

View View::usable(bool usable) const {
    if (auto* button = dynamic_cast<eng::Button*>(widget()))
        button->setUsable(usable);
    else if (weak)
        weak->setTouch(usable);
    return *this;
}

View View::ready(bool ready) const {
    // Changes the look alone and leaves touch as it is, so the tap's handler can still explain.
    if (weak) as<eng::Button>()->setRest(ready ? eng::Button::Normal : eng::Button::Off);
    return *this;
}

View View::lit(bool lit) const {
    if (auto* box = dynamic_cast<eng::CheckBox*>(widget()))
        box->setSelected(lit);
    else if (weak)
        as<eng::Button>()->setLook(lit ? eng::Button::Bright : eng::Button::Normal);
    return *this;
}

View View::onTap(std::function<void()> call) const {
    if (!weak) return *this;
    // This undoes an earlier usable(false) on a widget that is no button, so call usable after
    // onTap.
    weak->setTouch(true);
    weak->onTouch([call = std::move(call)](eng::Widget*, int event) {
        if (event == eng::Ended) call();
    });
    return *this;
}

View View::onSlide(std::function<void(int)> call) const {
    as<eng::Slider>()->onSlide([call = std::move(call)](eng::Widget* slider, int) {
        call(static_cast<eng::Slider*>(slider)->percent());
    });
    return *this;
}

View View::onToggle(std::function<void(bool)> call) const {
    as<eng::CheckBox>()->onToggle(
        [call = std::move(call)](eng::Widget*, int event) { call(event == eng::CheckBox::Selected); });
    return *this;
}

void View::remove() const {
    if (weak) weak->detach();
}

void showLongText(View window, View label, const std::string& text) {
    auto* scroll = window.as<eng::ScrollView>();
    // The label's x is the margin on both sides: 10 in a window 300 wide leaves 280 for the text.
    // It is set again below, so a second call finds the same margin.
    const float margin = label->pos().x;
    label->setAnchor({0, 1});
    label->setSize({scroll->size().w - 2 * margin, 0});
    label.text(text);
    // The label's height is known only after its text is set, and the inner size must stand before
    // the label can hang from its top.
    scroll->setInnerSize({scroll->size().w, label->size().h});
    label->setPos({margin, scroll->innerSize().h});
    scroll->toTop();
}
