#include "game/fight/FightReport.h"

bool FightReport::isAvailableFightReport() const { return false; }
