#pragma once

// All that the source file of a screen begins with.
#include "engine/engine.h"
#include "game/data/cells.h"
#include "game/data/vocabulary.h"
#include "game/net/CMainLoop.h"
#include "game/ui/kit/CommmonOp.h"
#include "game/ui/kit/lesson.h"
#include "game/ui/kit/order.h"
#include "game/ui/kit/say.h"
#include "game/ui/kit/words.h"
