#pragma once

#include "engine/core/Geometry.h"

// The colours of look.json that the code chooses between.
constexpr eng::Color EnoughColor{87, 235, 72}, ShortColor{244, 55, 55}, WarningColor{255, 160, 0},
    TextColor{223, 223, 223}, HeadColor{255, 233, 173}, ValueColor{244, 241, 230}, MuteColor{168, 166, 143};

// Nothing more comes into a full store.
constexpr eng::Color stockColor(bool full) { return full ? WarningColor : ValueColor; }
constexpr eng::Color enoughOrShort(bool enough) { return enough ? EnoughColor : ShortColor; }
