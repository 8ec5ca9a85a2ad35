#pragma once
#include <string>

// Passwords and tokens: the world file holds neither, only what tells whether one is right.
namespace server {

std::string hidden(const std::string& password);
bool matches(const std::string& password, const std::string& hidden);

std::string newToken();
std::string digest(const std::string& token);
bool opens(const std::string& token, const std::string& digest); // never when there is no digest

} // namespace server
