#pragma once

// What many screens do alike.
class CommmonOp {
public:
    static void FinishOpeningAnimation();
};
