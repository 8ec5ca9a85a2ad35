/*
 * Runs the draggable panel that sums up what is urgent: ticked marches, fights and coming threats,
 * in that order. RefreshDraggablePanel gathers them from the store, fits them to the fixed number
 * of rows and sets the switch button, badges, alarms and map icons to match. The round buttons
 * change the panel's mode or open the full menu, and a touch on a row or a troop leaves the
 * current screen for the map. Most of its buttons do nothing while the guide is leading the
 * player.
 */
#include "game/intel/IntelligenceSystem.h"

#include "game/intel/common.h"
#include "game/map/CMap.h"
#include "game/ui/HUD.h"
#include "game/ui/UI_Setting.h"
#include "game/ui/dialogs/UI_Commonbg.h"
#include "game/ui/tutorial/UI_Guide.h"
#include "game/ui/tutorial/steps.h"

using namespace intel;
using Panel = IntelligencePanelDraggable;

static bool isGuided() { return UI_Guide::existing() && UI_Guide::existing()->isguiding(); }

// From whatever the player was doing. Null while there is no map.
static CMap* goToMap() {
    closeFrame();
    UI_Commonbg::getInstance()->closeAll3rdMenu();
    if (HUD* hud = hub().hud) {
        hud->CancelBuildMode();
        hud->showmap();
    }
    // Read only after showmap, and may still be null, so callers test it.
    return hub().map;
}

// The first to arrive stands first.
static std::vector<const UserIntelligence*> comingThreats() {
    std::vector<const UserIntelligence*> threats;
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->isWarning()) threats.push_back(entry.get());
    std::ranges::stable_sort(threats, {}, &UserIntelligence::time);
    return threats;
}

void IntelligenceSystem::bindPanel() {
    panel.switchButton->onTouch(this, &IntelligenceSystem::TouchDraggablePanelSwitch);
    panel.troopButton->onTouch(this, &IntelligenceSystem::TouchDraggablePanelTroop);
    panel.intelButton->onTouch(this, &IntelligenceSystem::TouchDraggablePanelIntel);
    panel.menuButton->onTouch(this, &IntelligenceSystem::TouchDraggablePanel);
    for (int row = 0; row < Panel::RowCount; ++row)
        panel.GetRow(row)->onTouch(this, &IntelligenceSystem::TouchDraggablePanel);
    panel.onTroopTouched = eng::handler(this, &IntelligenceSystem::TouchDraggablePanelTroopItem);
}

// -- What it shows

void IntelligenceSystem::RefreshDraggablePanel() {
    std::vector<const UserIntelligence*> urgent;
    // A ticked id whose march is gone is passed over here but stays in the list of ticks.
    for (int64_t id : checked)
        if (Util::IsMarch(store().GetIntelByID(id))) urgent.push_back(store().GetIntelByID(id));

    for (const UserIntelligence* fight : Util::GetFights()) {
        urgent.push_back(fight);
        if (fight->kind == FightWarning) showBadge(badge::ReportsSwitch, panel.switchButton);
        // The store can hold fights before there is a map to mark them on.
        if (hub().map) hub().map->AddGridIcon(cellX(fight->targetCell), cellY(fight->targetCell), FightIcon);
    }

    const std::vector<const UserIntelligence*> threats = comingThreats();
    // emplace leaves an id that is already there untouched, so a refresh does not set off again an
    // alarm that was silenced.
    for (const UserIntelligence* threat : threats) alarms.emplace(threat->id, true);
    urgent.insert(urgent.end(), threats.begin(), threats.end());

    panel.switchButton.as<eng::Button>()->load(
        threats.empty() ? "smallintel_tp1.png" : "smallintel_tpred1.png",
        threats.empty() ? "smallintel_tp2.png" : "smallintel_tpred2.png");
    // Makes the list exactly as long as the panel. Too long, it loses its end, so threats go
    // before fights and fights before ticked marches. Too short, it is filled up with null, which
    // SetRow gets for the rows left over. With one ticked march and two fights, the first threat
    // would be the fourth entry.
    urgent.resize(Panel::RowCount);
    for (int row = 0; const UserIntelligence* entry : urgent) panel.SetRow(row++, entry);
    if (panel.mode() == Panel::Troops)
        panel.ShowTroop(); // their errands and the practices come with the list
}

