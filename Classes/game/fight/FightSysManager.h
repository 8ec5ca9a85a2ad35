#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>
#include <memory>

class FightLayer;
class FightReport;
struct Turninfo;

// Which battle runs: none, a server's, a simulated one or a replay.
class FightSysManager : public Single<FightSysManager> {
public:
    void Mainloop(float dt);
    static bool showsFight(int64_t fightId);
    static void StartSimulateFight(std::shared_ptr<FightReport> report);
    static void HandleFightBeginResponse(std::shared_ptr<FightReport> report);
    static void HandleFinishFightStepResponse(Turninfo* turn);
    void SetOpeningQuestFight(bool opening);
    bool GetOpeningQuestFight() const;
    void SetQuestIndex(int index);
    int GetQuestIndex() const;
    void EndFromFightsys();
    void exitSystem();
    void StartNormalFight(int64_t fightId);

    inline static FightLayer* curFightlayer = nullptr;
    int curmode = 0; // 1 a battle on the server
    int curstate = 0;
};
