#include "app/startup/LKGameCenterManager.h"

#include "app/startup/CheckLoginManager_R49.h"
#include "app/startup/CheckNewPlayerManager_R49.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "app/startup/UIChooseUserDataPopup.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/SimplePopupController.h"
#include "ui/UIManager.h"

DESCRIBE(LKGameCenterManager) {}

static constexpr const char* kSignsIn = "UsingGooglePlay"; // 0: the last sign-in did not work, so none begins by itself
static constexpr const char* kDeclined = "DeclineGooglePlaySignIn";
static constexpr const char* kNobody = "1000"; // the id that the services give when they know no player

static PlatformGames& Games() { return Services::Get().games; }
static SpindleStartUpScene& StartUp() { return *SpindleStartUpScene::Instance(); }
static void StoreIdentity() { Preferences::SetText(StartUpKeys::kGameCenterId, LKGameCenterManager::GameCenterID()); }

LKGameCenterManager::LKGameCenterManager()
    : LinkedAccountOf({.type = LoginType::GPGS, .preference = StartUpKeys::kGameCenterId, .sendsAdId = true})
{
}

void LKGameCenterManager::OnCreated()
{
    if (!Preferences::Has(kSignsIn)) Preferences::SetInt(kSignsIn, 1);
    AuthenticateTheFirstTime();
}

bool LKGameCenterManager::IsSignedIn() { return Games().IsAuthenticated(); }
std::string LKGameCenterManager::GameCenterID() { return IsSignedIn() && Games().userId != kNobody ? "gpgs_" + Games().userId : ""; }

bool LKGameCenterManager::HasChangedHands()
{
    const std::string id = GameCenterID(), stored = Preferences::GetText(StartUpKeys::kGameCenterId);
    return !id.empty() && !stored.empty() && id != stored;
}

// ---- Signing in

void LKGameCenterManager::AuthenticateTheFirstTime() { Games().Authenticate(nullptr); }
void LKGameCenterManager::Setup() { StartRoutine(SignInNextFrame()); }

Routine LKGameCenterManager::SignInNextFrame()
{
    co_await NextFrame();
    if (Preferences::GetInt(kSignsIn, 1) > 0) Init();
}

void LKGameCenterManager::Listen(const Callback<bool>& listener)
{
    OnLoginResponse -= listener;
    OnLoginResponse += listener;
}

void LKGameCenterManager::SignIn(bool forAchievements)
{
    if (HasChangedHands()) StartUp().IsCheckIDGameCenter = true;
    Listen(Bind(this, &LKGameCenterManager::OnSignInGameCenterCallback));
    if (IsSignedIn()) return OnLoginResponse(true);
    if (forAchievements && !m_timeOut) m_timeOut = StartRoutine(CancelAuthen());
    Games().Authenticate(Bind(this, &LKGameCenterManager::UserAuthenticatedCallback));
}

// The player waits behind the ring. An answer that comes later still counts.
Routine LKGameCenterManager::CancelAuthen()
{
    co_await Seconds(MiscParams::Instance().GPGSSignInTimeOut);
    UserAuthenticatedCallback(false);
}

void LKGameCenterManager::UserAuthenticatedCallback(bool success)
{
    Preferences::SetInt(kSignsIn, success);
    TFUtils::SavePlayerPrefs();
    m_timeOut.Stop();
    if (OnLoginResponse.HasListeners()) OnLoginResponse(success);
    else Preferences::SetInt(kDeclined, 1);
}

void LKGameCenterManager::OnSignInGameCenterCallback(bool success)
{
    if (success) AskServer();
}

bool LKGameCenterManager::SignOut()
{
    if (IsSignedIn()) TFUtils::SavePlayerPrefs();
    return IsSignedIn();
}

// ---- Achievements

