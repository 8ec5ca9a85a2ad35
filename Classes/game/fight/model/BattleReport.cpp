/*
 * Prepares a replay for reading, with one narrated text for each frame, and judges the outcome
 * from the slots left at the end.
 */
#include "game/fight/model/BattleReport.h"

#include "game/fight/model/Narrator.h"

using fight::Narrator;

void BattleReport::PrepareFrames(int) {
    // Frames are built once; later calls keep them.
    if (prepared) return;
    const Narrator narrator(startSlots, Narrator::Unnamed);
    buildFrames(startSlots, [&](reportReplayFrame& frame) {
        frame.action.drop = false;
        frame.repeat = ReplayFrame::NoBlow;
        frame.contact = ReplayFrame::Apart;
        frame.text = narrator.tell(frame);
    });
}

std::string BattleReport::reportText(const reportReplayFrame* frame) const {
    return Narrator(startSlots, Narrator::Unnamed).tell(*frame);
}

std::string BattleReport::resultText() const {
    // The defender is asked about first, so if neither side has units left, the attacker wins. A
    // draw means that both still have some.
    return Narrator::word(isDefenceLose() ? "atk_win" : isAttackLose() ? "def_win" : "draw");
}

reportReplayFrame* BattleReport::getBackFrame() {
    Replay::getBackFrame();
    return currentFrame();
}

bool BattleReport::nobodyLeft(bool attacker) const {
    for (int slot = 0; slot < std::ssize(resultSlots); ++slot)
        if (fight::attacks(slot) == attacker && resultSlots[slot].count > 0) return false;
    return true;
}
