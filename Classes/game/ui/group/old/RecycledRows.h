#pragma once

#include "game/ui/kit/View.h"

#include <deque>

// A list of any length in twenty rows, of which ten at most are in sight. Those that have left the view go to
// the other end, where their screen fills them anew.
class RecycledRows {
public:
    static constexpr int Slots = 20, Block = 10;

    RecycledRows() = default;
    RecycledRows(View list, View model, int firstTag);

    void resize(int entries); // the list stays where it was scrolled to
    int size() const { return entries; }
    int first() const { return top; }                               // the entry in the topmost slot, from 0
    View operator[](int slot) const { return slots[size_t(slot)]; } // from the top

    // How many rows the view lacks at that end: a block at most.
    int dueBelow() const;
    int dueAbove() const;
    void upmoveArea(int count) { ScrollViewTurnPage(count, true); } // frees the last slots for later entries
    void downmoveArea(int count) { ScrollViewTurnPage(count, false); } // frees the first for earlier ones

    View list;

private:
    void ScrollViewTurnPage(int count, bool onwards);
    void place() const;
    float scrolled() const; // from the list's top

    std::deque<View> slots;
    float pitch = 0;
    int entries = 0, top = 0;
};
