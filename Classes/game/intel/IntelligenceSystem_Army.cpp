/*
 * Fills the army tab with the player's troops and sends a tap on one of them to what fits its
 * state: the march terrain, the fight or the details of the march. For a march the entry is copied
 * into selected, the troop is asked for again under a mask, and DoLoadArmyDetail then draws the
 * page from selected and the store. ArmyRecall works on that same selection.
 */
#include "game/intel/IntelligenceSystem.h"

#include "game/data/UserTroop.h"
#include "game/fight/FightSysManager.h"
#include "game/fight/scene/TutorialFightLayer.h"
#include "game/intel/common.h"
#include "game/ui/march/UIMarch.h"

using namespace intel;

// -- The list of troops

void IntelligenceSystem::DoloadArmyStatusShow() {
    ReleaseIntelListItems();
    for (const UserTroop* troop : ownTroops())
        view.menu.AddListArmyItem(*troop).onTap([this, id = troop->id] { TouchListArmyitems(id); });
    view.menu.finishList(0);
}

static const UserIntelligence* fightAt(int cell) {
    for (const auto& [id, entry] : store().GetIntelMap())
        if (entry->isFight() && entry->targetCell == cell) return entry.get();
    return nullptr;
}

void IntelligenceSystem::TouchListArmyitems(int64_t troopId) {
    const UserTroop* troop = store().GetUserTroopByID(troopId);
    if (!troop) return;
    if (isInCamp(*troop)) {
        closeFrame();
        UIMarch::getInstance()->ShowMarchTerrainByIntel(troopId);
    } else if (troop->state == UserTroop::Marching) {
        if (const auto* march = Util::GetIntelByTroopID(troopId); Util::IsMarch(march)) openMarch(*march);
    } else if (troop->state == UserTroop::Fighting) {
        // The fight is found by the cell the troop stands on, because a fight's subjectId is the
        // id of the fight, not of a troop.
        if (const auto* fight = fightAt(cellAt(troop->x, troop->y))) openFight(*fight);
    }
}

void IntelligenceSystem::openFight(const UserIntelligence& entry) {
    if (!inTutorial) return EnterFightSystem(entry.subjectId);
    TutorialFightLayer::getInstance()->Start(self().getPlayerFaction());
    closeFrame();
}

void IntelligenceSystem::EnterFightSystem(int64_t fightId) {
    closeFrame();
    showSmallMask();
    FightSysManager::StartNormalFight(fightId);
}

// -- One troop on its way

void IntelligenceSystem::openMarch(const UserIntelligence& entry) {
    selected = entry;
    if (!inTutorial) TurnToArmyDetail();
}

// The list stays until there is something to take its place.
void IntelligenceSystem::TurnToArmyDetail() { LoadArmyDetail(); }

void IntelligenceSystem::LoadArmyDetail() {
    if (selected) askUnderMask([id = selected->subjectId] { hub().DoRefreshTroop(id, then::ArmyDetail, 0); });
}

// Gives the right troop only while a march is selected, whose subjectId is a troop id. That is why
// DoLoadArmyDetail checks for a march first.
UserTroop* IntelligenceSystem::selectedTroop() const {
    return selected ? store().GetUserTroopByID(selected->subjectId) : nullptr;
}

void IntelligenceSystem::DoLoadArmyDetail() {
    // The mask goes first, or the early returns below would leave it up. While it was up the menu
    // may have closed or the selection changed.
    hideSmallMask();
    if (!isActive() || !Util::IsMarch(selectedEntry())) return;
    const UserTroop* troop = selectedTroop();
    const UserCity* home = troop ? store().GetUserCityByID(troop->cityId) : nullptr;
    if (!home) return closeFrame();
    HideIntelligenceSystemMenu();
    ShowArmyDetail();
    view.army.show(*selected, *troop, *home);
}

void IntelligenceSystem::ArmyRecall() {
    constexpr int Withdraw = 6, Recall = 4; // what the troop does, and the kind of the order
    UserTroop* troop = selectedTroop();
    if (!troop) return;
    troop->action = Withdraw;
    hub().DoTroopMove(troop, {cellAt(troop->originX, troop->originY)}, troop->cityId, Recall, false);
    closeArmyDetailMenu();
    TurnToIntelligenceSystemMenu();
}
