#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/system/App.h"
#include "engine/system/Services.h"
#include "factions/headquarters/FactionData.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/LockboxJobManagerR23.h"
#include "tests/app/HomeFixture.h"

// Which notes the player wants, and what then waits for him while the game is away.
class NotificationSettings : public HomeFixture {
public:
    static constexpr const char* kSwitch = "Column/Body/List/Content/General/Switch";
    static int NotesWhileAway()
    {
        App::SetPaused(true);
        const int count = Services::Get().notifications.scheduled.Count();
        App::SetPaused(false);
        EXPECT_TRUE(Services::Get().notifications.scheduled.empty());
        Settle();
        return count;
    }
};

TEST_F(NotificationSettings, DecideWhatComesWhileTheGameIsAway)
{
    WaitForLeague();
    const int before = NotesWhileAway();
    EXPECT_GE(before, 1);
    EXPECT_TRUE(PlayerInfoScript::State().isSchedule) << "a newcomer's phone is quiet at night";

    Open("frontEnd_notification_setting_r52");
    Picture("notification-settings");
    Tap("Column/Body/List/Content/When/Live"); // each as it comes up
    EXPECT_TRUE(Until([] { return !PlayerInfoScript::State().isSchedule; }));
    Tap(kSwitch);
    EXPECT_TRUE(Until([] { return !PlayerInfoScript::State().isActiveGeneral; }));
    EXPECT_FALSE(IsShown("Column/Body/List/Content/When"));
    Picture("notification-settings-off");
    GoBack();
    Seconds(2);
    EXPECT_TRUE(std::ranges::any_of(
        server.Reports("sys.ui"), [](const Value& told) { return told["interaction_object"] == "back_to_setting_button"; }));
    EXPECT_LT(NotesWhileAway(), before);
}

TEST_F(NotificationSettings, WhoHasFilledTheLockboxHearsWhenItOpens)
{
    WaitForLeague();
    const int before = NotesWhileAway();
    FactionManager::MakeInstance();
    FactionManager::Instance()->PlayerFaction->lockboxData = {.UserPoint = 5, .LockBoxPoint = 10};
    const auto box = LockboxJobManagerR23::GetCurrentLockBoxData(10, 5, /*isOtherFaction=*/false);
    EXPECT_EQ(NotesWhileAway() - before, box && box->lockboxState == LockBoxState::ACTIVE);
    PlayerInfoScript::State().SetNotificationConfig(ValueMap{{"General", 0}, {"Faction", 0}, {"FF", 0}}, false);
    EXPECT_EQ(NotesWhileAway(), 0) << "off is off";
}
