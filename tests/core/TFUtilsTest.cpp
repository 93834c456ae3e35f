#include "core/TFUtils.h"
#include "core/EngineUtils.h"
#include "core/Extension_R33.h"
#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/core/readers/Gzip.h"
#include "engine/scene/SceneObject.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "tests/support/Game.h"
#include "tests/support/TestRun.h"

namespace {

// What a getter gives, or the name of its error.
template <class F>
std::string Outcome(F get)
{
    try {
        if constexpr (requires { get().has_value(); }) {
            const auto result = get();
            return result ? Value(*result).template To<std::string>() : "none";
        } else {
            return Value(get()).template To<std::string>();
        }
    } catch (const MissingKey&) {
        return "missing";
    } catch (const InvalidConversion&) {
        return "invalid";
    } catch (const FormatError&) {
        return "format";
    } catch (const OverflowError&) {
        return "overflow";
    } catch (const NullInput&) {
        return "null";
    }
}

}

// Callers rely on what the getters make of damaged and missing values instead of asking first.
TEST(TFUtils, ReadsFieldsOfMessages)
{
    const Value d = ValueMap{{"half", 2.5}, {"minus", -2.5}, {"text", "2.5"}, {"empty", ""}, {"word", "abc"}, {"null", nullptr},
        {"neg", int64_t{-1}}, {"big", int64_t{4294967296}}, {"map", ValueMap{}}, {"int", 5}, {"long", int64_t{5}}, {"true", true},
        {"TRUE", " TRUE "}, {"one", "1"}, {"zero", "0"}, {"real", 1.0}};
    using U = TFUtils;
    struct Row {
        const char* key;
        std::string loadInt, withDefault, nullable, toLong, toUint, uintDefault, toFloat, tryFloat, toBool, text;
    };
    const Row rows[] = {
        {"half", "3", "3", "3", "2", "2", "2", "2.5", "2.5", "False", "invalid"},
        {"minus", "-2", "-2", "-2", "-2", "overflow", "5", "-2.5", "-2.5", "False", "invalid"},
        {"text", "3", "3", "3", "7", "format", "5", "2.5", "invalid", "False", "2.5"},
        {"empty", "format", "7", "none", "7", "format", "5", "format", "invalid", "False", ""},
        {"word", "format", "7", "none", "7", "format", "5", "format", "invalid", "False", "abc"},
        {"null", "0", "0", "0", "0", "0", "0", "0", "null", "False", "none"},
        {"absent", "missing", "7", "none", "7", "missing", "5", "missing", "none", "False", "none"},
        {"neg", "-1", "-1", "-1", "-1", "overflow", "5", "-1", "invalid", "True", "invalid"},
        {"big", "2147483647", "2147483647", "2147483647", "4294967296", "overflow", "0", "4.294967E+09", "invalid", "True", "invalid"},
        {"map", "invalid", "7", "none", "7", "invalid", "5", "invalid", "invalid", "False", "invalid"},
        {"TRUE", "format", "7", "none", "7", "format", "5", "format", "invalid", "True", " TRUE "},
        {"one", "1", "1", "1", "1", "1", "1", "1", "invalid", "True", "1"},
        {"real", "1", "1", "1", "1", "1", "1", "1", "1", "False", "invalid"},
    };
    for (const Row& row : rows) {
        const std::string_view key = row.key;
        SCOPED_TRACE(row.key);
        EXPECT_EQ(Outcome([&] { return U::LoadInt(d, key); }), row.loadInt);
        EXPECT_EQ(Outcome([&] { return U::LoadInt(d, key, 7); }), row.withDefault);
        EXPECT_EQ(Outcome([&] { return U::TryLoadNullableInt(d, key); }), row.nullable);
        EXPECT_EQ(Outcome([&] { return U::LoadLong(d, key, 7); }), row.toLong);
        EXPECT_EQ(Outcome([&] { return U::LoadUint(d, key); }), row.toUint);
        EXPECT_EQ(Outcome([&] { return U::LoadUint(d, key, 5); }), row.uintDefault);
        EXPECT_EQ(Outcome([&] { return U::LoadFloat(d, key); }), row.toFloat);
        EXPECT_EQ(Outcome([&] { return U::TryLoadFloat(d, key); }), row.tryFloat);
        EXPECT_EQ(Outcome([&] { return U::LoadBool(d, key, false); }), row.toBool);
        EXPECT_EQ(Outcome([&] { return U::TryLoadString(d, key); }), row.text);
    }
    EXPECT_EQ(U::LoadBool(d, "word", true), true);
    EXPECT_EQ(U::LoadBool("1", true), false);
    EXPECT_EQ(Outcome([&] { return U::LoadNullableInt(d, "long"); }), "invalid");
    EXPECT_EQ(Outcome([&] { return U::LoadNullableInt(d, "int"); }), "5");
    EXPECT_EQ(Outcome([&] { return U::LoadShort(d, "word", 3); }), "format");
    EXPECT_EQ(Outcome([&] { return U::LoadShort(d, "empty", 3); }), "3");
    EXPECT_EQ(U::LoadString(d, "half", "x", true), "x");
    EXPECT_EQ(Outcome([] { return U::LoadInt(Value(), "a", 1); }), "null");
    EXPECT_EQ(Outcome([] { return U::LoadULong(Value(), "a", 1); }), "1");
    EXPECT_EQ(Outcome([] { return U::LoadInt(std::string_view(), 1); }), "0");
    EXPECT_EQ(Outcome([] { return U::LoadFloat("", 1.0f); }), "1");
}

