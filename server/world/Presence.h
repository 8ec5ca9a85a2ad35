#pragma once
#include <cstdint>
#include <map>
#include <set>
#include <string>

namespace server {

enum class Channel { Game, Fight, Chat }; // the connections of one player

// One connection, as far as the game minds.
struct Caller {
    std::string address; // where it comes from
    bool local = true;   // from this very machine
    std::string host;    // how it reaches this server
    uint16_t port = 0;
    std::map<Channel, int64_t> players; // who speaks here
    std::string token;                  // given by the last sign-in here
    bool clockTold = false;
    int32_t zone = 0; // of his clock, as the log-in told it
};

// Who is here, and by which connections. Only the game's log-in brings a proof; a fight or chat connection
// just names its player. So it counts while he is logged in from the same address, if it is the first of its
// kind to name him, and never for anybody else.
class Presence {
public:
    void enter(Caller& caller, int64_t player);
    bool admit(Caller& caller, Channel channel, int64_t player); // false: it can't speak for him
    void leave(const Caller& caller);
    void vacate(Channel channel, int64_t player);

    bool hears(const Caller& caller, Channel channel, int64_t player) const;
    bool listens(Channel channel, int64_t player) const;
    std::set<int64_t> listeners(Channel channel) const;

private:
    struct Visit {
        std::string address;
        std::set<const Caller*> games;
        std::map<Channel, const Caller*> others;
    };
    std::map<int64_t, Visit> visits; // by player
};

} // namespace server
