/*
 * Reads JSON leniently: a missing member, another type or text without a number gives a null view,
 * zero or empty text. parseJson fills a Json::Value, and JsonView gives access to it; its lookups
 * return further views, so they can be chained. The numeric conversions rest on big and real,
 * which also read numbers out of strings. JsonRow saves lookups when members are asked for in
 * their stored order.
 */
#include "base/JsonView.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>
#include <memory>

#include <json/reader.h>
#include <json/writer.h>

namespace {

constexpr int deepest = 100;

template<class T> T nearest(double value) {
    using Limits = std::numeric_limits<T>;
    // For int64_t, double(max) rounds up to 2 to the 63rd, so >= also stops that value, which the
    // cast couldn't hold.
    if (value >= double(Limits::max())) return Limits::max();
    if (value <= double(Limits::min())) return Limits::min();
    return T(value);
}

double parseReal(std::string_view text) {
    double value = 0;
    // Takes the number at the front, so "12abc" is 12; text with none leaves 0. It also accepts
    // "inf" and "nan", hence the test below.
    std::from_chars(text.data(), text.data() + text.size(), value);
    return std::isfinite(value) ? value : 0;
}

int64_t parseBig(std::string_view text) {
    int64_t value = 0;
    const char* end = text.data() + text.size();
    auto [stop, error] = std::from_chars(text.data(), end, value);
    // Whole integers keep digits that a double would lose; the rest go through parseReal, so "1.9"
    // gives 1.
    return error == std::errc() && stop == end ? value : nearest<int64_t>(parseReal(text));
}

} // namespace

bool parseJson(std::string_view text, Json::Value& root) {
    static const Json::CharReaderBuilder builder = [] {
        Json::CharReaderBuilder settings;
        settings["collectComments"] = false;
        settings["stackLimit"] = deepest;
        return settings;
    }();
    bool good = false;
    try {
        std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
        good = reader->parse(text.data(), text.data() + text.size(), &root, nullptr);
    } catch (const std::exception&) { // nested too deep
    }
    // A failed parse may leave part of the tree in root.
    if (!good) root = Json::Value();
    return good;
}

std::string writeJson(const Json::Value& value) {
    static const Json::StreamWriterBuilder builder = [] {
        Json::StreamWriterBuilder settings;
        settings["indentation"] = "";
        settings["emitUTF8"] = true;
        return settings;
    }();
    return Json::writeString(builder, value);
}

JsonView JsonView::operator[](std::string_view key) const {
    // find adds no member for a missing key, but throws on a value such as an array, hence the
    // test.
    const Json::Value* member = isObject() ? value->find(key.data(), key.data() + key.size()) : nullptr;
    return member ? JsonView(*member) : JsonView();
}

JsonView JsonView::operator[](int index) const {
    return isArray() && index >= 0 && index < size() ? JsonView((*value)[index]) : JsonView();
}

int64_t JsonView::big() const {
    switch (value->type()) {
    case Json::intValue: return value->asInt64();
    // asInt64 throws when the value doesn't fit, so larger ones become the maximum.
    case Json::uintValue: return value->isInt64() ? value->asInt64() : std::numeric_limits<int64_t>::max();
    case Json::realValue: return nearest<int64_t>(value->asDouble());
    case Json::booleanValue: return value->asBool();
    case Json::stringValue: return parseBig(text());
    default: return 0;
    }
}

int32_t JsonView::integer() const {
    using Limits = std::numeric_limits<int32_t>;
    // 3000000000 becomes 2147483647 instead of wrapping.
    return int32_t(std::clamp<int64_t>(big(), Limits::min(), Limits::max()));
}

double JsonView::real() const {
    if (value->isString()) return parseReal(text());
    return value->isNumeric() || value->isBool() ? value->asDouble() : 0;
}

bool JsonView::flag() const {
    // Strings other than "true" go by their number, so "1" is true and "True" is false.
    if (value->isString()) return text() == "true" || real() != 0;
    return value->isBool() ? value->asBool() : real() != 0;
}

std::string JsonView::text() const {
    // asString throws on arrays and objects.
    return value->isArray() || value->isObject() ? std::string() : value->asString();
}

// A member holding null counts as absent.
bool JsonView::has(std::string_view key) const { return !(*this)[key].isNull(); }

int JsonView::size() const { return isArray() || isObject() ? int(value->size()) : 0; }

std::vector<std::string> JsonView::keys() const {
    return isObject() ? value->getMemberNames() : std::vector<std::string>();
}

JsonView JsonRow::operator[](std::string_view key) {
    if (next == end) return row[key];
    const char* stop = nullptr;
    const char* name = next.memberName(&stop);
    // next moves only on a match. With members a, b and c, asking in that order needs no lookup by
    // name; asking for c first does, and leaves next at a.
    return key == std::string_view(name, stop) ? JsonView(*next++) : row[key];
}
