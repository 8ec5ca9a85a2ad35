#include "server/world/Presence.h"

namespace server {

// A log-in frees the other channels: their old connections may be dead without anybody knowing.
void Presence::enter(Caller& caller, int64_t player) {
    leave(caller);
    caller.players[Channel::Game] = player;
    Visit& visit = visits[player];
    visit.address = caller.address;
    visit.games.insert(&caller);
    visit.others.clear();
}

bool Presence::admit(Caller& caller, Channel channel, int64_t player) {
    const auto visit = visits.find(player);
    if (visit == visits.end() || visit->second.address != caller.address) return false;
    for (const auto& [used, speaker] : caller.players)
        if (speaker != player) return false;
    if (visit->second.others.try_emplace(channel, &caller).first->second != &caller) return false;
    caller.players[channel] = player;
    return true;
}

void Presence::leave(const Caller& caller) {
    for (const auto& [channel, player] : caller.players) {
        const auto visit = visits.find(player);
        if (visit == visits.end()) continue;
        std::erase_if(visit->second.others, [&](const auto& each) { return each.second == &caller; });
        visit->second.games.erase(&caller);
        if (visit->second.games.empty()) visits.erase(visit);
    }
}

void Presence::vacate(Channel channel, int64_t player) {
    if (const auto visit = visits.find(player); visit != visits.end()) visit->second.others.erase(channel);
}

bool Presence::hears(const Caller& caller, Channel channel, int64_t player) const {
    if (!listens(channel, player)) return false;
    const Visit& visit = visits.at(player);
    return channel == Channel::Game ? visit.games.contains(&caller) : visit.others.at(channel) == &caller;
}

bool Presence::listens(Channel channel, int64_t player) const {
    const auto visit = visits.find(player);
    return visit != visits.end() && (channel == Channel::Game || visit->second.others.contains(channel));
}

std::set<int64_t> Presence::listeners(Channel channel) const {
    std::set<int64_t> players;
    for (const auto& [player, visit] : visits)
        if (listens(channel, player)) players.insert(player);
    return players;
}

} // namespace server
