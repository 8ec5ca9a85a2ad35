#include "game/ui/CommmonOp.h"

#include "engine/core/store.h"

void CommmonOp::FinishOpeningAnimation() {
    eng::store::setInt("Openinghasplayed", 1);
    getInstance()->openingFinished = true;
}
bool CommmonOp::checkInputValidity(const std::string& text, int, int) { return !text.empty(); }
