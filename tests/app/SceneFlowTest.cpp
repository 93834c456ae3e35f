// Changes of scene with their covers, and what tells the player to wait.

#include "app/assets/ZQXLODManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/GotoFrontEnd.h"
#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SlideShowController.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/MapThemeData.h"
#include "core/InputLock.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/ActivityIndicator.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tests/app/StartFixture.h"

using Place = SceneFlowManager::Scene;
using Location = SceneFlowManager::ReturnLocation;
using SceneFlowTest = StartedTest;

static bool IsLoaded(const char* name)
{
    return std::ranges::any_of(SceneManager::Loaded(), [=](const Scene* scene) { return scene->GetName() == name; });
}

TEST_F(SceneFlowTest, ThereAndBackUnderTheCover)
{
    SceneFlowManager::LoadBattleScene();
    EXPECT_TRUE(SceneFlowManager::InBattleScene());
    EXPECT_EQ(SceneFlowManager::GetPreviousScene(), Place::FrontEnd);
    EXPECT_FALSE(SceneFlowManager::IsCurrentSceneLoaded());
    Frames(3);
    EXPECT_TRUE(IsLoaded("LoadingScreen"));
    EXPECT_FALSE(IsLoaded("FrontEndScene"));

    const Ref<LoadingScreenController> cover = LoadingScreenController::Instance();
    cover->SetLock(true);
    Seconds(2);
    Picture("loading_screen");
    const std::string tip = SlideShowController::Instance()->description->GetText();
    Seconds(10);
    EXPECT_NE(SlideShowController::Instance()->description->GetText(), tip);
    EXPECT_FALSE(cover->ReadyToMoveForward);
    cover->SetLock(false);

    Seconds(2);
    EXPECT_TRUE(IsLoaded("BattleScene_R50"));
    EXPECT_FALSE(SlideShowController::HasInstance());
    EXPECT_TRUE(ICWaitIndicator::Instance()->Shown()); // until the superstars make their entrance
    EXPECT_TRUE(InputLock::IsLocked());
    LoadingScreenController::HideWaitIndicator();
    Seconds(1);
    EXPECT_FALSE(cover);
    EXPECT_FALSE(InputLock::IsLocked());
    EXPECT_TRUE(SceneFlowManager::IsCurrentSceneLoaded());

    GotoFrontEnd::To(Location::MainMenu);
    GotoFrontEnd::To(Location::FactionFeud); // one is enough
    EXPECT_TRUE(ReachesHome());
    EXPECT_EQ(SceneFlowManager::GetDeepLinkJumpLocation(), Location::NotSet);
}

TEST_F(SceneFlowTest, TheCoverWaitsForWhatTheBattleNeeds)
{
    PlayerInfoScript::State().PlayerWrestlers = {PlayerInfoScript::Resources().Wrestlers[0], nullptr};
    server.Fail("content/", Fault::WithStatus(503), 100);
    SceneFlowManager::LoadBattleScene();
    ASSERT_TRUE(Until([] { return IsLoaded("BattleScene_R50"); }));
    const Ref<LoadingScreenController> cover = LoadingScreenController::Instance();
    ASSERT_TRUE(ShowsPopup("!!ERROR_LOADING_ASSETS_BODY", 30));
    EXPECT_FALSE(cover->ReadyToMoveForward);

    while (!cover->IsPreloadDone()) cover->PreloadDoneCallback();
    EXPECT_TRUE(Until([&] { return cover->ReadyToMoveForward; }));
}

TEST_F(SceneFlowTest, AReturnJumpsUnlessAnErrorWaitsForItsAnswer)
{
    const struct {
        Location asked;
        bool isDisconnected;
        Location jumped;
    } kReturns[] = {{Location::FactionBoss, false, Location::FactionBoss}, {Location::FactionFeud, true, Location::NotSet}};
    Clock::StepBy(0.1);
    for (const auto& [asked, isDisconnected, jumped] : kReturns) {
        SceneFlowManager::ClearDeepLinkLocation();
        ICDisconnectIndicator::Instance()->isShowing = isDisconnected;
        GotoFrontEnd::To(asked); // without the room that a boss would have
        Frames(3);
        ASSERT_TRUE(ReachesHome());
        EXPECT_EQ(SceneFlowManager::GetDeepLinkJumpLocation(), jumped);
    }
}

TEST_F(SceneFlowTest, TheWaitRingCountsItsShowsAndComesLate)
{
    ICWaitIndicator& ring = *ICWaitIndicator::Instance();
    ring.Show();
    Seconds(1);
    ring.ClearColorBG = true;
    ring.Hide();
    EXPECT_FALSE(ring.hidableRoot->IsActive()) << "what never came does not fade out";
    Seconds(1);
    EXPECT_FALSE(ring.ClearColorBG);
    EXPECT_FALSE(ring.hidableRoot->IsActive() || InputLock::IsLocked());

    ring.Show();
    ring.Show();
    ring.Hide();
    Seconds(1.3);
    EXPECT_TRUE(ring.hidableRoot->IsActive() && InputLock::IsLocked());
    Picture("wait_ring");
    ring.Hide();
    Seconds(0.5);
    EXPECT_FALSE(ring.hidableRoot->IsActive() || InputLock::IsLocked());

    ZQXLODManager::forceLowEndDevice = true;
    ring.ShowDarkPanelWithoutInputlock();
    ZQXLODManager::forceLowEndDevice = false;
    EXPECT_TRUE(ActivityIndicator::IsRunning());
    EXPECT_FALSE(ring.largeLoadingIcon->IsActiveItself());
    ring.HideDarkPanelWithoutInputlock(true);
    EXPECT_FALSE(ActivityIndicator::IsRunning());

    DestroyNow(&ring.GetObject()); // its loader makes another
    EXPECT_FALSE(ICWaitIndicator::Instance()->Shown());
}

TEST_F(SceneFlowTest, TheProgressDisplayAsksNowAndThen)
{
    NewLoadingUI_R43& display = *NewLoadingUI_R43::Instance();
    std::pair<std::string, float> answer{"half", 0.5f};
    display.getProgressCallback = [&](std::string& message, float& progress) { return std::tie(message, progress) = answer, true; };
    display.ShowUI();
    answer = {"", 0};
    Seconds(0.6);
    EXPECT_EQ(display.progressBarFill->GetFillAmount(), 0.5f);
    EXPECT_TRUE(display.progressBar->IsActive());
    Seconds(0.2);
    EXPECT_FALSE(display.progressBar->IsActive());
    EXPECT_EQ(display.messageLabel->GetText(), "half");
    display.HideUI();
    EXPECT_FALSE(display.getProgressCallback);
}

TEST_F(SceneFlowTest, MapThemesHaveColoursForEveryPath)
{
    const MapThemeData& theme = *MapThemeDataManager::Instance().GetData("Village");
    EXPECT_EQ(theme.CylinderPrefab, "Map/Village/Cylinder");
    EXPECT_EQ(theme.GetPathColor(MapPathType::Main), Color(1, 214 / 255.f, 64 / 255.f, 1));
    EXPECT_EQ(theme.GetPathColor(MapPathType::Sub5), Color(0, 0, 0, 1));
    EXPECT_EQ(MapThemeData::GetColorFromString("[255, 0, 255, 51]"), Color(1, 0, 1, 0.2f));
}
