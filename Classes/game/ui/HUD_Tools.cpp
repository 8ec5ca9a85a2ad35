/*
 * Handles the tools beside the selected building and the ways into the buildings' screens.
 * showtools() picks the buttons for a mode and placeTools() puts them next to the building; a
 * touch goes through touchtoolsbutton() to useTool(), which acts on the selection kept by UI_City.
 * Many actions first ask resetstatus() and stop if it refuses. toolsShown remembers that the tools
 * are already out, so that they unfold once. The buttons of the management panel lead to
 * openBuilding(), as does the Enter tool by way of management().
 */
#include "game/ui/HUD.h"

#include "game/data/formulas/haste.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/city/UI_Accelerator.h"
#include "game/ui/city/UI_City.h"
#include "game/ui/city/UI_SpeedUp.h"
#include "game/ui/city/buildingScreens.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/dialogs/UI_Info.h"
#include "game/ui/dialogs/UI_Remind.h"
#include "game/ui/dialogs/UI_Warning.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/kit/kit.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/UI_NewGuide.h"
#include "game/ui/tutorial/functions.h"

#include <algorithm>

using namespace eng::act;
using namespace section;

namespace {

UI_City& view() { return *UI_City::getInstance(); }

// A building that stands has its level on it; one that is being placed doesn't.
bool stands(const eng::Widget* building) {
    // The level is the child whose tag is the building's own plus 2. A null building, a missing
    // level or a hidden one all count as not standing.
    const eng::Node* level = building ? building->child(building->tag() + 2) : nullptr;
    return level && level->visible();
}

} // namespace

// -- The tools beside a building

void HUD::showtools(int mode, eng::Widget* building) {
    if (!ui) return;
    tools.show();
    HideCityManageButtons();
    if (!building || !building->parent()) return;
    placeTools(building);

    // This looks at the building selected in UI_City, not at the one handed in, which only serves
    // for the place.
    const int undo = stands(view().selectedBuilding) ? DemolishTool : CancelTool;
    std::vector<int> offered; // in the order of their coming
    switch (mode) {
    case Managed: offered = {UpgradeTool, EnterTool, DemolishTool}; break;
    case ManagedWorking: offered = {SpeedUp, EnterTool, StopTool}; break;
    case Plain: offered = {UpgradeTool, undo}; break;
    case PlainWorking: offered = {SpeedUp, StopTool}; break;
    // An unknown mode leaves the buttons as they were and doesn't set toolsShown.
    default: return;
    }
    for (int tag :
         {int(EnterTool), int(UpgradeTool), int(StopTool), int(DemolishTool), int(CancelTool), int(SpeedUp)})
        tool(tag).show(std::ranges::count(offered, tag) > 0);
    for (int tag : offered) IntelligenceSystem::uncover(tool(tag));
    IntelligenceSystem::uncover(tool(AboutTool));

    // When the mode changes while the tools are out, the buttons are switched above but don't
    // unfold again.
    if (toolsShown) return;
    toolsShown = true;
    UI_Chat::getInstance()->Hide();
    for (size_t i = 0; i < offered.size(); ++i) {
        const View button = tool(offered[i]);
        // Each button starts from nothing, 0.1 seconds after the one before it, so the third waits
        // 0.2 seconds. It grows a little too large and then settles at its full size.
        button->setScale(0);
        button->play(
            seq({wait(0.1f * float(i)), both({fadeIn(0.3f), scaleTo(0.2f, 1.1f)}), scaleTo(0.1f, 1)}));
    }
}

void HUD::hidetools() {
    if (!ui) return;
    tools.hide();
    toolsShown = false;
    UI_Chat::getInstance()->Show();
    pointAtNewWays(); // the tools have closed the panel with their arrows
}

