#pragma once

#include "game/fight/scene/FightLayer.h"

class ReplayReport;

// A battle that the game decides itself: the local engine takes the orders in place of the fight server. In
// the new player's battle the adviser's lessons run here.
class FightSimulator : public FightLayer {
public:
    static FightSimulator* getInstance();

    void LoadAndSetup() override;
    void Run(float dt) override;
    void SetAction(Turninfo* answer) override;
    void showResult() override;
    void exitSystem() override;
    void DoNewGuide(const std::string& step); // the player has read the lesson before it

    bool guidePause = false; // the countdown waits while he reads

private:
    FightSimulator() = default;
    void SetupNewFight(FightReport* opening) override;
    void sendCommand() override;
    void refreshCountdown() override;
    void OnTouchTurnendBtn() override;
    void beginActing();
    void act();
    void teach(const char* step);

    std::shared_ptr<ReplayReport> record; // of this battle, for the result screen
};
