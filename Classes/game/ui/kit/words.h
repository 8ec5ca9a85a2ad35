#pragma once

#include <cstdint>
#include <string>

// How times, places and amounts are written, on every screen alike.
std::string durationText(int64_t seconds);           // "01:02:05"; what is over is "00:00:00"
std::string dateText(int64_t milliseconds);          // "1944-06-06", local
std::string placeText(int x, int y, int digits = 1); // "[7,42]"; with three digits "[007,042]"
std::string cellText(int cell, int digits = 1);      // the same
std::string shareText(int64_t have, int64_t of);     // "3/5"
