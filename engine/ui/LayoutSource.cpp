/*
 * Reads a layout file and writes out its shorthands, so that plain widget objects are left. An
 * Expander handles one file: it completes the root with its styles and its included file, then
 * goes down through the kids, handing on "each" and "lay" on the way. An included file gets an
 * Expander of its own, and its finished result is merged in. Merging goes through layUnder(),
 * where the fields already present win. Problems of all these files end up in one list; read()
 * fails only when the main file itself cannot be parsed.
 */
#include "engine/ui/LayoutSource.h"

#include "engine/core/files.h"

#include <json/reader.h>

#include <algorithm>
#include <cctype>
#include <climits>
#include <cstdlib>
#include <memory>

namespace eng {
namespace {

using Json::Value;
using Names = std::vector<std::string>;
constexpr const char* commonStyles = "look.json";

bool parse(const std::string& file, Value& out, std::string& problem) {
    std::string bytes;
    if (!files::read(file, bytes)) {
        problem = "no such file";
        return false;
    }
    Json::CharReaderBuilder builder;
    // Without this the later of two equal keys would silently replace the earlier one.
    builder["rejectDupKeys"] = true;
    std::unique_ptr<Json::CharReader> reader(builder.newCharReader());
    // JsonCpp throws, instead of returning false, when the nesting goes beyond its stack limit.
    try {
        if (reader->parse(bytes.data(), bytes.data() + bytes.size(), &out, &problem) && out.isObject())
            return true;
        // Well-formed JSON of another type, such as [1], comes here without a message from the
        // reader.
        if (problem.empty()) problem = "not an object";
    } catch (const Json::Exception& tooDeep) {
        problem = tooDeep.what();
    }
    // The reader's messages run over several lines; a problem is to be one.
    std::replace(problem.begin(), problem.end(), '\n', ' ');
    return false;
}

// "1T 2T 5L{6I 7T*}" as the list of objects that it stands for.
class ShortKids {
public:
    // Keeps a reference, so the string must outlive this object.
    explicit ShortKids(const std::string& text) : text(text) {}
    // Calls itself for each '{' and shares the position `at` with those calls. It stops in front
    // of a '}' and leaves it to the caller that opened the bracket. On the outermost level nobody
    // takes it, so "1T} 2T" ends after 1T with text left over, and whole() is false.
    Value list() {
        Value kids(Json::arrayValue);
        for (;;) {
            while (at < text.size() && std::isspace((unsigned char)text[at])) ++at;
            if (at == text.size() || text[at] == '}') return kids;
            size_t end = std::min(text.find_first_of(" \t\n{}", at), text.size());
            Value kid(Json::objectValue);
            kid["id"] = text.substr(at, end - at);
            at = end;
            if (at < text.size() && text[at] == '{') {
                ++at;
                kid["kids"] = list();
                if (at < text.size())
                    ++at;
                else
                    closed = false;
            }
            kids.append(kid);
        }
    }
    bool whole() const { return closed && at == text.size(); } // every bracket has its partner

private:
    const std::string& text;
    size_t at = 0;
    bool closed = true;
};

// Own fields win, the kids of both stay.
void layUnder(Value& own, const Value& other) {
    for (const auto& key : other.getMemberNames()) {
        if (!own.isMember(key)) {
            own[key] = other[key];
        } else if (key == "kids") {
            // The other's kids come first: own [a] over other [b] gives [b, a]. Both must be
            // arrays by now, which is why listKids() runs before any merging.
            Value both = other[key];
            for (const auto& kid : own[key]) both.append(kid);
            own[key] = both;
        }
    }
}

// `including` is the chain of files from the main one down to this one. It is a copy, so two
// neighbours may include the same file, while a file inside itself is found.
class Expander {
public:
    Expander(Names& problems, Names including) : problems(problems), including(std::move(including)) {}

