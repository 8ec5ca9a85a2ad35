#include "game/ui/CommmonOp.h"

void CommmonOp::FinishOpeningAnimation() {}
