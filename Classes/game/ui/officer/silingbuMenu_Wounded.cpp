/*
 * Lists the city's wounded with both healing prices, orders the healing, and afterwards shows who
 * recovered. showWoundedInfo() keeps a copy of the city's numbers in wounded; heal() and
 * onRecovery() work from that copy, so price and result match what the player saw. healKind
 * carries the way of healing from the order to its answer.
 */
#include "game/ui/officer/silingbuMenu.h"

#include "game/data/formulas/healing.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"

// The city's wounded and their healing.
using namespace formulas;

static constexpr int Healed = 20;

void silingbuMenu::initWoundedControls() {
    woundedPage = attach(ui, "silingbu_wounded.json");
    const View healed = woundedPage[Healed];
    woundedRows = Rows(woundedPage[1], woundedPage[1][2], 70000);
    healedRows = Rows(healed[1], healed[1][2], 75000);
    woundedPage[4119].onTap([this] { heal(WithGold); });
    woundedPage[4118].onTap([this] { heal(WithDiamonds); });
    healed[5].onTap([healed] { healed.hide(); });
    UI_Commonbg::show3rdmenubg(healed);
}

void silingbuMenu::showWoundedInfo() {
    if (!isLoaded() || !currentCity()) return;
    if (!woundedPage) initWoundedControls();
    showOnly(woundedPage);
    // A copy, since the city's own map may change before the player decides or the answer arrives.
    wounded = currentCity()->woundedMap;
    int64_t all = 0, half = 0;
    woundedRows.fill(wounded, [&](View tile, const auto& unit) {
        tile.picture(unitIcon(unit.first))[41162][41163].text(unit.second);
        all += unit.second;
        half += healed(WithGold, unit.second);
    });
    woundedRows.rewind();
    for (int total : {10, 13}) woundedPage[total].text(all);
    woundedPage[14].text(half);
    woundedPage[4119][11].text(healingPrice(WithGold, wounded, tables()));
    woundedPage[4118][12].text(healingPrice(WithDiamonds, wounded, tables()));
    for (int button : {4118, 4119}) woundedPage[button].ready(all);
}

void silingbuMenu::heal(int cure) {
    // The numbers have changed since the page was drawn, so it is redrawn and nothing is ordered;
    // the player has to tap again.
    if (currentCity() && currentCity()->woundedMap != wounded) return showWoundedInfo(); // with its price
    const int64_t price = healingPrice(Cure(cure), wounded, tables());
    if (!price || !currentCity()) return say(msg::NobodyWounded);
    if (cure == WithGold && price > currentCity()->gold) return say(msg::NoGold);
    if (cure == WithDiamonds && price > self().getPlayerMoney()) return say(msg::NoDiamonds);
    healKind = cure;
    order([cure, city = currentCityId()] { return hub().DoHealWounded(city, cure); });
}

// Of those whom the page showed last.
void silingbuMenu::onRecovery(int, int) {
    if (!woundedPage) return;
    const Cure cure = healKind == WithGold ? WithGold : WithDiamonds;
    const View panel = woundedPage[Healed].show();
    // The popup has to be filled before showWoundedInfo() below, which replaces wounded with the
    // city's new numbers.
    healedRows.fill(wounded, [&](View tile, const auto& unit) {
        tile.picture(unitIcon(unit.first))[41116].text(healed(cure, unit.second));
    });
    panel[3].picture(cure == WithGold ? "ui_hud/hud_gold.png" : "ui_hud/hud_diamond.png");
    panel[4].text(healingPrice(cure, wounded, tables()));
    showWoundedInfo();
}
