// The tabs, the city's figures and its tax.
#include "game/ui/city/UI_Government.h"

#include "game/data/ResourceDataUtil.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_NumberPad.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/steps.h"

namespace {

// Tags by which the layout's buttons are found; they have to match the layout, unlike Page, which
// counts the tabs from zero.
enum Tab { OfficersTab = 40000, WoundedTab = 70000, CityTab = 80000 };
enum Row { Crop = 100, Steel = 200, Oil = 300, Metal = 400, Gold = 500, People = 600 };

// The sign is written apart from the digits, so the number itself must lose its own: 120 gives "+
// 120", -120 gives "- 120" and zero gives "+ 0".
std::string gain(int64_t amount) { return (amount < 0 ? "- " : "+ ") + std::to_string(std::abs(amount)); }
// Expects the cost as a positive number; a negative one would come out with two minus signs.
std::string loss(int64_t amount) { return "- " + std::to_string(amount); }
std::string percentText(int64_t percent) { return std::to_string(percent) + "%"; }
std::string trend(int64_t towards) {
    return text("tech", towards > 0 ? "up" : towards < 0 ? "down" : "hold");
}

// Fills the three labels that goods, gold and people have in common. Only the third differs in
// meaning: what is made, the tax rate, or the number of free people.
void showStore(View row, int64_t stock, int64_t limit, const std::string& third) {
    row[1].text(stock);
    row[2].text(limit);
    row[3].text(third);
}

void showGoods(View rows, const UserCity& city) {
    // Both start at zero and are filled by the two calls below through their arguments.
    struct {
        int64_t crop, steel, oil, metal, gold;
    } made{}, limit{};
    ResourceDataUtil::CalcResourceProduceRate(&city, made.crop, made.steel, made.oil, made.metal);
    ResourceDataUtil::CalcCityMaxResource(&city, limit.crop, limit.steel, limit.oil, limit.metal, limit.gold);
    showStore(rows[Crop], city.crop, limit.crop, gain(made.crop));
    showStore(rows[Steel], city.steel, limit.steel, gain(made.steel));
    showStore(rows[Oil], city.oil, limit.oil, gain(made.oil));
    showStore(rows[Metal], city.metal, limit.metal, gain(made.metal));
    showStore(rows[Gold], city.gold, limit.gold, percentText(city.tax));

    const int64_t eaten = ResourceDataUtil::CalcCropConsumeRate(&city);
    rows[Crop][4].text(loss(eaten));
    // The balance may fall below zero, which gain can write: 300 made and 450 eaten show as "-
    // 150".
    rows[Crop][5].text(gain(made.crop - eaten));

    const int64_t taxes = ResourceDataUtil::CalcCityTotalTaxes(&city);
    const int64_t salaries = ResourceDataUtil::CalcCityTotalSalary(&city);
    rows[Gold][4].text(gain(taxes));
    rows[Gold][5].text(loss(salaries));
    rows[Gold][6].text(gain(taxes - salaries));
}

// The head counts come from rules(), which is told no city, while the limit, the support and the
// tax come from the one passed in.
void showPeople(View row, const UserCity& city) {
    const int64_t free = rules().calculatefreepopulation(), all = rules().countcitycurrentpopulation();
    const int64_t limit = ResourceDataUtil::CalcCityMaxPopulation(&city);
    showStore(row, all, limit, std::to_string(free));
    row[4].text(all - free);
    // The people move towards the share of the limit that support allows. With a limit of 1000,
    // support of 80 and 700 people, 800 - 700 is above zero, so the arrow points up.
    row[5].text(trend(limit * city.support / 100 - all));
    row[6].text(rules().calculatePopulationAddtion());
    row[7].text(percentText(rules().calculatepopulationadditionbywild()));
    row[8].text(city.support);
    // Support moves towards 100 less the tax: at a tax of 30 it rises while below 70, holds at 70
    // and falls above it.
    row[9].text(trend(100 - city.tax - city.support));
}

} // namespace

