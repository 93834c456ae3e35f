#include "app/home/MainMenuController.h"
#include "app/startup/GotoFrontEnd.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/SlideShowController.h"
#include "core/InputLock.h"
#include "engine/scene/Scene.h"
#include "tests/support/Game.h"

using Scene_ = SceneFlowManager::Scene;

static bool IsLoaded(const char* name)
{
    return std::ranges::any_of(SceneManager::Loaded(), [=](const Scene* scene) { return scene->GetName() == name; });
}

// To a battle and back, each time under the cover of the loading screen.
TEST(SceneFlow, ThereAndBack)
{
    Game game("SpindleStartUpScene");
    ASSERT_TRUE(game.Until([] { return IsLoaded("FrontEndScene"); }));
    game.Frames(30);

    SceneFlowManager::LoadBattleScene();
    EXPECT_TRUE(SceneFlowManager::InBattleScene());
    EXPECT_EQ(SceneFlowManager::GetPreviousScene(), Scene_::FrontEnd);
    EXPECT_FALSE(SceneFlowManager::IsCurrentSceneLoaded());
    game.Frames(3);
    EXPECT_TRUE(IsLoaded("LoadingScreen"));
    EXPECT_FALSE(IsLoaded("FrontEndScene"));
    game.Seconds(1);
    EXPECT_TRUE(SlideShowController::HasInstance());
    ASSERT_TRUE(game.Until([] { return IsLoaded("BattleScene_R50") && LoadingScreenController::Instance()->ReadyToMoveForward; }));
    EXPECT_TRUE(ICWaitIndicator::Instance()->Shown());
    EXPECT_TRUE(InputLock::IsLocked());
    game.Seconds(2);
    EXPECT_FALSE(SlideShowController::HasInstance());
    EXPECT_TRUE(LoadingScreenController::HasInstance()); // until the superstars make their entrance
    LoadingScreenController::HideWaitIndicator();
    game.Seconds(1);
    EXPECT_FALSE(LoadingScreenController::HasInstance());
    EXPECT_FALSE(InputLock::IsLocked());
    EXPECT_TRUE(SceneFlowManager::IsCurrentSceneLoaded());

    GotoFrontEnd::To(SceneFlowManager::ReturnLocation::MainMenu);
    GotoFrontEnd::To(SceneFlowManager::ReturnLocation::Pvp); // one is enough
    ASSERT_TRUE(game.Until([] { return IsLoaded("FrontEndScene"); }));
    game.Seconds(6); // at most, until the home is populated
    EXPECT_FALSE(LoadingScreenController::HasInstance());
    EXPECT_FALSE(InputLock::IsLocked());
}
