// The help desk, the values of the game for the SDK, and messages from another source.

#include "engine/core/Json.h"
#include "engine/system/NativeLayer.h"
#include "sdk/ads/Funnels.h"
#include "sdk/ads/Mediators.h"
#include "sdk/core/GameConfigManager.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/NorvanePlatform.h"
#include "sdk/NotificationPackage.h"
#include "sdk/support/Helpshift.h"
#include "tests/support/Game.h"
#include "tests/support/MakersMessages.h"

// Writes down the calls to the native help desk as one line of text: the method, its arguments as
// JSON, then a space. Tests compare the whole line, so order and number of calls count as well.
struct HelpDesk : testing::Test, Game {
    HelpDesk()
    {
        for (const char* method : {"login", "logout", "registerPushToken", "showFAQs", "showSingleFAQ", "showConversation"})
            NativeLayer::Replace("Helpshift", method, [this, method](const ValueList& arguments) {
                calls += std::string(method) + Json::Write(Value(arguments)) + " ";
                return Value();
            });
        NorvanePlatform::SetProfileUserId("");
        Seconds(1);
        // Signing the player out and starting up may call the help desk too; what a test reads
        // begins after that.
        calls.clear();
    }
    static void Tell(const char* event, const Value& data)
    {
        NativeLayer::Send("Helpshift", "HandleHelpshiftEvent", Json::Write(ValueMap{{"event", event}, {"data", data}}));
        // Gives the game a frame to act on the message before the caller looks at the result.
        Frames(1);
    }
    std::string calls;
    // Set before the constructor's body runs but after the Game base is built, so the services are
    // there to ask.
    const Ptr<HelpshiftService> desk = NorvaneServiceFactory::GetService<HelpshiftService>();
};

TEST_F(HelpDesk, KnowsWhoAsksAndWhatGoesWithHisTickets)
{
    // Going from ann to ben logs out before logging in. The empty name just logs out.
    for (const char* player : {"ann", "ben", ""}) NorvanePlatform::SetProfileUserId(player);
    EXPECT_EQ(calls, R"(login[{"userId":"ann"}] logout[] login[{"userId":"ben"}] logout[] )");

    calls.clear();
    // Taken out first, so the help shown next goes with an empty object and the later call carries
    // just what is added here.
    desk->RemoveCustomMetadata("user_id");
    desk->ShowHelp();
    desk->AddTag("lost");
    desk->AddCustomField("league", "n", "3");
    // Added through the public interface, the tag and the field through the service: one call must
    // carry them together.
    CustomerSupportPackage::CustomerSupportApi()->AddCustomMetadata("name", "Ben");
    desk->ShowFAQ("bags");
    EXPECT_EQ(calls, R"(showFAQs[{}] showSingleFAQ["bags",{"customMetadata":{"name":"Ben"},)"
                     R"("customIssueFields":{"league":{"fieldType":"n","fieldValue":"3"}},"tags":["lost"]}] )");
}

TEST_F(HelpDesk, CountsItsAnswersAndIsReported)
{
    // Returns nothing, so a count can reach the game through the events told below and no other
    // way.
    NativeLayer::Replace("Helpshift", "requestUnreadMessageCount", [](const ValueList&) { return Value(); });
    const Ptr<ICustomerSupportApi> api = CustomerSupportPackage::CustomerSupportApi();
    std::string heard;
    EXPECT_EQ(api->GetPendingNotificationsCount([&](int) { heard += "first "; }), 0);
    api->GetPendingNotificationsCount([&](int count) { heard += std::to_string(count) + " "; });
    // "many" is no number and reaches nobody; the 3 goes to the second caller, who has replaced
    // the first.
    for (const Value& count : {Value("many"), Value(3)}) Tell("receivedUnreadMessageCount", ValueMap{{"count", count}});
    EXPECT_EQ(heard, "3 ") << "the last who asked";
    // The last count is remembered and returned at once, and a caller may do without a callback.
    EXPECT_EQ(api->GetPendingNotificationsCount(nullptr), 3);

    for (const char* event : {"helpshiftSessionStarted", "messageAdd", "somethingElse"}) Tell(event, ValueMap());
    Tell("csatSubmit", ValueMap{{"rating", "4"}});
    Seconds(3);
    std::string reported;
    // Takes the name of the first field of each report, so the line below checks their kinds and
    // order but not their values.
    for (const Value& report : server.Reports("helpshift")) reported += report.Map().KeyAt(0) + " ";
    EXPECT_EQ(reported, "faq_opened user_responded accepted_resolution survey_score ");
}

