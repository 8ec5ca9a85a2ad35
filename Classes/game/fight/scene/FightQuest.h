#pragma once

#include "game/fight/scene/FightLayer.h"

// A battle of the campaign that is fought on the fight server.
class FightQuest : public FightLayer {
public:
    static FightQuest* GetInstance();

    void StartNewQuest(int index); // or takes up the fight that was left running
    void EnterSystem() override;
    void exitSystem() override;

private:
    FightQuest() = default;
    void SetupNewFight(FightReport* opening) override;
    void TouchPanelButton() override { TouchExitBtn(); }
    void TouchExitBtn() { exitSystem(); }

    int quest = 0;
    std::map<int, int64_t> openFights; // by quest
};
