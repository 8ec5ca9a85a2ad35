#pragma once

#include <map>
#include <string>

// Every text that the game shows, by table and id.
class LangTable {
public:
    static LangTable* getInstance(); // loads all tables at the first call

    // The text, or a single space when there is none.
    std::string getString(const std::string& table, const std::string& id) const;

private:
    LangTable();
    void LoadTable(const std::string& fileName, const std::string& tableName);

    std::map<std::string, std::map<std::string, std::string>> tables;
};
