#include "app/startup/StartUpPhase.h"
#include "core/CountryInfo.h"
#include "core/FactionR23Util.h"
#include "core/JsonHelper.h"
#include "core/JSONSerializer.h"
#include "core/TFUtils.h"
#include "core/ZQXAndroidPlugin.h"
#include "core/ZQXCSUtils.h"
#include "core/ZQXDebug.h"
#include "core/ZQXLocalization.h"
#include "core/ZQXRandom.h"
#include "engine/system/Device.h"
#include "engine/system/NativeLayer.h"
#include "tests/support/TestRun.h"

TEST(FactionR23Util, CountsDown)
{
    TestRun run;
    const DateTime now = TFUtils::ServerTimeUtc();
    EXPECT_EQ(FactionR23Util::GetTimeLeft(now.AddSeconds(10)), 10);
    EXPECT_EQ(FactionR23Util::GetTimeLeft(now.AddSeconds(-10)), 0u - 10);
    EXPECT_EQ(FactionR23Util::GetTimeLeft(now.AddSeconds(5), now.AddSeconds(90)), 5);
    EXPECT_EQ(FactionR23Util::GetTimePassed(now.AddSeconds(-7)), 7);
    EXPECT_EQ(FactionR23Util::MultiReplaceString("abc", {"a", "b"}, {"b", "c"}), "ccc");
    EXPECT_EQ(FactionR23Util::MultiReplaceString("abc", {"a", "b"}, {"b"}), "abc");
    EXPECT_EQ(FactionR23Util::ApplyColorToString("x", "red"), "<color=red>x</color>");
    EXPECT_EQ(FactionR23Util::ApplyColorToString("x", "blue"), "x");
}

TEST(FactionR23Util, WritesTimesShortly)
{
    TestRun run;
    const std::pair<uint32_t, const char*> spans[] = {
        {90061, "1d 01h"}, {86400, "1d 00h"}, {3600, "1h 00m"}, {61, "1m 01s"}, {5, "05s"}, {0, "00s"}, {0u - 5, "00s"}};
    for (const auto& [seconds, text] : spans) EXPECT_EQ(FactionR23Util::BuildSeasonDaysString(seconds), text);

    const int64_t now = TFUtils::EpochTimeMillis();
    EXPECT_EQ(FactionR23Util::GetLastOnlineText(0), FactionR23Util::GetLastOnlineText(now - 20000));
    EXPECT_EQ(FactionR23Util::GetLastOnlineText(now - 86400000 * 3),
        ZQXLocalization::Get("!!LAST_ONLINE") + ": " + ZQXLocalization::Fill("!!DAYS_AGO", 3));
    EXPECT_EQ(FactionR23Util::GetLastOnlineText(-1), ZQXLocalization::Get("!!OFFLINE"));
}

TEST(CountryInfo, AsksOnce)
{
    TestRun run;
    std::string answers;
    EXPECT_EQ(CountryInfo::GetISOCountryCode("sku", [&](const std::string& code) { answers += "[" + code + "]"; }), "");
    EXPECT_EQ(CountryInfo::GetISOCountryCode("sku", [&](const std::string&) { answers += "again"; }), "");
    run.Frames(3);
    EXPECT_EQ(answers, "[]");
}

TEST(PerformanceTuner, ComesBackToTheSettingsOfTheGame)
{
    TestRun run;
    const int rate = Device::Settings().targetFrameRate;
    {
        const StartUpPhase phase("Short");
        EXPECT_EQ(Device::Settings().targetFrameRate, 10000);
    }
    EXPECT_EQ(Device::Settings().targetFrameRate, rate);
    const StartUpPhase phase("Without a network");
    run.Seconds(6);
    EXPECT_EQ(Device::Settings().targetFrameRate, rate);
}