TEST_F(HelpDesk, ItsNotificationLeadsIntoTheConversation)
{
    NativeLayer::Send("NotificationNativeBridge", "HandleNativePushToken", "t1");
    // A note from elsewhere must leave the help desk closed; the token sent before it has to be
    // passed on.
    for (const char* origin : {"elsewhere", "helpshift"})
        NativeLayer::Send("NotificationNativeBridge", "HandleNativeRemoteNotificationOpen", Json::Write(ValueMap{{"origin", origin}}));
    Frames(2);
    EXPECT_EQ(calls, "registerPushToken[\"t1\"] showConversation[{}] ");
}

TEST_F(HelpDesk, TheGameMayTryOtherUnitsOfAdverts)
{
    // Knows three keys and answers others with an empty text, which has to leave the built-in unit
    // in place, as the interstitial shows.
    struct Values : IConfigProvider {
        std::string GetConfigForKey(const std::string& key) override
        {
            return key == "Ads.Max.Rewarded.AdUnitId" ? "tried"
                   : key == "Ads.Max.Keywords"        ? "level, ,spender"
                   : key == "level"                   ? " 12 "
                                                      : "";
        }
    };
    const AdsKeysConfig before = AdsKeysConfig::Read("", false);
    GameConfigManager::Instance()->SetConfigProvider(New<Values>());
    const AdsKeysConfig keys = AdsKeysConfig::Read("", false);
    EXPECT_EQ(keys.maxRewarded, "tried");
    EXPECT_EQ(keys.maxInterstitial, before.maxInterstitial);
    // Three entries for three words, the blank one included. The spaces around 12 are gone, and
    // the words without a value end in a bare colon.
    EXPECT_EQ(GetAdKeywords(), "c9e9a848920877e76685b2e4e76de38d:12,d41d8cd98f00b204e9800998ecf8427e:,97855bae9844116df0d7d0385e15b1c2:");
}

TEST_F(HelpDesk, ABannerTellsHowSmoothlyTheGameRan)
{
    // Set before the banner shows, so that the five frames between showing and dismissal can be
    // measured.
    ShowFunnel::fpsReporter = &SceneObject::Make("Frames").AddComponent<FpsReporter>();
    ShowFunnel banner(AdType::BANNER, Placement("home"), AdMediator::MAX);
    banner.Showing({});
    Frames(5);
    banner.Dismissed(AdDismissedReason::REFRESH);
    Seconds(3);
    const auto reports = server.Reports("sys.ad_dismissed");
    ASSERT_EQ(reports.size(), 1u);
    EXPECT_NEAR(reports[0]["fps_avg"].To<double>(), 60, 1);
    EXPECT_NEAR(reports[0]["fps_welford_mean"].To<double>(), 60, 1);
}

TEST_F(HelpDesk, MessagesMayComeFromElsewhere)
{
    const Ptr<IInAppMessageApi> api = InAppMessagingPackage::InAppMessageApi();
    std::string shown;
    api->OnTriggeredNewInAppMessage += [&](std::string, Ptr<InAppMessage> message) { shown += message->Id; };
    InAppMessageLoader loader;
    // The first trigger comes before this second is over and shows nothing; the one after two
    // seconds does.
    loader.DelayInSeconds = 1;
    const auto message = [](const char* id, int priority) { return InAppMessageBuilder().AddTestInAppMessage(id, priority, "PARTY"); };
    loader.AddInAppMessage(message("later", 2).Build(), true);
    // Has the smallest priority and would win, had it not ended yesterday. So "first" with 1 goes
    // before "later" with 2, although it was added last.
    loader.AddInAppMessage(message("over", 0).AddEndDate(DateTime::UtcNow().AddDays(-1)).Build(), true);
    loader.AddInAppMessage(message("first", 1).Build(), true);
    loader.Install();
    api->TriggerInAppMessage("PARTY");
    EXPECT_EQ(shown, "");
    Seconds(2);
    api->TriggerInAppMessage("PARTY");
    EXPECT_EQ(shown, "first");
}
