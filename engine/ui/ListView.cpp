/*
 * Lays the enabled items of a list end to end. stack() first adds up their scaled sizes, makes the
 * inner area that long and then places them from its top left; a new gap or centring runs it
 * again.
 */
#include "engine/ui/ListView.h"

#include <algorithm>
#include <iterator>

namespace eng {

void ListView::removeItem(int index) {
    if (Widget* old = item(index)) old->detach();
}

// The index counts disabled items too, although they get no place.
Widget* ListView::item(int index) const {
    return index >= 0 && index < count() ? dynamic_cast<Widget*>(children()[index]) : nullptr;
}

void ListView::setGap(float gap) {
    between = gap;
    stack();
}

void ListView::setCentred(bool centred) {
    middle = centred;
    stack();
}

// A disabled item is as good as away.
static std::vector<Node*> present(const std::vector<Node*>& items) {
    std::vector<Node*> rows;
    std::ranges::copy_if(items, std::back_inserter(rows), [](Node* item) {
        const auto* widget = dynamic_cast<Widget*>(item);
        return !widget || widget->enabled();
    });
    return rows;
}

void ListView::stack() {
    const std::vector<Node*> rows = present(children());
    bool across = dir() == Horizontal;
    auto sizeOf = [](Node* row) {
        return Size{row->size().w * row->scaleX(), row->size().h * row->scaleY()};
    };
    float length = 0;
    // Three rows of 40 with a gap of 10 give 140: the first adds no gap.
    for (Node* row : rows) length += (across ? sizeOf(row).w : sizeOf(row).h) + (length > 0 ? between : 0);
    resizeInner(across ? Size{length, 0} : Size{0, length});

    // y grows upwards, so a vertical list starts at the inner height and goes down.
    float x = 0, y = innerSize().h;
    for (Node* row : rows) {
        Size s = sizeOf(row);
        if (!across && middle) x = (innerSize().w - s.w) / 2;
        // A position is that of the anchor: from y = 140, a row of 40 with anchor 0.5 goes to 120.
        row->setPos({x + row->anchor().x * s.w, y - (1 - row->anchor().y) * s.h});
        (across ? x : y) += across ? s.w + between : -s.h - between;
    }
}

void ListView::copyTo(Widget* copy) const {
    auto* other = static_cast<ListView*>(copy);
    other->between = between;
    other->middle = middle;
    ScrollView::copyTo(copy);
}

} // namespace eng
