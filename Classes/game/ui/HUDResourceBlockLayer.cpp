#include "game/ui/HUDResourceBlockLayer.h"

#include "engine/engine.h"
#include "game/data/LangTable.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/ResourceDataUtil.h"
#include "game/data/UI_DataSimulate.h"
#include "game/data/UserSelfInfo.h"
#include "game/net/CMainLoop.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/dialogs/UI_NumberPad.h"

using namespace eng::act;

static constexpr float SlideSeconds = 0.3f, Inset = 20;

// -- One sheet

void HUDResourceBlock::bind(eng::Widget* root, const char* model, const char* name, float x) {
    eng::Widget* from = root->need<eng::Widget>(model);
    window = from->clone();
    window->setName(name);
    window->setVisible(true);
    root->addChild(window);
    sheet = window->need<eng::Widget>("100");
    sheet->setPos({Inset, sheet->size().h + 5});
    isDown = false;
    SetPosition(x);
}

void HUDResourceBlock::SetPosition(float x) {
    constexpr float BarEdge = 1010;
    window->setPos({x, BarEdge - window->size().h});
}

void HUDResourceBlock::SlideDown() {
    if (isDown) return;
    isDown = true;
    sheet->stop();
    sheet->play(moveTo(SlideSeconds, {Inset, 0}));
}

void HUDResourceBlock::SlideUp() {
    if (!isDown) return;
    isDown = false;
    sheet->stop();
    sheet->play(moveTo(SlideSeconds, {Inset, sheet->size().h + 5}));
}

void HUDResourceBlock::write(int label, const std::string& text) const {
    sheet->need<eng::Label>(std::to_string(label).c_str())->setText(text);
}

eng::Widget* HUDResourceBlock::button() const { return sheet->child<eng::Widget>(6); }

// -- Tax

void HUDResourceTaxChangeDialogue::bind(eng::Widget* dialogue) {
    panel = dialogue;
    panel->setVisible(false);
    slider = panel->need<eng::Slider>("3");
    slider->onSlide([this](eng::Widget*, int) { SetRate(slider->percent()); });
    panel->need<eng::Widget>("4")->onTouch([this](eng::Widget*, int event) {
        if (event == eng::Ended) TouchTaxChangeApplyButton();
    });
    panel->need<eng::Widget>("5")->onTouch(
        [this](eng::Widget* sender, int event) { TouchTaxChangeInput(sender, event); });
}

void HUDResourceTaxChangeDialogue::setVisible(bool visible) const { panel->setVisible(visible); }

bool HUDResourceTaxChangeDialogue::isShown() const { return panel->visible(); }

void HUDResourceTaxChangeDialogue::SetRate(int percent) const {
    constexpr int HighTax = 50;
    const int64_t people = UI_DataSimulate::getInstance()->countcitycurrentpopulation();
    panel->need<eng::Label>("2")->setText(std::to_string(percent) + "%");
    panel->need<eng::Label>("1")->setText(std::to_string(people * percent / 100));
    panel->need<eng::Widget>("6")->setVisible(percent > HighTax);
    slider->setPercent(percent);
}

void HUDResourceTaxChangeDialogue::OnLabelChanged() const {
    if (panel) SetRate(atoi(panel->need<eng::Label>("2")->text().c_str()));
}

void HUDResourceTaxChangeDialogue::TouchTaxChangeApplyButton() const {
    hub().DoSetCityTax(QV7UserDataSys::GetInstance()->GetSelfInfo()->currentCityId, slider->percent());
    UI_Mask::getInstance()->showbigmask();
    setVisible(false);
}

void HUDResourceTaxChangeDialogue::TouchTaxChangeInput(eng::Widget* sender, int event) const {
    if (event == eng::Began) UI_Commonbg::TouchWidget(sender);
    if (event == eng::Ended || event == eng::Cancelled) UI_Commonbg::TouchWidgetEnd(sender);
    if (event == eng::Ended)
        UI_NumberPad::getInstance()->onclicknumberinputcontrolls(
            panel->need<eng::Label>("2"), [](int64_t) { HUD::getInstance()->OnTaxLabelChanged(); }, 100, 0);
}

// -- All sheets

