/*
 * Shows the closing notice of a war with its words and moment; the button closes it and restarts
 * the game.
 */
#include "game/ui/march/UI_GameOver.h"

#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"

#include <cstdio>

// tm counts years from 1900 and months from 0, so 125 and 0 read 2025.1.
static std::string momentText(int64_t seconds) {
    const tm local = eng::clk::local(seconds);
    char words[64];
    std::snprintf(words, sizeof words, "%d.%d.%d  %02d:%02d", local.tm_year + 1900, local.tm_mon + 1,
                  local.tm_mday, local.tm_hour, local.tm_min);
    return words;
}

void UI_GameOver::initcontrols() {
    panel = ui[10000];
    panel[9050].onTap([this] {
        closemenu();
        hub().restartGame(false);
    });
}

void UI_GameOver::showmenu() {
    if (show()) UI_Commonbg::show3rdmenubg(panel);
}

void UI_GameOver::showGameOver(int64_t timeMs, const std::string& words) {
    showmenu();
    panel[1000].text(words);
    // Whole seconds only: 5900 ms count as 5. Without a HUD no offset is added.
    panel[1500].text(momentText(timeMs / 1000 + (hub().hud ? hub().hud->timeOffset : 0)));
}

void UI_GameOver::closemenu() { unload(); }
