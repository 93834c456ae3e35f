/*
 * Checks how often a message may be shown: options are read from JSON, impressions are added at
 * fixed times, and the rule is then asked at those times or later ones. Because the times are
 * passed in, a day or a month needs no waiting. Counts also go through written state into a new
 * object, as they would between two starts.
 */
#include "sdk/messages/Frequency.h"

#include "engine/core/Json.h"
#include "tests/support/TestRun.h"

// The options are the inside of a JSON list, so the text may hold none, one or several parted by
// commas.
static Frequency Often(const std::string& options, const std::string& op = "AND")
{
    return Frequency::Read(Json::Parse(R"({"freqOperator": ")" + op + R"(", "freqOptions": [)" + options + "]}"));
}

TEST(Frequency, IsCountedInWindowsThatBeginWithAnImpression)
{
    TestRun run;
    const DateTime start(2024, 1, 31, 12);
    // With AND one used-up option blocks the message; with OR one open option is enough, though
    // the used-up unit is still named. A month from 31 January 2024 ends on 29 February, 29 days
    // later. A period of 0 still blocks at the very moment of the impression.
    const struct {
        const char *options, *op;
        int impressions;                 // at the start
        double blockedUntil;             // s; negative: never blocked
        List<FrequencyUnit> unfulfilled; // at the start
    } cases[] = {
        {R"({"impressions": 2, "unit": "DAY", "period": 1})", "AND", 1, -1, {}},
        {R"({"impressions": 2, "unit": "DAY", "period": 1})", "AND", 2, 86400, {FrequencyUnit::DAY}},
        {R"({"impressions": 1, "unit": "MONTH", "period": 1})", "AND", 1, 29 * 86400, {FrequencyUnit::MONTH}}, // until the 29th of February
        {R"({"impressions": 1, "unit": "MONTH", "period": 2000000000})", "AND", 1, 1e11, {FrequencyUnit::MONTH}},
        {R"({"impressions": 1, "unit": "SECOND", "period": 0})", "AND", 1, 0, {FrequencyUnit::SECOND}},
        {R"({"impressions": 3, "unit": "TOTAL"}, {"impressions": 1, "unit": "HOUR", "period": 1})", "AND", 1, 3600, {FrequencyUnit::HOUR}},
        {R"({"impressions": 3, "unit": "TOTAL"}, {"impressions": 1, "unit": "HOUR", "period": 1})", "OR", 1, -1, {FrequencyUnit::HOUR}},
        {"", "AND", 1, -1, {}},
    };
    for (const auto& c : cases) {
        Frequency often = Often(c.options, c.op);
        for (int i = 0; i < c.impressions; i++) often.AddImpression(start);
        EXPECT_EQ(often.CanDisplay(start), c.blockedUntil < 0) << c.options;
        EXPECT_EQ(often.UnitsUnfulfilled(start), c.unfulfilled) << c.options;
        if (c.blockedUntil < 0) continue;
        // The end of a window still belongs to it: a day blocks at 86400 s and is open at 86401 s.
        EXPECT_FALSE(often.CanDisplay(start.AddSeconds(c.blockedUntil))) << c.options;
        // Two thousand million months end over 160 million years later, so that case has no end to
        // check.
        if (c.blockedUntil < 1e10) EXPECT_TRUE(often.CanDisplay(start.AddSeconds(c.blockedUntil + 1))) << c.options;
    }
    EXPECT_FALSE(Often("", "OR").CanDisplay(start));
}

TEST(Frequency, CountsAreKeptForTheOptionsThatStay)
{
    TestRun run;
    const DateTime now(2024, 1, 1);
    const std::string total = R"({"impressions": 1, "unit": "TOTAL"})", session = R"({"impressions": 1, "unit": "SESSION"})",
                      day = R"({"impressions": 1, "unit": "DAY", "period": 1})",
                      week = R"({"impressions": 1, "unit": "WEEK", "period": 1})";
    Frequency before = Often(total + "," + session + "," + day);
    before.AddImpression(now);
    const Value kept = Json::Parse(Json::Write(before.WriteState()));
    // The total and the day keep their counts. The session starts anew, and the week was no option
    // when the impression was counted.
    for (const auto& [options, isBlocked] : {std::pair(total, true), {session, false}, {day, true}, {week, false}}) {
        Frequency after = Often(options);
        after.ReadState(kept);
        EXPECT_EQ(after.CanDisplay(now), !isBlocked) << options;
    }
}

TEST(Frequency, AnOptionThatSaysNoneIsRefused)
{
    TestRun run;
    // A missing or unknown unit is refused, whereas an unknown operator below is accepted.
    for (const char* options : {R"({"unit": "DAY"})", R"({"impressions": -1, "unit": "DAY"})", R"({"impressions": 1, "unit": "day"})",
             R"({"impressions": 1})", R"({"impressions": "many", "unit": "DAY"})", "5"})
        EXPECT_THROW(Often(options), std::exception) << options;
    EXPECT_FALSE(Often("", "OR").CanDisplay(DateTime(2024, 1, 1)));
    EXPECT_TRUE(Often("", "or").CanDisplay(DateTime(2024, 1, 1))) << "an unknown word is AND";
}