    bool expand(const std::string& name, Value& out) {
        file = name;
        including.push_back(name);
        std::string problem;
        if (!parse(file, out, problem)) {
            report("", problem);
            return false;
        }
        // Taken out first, or "defs" would be left over as a field of the root. These styles serve
        // this file alone; an included file brings its own.
        if (!out.removeMember("defs", &styles)) styles = Value();
        // Common styles are optional: their absence is no problem, and broken ones cost a message.
        if (files::exists(commonStyles)) {
            Value look;
            if (parse(commonStyles, look, problem))
                common = look["defs"];
            else
                report("", std::string(commonStyles) + ": " + problem);
        }
        // Has to come before expandKids(), because a style or an included file may bring "kids",
        // "each" or "lay" too.
        complete(out, "");
        expandKids(out, "");
        return true;
    }

private:
    void report(const std::string& path, const std::string& what) {
        problems.push_back(file + ": " + (path.empty() ? "" : path + ": ") + what);
    }
    // The member, taken out; null and a report when it is of another type.
    Value take(Value& fields, const char* key, Json::ValueType type, const std::string& path) {
        // An absent member gives null without a report. The asString() of that null is "", which
        // the callers for "use" and "file" take as nothing to do.
        Value value;
        if (!fields.removeMember(key, &value) || value.type() == type) return value;
        report(path, std::string("\"") + key + "\": wrong type");
        return {};
    }

    // The file's own style hides a common one of the same name. The pointer leads into `styles` or
    // `common`, which stay unchanged while styles are being applied.
    const Value* style(const std::string& name) const {
        for (const Value* defs : {&styles, &common})
            if (defs->isObject() && (*defs)[name].isObject()) return &(*defs)[name];
        return nullptr;
    }

    // Replaces "use" by the fields of the styles it names; of several the last wins.
    void applyStyles(Value& fields, const std::string& path, const Names& within = {}) {
        // `all` gathers the styles from left to right. With "a b", a = {fs: 20, z: 1} and b = {fs:
        // 30}, it becomes {fs: 30, z: 1}, and the widget's own fields then go on top.
        std::string names = take(fields, "use", Json::stringValue, path).asString();
        Value all(Json::objectValue);
        for (size_t at = 0, end; at < names.size(); at = end + 1) {
            end = std::min(names.find(' ', at), names.size());
            std::string name = names.substr(at, end - at);
            if (name.empty()) continue;
            const Value* found = style(name);
            // `within` holds the styles that are being opened at the moment. Skipping a name found
            // there ends the recursion when styles use each other in a circle.
            if (!found || std::count(within.begin(), within.end(), name)) {
                report(path, "\"use\": " + name + (found ? " uses itself" : " is unknown"));
                continue;
            }
            Value one = *found;
            Names deeper = within;
            deeper.push_back(name);
            listKids(one, path);
            applyStyles(one, path, deeper);
            layUnder(one, all);
            all = std::move(one);
        }
        layUnder(fields, all);
    }

    // Brings "kids" into one form, an array of objects. A lone value counts as an array of one,
    // and strings and objects may be mixed: ["1T 2T", {"id": "3B"}] gives three kids. Anything
    // else is reported and dropped.
    void listKids(Value& fields, const std::string& path) {
        if (!fields.isMember("kids")) return;
        Value written = fields["kids"], all(Json::arrayValue);
        if (!written.isArray()) {
            Value single = written;
            written = Value(Json::arrayValue);
            written.append(single);
        }
        for (const auto& kid : written) {
            if (kid.isObject()) {
                all.append(kid);
            } else if (kid.isString()) {
                std::string text = kid.asString();
                ShortKids kids(text);
                for (const auto& one : kids.list()) all.append(one);
                if (!kids.whole()) report(path, "\"kids\": a bracket without its partner");
            } else {
                report(path, "\"kids\": wrong type");
            }
        }
        fields["kids"] = all;
    }

    void include(Value& fields, const std::string& path) {
        std::string name = take(fields, "file", Json::stringValue, path).asString();
        if (name.empty()) return;
        // expand() has already put this file's own name into the chain, so a file that includes
        // itself directly is caught as well.
        if (std::count(including.begin(), including.end(), name))
            return report(path, "\"file\": " + name + " contains itself");
        Value other;
        if (Expander(problems, including).expand(name, other)) layUnder(fields, other);
    }

    // The order sets the rank: own fields beat those of styles, and both beat those of the
    // included file.
    void complete(Value& fields, const std::string& path) {
        listKids(fields, path);
        applyStyles(fields, path);
        include(fields, path);
    }

