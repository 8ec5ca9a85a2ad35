#pragma once
#include "server/world/Records.h"

#include <cstdint>
#include <string>

namespace server {

// What the server itself says to players, by its id in data/texts/*/server.txt. The name stands for each %s.
std::string words(const std::string& id, const std::string& name = "");
// What one of the world's own commanders answers to a line or a mail: one of a few sentences.
std::string replyTo(const std::string& nick, int64_t choice);
// A letter from headquarters with these items.
Mail gifts(const std::string& title, const std::string& text, std::vector<int32_t> items);

} // namespace server
