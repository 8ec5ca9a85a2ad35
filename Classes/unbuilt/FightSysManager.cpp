/*
 * Starting a simulated fight goes straight to its end through the UI_NewUser singleton, while a
 * normal fight only calls notBuiltYet(). Setters store nothing.
 */
#include "game/fight/FightSysManager.h"
#include "game/ui/start/UI_NewUser.h"
#include "unbuilt/notBuiltYet.h"

void FightSysManager::Mainloop(float) {}
bool FightSysManager::showsFight(int64_t) { return false; }
// fightEnd runs inside this call, before control returns to the caller; the report is not read.
void FightSysManager::StartSimulateFight(std::shared_ptr<FightReport>) {
    UI_NewUser::getInstance()->fightEnd();
}
void FightSysManager::HandleFightBeginResponse(std::shared_ptr<FightReport>) {}
void FightSysManager::HandleFinishFightStepResponse(Turninfo*) {}
void FightSysManager::SetOpeningQuestFight(bool) {}
bool FightSysManager::GetOpeningQuestFight() const { return false; }
void FightSysManager::SetQuestIndex(int) {}
// Still 0 after SetQuestIndex(3).
int FightSysManager::GetQuestIndex() const { return 0; }
void FightSysManager::EndFromFightsys() {}
void FightSysManager::exitSystem() {}
void FightSysManager::StartNormalFight(int64_t) { notBuiltYet(); }
