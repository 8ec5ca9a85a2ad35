#pragma once

#include "game/ui/kit/Single.h"

#include <cstdint>
#include <string>

// The notice that this war is over.
class UI_GameOver : public Single<UI_GameOver> {
public:
    void showGameOver(int64_t timeMs, const std::string& text);
};
