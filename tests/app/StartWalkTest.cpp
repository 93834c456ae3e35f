#include "app/signin/CheckNewPlayerManager_R49.h"
#include "app/startup/SlideShowController.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "core/Language.h"
#include "engine/scene/Find.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "localserver/SampleContent.h"
#include "tests/app/StartFixture.h"
#include "tests/support/Legibility.h"
#include "tutorial/NewbieModularFTUEController.h"

// Reads every text on the way to the home, and those of the troubles that a player can meet there.
class StartWalk : public StartTest, public testing::WithParamInterface<SystemLanguage> {
public:
    StartWalk() { Speak(GetParam()); }
    ~StartWalk() override { Speak(SystemLanguage::English); }

    void Look(const std::string& place)
    {
        Seconds(1);
        ExpectLegible(*this, place);
    }

private:
    static void Speak(SystemLanguage language)
    {
        Device::Facts().language = language;
        Language::Restart();
    }
};

TEST_P(StartWalk, ABeginner)
{
    const Value beginner = SampleContent().NewBeginner();
    server.Change(beginner.Map());
    Begin();
    ASSERT_TRUE(ShowsScreen(CheckNewPlayerManager_R49::kShortName));
    Press("First");
    ASSERT_TRUE(Until([] { return BattleConnectionManager_R50::Instance()->IsBattleRunning(); }, 60));
    EXPECT_TRUE(Until([] { return bool(FindObject("Speech/Panel")); }, 60)); // says what to do
    Look("first-match");

    server.Fail("content/1/Android/lk_resources_hirez", Fault::After(3000), 1);
    NewbieModularFTUEController::Instance()->CallModularFTUEAction(ModularFTUEAction::onScreenLoad, "Victory_Cinematic");
    NewbieModularFTUEController::Instance()->CallModularFTUEAction(ModularFTUEAction::onButtonTap, "BTN_VICTORY_CONTINUE");
    Look("download");
    EXPECT_TRUE(FindObject("Bar/Caption"));
    ASSERT_TRUE(ReachesHome());
    EXPECT_TRUE(Until([] { return !SlideShowController::HasInstance(); }, 5));
    Look("first-home");
}

TEST_P(StartWalk, Troubles)
{
    const std::string settings = Files::TemporaryFolder() + "/settings";
    Files::Write(settings + "/server_settings.json", "{");
    Begin();
    ASSERT_TRUE(ShowsPopup("!!START_SETTINGS_BODY"));
    Look("wrong-settings");

    server.WriteSettings(settings);
    server.ShutDown();
    AnswerPopup();
    ASSERT_TRUE(Until(IsAsked));
    Look("unreachable");

    server.Restart();
    server.Fail(kTables, Fault::After(3000), 1);
    AnswerPopup();
    Look("title");
    EXPECT_TRUE(ReachesHome());
}

TEST_P(StartWalk, ALostSession)
{
    Begin();
    ASSERT_TRUE(Until([] { return SpindleStartUpScene::HasAll(SpindleStartUpScene::LoadingState::LoginDone); }));
    server.Restart();
    ASSERT_TRUE(ShowsPopup("!!SESSION_UNAUTHORIZED_ERROR"));
    Look("restarted");
}

INSTANTIATE_TEST_SUITE_P(Languages, StartWalk, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& run) { return NameOf(run.param); });
