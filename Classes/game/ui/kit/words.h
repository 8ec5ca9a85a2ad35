#pragma once

#include <cstdint>
#include <string>

// How times, places and amounts are written, on every screen alike.
std::string durationText(int64_t seconds);           // "01:02:05"; what is over is "00:00:00"
std::string dateText(int64_t milliseconds);          // "1944-06-06", local
std::string placeText(int x, int y, int digits = 1); // "[7,42]"; with three digits "[007,042]"
std::string cellText(int cell, int digits = 1);      // the same
std::string shareText(int64_t have, int64_t of);     // "3/5"
std::string levelText(int level);                    // "Lv.3"
std::string gainText(int64_t gain);                  // "+12"
// The name of a player's or a group's title, with the holder's number in it unless that is 0.
std::string titleText(std::string name, int number);
// "[riflemen|grenadiers]" in a table's text is what the player's side, Allies or Axis, calls them.
std::string sideText(const std::string& text);
