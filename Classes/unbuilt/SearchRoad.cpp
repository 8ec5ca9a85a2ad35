/*
 * Grid searches return an empty vector for any arguments, so loops over the result do not run.
 */
#include "game/map/SearchRoad.h"

void SearchRoad::initLocalMap() {}
std::vector<int> SearchRoad::getGridsByGroup(int, int, int, int) { return {}; }
std::vector<int> SearchRoad::getGridsByEnemy(int, int, int, int, float) { return {}; }
std::vector<int> SearchRoad::getGridsByPlane(int, int, int, int) { return {}; }
