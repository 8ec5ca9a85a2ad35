#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

// One record of a table that the designers ship with the game. Each field bears the name of the JSON key that
// fills it and keeps its default when the table doesn't say; the lists of keys stand in the .cpp files beside
// the records.
struct QV7GameDataBase {
    explicit QV7GameDataBase(int32_t type) : tableType(type) {}
    virtual ~QV7GameDataBase() = default;

    int32_t tableType; // tells whoever holds a base pointer which table the record is from
};

using IdList = std::vector<int32_t>;
using IdCounts = std::map<int32_t, int32_t>; // how many of each id
