#pragma once

#include "engine/ui/Widget.h"

#include <cstdint>
#include <functional>
#include <string>

// A handle for a widget that may be gone, or may never have been there: then it does nothing. So a closed
// screen can be refreshed without a guard, and a wrong tag costs one control and a line in the log.
//     panel[200][1].text(topic.agrees).color(EnoughColor);
class View {
public:
    View(eng::Widget* widget = nullptr) : weak(widget) {}
    template<class T> View(const eng::Ptr<T>& widget) : weak(widget.get()) {}

    View operator[](int tag) const;          // a direct child
    View operator[](const char* path) const; // tags and #names of direct children: "57/#row"
    View find(int tag) const;                // anywhere below, the nearest level first
    View optional(int tag) const;            // a direct child that may be absent
    View parent() const;

    explicit operator bool() const { return weak.get(); }
    bool operator==(const View& other) const { return widget() == other.widget(); }
    eng::Widget* widget() const { return weak; } // null when it is gone

    // For all that has no verb here. Never null: a stand-in that lasts one frame answers for what is gone.
    eng::Widget* operator->() const { return as<eng::Widget>(); }
    template<class T> T* as() const {
        if (T* wanted = dynamic_cast<T*>(widget())) return wanted;
        return static_cast<T*>(standIn(eng::make<T>()));
    }

    View text(const std::string& words) const; // of a label, a button or a field
    View text(int64_t number) const { return text(std::to_string(number)); }
    std::string typed() const;                    // what the player has put into a field
    View picture(const std::string& file) const;  // "": none
    View color(eng::Color color) const;           // of a button: its title's
    View percent(int64_t percent) const;          // of a bar or a slider, cut to 0..100
    View part(int64_t done, int64_t whole) const; // the same; nothing to do is all done
    View show(bool shown = true) const;
    View hide() const { return show(false); }
    bool shown() const { return weak && weak->visible(); }
    View usable(bool usable) const; // not usable: in sight and deaf; a button looks so
    View ready(bool ready) const; // not ready: a button that looks unusable, and says why when it is touched
    View lit(bool lit) const;     // a button's pressed picture, a check box's mark
    View onTap(std::function<void()> call) const;
    View onSlide(std::function<void(int percent)> call) const;
    View onToggle(std::function<void(bool ticked)> call) const;
    void remove() const;

private:
    View found(eng::Node* node, const std::string& asked) const;
    eng::Widget* standIn(eng::Widget* made) const;
    void complain(const std::string& what) const;

    eng::Weak<eng::Widget> weak;
};

// Wraps a text of any length into the label of a window that scrolls, and shows its beginning.
void showLongText(View window, View label, const std::string& text);
