#include "game/fight/FightSysManager.h"
#include "unbuilt/notBuiltYet.h"

void FightSysManager::Mainloop(float) {}
void FightSysManager::HandleFightBeginResponse(FightReport*) {}
void FightSysManager::HandleFinishFightStepResponse(Turninfo*) {}
void FightSysManager::SetOpeningQuestFight(bool) {}
bool FightSysManager::GetOpeningQuestFight() const { return false; }
void FightSysManager::SetQuestIndex(int) {}
int FightSysManager::GetQuestIndex() const { return 0; }
void FightSysManager::EndFromFightsys() {}
void FightSysManager::exitSystem() {}
void FightSysManager::StartNormalFight(int64_t) { notBuiltYet(); }
