#pragma once

#include "game/ui/Single.h"

#include <string>

// What many screens do alike.
class CommmonOp : public Single<CommmonOp> {
public:
    void CallOpeningAnimationSystem() {} // there is none
    static void FinishOpeningAnimation();
    static bool checkInputValidity(const std::string& text, int kind, int maxLength);

    bool openingFinished = false;
};
