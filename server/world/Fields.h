/*
 * Turns records into JSON and back by their field lists. FIELDS gives a record its names and a
 * tuple of references to its members; eachField walks both side by side, and the toJson and
 * fromJson overloads call each other for whatever a field holds, down to numbers and text. A new
 * field type needs an overload of both, declared above the templates here or in the type's own
 * namespace. The names are the keys in stored files, so a renamed member no longer finds its old
 * value.
 */
#pragma once
#include "base/JsonView.h"

#include <concepts>
#include <map>
#include <memory>
#include <set>
#include <string>
#include <tuple>
#include <vector>

namespace server {

// A record names its fields once; that list both writes and reads it, in the world file and in the answers,
// whose keys are the same names.
#define FIELDS(...)                                                                                          \
    static const std::vector<std::string>& fieldNames() {                                                    \
        static const std::vector<std::string> names = ::server::splitNames(#__VA_ARGS__);                    \
        return names;                                                                                        \
    }                                                                                                        \
    auto fieldValues() { return std::tie(__VA_ARGS__); }                                                     \
    auto fieldValues() const { return std::tie(__VA_ARGS__); }

// Only white space parts the names. Two members written with a comma but no space between them
// would become one name, and the names would no longer line up with fieldValues.
std::vector<std::string> splitNames(const char* list); // "a, b, c"

// unit, item, technology ... -> how many
using Counts = std::map<int64_t, int32_t>;

// Having fieldNames is the whole test; it keeps the overloads for records apart from those for
// numbers and containers.
template<class T>
concept Record = requires {
    T::fieldNames();
};

// Names and members are matched by their order alone. T may be const, and then the visitor gets
// const references.
template<class T> void eachField(T& record, auto&& visit) {
    auto name = std::remove_const_t<T>::fieldNames().begin();
    std::apply([&](auto&... value) { (visit(*name++, value), ...); }, record.fieldValues());
}

// Takes all whole numbers. For bool the plain overload below is preferred, which keeps true from
// being written as 1.
Json::Value toJson(std::integral auto value) { return static_cast<Json::Int64>(value); }
inline Json::Value toJson(bool value) { return value; }
inline Json::Value toJson(double value) { return value; }
inline Json::Value toJson(const std::string& value) { return value; }
inline Json::Value toJson(const Json::Value& value) { return value; }
// Large, rarely read and never changed again: the text alone is kept, and copies of the world share it.
using Document = std::shared_ptr<const std::string>;
inline Json::Value toJson(const Document& value) { return *value; }
// Declared ahead because the templates below call each other for nested types. A container of
// plain numbers belongs to std alone, so an overload that came later wouldn't be found for it.
template<class T> Json::Value toJson(const std::vector<T>& list);
template<class T> Json::Value toJson(const std::set<T>& list);
template<class T> Json::Value toJson(const std::map<int64_t, T>& map);
template<class T> Json::Value toJson(const std::map<std::string, T>& map);

template<Record T> Json::Value toJson(const T& record) {
    Json::Value out(Json::objectValue);
    eachField(record, [&](const std::string& key, const auto& value) { out[key] = toJson(value); });
    return out;
}

template<class List> Json::Value arrayOf(const List& list) {
    // Made as an array from the start, so that an empty list becomes [] and not null.
    Json::Value out(Json::arrayValue);
    for (const auto& element : list) out.append(toJson(element));
    return out;
}
template<class T> Json::Value toJson(const std::vector<T>& list) { return arrayOf(list); }
template<class T> Json::Value toJson(const std::set<T>& list) { return arrayOf(list); }

template<class T> Json::Value toJson(const std::map<int64_t, T>& map) {
    Json::Value out(Json::objectValue);
    // JSON has only text as keys, so the number 300401 is written as "300401" and turned back when
    // it is read.
    for (const auto& [key, value] : map) out[std::to_string(key)] = toJson(value);
    return out;
}
template<class T> Json::Value toJson(const std::map<std::string, T>& map) {
    Json::Value out(Json::objectValue);
    for (const auto& [key, value] : map) out[key] = toJson(value);
    return out;
}

inline void fromJson(JsonView in, bool& value) { value = in.flag(); }
inline void fromJson(JsonView in, int32_t& value) { value = in.integer(); }
inline void fromJson(JsonView in, int64_t& value) { value = in.big(); }
inline void fromJson(JsonView in, double& value) { value = in.real(); }
inline void fromJson(JsonView in, std::string& value) { value = in.text(); }
inline void fromJson(JsonView in, Json::Value& value) { value = in.raw(); }
inline void fromJson(JsonView in, Document& value) {
    value = std::make_shared<std::string>(writeJson(in.raw()));
}
template<class T> void fromJson(JsonView in, std::vector<T>& list);
template<class T> void fromJson(JsonView in, std::set<T>& list);
template<class T> void fromJson(JsonView in, std::map<int64_t, T>& map);
template<class T> void fromJson(JsonView in, std::map<std::string, T>& map);

// A field that the file lacks keeps its default.
template<Record T> void fromJson(JsonView in, T& record) {
    eachField(record, [&](const std::string& key, auto& value) {
        if (in.has(key)) fromJson(in[key], value);
    });
}
template<class T> void fromJson(JsonView in, std::vector<T>& list) {
    // What is read replaces the old content, defaults included, and isn't added to it.
    list.clear();
    for (JsonView element : in) fromJson(element, list.emplace_back());
}
template<class T> void fromJson(JsonView in, std::set<T>& list) {
    list.clear();
    for (JsonView element : in) {
        // Elements of a set can't be changed in place, so each is read first and inserted
        // afterwards. Equal ones become one.
        T value{};
        fromJson(element, value);
        list.insert(value);
    }
}
template<class T> void fromJson(JsonView in, std::map<int64_t, T>& map) {
    map.clear();
    // A key that doesn't begin with a number is read as 0.
    for (const std::string& key : in.keys()) fromJson(in[key], map[std::strtoll(key.c_str(), nullptr, 10)]);
}
template<class T> void fromJson(JsonView in, std::map<std::string, T>& map) {
    map.clear();
    for (const std::string& key : in.keys()) fromJson(in[key], map[key]);
}

} // namespace server