void IntelligenceSystem::FindAndReplaceTimeupRows() {
    const auto& fights = Util::GetFights();
    // Only rows with an id above 0 that the store no longer knows are replaced. With no fight to
    // put there the loop does not run, which also keeps back() off an empty list.
    for (int row = 0; row < Panel::RowCount && !fights.empty(); ++row)
        if (panel.GetIntelId(row) > 0 && !Util::HasIntel(panel.GetIntelId(row)))
            panel.SetRow(row, fights.back());
}

// -- Its round buttons

void IntelligenceSystem::TouchDraggablePanelSwitch(eng::Widget* sender, int event) {
    if (isGuided()) return;
    lesson::touched(sender, step::ReportsButton);
    if (!panel.dragOrTap(sender, event)) return;
    // Goes off on either change of mode; on collapsing it comes back below if something is still
    // unread.
    hideBadges({badge::ReportsSwitch});
    if (panel.mode() == Panel::Collapsed) {
        panel.setMode(Panel::Troops);
        panel.ShowTroop();
        // The panel shows the troops it has at once, and the request brings fresh ones.
        refreshCity(section::Troops, then::TroopPanel);
    } else {
        panel.setMode(Panel::Collapsed);
        if (anyUnread()) showBadge(badge::ReportsSwitch, panel.switchButton);
    }
}

void IntelligenceSystem::TouchDraggablePanelTroop(eng::Widget* sender, int event) {
    if (isGuided() || !panel.dragOrTap(sender, event)) return;
    panel.setMode(Panel::Troops);
    panel.ShowTroop();
}

void IntelligenceSystem::TouchDraggablePanelIntel(eng::Widget* sender, int event) {
    if (isGuided() || !panel.dragOrTap(sender, event)) return;
    panel.setMode(Panel::News);
    hideBadges({badge::ReportsSwitch, badge::Alarm});
    UI_Setting::getInstance()->resetNotificationBadgeNumber();
    silenceAlarms();
}

void IntelligenceSystem::openMenuFromPanel() {
    ShowIntelligenceSystem();
    silenceAlarms();
    if (!inTutorial) return;
    // Asked before the store is touched. Without an event in the store the lesson starts with a
    // march: the entries give way to one made up for it and the guide points at its row. Otherwise
    // it points at the history tab.
    const bool marchComesFirst = std::ranges::none_of(
        store().GetIntelMap(), [](const auto& entry) { return Util::IsEvent(entry.second.get()); });
    if (marchComesFirst) replaceEntriesBy(Util::GetFakeMarchIntelligence());
    // Must come before the guide is placed, as it builds the row that firstRow() returns.
    FilterListByType(bitOf(PlunderMarch), false);
    guideOnTo(marchComesFirst ? view.menu.firstRow() : view.menu.historyTab);
}

// -- Its rows

void IntelligenceSystem::TouchDraggablePanel(eng::Widget* sender, int event) {
    if (event != eng::Ended) return;
    if (panel.menuButton == sender) return openMenuFromPanel();
    const UserIntelligence* entry = panel.GetIntelByBtn(sender);
    if (!entry) return;
    // The cell is copied out first, so that nothing after leaving the screen depends on the entry.
    const int cell = entry->targetCell;
    if (CMap* map = goToMap()) map->MovotoTarget(cellX(cell), cellY(cell));
    hub().DoClickGrid(cell);
}

void IntelligenceSystem::TouchDraggablePanelTroopItem(eng::Widget* sender, int event) {
    if (event != eng::Ended || isGuided()) return;
    // The widget's name has to be the troop's id in decimal digits, as stoll throws on a text it
    // cannot read.
    const int64_t troopId = std::stoll(sender->name());
    if (CMap* map = goToMap()) map->MoveToTroop(troopId);
}