TEST(ZQXAndroidPlugin, AsksThePhoneIfThereIsOne)
{
    TestRun run;
    EXPECT_EQ(ZQXAndroidPlugin::GetManifestVersionCode(), 0);
    EXPECT_FALSE(ZQXAndroidPlugin::HttpRequest("http://a", nullptr));
    EXPECT_FALSE(ZQXAndroidPlugin::ReadPrivateFileData("a"));

    NativeLayer::Replace("ZQXUtils", "*", [](const ValueList&) { return nullptr; });
    NativeLayer::Replace("ZQXUtils", "GetManifestVersionCode", [](const ValueList&) { return 7; });
    NativeLayer::Replace("ZQXHttpRequest", "*", [](const ValueList&) { return nullptr; });
    EXPECT_EQ(ZQXAndroidPlugin::GetManifestVersionCode(), 7);
    EXPECT_ANY_THROW(ZQXAndroidPlugin::ReadPrivateFileData("a"));
    std::string reply;
    EXPECT_TRUE(ZQXAndroidPlugin::HttpRequest("http://a", [&](const std::string& text) { reply = text; }, {{"k", "v"}}));
    SceneObject::Make("Plugin").AddComponent<ZQXAndroidPlugin>();
    NativeLayer::Send("Plugin", "HttpResponse", "hello");
    run.Frames(2);
    EXPECT_EQ(reply, "hello");
    NativeLayer::Reset();
}

TEST(ZQXCSUtils, CutsWords)
{
    std::optional<std::string> rest;
    EXPECT_EQ(ZQXCSUtils::GetFirstWord("  one two", " ", rest), "one");
    EXPECT_EQ(rest, "two");
    EXPECT_EQ(ZQXCSUtils::GetFirstWord("   ", " ", rest), std::nullopt);
    EXPECT_EQ(rest, "");
    EXPECT_EQ(ZQXCSUtils::GetFirstWord(std::nullopt, " ", rest), std::nullopt);
    EXPECT_EQ(ZQXCSUtils::Md5Sum("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(ZQXRandom, StaysInItsBounds)
{
    for (int i = 0; i < 2000; ++i) {
        ASSERT_EQ(ZQXRandom::GetRandomIndex(1), 0);
        ASSERT_LE(ZQXRandom::GetValue(1, 3), 3);
        ASSERT_GE(ZQXRandom::GetValue(1, 3), 1);
        ASSERT_LE(ZQXRandom::GetValue(0, 100000000), 100000000); // where single precision rounds up
        ASSERT_GE(ZQXRandom::GetValue(0, INT32_MAX), 0);
        ASSERT_EQ(ZQXRandom::RandomRange(3, 3), 3);
    }
}

TEST(ZQXDebug, TellsWhoListens)
{
    CriticalLogType type = CriticalLogType::CriticalLog;
    const Callback<const std::string&, const std::string&, CriticalLogType> listener = [&](const std::string& text,
                                                                                           const std::string& calls, CriticalLogType kind) {
        type = kind;
        EXPECT_EQ(text, "bad");
        EXPECT_FALSE(calls.empty());
    };
    ZQXDebug::critcalMessageRecieved += listener;
    ZQXDebug::LogCriticalError("bad");
    ZQXDebug::critcalMessageRecieved -= listener;
    EXPECT_EQ(type, CriticalLogType::CriticalError);
}

namespace {
struct Coin {
    RECORD(Coin)
    int worth = 1;
};
DESCRIBE(Coin) { FIELDS(worth) }
}

TEST(JsonHelper, WrapsArrays)
{
    EXPECT_EQ(JsonHelper::FromJson<Coin>(JsonHelper::WrapArray("[{\"worth\":5},{}]"))[0].worth, 5);
    EXPECT_EQ(JsonHelper::ToJson(List<Coin>{{}}), "{\"items\":[{\"worth\":1}]}");
    EXPECT_THROW(JsonHelper::FromJson<Coin>("[]"), FormatError);
    EXPECT_EQ(JSONSerializer::Deserialize<Coin>(JSONSerializer::Serialize(Coin{3})).worth, 3);
    EXPECT_THROW(JSONSerializer::Deserialize<Coin>("{\"worth\":\"much\"}"), ValueError);
}
