#pragma once

#include <functional>
#include <string>
#include <vector>

class Tour;

// A screen that lies too deep to be come upon by chance, and the way there from the head-up display.
struct Haunt {
    std::string layout;
    std::vector<std::string> taps{};
    int cell = 0;                 // of the map, tapped first; without one the way begins in the city
    std::function<void()> open{}; // where no button leads
};
using Haunts = std::vector<Haunt>;

// Each starts the game for a player of its kind.
namespace scenes {
Haunts governor(Tour& tour); // every building, a second city, a group, a campaign under way
Haunts general(Tour& tour);  // at war in Europe, with a famous city and a pass
Haunts ruler(Tour& tour);    // of two cities and a base, in a group at war, with a policy that ends
Haunts besieger(Tour& tour); // in a battle against another player
Haunts recruit(Tour& tour);  // with a name, before his first battle
Haunts newcomer(Tour& tour); // behind his first battle, with all lessons to come
} // namespace scenes
