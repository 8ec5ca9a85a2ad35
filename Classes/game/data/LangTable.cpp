/*
 * Fills one map per subject when the store is first asked for, then answers lookups by table and
 * id from memory. The constructor runs LoadTable over a fixed list of names, so a new language
 * table needs its name there.
 */
#include "game/data/LangTable.h"

#include "game/data/TableReader.h"

LangTable* LangTable::getInstance() {
    static LangTable* store = new LangTable; // there until the end, whoever still shows a text
    return store;
}

LangTable::LangTable() {
    // The name "quest" makes table/langtable_quest.bct, and getString knows its texts as "quest".
    for (const char* name : {"intel", "investreport", "replay", "townhall", "officer", "tech", "battle",
                             "quest", "tip", "guide", "reward", "item", "newuser", "group", "cityname"})
        LoadTable(std::string("langtable_") + name + ".bct", name);
}

void LangTable::LoadTable(const std::string& fileName, const std::string& tableName) {
    // The assignment empties the table first, so loading it again drops the old texts and a file
    // without usable elements leaves it empty.
    auto& texts = tables[tableName] = {};
    const std::string path = "table/" + fileName;
    int wrong = 0;
    for (const Json::Value& element : readTable(path)) {
        std::string id, value;
        // Of two elements with the same id, the later one wins.
        if (element.isObject() && readValue(element["id"], id) && readValue(element["value"], value))
            texts[id] = value;
        else
            ++wrong;
    }
    if (wrong) logWrongValues(path, wrong);
}

std::string LangTable::getString(const std::string& table, const std::string& id) const {
    const auto texts = tables.find(table);
    if (texts == tables.end()) return " ";
    const auto text = texts->second.find(id);
    return text == texts->second.end() ? " " : text->second;
}
