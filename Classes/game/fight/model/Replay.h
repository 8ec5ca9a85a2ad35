#pragma once

#include "game/fight/model/Turninfo.h"

#include <array>
#include <functional>
#include <string>

// The whole line after one action.
struct ReplayFrame {
    struct Skills {
        std::array<int, 3> inForce{}; // 0 for none
        std::vector<int> started, ended;
    };
    enum Repeat { FirstBlow, FurtherBlow, NoBlow };
    enum Contact { CounterAtDistance, SamePosition, Apart };

    int turn = 0;
    int number = 0; // 0 is the line before the first action
    std::vector<ReportArmyInfo> slots;
    Skills attackerSkills, defenderSkills;
    ReplayArmyAction action; // without a slot when the turn had none
    Repeat repeat = NoBlow;
    Contact contact = Apart;
    std::string text;
};

// The turns of a battle, the frames made of them, and the frame that is shown.
class Replay {
public:
    // All but getBackFrame stay at their end. Null while there are no frames.
    ReplayFrame* setToFirstFrame();
    ReplayFrame* getNextFrame();
    ReplayFrame* getBackFrame(); // null on the first frame
    bool isFirstFrame() const { return frameAt == 0; }
    bool isLastFrame() const { return frameAt + 1 >= frames.size(); }

    // The action that is being made into a frame.
    void getNextAction();
    bool isFirstTurn() const { return turnAt == 0; }
    bool isLastTurn() const { return turnAt + 1 == turns.size(); }
    bool isListBegin() const { return actionAt == 0; }
    bool isListEnd() const { return turnAt < turns.size() && actionAt + 1 >= turns[turnAt].actions.size(); }

    void forgetTurns(); // and the frames made of them

    std::vector<Turninfo> turns;
    std::vector<ReplayFrame> frames;

protected:
    void startFrames(const std::vector<ReportArmyInfo>& start); // with the first alone
    // A frame for each action. `finish` gives it its text.
    void buildFrames(const std::vector<ReportArmyInfo>& start,
                     const std::function<void(ReplayFrame&)>& finish);
    ReplayFrame* currentFrame() { return frameAt < frames.size() ? &frames[frameAt] : nullptr; }

    bool prepared = false;

private:
    size_t turnAt = 0, actionAt = 0, frameAt = 0;
};
