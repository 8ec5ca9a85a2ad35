/*
 * Fills a pop-up with a famous city's holder, troops and two rankings, taken from the city's
 * stored state and its table entry. `open` ends in `showTruce`, which can also be called alone to
 * renew the countdown.
 */
#include "game/ui/march/FamousCityInfo.h"

#include "game/data/NpcCityInfo.h"
#include "game/data/formulas/land.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/cellTools.h"

static void showRank(View row, const _npccityrank& rank) {
    row[10].text(rank.place);
    row[20].text(rank.name);
    row[30].text(rank.value);
}

void FamousCityInfo::initcontrols() {
    panel = ui[30000];
    groups = Rows(panel[5000], panel[100], 1, panel["#nogroup"]);
    players = Rows(panel[5001], panel[100], 1, panel["#noplayer"]);
}

void FamousCityInfo::open(int cityId) {
    if (!show()) return;
    UI_Commonbg::show3rdmenubg(panel);
    const NpcCityInfo* state = store().GetNpcCityInfoByID(cityId);
    const GameNpcCity* city = tables().GetGameNpcCityByID(cityId);
    // Without both, the pop-up stays open but none of this is filled in.
    if (!state || !city) return;
    panel[1000].text((state->groupId ? "[" + state->groupName + "] " : "") + famousCityName(city->cname));
    panel[2500].text(state->troopCount);
    groups.fill(state->ranking1, showRank);
    players.fill(state->ranking2, showRank);
    showTruce(cityId);
}

void FamousCityInfo::closemenu() { unload(); }

void FamousCityInfo::showTruce(int cityId) const {
    const NpcCityInfo* state = isLoaded() ? store().GetNpcCityInfoByID(cityId) : nullptr;
    if (!state) return;
    // `periodStart` is in milliseconds, the rest in seconds. With a truce of 300 seconds that
    // began 100 ago, 200 are left; at 0 the line still shows, at -1 it hides.
    const int64_t left = state->periodStart / 1000 + formulas::FamousCityTruce - rules().serverTime();
    panel[2601].show(left >= 0);
    panel[2600].show(left >= 0).text(durationText(left));
}
