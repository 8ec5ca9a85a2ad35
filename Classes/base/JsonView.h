#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include <json/value.h>

// False, and a null root, when the text is no JSON or nests too deep.
bool parseJson(std::string_view text, Json::Value& root);
// One line without a line feed, members in ascending order of their names, text beyond ASCII as it is.
std::string writeJson(const Json::Value& value);

// A look at JSON from outside that never fails: what is missing or of another kind reads as 0, false, "" or
// an empty list. Numbers written as text convert, and numbers asked for as text. It points into the value it
// was made from, which must outlive it.
//     for (JsonView row : JsonView(root)["list"]) total += row["count"].integer();
class JsonView {
public:
    JsonView() : value(&Json::Value::nullSingleton()) {}
    JsonView(const Json::Value& value) : value(&value) {}
    JsonView(Json::Value&&) = delete;

    JsonView operator[](std::string_view key) const;
    JsonView operator[](int index) const;

    int32_t integer() const; // beyond 32 bits: the nearest that fits
    int64_t big() const;
    double real() const;
    bool flag() const;
    std::string text() const;

    bool has(std::string_view key) const; // a null member counts as missing
    bool isNull() const { return value->isNull(); }
    bool isArray() const { return value->isArray(); }
    bool isObject() const { return value->isObject(); }
    int size() const;                      // elements or members
    std::vector<std::string> keys() const; // of an object, ascending
    const Json::Value& raw() const { return *value; }

    class Iterator {
    public:
        explicit Iterator(Json::Value::const_iterator at) : at(at) {}
        JsonView operator*() const { return *at; }
        Iterator& operator++() { return ++at, *this; }
        bool operator==(const Iterator& other) const { return at == other.at; }

    private:
        Json::Value::const_iterator at;
    };
    Iterator begin() const { return Iterator(elements().begin()); } // over the elements of an array
    Iterator end() const { return Iterator(elements().end()); }

private:
    const Json::Value& elements() const { return isArray() ? *value : Json::Value::nullSingleton(); }

    const Json::Value* value;
};

// A look at one of many objects. Members that are asked for in ascending order of their names take a step
// each instead of a search.
class JsonRow {
public:
    explicit JsonRow(JsonView row) : row(row) {
        if (row.isObject()) next = row.raw().begin(), end = row.raw().end();
    }

    JsonView operator[](std::string_view key);

private:
    JsonView row;
    Json::Value::const_iterator next, end;
};
