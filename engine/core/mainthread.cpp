/*
 * Gathers calls in a locked queue that the main loop empties.
 */
#include "engine/core/mainthread.h"

#include <mutex>
#include <vector>

namespace eng {

static std::mutex guard;
static std::vector<std::function<void()>>& waiting = *new std::vector<std::function<void()>>;

void onMain(std::function<void()> call) {
    std::lock_guard lock(guard);
    waiting.push_back(std::move(call));
}

void runMainCalls() {
    std::vector<std::function<void()>> now;
    {
        // Swapped out here and run unlocked, so a call may queue another, which waits for the next
        // round.
        std::lock_guard lock(guard);
        now.swap(waiting);
    }
    for (auto& call : now) call();
}

} // namespace eng
