/*
 * Shows the details of a city's stocks on sheets that slide down from the resource bar, and lets
 * the player choose a tax rate. The layer makes the sheets from templates in its layout, and
 * showOnly brings one down while the others go up. RefreshInformation works out the figures of the
 * current city and hands them to all sheets, open or not. The tax panel keeps a rate of its own,
 * which reaches the city only when it is applied.
 */
#include "game/ui/HUDResourceBlockLayer.h"

#include "game/data/ResourceDataUtil.h"
#include "game/data/kinds.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_Trade.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/figures/colors.h"
#include "game/ui/kit/kit.h"

using namespace eng::act;

static constexpr float SlideSeconds = 0.3f, Inset = 20;

// -- One sheet

void HUDResourceBlock::bind(View model, const char* name, float x) {
    // A copy, because steel, oil and metal are all made from the same template.
    window = View(model->clone()).show();
    window->setName(name);
    model.parent()->addChild(window.widget());
    sheet = window[100];
    // Starts where SlideUp would leave it, to agree with isDown: a sheet 300 high waits at y 305.
    sheet->setPos({Inset, sheet->size().h + 5});
    isDown = false;
    SetPosition(x);
}

void HUDResourceBlock::SetPosition(float x) {
    constexpr float BarEdge = 1010;
    // Keeps the upper edge at 1010 whatever the height: a window 300 high is put at y 710.
    window->setPos({x, BarEdge - window->size().h});
}

// isDown tells where the sheet is heading, not that it has arrived. A second call is therefore
// ignored, and stop() ends an opposite slide that is still running.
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

void HUDResourceBlock::fill(std::initializer_list<int64_t> numbers) const {
    // Labels are numbered from 1, so the order of the numbers decides where each one appears.
    for (int label = 1; int64_t number : numbers) sheet[label++].text(number);
}

void HUDResourceBlock::markFull(int64_t stock, int64_t room) const {
    // Stock equal to the room already counts as full. Label 10 is looked up as optional, so a
    // sheet may do without it.
    sheet[1].color(stockColor(stock >= room));
    sheet.optional(10).show(stock >= room);
}

// -- What the sheets say

void HUDResourceBlockGeneral::show(int64_t stock, int64_t room, int64_t hourly) const {
    setTotal(stock);
    setMax(room);
    setProduce(hourly);
    markFull(stock, room);
}

void HUDResourceBlockCrop::show(const UserCity& city, int64_t room, int64_t hourly) const {
    const int64_t eaten = ResourceDataUtil::CalcCropConsumeRate(&city);
    // The last number is what remains after feeding and can be negative: 500 made and 620 eaten
    // give -120.
    fill({city.crop, room, hourly, eaten, hourly - eaten});
    markFull(city.crop, room);
}

void HUDResourceBlockGold::show(const UserCity& city, int64_t room) const {
    const int64_t taxes = ResourceDataUtil::CalcCityTotalTaxes(&city);
    const int64_t salaries = ResourceDataUtil::CalcCityTotalSalary(&city);
    fill({city.gold, room, taxes, salaries, taxes - salaries});
    sheet[7].text(std::to_string(city.tax) + "%");
    markFull(city.gold, room);
}

void HUDResourceBlockPopulation::show(const UserCity& city) const {
    const int64_t people = rules().countcitycurrentpopulation(), free = rules().calculatefreepopulation();
    const int64_t room = ResourceDataUtil::CalcCityMaxPopulation(&city);
    fill({people, room, free});
    // The share of the room that support allows, less the people there are: room 1000, support 80
    // and 750 people give 50, so the trend is up. Multiplying before dividing keeps the
    // whole-number division from losing the share.
    setTend(room * city.support / 100 - people);
    sheet[5].text(city.support);
    sheet[6].text(rules().calculatePopulationAddtion());
    sheet[7].text(std::to_string(rules().calculatepopulationadditionbywild()) + "%");
    sheet[8].text(people - free);
    setSupportTend(city);
}

static std::string trend(int64_t change) {
    return text("tech", change > 0 ? "up" : change < 0 ? "down" : "hold");
}

void HUDResourceBlockPopulation::setTend(int64_t change) const { sheet[4].text(trend(change)); }

void HUDResourceBlockPopulation::setSupportTend(const UserCity& city) const {
    // Support heads for 100 minus the tax. With a tax of 30, support of 65 rises, 70 holds and 75
    // falls.
    sheet[9].text(trend(int64_t(100) - city.tax - city.support));
}

// -- Tax

