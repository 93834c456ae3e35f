/*
 * Drives the game through its start as a player would meet it and tells a test how far it has
 * come. Begin loads the start-up scene, and the waiting methods then let the game run until a
 * condition on its static state holds. They end in Comes, which turns a wait in vain into a
 * message with the scene, the screen, the popup and the unfinished steps. AnswerPopup needs a
 * popup on the screen and leaves the next wait to its caller.
 */
#include "tests/app/StartFixture.h"

#include "app/home/MainMenuController.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/ui/Text.h"
#include "net/ICMultiplayer.h"
#include "tests/support/Picture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

Start::~Start()
{
    // These are meant to outlive a reload.
    GameConstants::norvaneSDKInited = GameConstants::isReloadingGame = false;
}

SpindleStartUpScene& Start::StartUp() { return *SpindleStartUpScene::Instance(); }
SpindleSessionManager& Start::Session() { return *SpindleSessionManager::Instance(); }

static std::string TopScreen()
{
    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    return top ? top->m_PrefabShortName : "";
}

bool Start::IsAtHome()
{
    const Ref<LoadingAnimPanelController> cover = LoadingAnimPanelController::Instance();
    // A cover that does not exist yet counts as covering, so the first frames of a start are not
    // taken for the home. The loading screen covers by merely existing.
    const bool isCovered = !cover || cover->Showing() || LoadingScreenController::HasInstance();
    return !GameConstants::isReloadingGame && !isCovered && TopScreen() == "frontEnd_main_menu_root" && !InputLock::IsLocked();
}

bool Start::IsAsked()
{
    const Ref<SimplePopupController> popups = SimplePopupController::Instance();
    return popups && popups->GetPopupPriority() != SimplePopupController::PopupPriority::None;
}

std::string Start::PopupBody() { return IsAsked() ? SimplePopupController::Instance()->currentPopupData()->Body : ""; }

void Start::AnswerPopup()
{
    // The popup data is used without a check, so a caller makes sure of IsAsked first. Only a
    // Prompt is answered with Yes.
    const bool isQuestion = SimplePopupController::Instance()->currentPopupData()->type == SimplePopupController::PopupType::Prompt;
    Seconds(0.5); // while it comes in
    Press(isQuestion ? "Yes" : "Ok");
    Seconds(0.5);
}

void Start::Begin()
{
    GameConstants::norvaneSDKInited = false;
    SceneManager::Load("SpindleStartUpScene");
    Frames(1);
}

void Start::BeginAgain()
{
    QuitGame();
    ICMultiplayer::Reset();
    App::Prepare();
    Begin();
}

testing::AssertionResult Start::Comes(const std::function<bool()>& condition, double seconds)
{
    if (Until(condition, seconds)) return testing::AssertionSuccess();
    return testing::AssertionFailure() << "scene " << SceneManager::GetActive().GetName() << ", screen '" << TopScreen() << "', popup '"
                                       << PopupBody() << "', input locks " << InputLock::lockInputCount() << ", unfinished "
                                       << SpindleStartUpScene::GetAllUnfinishLoadingState();
}

testing::AssertionResult Start::ReachesHome(double seconds) { return Comes(IsAtHome, seconds); }

testing::AssertionResult Start::ReloadsToHome()
{
    StartUp().ReloadGame();
    return ReachesHome();
}

testing::AssertionResult Start::ComesBackToHome()
{
    // Without this wait the home that is about to be left would count as reached.
    if (!Until([] { return GameConstants::isReloadingGame || StartUp().SentStartupTime; }))
        return testing::AssertionFailure() << "no reload";
    return ReachesHome();
}

// A text with places for values counts by its beginning.
testing::AssertionResult Start::ShowsPopup(const char* bodyKey, double seconds)
{
    const auto isShown = [=] {
        const std::string text = ZQXLocalization::Get(bodyKey);
        // A key without a text comes back as itself and must not match. Of a text such as "Wait
        // {0} s" only "Wait " is compared; without a brace find gives npos and the whole text
        // counts.
        return text != bodyKey && PopupBody().starts_with(text.substr(0, text.find('{')));
    };
    return Comes(isShown, seconds);
}

testing::AssertionResult Start::ShowsScreen(const char* shortName)
{
    return Comes([=] { return TopScreen() == shortName && UIManager::Instance()->IsIdle(); }, 10);
}

void Start::Picture(const std::string& name)
{
    // Without pictures the half second is not spent either.
    if (!ArePicturesWanted()) return;
    Seconds(0.5);
    KeepPicture(name);
}
