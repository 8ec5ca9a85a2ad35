// The wounded, and their healing.
#include "game/ui/city/UI_Government.h"

#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_DiamondConfirm.h"
#include "game/ui/figures/colors.h"
#include "game/ui/figures/unit.h"
#include "game/ui/kit/kit.h"

#include <ranges>

using namespace formulas;

namespace {

constexpr int MostBeds = 20; // the totals count those beyond them, too

// The tags of a bed's picture, name and number follow each other.
void showBed(View bed, int tag, int unit, int64_t count) {
    const View name = bed[tag].picture(unitIcon(unit))[tag + 1];
    showUnit({.name = name, .count = name[tag + 2]}, unit, count);
}

int64_t healedBy(Cure cure, const std::map<int32_t, int32_t>& wounded) {
    int64_t all = 0;
    for (const auto& [unit, count] : wounded) all += healed(cure, count);
    return all;
}

} // namespace

void UI_Government::initWoundedPage() {
    ward = ui["#wounded/411"];
    beds = Rows(ward[4116], ward["4116/#bed"], 70000);
    ward[4119].onTap([this] { heal(WithGold); });
    ward[4118].onTap([this] { heal(WithDiamonds); });
    result = ui["#wounded/4111"];
    recovered = Rows(result[41113], result["41113/#bed"], 75000);
    result[4693].onTap([this] { result.hide(); });
}

// With the city's state, for the gold that healing takes.
void UI_Government::ShowWound() {
    refreshCity(section::CityState | section::Armies, then::Wounded);
    ShowWoundDetail();
}

void UI_Government::ShowWoundDetail() {
    const UserCity* city = currentCity();
    if (!city) return;
    wounded = city->woundedMap;
    beds.fill(wounded | std::views::take(MostBeds),
              [](View bed, const auto& kind) { showBed(bed, 41161, kind.first, kind.second); });
    const int64_t gold = healingPrice(WithGold, wounded, tables());
    ward[4112][41121].text(healedBy(WithDiamonds, wounded));
    ward[4115][41151].text(healedBy(WithGold, wounded));
    ward[4114][41141].text(gold).color(enoughOrShort(gold <= city->gold));
    ward[4117][41171].text(healedBy(WithDiamonds, wounded));
    ward[4113][41131].text(healingPrice(WithDiamonds, wounded, tables()));
    for (int button : {4118, 4119}) ward[button].ready(gold);
}

void UI_Government::heal(Cure way) {
    const bool isNews = currentCity() && currentCity()->woundedMap != wounded;
    if (isNews) ShowWoundDetail();
    const int64_t price = healingPrice(way, wounded, tables());
    if (!price || !currentCity()) return say(msg::NobodyWounded);
    if (way == WithGold && price > currentCity()->gold) return say(msg::NoGold);
    const bool namesPrice = way == WithDiamonds && UI_Setting::getInstance()->GetUseMoneyNeedCheck();
    if (isNews && !namesPrice) return; // he reads it on the page first
    cure = way;
    const auto agreed = [=, this, city = currentCityId(), asked = wounded] {
        RecoveryByDiamondSure(way, city, asked);
    };
    way == WithGold ? ask(msg::AskHeal, agreed)
                    : UI_DiamondConfirm::getInstance()->showConfirm(agreed, int(price));
}

// Others may have come to lie there since he was asked.
void UI_Government::RecoveryByDiamondSure(Cure way, int64_t city, const Wounded& asked) {
    if (const UserCity* there = store().GetUserCityByID(city); there && there->woundedMap != asked) {
        wounded = asked;
        return heal(way);
    }
    cure = way; // again, as he may have touched the other button since
    order([=] { return hub().DoHealWounded(city, way); });
}

// Those who were shown before the healing; all of them still lie there when it was refused.
void UI_Government::onRecovery(int, int) {
    if (!isLoaded() || !currentCity() || currentCity()->woundedMap == wounded) return;
    recovered.fill(wounded | std::views::take(MostBeds), [this](View bed, const auto& kind) {
        showBed(bed, 41114, kind.first, healed(cure, kind.second));
    });
    result[5391].picture(cure == WithGold ? "ui_hud/hud_gold.png" : "ui_hud/hud_diamond.png");
    result[41118].text(healingPrice(cure, wounded, tables()));
    UI_Commonbg::popUp(result.show());
    ShowWound();
}
