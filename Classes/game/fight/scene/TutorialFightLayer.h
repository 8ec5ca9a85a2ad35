#pragma once

#include "game/fight/scene/BattleScreen.h"

#include <memory>

class ReplayReport;

struct TutorialOperationStep {
    bool isDialogue = true; // else orders are out, and a turn is played
    View highlight;
    eng::Point dialoguePosition, highlightOffset;
    std::string message;
    bool clickDialogue = true; // else it waits for a touch on the highlight
};

// The tutorial's battle: four turns from a table, with the adviser's words between them.
class TutorialFightLayer : public Single<TutorialFightLayer>, public BattleScreen {
public:
    static constexpr int64_t ReportId = 111;

    void Start(int faction);
    void Run(float dt); // every tick
    void Exit();

private:
    enum Phase { Dialogue, Orders, Acting, Finished };

    friend class Single<TutorialFightLayer>;
    TutorialFightLayer() = default;

    void Initialize(int faction);
    void fileReport();
    void loadOperationSteps();
    View selectHighlightWidget(const std::string& name);
    void goNextStep();

    void TouchTutorialBtn(View touched);
    void TouchArmyImage(int slot);
    void TouchCommandBtn(View button);
    void TouchBackBtn() { Exit(); }

    void refreshCntDown();
    void setAction(int number);
    void goNewTurn();
    void playAnimation();
    void refreshInformation() { armies.refresh(line, 0); }
    void onEnd();

    std::shared_ptr<ReplayReport> report;
    std::vector<TutorialOperationStep> steps;
    int step = -1;
    Phase phase = Dialogue;
    View awaited;
    int selected = 0;
    int turn = 1;
    std::vector<ReplayArmyAction> actions; // of the turn that is played
    int64_t phaseEnd = 0;                  // seconds of the wall clock
    int remaining = 0;
};
