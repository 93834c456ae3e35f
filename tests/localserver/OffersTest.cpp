#include "localserver/Answers.h"
#include "localserver/Call.h"
#include "localserver/SampleContent.h"
#include "tests/support/TestRun.h"

// What was bought last week is in stock again.
TEST(Offers, AreRestockedForEachRun)
{
    const SampleContent content;
    Value player = content.NewPlayer();
    const auto isSold = [&] {
        Request request;
        request.body = R"({"offer_id": "Offer_Monday"})";
        Call call(request, player, content);
        FindAnswer("POST", "offers/purchase")->Run(call);
        return call.messages.back()[1].To<int>() >= 0;
    };
    constexpr int64_t kMonday = 1798416000; // 28 December 2026
    for (int week = 0; week < 2; ++week) {
        const int64_t monday = kMonday + week * 7 * kSecondsPerDay;
        SetClock((monday + 3600) * 1000);
        EXPECT_TRUE(isSold());
        EXPECT_TRUE(isSold());
        EXPECT_FALSE(isSold());
        SetClock((monday + kSecondsPerDay) * 1000);
        EXPECT_FALSE(isSold()) << "it is Tuesday";
    }
    SetClock(0);
}
