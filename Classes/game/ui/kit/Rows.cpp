/*
 * Fills a list or grid with clones of a template row and works out where each one stands. add()
 * clones and remembers a row but does not place it; arrange() places them all, so it has to run
 * after the last change. It first computes upper left corners with y downwards, then turns them
 * into positions of the rows' anchors with y upwards.
 */
#include "game/ui/kit/Rows.h"

#include "engine/ui/ScrollView.h"

#include <algorithm>

static eng::Size extentOf(View row) { return {row->size().w * row->scaleX(), row->size().h * row->scaleY()}; }

static View emptyBeside(View list) {
    return list.parent() ? list.parent()->child<eng::Widget>("empty") : nullptr;
}

Rows::Rows(View list, View model, int firstTag) : Rows(list, model, firstTag, emptyBeside(list)) {}

Rows::Rows(View list, View model, int firstTag, View empty)
    : list(list), model(model), empty(empty), firstTag(firstTag) {}

View Rows::add(View from) {
    if (!list || !from) return {};
    eng::Widget* copy = from->clone();
    copy->setVisible(true);
    // `size()` doesn't count the new copy yet, so with firstTag 100 the third row gets 102.
    copy->setTag(firstTag < 0 ? -1 : firstTag + size());
    list->addChild(copy);
    return copies.emplace_back(copy);
}

void Rows::removeAt(int index) {
    if (index < 0 || index >= size()) return;
    (*this)[index].remove();
    copies.erase(copies.begin() + index);
}

void Rows::clear() {
    while (!copies.empty()) removeAt(size() - 1);
    empty.show();
}

void Rows::arrange() const {
    // This stands before the early return, for lists that stack their own rows need the hint
    // switched, too.
    empty.show(copies.empty());
    auto* scroll = dynamic_cast<eng::ScrollView*>(list.widget());
    if (!list || !model || (scroll && scroll->flow())) return; // such a list stacks its rows itself
    const bool across = scroll && scroll->dir() == eng::ScrollView::Horizontal;
    const eng::Point apart = model->apart();

    // Upper left corners, from that of the first row, y downwards.
    std::vector<eng::Point> corners;
    float along = 0, beside = 0, length = 0;
    for (const View& row : copies) {
        // A new line begins after each `columns` rows, behind the longest row so far. With 2
        // columns, rows of 100 by 40 and gaps of 10 and 5, the corners are (0, 0), (110, 0), (0,
        // 45), (110, 45), and length ends at 85.
        if (!corners.empty() && corners.size() % size_t(std::max(model->columns(), 1)) == 0) {
            along = length + (across ? apart.x : apart.y);
            beside = 0;
        }
        const eng::Size size = extentOf(row);
        corners.push_back(across ? eng::Point{along, beside} : eng::Point{beside, along});
        beside += across ? size.h + apart.y : size.w + apart.x;
        length = std::max(length, along + (across ? size.w : size.h));
    }

    // The way from a row's upper left corner to its anchor: a centred anchor in a row of 100 by 40
    // gives (50, -20).
    const auto toAnchor = [](View row) {
        return eng::Point{row->anchor().x * extentOf(row).w, (row->anchor().y - 1) * extentOf(row).h};
    };
    eng::Point first = model->pos() - toAnchor(model);
    if (scroll) {
        // The inner size must be set first, since its height is read back on the next line as the
        // top of the first row.
        scroll->setInnerSize(across ? eng::Size{length, 0} : eng::Size{0, length});
        first = across ? eng::Point{0, first.y} : eng::Point{first.x, scroll->innerSize().h};
    }
    for (size_t i = 0; i < copies.size(); ++i)
        copies[i]->setPos(first + eng::Point{corners[i].x, -corners[i].y} + toAnchor(copies[i]));
}

void Rows::rewind() const { list.as<eng::ScrollView>()->toPercent(0); }

void Rows::onPulledEnd(std::function<void()> more) const {
    list.as<eng::ScrollView>()->onScroll([more = std::move(more)](eng::Widget*, int event) {
        if (event == eng::ScrollView::PulledBottom || event == eng::ScrollView::PulledRight) more();
    });
}
