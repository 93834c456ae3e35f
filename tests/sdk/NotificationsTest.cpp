// What the phone tells of notes, and what the game asks of it.

#include "engine/scene/Find.h"
#include "engine/system/NativeLayer.h"
#include "engine/system/Services.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/core/NorvaneServiceFactory.h"
#include "sdk/NotificationPackage.h"
#include "tests/support/Game.h"

// Speaks as the phone through the native bridge, then runs a frame so the game has dealt with the
// message before a test looks.
struct PhoneNotes : testing::Test, Game {
    void Tell(std::string_view operation, std::string_view text)
    {
        NativeLayer::Send("NotificationNativeBridge", operation, text);
        Frames(1);
    }
    const Ptr<INotificationApi> notes = NotificationPackage::NotificationApi();
};

TEST_F(PhoneNotes, AreHeardAndReportedByWhatTheyCarry)
{
    std::string heard, reported;
    notes->SetOnNotificationReceived([&](bool isRemote, Value) { heard += isRemote ? "remote came " : "local came "; });
    notes->SetOnNotificationOpen([&](bool isRemote, Value) { heard += isRemote ? "remote opened " : "local opened "; });
    // Cuts off "sys.push_message" and the sign after it, 17 characters, so that
    // "sys.push_message_received" leaves "received". It has a name because the same listener must
    // be removed at the end: it writes to variables of this test.
    const Callback<const std::string&, const Value&> listener = [&](const std::string& name, const Value& fields) {
        if (name.starts_with("sys.push_message")) reported += name.substr(17) + " " + fields["message_id"].To<std::string>() + " ";
    };
    AnalyticsPackage::onEvent += listener;
    const char *push = R"({"notification_type": "remote", "message_id": "m1", "campaign_id": {"id": 1}, "metadata": {"a": 1}})",
               *own = R"({"notification_type": "local", "message_id": "m1"})", *nameless = R"({"notification_type": "remote"})";
    // The listeners hear remote or local by the operation, while the reports go by what the note
    // carries. So a remote note that came as a local one is still reported as received, though its
    // opening is not. A note marked local or without a message_id is heard but not reported. A
    // list or broken JSON reaches nobody and is logged.
    const struct {
        const char *operation, *fields, *heard, *reported;
    } cases[] = {
        {"HandleNativeRemoteNotificationReceived", push, "remote came ", "received m1 "},
        {"HandleNativeRemoteNotificationOpen", push, "remote opened ", "clicked m1 "},
        {"HandleNativeLocalNotificationReceived", push, "local came ", "received m1 "},
        {"HandleNativeLocalNotificationOpen", push, "local opened ", ""},
        {"HandleNativeRemoteNotificationReceived", own, "remote came ", ""},
        {"HandleNativeRemoteNotificationOpen", nameless, "remote opened ", ""},
        {"HandleNativeRemoteNotificationOpen", "[1, 2]", "", ""},
        {"HandleNativeRemoteNotificationOpen", R"({"message_id": )", "", ""},
    };
    for (const auto& c : cases) {
        // Emptied for each case, so that silence shows as an empty text and not as what the case
        // before has left.
        heard.clear(), reported.clear();
        Tell(c.operation, c.fields);
        EXPECT_EQ(heard, c.heard) << c.operation << c.fields;
        EXPECT_EQ(reported, c.reported) << c.operation << c.fields;
    }
    EXPECT_TRUE(Logged("Ignoring notification payload"));
    AnalyticsPackage::onEvent -= listener;
}

TEST_F(PhoneNotes, WaitForSomebodyWhoListens)
{
    // Both notes come and are opened before any listener is set, so they have to be kept.
    for (const char* id : {R"({"id": "a"})", R"({"id": "b"})"}) {
        Tell("HandleNativeLocalNotificationReceived", id);
        Tell("HandleNativeLocalNotificationOpen", id);
    }
    std::string came, opened;
    notes->SetOnNotificationReceived([&](bool, Value fields) { came += fields["id"].Text(); });
    notes->SetOnNotificationOpen([&](bool, Value fields) { opened += fields["id"].Text(); });
    // Handed over while the listener is being set, with no frame between. Received notes come
    // complete and in order, but of the openings just the last one.
    EXPECT_EQ(came, "ab");
    EXPECT_EQ(opened, "b") << "the player goes to where he has tapped last";
    // The kept opening was used up by the first listener, so a later one must not send the player
    // there again.
    notes->SetOnNotificationOpen([&](bool, Value) { opened += "again"; });
    EXPECT_EQ(opened, "b");
}

TEST_F(PhoneNotes, TheTokenIsKeptAndAnEmptyOneIsNone)
{
    std::string heard;
    notes->OnPushTokenReceived += [&](std::string token) { heard += token + " "; };
    // An empty token is not announced, and the second one must not wipe out the "t1" that is kept.
    for (const char* token : {"", "t1", ""}) Tell("HandleNativePushToken", token);
    EXPECT_EQ(heard, "t1 ");
    // A new object has heard no token itself, so it must read the stored one.
    EXPECT_EQ(New<INotificationApi>()->GetPushToken(), "t1") << "also after the next start";
}

TEST_F(PhoneNotes, OfTheGameAreScheduledAndCleared)
{
    // A reference to the device's own list, so it shows what is scheduled and cleared later on.
    const LocalNotifications& device = Services::Get().notifications;
    notes->ScheduleLocalNotification("All healed!", 3600, {{"uriDeepLink", "larkspur://dat.Action.roster"}, {"pid", "7"}});
    notes->ScheduleLocalNotification("Come back", 60);
    // Stops the test here if a note is missing, because the lines below reach into the list by
    // index.
    ASSERT_EQ(device.scheduled.Count(), 2);
    EXPECT_EQ(device.scheduled[0].extras.Get("pid"), "7");
    EXPECT_EQ(device.scheduled[1].text, "Come back");
    EXPECT_EQ(device.scheduled[1].seconds, 60);
    notes->ClearLocalNotifications();
    EXPECT_TRUE(device.scheduled.empty());
}
