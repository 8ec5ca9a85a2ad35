#include "game/ui/HUDResourceBlockLayer.h"

#include "game/data/ResourceDataUtil.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/kit/kit.h"

using namespace eng::act;

static constexpr float SlideSeconds = 0.3f, Inset = 20;

// -- One sheet

void HUDResourceBlock::bind(View model, const char* name, float x) {
    window = View(model->clone()).show();
    window->setName(name);
    model.parent()->addChild(window.widget());
    sheet = window[100];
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

// -- Tax

void HUDResourceTaxChangeDialogue::bind(View dialogue) {
    panel = dialogue.hide();
    panel[3].onSlide([this](int percent) { SetRate(percent); });
    panel[4].onTap([this] { TouchTaxChangeApplyButton(); });
    panel[5]->onTouch(this, &HUDResourceTaxChangeDialogue::TouchTaxChangeInput);
}

void HUDResourceTaxChangeDialogue::SetRate(int percent) {
    constexpr int HighTax = 50;
    const int64_t people = rules().countcitycurrentpopulation();
    panel[2].text(std::to_string(percent) + "%");
    panel[1].text(people * percent / 100);
    panel[6].show(percent > HighTax);
    panel[3].percent(rate = percent);
}

void HUDResourceTaxChangeDialogue::TouchTaxChangeApplyButton() const {
    order([city = currentCityId(), rate = rate] { return hub().DoSetCityTax(city, rate); });
    setVisible(false);
}

void HUDResourceTaxChangeDialogue::TouchTaxChangeInput(eng::Widget* sender, int event) {
    if (event == eng::Began) UI_Commonbg::TouchWidget(sender);
    if (event == eng::Ended || event == eng::Cancelled) UI_Commonbg::TouchWidgetEnd(sender);
    if (event == eng::Ended)
        UI_NumberPad::getInstance()->onclicknumberinputcontrolls(
            {},
            [this](int64_t typed) {
                rate = int(typed);
                HUD::getInstance()->OnTaxLabelChanged();
            },
            100, 0);
}

// -- All sheets

void HUDResourceBlockLayer::initcontrols() {
    constexpr float ResourceBar = 80; // stays within reach
    ui->setSize({ui->size().w, ui->size().h - ResourceBar});
    ui.onTap([this] { HideAll(); });
    tax.bind(ui[5000]);

    const struct {
        int model;
        const char* name;
        float x;
    } places[None] = {{4000, "crop", 215},  {1000, "steel", 400}, {1000, "oil", 610},
                      {1000, "metal", 800}, {2000, "gold", 950},  {3000, "population", 1120}};
    for (int good = Crop; good < None; ++good) {
        HUDResourceBlock& block = blocks[size_t(good)];
        block.bind(ui[places[good].model], places[good].name, places[good].x);
        if (good == Gold)
            block.button().onTap([this] { tax.setVisible(true); });
        else if (good != Population)
            block.button().onTap([this] {
                HideAll();
                UI_Trade::getInstance()->showTrade(1);
            });
    }
}

void HUDResourceBlockLayer::showOnly(Good good) {
    if (good != None && !show()) return;
    tax.setVisible(false);
    if (good != None) RefreshInformation();
    for (int i = Crop; i < None; ++i) i == good ? blocks[size_t(i)].SlideDown() : blocks[size_t(i)].SlideUp();
    ui->setTouch(good != None);
}

void HUDResourceBlockLayer::HideAll() { showOnly(None); }

void HUDResourceBlockLayer::RefreshInformation() {
    const UserCity* city = currentCity();
    if (!ui || !city) return;
    struct {
        int64_t crop = 0, steel = 0, oil = 0, metal = 0, gold = 0;
    } made, room;
    ResourceDataUtil::CalcResourceProduceRate(city, made.crop, made.steel, made.oil, made.metal);
    ResourceDataUtil::CalcCityMaxResource(city, room.crop, room.steel, room.oil, room.metal, room.gold);
    const int64_t eaten = ResourceDataUtil::CalcCropConsumeRate(city);
    const int64_t salaries = ResourceDataUtil::CalcCityTotalSalary(city);
    const int64_t people = rules().countcitycurrentpopulation();
    const int64_t taxes = people * city->tax / 100;

    const auto fill = [this](Good good, std::initializer_list<int64_t> numbers) {
        int label = 0;
        for (int64_t number : numbers) blocks[good][++label].text(number);
    };
    fill(Crop, {city->crop, room.crop, made.crop, eaten, made.crop - eaten});
    fill(Steel, {city->steel, room.steel, made.steel});
    fill(Oil, {city->oil, room.oil, made.oil});
    fill(Metal, {city->metal, room.metal, made.metal});
    fill(Gold, {city->gold, room.gold, taxes, salaries, taxes - salaries});
    blocks[Gold][7].text(std::to_string(city->tax) + "%");
    if (!tax.isShown()) tax.SetRate(city->tax);
    showPeople(*city);

    constexpr int TradeLesson = 77;
    for (Good good : {Crop, Steel, Oil, Metal})
        blocks[good].button()->setEnabled(self().checkHelpInfo(TradeLesson));
}

void HUDResourceBlockLayer::showPeople(const UserCity& city) const {
    const int64_t people = rules().countcitycurrentpopulation(), free = rules().calculatefreepopulation();
    const int64_t room = ResourceDataUtil::CalcCityMaxPopulation(&city);
    const auto trend = [](int64_t change) {
        return text("tech", change > 0 ? "up" : change < 0 ? "down" : "hold");
    };
    const HUDResourceBlock& block = blocks[Population];
    block[1].text(people);
    block[2].text(room);
    block[3].text(free);
    block[4].text(trend(room * city.support / 100 - people));
    block[5].text(city.support);
    block[6].text(rules().calculatePopulationAddtion());
    block[7].text(std::to_string(rules().calculatepopulationadditionbywild()) + "%");
    block[8].text(people - free);
    block[9].text(trend(int64_t(100) - city.tax - city.support));
}
