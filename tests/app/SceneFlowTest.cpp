// Changes of scene with their covers, and what tells the player to wait.

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXSceneManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/GotoFrontEnd.h"
#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SceneFade.h"
#include "app/startup/SlideShowController.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/TemplateLoaders.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/MapThemeData.h"
#include "core/InputLock.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/system/ActivityIndicator.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "tests/app/StartFixture.h"
#include "tests/support/Picture.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/stack/GlobalBGScreenFadeController.h"

using Place = SceneFlowManager::Scene;
using Location = SceneFlowManager::ReturnLocation;
using SceneFlowTest = StartedTest;

static bool IsLoaded(const char* name)
{
    return std::ranges::any_of(SceneManager::Loaded(), [=](const Scene* scene) { return scene->GetName() == name; });
}

TEST_F(SceneFlowTest, ThereAndBackUnderTheCover)
{
    EXPECT_TRUE(SceneFlowManager::IsCurrentSceneLoaded());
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

    // From the last tip until the superstars make their entrance.
    EXPECT_TRUE(Until([] { return ICWaitIndicator::Instance()->Shown() && InputLock::IsLocked(); }, 2));
    EXPECT_TRUE(IsLoaded("BattleScene_R50"));
    Seconds(2);
    EXPECT_FALSE(SlideShowController::HasInstance());
    Seconds(1); // the superstars' entrance lifts the cover
    EXPECT_FALSE(cover);
    EXPECT_FALSE(InputLock::IsLocked());
    EXPECT_TRUE(SceneFlowManager::IsCurrentSceneLoaded());

    GotoFrontEnd::To(Location::MainMenu);
    GotoFrontEnd::To(Location::FactionFeud); // one is enough
    EXPECT_TRUE(ReachesHome());
    EXPECT_EQ(SceneFlowManager::GetDeepLinkJumpLocation(), Location::NotSet);

    DestroyNow(&ZQXSceneManager::Instance()->GetObject());
    EXPECT_FALSE(SceneFlowManager::IsCurrentSceneLoaded()) << "nobody can tell without the loader";
}

// The mean difference of a pixel's colours, from 0 to 1.
static float Difference(const Texture& one, const Texture& other)
{
    float sum = 0;
    int count = 0;
    for (int y = 0; y < one.GetHeight(); y += 4)
        for (int x = 0; x < one.GetWidth(); x += 4, count += 3) {
            const Color a = one.GetPixel(x, y), b = other.GetPixel(x, y);
            sum += std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b);
        }
    return sum / float(count);
}

TEST_F(SceneFlowTest, SLOW_ScenesFadeIntoEachOther)
{
    const struct {
        std::string name;
        void (*begin)();
        double seconds;
    } kChanges[] = {
        {"to_battle", [] { SceneFlowManager::LoadBattleScene(); }, 1.5},
        {"to_home", [] { GotoFrontEnd::To(Location::MainMenu); }, 2},
        {"reload", [] { StartUp().ReloadGame(); }, 2},
    };
    const int width = App::Width(), height = App::Height();
    App::SetSize(180, 320); // every frame is drawn
    SceneFade::runsWithoutWindow = true;
    for (const auto& change : kChanges) {
        Seconds(1);
        Ptr<Texture> last = Screen::Capture();
        change.begin();
        for (int frame = 0; frame < change.seconds * 60; ++frame) {
            Frames(1);
            const Ptr<Texture> picture = Screen::Capture();
            EXPECT_LT(Difference(*last, *picture), 0.03) << change.name << " jumps in frame " << frame;
            KeepPicture(change.name + "_" + std::to_string(1000 + frame));
            last = picture;
        }
        EXPECT_FALSE(FindFirst<SceneFade>());
    }
    SceneFade::runsWithoutWindow = false;
    App::SetSize(width, height);
}

TEST_F(SceneFlowTest, AReturnDuringAnotherChangeHoldsItsOwnCover)
{
    SceneFlowManager::LoadBattleScene();
    Frames(3);
    GotoFrontEnd::To(Location::MainMenu);
    Frames(3);
    EXPECT_TRUE(LoadingScreenController::Instance()->mIsLocked);
    EXPECT_TRUE(ReachesHome());
}

TEST_F(SceneFlowTest, TheSystemsDialogClosesWithTheNextSceneAlsoAfterAReload)
{
    ASSERT_TRUE(ReloadsToHome());
    ZQXSceneManager& scenes = *ZQXSceneManager::Instance();
    scenes.ShowProgressDialog();
    scenes.hideBusyIconWhenLevelLoaded = true;
    SceneFlowManager::LoadBattleScene();
    Frames(2);
    EXPECT_FALSE(scenes.progressDialogShown());
}

