/*
 * Decides which buttons the player may use, lists the work that runs in the city and leads through
 * the numbered tutorial. The first is checked every second, the list is rebuilt with each refresh
 * of the stocks. In the tutorial doinguidemode() acts on the current step; where a tool or the
 * build menu must be pointed at, it waits a moment and leaves that to doinguidemodecallback().
 */
#include "game/data/formulas/works.h"
#include "game/data/kinds.h"
#include "game/ui/HUD.h"

#include "game/intel/IntelligenceSystem.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_NewBuildMenu.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/UIMarch.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/functions.h"

#include <algorithm>

using namespace eng::act;

// -- What the player has learnt to use

void HUD::CheckAllHUDControllsEnable() {
    if (!ui) return;
    // Kept from before the loop, so that closeUpSystem() runs only when Policies has really
    // changed and not every second.
    const bool knewPolicies = control(Policies)->enabled();
    for (const function::Way& way : function::all())
        if (way.button && way.button != GoldShop)
            control(way.button)->setEnabled(self().checkHelpInfo(way.function));
    if (control(Policies)->enabled() != knewPolicies) closeUpSystem();
    const UserCity* shown = ::currentCity();
    // Depends on a building in the current city and not on what was learnt, which is why the loop
    // above leaves it out.
    control(GoldShop)->setEnabled(shown && shown->findBuilding(series::Quartermaster));

    // The buildings' buttons stand in a row, without gaps for the others.
    const View first = control(Government);
    const float step = first->size().w * first->scale() + 5;
    constexpr int Foremost = 10;
    first->setZ(Foremost);
    int place = 0;
    for (int tag : {Club, Headquarters, ArmyFactory, TechCenter, Wall, GoldShop, Group}) {
        if (!control(tag)->enabled()) continue;
        // Only enabled buttons move the place on. With a width of 100 at a scale of 0.8 the step
        // is 85: if Club and ArmyFactory are enabled but Headquarters isn't, they stand 85 and 170
        // from the first.
        control(tag)->setPos(first->pos() + eng::Point{step * float(++place), 0});
        control(tag)->setZ(Foremost - place); // a lesson's arrow reaches over the right neighbour
    }
}

// -- The work that runs in the city

void HUD::SetTimerList() {
    constexpr int RowHeight = 35, Top = 990;
    const UserCity* shown = city();
    if (!ui || !shown) return;
    const auto countTimers = [](const std::list<_timer>& timers, auto fits) {
        return int(std::ranges::count_if(timers, fits));
    };
    const auto houses = [&](int kind) {
        return int(std::ranges::count(shown->buildingList, kind, &UserBuilding::series));
    };
    const int buildings = int(shown->buildingList.size());
    const int building = countTimers(shown->timerList, [](const _timer& t) { return t.kind == TimerBuild; });
    // Training of defences is left out, and so is an army that the table doesn't know.
    const int training = countTimers(shown->timerList, [](const _timer& t) {
        const GameArmy* army = tables().GetGameArmyByID(int32_t(t.para1));
        return t.kind == TimerTrain && army && army->atype != unit::Defence;
    });
    const auto researchHere = [&](const _timer& t) {
        return t.kind == TimerResearch && t.para2 == shown->id;
    };
    // Research may be listed with the city or with the player; in both lists only the one whose
    // para2 is this city counts.
    const int research =
        countTimers(shown->timerList, researchHere) + countTimers(self().getTechTimerList(), researchHere);
    const int factories = houses(series::ArmsFactory);

    const struct {
        int label;
        bool isShown;
        int count, limit;
    } rows[] = {{4, research || houses(series::Laboratory), research, 1},
                {3, training || factories, training, factories},
                {2, true, building, rules().GetCityBuildListNum()},
                {1, buildings > 0, buildings, formulas::MostBuildings}};
    const View list = control(Work);
    int count = 0; // from the bottom
    for (const auto& row : rows) {
        const View label = list[row.label];
        label.show(row.isShown);
        label.text(shareText(row.count, row.limit));
        // Hidden rows take no place. With only the last two shown they lie at 5 and 40, the list
        // is 75 high and is placed at 915, so position and height always add up to 990 and the
        // list grows downwards.
        if (row.isShown) label->setPos({label->pos().x, float(RowHeight * count++ + 5)});
    }
    const float height = float(RowHeight * count + 5);
    list->setSize({240, height});
    list->setPos({245, Top - height});
}

// -- The numbered tutorial points at the display

void HUD::doinguidemode() {
    if (!ui) return;
    UI_Guide* lessons = UI_Guide::getInstance();
    UI_City* view = UI_City::getInstance();
    const int step = lessons->getguideid();
    // Mining only carries the delay of 0.3 seconds; the button itself has no part in the lesson.
    const auto goOn = [this] { control(Mining)->play(after(0.3f, [this] { doinguidemodecallback(); })); };
    const auto manage = [&](int building) {
        view->selectedId = building;
        view->buildmanager(view->selectedBuilding);
        goOn();
    };
    switch (step) {
    case 1:
    case 12:
    case 16:
    case 20:
    case 25: return lessons->showguide(control(Build));
    case 4: return lessons->showguide(control(Quests));
    case 11:
        // The assignment is meant: the building found becomes the selected one, and without it the
        // step stops here. Steps 15 and 19 go on with the building that is selected already.
        if (!(view->selectedBuilding = view->placedBuilding(10101))) return;
        return manage(10101);
    case 15: return manage(10301);
    case 19: return manage(10501);
    case 61: lessons->showguide(control(ToMap)); return lessons->finishguide();
    case 62: return UIMarch::getInstance()->startwithhistorymode();
    case 69:
        if (IntelligenceSystem* reports = IntelligenceSystem::GetInstance()) reports->onTutorialMarchBegin();
        return speedUpLesson();
    case 79: return lessons->showguide(control(ToCity));
    case 88: return lessons->finishguide();
    }
    static const std::map<int, int> houses = {{7, 10201},  {9, 10101},  {28, 10401},
                                              {41, 10301}, {52, 10501}, {80, 10701}};
    if (const auto house = houses.find(step); house != houses.end()) {
        eng::Widget* building = view->placedBuilding(house->second);
        if (!building) return;
        lessons->showguide(building);
        return lessons->finishguide();
    }
    // These steps do nothing but wait for the callback. A new step handled there must be added
    // here too, unless it goes through manage() as 11, 15 and 19 do; otherwise it never gets
    // there.
    static constexpr int later[] = {2, 3, 8, 10, 13, 14, 17, 18, 21, 22, 24, 26, 27, 29, 42, 53, 81};
    if (std::ranges::count(later, step)) goOn();
}

void HUD::doinguidemodecallback() {
    const auto point = [this](int tag) { UI_Guide::getInstance()->showguide(tool(tag)); };
    // The step is read again after the wait, so if the tutorial has moved on meanwhile, the new
    // step counts.
    switch (UI_Guide::getInstance()->getguideid()) {
    case 2:
    case 13:
    case 17:
    case 21:
    case 26: return UI_NewBuildMenu::getInstance()->showbuildingbyguideid();
    case 3:
    case 8:
    case 10:
    case 14:
    case 18:
    case 22:
    case 27: return point(UpgradeTool);
    case 11:
    case 15:
    case 19:
    case 24: return point(SpeedUp);
    case 29:
    case 42:
    case 53:
    case 81: return point(EnterTool);
    }
}
