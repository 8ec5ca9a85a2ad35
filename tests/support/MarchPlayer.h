#pragma once

#include "support/Tour.h"

#include "game/ui/march/cellTools.h"

#include <map>

// What a player does on the map, by touches.
class MarchPlayer {
public:
    explicit MarchPlayer(Tour& tour) : tour(tour) {}

    void tapCell(int cell); // and waits for its tools
    void use(tool::Tool tool);
    void use(int cell, tool::Tool tool);

    // In the planner
    void choose(int unit, int count);
    void slide(int unit, int percent); // drags its slider there
    void pickOfficer();                // the first of the list that a post has opened
    void confirm();
    // From the tap on the cell until the troop is on its way. Answers the troop's id.
    int64_t send(int cell, tool::Tool tool, const std::map<int, int>& units);

protected:
    Tour& tour;

private:
    std::string rowOf(int unit); // scrolls to it
};
