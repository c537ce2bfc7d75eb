/*
 * Checks the JSON parser, the writer and the decoding into C++ types. Options stands for a type of
 * a program: required<Options>() reaches its fields through the decode() below, and the names of
 * Wrap come from caseNames(). Errors are compared by kind and path, so both are part of what
 * callers may rely on.
 */
#include "Core/Json.h"

#include <gtest/gtest.h>

using namespace Platform;

namespace {

enum class Wrap { off, column };
// The names stand in the order of the enumerators. The parameter only selects the overload.
constexpr auto caseNames(Wrap)
{
    return std::array{"off", "column"};
}

struct Options {
    double size = 13;
    int tab = 4;
    Wrap wrap = Wrap::off;
    std::vector<QString> names;
};

// Each current value is passed as the default, so a missing key or a null keeps it; names has no
// default and must be there. The order matters to the tests: a wrong tab is reported before the
// missing names.
void decode(const JsonDecoder& json, Options& options)
{
    options.size = json.value("size", options.size);
    options.tab = json.value("tab", options.tab);
    options.wrap = json.value("wrap", options.wrap);
    options.names = json.required<std::vector<QString>>("names");
}

}

TEST(Json, writtenAndReadBackIsTheSame)
{
    // Already in the form that the writer uses, such as 1e+30, with keys in their original order:
    // z stays before a.
    const char* const texts[]{
        "\"bare\"",
        "-0.5",
        "1e+30",
        "12",
        "null",
        "[]",
        "{}",
        "{\"z\":[1,true,null,{}],\"a\":{\"quote\\\"\\\\\":\"gr\xC3\xBC\xC3\x9F \xF0\x9F\x98\x80\\n\\u0001\"}}",
    };
    for (const char* text : texts) {
        const JsonValue value = parseJson(text);
        EXPECT_EQ(writeJson(value, {.isPretty = false}), text);
        EXPECT_EQ(parseJson(writeJson(value)), value);
    }
    // Two escaped surrogates become one character, and an escaped slash a plain one.
    EXPECT_EQ(parseJson("\"\\ud83d\\ude00\\/\""), JsonValue("\xF0\x9F\x98\x80/"));
    EXPECT_EQ(writeJson(JsonValue::Object{{"b", 1}, {"a", JsonValue::Array{"x"}}}, {.sortsKeys = true}),
        "{\n    \"a\": [\n        \"x\"\n    ],\n    \"b\": 1\n}\n");
    // JSON has no notation for NaN.
    EXPECT_THROW(writeJson(std::nan("")), JsonError);
}

TEST(Json, refusesWhatIsNoJson)
{
    // The length of 2 keeps the zero byte in the text. The million brackets have to end in an
    // error rather than exhaust the stack.
    const QByteArray texts[]{"", "[1,]", "{\"a\" 1}", "{a:1}", "01", "1.", "+1", ".5", "1e999", "nul", "[1", "\"a",
        "\"\n\"", "\"\\x\"", "\"\\u12g4\"", "\"\\ud83d\"", "1 2", "\xFF", QByteArray("1\0", 2),
        QByteArray(1'000'000, '[')};
    for (const QByteArray& text : texts)
        EXPECT_THROW(parseJson(text), JsonError) << text.left(20).constData();
    try {
        parseJson("{\n  \"a\": x\n}");
    } catch (const JsonError& error) {
        // Both count from 1: in the second line, two spaces, "a" in quotes, a colon and a space
        // put the x at 8.
        EXPECT_STREQ(error.what(), "a value is missing (line 2, character 8)");
    }
}

TEST(Json, isDecodedWithDefaultsAndWithoutGuessing)
{
    // 8.0 is accepted for an int because it has no fraction, and the unknown key is ignored.
    const auto options
        = decodeJson<Options>(parseJson("{\"tab\": 8.0, \"size\": null, \"names\": [\"a\"], \"more\": 1}"));
    EXPECT_EQ(options.tab, 8);
    EXPECT_EQ(options.size, 13);
    EXPECT_EQ(options.names, std::vector<QString>{"a"});

    using enum JsonError::Kind;
    // A fraction is the wrong type for an int, while 5e9 is whole but too large, hence a bad
    // value. For a missing key, the path names the object that lacks it.
    const struct {
        const char* text;
        JsonError::Kind kind;
        const char* path;
    } cases[]{
        {"{\"options\": {}}", missingKey, "options"},
        {"{\"options\": {\"names\": null}}", wrongType, "options.names"},
        {"{\"options\": {\"names\": [\"a\", 1]}}", wrongType, "options.names[1]"},
        {"{\"options\": {\"tab\": 4.5}}", wrongType, "options.tab"},
        {"{\"options\": {\"tab\": true}}", wrongType, "options.tab"},
        {"{\"options\": {\"tab\": 5e9}}", badValue, "options.tab"},
        {"{\"options\": {\"wrap\": \"Off\"}}", badValue, "options.wrap"},
        {"{\"options\": []}", wrongType, "options"},
    };
    for (const auto& [text, kind, path] : cases) {
        const JsonValue value = parseJson(text);
        try {
            JsonDecoder(value).required<Options>("options");
            ADD_FAILURE() << text;
        } catch (const JsonError& error) {
            EXPECT_EQ(error.kind(), kind) << text;
            EXPECT_EQ(error.path(), path) << text;
        }
    }
}
