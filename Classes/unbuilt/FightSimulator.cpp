/*
 * DoNewGuide ignores its string and returns, so calling it starts nothing.
 */
#include "game/fight/FightSimulator.h"

void FightSimulator::DoNewGuide(const std::string&) {}
