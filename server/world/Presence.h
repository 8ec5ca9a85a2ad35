#pragma once
#include "server/world/Records.h"

namespace server {

enum class Channel { Game, Fight, Chat }; // the connections of one device

// One connection, as far as the game minds.
struct Caller {
    std::string address; // where it comes from
    bool local = true;   // from this very machine
    std::string host;    // how it reaches this server
    uint16_t port = 0;
    std::map<Channel, int64_t> players; // who speaks here
    std::string token;                  // given by the last sign-in here
    bool clockTold = false;
    int32_t zone = 0;             // of his clock, as the log-in told it
    std::vector<ChatLine> untold; // his private lines before the chat log-in, until the game asks for them
};

// Who is here, and by which connections. Only the game's log-in brings a proof; a fight or chat connection
// just names its player. So it counts while he is logged in from the same address, if it is the first of its
// kind there to name him, and never for anybody else. Each such address is a device of his.
class Presence {
public:
    void enter(Caller& caller, int64_t player);
    bool admit(Caller& caller, Channel channel, int64_t player); // false: it can't speak for him
    void leave(const Caller& caller);
    void vacate(const Caller& caller, Channel channel, int64_t player);

    bool hears(const Caller& caller, Channel channel, int64_t player) const;
    std::set<int64_t> listeners(Channel channel) const;

private:
    struct Device {
        std::set<const Caller*> games;
        std::map<Channel, const Caller*> others;
    };
    std::map<std::pair<int64_t, std::string>, Device> devices; // by player and address
};

} // namespace server
