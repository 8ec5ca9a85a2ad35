/*
 * Turns a touch on a map tool into a refusal, a pop-up, a request for data or a march plan for the
 * selected cell. touchbutton hands the tool to use, whose answer says whether the tool buttons may
 * close. Some tools need fresh data first: they place an order with a then:: value, and the
 * onrefresh methods hold the second half of the work. These get no arguments, so they work from
 * members such as selectedGrid, and most look the cell up again in case it has gone.
 */
#include "game/data/kinds.h"
#include "game/ui/march/UIMarch.h"

#include "game/data/GridType.h"
#include "game/data/RuleInputs.h"
#include "game/data/UserGrid.h"
#include "game/data/UserTroop.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/map/MapTypes.h"
#include "game/ui/HUD.h"
#include "game/ui/group/UI_Playerinfo.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/ToolMenu.h"
#include "game/ui/march/UI_BuildCity.h"
#include "game/ui/march/UI_ChangeCapital.h"
#include "game/ui/march/UI_MarchDead.h"
#include "game/ui/march/UI_March_Declare.h"
#include "game/ui/march/UI_March_Terrain.h"
#include "game/ui/march/UI_MoveCity.h"
#include "game/ui/march/UI_NPCCity.h"
#include "game/ui/march/UI_PassInfo.h"
#include "game/ui/march/UI_Zhushou.h"
#include "game/ui/officer/UI_Practice.h"
#include "game/ui/tutorial/UI_Guide.h"

namespace {

// The answer is always false, so a caller can speak and report failure in one return. In use that
// false keeps the tools open.
bool refuse(int message, int kind = Notice) {
    say(message, kind);
    return false;
}

// Returns at once; whatever needs the fresh data belongs in the method that goes with the then::
// value, not after this call.
void askFor(int sections, int screen) {
    order([=] { return refreshCity(sections, screen); });
}

void askForTroop(int64_t troop, int screen) {
    order([=] { return hub().DoRefreshTroop(troop, screen, 0); });
}

// The march may go all the same, over foreign ground.
void warnOfMissingRoad(int cell) {
    // The road is measured from the current city, so without one there is no warning. Nothing is
    // returned, and the callers go on to plan the march.
    if (currentCity() && !MarchRoad(currentCity()->cell(), cell, true).hasGroupRoad())
        say(msg::NoGroupRoad, Notice, text("tech", "foreignroad"));
}

// The compare is strict: with a limit of 10, a figure of 9 passes and 10 does not.
bool mayHoldMoreLand() { return rules().calculatepopulationadditionbywild() < rules().landLimit(); }

} // namespace

// Without a selected cell the touch does nothing. closemarchtools leaves selectedGrid as it is,
// which the later onrefresh methods depend on.
void UIMarch::touchbutton(tool::Tool touched) {
    if (const UserGrid* grid = selected(); grid && use(touched, *grid)) closemarchtools();
}

// True lets touchbutton close the tools. False keeps them, either after a refusal or because a
// later step closes them itself, as onrefreshmovecity and the founding callbacks do.
bool UIMarch::use(tool::Tool touched, const UserGrid& grid) {
    const int cell = grid.id;
    switch (touched) {
    case tool::Spy: return rules().checktroopmax() && rules().CheckCanInvest() && plan(formulas::Spy);
    case tool::Conquer: return attack(formulas::Conquer, grid);
    case tool::Rob: return attack(formulas::Rob, grid);
    case tool::Dispatch: return dispatch(grid);
    case tool::Transport: warnOfMissingRoad(cell); return plan(formulas::Transport);
    case tool::Info: return inform(grid);
    case tool::FoundCity:
    case tool::BuildBase: return found(touched, grid);
    case tool::DeclareWar:
        if (rules().CheckIsInNewbie()) return refuse(msg::NotWhileProtected, Information);
        // The declaration opens in OnRefreshPlayerTimerForDeclare; until then the tools stay.
        askFor(section::PlayerTimers, then::DeclareWar);
        return false;
    case tool::MoveCity:
        if (rules().CheckCityNearby(cell)) return refuse(msg::CannotMoveTooClose, Information);
        askFor(section::PlayerTimers, then::MoveCity);
        return false;
    case tool::Troop:
        if (!grid.troopId) return refuse(msg::NoTroopThere);
        // Stored before the request, because onrefreshtroop has no arguments to tell it which
        // troop and cell were meant.
        remarchTroop = grid.troopId;
        remarchGrid = cell;
        askForTroop(remarchTroop, then::Troop);
        break;
    case tool::Watch:
        // With no fight on the cell, or no intelligence system, the tools stay open and nothing is
        // said.
        if (!rules().GetFightIDByGridID(cell) || !IntelligenceSystem::GetInstance()) return false;
        IntelligenceSystem::GetInstance()->EnterFightSystem(rules().GetFightIDByGridID(cell));
        closemarchmenu();
        break;
    case tool::Station:
        UI_Zhushou::getInstance()->showmanagemenu(cell);
        // The id is copied, so the order does not depend on the grid record staying in place.
        order([city = grid.cityId] { return hub().DoRefreshGarrison(city); });
        break;
    // makeCurrent puts a new set of tools beside the cell; true would close them at once.
    case tool::MakeCurrent: makeCurrent(grid); return false;
    case tool::Abandon:
        // Tested first, so that ground under battle does not get as far as abandongridcheck.
        if (rules().CheckGridHasFight(cell)) return refuse(msg::CannotGiveUpInBattle);
        rules().abandongridcheck(ground::isCity(grid.type) ? 1 : 2, cell);
        break;
    case tool::Withdraw: withdrawTroop(grid.troopId, cell); break;
    case tool::Enter: hub().hud->showcity(); break;
    case tool::Practice: UI_Practice::getInstance()->showmenu(cell); break;
    case tool::MakeCapital: UI_ChangeCapital::getInstance()->showmenu(grid.cityId); break;
    case tool::Spoils: UI_MarchDead::getInstance()->showmenu(cell); break;
    default: return false;
    }
    return true;
}

