#pragma once

// All that works without a screen.
#include "engine/core/Geometry.h"
#include "engine/core/Plist.h"
#include "engine/core/Ref.h"
#include "engine/core/clock.h"
#include "engine/core/files.h"
#include "engine/core/log.h"
#include "engine/core/mainthread.h"
#include "engine/core/store.h"
