#include "analytics/PrimerManager.h"
#include "data/MiscParams.h"
#include "sdk/AnalyticsPackage.h"
#include "tests/app/HomeFixture.h"

struct PrimerTest : HomeSuite {};

TEST_F(PrimerTest, WhatWasToHappenHappensWhateverBecomesOfTheQuestion)
{
    PrimerManager& primer = *PrimerManager::Instance();
    std::string done;
    const auto next = [&](char letter) { return [&done, letter] { done += letter; }; };
    primer.CheckPrimerIDFA(PrimerLocation::Store, next('a'));
    EXPECT_EQ(done, "a") << "nobody has to be asked here";

    List<Value> events;
    const Callback<const std::string&, const Value&> listener = [&](const std::string& name, const Value& fields) {
        if (name == "sys.ui") events.Add(fields);
    };
    AnalyticsPackage::onEvent += listener;
    MiscParams::Instance().IDFARemoteEnable = true;
    primer.userAccepted = false;
    primer.CheckPrimerIDFA(PrimerLocation::Store, next('b'));
    EXPECT_TRUE(PrimerManager::IsActivePrimer);
    primer.CheckPrimerIDFA(PrimerLocation::Loading, next('c'));
    EXPECT_EQ(done, "ac") << "the second one does not wait for the first";
    primer.ForceCloseLastPrimerOnTutorialActive();
    EXPECT_EQ(done, "acb");
    EXPECT_FALSE(PrimerManager::IsActivePrimer);
    primer.CheckPrimerIDFA(PrimerLocation::Store, next('d'));
    EXPECT_TRUE(PrimerManager::IsActivePrimer) << "as if it had not been asked";
    primer.ForceCloseLastPrimerOnTutorialActive();

    primer.userAccepted = true;
    MiscParams::Instance().IDFARemoteEnable = false;
    AnalyticsPackage::onEvent -= listener;
    ASSERT_EQ(events.Count(), 4);
    for (const Value& event : events) EXPECT_FALSE(event.Contains("session_id")) << "it opens the account";
}
