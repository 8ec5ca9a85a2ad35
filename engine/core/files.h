#pragma once

#include <string>
#include <vector>

namespace eng::files {

std::string writable(); // ends in "/"
std::string package();  // ends in "/"
void setWritable(const std::string& folder);
void setPackage(const std::string& folder);

// The folders searched for names that aren't absolute, in order; the package itself always comes last.
void setPaths(std::vector<std::string> folders);
void putFirst(const std::string& folder);
unsigned searchOrder();                    // another number after every change of these folders
std::string find(const std::string& name); // "" when absent

bool exists(const std::string& name);
// The whole file, as it is. False and empty bytes when it can't be read.
bool read(const std::string& name, std::string& bytes);
// Replaces the file as a whole: after a crash either the old or the new one is there.
bool write(const std::string& path, const std::string& bytes, unsigned mode = 0644);
constexpr char Unfinished[] = ".unfinished-"; // behind the path, and six letters, while it is written

} // namespace eng::files