// A robbery goes straight to plan. A conquest is only prepared here: it asks for the wild lands,
// and onrefreshcitywildlist plans it once the count of land can be judged.
bool UIMarch::attack(formulas::Errand kind, const UserGrid& grid) {
    constexpr int RobLesson = 63;
    if (isNeutral(grid)) return refuse(msg::PlayerIsNeutral, Information);
    if (rules().isSelfNeutral()) return false;
    // At this step of the guide the usual plan, with its troop check, gives way to the guided
    // screen.
    if (kind == formulas::Rob && UI_Guide::getInstance()->getguideid() == RobLesson) {
        showmarchmenu();
        shownewbiefightrob();
        return true;
    }
    if (kind == formulas::Rob) return plan(kind);
    if (!rules().checktroopmax()) return false;
    // The city's record may name another cell than the one touched. The march has to aim at that
    // one, as confirm and send read selectedGrid.
    if (const _city* famous = famousCityOn(grid.id)) selectedGrid = famous->cell;
    askFor(section::WildLands, then::WildLandsForMarch);
    return true;
}

// Second half of a conquest. The land limit holds back other ground but not cities, so a player at
// the limit can still march on a city.
void UIMarch::onrefreshcitywildlist() {
    if (!selected()) return;
    if (!ground::isCity(selected()->type) && !mayHoldMoreLand()) return say(msg::EnoughLand);
    plan(formulas::Conquer);
}

// The order of the tests matters. A famous city comes first, so a troop standing on it does not
// refuse the march; elsewhere a troop blocks the cell unless it is a city or a pass. Own ground
// gets at most a warning about the road.
bool UIMarch::dispatch(const UserGrid& grid) {
    if (const _city* famous = famousCityOn(grid.id))
        selectedGrid = famous->cell;
    else if (grid.troopId && !ground::isCity(grid.type) && !ground::isPass(grid.type))
        return refuse(msg::TroopAlreadyThere);
    else if (relationTo(grid) == OwnCell)
        warnOfMissingRoad(grid.id);
    return plan(formulas::Dispatch);
}

// The common menu is shown before the one for the errand. While remarching, one screen serves
// whatever the errand. False means that the troop check failed and no menu was opened.
bool UIMarch::plan(formulas::Errand kind) {
    if (!rules().checktroopmax()) return false;
    showmarchmenu();
    if (remarching) {
        showmarchmenu_remarch(kind);
        return true;
    }
    switch (kind) {
    case formulas::Spy: showmarchmenu_spy(); break;
    case formulas::Rob: showmarchmenu_rob(); break;
    case formulas::Conquer: showmarchmenu_conquer(); break;
    case formulas::Transport: showmarchmenu_transport(); break;
    default: showmarchmenu_dispatch();
    }
    return true;
}

