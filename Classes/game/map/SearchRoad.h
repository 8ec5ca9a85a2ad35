#pragma once

#include "game/ui/Single.h"

#include <vector>

class CMap;

// Finds the way that a march takes.
class SearchRoad : public Single<SearchRoad> {
public:
    void initLocalMap();
    std::vector<int> getGridsByGroup(int x1, int y1, int x2, int y2);
    std::vector<int> getGridsByEnemy(int x1, int y1, int x2, int y2, float factor);
    std::vector<int> getGridsByPlane(int x1, int y1, int x2, int y2);
};
