// Who the device and its player are, as the service hears it that finds out which advert has brought them.

#include "sdk/support/Attribution.h"

#include "engine/system/App.h"
#include "engine/system/Device.h"
#include "engine/system/NativeLayer.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/core/Providers.h"
#include "sdk/NorvanePlatform.h"
#include "tests/support/Game.h"

// Stands in for the native side of the attribution service and keeps each tracked event with its
// fields. Game is a base, so it is built before the replacement is made and lives as long as the
// test.
struct Attribution : testing::Test, Game {
    Attribution()
    {
        NativeLayer::Replace("Adjust", "trackEvent", [this](const ValueList& arguments) {
            tracked.Add(ValueMap{{"event", arguments[0]}, {"fields", arguments[1]}});
            return Value();
        });
    }
    List<Value> tracked;
};

TEST_F(Attribution, HearsOfEachNewDeviceTokenAndPlayerOnce)
{
    // Set before the first seconds pass, because the first event already carries the version. The
    // space has to arrive as %20.
    Device::Facts().appVersion = "1.0 beta";
    Seconds(3);
    const std::string token = AnalyticsPackage::GetDeviceToken();
    ASSERT_EQ(tracked.Count(), 1) << "the first start has given the device its token";
    EXPECT_EQ(tracked[0]["event"], "local-device");
    EXPECT_EQ(tracked[0]["fields"]["device_token"], token);
    EXPECT_FALSE(tracked[0]["fields"].Contains("user_id"));
    EXPECT_EQ(tracked[0]["fields"]["app_version"], "1.0%20beta");
    EXPECT_EQ(tracked[0]["fields"]["sandbox"], "True");

    // Telling the same token again must add no event. Of the three players after it, the repeated
    // name and the empty one add none either, which leaves two events in all.
    NorvaneServiceFactory::GetService<DeviceTokenProvider>()->DeviceTokenChanged(token);
    for (const char* player : {"robin hood", "robin hood", ""}) NorvanePlatform::SetProfileUserId(player);
    ASSERT_EQ(tracked.Count(), 2);
    EXPECT_EQ(tracked[1]["event"], "local-player");
    EXPECT_EQ(tracked[1]["fields"]["user_id"], "robin%20hood");

    QuitGame(); // the token known at the next start is no news
    App::Prepare();
    Seconds(3);
    EXPECT_EQ(tracked.Count(), 2);
}

TEST_F(Attribution, ReportsEachNewValueOfAConversionOnce)
{
    Seconds(3);
    // Of these four just 5 and 6 are reported: the 0 and the repeated 5 are dropped. The values
    // come as text and are reported as numbers.
    for (const char* value : {"0", "5", "5", "6"}) NativeLayer::Send("Adjust", "OnConversionValueUpdated", value);
    Seconds(3);
    const auto reports = server.Reports("sys.skan_conversion_value");
    ASSERT_EQ(reports.size(), 2u);
    EXPECT_EQ(reports[1]["value"], 6);
}

TEST_F(Attribution, ThePlayersAnswerIsToldAsItsKind)
{
    using Status = NativeInfo::IDFAPermissionStatus;
    Seconds(1); // until then nobody can be asked
    // An answer of -1 leads to no call at all, which the empty optional tells apart from a status.
    // The unknown 7 is still told, as Invalid.
    const struct {
        int answer;
        std::optional<Status> told;
    } cases[] = {{-1, {}}, {0, Status::NotDetermined}, {3, Status::Authorized}, {7, Status::Invalid}};
    for (const auto& c : cases) {
        NativeLayer::Replace("Adjust", "requestTrackingAuthorization", [&](const ValueList&) { return Value(c.answer); });
        std::optional<Status> told;
        // No frame runs before the check, so the callback has to come within this call.
        AttributionPackage::RequestTrackingAuthorization([&](Status status) { told = status; });
        EXPECT_EQ(told, c.told) << c.answer;
    }
}
