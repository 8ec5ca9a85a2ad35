/*
 * Prepares a finished battle for playback and tells who won, leaving the building of frames to
 * Replay and the wording to Narrator.
 */
#include "game/fight/model/ReplayReport.h"

#include "game/fight/model/Narrator.h"

#include <algorithm>

using fight::Narrator;

bool ReplayReport::PrepareFrames() {
    if (prepared) return true;
    if (resultSlots.empty() || turns.empty()) {
        startFrames(startSlots);
        // prepared stays false, so a later call builds the frames once the turns are there.
        return false;
    }
    // A report tells states and ranges only with its turns.
    const std::vector<ReportArmyInfo>& told = turns.front().slots;
    for (size_t slot = 0; slot < std::min({startSlots.size(), told.size(), size_t(fight::LineSlots)});
         ++slot) {
        startSlots[slot].state = told[slot].state;
        startSlots[slot].range = told[slot].range;
    }
    const Narrator narrator(startSlots, Narrator::Named);
    buildFrames(startSlots, [&](ReplayFrame& frame) { frame.text = narrator.tell(frame); });
    return true;
}

std::string ReplayReport::reportText(const ReplayFrame* frame) const {
    return Narrator(startSlots, Narrator::Named).tell(*frame);
}

ReplayReport::Result ReplayReport::getResult() const {
    if (resultSlots.empty()) return Draw;
    // Tested first: an attacker with nobody left has lost, even when the defender has nobody
    // either.
    if (!anyLeft(true)) return DefenderWon;
    return anyLeft(false) ? Draw : AttackerWon;
}
