#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/core/MessagePack.h"
#include "engine/core/Numbers.h"

#include <cmath>
#include <gtest/gtest.h>

namespace {

// What a conversion gives, or the name of its error.
template <class T>
std::string Outcome(const Value& value)
{
    try {
        return Value(value.To<T>()).template To<std::string>();
    } catch (const InvalidConversion&) {
        return "invalid";
    } catch (const FormatError&) {
        return "format";
    } catch (const OverflowError&) {
        return "overflow";
    }
}

} // namespace

TEST(Value, Converts)
{
    struct Case {
        Value value;
        std::string toInt, toLong, toUint, toFloat, toText;
    };
    const Case cases[] = {
        {nullptr, "0", "0", "0", "0", ""},
        {true, "1", "1", "1", "1", "True"},
        {2.5, "2", "2", "2", "2.5", "2.5"},
        {3.5f, "4", "4", "4", "3.5", "3.5"},
        {-2.5, "-2", "-2", "overflow", "-2.5", "-2.5"},
        {2147483648, "overflow", "2147483648", "2147483648", "2.147484E+09", "2147483648"},
        {9.3e18, "overflow", "overflow", "overflow", "9.3E+18", "9.3E+18"},
        {std::nan(""), "overflow", "overflow", "overflow", "NaN", "NaN"},
        {" -12 ", "-12", "-12", "overflow", "-12", " -12 "},
        {"2.5", "format", "format", "format", "2.5", "2.5"},
        {"1,234.5e1", "format", "format", "format", "12345", "1,234.5e1"},
        {"99999999999999999999", "overflow", "overflow", "overflow", "1E+20", "99999999999999999999"},
        {"1e99", "format", "format", "format", "overflow", "1e99"},
        {"1e-99", "format", "format", "format", "0", "1e-99"},
        {"", "format", "format", "format", "format", ""},
        {"-", "format", "format", "format", "format", "-"},
        {"nan", "format", "format", "format", "format", "nan"},
        {ValueList{1}, "invalid", "invalid", "invalid", "invalid", "invalid"},
        {ValueMap{}, "invalid", "invalid", "invalid", "invalid", "invalid"},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(testing::PrintToString(c.value));
        EXPECT_EQ(Outcome<int>(c.value), c.toInt);
        EXPECT_EQ(Outcome<int64_t>(c.value), c.toLong);
        EXPECT_EQ(Outcome<uint32_t>(c.value), c.toUint);
        EXPECT_EQ(Outcome<float>(c.value), c.toFloat);
        EXPECT_EQ(Outcome<std::string>(c.value), c.toText);
    }
    EXPECT_TRUE(Value(" TRUE ").To<bool>());
    EXPECT_THROW(Value("1").To<bool>(), FormatError);
}

TEST(Value, StrictReadsKeepKindsApart)
{
    const Value map = ValueMap{{"int", 5}, {"long", int64_t{5}}, {"none", nullptr}};
    EXPECT_EQ(map["int"].Int32(), 5);
    EXPECT_THROW(map["long"].Int32(), InvalidConversion);
    EXPECT_THROW(map["int"].Double(), InvalidConversion);
    EXPECT_THROW(map["none"].Text(), NullInput);
    EXPECT_THROW(map["absent"], MissingKey);
    EXPECT_THROW(Value()["absent"], NullInput);
    EXPECT_EQ(map["int"], map["long"]);
    EXPECT_FALSE(Value(uint64_t{1} << 63) == Value(std::numeric_limits<int64_t>::min()));
}

TEST(Value, MapsKeepTheirOrderAndAreShared)
{
    for (int count : {3, 100}) { // small maps are searched, large ones have an index
        SCOPED_TRACE(count);
        ValueMap map;
        for (int i = 0; i < count; ++i) map.Add("key" + std::to_string(i), i);
        EXPECT_THROW(map.Add("key1", 0), ArgumentError);
        map.Set("key1", "new");
        EXPECT_TRUE(map.Remove("key0"));
        EXPECT_FALSE(map.Remove("key0"));
        EXPECT_EQ(map.KeyAt(0), "key1");
        EXPECT_EQ(map["key" + std::to_string(count - 1)], count - 1);
        EXPECT_FALSE(map.Contains("key"));

        const Value one = map, other = one;
        other.Set("added", 1);
        EXPECT_EQ(one["added"], 1);
        EXPECT_FALSE(map.Contains("added"));
    }
}

