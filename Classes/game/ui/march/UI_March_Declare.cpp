/*
 * Offers a declaration of war on one player, or shows the countdown when one of the user's own
 * timers already names that enemy. Opening clears the stored deadline and calls the update, which
 * finds the war by nickname and redraws the button only when the deadline differs. Closing shuts
 * the march tools as well.
 */
#include "game/ui/march/UI_March_Declare.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"

static const _timer* warWith(const std::string& nick) {
    for (const _timer& timer : self().timerList)
        if ((timer.kind == TimerWarDeclared || (timer.kind == TimerState && timer.para1 == StateWar)) &&
            timer.text == nick)
            return &timer;
    return nullptr;
}

void UI_March_Declare::initcontrols() {
    panel = ui[2000];
    panel[100].onTap([this] { declare(); });
    panel[1000].onTap([this] { closemenu(); });
}

void UI_March_Declare::showmenu(int64_t playerId) {
    const UserPlayerInfo* player = store().GetUserPlayerInfoByID(playerId);
    // showWar turns the button off and nothing here turns it on again, so an opening starts from
    // an unloaded layout.
    unload();
    if (rules().CheckIsInNewbie()) return closemenu(), say(msg::NotWhileProtected, Information);
    if (!player || !show()) return closemenu();
    enemy = playerId;
    panel["#enemy"].text(player->getPlayerNick());
    // Zero differs from the finish of a real war, so the update below draws such a war at once.
    ends = 0;
    update();
    UI_Commonbg::popUp(panel);
}

// A declared war begins while the player looks on.
void UI_March_Declare::update() {
    const UserPlayerInfo* player = isLoaded() ? store().GetUserPlayerInfoByID(enemy) : nullptr;
    const _timer* war = player ? warWith(player->getPlayerNick()) : nullptr;
    if (war && war->finish != ends) showWar(*war);
    if (ends) panel[700][1].text(durationText(rules().remainingSeconds(ends)));
}

void UI_March_Declare::showWar(const _timer& war) {
    const bool begun = war.kind != TimerWarDeclared;
    const View button = panel[100].usable(false);
    button[1].hide();
    button[2].show(begun);
    button[3].show(!begun);
    panel[700].text(text("tech", begun ? "declare2" : "declare1"));
    ends = war.finish;
}

void UI_March_Declare::declare() {
    if (UIMarch::getInstance()->isRemarching()) return;
    order([id = enemy] { return hub().DoDecalre(id); });
    closemenu();
}

void UI_March_Declare::closemenu() {
    unload();
    UIMarch::getInstance()->closemarchtools();
}
