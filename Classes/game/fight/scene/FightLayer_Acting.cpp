/*
 * Shows what an answer did. SetAction has already taken the line to the end of the turn, so the
 * actions are drawn over a finished state and earlier positions are worked out backwards. Skills
 * in force are compared with those of the turn before to find which are new and which have ended.
 * A step timer spreads the actions over the acting time, and refreshInformation settles whatever
 * is left when that time ends.
 */
#include "game/data/vocabulary.h"
#include "game/fight/model/FightSysUtil.h"
#include "game/fight/scene/FightLayer.h"

#include <optional>
#include <span>

using namespace fight;

namespace {

// Four actions get 1.375 seconds each. Two would get 2.75 and are held to 1.5, and an action
// without a target takes at most 0.25.
constexpr float ActionsTime = 5.5f, LongestStep = 1.5f, StepWithoutAShot = 0.25f;
constexpr float LastFall = FadeTime + 0.5f; // the result waits until it has been seen

// Empty for an id that the tables don't have; both callers then skip it.
std::optional<fightSkill> skillOf(int id) {
    const OfficerSkill* record = tables().GetOfficerSkillByID(id);
    if (!record) return {};
    return fightSkill{id, record->name, record->desc, record->ski, record->skmt};
}

bool holds(const std::vector<fightSkill>& skills, int id) {
    return std::ranges::find(skills, id, &fightSkill::id) != skills.end();
}

} // namespace

// -- Skills

bool FightLayer::skillIsActive(t_side of, int skill) const { return holds(activeSkills[int(of)], skill); }
bool FightLayer::receivedSkillIsActive(t_side of, int skill) const {
    return holds(receivedSkills[int(of)], skill);
}

void FightLayer::initializeReceived() {
    newSkills.clear();
    expiredSkills.clear();
    receivedSkills = {};
    line.forgetTurn();
}

// With 1 and 2 active and 2, 3, 3 in force, 2 and 3 are received, 3 is new and 1 has expired. Just
// the player's side is filled, and initializeReceived must have emptied the lists before.
void FightLayer::takeSkills(const std::vector<int>& inForce) {
    for (int id : inForce) {
        const std::optional<fightSkill> skill = skillOf(id);
        if (!skill || receivedSkillIsActive(side, id)) continue;
        receivedSkills[int(side)].push_back(*skill);
        if (!skillIsActive(side, id)) newSkills.push_back(*skill);
    }
    for (const fightSkill& skill : activeSkills[int(side)])
        if (!receivedSkillIsActive(side, skill.id)) expiredSkills.push_back(skill);
}

void FightLayer::playSkillAnimation() {
    // Skills beyond the number of panels are not shown.
    for (size_t n = 0; n < std::min(newSkills.size(), panel.skills.size()); ++n) {
        panel.skills[n].show(newSkills[n]);
        panel.skills[n].PlayAnimation(0.5f * float(n));
    }
    for (size_t n = 0; n < std::min(expiredSkills.size(), panel.endedSkills.size()); ++n)
        panel.endedSkills[n].PlayAnimation(battleText("skill_end", expiredSkills[n].name), 2 * float(n));
}

void FightLayer::playSkillAnimationTest(int id) {
    if (const std::optional<fightSkill> skill = skillOf(id)) {
        panel.skills[0].show(*skill);
        panel.skills[0].PlayAnimation(1);
    }
}

// -- Actions

bool FightLayer::isDecided() const {
    return line.troopsAllGone(t_side::Attacker) || line.troopsAllGone(t_side::Defender);
}

// A step may be shorter than a tick: then several are due.
void FightLayer::playDueActions() {
    // What a step overruns is carried along, so the pace holds: with steps of 0.1 a timer at 0
    // falls to -0.25 and three actions play in this tick.
    stepTimer -= Tick;
    if (stepTimer > 0) return;
    do playAnimation();
    while (stepTimer <= 0 && nextAction < lastTurn.actions.size());
}

void FightLayer::playAnimation() {
    if (nextAction >= lastTurn.actions.size()) {
        const int64_t now = FightSysUtil::getNowinSec();
        // Nothing is left to play. At 100, an end at 128 is drawn to 102, and the next call draws
        // it to the present, so that endActing follows.
        actingEnd = actingEnd > now + 2 ? now + 2 : now;
        return;
    }
    // The line holds the end of the turn already.
    const ReplayArmyAction& action = lastTurn.actions[nextAction++];
    // Walks back from the final position: an army that ends at 10 and still has moves of 2 and 3
    // to come stands at 5 after this action.
    int position = line.slots[action.slot].position;
    bool lastBlow = action.target != NoSlot;
    for (const ReplayArmyAction& later : std::span(lastTurn.actions).subspan(nextAction)) {
        if (later.slot == action.slot) position -= later.move;
        if (later.target == action.target) lastBlow = false;
    }
    bool falls = false;
    if (lastBlow) {
        fightArmyinfo& target = line.slots[action.target];
        falls = target.alive && (target.killed || target.killedByCounter);
        // Cleared with the last blow, so the army is seen to stand until then and falls once.
        if (falls) target.alive = false;
    }
    armies.play(action, line, position, falls);
    stepTimer += std::min(ActionsTime / float(lastTurn.actions.size()),
                          action.target == NoSlot ? StepWithoutAShot : LongestStep);
    // Replaces the normal step, so that the last fall can fade before the end of acting is drawn
    // forward.
    if (nextAction == lastTurn.actions.size() && isDecided()) stepTimer = LastFall;
}

void FightLayer::refreshInformation() {
    while (nextAction < lastTurn.actions.size()) playAnimation(); // those that the clock has cut off
    for (fightArmyinfo& slot : line.slots) slot.alive = slot.stands();
    armies.refresh(line, 0.3f);
    // Done last, because takeSkills needs the old list to tell new skills from those that go on.
    activeSkills = receivedSkills;
}
