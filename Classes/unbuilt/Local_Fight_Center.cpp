#include "game/fight/Local_Fight_Center.h"

void Local_Fight_Center::initiallocalfight(int, int) {}
