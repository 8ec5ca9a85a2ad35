/*
 * Load reads neither argument, loads nothing and reports false.
 */
#include "game/map/CMapSpriteManager.h"

bool CMapSpriteManager::Load(const std::string&, int) { return false; }
