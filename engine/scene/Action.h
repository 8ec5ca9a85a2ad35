#pragma once

#include "engine/core/Ref.h"

namespace eng {

class Node;

// Something that changes a node over time. `Node::play` runs it; it can also be stepped by hand.
class Action : public Ref {
public:
    static constexpr float Running = -1;

    // Begins on this node, or begins anew: repetitions start their action for every round.
    virtual void start(Node* node) {
        target = node;
        cancelled = false;
    }
    // Moves on by dt seconds: Running, or the time left over when the action is done.
    virtual float step(float dt) = 0;

    // Stopped from outside, maybe by one of its own calls: what is left of it won't happen.
    virtual void cancel() { cancelled = true; }

    int tag = -1;

protected:
    bool cancelled = false;
    Node* target = nullptr; // alive while the action runs
};

} // namespace eng