void LKGameCenterManager::ShowAchievementsUI()
{
    if (IsSignedIn()) return Games().ShowAchievements();
    Listen(Bind(this, &LKGameCenterManager::OnSignInShowAchievements));
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Show();
    SignIn(true);
}

void LKGameCenterManager::OnSignInShowAchievements(bool success)
{
    OnLoginResponse -= Bind(this, &LKGameCenterManager::OnSignInShowAchievements);
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Hide();
    if (success) Games().ShowAchievements();
    else ShowNotLoggedInPrompt();
}

void LKGameCenterManager::ShowNotLoggedInPrompt()
{
    const std::string platform = ZQXLocalization::Get(TFUtils::GetIOSInt() > 0 ? "!!GAME_CENTER" : "!!GOOGLE_PLAY");
    const std::string title = Format(ZQXLocalization::Get("!!ACHIEVEMENTS_NOT_LOGGED_IN_TITLE"), platform);
    const std::string body = Format(ZQXLocalization::Get("!!ACHIEVEMENTS_NOT_LOGGED_IN_BODY"), platform);
    if (SimplePopupController::HasInstance()) SimplePopupController::Instance()->ShowMessage(title, body);
    Preferences::SetInt(kDeclined, 1);
}

// ---- The account

bool LKGameCenterManager::ReadCheck(const Value& record)
{
    if (!LinkedAccount::ReadCheck(record)) return false;
    if (TFUtils::LoadBool(record, "connected", false)) StartUp().IsCheckIDGameCenter = true; // this account has another such link
    return true;
}

void LKGameCenterManager::OnNewIdentity()
{
    if (StartUp().IsCheckIDGameCenter) {
        StartRoutine(QueueChoice(true));
    } else if (NewbieModularFTUEController::IsModularFTUECompleted()) {
        StoreIdentity();
        Connect();
    }
}

void LKGameCenterManager::ShowPromptDialog()
{
    UIManager& screens = *UIManager::Instance();
    if (const Ref<UIScreen> chooser = screens.GetScreen<CheckLoginManager_R49>()) screens.DestroyScreenImmediate(chooser);
    StartRoutine(QueueChoice(false));
}

// Nobody has asked for this sign-in, so its question waits for a moment at which it does not disturb.
Routine LKGameCenterManager::QueueChoice(bool isNew)
{
    while (!UIManager::Instance()->TopScreen()) co_await NextFrame(); // the first screen of the start would cover it
    UIManager& screens = *UIManager::Instance();
    const bool hasTutorials = TutorialController::HasInstance();
    if (hasTutorials && TutorialController::Instance()->IsAnyTutorialActive()) co_return;
    const bool isInFirstSteps = !screens.GetScreen<CheckNewPlayerManager_R49>() && !NewbieModularFTUEController::IsModularFTUECompleted();
    if (isInFirstSteps && (isNew || hasTutorials)) co_return;
    screens.QueuePush(UIChooseUserDataPopup::kShortName,
        New<ScreenInfo>(ScreenInfo{{"userData", m_record}, {"loginType", LoginType::GPGS}, {"isNew", isNew}}));
}

void LKGameCenterManager::OnConfirmRemapOrRestoreUserData(bool isRemap)
{
    if (!isRemap) return OnConfirmLoadLinkedAccount();
    if (StartUp().IsCheckIDGameCenter) return StartUp().ReloadGame();
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) return;
    StoreIdentity();
    OnConfirmOverrideLinkedAccount();
}

void LKGameCenterManager::OnRemapAnswered(bool isLinked)
{
    if (!isLinked) ForgetIdentity();
}

// The stored identity decides the next login, so it changes only when the server has agreed.
void LKGameCenterManager::OnRestoreAnswered(bool isRestored)
{
    if (isRestored) StoreIdentity();
}

void LKGameCenterManager::UnlinkGameCenter(Callback<> done)
{
    Disconnect(GameCenterID(), LoginType::GC, std::move(done)); // the server wants this type here, whatever the link has
}
