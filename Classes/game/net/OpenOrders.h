#pragma once

#include <cstdint>
#include <deque>

// What the player has asked a server to do, as against what the game asks it to tell or does unbidden.
bool isOrder(int32_t command);

// The orders on one line of which nobody knows yet whether they arrived.
class OpenOrders {
public:
    void sent(int32_t command);
    void answered(int32_t command);
    bool giveUp(); // whether there were any
    bool any() const { return !requests.empty(); }

private:
    std::deque<int32_t> requests; // from the oldest open order on
};
