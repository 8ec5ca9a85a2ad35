#pragma once

#include "game/data/QV7UserDataBase.h"

// A block of 20 x 20 cells of the world map.
class UserSquare : public QV7UserDataBase {
public:
    UserSquare(int32_t index, int64_t time) : QV7UserDataBase(15), time(time), index(index) {}

    int64_t time; // when its cells were last fetched, in milliseconds of the server's clock
    int32_t index;
};
