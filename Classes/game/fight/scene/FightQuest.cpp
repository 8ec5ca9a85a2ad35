/*
 * Runs a campaign battle on the common cycle and remembers, by quest, which fights were left
 * unfinished. Starting a quest resumes its fight if there is one and opens a new one otherwise.
 * Leaving stores or forgets that entry and then leads the player back to the campaign's own
 * screens.
 */
#include "game/fight/scene/FightQuest.h"

#include "game/fight/FightSysManager.h"
#include "game/fight/campaign/UI_Battle.h"
#include "game/intel/IntelligenceSystem.h"
#include "game/ui/kit/kit.h"

FightQuest* FightQuest::GetInstance() {
    static FightQuest* const one = new FightQuest;
    return one;
}

void FightQuest::StartNewQuest(int index) {
    quest = index;
    const auto open = openFights.find(index);
    open == openFights.end() ? StartNewCampaignFight(index) : StartNewFight(open->second);
}

void FightQuest::EnterSystem() {
    FightLayer::EnterSystem();
    // The common layer stays hidden until a loading screen goes; here it is shown at once.
    layer->setVisible(true);
}

void FightQuest::SetupNewFight(FightReport* opening) {
    // A new campaign fight is opened by its index, so its id is first known from the report. The
    // common setup looks up stored orders by that id and must come after.
    if (opening && opening->fightId > 0) fightId = opening->fightId;
    FightLayer::SetupNewFight(opening);
    panel.leftRetreat.button.hide(); // diamonds end only fights for cities
}

void FightQuest::exitSystem() {
    // An attacker has to wipe out the defender, while a defender who lasts to the turn limit has
    // won.
    const bool running = endState == Running, victory = attacking() ? won() : endState != DefenderGone;
    if (running) {
        sendCommand();
        saveCurrentCommands();
        // Must precede leaveScreen, which sets fightId to 0.
        openFights[quest] = fightId;
    } else {
        openFights.erase(quest);
    }
    leaveScreen();
    if (forcedEnd) {
        // After a restart none of the remembered fights can be resumed.
        openFights.clear();
    } else {
        if (IntelligenceSystem* intelligence = IntelligenceSystem::GetInstance()) intelligence->RefreshList();
        if (victory) hub().DoGetTaskInfo(); // the server has booked it
        UI_Battle* briefing = UI_Battle::getInstance();
        running ? briefing->closebattlelayout() : victory ? briefing->wingame() : briefing->refresh();
    }
    FightSysManager::Exit();
}
