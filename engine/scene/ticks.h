#pragma once

#include "engine/core/Ref.h"
#include "engine/scene/Action.h"

#include <vector>

namespace eng {

class Node;

// What a node does over time. The stage walks all nodes that have such doings.
struct Doings {
    struct Play {
        Ptr<Action> action; // null: stopped, taken off the list after the walk
        int tag;
        unsigned since; // the frame before its first step
        bool begun = false;

        void stop() {
            if (Ptr<Action> old = std::exchange(action, nullptr)) old->cancel();
        }
    };
    ~Doings() {
        for (Play& play : plays) play.stop();
    }
    std::vector<Play> plays;
    bool holdsNode = false; // running actions hold their node

    float period = -1; // of the schedule; below 0: none
    double waited = 0;
    unsigned since = 0;

    static Doings& of(Node*);
    static void settle(Node*); // forgets what is over
};

namespace ticks {
void nextFrame();
void schedules(double dt);
void actions(double dt);
} // namespace ticks

} // namespace eng
