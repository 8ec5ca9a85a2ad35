#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>

class FightReport;
class Turninfo;

// Which battle runs: none, a server's, a simulated one or a replay.
class FightSysManager : public Single<FightSysManager> {
public:
    void Mainloop(float dt);
    void HandleFightBeginResponse(FightReport* report);
    void HandleFinishFightStepResponse(Turninfo* turn);
    void SetOpeningQuestFight(bool opening);
    bool GetOpeningQuestFight() const;
    void SetQuestIndex(int index);
    int GetQuestIndex() const;
    void EndFromFightsys();
    void exitSystem();
    void StartNormalFight(int64_t fightId);

    int curmode = 0; // 1 a battle on the server
    int curstate = 0;
};