TEST(TFUtils, ReadsListsAndMaps)
{
    const Value d = ValueMap{{"list", ValueList{1.5, 2.5, "3"}}, {"hole", ValueList{1, nullptr}}, {"number", 1}, {"null", nullptr}};
    EXPECT_EQ(TFUtils::LoadList<int>(d, "list"), (List<int>{2, 2, 3}));
    EXPECT_EQ(TFUtils::LoadList<std::string>(d, "hole"), (List<std::string>{"1", ""}));
    EXPECT_THROW(TFUtils::LoadList<int>(d, "hole"), NullInput);
    EXPECT_THROW(TFUtils::LoadList<int>(d, "number"), InvalidConversion);
    EXPECT_FALSE(TFUtils::TryLoadList<int>(d, "absent"));
    EXPECT_THROW(TFUtils::LoadList<int>("4,,5", ','), FormatError);
    EXPECT_TRUE(TFUtils::LoadList<int>("", ',').empty());
    const Value list = TFUtils::LoadList(d, "list"); // the very list of the message
    list.List().Add(4);
    EXPECT_EQ(d["list"].size(), 4);
    EXPECT_TRUE(TFUtils::LoadDict(d, "null").IsNull());
    EXPECT_THROW(TFUtils::TryLoadDict(d, "number"), InvalidConversion);

    EXPECT_EQ(TFUtils::LoadVector2(ValueMap{{"at", ValueMap{{"x", 1}, {"z", "unused"}}}}, "at", 7), Vector2(1, 7));

    ValueMap dest{{"b", 0}};
    try {
        TFUtils::ConcatenateDictionaryInPlace(dest, ValueMap{{"a", 1}, {"b", 2}});
        ADD_FAILURE();
    } catch (const ArgumentError& error) {
        EXPECT_STREQ(error.what(), "Destination dictionary already contains key b");
    }
    EXPECT_EQ(dest["a"], 1);
    EXPECT_EQ(TFUtils::PrintDict(ValueMap{{"a", 1}, {"b", ValueMap{{"c", nullptr}}}}, ""), "{\na:1,\nb:{\n  c:,\n  },\n}");
}

TEST(TFUtils, FollowsTheServersClocks)
{
    TestRun run;
    Clock::SetDevice(1706725800 * 1'000'000ll); // Wednesday, 2024-01-31 18:30 UTC
    const DateTime now = DateTime::UtcNow();
    TFUtils::UpdateServerTime(now);
    TFUtils::UpdateServerTime(now.AddSeconds(0.9));
    EXPECT_EQ(TFUtils::ServerTimeUtc(), now);
    TFUtils::UpdateServerTime(now.AddSeconds(1.5));
    EXPECT_EQ(TFUtils::ServerTimeUtc(), now.AddSeconds(1.5));
    TFUtils::UpdateServerTime(now);

    EXPECT_EQ(TFUtils::ServerTimeNextDate(WeekDay::Wednesday, 18, 30), DateTime(2024, 2, 7));
    EXPECT_EQ(TFUtils::ServerTimeNextDate(WeekDay::Thursday, 0, 0), DateTime(2024, 2, 1));
    EXPECT_EQ(Extension_R33::StartOfWeek(now, WeekDay::Sunday), DateTime(2024, 1, 28));
    EXPECT_EQ(TFUtils::EpochTimeMillisToUTC(INT64_MAX), DateTime());
    EXPECT_EQ(TFUtils::EpochTime(), 1706725800);

    const std::pair<int, const char*> durations[] = {
        {-5, "-5s"}, {59, "59s"}, {60, "1m"}, {61, "1m 1s"}, {3601, "1h"}, {3660, "1h 1m"}, {86400, "1d"}, {93599, "1d 1h"}};
    for (const auto& [seconds, text] : durations) EXPECT_EQ(TFUtils::DurationToString(seconds), text);
    EXPECT_EQ(EngineUtils::FormatSecondsToHMS(90061), "1d 1h 1m 1s");
    EXPECT_EQ(EngineUtils::FormatSecondsToHMS(-3), "");
}

