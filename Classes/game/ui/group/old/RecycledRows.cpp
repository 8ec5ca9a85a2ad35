/*
 * Keeps a window of slots over a longer list, with `top` as the entry in the first slot. The
 * scrolled area is as tall as all entries together. The screen asks how many rows are due, turns
 * the window by that count and then fills the freed slots itself.
 */
#include "game/ui/group/old/RecycledRows.h"

#include "engine/ui/ScrollView.h"
#include "game/ui/kit/Rows.h"

#include <algorithm>

RecycledRows::RecycledRows(View list, View model, int firstTag)
    : list(list), pitch(model->size().h + model->apart().y) {
    Rows copies(list, model, firstTag);
    for (int slot = 0; slot < Slots; ++slot) slots.push_back(copies.add().hide());
}

void RecycledRows::resize(int count) {
    entries = count;
    // Shrinking from 100 entries to 30 with `top` at 40 pulls it back to 10.
    top = std::min(top, std::max(entries - Slots, 0));
    list.as<eng::ScrollView>()->setInnerSize({0, pitch * float(entries)});
    place();
}

float RecycledRows::scrolled() const {
    const auto* view = list.as<eng::ScrollView>();
    // With an inner height of 1000 and a view of 300, y = -700 is the top and gives 0, y = 0 the
    // end and gives 700.
    return view->innerSize().h - view->size().h + view->innerPos().y;
}

int RecycledRows::dueBelow() const {
    const bool lacking = scrolled() + list->size().h > pitch * float(top + Slots);
    return lacking ? std::clamp(entries - top - Slots, 0, Block) : 0;
}

int RecycledRows::dueAbove() const { return scrolled() < pitch * float(top) ? std::min(top, Block) : 0; }

void RecycledRows::ScrollViewTurnPage(int count, bool onwards) {
    std::ranges::rotate(slots, onwards ? slots.begin() + count : slots.end() - count);
    top += onwards ? count : -count;
    place();
}

void RecycledRows::place() const {
    const float height = list.as<eng::ScrollView>()->innerSize().h;
    for (int entry = top; const View& slot : slots) {
        // Heights count from the bottom, so entry 0 stands highest.
        slot.show(entry < entries)->setPos({0, height - pitch * float(entry) - slot->size().h});
        ++entry;
    }
}
