/*
 * Answers false whatever the report holds, since no member is read.
 */
#include "game/fight/model/FightReport.h"

bool FightReport::isAvailableFightReport() const { return false; }
