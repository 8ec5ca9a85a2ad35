#pragma once

#include "game/data/kinds.h"

#include <string>

struct GameEmall;

// What the screens that sell the mall's offers share.
namespace offer {

constexpr int TheMonthCard = 1; // its id

// Hands the order to the host, which takes the money. Nothing happens for an offer that the table lacks.
void buyForMoney(int id);

// What it brings, a line each, as the mall and as the recharge screen put it.
std::string mallText(const GameEmall& offer, bool firstCharge);
std::string cardText(const GameEmall& offer);

} // namespace offer
