/*
 * Showing gives a notice whatever the id; refreshing, recounting and cancelling do nothing.
 */
#include "game/ui/city/army/UI_Wall.h"
#include "unbuilt/notBuiltYet.h"

void UI_Wall::showmanagemenu(int64_t) { notBuiltYet(); }
void UI_Wall::onrefresharmydata_wall() {}
void UI_Wall::recounttimeandresources() {}
void UI_Wall::DoCancel() {}
void UI_Wall::update() {}
void UI_Wall::closemenu() {}
