/*
 * Keeps track of which connection may speak for which player. enter opens a device under player
 * and address, admit adds other channels to it, and leave takes a connection out again. Devices
 * hold bare pointers to callers, so a caller must leave before it is destroyed.
 */
#include "server/world/Presence.h"

namespace server {

// A log-in frees the device's other channels: their old connections may be dead without anybody knowing.
void Presence::enter(Caller& caller, int64_t player) {
    leave(caller);
    caller.players[Channel::Game] = player;
    Device& device = devices[{player, caller.address}];
    device.games.insert(&caller);
    device.others.clear();
}

bool Presence::admit(Caller& caller, Channel channel, int64_t player) {
    const auto device = devices.find({player, caller.address});
    if (device == devices.end()) return false;
    for (const auto& [used, speaker] : caller.players)
        if (speaker != player) return false;
    // try_emplace keeps whoever came first: the same caller may ask again, another one is refused.
    if (device->second.others.try_emplace(channel, &caller).first->second != &caller) return false;
    caller.players[channel] = player;
    return true;
}

void Presence::leave(const Caller& caller) {
    for (const auto& [channel, player] : caller.players) {
        const auto device = devices.find({player, caller.address});
        if (device == devices.end()) continue;
        std::erase_if(device->second.others, [&](const auto& each) { return each.second == &caller; });
        device->second.games.erase(&caller);
        // A device lasts as long as its last game connection; its other channels go with it.
        if (device->second.games.empty()) devices.erase(device);
    }
}

void Presence::vacate(const Caller& caller, Channel channel, int64_t player) {
    if (hears(caller, channel, player)) devices.at({player, caller.address}).others.erase(channel);
}

bool Presence::hears(const Caller& caller, Channel channel, int64_t player) const {
    const auto device = devices.find({player, caller.address});
    if (device == devices.end()) return false;
    if (channel == Channel::Game) return device->second.games.contains(&caller);
    const auto found = device->second.others.find(channel);
    return found != device->second.others.end() && found->second == &caller;
}

std::set<int64_t> Presence::listeners(Channel channel) const {
    std::set<int64_t> players;
    // Each device has at least one game connection, so for that channel its existence is enough.
    for (const auto& [key, device] : devices)
        if (channel == Channel::Game || device.others.contains(channel)) players.insert(key.first);
    return players;
}

} // namespace server
