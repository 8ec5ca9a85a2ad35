#pragma once

#include "engine/core/Geometry.h"

// The colours of look.json that the code chooses between.
constexpr eng::Color EnoughColor{87, 235, 72}, ShortColor{244, 55, 55}, WarningColor{255, 160, 0},
    TextColor{223, 223, 223}, MuteColor{168, 166, 143};

constexpr eng::Color enoughOrShort(bool enough) { return enough ? EnoughColor : ShortColor; }
