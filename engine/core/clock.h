#pragma once

#include <cstdint>
#include <ctime>

// The only clock of the game, so that tests can set the time.
namespace eng::clk {

int64_t sec(); // since 1970
int64_t ms();
bool now(double& seconds); // false when the clock cannot be read
tm local(int64_t sec);

void fake(double seconds); // stands still until the next call
void real();

} // namespace eng::clk