void HUDResourceBlockLayer::initcontrols() {
    constexpr float ResourceBar = 80; // stays within reach
    root->setSize({root->size().w, root->size().h - ResourceBar});
    onTap(root, [this] { HideAll(); });
    tax.bind(root->need<eng::Widget>("5000"));

    const struct {
        const char *model, *name;
        float x;
    } places[None] = {{"4000", "crop", 215},  {"1000", "steel", 400}, {"1000", "oil", 610},
                      {"1000", "metal", 800}, {"2000", "gold", 950},  {"3000", "population", 1120}};
    for (int good = Crop; good < None; ++good) {
        HUDResourceBlock& block = blocks[size_t(good)];
        block.bind(root, places[good].model, places[good].name, places[good].x);
        if (good == Gold)
            onTap(block.button(), [this] { tax.setVisible(true); });
        else if (good != Population)
            onTap(block.button(), [this] {
                HideAll();
                UI_Trade::getInstance()->showTrade(1);
            });
    }
}

void HUDResourceBlockLayer::showOnly(Good good) {
    if (good != None && !show()) return;
    if (!root) return;
    tax.setVisible(false);
    if (good != None) RefreshInformation();
    for (int i = Crop; i < None; ++i) i == good ? blocks[size_t(i)].SlideDown() : blocks[size_t(i)].SlideUp();
    root->setTouch(good != None);
}

void HUDResourceBlockLayer::HideAll() { showOnly(None); }

void HUDResourceBlockLayer::RefreshInformation() {
    const UserSelfInfo& self = *QV7UserDataSys::GetInstance()->GetSelfInfo();
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    if (!root || !city) return;
    struct {
        int64_t crop = 0, steel = 0, oil = 0, metal = 0, gold = 0;
    } made, room;
    ResourceDataUtil::CalcResourceProduceRate(city, made.crop, made.steel, made.oil, made.metal);
    ResourceDataUtil::CalcCityMaxResource(city, room.crop, room.steel, room.oil, room.metal, room.gold);
    const int64_t eaten = ResourceDataUtil::CalcCropConsumeRate(city);
    const int64_t salaries = ResourceDataUtil::CalcCityTotalSalary(city);
    const int64_t people = UI_DataSimulate::getInstance()->countcitycurrentpopulation();
    const int64_t taxes = people * city->tax / 100;

    const auto fill = [this](Good good, std::initializer_list<int64_t> numbers) {
        int label = 0;
        for (int64_t number : numbers) blocks[good].write(++label, number);
    };
    fill(Crop, {city->crop, room.crop, made.crop, eaten, made.crop - eaten});
    fill(Steel, {city->steel, room.steel, made.steel});
    fill(Oil, {city->oil, room.oil, made.oil});
    fill(Metal, {city->metal, room.metal, made.metal});
    fill(Gold, {city->gold, room.gold, taxes, salaries, taxes - salaries});
    blocks[Gold].write(7, std::to_string(city->tax) + "%");
    if (!tax.isShown()) tax.SetRate(city->tax);
    showPeople(*city);

    constexpr int TradeLesson = 77;
    for (Good good : {Crop, Steel, Oil, Metal})
        blocks[good].button()->setEnabled(self.checkHelpInfo(TradeLesson));
}

void HUDResourceBlockLayer::showPeople(const UserCity& city) const {
    UI_DataSimulate* rules = UI_DataSimulate::getInstance();
    const int64_t people = rules->countcitycurrentpopulation(), free = rules->calculatefreepopulation();
    const int64_t room = ResourceDataUtil::CalcCityMaxPopulation(&city);
    const auto trend = [](int64_t change) {
        return LangTable::getInstance()->getString("tech", change > 0 ? "up" : change < 0 ? "down" : "hold");
    };
    const HUDResourceBlock& block = blocks[Population];
    block.write(1, people);
    block.write(2, room);
    block.write(3, free);
    block.write(4, trend(room * city.support / 100 - people));
    block.write(5, city.support);
    block.write(6, rules->calculatePopulationAddtion());
    block.write(7, std::to_string(rules->calculatepopulationadditionbywild()) + "%");
    block.write(8, people - free);
    block.write(9, trend(100 - city.tax - city.support));
}
