#pragma once

#include "engine/core/Ref.h"

namespace eng {

class Node;

// Something that changes a node over time. `Node::play` runs it; it can also be stepped by hand.
class Action : public Ref {
public:
    static constexpr float Running = -1;

    // Begins on this node, or begins anew: repetitions start their action for every round.
    virtual void start(Node* node) { target = node; }
    // Moves on by dt seconds: Running, or the time left over when the action is done.
    virtual float step(float dt) = 0;

    int tag = -1;

protected:
    Node* target = nullptr;  // alive while the action runs
};

}  // namespace eng
