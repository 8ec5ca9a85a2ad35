#pragma once

#include <deque>
#include <string>

// Cheer lines that wait for their turn. When it is full, newer ones are dropped.
class RingArray {
public:
    void InsertEnd(std::string line) {
        if (lines.size() < Room) lines.push_back(std::move(line));
    }
    const std::string* GetBegin() const { return lines.empty() ? nullptr : &lines.front(); }
    void DeleteBegin() {
        if (!lines.empty()) lines.pop_front();
    }
    int GetCount() const { return int(lines.size()); }

private:
    static constexpr size_t Room = 50;
    std::deque<std::string> lines;
};
