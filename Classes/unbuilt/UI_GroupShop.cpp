/*
 * Running, listing and contribution calls leave the shop unchanged.
 */
#include "game/ui/group/UI_GroupShop.h"

void UI_GroupShop::run() {}
void UI_GroupShop::showShopList() {}
void UI_GroupShop::setMyContribution() {}
void UI_GroupShop::closemenu() {}
