/*
 * Shows the player's powers as numbers, as an octagon and as a total of six digits. showmenu takes
 * the values from the rules once the screen is up, and showPowers draws from them alone.
 */
#include "game/ui/officer/UI_PlayerAbilityMap.h"

#include "base/CKqNumber.h"
#include "game/ui/kit/kit.h"

#include <cmath>

static constexpr float Cap = 100;

void UI_PlayerAbilityMap::showmenu() {
    if (show()) countplayerability();
}

void UI_PlayerAbilityMap::countplayerability() { showPowers(rules().getPlayerAbilities()); }

UI_PlayerAbilityMapSprite::Octagon UI_PlayerAbilityMap::cornersOf(const formulas::Powers& powers) {
    // A greatest power of 43 gives 50, and 230 gives 100. The floor of 10 keeps cornersOf from
    // dividing by 0 when all powers are 0.
    const float full = std::clamp(std::ceil(std::ranges::max(powers) / 10) * 10, 10.f, Cap);
    return UI_PlayerAbilityMapSprite::cornersOf(powers, full);
}

void UI_PlayerAbilityMap::showPowers(const formulas::Powers& powers) {
    const View chart = ui[2000];
    for (int power = 0; power < formulas::PowerCount; ++power)
        chart[1 + power].text(CKqFloat(std::min(powers[size_t(power)], Cap)).ToString("%.1f"));
    UI_PlayerAbilityMapSprite::putOn(chart[9].as<eng::Widget>())->setPoints(cornersOf(powers));
    SetTotalAbility(formulas::totalPower(powers) * 100);
}

void UI_PlayerAbilityMap::SetTotalAbility(float total) {
    // Digits are filled from the last to the first, so 1234 reads 001234.
    int rest = int(std::clamp(total, 0.f, 999999.f));
    for (int digit = 6; digit >= 1; --digit, rest /= 10)
        ui[1000][digit].picture("pinjia/zhanli_num_" + std::to_string(rest % 10) + ".png");
}
