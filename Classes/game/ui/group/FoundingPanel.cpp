/*
 * Wires the pop-up in which a group is named and paid for with gold or diamonds, and opens it with
 * an empty name once the waiting time is over.
 */
#include "game/ui/group/FoundingPanel.h"

#include "game/data/formulas/groups.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/group/groups.h"
#include "game/ui/kit/kit.h"

FoundingPanel::FoundingPanel(View panel) : panel(panel), name(panel[90011][90010]) {
    // Captures copies of the panel and the box, not `this`, so the taps don't depend on where the
    // FoundingPanel itself is kept. A refused founding leaves the panel open with the typed name.
    const auto found = [panel, name = name](groups::Payment payment) {
        if (groups::found(name.typed(), payment)) panel.hide();
    };
    showPrices(panel);
    panel[90006].onTap([=] { found(groups::WithGold); });
    panel[90005].onTap([=] { found(groups::WithDiamonds); });
    panel[4063].onTap([=] { panel.hide(); });
}

void FoundingPanel::showPrices(View form) {
    form["#gold"].text(formulas::FoundingGold);
    form["#diamonds"].text(formulas::FoundingDiamonds);
}

void FoundingPanel::open() const {
    if (!groups::hasWaited()) return;
    name.text("");
    UI_Commonbg::popUp(panel);
}
