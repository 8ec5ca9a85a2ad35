/*
 * Fills the view with its panels and armies, and swaps it with the head-up display, if one exists,
 * as a battle comes and goes.
 */
#include "game/fight/scene/BattleScreen.h"

#include "engine/ui/UiLayer.h"
#include "game/ui/HUD.h"

static void showHud(bool shown) {
    if (HUD* hud = HUD::existing()) hud->widgets().show(shown);
}

void BattleScreen::initcontrols() {
    panel.Load(ui);
    armies.Load();
}

void BattleScreen::buildView() {
    unload();
    show();
    showHud(false);
}

void BattleScreen::removeView() {
    layer->setVisible(false);
    unload();
    showHud(true);
}
