#include "game/ui/dialogs/UI_Info.h"

#include "game/data/ResourceDataUtil.h"
#include "game/ui/kit/kit.h"

#include <cmath>

void UI_Info::initcontrols() {
    textPanel = ui[1];
    diamondPanel = ui[1000];
    productionPanel = ui[2000];
    ui.onTap([this] { closemenu(); });
}

void UI_Info::closemenu() { unload(); }

void UI_Info::showinfo(int kind) {
    if (!show()) return;
    if (kind == Diamonds) return showDiamondInfo();
    if (kind == Production) return showProduceInfo();
    const GameWiki* page = tables().GetGameWikiByID(kind);
    page ? showText(page->cont1) : closemenu();
}

void UI_Info::showOnly(View panel) {
    for (const View& other : {textPanel, diamondPanel, productionPanel}) other.hide();
    CommmonOp::ShowSmallLayoutCommon(panel);
}

// The panel grows with the text: enough for letters as wide as high, with some air between the lines.
void UI_Info::showText(const std::string& text) {
    constexpr float Letters = 40, Margin = 20;
    showOnly(textPanel);
    const float width = textPanel->size().w - Margin;
    float lines = float(CommmonOp::getRealCharacterNumInString(text)) * Letters / (width - 4);
    lines += std::ceil(lines / 2.5f);
    const View words = textPanel["#words"];
    words.as<eng::Label>()->setFontSize(Letters);
    words->setSize({width - 2 * Margin, lines * Letters});
    words.text(text);
    textPanel->setSize({width + Margin, lines * Letters + Margin});
}

void UI_Info::showDiamondInfo() {
    diamondPanel[2].text(self().getPlayerUnbindingMoney());
    diamondPanel[3].text(self().getPlayerBindingMoney());
    showOnly(diamondPanel);
}

static std::string gain(int64_t perHour) {
    return (perHour < 0 ? "- " : "+ ") + std::to_string(std::abs(perHour));
}

void UI_Info::showProduceInfo() {
    const UserCity* city = currentCity();
    if (!city) return closemenu();
    int64_t crop = 0, steel = 0, oil = 0, metal = 0;
    ResourceDataUtil::CalcResourceProduceRate(city, crop, steel, oil, metal);
    const int64_t perHour[] = {crop - ResourceDataUtil::CalcCropConsumeRate(city),
                               steel,
                               oil,
                               metal,
                               ResourceDataUtil::CalcCityTotalTaxes(city) -
                                   ResourceDataUtil::CalcCityTotalSalary(city),
                               rules().calculatePopulationAddtion()};
    for (int i = 0; i < 6; ++i) productionPanel[i + 1].text(gain(perHour[i]));
    showOnly(productionPanel);
}