TEST(TFUtils, ShortensAndFormatsTexts)
{
    EXPECT_EQ(TFUtils::GetShortText("Hello wonderful world", 12), "Hello ...");
    EXPECT_EQ(TFUtils::GetShortText("Extraordinary things", 8), "Extraor...");
    EXPECT_EQ(TFUtils::GetShortText("Extraordinary", 8), "Extraor...");
    EXPECT_EQ(TFUtils::GetShortText("漢字漢字", 4), "漢字漢字");
    const std::pair<int64_t, const char*> sizes[] = {
        {1536, "1.5 KB"}, {1024, "1024 Bytes"}, {2, "2 Bytes"}, {1, "0 Bytes"}, {-7, "0 Bytes"}, {3ll << 30, "3 GB"}};
    for (const auto& [bytes, text] : sizes) EXPECT_EQ(TFUtils::FormatBytes(bytes), text);
    const std::pair<int, int> levels[] = {{0, 0}, {9, 1}, {10, 0}, {11, 2}, {100000, 0}, {100001, 6}};
    for (const auto& [amount, level] : levels) EXPECT_EQ(TFUtils::KontagentCurrencyLevelIndex(amount), level) << amount;
    EXPECT_EQ(Extension_R33::ToList("a,,b").size(), 3);
}

TEST(TFUtils, UnpacksPayloads)
{
    EXPECT_EQ(TFUtils::Unzip(TFUtils::Zip("é")), "é");
    EXPECT_EQ(TFUtils::ZlibUncompress(ToBase64(PackZlib("null"))), Value(ValueMap()));
    EXPECT_EQ(TFUtils::ZlibUncompress(ToBase64(PackZlib("{\"a\":1}")))["a"], 1);
    EXPECT_THROW(TFUtils::ZlibUncompress(ToBase64(PackZlib("[1]"))), InvalidConversion);
    EXPECT_THROW(TFUtils::ZlibUncompress("!"), FormatError);

    TestRun run;
    Files::Write(Files::TemporaryFolder() + "/global_settings.json", R"({"max_unpacked_megabytes": 1})");
    Files::SetSettingsFolder(Files::TemporaryFolder());
    const std::string bomb(2 << 20, ' ');
    EXPECT_THROW(TFUtils::Unzip(TFUtils::Zip(bomb)), OverflowError);
    EXPECT_THROW(TFUtils::ZlibUncompress(ToBase64(PackZlib(bomb))), OverflowError);
}

TEST(TFUtils, DownloadedFilesReplaceBuiltInOnes)
{
    TestRun run;
    const std::string downloaded = TFUtils::GetPersistentAssetsPath() + "/test/deep/a.json";
    TFUtils::WriteFile(downloaded, "{}");
    TFUtils::WriteFile(TFUtils::GetPersistentAssetsPath() + "/test/b.txt", "");
    EXPECT_EQ(TFUtils::GetFilesInPath("test", "*.json"), List<std::string>{downloaded});
}

TEST(TFUtils, NeverNamesTheTopLevelParent)
{
    TestRun run;
    SceneObject& top = SceneObject::Make("Top");
    SceneObject& middle = SceneObject::Make("Middle", &top);
    SceneObject& leaf = SceneObject::Make("Leaf", &middle);
    EXPECT_EQ(TFUtils::FindParentObjectInHierarchy(&leaf, "Middle"), &middle);
    EXPECT_FALSE(TFUtils::FindParentObjectInHierarchy(&leaf, "Top"));
    EXPECT_EQ(TFUtils::FindObjectInHierarchy(&top, "Leaf"), &leaf);
}

TEST(TFUtils, SLOW_GivesUpOnAnAddressThatNeverAnswers)
{
    Game game;
    const std::string url = game.server.Url("time/0");
    EXPECT_NE(TFUtils::getJsonTextFromWWW(url), "");
    game.server.Fail("time/0", Fault::NoReply, 1);
    EXPECT_EQ(TFUtils::getJsonTextFromWWW(url), "");
}
