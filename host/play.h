#pragma once

// Reads the options that `--help` tells of and plays the game on the calling thread. Answers the exit status.
int play(int count, char** words);
