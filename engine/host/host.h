#pragma once

#include <functional>
#include <string>
#include <vector>

// What the machine around the game can do for it.
namespace eng::host {

// Numbers go as texts. False when there is nobody to answer; never fails otherwise.
bool call(const char* cls, const char* method, const char* signature, const std::vector<std::string>& args);
void offer(const char* method, std::function<void(const std::vector<std::string>&)> answer);

// Takes all calls instead of the offered ones, as the Java host does; null ends it.
using Carrier = std::function<bool(const char* cls, const char* method, const char* signature,
                                   const std::vector<std::string>&)>;
void carry(Carrier);

} // namespace eng::host
