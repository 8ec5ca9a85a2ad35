#pragma once

// The adviser says message `number` of the message table. Kind 1 waits to be read, 2 goes by itself after
// 3 seconds, 3 asks yes or no.
void say(int number, int kind = 2);
