#pragma once
#include "server/world/Records.h"

namespace server {

// Everything that outlives the server, kept in one file that people can read and mend.
struct World {
    int64_t now = 0;   // how far time has come here
    int64_t clock = 0; // of the machine, at that moment
    int64_t lastId = 1000;
    std::map<std::string, Account> accounts;
    std::map<int64_t, Player> players;
    std::map<int64_t, City> cities;
    std::map<int64_t, Troop> troops;
    std::map<int64_t, Land> lands;             // by Land::key
    std::map<int64_t, Stronghold> strongholds; // by middle cell
    std::map<int64_t, Group> groups;
    std::map<int64_t, Invite> invites;
    std::map<int64_t, Offer> offers, deals;
    std::map<int64_t, Topic> topics;
    std::map<int64_t, Fight> fights;
    std::map<int64_t, Practice> practices;
    std::map<int64_t, Document> reports;
    std::set<int64_t> closed; // of these: strangers may not read them
    std::vector<Bulletin> bulletins;
    std::vector<ChatLine> kept; // from one to another
    std::vector<ChatLine> said; // last, to everybody

    FIELDS(now, clock, lastId, accounts, players, cities, troops, lands, strongholds, groups, invites, offers,
           deals, topics, bulletins, fights, practices, reports, closed, kept, said)

    int64_t newId() { return ++lastId; }
};

// One line a record, so that two states of a world can be compared line by line.
std::string writeWorld(const World& world);
bool readWorld(const std::string& text, World& world);

} // namespace server
