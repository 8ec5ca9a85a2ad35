#pragma once

#include <cstdint>
#include <deque>

class BaseResponse;

// What the player has asked a server to do, as against what the game asks it to tell or does unbidden.
bool isOrder(int32_t command);
// The command that this answers. A failure may come under the number of another one.
int32_t requestOf(const BaseResponse& answer);

// The requests on one line of which nobody knows yet whether they arrived.
class OpenOrders {
public:
    void sent(int32_t command);
    void heard(const BaseResponse& answer);
    bool isEmpty() const { return requests.empty(); }
    bool any() const; // whether an order is among them
    bool giveUp();    // the same, and forgets them

private:
    std::deque<int32_t> requests; // from the oldest on
};
