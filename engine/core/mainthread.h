#pragma once

#include <functional>

namespace eng {

// Runs the call on the main thread, at the start of its next frame; from any thread, kept in order.
void onMain(std::function<void()> call);

// The main loop's side: runs what has been queued so far, also while the stage is halted.
void runMainCalls();

} // namespace eng
