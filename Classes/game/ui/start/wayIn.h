#pragma once

// Knows which answer the way from the start button into the game is waiting for, and what happens when it
// doesn't come.
namespace wayIn {

enum Answer {
    Code,              // for a registration or a new password
    Account,           // that it is made, or has its new password
    Servers,           // their list, and the notices
    Player,            // the log-in, and his state behind it
    Name,              // that it is free, and that the new player is made
    PlayerAfterBattle, // a newcomer's state, when his first battle is over
    City,              // the first that he sees
};

void await(Answer answer);
void stopWaiting();
void beginAnew();      // at a restart, which ends all waiting
bool holdsThePlayer(); // he has nothing to touch until the answer comes or is given up
void run(float dt);

// These ask and await.
void askAfterBattle();
void askForCity();

} // namespace wayIn
