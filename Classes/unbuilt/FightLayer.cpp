/*
 * Ignores the id it receives and leaves the layer as it was.
 */
#include "game/fight/scene/FightLayer.h"

void FightLayer::ReceiveDiamondend(int64_t) {}