TEST_F(SceneFlowTest, TheSharedBackgroundAndTheCanvasOfEffectsCanBeSeen)
{
    const Ref<SceneObject> effect = ParticleCanvasController::Instance()->SpawnVFX(&SceneObject::MakeUI("Spark"));
    EXPECT_TRUE(effect->GetComponentAbove<Canvas>()->IsComponentRunning());

    GlobalBGScreenFadeController& fader = *GlobalBGScreenFadeController::Instance();
    const Ref<Image> background = fader.GetComponentBelow<Image>();
    EXPECT_TRUE(background->GetComponentAbove<Canvas>()->IsComponentRunning());
    const Color bright = background->GetColor();
    std::optional<Color> darkest;
    fader.DarkenPanel([&] { darkest = background->GetColor(); }, 0.2f, /*isVipBackground=*/false);
    Seconds(1);
    EXPECT_EQ(darkest, Color(0, 0, 0));
    EXPECT_EQ(background->GetColor(), bright);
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
        const char* screen; // whoever is in no faction is welcomed there first
    } kReturns[] = {
        {Location::FactionBoss, false, "frontEnd_faction_welcome_prompt"}, {Location::FactionFeud, true, "frontEnd_main_menu_root"}};
    Clock::StepBy(0.1);
    for (const auto& [asked, isDisconnected, screen] : kReturns) {
        SceneFlowManager::ClearDeepLinkLocation();
        ICDisconnectIndicator::Instance()->isShowing = isDisconnected;
        GotoFrontEnd::To(asked); // without the room that a boss would have
        Frames(3);
        ASSERT_TRUE(ShowsScreen(screen));
        EXPECT_EQ(SceneFlowManager::GetDeepLinkJumpLocation(), Location::NotSet) << "nobody jumps twice";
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

    for (const bool locks : {true, false}) // a question stands in front of what the ring waits for
        for (const bool endsMeanwhile : {false, true}) {
            const InputLock::Hold other;
            if (locks) ring.Show();
            else ring.ShowInstant(false);
            ring.Lift();
            EXPECT_FALSE(ring.Shown());
            EXPECT_EQ(InputLock::lockInputCount(), 1);
            if (endsMeanwhile) ring.Hide(locks);
            ring.PutBack();
            EXPECT_EQ(ring.Shown(), !endsMeanwhile);
            EXPECT_EQ(InputLock::lockInputCount(), !endsMeanwhile && locks ? 2 : 1);
            if (!endsMeanwhile) ring.Hide(locks);
            EXPECT_EQ(InputLock::lockInputCount(), 1);
        }
    EXPECT_FALSE(ring.Shown() || InputLock::IsLocked());

    ring.isHideLoading = true; // as a slide show does
    ring.Show();
    Seconds(1.3);
    EXPECT_TRUE(ring.Shown() && InputLock::IsLocked());
    EXPECT_FALSE(ring.hidableRoot->IsActive());
    ring.Hide();
    ring.isHideLoading = false;

    SceneFlowManager::SetFirstCurrentScene(Place::Battle);
    ring.Show();
    EXPECT_TRUE(ring.hidableRoot->IsActive()) << "a battle does not wait";
    ring.HideButUI();
    Seconds(0.5);
    EXPECT_TRUE(ring.hidableRoot->IsActive() && !ring.Shown() && !InputLock::IsLocked());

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

TEST(ProgressDisplay, AsksFromItsStartWithoutBeingShown)
{
    Game game;
    SceneObject::Make("Loader").AddComponent<LoadingProgressUILoader>();
    NewLoadingUI_R43& display = *NewLoadingUI_R43::Instance();
    display.getProgressCallback = [](std::string&, float& progress) { return progress = 0.25f, true; };
    game.Seconds(0.8);
    EXPECT_FALSE(display.messageLabel->GetText().empty());
    EXPECT_EQ(display.progressBarFill->GetFillAmount(), 0.25f);
}

TEST_F(SceneFlowTest, MapThemesHaveColoursForEveryPath)
{
    const MapThemeData& theme = *MapThemeDataManager::Instance().GetData("Village");
    EXPECT_EQ(theme.CylinderPrefab, "Map/Village/Cylinder");
    EXPECT_EQ(theme.GetPathColor(MapPathType::Main), Color(1, 214 / 255.f, 64 / 255.f, 1));
    EXPECT_EQ(theme.GetPathColor(MapPathType::Sub5), Color(0, 0, 0, 1));
    EXPECT_EQ(MapThemeData::GetColorFromString("[255, 0, 255, 51]"), Color(1, 0, 1, 0.2f));
}
