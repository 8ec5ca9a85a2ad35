/*
 * Shows and clears the tool buttons beside a touched map cell. A touch loads the menu behind a
 * mask; ongriddatarefresh then stores the cell, lifts the mask and has the words and buttons
 * filled in. closemarchtools clears the menu, the words and the map's focus.
 */
#include "game/ui/march/UIMarch.h"

#include "game/data/GridType.h"
#include "game/data/UserGrid.h"
#include "game/map/CMap.h"
#include "game/ui/HUD.h"
#include "game/ui/dialogs/UI_Mask.h"
#include "game/ui/group/chat/UI_Chat.h"
#include "game/ui/kit/kit.h"
#include "game/ui/march/ToolMenu.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/steps.h"

static ToolMenu& menu() { return *ToolMenu::getInstance(); }

static void showInHud(const CellWords& words) {
    if (hub().hud) hub().hud->SetOutcity(words.name, words.yield, words.place, words.group, words.nick);
}

// The chat comes back with the menu's going, if there is a chat at all.
static void dropMenu() {
    menu().unload();
    if (UI_Chat* chat = UI_Chat::existing()) chat->Show();
}

const UserGrid* UIMarch::selected() const {
    return selectedGrid == NoCell ? nullptr : store().GetUserGridByID(selectedGrid);
}

void UIMarch::onclickgrid() {
    waitingTap = NoCell;
    if (hub().hud) hub().hud->widgets().show();
    UI_Mask::getInstance()->showbigmask();
    inittools();
}

void UIMarch::inittools() { menu().load(); }

// The menu may have closed before the data came, so buttons are added only while it is loaded. A
// cell without a record closes the tools.
void UIMarch::ongriddatarefresh(int cell, int kind) {
    enum { CityBlock = 1, WildBlock };
    selectedGrid = cell;
    UI_Mask::getInstance()->hidemask(1);
    const UserGrid* grid = selected();
    if (!grid) return closemarchtools();
    if (menu().isLoaded() && kind == CityBlock) showusercityblock(*grid);
    if (menu().isLoaded() && kind == WildBlock) showwildblock(*grid);
}

void UIMarch::showusercityblock(const UserGrid& grid) {
    if (relationTo(grid) != OwnCell) lesson::show(step::ForeignLand);
    showtoolbuttons(grid);
}

// Barren ground has no tools. It uses dropMenu, as closemarchtools would also blank the words just
// shown.
void UIMarch::showwildblock(const UserGrid& grid) {
    if (ground::isBarren(grid.type)) {
        showInHud(describe(grid));
        return dropMenu();
    }
    if (!grid.ownerId && !famousCityOn(grid.id)) lesson::show(step::FreeLand);
    showtoolbuttons(grid);
}

void UIMarch::showtoolbuttons(const UserGrid& grid) {
    showInHud(describe(grid));
    menu().showBeside(grid.id, toolsFor(grid, remarching));
}

// The menu is loaded and filled first, because the guide has to point at its Rob button.
void UIMarch::shownewbiefighttools() {
    UI_Guide::getInstance()->finishguide();
    inittools();
    menu().showBeside(selectedGrid, {tool::Conquer, tool::Rob, tool::Spy});
    UI_Guide::getInstance()->showguide(menu().button(tool::Rob));
}

// Can be called with nothing open. The selection is kept for requests still under way.
void UIMarch::closemarchtools() {
    waitingTap = NoCell;
    if (menu().isLoaded()) dropMenu();
    showInHud({});
    if (hub().map) hub().map->HideFocus();
}

void UIMarch::onmapmoved() { closemarchtools(); }

bool UIMarch::checkgridisbelongtocity() const { return rules().CheckGridIsBelongToCity(selectedGrid); }
