#include "game/ui/city/UI_NewBuildMenu.h"

#include "engine/engine.h"
#include "game/data/LangTable.h"
#include "game/data/QV7GameDataSys.h"
#include "game/data/QV7UserDataSys.h"
#include "game/data/UI_DataSimulate.h"
#include "game/data/UserCity.h"
#include "game/ui/GraySprite.h"
#include "game/ui/HUD.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/figures/needs.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/kit/lesson.h"
#include "game/ui/tutorial/UI_Guide.h"

#include <algorithm>

using namespace eng::act;

namespace {

constexpr int LastTab = 3, HighlightTag = 6;

// A city has many dwellings and arms factories, and one of each other kind.
bool manyAllowed(int series) { return series == series::Dwelling || series == series::ArmsFactory; }

std::vector<int> buildingsOn(int tab, const UserCity& city) {
    using enum series::Series;
    static const std::vector<int> tabs[] = {{Dwelling, Farm, Steelworks, Refinery, AluminiumWorks, Warehouse},
                                            {Headquarters, Club, ArmsFactory, Quartermaster, Laboratory},
                                            {Hospital, Embassy, Airfield, RailDepot}};
    std::vector<int> kinds = tabs[tab - 1];
    const GameCity* site = QV7GameDataSys::GetInstance()->GetGameCityByID(city.templateId);
    if (tab == LastTab && site && (site->citytype == 2 || site->citytype == 3))
        kinds.push_back(Dockyard); // by the water
    return kinds;
}

// Those that stand and those that are begun.
int countOf(int series, const UserCity& city) {
    const auto begun = [&](const _timer& timer) {
        return timer.kind == TimerBuild && timer.para1 == series * 100 + 1;
    };
    constexpr int Fixed = 2;
    const auto same = std::ranges::count(city.buildingList, series, &UserBuilding::series);
    const auto standing = manyAllowed(series) ? int(city.buildingList.size()) - Fixed : int(same);
    return standing + int(std::ranges::count_if(city.timerList, begun));
}

} // namespace

void UI_NewBuildMenu::initcontrols() {
    list = root->need<eng::ScrollView>("1000");
    model = list->need<eng::Widget>("10000");
    root->onTouch(this, &UI_NewBuildMenu::touchlayout);
    onTap(root->need<eng::Widget>("#close"), [this] { closemenu(); });
    for (const char* tab : {"1", "2", "3"})
        root->need<eng::Button>(tab)->onTouch(this, &UI_NewBuildMenu::touchimage);
}

void UI_NewBuildMenu::showbuildmenu() {
    if (show()) openTab(1);
}

void UI_NewBuildMenu::closemenu() { unload(); }

void UI_NewBuildMenu::openTab(int open) {
    for (int tab = 1; tab <= LastTab; ++tab)
        root->need<eng::Button>(std::to_string(tab).c_str())
            ->setLook(tab == open ? eng::Button::Bright : eng::Button::Normal);
    showitemsintype(open);
}

void UI_NewBuildMenu::touchimage(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    openTab(sender->tag());
    UI_Guide* guide = UI_Guide::getInstance();
    if (!guide->isguiding()) return;
    guide->finishguide();
    root->play(after(0.3f, [this] { showbuildingbyguideid(); }));
}

// -- The buildings of a tab

void UI_NewBuildMenu::showitemsintype(int tab) {
    list->removeChildren();
    const UserCity* city = QV7UserDataSys::GetInstance()->GetCurrentCity();
    if (!city) return;
    const std::vector<int> kinds = buildingsOn(tab, *city);
    const float width = model->size().w, pull = list->size().w / 10;
    list->setInnerSize({width * float(kinds.size()), list->size().h});
    list->setBounceMargin(pull, pull);
    list->setInnerPos({0, 0});
    for (size_t i = 0; i < kinds.size(); ++i) {
        eng::Widget* entry = model->clone();
        entry->setTag(kinds[i] * 100 + 1);
        entry->setPos({width * float(i), model->pos().y});
        entry->setVisible(true);
        entry->onTouch(this, &UI_NewBuildMenu::touchlayout);
        list->addChild(entry);
        const GameBuilding* building = QV7GameDataSys::GetInstance()->GetGameBuildingByID(entry->tag());
        if (building) fillEntry(entry, *building, *city);
        entry->play(seq({wait(0.05f * float(i)), moveBy(0.2f, {0, 10 - entry->pos().y})}));
    }
}

