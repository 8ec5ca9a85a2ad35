/*
 * Plays a battle's turns forward into frames, each with its own copy of the line, so that a viewer
 * can step both ways without undoing anything. buildFrames begins with the start slots and walks
 * the turns with getNextAction; act changes the copied line, then the skills are compared and the
 * caller's finish adds the text. The turn and action indexes serve the building, the frame index
 * the viewing.
 */
#include "game/fight/model/Replay.h"

#include "game/data/QV7GameDataSys.h"

#include <algorithm>
#include <ranges>

namespace {

using SkillsInForce = decltype(ReplayFrame::Skills::inForce);

std::vector<int> skillsOnlyIn(const SkillsInForce& these, const SkillsInForce& others) {
    std::vector<int> only;
    for (int skill : these)
        if (std::ranges::count(others, skill) == 0 &&
            QV7GameDataSys::GetInstance()->GetOfficerSkillByID(skill))
            only.push_back(skill);
    return only;
}

ReplayFrame::Skills skillsAfter(const SkillsInForce& before, const std::vector<int>& told) {
    SkillsInForce inForce{};
    std::ranges::copy(told | std::views::take(inForce.size()), inForce.begin());
    // With 5 and 7 before and 7 and 9 told, 9 has started and 5 has ended.
    return {inForce, skillsOnlyIn(inForce, before), skillsOnlyIn(before, inForce)};
}

int bounded(int64_t value, int64_t least) { return int(std::clamp<int64_t>(value, least, INT32_MAX)); }

// Does the frame's action on its line, of which the report has so many slots.
void act(ReplayFrame& frame, const Turninfo& turn, int slots, int lastActor) {
    ReplayArmyAction& action = frame.action;
    // A slot outside the report's line must not index the frame. A target below 0 passes, since
    // the actor can still move.
    if (action.slot < 0 || action.slot >= slots || action.target >= slots) return;
    ReportArmyInfo& actor = frame.slots[action.slot];
    actor.position = bounded(int64_t(actor.position) + action.move, INT32_MIN);
    action.drop = actor.state == ReportArmyInfo::Carried && action.slot < std::ssize(turn.slots) &&
                  turn.slots[action.slot].state == ReportArmyInfo::OnItsOwn;
    if (action.drop) actor.state = ReportArmyInfo::OnItsOwn;
    if (action.target < 0) return;

    ReportArmyInfo& target = frame.slots[action.target];
    frame.repeat = action.slot == lastActor ? ReplayFrame::FurtherBlow : ReplayFrame::FirstBlow;
    if (action.counter) frame.contact = ReplayFrame::CounterAtDistance;
    // Comes after the move and after the counter check, because meeting at one position outweighs
    // a counter from a distance.
    if (actor.position == target.position) frame.contact = ReplayFrame::SamePosition;
    // The excess is cut off before the text is made: 120 damage against 80 left is told as 80.
    action.damage = std::min(action.damage, target.count);
    target.count = bounded(int64_t(target.count) - action.damage, 0);
}

} // namespace

ReplayFrame* Replay::setToFirstFrame() {
    frameAt = 0;
    return currentFrame();
}

ReplayFrame* Replay::getNextFrame() {
    if (!isLastFrame()) ++frameAt;
    return currentFrame();
}

ReplayFrame* Replay::getBackFrame() {
    if (isFirstFrame()) return nullptr;
    --frameAt;
    return currentFrame();
}

void Replay::getNextAction() {
    if (turnAt >= turns.size() || ++actionAt < turns[turnAt].actions.size()) return;
    ++turnAt;
    actionAt = 0;
}

// Resets prepared as well, so that PrepareFrames can build again; a report's own slots are outside
// Replay and stay.
void Replay::forgetTurns() { *this = {}; }

void Replay::startFrames(const std::vector<ReportArmyInfo>& start) {
    turnAt = actionAt = frameAt = 0;
    frames.assign(1, {});
    ReplayFrame& first = frames.front();
    first.turn = 1;
    first.slots = start;
    first.slots.resize(fight::ReportSlots);
}

void Replay::buildFrames(const std::vector<ReportArmyInfo>& start,
                         const std::function<void(ReplayFrame&)>& finish) {
    startFrames(start);
    const int slots = std::min<int>(start.size(), fight::ReportSlots);
    // A turn without actions still gets a frame: turns of 2, 0 and 1 actions give four frames
    // after the first.
    for (int lastActor = fight::NoSlot; turnAt < turns.size(); getNextAction()) {
        const Turninfo& turn = turns[turnAt];
        // Refers into frames, so it is valid only until the push_back at the end of the loop body.
        const ReplayFrame& before = frames.back();
        ReplayFrame frame;
        frame.turn = turn.turn;
        frame.number = before.number + 1;
        frame.slots = before.slots;
        for (int slot = 0; slot < std::min<int>(slots, turn.slots.size()); ++slot)
            frame.slots[slot].range = turn.slots[slot].range;
        if (actionAt < turn.actions.size()) {
            frame.action = turn.actions[actionAt];
            act(frame, turn, slots, lastActor);
            lastActor = frame.action.slot;
        }
        frame.attackerSkills = skillsAfter(before.attackerSkills.inForce, turn.attackerSkills);
        frame.defenderSkills = skillsAfter(before.defenderSkills.inForce, turn.defenderSkills);
        finish(frame);
        frames.push_back(std::move(frame));
    }
    prepared = true;
}