TEST(Value, IsWrittenAsItReads)
{
    EXPECT_EQ(Json::Write(ValueList{Value(ValueList{1, 2})}), "[[1,2]]");
    EXPECT_EQ(Json::Write(ValueList{"a", "b"}), R"(["a","b"])");
    EXPECT_EQ(Json::Write(ValueMap{{"a", "b"}}), R"({"a":"b"})");
    EXPECT_EQ(Json::Write(ValueMap{{"a", "b"}, {"c", ValueMap{{"d", true}}}}), R"({"a":"b","c":{"d":true}})");
}

TEST(Json, ReadsAndWrites)
{
    const std::string text = R"({"z":1,"a":[true,null,2.5,-3.0,"\"é\n\u0001"],"big":18446744073709551615,"":{}})";
    const Value value = Json::Parse(text);
    EXPECT_EQ(Json::Write(value), text);
    EXPECT_EQ(value["z"].GetKind(), Value::Kind::Int64);
    EXPECT_EQ(value["a"][3].GetKind(), Value::Kind::Double);
    EXPECT_EQ(Json::Write(ValueMap{{"f", 0.1f}, {"bad", std::nan("")}}), R"({"f":0.1,"bad":null})");
    EXPECT_EQ(Json::Write(ValueMap{{"a", ValueList{1, 2}}, {"b", ValueMap{}}}, Json::Layout::Indented),
        "{\n    \"a\": [\n        1,\n        2\n    ],\n    \"b\": {}\n}");
    EXPECT_EQ(Json::Write(Json::Parse(R"({"a":1,"b":2,"a":3})")), R"({"a":3,"b":2})");
}

TEST(Json, ReadsWhateverItHasWritten)
{
    EXPECT_TRUE(Json::Parse(Json::Write(ValueList{"a\xFF", "b"})).IsList()) << "a stray byte";
    Value nested = 1;
    int readable = 0;
    for (int depth = 1; depth < 300; ++depth) {
        nested = ValueList{nested};
        std::string text;
        try {
            text = Json::Write(nested);
        } catch (const ArgumentError&) {
            break;
        }
        readable = depth;
        ASSERT_TRUE(Json::Parse(text).IsList()) << depth << " levels";
    }
    EXPECT_GE(readable, 250);
}

TEST(Json, RefusesWhatIsUnreadable)
{
    Value value = 1;
    EXPECT_TRUE(Json::TryParse("null", value));
    for (const std::string& text : {std::string(), std::string("{\"a\":1"), std::string("{a:1}"), std::string("[1] 2"),
             std::string("\"\xff\""), std::string(100000, '['), std::string(300, '[') + std::string(300, ']')}) {
        SCOPED_TRACE(text.substr(0, 20));
        EXPECT_FALSE(Json::TryParse(text, value));
        EXPECT_TRUE(value.IsNull());
    }
    EXPECT_FALSE(Json::TryParse("[1,2,3]", value, 5));
    EXPECT_TRUE(Json::TryParse(std::string(200, '[') + std::string(200, ']'), value));

    // A map that was put into itself cannot be written, and must not end the game.
    const Value loop = ValueMap{};
    loop.Set("self", loop);
    EXPECT_THROW(Json::Write(loop), ArgumentError);
    loop.Map().clear();
}

TEST(MessagePackTest, EachValueTakesAsFewBytesAsItNeeds)
{
    const struct {
        Value value;
        const char* bytes;
    } cases[] = {
        {127, "7f"},
        {128, "cc80"},
        {255, "ccff"},
        {256, "cd0100"},
        {65536, "ce00010000"},
        {int64_t(1) << 32, "cf0000000100000000"},
        {-32, "e0"},
        {-33, "d0df"},
        {-128, "d080"},
        {-129, "d1ff7f"},
        {-32769, "d2ffff7fff"},
        {-(int64_t(1) << 40), "d3ffffff0000000000"},
        {1.5f, "ca3fc00000"},
        {1.5, "cb3ff8000000000000"},
    };
    for (const auto& c : cases) {
        const std::string bytes = MessagePack::Write(c.value);
        EXPECT_EQ(Hex(bytes), c.bytes);
        std::string_view rest = bytes;
        EXPECT_EQ(MessagePack::Read(rest), c.value);
    }
}