void UI_NewBuildMenu::fillEntry(eng::Widget* entry, const GameBuilding& building, const UserCity& city) {
    const int limit = manyAllowed(building.series) ? 30 : 1;
    const int count = std::min(countOf(building.series, city), limit);
    const bool open = count < limit;
    entry->setTouch(open);
    entry->need<eng::Label>("2")->setText(building.bname);
    entry->need<eng::Label>("3")->setText(
        open ? CommmonOp::LeftTimeToString(
                   int64_t(UI_DataSimulate::getInstance()->countbuildtime(building.bid)))
             : LangTable::getInstance()->getString("tech", "cantbuild"));
    auto* number = entry->need<eng::Label>("4");
    number->setText(std::to_string(count) + "/" + std::to_string(limit));
    number->setColor(open ? EnoughColor : ShortColor);
    entry->need<eng::Label>("5")->setText(building.bdesc);
    SetBuildIcon(entry->need<eng::ImageView>("1"), "building/1-" + building.bimage, !open);
    fillCells(entry->need<eng::Widget>("100"), building, city);
    if (!manyAllowed(building.series)) return;
    auto* picture = entry->need<eng::Widget>("1"); // the list would cut an arrow at the entry's corner
    picture->setZ(picture->z() + 1);
    lesson::pointAt(picture, "guide63");
}

void UI_NewBuildMenu::SetBuildIcon(eng::ImageView* image, const std::string& picture, bool grey) {
    image->cover(grey ? GraySprite::create(picture) : eng::make<eng::Sprite>(picture));
}

// Two cells a row: what must stand first, then on a new row the price. Four needs are set apart by an empty
// row.
void UI_NewBuildMenu::fillCells(eng::Widget* cells, const GameBuilding& building, const UserCity& city) {
    auto* cellModel = cells->need<eng::ImageView>("10000");
    const eng::Size room = cells->size();
    const float rowHeight = cellModel->size().h + 10;
    int used = 0;
    const auto write = [&](const std::vector<Need>& needs) {
        used = used == 4 ? 6 : used + used % 2;
        for (const Need& need : needs) {
            auto* icon = static_cast<eng::ImageView*>(cellModel->clone());
            icon->setPos({room.w / 2 * float(used % 2), room.h - rowHeight * float(used / 2)});
            icon->setVisible(true);
            cells->addChild(icon);
            need.write(icon, icon->need<eng::Label>("1"));
            ++used;
        }
    };
    write(needsOf(building));
    write(priceOf(building, city));
}

// An entry, or all that is round them.
void UI_NewBuildMenu::touchlayout(eng::Widget* sender, int event) {
    if (sender == root) {
        if (event == eng::Ended) closemenu();
        return;
    }
    if (event != eng::Moved) sender->child<eng::Widget>(HighlightTag)->setVisible(event == eng::Began);
    if (event != eng::Ended || !UI_DataSimulate::getInstance()->CheckCityBuildList()) return;
    if (UI_Guide* guide = UI_Guide::getInstance(); guide->isguiding()) {
        static constexpr int later[] = {14, 18, 22, 27}; // these steps end with the building's order
        if (!std::ranges::count(later, guide->getguideid())) guide->finishguide();
        HUD::getInstance()->doinguidemode();
    }
    UI_City::getInstance()->buildnewbuilding(sender->tag());
    lesson::touched(sender->need<eng::Widget>("1"), "guide63");
    closemenu();
}

void UI_NewBuildMenu::showbuildingbyguideid() {
    if (!root) return;
    list->setDir(eng::ScrollView::None);
    UI_Guide* guide = UI_Guide::getInstance();
    const int step = guide->getguideid();
    if (step == 27) list->setInnerPos({list->size().w - list->innerSize().w, 0});
    static const std::map<int, int> entries = {
        {2, 10201}, {14, 10301}, {18, 10501}, {22, 10401}, {27, 10701}};
    const auto entry = entries.find(step);
    if (entry != entries.end()) return guide->showguide(list->child<eng::Widget>(entry->second));
    if (step == 13 || step == 17 || step == 21 || step == 26) guide->showguide(root->need<eng::Widget>("2"));
}
