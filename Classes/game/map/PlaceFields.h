#pragma once

namespace eng {
class Label;
} // namespace eng

// Two numbers on a screen that name a cell of the world map.
struct PlaceFields {
    eng::Label *x = nullptr, *y = nullptr;

    void show(int cellX, int cellY) const;
    void jump() const; // takes the world map there
    static void type(eng::Label* number);
};
