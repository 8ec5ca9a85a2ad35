#pragma once

#include "game/fight/model/Replay.h"

using reportReplayFrame = ReplayFrame;

// A battle as plain text: a line an action, without the sides' names, and a line for the winner.
class BattleReport : public Replay {
public:
    explicit BattleReport(const std::string& = "") {}

    void PrepareFrames(int = 0);
    std::string reportText(const reportReplayFrame* frame) const;
    std::string resultText() const;
    bool isAttackLose() const { return nobodyLeft(true); }
    bool isDefenceLose() const { return nobodyLeft(false); }
    reportReplayFrame* getBackFrame(); // stays on the first frame

    std::vector<ReportArmyInfo> startSlots, resultSlots;

private:
    bool nobodyLeft(bool attacker) const;
};
