#include "tests/support/Game.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "net/ICMultiplayer.h"
#include "net/SQSettings.h"
#include "sdk/core/CommonConfig.h"
#include "tests/support/Purse.h"
#include "tests/support/SharedClock.h"
#include "ui/stack/UIManager.h"

static const char* const kFrontEnd = "FrontEndScene";

Game::Game(std::string_view place, const Value& player)
{
    SharedClock::LetServerKeepTime(true);
    // Claimed for ever: the calendar opens by itself on a new day, which a test may reach by its clock. Nor do contests begin on that day,
    // nor is it a return after a long absence.
    server.Change({{"calendar", ValueMap{{"last", 99999999999}, {"claims", 0}, {"bonus", 0}}}, {"contests_since", 99999999999},
        {"last_visit", 99999999999}});
    if (player.IsMap()) server.Change(player.Map());
    const std::string settings = Files::TemporaryFolder() + "/settings";
    server.WriteSettings(settings);
    Files::SetSettingsFolder(settings);
    SQSettings::Forget();
    Preferences::SetInt("QV.Analytics.FlushTime", 1);    // reports arrive while the test is still at it
    CommonConfig::GetConfig(false)->buildType = "Debug"; // what ships keeps the SDK's warnings to itself
    App::Prepare();
    if (place.empty()) return;

    const bool fromStart = place == "front end";
    SceneManager::Load(fromStart ? "SpindleStartUpScene" : place);
    const bool hasArrived = fromStart ? ReachesFrontEnd() : Until([=] { return SceneManager::GetActive().GetName() == place; }, 60);
    EXPECT_TRUE(hasArrived) << "The game does not reach " << place;
    Frames(2);
}

Game::~Game()
{
    // In the first steps the game pays by itself, and the server only counts at their end.
    const bool isKept = PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->isDoneNewbieTutorial;
    if (comparesPurse && isKept && SceneManager::GetActive().GetName() == kFrontEnd && !testing::Test::HasFailure()) {
        Until([&] { return DifferencesInPurse(server.Player()).empty(); }, 3); // the last answers may be on their way
        EXPECT_EQ(DifferencesInPurse(server.Player()), "") << "on the screen / on the server";
    }
    SharedClock::LetServerKeepTime(false);
    ICMultiplayer::Reset(); // replies that nobody has read yet are not for the next test
}

bool Game::ReachesFrontEnd(double seconds)
{
    if (!Until([] { return SceneManager::GetActive().GetName() == kFrontEnd; }, seconds)) return false;
    // The scene does not wait for the roster and the progress, which come a few frames later, unless the test holds them back.
    const Ref<SpindleStartUpScene> start = SpindleStartUpScene::Instance();
    Until([&] { return !start || !(start->ShouldWaitForSSData || start->ShouldWaitForPVEData || start->ShouldWaitForPerkData); }, 0.2);
    return true;
}

void Game::Push(std::string_view shortName)
{
    const std::string name(shortName);
    UIManager::Instance()->QueuePush(name);
    auto stands = [&] {
        UIManager& stack = *UIManager::Instance();
        return stack.IsIdle() && stack.TopScreen() && stack.TopScreen()->m_PrefabShortName == name;
    };
    EXPECT_TRUE(Until(stands)) << "The screen " << name << " does not come.";
}
