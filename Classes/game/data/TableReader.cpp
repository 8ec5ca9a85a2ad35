/*
 * Loads a packed table as JSON and moves its values into record fields. loadRecords takes the
 * array from readTable, and the keys of each record pass its values to the readValue and
 * readCounts overloads here. A false answer doesn't stop the load: it is counted, and
 * logWrongValues reports the sum once for the table.
 */
#include "game/data/TableReader.h"

#include "base/CKqFileAndroid.h"
#include "base/CKqLog.h"
#include "base/JsonView.h"

Json::Value readTable(const std::string& path) {
    constexpr int mode = CKqFile::MODE_COMPRESS | CKqFile::MODE_READ | CKqFile::MODE_BINARY;
    const CKqFileAndroid file(path.c_str(), mode);
    Json::Value root;
    // The root is still null here and has no elements, so the loop in loadRecords doesn't run.
    if (!file.m_pData) return root; // the file has said why
    if (parseJson(file.m_pData, root) && root.isArray()) return root;
    debug_out().DisplayMsg(1, CKqLog::Errors, "readTable()", "%s holds no list of records", path.c_str());
    // Returns a fresh value, as root may hold something that isn't an array.
    return {};
}

// The count also includes elements that aren't objects, which loadRecords skips whole.
void logWrongValues(const std::string& path, int count) {
    debug_out().DisplayMsg(1, CKqLog::Warnings, "readTable()", "%s: %d values of a wrong type are left out",
                           path.c_str(), count);
}

namespace {
// Takes the value when it fits; null is nothing to complain about.
template<class T, class Fits, class As> bool take(const Json::Value& value, T& field, Fits fits, As as) {
    // The type is tested before the conversion, so a misfit never reaches the field.
    if (!(value.*fits)()) return value.isNull();
    field = (value.*as)();
    return true;
}
} // namespace

bool readValue(const Json::Value& value, int32_t& field) {
    return take(value, field, &Json::Value::isInt, &Json::Value::asInt);
}

bool readValue(const Json::Value& value, int64_t& field) {
    return take(value, field, &Json::Value::isInt64, &Json::Value::asInt64);
}

// Whole numbers fit as well, so a price of 5 needs no decimal point.
bool readValue(const Json::Value& value, float& field) {
    return take(value, field, &Json::Value::isNumeric, &Json::Value::asFloat);
}

// The numbers 0 and 1 are no bools and count as wrong.
bool readValue(const Json::Value& value, bool& field) {
    return take(value, field, &Json::Value::isBool, &Json::Value::asBool);
}

bool readValue(const Json::Value& value, std::string& field) {
    return take(value, field, &Json::Value::isString, &Json::Value::asString);
}

bool readValue(const Json::Value& value, IdList& field) {
    if (!value.isArray()) return value.isNull();
    bool good = true;
    field.reserve(value.size());
    // The entry is added as 0 before it is read, so a bad one keeps its place and parallel lists
    // stay in step: 7, "x", 9 gives 7, 0, 9 and false.
    for (const Json::Value& entry : value) good &= readValue(entry, field.emplace_back());
    return good;
}

bool readCounts(const Json::Value& ids, const Json::Value& counts, IdCounts& field) {
    IdList keys, values;
    // The single & reads both lists even when the first has a bad entry; && would leave values
    // empty.
    const bool good = readValue(ids, keys) & readValue(counts, values);
    const size_t pairs = std::min(keys.size(), values.size());
    // Ids 3, 5, 3 with counts 10, 20 give 3: 10 and 5: 20, and the answer is false for the unequal
    // lengths.
    for (size_t i = 0; i < pairs; ++i) field.emplace(keys[i], values[i]);
    return good && keys.size() == values.size();
}

bool readCounts(const Json::Value& pairs, const std::string& id, const std::string& count, IdCounts& field) {
    if (!pairs.isArray()) return pairs.isNull();
    bool good = true;
    for (const Json::Value& pair : pairs) {
        int32_t key = 0, value = 0;
        // isObject has to come first, since only an object can be asked for a member. A missing
        // count reads as null, which passes and leaves 0.
        good &= pair.isObject() && readValue(pair[id], key) && readValue(pair[count], value);
        if (pair.isObject()) field.emplace(key, value);
    }
    return good;
}
