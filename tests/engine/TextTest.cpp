#include "engine/core/Text.h"
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "engine/core/Format.h"
#include "engine/core/Hash.h"
#include "engine/core/Random.h"
#include "engine/core/Sort.h"
#include "engine/system/Clock.h"

#include <gtest/gtest.h>

TEST(Text, CountsAsTheServerDoes)
{
    const std::string text = "aé漢😀b"; // 1, 1, 1, 2 and 1 units
    EXPECT_EQ(TextLength(text), 6);
    EXPECT_EQ(CutText(text, 4), "aé漢");
    EXPECT_EQ(CutText(text, 5), "aé漢😀");
    EXPECT_EQ(Substring(text, 1, 2), "é漢");
    EXPECT_EQ(Substring(text, 6), "");
    EXPECT_THROW(Substring(text, 7), ArgumentError);
    EXPECT_EQ(FromUtf16(ToUtf16(text)), text);
    EXPECT_EQ(FromUtf16(ToUtf16("a\xff\xe6\xbc"
                                "b\xed\xa0\x80")),
        "a\uFFFD\uFFFD\uFFFDb\uFFFD\uFFFD\uFFFD");
    EXPECT_EQ(ToUpper("straße ñandú привет ελλάδα 漢"), "STRASSE ÑANDÚ ПРИВЕТ ΕΛΛΆΔΑ 漢");
    EXPECT_TRUE(IsLetterOrDigit(U'漢') && IsLetterOrDigit(U'7') && !IsLetterOrDigit(U'_') && !IsLetterOrDigit(U'😀'));
}

