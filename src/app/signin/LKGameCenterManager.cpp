#include "app/signin/LKGameCenterManager.h"

#include "app/signin/CheckLoginManager_R49.h"
#include "app/signin/CheckNewPlayerManager_R49.h"
#include "app/signin/PlayGamesIdentity.h"
#include "app/signin/UIChooseUserDataPopup.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(LKGameCenterManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

static constexpr const char* kSignsIn = "UsingGooglePlay"; // 0: the last sign-in did not work, so none begins by itself

static SpindleStartUpScene& StartUp() { return *SpindleStartUpScene::Instance(); }
static bool IsPastFirstSteps() { return NewbieModularFTUEController::IsModularFTUECompleted(); }

LKGameCenterManager::LKGameCenterManager() : LinkedAccount({LoginType::GPGS, "!!GOOGLE_PLAY", StartUpKeys::kGameCenterId}) {}

Ref<LKGameCenterManager> LKGameCenterManager::Instance()
{
    return As<LKGameCenterManager>(GetInstance(true, &ClassOf<LKGameCenterManager>()));
}

void LKGameCenterManager::OnCreated()
{
    ZQXGameCenterManager::OnCreated();
    if (!Preferences::Has(kSignsIn)) Preferences::SetInt(kSignsIn, 1);
    AuthenticateTheFirstTime();
}

// ---- Signing in

void LKGameCenterManager::Setup() { StartRoutine(SignInNextFrame()); }

Routine LKGameCenterManager::SignInNextFrame()
{
    co_await NextFrame();
    if (Preferences::GetInt(kSignsIn, 1) > 0) Init();
}

void LKGameCenterManager::UserAuthenticatedCallback(bool success)
{
    Preferences::SetInt(kSignsIn, success);
    TFUtils::SavePlayerPrefs();
    ZQXGameCenterManager::UserAuthenticatedCallback(success);
}

void LKGameCenterManager::LoginCallback(bool success)
{
    if (success && !PlayGamesIdentity::IsDeclined()) AskServer();
}

bool LKGameCenterManager::SignOut()
{
    const bool isSignedIn = ZQXGameCenterManager::SignOut();
    if (isSignedIn) TFUtils::SavePlayerPrefs();
    return isSignedIn;
}

// ---- Achievements

void LKGameCenterManager::ShowAchievementsUI()
{
    if (IsSignedIn()) return Services::Get().games.ShowAchievements();
    if (IsIPhone()) return ShowNotLoggedInPrompt(); // there the game cannot begin a sign-in
    ListenOnce(Bind(this, &LKGameCenterManager::OnSignInShowAchievements));
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Show();
    SignIn(true);
}

void LKGameCenterManager::OnSignInShowAchievements(bool success)
{
    OnLoginResponse -= Bind(this, &LKGameCenterManager::OnSignInShowAchievements);
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Hide();
    if (success) Services::Get().games.ShowAchievements();
    else ShowNotLoggedInPrompt();
}

void LKGameCenterManager::ShowNotLoggedInPrompt()
{
    const std::string platform = ZQXLocalization::Get(IsIPhone() ? "!!GAME_CENTER" : "!!GOOGLE_PLAY");
    const std::string title = ZQXLocalization::Fill("!!ACHIEVEMENTS_NOT_LOGGED_IN_TITLE", platform);
    const std::string body = ZQXLocalization::Fill("!!ACHIEVEMENTS_NOT_LOGGED_IN_BODY", platform);
    if (SimplePopupController::HasInstance()) SimplePopupController::Instance()->ShowMessage(title, body);
    NoteDeclined();
}

// ---- Whose identity is it?

bool LKGameCenterManager::ReadCheck(const Value& record)
{
    if (TFUtils::LoadBool(record, "connected", false)) StartUp().IsCheckIDGameCenter = true; // this account has another such link
    return true;
}

void LKGameCenterManager::OnNewIdentity()
{
    m_isNew = true;
    if (StartUp().IsCheckIDGameCenter) StartRoutine(QueueChoice(true));
    else if (IsPastFirstSteps()) Connect();
}

void LKGameCenterManager::ShowPromptDialog()
{
    m_isNew = false;
    UIManager& screens = *UIManager::Instance();
    if (const Ref<UIScreen> chooser = screens.GetScreen<CheckLoginManager_R49>()) screens.DestroyScreenImmediate(chooser);
    StartRoutine(QueueChoice(false));
}

// Nobody has asked for this sign-in, so its question comes only at a moment at which it does not disturb.
Routine LKGameCenterManager::QueueChoice(bool isNew)
{
    while (!UIManager::Instance()->TopScreen()) co_await NextFrame(); // the first screen of the start would cover it
    UIManager& screens = *UIManager::Instance();
    const bool hasTutorials = TutorialController::HasInstance();
    if (hasTutorials && TutorialController::Instance()->IsAnyTutorialActive()) co_return;
    const bool isInFirstSteps = !screens.GetScreen<CheckNewPlayerManager_R49>() && !IsPastFirstSteps();
    if (isInFirstSteps && (isNew || hasTutorials)) co_return;
    screens.QueuePush(UIChooseUserDataPopup::kShortName,
        New<ScreenInfo>(ScreenInfo{{"userData", m_record}, {"loginType", LoginType::GPGS}, {"isNew", isNew}}));
}

// ---- The link. The stored identity decides the next login, so it changes only when the server has agreed.

void LKGameCenterManager::AuthGameCenter()
{
    Session().AuthGameCenter(GameCenterID(), LoginType::GPGS, GetAccessToken(), Bind(this, &LKGameCenterManager::AuthGameCenterCallback));
}

void LKGameCenterManager::AuthGameCenterCallback(const Value&, int status)
{
    if (status == kNoReply) return;
    if (status == kAgreed) PlayGamesIdentity::Store();
    ReloadIfChangedHands();
}

// The answer must last: had the link stayed as it was, the next start would ask again.
void LKGameCenterManager::OnConfirmRemapOrRestoreUserData(bool isRemap)
{
    if (!isRemap) OnConfirmLoadLinkedAccount();
    else if (!StartUp().IsCheckIDGameCenter && !IsPastFirstSteps()) return;
    else if (m_isNew) Connect();
    else OnConfirmOverrideLinkedAccount();
}

void LKGameCenterManager::OnConfirmOverrideLinkedAccount()
{
    const std::string adId = IsPastFirstSteps() ? SpindleLoadingUtils::GetAdId().value_or("") : "";
    const auto onReply = WithData(Bind(this, &LKGameCenterManager::RemapAuthGameCenterCallback));
    Session().RemapAuthGameCenter(GameCenterID(), LoginType::GPGS, GetAccessToken(), onReply, adId);
}

void LKGameCenterManager::RemapAuthGameCenterCallback(const Value& data)
{
    if (data) PlayGamesIdentity::Store();
    else ForgetIdentity();
    ReloadIfChangedHands();
}

void LKGameCenterManager::ReloadIfChangedHands()
{
    if (std::exchange(StartUp().IsCheckIDGameCenter, false)) StartUp().ReloadGame();
}

void LKGameCenterManager::OnRestoreAnswered(bool isRestored)
{
    if (isRestored) PlayGamesIdentity::Store();
}

void LKGameCenterManager::UnlinkGameCenter(Callback<> done)
{
    if (!Session().IsLoggedin()) return done();
    const auto tryAgain = [done](LKGameCenterManager& self) { self.UnlinkGameCenter(done); };
    Session().DisconnectAuthGameCenter(GameCenterID(), IfUnlinked(done, Bind(this, tryAgain)));
}
