#pragma once

#include "engine/ui/ScrollView.h"

namespace eng {

// A scroll view that stacks its items itself, at once, and is always as long as they are.
class ListView : public ScrollView {
public:
    ListView() { setFlow(true); }
    void push(Widget* item) { addChild(item); }
    void removeItem(int index);
    Widget* item(int index) const; // null when there is none
    int count() const { return int(children().size()); }
    void setGap(float gap);
    void setCentred(bool centred); // vertical lists: items in the middle instead of at the left
    std::string description() override { return "ListView"; }

protected:
    void stack() override;
    Widget* blank() const override { return new ListView; }
    void copyTo(Widget* copy) const override;

private:
    float between = 0;
    bool middle = false;
};

} // namespace eng
