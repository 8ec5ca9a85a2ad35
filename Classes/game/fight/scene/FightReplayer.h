#pragma once

#include "game/fight/scene/FightLayer.h"

class ReplayReport;
struct ReplayFrame;

// Walks through a battle that is over, action by action or turn by turn, with a line of text for each action.
class FightReplayer : public FightLayer {
public:
    static FightReplayer* getInstance();

    void EnterSystem() override { loadView(); }
    void SetUp(std::shared_ptr<ReplayReport> played); // its frames are prepared
    void exitSystem() override;

    void stepforward();
    void stepbackward();
    void stepnextturn();
    void steplastturn(); // to the start of this turn, and from there of the one before

private:
    FightReplayer() = default;
    void loadView() override;
    void TouchReportcommandPanel(void (FightReplayer::*step)());
    void refreshButtons();
    void writeLines();
    void showFrame(const ReplayFrame& frame);
    void refreshimgpositions() { refreshInformation(); }
    void scrollToTextIdx(int item);

    std::shared_ptr<ReplayReport> replay;
};
