/*
 * showGameOver calls notBuiltYet() and uses neither the id nor the text.
 */
#include "game/ui/march/UI_GameOver.h"
#include "unbuilt/notBuiltYet.h"

void UI_GameOver::showGameOver(int64_t, const std::string&) { notBuiltYet(); }
