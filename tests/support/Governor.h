#pragma once

#include "server/world/Game.h"
#include "support/Tour.h"

// A player some weeks into the game, and what he does in his city's buildings, by touches.
class Governor {
public:
    using Scene = std::function<void(server::Game&, server::Player&, server::City& capital)>;

    // Starts the game. The capital has most buildings, the government house at level 5, three factories, two
    // officers and stores so full that nothing comes in; `more` changes that before the player logs in.
    // CityPlayer::lot(13) is the first free place.
    explicit Governor(Tour& tour, const Scene& more = nullptr);

    void atServer(const Scene& call);
    server::City capital();  // as the server has it now
    server::Player player(); // the same
    static server::City& addCity(server::Game& game, server::Player& owner, const std::string& name,
                                 int cellsAway);

    void enter(int hudButton);          // of those behind "Manage"
    void leave();                       // the framed screen
    void tap(const std::string& place); // and waits for what it asks of the server
    void payDiamonds();
    void wait(double seconds); // of game and server, without the frames between
    int64_t number(const std::string& place) { return std::atoll(tour.text(place).c_str()); }

private:
    Tour& tour;
};
