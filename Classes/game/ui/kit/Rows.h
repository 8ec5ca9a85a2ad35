#pragma once

#include "game/ui/kit/View.h"

#include <vector>

// The copies of a template in a list or a grid. The layout says how they stand: the list by its "dir", the
// template by "columns" (side by side; in a list that runs across, one below the other) and "apart" ([x, y]).
// In a list that scrolls they begin at its top or left end, elsewhere where the template stands. A widget
// "#empty" beside the list shows while there is no row.
class Rows {
public:
    Rows() = default;
    // The copies are tagged `firstTag`, `firstTag` + 1 ...
    Rows(View list, View model, int firstTag = -1);
    Rows(View list, View model, int firstTag, View empty);

    // One row for each item, in the place of those before; the list stays where it was scrolled to. `show`
    // may change a row's size and tag.
    template<class Items, class Show> void fill(const Items& items, Show show) {
        clear();
        if (!list) return;
        for (const auto& item : items) show(add(), item);
        arrange();
    }
    template<class Show> void fill(int count, Show show) {
        clear();
        for (int i = 0; list && i < count; ++i) show(add(), i);
        arrange();
    }

    // For news of what is listed: as long as their number stays the rows do, too. `show` writes all of a row.
    template<class Items, class Show> void renew(const Items& items, Show show) {
        if (!size() || std::ssize(items) != size()) return fill(items, show);
        for (int i = 0; const auto& item : items) show((*this)[i++], item);
    }

    // For lists that grow, or have rows of several kinds; `arrange` after the last change.
    View add() { return add(model); }
    View add(View otherModel);
    void removeAt(int index);
    void clear();
    void arrange() const;

    int size() const { return int(copies.size()); }
    View operator[](int index) const { return index >= 0 && index < size() ? copies[size_t(index)] : View(); }
    auto begin() const { return copies.begin(); }
    auto end() const { return copies.end(); }

    void rewind() const;                                // scrolls to the first row
    void onPulledEnd(std::function<void()> more) const; // the player asks for the next page

    View list;

private:
    View model, empty;
    int firstTag = -1;
    std::vector<View> copies;
};