// On the building's right side, or on its left when it stands near the right edge of the screen.
void HUD::placeTools(eng::Widget* building) {
    constexpr float LastLeft = 1572, Widest = 500;
    const eng::Point at = building->worldPos();
    // The position is one on the screen, so the size has to be brought to the same scale: a width
    // of 200 at a zoom of 1.5 counts as 300. At x = 1400 the right edge is 1550 and the tools go
    // there; at x = 1450 it would be 1600, beyond 1572, and they go to the left edge at 1300. A
    // building wider than 500 before zooming gets them on itself instead.
    const float zoom = building->worldTransform().a;
    const eng::Size size{building->size().w * zoom, building->size().h * zoom};
    const bool leftSide = at.x + size.w / 2 > LastLeft, onIt = leftSide && building->size().w > Widest;
    if (onIt)
        tools->setPos(at + eng::Point{100, 0});
    else
        tools->setPos(at + eng::Point{leftSide ? -size.w / 2 : size.w / 2, -size.h / 4});
    // Enter lies on the side away from the building and About on the opposite one. The absolute
    // value keeps repeated calls from swapping them back, since the buttons keep their last
    // position.
    const float outwards = leftSide && !onIt ? -1 : 1;
    for (const auto& [tag, side] : {std::pair{EnterTool, outwards}, {AboutTool, -outwards}})
        tool(tag)->setPos({side * std::abs(tool(tag)->pos().x), tool(tag)->pos().y});
}

void HUD::MoveTools(eng::Widget* building) {
    if (building) placeTools(building);
}

// Hides the tools only for a while: toolsShown stays as it is and the chat isn't brought back, as
// hidetools() would do.
void HUD::SetToolsVisibleByBuildingMove(bool visible, eng::Widget* building) {
    tools.show(visible);
    if (visible) MoveTools(building);
}

void HUD::touchtoolsbutton(eng::Widget* sender, int event) {
    if (event == eng::Began) UI_Commonbg::TouchWidget(sender);
    if (event == eng::Ended || event == eng::Cancelled) UI_Commonbg::TouchWidgetEnd(sender);
    // A cancelled touch ends the pressed look above but must not use the tool.
    if (event == eng::Ended) useTool(sender->tag());
}

void HUD::useTool(int tag) {
    // The id holds the kind and, in its last two digits, the level: 10203 is kind 102 at level 3.
    const int building = view().selectedId, kind = building / 100;
    UI_Guide* lessons = UI_Guide::getInstance();
    switch (tag) {
    case EnterTool:
        if (!view().resetstatus()) return;
        hidetools();
        management();
        view().selectedBuilding = nullptr;
        if (lessons->isguiding()) lessons->finishguide();
        return;
    case UpgradeTool:
        // The next level is simply the next id: for 10205 the table is asked for 10206, and if
        // there is none, the building can't go higher.
        if (building % 100 > 1 && !tables().GetGameBuildingByID(building + 1)) // level 1 may be a new one
            return say(msg::HighestLevel);
        if (!view().resetstatus()) return;
        if (stands(view().selectedBuilding)) {
            UI_Accelerator* panel = UI_Accelerator::getInstance();
            panel->showupgradelayout(building);
            if (lessons->isguiding()) lessons->showguide(panel->getupgradebutton());
        } else {
            view().buildupgrade(false);
        }
        return hidetools();
    case StopTool:
        if (const _timer* work = view().selectedTimer())
            ask(msg::AskStopWork, [id = work->id] { view().stoptimer(id); });
        return;
    case DemolishTool:
        if (kind == series::Government) return say(msg::GovernmentStays, Information);
        if (kind == series::Wall) return say(msg::WallStays, Information);
        // Nothing is asked unless the building is found and both checks agree; the tools then
        // close while the question is still open.
        if (const UserBuilding* placed = view().getmanagebuilding();
            placed && rules().CheckBuildingIsWorking(placed) && view().resetstatus()) {
            ask(msg::AskPullDown, [id = placed->uniqueId] { view().dodegradebuilding(id); });
            hidetools();
        }
        return;
    case CancelTool:
        view().docancel();
        if (!view().resetstatus()) return;
        hidetools();
        view().selectedBuilding = nullptr;
        return;
    case AboutTool: return UI_Info::getInstance()->showinfo(kind);
    case SpeedUp:
        if (!tool(SpeedUp)[1].shown()) return DiamondConfirmCallback(); // it is free
        if (const _timer* work = view().selectedTimer())
            UI_SpeedUp::getInstance()->ShowMenu(
                UI_SpeedUp::Building, *work, [this] { DiamondConfirmCallback(); }, then::BuildingWork);
    }
}

void HUD::touchbuildbutton(eng::Widget*, int event) {
    if (event == eng::Ended) rules().CheckCityBuildList();
}

