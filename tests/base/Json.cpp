/*
 * Pins down how JSON is read, written and refused. One document is read through both JsonView and
 * JsonRow, and each kind of value is asked for as every type, so that the table of cases spells
 * out all conversions. Values that are absent or of the wrong kind must give zero, false or an
 * empty text instead of an error.
 */
#include <gtest/gtest.h>

#include "base/JsonView.h"

TEST(Json, ReadsWhatIsThereAndNothingElse) {
    Json::Value root;
    ASSERT_TRUE(
        parseJson(R"({"n":-5,"big":9007199254740993,"huge":18446744073709551615,"far":-1e22,"real":2.75,
        "text":"abc","digits":"42","half":"1.5","yes":true,"null":null,"list":[1,"2",3.5],"map":{"b":1,"a":2}})",
                  root));
    // Whole numbers stop at the limits of the type asked for, and fractions are cut off. "big" is
    // 2^53 + 1, which a double can't hold, so real() gives 2^53 while big() and text() stay exact.
    struct {
        const char* key;
        int32_t integer;
        int64_t big;
        double real;
        bool flag;
        const char* text;
    } cases[] = {
        {"n", -5, -5, -5, true, "-5"},
        {"big", INT32_MAX, 9007199254740993, 9007199254740992., true, "9007199254740993"},
        {"huge", INT32_MAX, INT64_MAX, 18446744073709551616., true, "18446744073709551615"},
        {"far", INT32_MIN, INT64_MIN, -1e22, true, "-1e+22"},
        {"real", 2, 2, 2.75, true, "2.75"},
        {"text", 0, 0, 0, false, "abc"},
        {"digits", 42, 42, 42, true, "42"},
        {"half", 1, 1, 1.5, true, "1.5"},
        {"yes", 1, 1, 1, true, "true"},
        {"null", 0, 0, 0, false, ""},
        {"absent", 0, 0, 0, false, ""},
        {"list", 0, 0, 0, false, ""},
        {"map", 0, 0, 0, false, ""},
    };
    JsonView view(root);
    JsonRow row(root);
    for (auto& c : cases) {
        SCOPED_TRACE(c.key);
        EXPECT_EQ(view[c.key].integer(), c.integer);
        EXPECT_EQ(view[c.key].big(), c.big);
        EXPECT_EQ(view[c.key].real(), c.real);
        EXPECT_EQ(view[c.key].flag(), c.flag);
        EXPECT_EQ(view[c.key].text(), c.text);
        EXPECT_EQ(row[c.key].raw(), view[c.key].raw());
    }
    EXPECT_FALSE(view.has("null") || view.has("absent") || view["list"].has("0"));
    EXPECT_EQ(view["map"].keys(), (std::vector<std::string>{"a", "b"}));
    // Going further into something that has no members must stay harmless at any depth.
    EXPECT_EQ(view["text"]["a"][7]["b"].size(), 0);
    EXPECT_EQ(view["list"][-1].integer(), 0);
    EXPECT_EQ(JsonRow(view["list"])["n"].integer(), 0);

    double sum = 0;
    for (JsonView number : view["list"]) sum += number.real();
    // The 1000 makes a single visit show up in the sum, even if the value itself reads as 0. The
    // list alone gives 1 + 2 + 3.5.
    for (JsonView nothing : view["map"]) sum += 1000 + nothing.real();
    for (JsonView nothing : view["absent"]) sum += 1000 + nothing.real();
    EXPECT_EQ(sum, 6.5);
}

TEST(Json, WritesOnePlainLine) {
    Json::Value root;
    root["z"] = 1.5;
    root["a"] = "Türkei 中 \"x\"\n";
    root["m"] = Json::Value::Int64(-9007199254740993);
    // Keys come out sorted, whatever the order they were set in. Letters beyond ASCII stay as they
    // are, while quotes and line ends are escaped; in this raw string, \n is a backslash and an n.
    EXPECT_EQ(writeJson(root), R"({"a":"Türkei 中 \"x\"\n","m":-9007199254740993,"z":1.5})");
}

TEST(Json, RefusesWhatIsNone) {
    Json::Value root;
    // Among them are nesting that would exhaust the stack of a parser without a depth limit, and
    // an escape for one half of a surrogate pair.
    for (std::string text : {std::string(), std::string("{\"a\":"), std::string("nonsense"),
                             std::string(100000, '['), std::string("[\"\\ud800\"]")}) {
        // Gives root a value each time, so that isNull() shows the failed parse has cleared it.
        root = 1;
        EXPECT_FALSE(parseJson(text, root)) << text.substr(0, 20);
        EXPECT_TRUE(root.isNull());
    }
}