void HUDResourceTaxChangeDialogue::bind(View dialogue) {
    panel = dialogue.hide();
    panel[3].onSlide([this](int percent) { onSliderChanged(percent); });
    panel[4].onTap([this] { TouchTaxChangeApplyButton(); });
    panel[5]->onTouch(this, &HUDResourceTaxChangeDialogue::TouchTaxChangeInput);
}

// Only previews a rate: 2000 people at 30 percent show 600. The warning appears from 51 on, not at
// 50.
void HUDResourceTaxChangeDialogue::SetRate(int percent) {
    constexpr int HighTax = 50;
    const int64_t people = rules().countcitycurrentpopulation();
    panel[2].text(std::to_string(percent) + "%");
    panel[1].text(people * percent / 100);
    panel[6].show(percent > HighTax);
    // Stores the rate and moves the slider in one go, so that number, slider and the rate to be
    // applied agree.
    panel[3].percent(rate = percent);
}

void HUDResourceTaxChangeDialogue::TouchTaxChangeApplyButton() const {
    // City and rate are copied here, so a later change of either doesn't alter this request.
    order([city = currentCityId(), rate = rate] { return hub().DoSetCityTax(city, rate); });
    setVisible(false);
}

void HUDResourceTaxChangeDialogue::TouchTaxChangeInput(eng::Widget* sender, int event) {
    if (event == eng::Began) UI_Commonbg::TouchWidget(sender);
    // A cancelled touch must also undo the pressed look, but only a finished one opens the number
    // pad.
    if (event == eng::Ended || event == eng::Cancelled) UI_Commonbg::TouchWidgetEnd(sender);
    if (event == eng::Ended)
        UI_NumberPad::getInstance()->onclicknumberinputcontrolls(
            {},
            [this](int64_t typed) {
                // Stored first, because the call below makes the panel take up the new rate.
                rate = int(typed);
                HUD::getInstance()->OnTaxLabelChanged();
            },
            100, 0);
}

// -- All sheets

void HUDResourceBlockLayer::initcontrols() {
    constexpr float ResourceBar = 80; // stays within reach
    ui->setSize({ui->size().w, ui->size().h - ResourceBar});
    ui.onTap([this] { TouchLayout(); });
    tax.bind(ui[5000]);
    crop.bind(ui[4000], "crop", 215);
    steel.bind(ui[1000], "steel", 400);
    oil.bind(ui[1000], "oil", 610);
    metal.bind(ui[1000], "metal", 800);
    gold.bind(ui[2000], "gold", 950);
    population.bind(ui[3000], "population", 1120);
    gold.button().onTap([this] { TouchTaxChangeButton(); });
    for (const View& trade : {crop.button(), steel.button(), oil.button(), metal.button()})
        trade.onTap([this] { TouchTradeButton(); });
}

void HUDResourceBlockLayer::TouchTradeButton() {
    HideAll();
    UI_Trade::getInstance()->showTrade(1);
}

// Null means no sheet at all: every one slides up and the layer stops taking touches. If the layer
// can't be shown, nothing changes.
void HUDResourceBlockLayer::showOnly(const HUDResourceBlock* block) {
    if (block && !show()) return;
    // Comes before the refresh, which resets the rate to the city's own only while the tax panel
    // is hidden.
    tax.setVisible(false);
    if (block) RefreshInformation();
    HUDResourceBlock* const all[] = {&crop, &steel, &oil, &metal, &gold, &population};
    for (HUDResourceBlock* each : all) each == block ? each->SlideDown() : each->SlideUp();
    ui->setTouch(block);
}

void HUDResourceBlockLayer::HideAll() { showOnly(nullptr); }

void HUDResourceBlockLayer::RefreshInformation() {
    const UserCity* city = currentCity();
    if (!ui || !city) return;
    struct {
        int64_t crop = 0, steel = 0, oil = 0, metal = 0, gold = 0;
    } made, room;
    ResourceDataUtil::CalcResourceProduceRate(city, made.crop, made.steel, made.oil, made.metal);
    ResourceDataUtil::CalcCityMaxResource(city, room.crop, room.steel, room.oil, room.metal, room.gold);
    crop.show(*city, room.crop, made.crop);
    steel.show(city->steel, room.steel, made.steel);
    oil.show(city->oil, room.oil, made.oil);
    metal.show(city->metal, room.metal, made.metal);
    gold.show(*city, room.gold);
    population.show(*city);
    // While the panel is open the player may be choosing a rate, which a refresh must not
    // overwrite.
    if (!tax.isShown()) tax.SetRate(city->tax);

    for (const View& trade : {crop.button(), steel.button(), oil.button(), metal.button()})
        trade->setEnabled(self().checkHelpInfo(function::TradeAndPolicies));
}
