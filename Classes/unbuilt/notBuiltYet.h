#pragma once

// Tells the player that the screen he asked for is not open yet.
void notBuiltYet();