    void expandKids(Value& fields, const std::string& path) {
        // Both are taken out even when there are no kids, so that they do not remain as unknown
        // fields.
        Value each = take(fields, "each", Json::objectValue, path);
        Value row = take(fields, "lay", Json::arrayValue, path);
        if (each.isObject()) {
            listKids(each, path);
            applyStyles(each, path);
        }
        if (!fields.isMember("kids")) return;
        int placed = 0;
        std::vector<int> tags;
        for (Value& kid : fields["kids"]) {
            std::string below = path + (path.empty() ? "" : "/") + LayoutId::of(kid).label();
            // Comes before give(), so that what the kid gets from its styles or its file wins over
            // "each". give() in turn comes before place(), as "each" may bring an "at", and before
            // the recursion, which expands kids that came from "each".
            complete(kid, below);
            if (each.isObject()) {
                if (kid.isMember("kids") && each.isMember("kids"))
                    report(below, "its kids hide those of \"each\"");
                give(kid, each);
            }
            // `placed` counts just the kids placed here; one with an "at" of its own uses up no
            // cell.
            if (row.isArray() && !kid.isMember("at") && !kid["given"].isMember("at"))
                place(kid, row, placed++, path);
            int tag = LayoutId::of(kid).tag;
            if (tag != -1 && std::count(tags.begin(), tags.end(), tag))
                report(below, "another one here has this tag");
            tags.push_back(tag);
            expandKids(kid, below);
        }
    }

    // Kids go straight into the widget, other fields into "given", where Builder does not complain
    // if the kind lacks them. A key already in "given" stays, so the "each" of an included file
    // beats one around it.
    static void give(Value& kid, const Value& each) {
        Value& given = kid["given"];
        for (const auto& key : each.getMemberNames()) {
            if (kid.isMember(key) || given.isMember(key)) continue;
            (key == "kids" ? kid : given)[key] = each[key];
        }
    }

    // The i-th kid of a row [x, y, dx, dy, n] of n columns.
    void place(Value& kid, const Value& row, int i, const std::string& path) {
        // Missing numbers count as 0. With [10, 20, 100, 50, 3] the kid i = 4 is in column 1 of
        // row 1 and gets (110, 70).
        float v[5] = {};
        for (Json::ArrayIndex k = 0; k < row.size() && k < 5; ++k) {
            if (!row[k].isNumeric()) return report(path, "\"lay\": wrong type");
            v[k] = row[k].asFloat();
        }
        // Without a usable n the row has no end, and i / columns stays 0.
        int columns = v[4] >= 1 ? int(v[4]) : INT_MAX;
        kid["at"][0] = v[0] + v[2] * (i % columns);
        kid["at"][1] = v[1] + v[3] * (i / columns);
    }

    Names& problems;
    Names including;
    std::string file;
    Value styles, common;
};

} // namespace

// Reads tag, kind letter, marks and name in this order, the first three from the part before '#'.
// Without a string as "id" the defaults stay: no tag (-1) and kind 'W'.
LayoutId LayoutId::of(const Json::Value& widget) {
    LayoutId id;
    const Value& text = widget["id"];
    if (!text.isString()) return id;
    std::string s = text.asString();
    size_t at = 0;
    while (at < s.size() && std::isdigit((unsigned char)s[at])) ++at;
    if (at) id.tag = int(std::strtol(s.c_str(), nullptr, 10));
    if (at < s.size() && std::isalpha((unsigned char)s[at])) id.kind = s[at++];
    // Any other character, such as the second T in "1TT", turns the kind into '?'. No row of
    // Builder's table has that letter, so it gets reported there.
    for (; at < s.size() && s[at] != '#'; ++at) {
        if (s[at] == '*')
            id.hidden = true;
        else if (s[at] == '^')
            id.isTemplate = true;
        else
            id.kind = '?';
    }
    if (at < s.size()) id.name = s.substr(at + 1);
    return id;
}

std::string LayoutId::label() const {
    return (tag == -1 ? "" : std::to_string(tag)) + kind + (name.empty() ? "" : "#" + name);
}

bool LayoutSource::read(const std::string& file) { return Expander(problems, {}).expand(file, root); }

} // namespace eng
