#pragma once

#include "support/Tour.h"

// Holds what the game shows of its player against the server's world: each difference is a fault of the tour.
// So is an order that a screen offered and the server refused, unless only the server could know better.
class Bookkeeper {
public:
    explicit Bookkeeper(Tour& tour, std::string nick = "Ada");
    Bookkeeper(const Bookkeeper&) = delete; // the game's answers come to it

    void balance(); // when a quiet minute has passed

private:
    Tour& tour;
    const std::string nick;
};
