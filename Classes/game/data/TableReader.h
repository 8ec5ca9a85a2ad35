#pragma once

#include "game/data/QV7GameDataBase.h"

#include <algorithm>
#include <functional>
#include <json/value.h>

// Reads the packed tables into records. For the .cpp files of this folder: each record lists its keys once,
//     KEYS(GameOfficerLv, lv, K(ntexp))
// and everything else follows from the list. The first key is the one that records are found by.

// The array of records in a packed table file. Empty, with one line in the log, when the file is missing or
// broken.
Json::Value readTable(const std::string& path);

// A value of another type than the field's leaves the default and answers false; null counts as absent.
bool readValue(const Json::Value& value, int32_t& field);
bool readValue(const Json::Value& value, int64_t& field);
bool readValue(const Json::Value& value, float& field);
bool readValue(const Json::Value& value, bool& field);
bool readValue(const Json::Value& value, std::string& field);
bool readValue(const Json::Value& value, IdList& field);
// Pairs the entries of two lists up to the end of the shorter; a repeated id keeps its first count.
bool readCounts(const Json::Value& ids, const Json::Value& counts, IdCounts& field);
// Reads a list of objects, each with an id and a count.
bool readCounts(const Json::Value& pairs, const std::string& id, const std::string& count, IdCounts& field);

template<class Record> struct Key {
    using Read = std::function<bool(Record&, const Json::Value& value, const Json::Value& element)>;

    template<class T> Key(const char* name, T Record::*field)
        : name(name),
          read([=](Record& record, auto& value, auto&) { return readValue(value, record.*field); }) {}

    // The table counts in parts of the field's unit.
    Key(const char* name, int32_t Record::*field, int32_t parts)
        : name(name), read([=](Record& record, auto& value, auto&) {
              int64_t whole = 0;
              bool good = readValue(value, whole);
              record.*field = static_cast<int32_t>(whole / parts);
              return good;
          }) {}

    // One entry of a map.
    Key(std::string name, IdCounts Record::*field, int32_t id)
        : name(std::move(name)),
          read([=](Record& record, auto& value, auto&) { return readValue(value, (record.*field)[id]); }) {}

    // A map from the ids under this key to the counts under another.
    Key(const char* name, IdCounts Record::*field, const char* counts)
        : name(name), read([=](Record& record, auto& value, auto& element) {
              return readCounts(value, element[counts], record.*field);
          }) {}

    // A map from a list of objects.
    Key(const char* name, IdCounts Record::*field, const char* id, const char* count)
        : name(name), read([=](Record& record, auto& value, auto&) {
              return readCounts(value, id, count, record.*field);
          }) {}

    std::string name;
    Read read;
};

template<class Record> class Keys {
public:
    Keys(int32_t Record::*id, std::vector<Key<Record>> list) : id(id), list(std::move(list)) {
        std::ranges::sort(this->list, {}, &Key<Record>::name);
    }

    int32_t idOf(const Record& record) const { return record.*id; }
    const std::vector<Key<Record>>& sorted() const { return list; }

    // Fills the record and answers how many values were of a wrong type. Members and keys are both in order
    // of their names, so one walk along both finds the pairs.
    int read(const Json::Value& element, Record& record) const {
        int wrong = 0;
        auto key = list.begin();
        const auto last = element.end();
        for (auto member = element.begin(); member != last; ++member) {
            const char* end = nullptr;
            const char* begin = member.memberName(&end);
            const std::string_view name(begin, end - begin);
            while (key != list.end() && key->name < name) ++key;
            if (key == list.end()) break;
            if (key->name == name && !(key++)->read(record, *member, element)) ++wrong;
        }
        return wrong;
    }

private:
    int32_t Record::*id;
    std::vector<Key<Record>> list;
};

template<class Record> const Keys<Record>& keysOf();

#define K(field)                                                                                             \
    Key<Record> { #field, &Record::field }
#define KEYS(Name, first, ...)                                                                               \
    template<> const Keys<Name>& keysOf() {                                                                  \
        using Record = Name;                                                                                 \
        static const Keys<Name> keys(&Record::first, {K(first), __VA_ARGS__});                               \
        return keys;                                                                                         \
    }

void logWrongValues(const std::string& path, int count);

// Adds the records of a table file; an id that is there already keeps its record.
template<class Record> void loadRecords(const std::string& path, std::map<int32_t, Record>& records) {
    const Keys<Record>& keys = keysOf<Record>();
    int wrong = 0;
    for (const Json::Value& element : readTable(path)) {
        if (!element.isObject()) {
            ++wrong;
            continue;
        }
        Record record;
        wrong += keys.read(element, record);
        records.try_emplace(records.end(), keys.idOf(record), std::move(record));
    }
    if (wrong) logWrongValues(path, wrong);
}
