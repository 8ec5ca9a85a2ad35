/*
 * Puts up the waiting mask, takes it down and closes the screen beneath it. Big and small masks
 * both end in showSpinner, which shows the layer at once but holds the spinner back. Answers, a
 * restored connection and closeanymenu all come down through hidemask. closeType, kept from the
 * last small mask, tells touchbutton which screen to close.
 */
#include "game/ui/dialogs/UI_Mask.h"

#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/kit/turn.h"
#include "game/ui/march/UI_Mining.h"
#include "game/ui/officer/UI_Club.h"

using namespace eng::act;

// In seconds. A mask that goes down sooner never shows its spinner, since hidemask stops the delay
// too.
static constexpr float SpinnerDelay = 0.8f;

void UI_Mask::initcontrols() {
    bigMask = ui[1];
    smallMask = ui[2];
    close = ui[101];
    spinner = ui[3];
    bigMask.hide();
    close->onTouch(this, &UI_Mask::touchbutton);
    smallSize = smallMask->size();
    smallPlace = smallMask->pos();
    closePlace = close->pos();
}

void UI_Mask::showbigmask() {
    if (!load()) return;
    smallMask.hide();
    bigMask.show();
    bigMask->setOpacity(10);
    showSpinner({bigMask->size().w / 2, bigMask->size().h / 2});
}

void UI_Mask::showsmallmask(CloseUIType type, bool) {
    if (!load()) return;
    closeType = type;
    // The overload with an area moves and resizes these, so the layout's own values are put back.
    smallMask->setPos(smallPlace);
    smallMask->setSize(smallSize);
    close->setPos(closePlace);
    smallMask.show();
    showSpinner({ui->size().w / 2, ui->size().h / 2});
}

void UI_Mask::showsmallmask(CloseUIType type, View area, View button) {
    if (!area) return showsmallmask(type);
    if (!load()) return;
    closeType = type;
    const eng::Size size = area->size();
    // From the anchor to the lower left corner: an area of 200 by 100 at (500, 300) with a centred
    // anchor gives (400, 250).
    const eng::Point corner =
        area->worldPos() - eng::Point{area->anchor().x * size.w, area->anchor().y * size.h};
    smallMask->setSize(size);
    smallMask->setPos(corner);
    const eng::Point anchor = close->anchor();
    if (button) {
        // The two anchors may differ, so the position is corrected by their difference, measured
        // in the button's size.
        const eng::Point shift = button->anchor() - anchor;
        close->setPos(button->worldPos() -
                      eng::Point{shift.x * button->size().w, shift.y * button->size().h});
    } else { // inside the upper right corner
        const eng::Size own = close->size();
        close->setPos(corner +
                      eng::Point{size.w - (1 - anchor.x) * own.w - 20, size.h - (1 - anchor.y) * own.h - 20});
    }
    smallMask.show();
    showSpinner(corner + eng::Point{size.w / 2, size.h / 2});
}

void UI_Mask::showSpinner(eng::Point at) {
    close.hide();
    spinner->setPos(at);
    spinner.hide();
    // A delay left from an earlier mask would bring the spinner up too soon for this one.
    spinner->stop();
    spinner->play(after(SpinnerDelay, [this] { ShowLoadingCallBack(); }));
    show();
}

void UI_Mask::ShowLoadingCallBack() {
    spinner.show();
    spinner->stop();
    spinner->play(forever(rotateBy(2, 360)));
}

void UI_Mask::hidemask(int kind) {
    // Only kind 1 can be held back by a waiting order; the other kinds go through whenever the
    // layout is loaded.
    if (!isLoaded() || (kind == 1 && (staysUp || orderWaits()))) return;
    if (kind == 2) {
        smallMask.hide();
        close.hide();
    }
    if (kind == 4)
        hub().DoReconnet(true);
    else if (kind >= 1 && kind <= 3)
        ui.hide();
    spinner->stop();
}

void UI_Mask::closeanymenu(int type) {
    switch (type) {
    case CloseClub:
        UI_Club::getInstance()->closeclubmenu();
        if (HUD* hud = HUD::existing(); hud) hud->widgets().show();
        UI_City::getInstance()->showcity();
        eng::textures::dropUnused();
        break;
    case CloseWall:
    case CloseIntelligence:
    case CloseTechCenter:
    case CloseArmyFactory:
    case 3: // and other screens in the frame
    case 5:
    case 19:
    case 20: UI_Commonbg::getInstance()->closemenu(0); break;
    case CloseMining: UI_Mining::getInstance()->closemining(); break;
    }
    // Reached for types without a case too: no screen closes, but the mask still goes.
    hidemask(2);
}

// A failure leaves the mask up. Success asks with kind 1, so a waiting order can still keep it.
void UI_Mask::onreconnection(bool success) {
    if (success) hidemask(1);
}

void UI_Mask::touchbutton(eng::Widget*, int event) {
    if (event == eng::Ended) closeanymenu(closeType);
}
