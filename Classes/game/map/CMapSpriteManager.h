#pragma once

#include "game/ui/Single.h"

#include <string>

// The pictures of the world map's tiles.
class CMapSpriteManager : public Single<CMapSpriteManager> {
public:
    bool Load(const std::string& file, int mode);
};
