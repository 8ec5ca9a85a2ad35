/*
 * showItem calls notBuiltYet(); the use-item result list is not read, and onReloadMap does not
 * trigger its callback.
 */
#include "game/ui/shop/UI_Item.h"
#include "unbuilt/notBuiltYet.h"

void UI_Item::showItem() { notBuiltYet(); }
void UI_Item::closeItem() {}
void UI_Item::onRefreshItem() {}
void UI_Item::onUseItem(const std::vector<int>&) {}
void UI_Item::onUseItemFailed() {}
void UI_Item::onReloadMap() {}
void UI_Item::reLoadMapCallback() {}
