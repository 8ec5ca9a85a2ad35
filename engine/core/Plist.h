#pragma once

#include <map>
#include <string>
#include <vector>

namespace Json {
class Value;
}

namespace eng {

// A value of a property list file, which is written in JSON. What is missing or of another kind reads as 0,
// "" or nothing.
class Plist {
public:
    static bool load(const std::string& file, Plist& out); // false and a log line when it can't be read

    const Plist& operator[](const std::string& key) const;
    const Plist& operator[](size_t i) const;
    size_t size() const { return items.size(); }
    double number(double otherwise = 0) const;
    const std::string& text() const { return value; }

    const std::vector<Plist>& list() const { return items; }
    const std::map<std::string, Plist>& dict() const { return entries; }

private:
    static Plist of(const Json::Value&);

    std::string value;
    std::vector<Plist> items;
    std::map<std::string, Plist> entries;
};

} // namespace eng
