#include "app/startup/LKFacebookManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/UIChooseUserDataPopup.h"
#include "engine/scene/Scene.h"
#include "engine/system/Preferences.h"
#include "net/Player.h"
#include "tests/support/Game.h"
#include "ui/UIManager.h"

static bool IsAtFrontEnd() { return SceneManager::GetActive().GetName() == "FrontEndScene"; }

class LinkedAccountTest : public testing::Test, public Game {
public:
    LinkedAccountTest() : Game("SpindleStartUpScene")
    {
        EXPECT_TRUE(Until(IsAtFrontEnd));
        Frames(30);
        Services::Get().facebook.answer = {.success = true, .error = {}, .userId = "7", .email = "robin@example.org", .name = "Robin", .token = "token"};
    }
    std::string Player() { return SpindleSessionManager::Instance()->ThePlayer->playerId; }
    // Signs in, and answers the question whose game to keep.
    void SignInAndKeep(const char* button)
    {
        server.player["other_games"].Set("fb_7", ValueMap{{"user_id", "player-2"}, {"name", "Kim"}, {"level", 9}, {"total_talent_score", 1234}});
        LKFacebookManager::Instance()->Link();
        ASSERT_TRUE(Until([] { return bool(UIManager::Instance()->GetScreen<UIChooseUserDataPopup>()); }));
        Press(button);
        Press("First");
        Press("First");
    }
};

TEST_F(LinkedAccountTest, ANewIdentityIsLinkedAndUnlinked)
{
    LKFacebookManager::Instance()->Link();
    Seconds(1);
    EXPECT_TRUE(server.player["links"].Contains("fb_7"));
    EXPECT_TRUE(LKFacebookManager::Instance()->IsLoggedIn());
    bool done = false;
    LKFacebookManager::Instance()->Unlink([&] { done = true; });
    Seconds(1);
    EXPECT_TRUE(done);
    EXPECT_EQ(server.player["links"].size(), 0);
}

TEST_F(LinkedAccountTest, TheGameOfThisDeviceStays)
{
    SignInAndKeep("Device");
    Seconds(1);
    EXPECT_TRUE(server.player["links"].Contains("fb_7"));
    EXPECT_EQ(Player(), "player-1");
}

TEST_F(LinkedAccountTest, TheOtherGameTakesOver)
{
    SignInAndKeep("Account");
    Frames(10);
    ASSERT_TRUE(Until(IsAtFrontEnd));
    EXPECT_EQ(Player(), "player-2");
}

// Who cannot get the other game keeps this one, also after the next start.
TEST_F(LinkedAccountTest, ALostTakeoverCostsNothing)
{
    const std::string device = Preferences::GetText("lastUserName");
    server.Fail("account/auth_with_trusted_device/", Fault::WithStatus(500));
    SignInAndKeep("Account");
    Seconds(2);
    EXPECT_TRUE(IsAtFrontEnd());
    EXPECT_EQ(Player(), "player-1");
    EXPECT_EQ(Preferences::GetText("lastUserName"), device);
}
