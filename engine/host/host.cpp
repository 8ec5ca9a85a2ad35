/*
 * Passes a call of the game to the carrier first and, when there is none or it answers false, to
 * the function offered under the method's name. Class and signature reach only the carrier.
 */
#include "engine/host/host.h"

#include <map>

namespace eng::host {

static std::map<std::string, std::function<void(const std::vector<std::string>&)>>& offers =
    *new std::map<std::string, std::function<void(const std::vector<std::string>&)>>;
static Carrier& carrier = *new Carrier;

bool call(const char* cls, const char* method, const char* signature, const std::vector<std::string>& args) {
    if (carrier && carrier(cls, method, signature, args)) return true;
    auto it = offers.find(method);
    if (it == offers.end()) return false;
    auto answer = it->second; // it may offer another
    answer(args);
    return true;
}

void offer(const char* method, std::function<void(const std::vector<std::string>&)> answer) {
    // A later offer of the same method replaces the earlier one.
    offers[method] = std::move(answer);
}

void carry(Carrier c) { carrier = std::move(c); }

} // namespace eng::host
