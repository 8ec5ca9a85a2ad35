#pragma once

#include <string>
#include <vector>

// The settings of this installation. A value is on disk when its call returns.
namespace eng::store {

int getInt(const char* key, int otherwise = 0);
bool getBool(const char* key, bool otherwise = false);
std::string getText(const char* key, const char* otherwise = "");
void setInt(const char* key, int value);
void setBool(const char* key, bool value);
void setText(const char* key, const std::string& value);

// The texts under these keys are enciphered in the file; reading gives them plain.
void protect(std::vector<std::string> keys);

} // namespace eng::store
