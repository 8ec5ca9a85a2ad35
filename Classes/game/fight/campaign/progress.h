#pragma once

// A battle of the campaign is chapter x 10000 + side x 100 + stage; chapters and stages count from 1.
namespace campaign {

enum State { Locked = 1, Open, Passed }; // of UserSelfInfo::getBattleState

constexpr int battleId(int chapter, int side, int stage) { return chapter * 10000 + side * 100 + stage; }
constexpr int chapterOf(int battle) { return battle / 10000; }
constexpr int stageOf(int battle) { return battle % 100; }
// The story that calls the player from the newcomers' map.
constexpr bool endsFirstChapter(int battle) { return chapterOf(battle) == 1 && stageOf(battle) == 6; }

} // namespace campaign
