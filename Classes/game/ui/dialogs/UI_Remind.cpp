/*
 * Hangs copies of one model badge on widgets and keeps them in a map by type. showremindbytype
 * places a badge and enters it, hideremindbytype removes both badge and entry. The club's badge
 * has a second one that depends on it, on the management button, which checkManageRemind brings up
 * to date.
 */
#include "game/ui/dialogs/UI_Remind.h"

#include "game/ui/HUD.h"
#include "game/ui/kit/kit.h"

namespace {

// How far a badge lies left of and below the corner. Buttons of the chat bar have theirs on it.
eng::Point offsetOf(int type) {
    // ReportsMenu and MonthCard lie within the last range below, so they must be tested before it.
    // The ranges rely on the order of the enum.
    if (type == badge::ReportsSwitch || type == badge::ReportsMenu) return {0, 20};
    if (type == badge::MonthCard) return {10, 10};
    const auto isFrom = [type](int first, int last) { return type >= first && type <= last; };
    return isFrom(badge::Commander, badge::Quests) || isFrom(badge::FirstEquipment, badge::Campaign) ||
                   isFrom(badge::MailTab, badge::Overlord)
               ? eng::Point{20, 20}
               : eng::Point{};
}

} // namespace

void UI_Remind::initcontrols() {
    model = ui[1000];
    model[100].hide();
}

void UI_Remind::showremindbytype(int type, View widget) {
    // A badge that exists is shown where it is and `widget` is ignored; to move a type, hide it
    // first.
    if (badges[type].show()) return;
    if (!widget || !show()) return;
    const View badge = model->clone();
    badge.show();
    const eng::Size box = widget->size();
    const eng::Point anchor = widget->anchor();
    // A box of 100 by 80 with a centred anchor has its corner at (50, 40); an offset of 20 each
    // way gives (30, 20).
    badge->setPos(eng::Point{box.w * (1 - anchor.x), box.h * (1 - anchor.y)} - offsetOf(type));
    widget->addChild(badge.widget());
    insertremindlistbytype(type, badge);
    if (type == badge::Club) {
        HUD* hud = HUD::existing();
        const View panel = hud ? hud->control(HUD::ManagePanel) : View();
        if (panel && !panel.shown()) showremindbytype(badge::Management, hud->control(HUD::Manage));
    }
}

void UI_Remind::hideremindbytype(int type) {
    badges[type].remove();
    badges.erase(type);
}

bool UI_Remind::isRemindShow(int type) const {
    const auto found = badges.find(type);
    // The lookup with [] in showremindbytype can leave an empty View behind, so an entry alone
    // proves nothing.
    return found != badges.end() && bool(found->second);
}

void UI_Remind::insertremindlistbytype(int type, View badge) { badges[type] = badge; }

void UI_Remind::checkManageRemind() {
    hideremindbytype(badge::Management);
    HUD* hud = HUD::existing();
    if (isRemindShow(badge::Club) && hud) showremindbytype(badge::Management, hud->control(HUD::Manage));
}

void UI_Remind::ReleaseRemindMap() {
    unload();
    badges.clear();
}

void UI_Remind::closemenu() { ui.hide(); }