// Finishes the first construction that costs nothing to finish: the player isn't asked.
void HUD::speedUpLesson() {
    constexpr int ForTutorial = 8;
    const UserCity* shown = city();
    if (!shown) return;
    // The price depends on the time left, so a construction may become free only towards its end.
    // If none is free yet, nothing is ordered.
    const auto work = std::ranges::find_if(shown->timerList, [](const _timer& timer) {
        const int64_t left = UI_DataSimulate::remainingSeconds(timer.finish);
        return timer.kind == TimerBuild && !formulas::hastePrice(formulas::Work::Building, left);
    });
    if (work == shown->timerList.end()) return;
    UI_Accelerator::getInstance()->source = UI_Accelerator::FromCity;
    // The timer and the city are copied, so the order still means the same ones if the player
    // changes the city meanwhile.
    order([id = work->id, city = currentCity] {
        return hub().DoAccelerateTimer(id, ForTutorial, city, TimerBuild);
    });
}

// With the Cancel tool in sight this does just what touching it would do, so the building being
// placed is dropped in one way only.
void HUD::CancelBuildMode() {
    if (tools.shown() && tool(CancelTool).shown())
        useTool(CancelTool);
    else
        view().TouchHUDToCloseBuildMode();
}

void HUD::DiamondConfirmCallback() {
    if (!view().resetstatus()) return;
    UI_Accelerator::getInstance()->source = UI_Accelerator::FromCity;
    // The work is finished while the building is still selected; the selection is cleared only
    // afterwards.
    view().doaccelerate();
    hidetools();
    view().selectedBuilding = nullptr;
}

// Orders nothing itself, and unlike DiamondConfirmCallback() it keeps the building selected.
void HUD::ItemAccelerateBuildingCallBack() {
    if (!view().resetstatus()) return;
    UI_Accelerator::getInstance()->source = UI_Accelerator::FromCity;
    hidetools();
}

// -- The buildings' screens

void HUD::showWayTo(int kind) {
    // The kind must have an entry in function::all(), as the result is used without a test.
    // pointAtNewWays() takes its kinds from that same list.
    const auto way = std::ranges::find(function::all(), kind, &function::Way::series);
    lesson::pointAt(control(way->button), way->arrow);
    ShowCityManageButtons();
}

// Who left the game before he followed an arrow finds it again.
void HUD::pointAtNewWays() {
    for (const function::Way& way : function::all())
        if (way.series && self().checkHelpInfo(way.function) && !lesson::isDone(way.arrow))
            showWayTo(way.series);
    UI_NewGuide::getInstance()->pointBack();
}

void HUD::openBuilding(int kind, int64_t uniqueId) {
    for (const function::Way& way : function::all())
        if (way.series == kind) lesson::touched(control(way.button), way.arrow);
    openScreen(kind, uniqueId);
}

void HUD::management() {
    const UserBuilding* building = view().getmanagebuilding();
    if (!building) return;
    openBuilding(building->series(), building->uniqueId);
    doinguidemode();
}

void HUD::touchcitybutton(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    if (sender->tag() == Manage)
        return control(ManagePanel).shown() ? HideCityManageButtons() : ShowCityManageButtons();
    // Any button but Manage first ends the placing of a building. Government and Group then open
    // without a building's id and without the rule that the others have to pass; these find their
    // kind by the button's tag in function::all().
    CancelBuildMode();
    if (sender->tag() == Government) return openBuilding(series::Government, 0);
    if (sender->tag() == Group) return openBuilding(series::Embassy, 0);
    const int kind = std::ranges::find(function::all(), sender->tag(), &function::Way::button)->series;
    if (rules().CanUseCityManagementByBuildingSeries(kind))
        openBuilding(kind, rules().GetBuildingUniqueIDbySeries(kind));
}

// The badge is hidden while the panel is open, and HideCityManageButtons() has it checked again.
// Both return early when there is nothing to change, so neither touches the badge twice.
void HUD::ShowCityManageButtons() {
    const View panel = control(ManagePanel);
    if (!panel || panel.shown()) return;
    panel.show();
    UI_Remind::getInstance()->hideremindbytype(badge::Management);
}

void HUD::HideCityManageButtons() {
    const View panel = control(ManagePanel);
    if (!panel.shown()) return;
    panel.hide();
    UI_Remind::getInstance()->checkManageRemind();
}
