/*
 * Asks the player whether to leave the island and shows how long he may still stay; once he has a
 * capital region, a message takes the place of the menu.
 */
#include "game/ui/tutorial/UI_LeaveNewbie.h"

#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_Newbie.h"

void UI_LeaveNewbie::initcontrols() {
    ui["6124/7000"].onTap([] { say(msg::LeavingIsland, Information); });
    ui["6124/7111"].onTap([] { say(msg::StayingOnIsland, Information); });
}

void UI_LeaveNewbie::showmenu() {
    if (self().capitalRegion) return say(msg::AlreadyLeftIsland);
    if (!show()) return;
    UI_Commonbg::show3rdmenubg(ui[6124]);
    update();
}

void UI_LeaveNewbie::update() {
    // With no time left, the text stays as it was.
    if (const int64_t left = UI_Newbie::secondsLeft(); left > 0) ui["6124/20000"].text(durationText(left));
}

void UI_LeaveNewbie::closemenu() { unload(); }