TEST(Text, SplitsAndReplaces)
{
    EXPECT_EQ(Split("a,,b,", ','), (List<std::string>{"a", "", "b", ""}));
    EXPECT_EQ(Split("", ','), List<std::string>{""});
    EXPECT_EQ(Split("a||b|c", "||"), (List<std::string>{"a", "b|c"}));
    EXPECT_EQ(JoinTexts({"a", "", "c"}, "-"), "a--c");
    EXPECT_EQ(ReplaceAll("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Trim(" \t a b\n"), "a b");
}

TEST(Text, SortsAsAPersonDoes)
{
    List<std::string> words{"Banana", "a1", "apple", "Apple", "éclair", "eclairs", "a_b", "app", "10", "2", "zebra", "Žena", "Ωmega", "_"};
    StableSort(words, [](const std::string& a, const std::string& b) { return CompareLinguistic(a, b) < 0; });
    EXPECT_EQ(words,
        (List<std::string>{"_", "10", "2", "a_b", "a1", "app", "apple", "Apple", "Banana", "éclair", "eclairs", "zebra", "Žena", "Ωmega"}));
    EXPECT_TRUE(EqualIgnoringCase("ÉCLAIR", "éclair"));
    EXPECT_FALSE(EqualIgnoringCase("eclair", "éclair"));
    EXPECT_TRUE(ContainsIgnoringCase("The Éclair", "éC"));

    // A comparer that always says yes must not lead anywhere outside the list.
    List<int> numbers{5, 3, 4, 1, 2, 9, 7};
    StableSort(numbers, [](int, int) { return true; });
    StableSort(numbers);
    EXPECT_EQ(numbers, (List<int>{1, 2, 3, 4, 5, 7, 9}));
}

TEST(Numbers, AreWrittenByPattern)
{
    struct Case {
        FormatArgument value;
        std::string pattern, text;
    };
    const Case cases[] = {
        {1234567, "N0", "1,234,567"},
        {-1234.5, "N2", "-1,234.50"},
        {2.5, "N0", "3"},
        {-0.4, "N0", "0"},
        {999.995, "n2", "1,000.00"},
        {2.675, "F2", "2.68"},
        {0.1, "F16", "0.1000000000000000"},
        {0.04, "F1", "0.0"},
        {0.96, "F1", "1.0"},
        {5, "D2", "05"},
        {-5, "D3", "-005"},
        {10, "X2", "0A"},
        {-1, "x2", "ffffffff"},
        {0.456, "P0", "46 %"},
        {0.0, "P1", "0.0 %"},
        {3, "00", "03"},
        {0, "##", ""},
        {0.5, "##.##", ".5"},
        {1.5, "##.##", "1.5"},
        {12.345, "0.0#", "12.35"},
        {12.34, "00.0", "12.3"},
        {2, "0.###", "2"},
        {1234567, "0,0", "1,234,567"},
        {7, "0,0", "07"},
        {0.15f * 100, "", "15"},
        {0.1f, "", "0.1"},
        {123456789.0f, "", "1.234568E+08"},
        {1e15, "", "1E+15"},
        {100000000000000.0, "", "100000000000000"},
        {0.00001, "", "1E-05"},
        {1.0 / 3, "", "0.333333333333333"},
        {0.3f, "F5", "0.30000"},
        {0.12, "0%", "12%"},
        {-1.5, "+0.0", "-+1.5"},
    };
    for (const Case& c : cases) EXPECT_EQ(c.value.ToText(c.pattern), c.text) << c.pattern;
    EXPECT_EQ(RoundHalfEven(2.5), 2);
    EXPECT_EQ(RoundHalfEven(0.125, 2), 0.12);
    EXPECT_EQ(RoundHalfAway(-2.5), -3);
    EXPECT_EQ(RoundHalfUp(-2.5), -2);
    EXPECT_EQ(ToInt(-1e20), INT32_MIN);
    EXPECT_EQ(Saturate<int64_t>(1e30), INT64_MAX);
    EXPECT_EQ(ToInt(0.0 / 0.0), 0);
}

namespace {
ENUM(Fruit, Apple, Pear)
}

TEST(Format, NeverFails)
{
    EXPECT_EQ(Format("{0} of {1:N0} {2}{0}", 3, 5000, std::string("x")), "3 of 5,000 x3");
    EXPECT_EQ(Format("{{0}} {0,4}|{0,-4}|", 7), "{0}    7|7   |");
    EXPECT_EQ(Format("{0} {1} {x} } {", 1), "1 {1} {x} } {");
    EXPECT_EQ(Format("{0:yyyy} {1} {2} {3:Q7}", DateTime(2024, 3, 5), Fruit::Pear, true, 1), "2024 Pear True {3:Q7}");
    EXPECT_EQ(Format("{0} {0:star|stars}, {1} {1:turn|turns}", 1, 0), "1 star, 0 turns");
    EXPECT_EQ(Format("{0,-2147483648}", 1).size(), 1000);
    EXPECT_EQ(Format("{0:X2000000000}", 1).size(), 20);
    EXPECT_EQ(Format("no arguments {0}"), "no arguments {0}");
    std::string text;
    EXPECT_TRUE(TryFormat(text, "{0}%", 5));
    EXPECT_FALSE(TryFormat(text, "{1}%", 5));
    EXPECT_FALSE(TryFormat(text, "5}", 5));
}

TEST(DateTime, ReadsTheFormsOfServersAndTables)
{
    Clock::SetZoneOffset(2 * 3600);
    Clock::SetDevice(1709645400 * 1'000'000ll); // 2024-03-05 13:30 UTC
    struct Case {
        std::string text, result;
    };
    const Case cases[] = {
        {"2024-03-05T13:30:00Z", "2024-03-05T15:30:00.0000000+02:00"},
        {"2024-03-05T13:30:00.1234567+05:30", "2024-03-05T10:00:00.1234567+02:00"},
        {"2018-01-30 08:00:00", "2018-01-30T08:00:00.0000000"},
        {"2018-01-30", "2018-01-30T00:00:00.0000000"},
        {"1/30/2018 8:05 PM", "2018-01-30T20:05:00.0000000"},
        {"01/30/2018 15:30:00 PM", "2018-01-30T15:30:00.0000000"},
        {"01/30/18 12:00 AM", "2018-01-30T00:00:00.0000000"},
        {"Tue, 05 Mar 2024 13:30:00 GMT", "2024-03-05T15:30:00.0000000+02:00"},
        {"30 January 2018", "2018-01-30T00:00:00.0000000"},
        {"Jan 30, 2018 8 pm", "2018-01-30T20:00:00.0000000"},
        {"30-Jan-2018", "2018-01-30T00:00:00.0000000"},
        {"March 2018", "2018-03-01T00:00:00.0000000"},
        {"08:15", "2024-03-05T08:15:00.0000000"},
        {"Monday", ""},
        {"Monday,Friday", ""},
        {"", ""},
        {"5", ""},
        {"2018-02-30", ""},
        {"13/13/2018", ""},
        {"2018-00-30", ""},
        {"2018-01-30 25:00", ""},
        {"soon", ""},
        {"Mon, 05 Mar 2024", ""},
        {"12 Mar 13 14", ""},
        {"99999999999", ""},
    };
    for (const Case& c : cases) {
        DateTime date;
        EXPECT_EQ(DateTime::TryParse(c.text, date), !c.result.empty()) << c.text;
        EXPECT_EQ(date.IsSet() ? date.ToText("o") : "", c.result) << c.text;
    }
    EXPECT_THROW(DateTime::Parse("x"), FormatError);

    EXPECT_EQ(DateTime::ParseExact("03/05/2024 01:30:07 PM", "MM/dd/yyyy hh:mm:ss tt").ToText("yyyy-MM-dd H:mm:ss"), "2024-03-05 13:30:07");
    EXPECT_EQ(DateTime::ParseExact("3/5/2024 1:7 AM", "%M/%d/yyyy %h:%m tt").ToText("%M/%d/yyyy %h:%m tt"), "3/5/2024 1:7 AM");
    EXPECT_EQ(DateTime::ParseExact("20240305", "yyyyMMdd"), DateTime(2024, 3, 5));
    EXPECT_THROW(DateTime::ParseExact("2024-3-5", "yyyy-MM-dd"), FormatError);
    EXPECT_EQ(DateTime(2024, 3, 5, 0, 4, 9).ToText("MMMM dd, ddd h:mm:ss.FFF t 'of' \\d"), "March 05, Tue 12:04:09 A of d");
    Clock::Reset();
}

TEST(DateTime, Calculates)
{
    for (int year : {1, 1600, 1900, 1970, 2000, 2023, 2024, 9999}) {
        for (int month = 1; month <= 12; ++month) {
            const DateTime last(year, month, DaysInMonth(year, month));
            EXPECT_EQ(last.ToText("yyyy-M-d"),
                NumberText(year, "0000") + "-" + std::to_string(month) + "-" + std::to_string(DaysInMonth(year, month)));
            if (month < 12) EXPECT_EQ(last.AddDays(1).Day(), 1);
        }
    }
    const DateTime date(2024, 1, 31, 18, 30);
    EXPECT_EQ(date.DayOfWeek(), WeekDay::Wednesday);
    EXPECT_EQ(date.DayOfYear(), 31);
    EXPECT_EQ(date.AddMonths(1), DateTime(2024, 2, 29, 18, 30));
    EXPECT_EQ(date.AddMonths(-11), DateTime(2023, 2, 28, 18, 30));
    EXPECT_EQ((date - date.Date()).TotalHours(), 18.5);
    EXPECT_EQ(DateTime::FromUnix(1706725800), date);
    EXPECT_EQ(date.ToUnix(), 1706725800);
    EXPECT_EQ(DateTime::FromFileTime(date.As(Zone::Utc).ToFileTime()), date);
    EXPECT_THROW(DateTime::FromUnix(INT64_MAX), OverflowError);
    EXPECT_THROW(DateTime::FromUnixMilliseconds(INT64_MIN), OverflowError);
    EXPECT_THROW(DateTime::Max().AddDays(1), OverflowError);
    EXPECT_THROW(DateTime(2023, 2, 29), ArgumentError);
}

TEST(Random, StaysInItsBounds)
{
    Random::Seed(1);
    int low = 9, high = 0;
    for (int i = 0; i < 1000; ++i) {
        const int n = Random::Between(3, 5);
        low = std::min(low, n);
        high = std::max(high, n);
        ASSERT_LT(Random::Below(2), 2);
        ASSERT_LT(Random::Value(), 1);
    }
    EXPECT_EQ(low, 3);
    EXPECT_EQ(high, 5);
    EXPECT_EQ(Random::Below(0), 0);
    Random::Between(INT32_MIN, INT32_MAX);
    EXPECT_EQ(Random::Guid().size(), 36);
    EXPECT_NE(Random::Guid(), Random::Guid());
}

TEST(Hash, GivesKnownDigests)
{
    EXPECT_EQ(Hex(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Hex(Sha1("abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(Hex(Sha256("")), "e3b0c44298fc1c149afbf4c8996fb92427ae41e4649b934ca495991b7852b855");
    EXPECT_EQ(Hex(HmacSha256("Jefe", "what do ya want for nothing?")), "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");

    struct Case {
        std::string bytes, base64, base32;
    };
    for (const Case& c :
        {Case{"", "", ""}, {"f", "Zg==", "MY======"}, {"fo", "Zm8=", "MZXQ===="}, {"foobar", "Zm9vYmFy", "MZXW6YTBOI======"}}) {
        EXPECT_EQ(ToBase64(c.bytes), c.base64);
        EXPECT_EQ(FromBase64(c.base64), c.bytes);
        EXPECT_EQ(ToBase32(c.bytes), c.base32);
        EXPECT_EQ(FromBase32(c.base32), c.bytes);
    }
    EXPECT_EQ(ToBase64Url("\xfb\xff"), "-_8");
    EXPECT_EQ(FromBase64Url("-_8="), "\xfb\xff");
    EXPECT_EQ(FromHex("0aFF"), "\n\xff");
    for (const char* bad : {"Z", "Zg=", "Zg==Zg==", "Z!==", "Zm9vYmFy="}) EXPECT_THROW(FromBase64(bad), FormatError) << bad;
}
