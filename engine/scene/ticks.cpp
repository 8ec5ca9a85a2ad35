/*
 * Runs the actions and timed calls of nodes. A node's first play() or every() gives it a Doings
 * and a place in `busy`; schedules() and actions() then walk that list once each. Nothing is taken
 * off any list during a walk, so indices stay valid; settle() clears up afterwards. What began in
 * the present frame is skipped by comparing `since` with `frame`.
 */
#include "engine/scene/ticks.h"

#include "engine/scene/Node.h"

#include <algorithm>

namespace eng {

static unsigned frame = 0;
static std::vector<Weak<Node>>& busy = *new std::vector<Weak<Node>>;
static bool walking = false;

Doings& Doings::of(Node* node) {
    if (!node->doings) {
        node->doings = std::make_unique<Doings>();
        busy.push_back(node);
    }
    return *node->doings;
}

// Does nothing during a walk, which settles the listed nodes at its end. The drop comes last
// because it may free the node, and `held` is kept apart because `own` is gone after the reset.
void Doings::settle(Node* node) {
    Doings* own = node->doings.get();
    if (!own || walking) return;
    std::erase_if(own->plays, [](const Play& p) { return !p.action; });
    bool held = own->plays.empty() && own->holdsNode;
    if (held) own->holdsNode = false;
    if (own->plays.empty() && own->period < 0) {
        node->doings.reset();
        std::erase_if(busy, [node](const Weak<Node>& w) { return w.get() == node; });
    }
    if (held) node->drop();
}

// Calls `visit` for every busy node; nodes may come, go and be freed meanwhile.
template<class F> static void walk(F visit) {
    walking = true;
    // Goes by index because a visit may grow `busy` and move its elements. `n` is fixed, so nodes
    // added meanwhile wait for the next walk.
    for (size_t i = 0, n = busy.size(); i < n; ++i)
        if (Node* node = busy[i]) visit(node);
    walking = false;
    std::erase_if(busy, [](const Weak<Node>& w) { return !w; });
    for (size_t i = busy.size(); i-- > 0;) Doings::settle(busy[i]); // takes at most this one off the list
}

void Node::play(Action* action, int tag) {
    if (!action) return;
    Doings& own = Doings::of(this);
    action->start(this);
    own.plays.push_back({action, tag, frame});
    // One hold covers all actions of the node; settle() gives it back when the list is empty.
    if (!own.holdsNode) hold();
    own.holdsNode = true;
}

void Node::stop() {
    if (!doings) return;
    for (Doings::Play& p : doings->plays) p.stop();
    Doings::settle(this);
}

void Node::stop(int tag) {
    if (!doings) return;
    for (Doings::Play& p : doings->plays)
        if (p.tag == tag) p.stop();
    Doings::settle(this);
}

bool Node::running(int tag) const {
    return doings && std::any_of(doings->plays.begin(), doings->plays.end(), [tag](const Doings::Play& p) {
               // Tag -1 asks for an action of any tag.
               return p.action && (tag == -1 || p.tag == tag);
           });
}

// Calling it again replaces the period and starts the wait anew. Negative seconds become 0, a call
// in each frame, since a period below 0 means none.
void Node::every(float seconds) {
    Doings& own = Doings::of(this);
    own.period = std::max(seconds, 0.f);
    own.waited = 0;
    own.since = frame;
}

void Node::never() {
    if (!doings) return;
    doings->period = -1;
    Doings::settle(this);
}

void ticks::nextFrame() { ++frame; }

void ticks::schedules(double dt) {
    walk([dt](Node* node) {
        Doings& own = Doings::of(node);
        if (own.period < 0 || own.since == frame) return;
        own.waited += dt;
        // The margin absorbs rounding: with a period of 0.5, a wait of 0.49999 is already due.
        if (own.waited < own.period - 0.00002) return;
        // The whole wait is passed on and cleared, so a period of 0.1 after a step of 0.25 gives
        // one call with 0.25, not two. It is cleared before due(), which may set a new schedule.
        float waited = float(std::exchange(own.waited, 0));
        node->due(waited);
    });
}

void ticks::actions(double dt) {
    walk([dt](Node* target) {
        Weak<Node> node = target;
        for (size_t i = 0, n = Doings::of(node).plays.size(); node && i < n; ++i) {
            // Fetched anew in each round, since a step may play another action and so move the
            // list's elements.
            Doings::Play& p = Doings::of(node).plays[i];
            if (!p.action || p.since == frame) continue;
            // Keeps the action alive when its own step stops it.
            Ptr<Action> action = p.action;
            bool first = !std::exchange(p.begun, true);
            // An action played in frame 7 is skipped there, started again in frame 8 with a step
            // of 0, and gets its first real time in frame 9.
            if (first) action->start(node);
            bool over = action->step(first ? 0 : float(dt)) != Action::Running;
            if (over && node) Doings::of(node).plays[i].action = nullptr;
        }
    });
}

} // namespace eng
