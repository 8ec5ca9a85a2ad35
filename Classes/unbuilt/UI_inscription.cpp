/*
 * Creating and showing a page do nothing, whatever the page number.
 */
#include "game/ui/officer/UI_inscription.h"

void UI_inscription::createMingke() {}
void UI_inscription::ShowPage(int) {}
