#pragma once

#include "game/ui/kit/View.h"

struct GameItem;

// The widgets that show an item; a screen names those that it has. Frame, glow and mark tell its quality.
struct ItemViews {
    View picture{}, frame{}, glow{}, mark{}, name{}, count{};
};
// An item that the table lacks is an empty frame. A count below 0 is left out.
void showItem(const ItemViews& views, int itemId, int64_t count = -1);
std::string itemsText(const GameItem& item, int64_t count); // "Crop Crate * 2"
