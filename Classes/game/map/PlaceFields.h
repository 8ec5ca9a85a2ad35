#pragma once

#include "game/ui/kit/View.h"

// Two numbers on a screen that name a cell of the world map.
class PlaceFields {
public:
    void bind(View xLabel, View yLabel);
    void show(int cellX, int cellY);
    void typeX() { type(x); }
    void typeY() { type(y); }
    void jump() const; // takes the world map there

private:
    struct Number {
        View label;
        int value = 0;
    };
    static void type(Number& number);

    Number x, y;
};
