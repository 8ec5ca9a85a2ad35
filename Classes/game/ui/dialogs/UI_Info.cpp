#include "game/ui/dialogs/UI_Info.h"

#include "engine/engine.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/ResourceDataUtil.h"
#include "game/data/UI_DataSimulate.h"
#include "game/data/UserSelfInfo.h"
#include "game/ui/kit/CommmonOp.h"

#include <cmath>

void UI_Info::initcontrols() {
    textPanel = root->need<eng::Widget>("1");
    diamondPanel = root->need<eng::Widget>("1000");
    productionPanel = root->need<eng::Widget>("2000");
    onTap(root, [this] { closemenu(); });
}

void UI_Info::closemenu() { unload(); }

void UI_Info::showinfo(int kind) {
    if (!show()) return;
    if (kind == Diamonds) return showDiamondInfo();
    if (kind == Production) return showProduceInfo();
    const GameWiki* page = QV7GameDataSys::GetInstance()->GetGameWikiByID(kind);
    page ? showText(page->cont1) : closemenu();
}

void UI_Info::showOnly(eng::Widget* panel) {
    for (eng::Widget* other : {textPanel, diamondPanel, productionPanel}) other->setVisible(false);
    CommmonOp::ShowSmallLayoutCommon(panel);
}

// The panel grows with the text: enough for letters as wide as high, with some air between the lines.
void UI_Info::showText(const std::string& text) {
    constexpr float Letters = 40, Margin = 20;
    showOnly(textPanel);
    const float width = textPanel->size().w - Margin;
    float lines = float(CommmonOp::getRealCharacterNumInString(text)) * Letters / (width - 4);
    lines += std::ceil(lines / 2.5f);
    auto* words = textPanel->need<eng::Label>("#words");
    words->setFontSize(Letters);
    words->setArea({width - 2 * Margin, lines * Letters});
    words->setText(text);
    textPanel->setSize({width + Margin, lines * Letters + Margin});
}

static void write(eng::Widget* panel, int tag, const std::string& text) {
    panel->need<eng::Label>(std::to_string(tag).c_str())->setText(text);
}

void UI_Info::showDiamondInfo() {
    const UserSelfInfo& self = *QV7UserDataSys::GetInstance()->GetSelfInfo();
    write(diamondPanel, 2, std::to_string(self.getPlayerUnbindingMoney()));
    write(diamondPanel, 3, std::to_string(self.getPlayerBindingMoney()));
    showOnly(diamondPanel);
}

static std::string gain(int64_t perHour) {
    return (perHour < 0 ? "- " : "+ ") + std::to_string(std::abs(perHour));
}

// What the taxes bring in an hour, before the officers are paid.
static int64_t taxOf(const UserCity* city) {
    const UI_DataSimulate* rules = UI_DataSimulate::getInstance();
    const float more = 100 + float(rules->calculatePolicyAdditionByType(PolicyGold)) +
                       rules->getCityOfficerResourceAddition() +
                       float(rules->calculateFamousCityAdditionByType(FamousGold));
    return int64_t(float(rules->countcitycurrentpopulation()) * float(city->tax) * more / 100 / 100);
}

void UI_Info::showProduceInfo() {
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    if (!city) return closemenu();
    int64_t crop = 0, steel = 0, oil = 0, metal = 0;
    ResourceDataUtil::CalcResourceProduceRate(city, crop, steel, oil, metal);
    const int64_t perHour[] = {crop - ResourceDataUtil::CalcCropConsumeRate(city),
                               steel,
                               oil,
                               metal,
                               taxOf(city) - ResourceDataUtil::CalcCityTotalSalary(city),
                               UI_DataSimulate::getInstance()->calculatePopulationAddtion()};
    for (int i = 0; i < 6; ++i) write(productionPanel, i + 1, gain(perHour[i]));
    showOnly(productionPanel);
}
