/*
 * Fills one of three panels in a shared pop-up, chosen by the number given to showinfo. Two
 * numbers stand for live figures of the player and the current city, and the rest are looked up as
 * wiki pages. Each path ends in showOnly, or in closemenu when there is nothing to tell.
 */
#include "game/ui/dialogs/UI_Info.h"

#include "game/data/ResourceDataUtil.h"
#include "game/ui/figures/colors.h"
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
    // The pop-up is already up here, so an id that the table lacks has to close it again.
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
    // With a panel 420 wide, width is 400 and 99 characters make 99 * 40 / 396 = 10 lines. The air
    // adds ceil(10 / 2.5) = 4, so the words are 560 high and the panel 580. Its width stays 420.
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

// Keeps a space between sign and number: -120 becomes "- 120" and 0 becomes "+ 0".
static std::string gain(int64_t perHour) {
    return (perHour < 0 ? "- " : "+ ") + std::to_string(std::abs(perHour));
}

void UI_Info::showProduceInfo() {
    const UserCity* city = currentCity();
    if (!city) return closemenu();
    int64_t crop = 0, steel = 0, oil = 0, metal = 0;
    ResourceDataUtil::CalcResourceProduceRate(city, crop, steel, oil, metal);
    int64_t cropRoom = 0, steelRoom = 0, oilRoom = 0, metalRoom = 0, goldRoom = 0;
    ResourceDataUtil::CalcCityMaxResource(city, cropRoom, steelRoom, oilRoom, metalRoom, goldRoom);
    const int64_t net =
        ResourceDataUtil::CalcCityTotalTaxes(city) - ResourceDataUtil::CalcCityTotalSalary(city);
    // The order of the rows is the order of the labels 1 to 6. The last row has no stock, and its
    // defaults of 0 and INT64_MAX keep it from ever counting as full.
    const struct {
        int64_t perHour, stock = 0, room = INT64_MAX;
    } rows[] = {{crop - ResourceDataUtil::CalcCropConsumeRate(city), city->crop, cropRoom},
                {steel, city->steel, steelRoom},
                {oil, city->oil, oilRoom},
                {metal, city->metal, metalRoom},
                {net, city->gold, goldRoom},
                {rules().calculatePopulationAddtion()}};
    for (int label = 1; const auto& [perHour, stock, room] : rows) {
        // The mark of a full store has the label's number plus 10, so oil uses 3 and 13.
        productionPanel.optional(10 + label).show(stock >= room);
        productionPanel[label++].text(gain(perHour)).color(stockColor(stock >= room));
    }
    showOnly(productionPanel);
}