void UI_Government::initcontrols() {
    initCityPage();
    initOfficersPage();
    initWoundedPage();
    // The tabs stand in the order of enum Page, as showMenu opens one by that number.
    tabs = Tabs({{ui[CityTab], [this] { ShowCityInfo(); }, ui[20000]},
                 {ui[OfficersTab],
                  [this] {
                      if (currentCity() && !currentCity()->officerIdList.empty())
                          lesson::show(step::GoodMayor);
                      lesson::touched(ui[OfficersTab], step::OfficersTab);
                      ShowCityOfficer();
                  },
                  ui[10000]},
                 {ui[WoundedTab],
                  [this] {
                      ShowWound();
                      lesson::show(step::Wounded);
                  },
                  ui["#wounded"]}});
}

void UI_Government::showMenu() {
    UI_Commonbg::getInstance()->showmenubg(FrameGovernment);
    show();
    lesson::show(step::Government);
    // The menu can open without a HUD, and then there is no button to report to the tutorial.
    if (const HUD* hud = HUD::existing())
        lesson::touched(hud->control(HUD::Government), step::GovernmentButton);
    if (currentCity() && !currentCity()->officerIdList.empty())
        lesson::pointAt(ui[OfficersTab], step::OfficersTab);
    tabs.open(CityPage);
}

void UI_Government::closeMenu() { unload(); }

// -- The figures

void UI_Government::initCityPage() {
    const View page = ui[20000];
    figures = page[1000];
    for (const auto& [row, about] :
         {std::pair{Crop, 5}, {Steel, 7}, {Oil, 6}, {Metal, 8}, {Gold, 9}, {People, 10}})
        figures[row][10].onTap([about = about] { UI_Info::getInstance()->showinfo(about); });

    page[10].onTap([this] { ShowTaxMenu(); });
    taxPanel = page[5000];
    taxPanel["#close"].onTap([this] { showTaxPanel(false); });
    // Slider and number pad both end in OnLabelChanged, so the button that sends the order finds
    // the latest choice in tax, whichever was used.
    taxPanel[3].onSlide([this](int percent) { OnLabelChanged(percent); });
    taxPanel[5].onTap([this] {
        UI_NumberPad::getInstance()->onclicknumberinputcontrolls(
            {}, [this](int64_t percent) { OnLabelChanged(percent); }, 100, 0);
    });
    taxPanel[4].onTap([this] {
        showTaxPanel(false);
        // City and percentage are copied at the tap, so a later change on the page doesn't alter
        // this order.
        order([city = currentCityId(), percent = tax] { return hub().DoSetCityTax(city, percent); });
    });
}

void UI_Government::ShowCityInfo() const {
    const UserCity* city = currentCity();
    if (!city) return;
    showPeople(figures[People], *city);
    showGoods(figures, *city);
}

void UI_Government::OnTaxChanged() { ShowCityInfo(); }

// The officers' tab stands above the page for its lesson's arrow, but not above the panel's shade.
void UI_Government::showTaxPanel(bool shown) const {
    taxPanel.show(shown);
    ui[OfficersTab]->setZ(shown ? 0 : 2);
}

void UI_Government::ShowTaxMenu() {
    if (!currentCity()) return;
    // Starts from the tax in force, which drops a value chosen earlier but not sent.
    OnLabelChanged(currentCity()->tax);
    showTaxPanel(true);
    UI_Commonbg::popUp(taxPanel);
}

// Keeps the number, the labels and the slider in step. The yield is multiplied before it is
// divided, so little is lost to rounding: 7 percent of 150 people gives 1050 / 100 = 10.
void UI_Government::OnLabelChanged(int64_t percent) {
    constexpr int Bearable = 50;
    tax = int(percent);
    taxPanel[1].text(percent * rules().countcitycurrentpopulation() / 100);
    taxPanel[2].text(percentText(percent));
    taxPanel[3].percent(percent);
    // The mark appears from 51 percent on; 50 itself is still borne.
    taxPanel[6].show(percent > Bearable);
}