// The first test that fits wins: a pass or famous city shows its own page whoever holds it, and
// ground neither own nor friendly needs a spy report. If nothing fits, no page opens, yet the
// answer is true and the tools close.
bool UIMarch::inform(const UserGrid& grid) {
    const int holder = store().GetGridBelong(grid.id);
    IntelligenceSystem* reports = IntelligenceSystem::GetInstance();
    if (ground::isPass(grid.type))
        UI_PassInfo::getInstance()->ShowMenu(grid.id);
    else if (famousCityOn(grid.id))
        UI_NPCCity::getInstance()->showinfomenu(grid.id);
    else if (holder != belong::Own && holder != belong::Friendly)
        return (reports && reports->ShowLatestCityInvestResult(grid.id)) || refuse(msg::NoSpyReport);
    else if (grid.troopId && !ground::isCity(grid.type))
        askForTroop(grid.troopId, then::EnterTroop);
    else if (relationTo(grid) == OwnCell && grid.cityId)
        hub().hud->ShowCityInfo(grid.cityId);
    return true;
}

// False on every path, since the callbacks close the tools after opening the pop-up. A new base
// and the change of a base into a city are asked about first; a city on other ground goes straight
// to the pop-up.
bool UIMarch::found(tool::Tool touched, const UserGrid& grid) {
    if (touched == tool::BuildBase ? !rules().CheckMilitaryMax() : !rules().checkcitymax()) return false;
    if (rules().CheckCityNearby(grid.id)) return refuse(msg::CityTooClose, Information);
    if (touched == tool::BuildBase)
        ask(msg::AskBuildBase, [this, cell = grid.id] { callback_dobuildmilitarybase(cell); });
    else if (grid.type == ground::Base)
        ask(msg::AskBaseToCity, [this, cell = grid.id] { callback_DoUpgradeToCity(cell); });
    else
        callback_DoUpgradeToCity(grid.id);
    return false;
}

void UIMarch::callback_dobuildmilitarybase(int cell) {
    UI_BuildCity::getInstance()->showmenu(city::Base, cell);
    closemarchtools();
}

void UIMarch::callback_DoUpgradeToCity(int cell) {
    UI_BuildCity::getInstance()->showmenu(city::Town, cell);
    closemarchtools();
}

// Region 0 is sent when there is no current city. Only giving up a city closes the march menu as
// well.
void UIMarch::giveUp(int cell, bool isCity) {
    hub().DoDestroyGrid(cell, currentCity() ? currentCity()->region : 0, isCity);
    abandonsCity = isCity;
    if (isCity) closemarchmenu();
}

// The HUD changes city at once, without waiting for the data ordered here.
void UIMarch::makeCurrent(const UserGrid& grid) {
    hub().hud->currentCity = grid.cityId;
    order([city = grid.cityId] {
        return hub().DoRefreshData(section::WholeCity | section::Technologies, city, then::CityWork, 0);
    });
    std::vector<tool::Tool> tools{tool::Enter, tool::Info};
    // The full list is asked, so the rule for who may become capital stays in toolsFor.
    if (std::ranges::count(toolsFor(grid, false), tool::MakeCapital)) tools.push_back(tool::MakeCapital);
    ToolMenu::getInstance()->showBeside(grid.id, tools);
}

// The selection counts only while the tool menu is loaded. Free land and famous cities open no
// player page, but the tools close in either case.
void UIMarch::showplayerinfo() {
    const UserGrid* grid = ToolMenu::getInstance()->isLoaded() ? selected() : nullptr;
    if (grid && grid->ownerId && !famousCityOn(grid->id))
        UI_Playerinfo::getInstance()->showmenu(grid->ownerId, 0);
    closemarchtools();
}

// The troop's cell becomes the selection, because onrefreshtroopenter opens the terrain menu on
// selectedGrid. An unknown troop leaves the selection alone.
void UIMarch::ShowMarchTerrainByIntel(int64_t troopId) {
    const UserTroop* troop = store().GetUserTroopByID(troopId);
    if (!troop) return;
    selectedGrid = cellAt(troop->x, troop->y);
    if (!selected()) return;
    UI_March_Terrain::getInstance()->troopId = troopId;
    askForTroop(troopId, then::EnterTroop);
}

void UIMarch::onrefreshtroop() { showmarchmenu_march(); }

void UIMarch::onrefreshtroopenter() {
    if (selected()) UI_March_Terrain::getInstance()->showmenu(selectedGrid);
}

// The owner is read now, from the cell selected at this moment, not at the time of the request.
void UIMarch::OnRefreshPlayerTimerForDeclare() {
    if (selected()) UI_March_Declare::getInstance()->showmenu(selected()->ownerId);
}

// Closes the tools even if the selection has gone, since use left them open for this step.
void UIMarch::onrefreshmovecity() {
    if (selected()) UI_MoveCity::getInstance()->showmenu(selectedGrid);
    closemarchtools();
}
