#include "game/fight/FightLayer.h"

void FightLayer::ReceiveDiamondend(int64_t) {}
