#include "app/startup/LKGameCenterManager.h"

#include "app/startup/CheckLoginManager_R49.h"
#include "app/startup/CheckNewPlayerManager_R49.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/system/Preferences.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/SimplePopupController.h"
#include "ui/UIManager.h"

DESCRIBE(LKGameCenterManager) {}

static constexpr const char* kUserId = "GC_USER_ID_KEY";
static constexpr const char* kUses = "UsingGooglePlay"; // 0: the last sign-in did not work, so none begins by itself
static constexpr const char* kDeclined = "DeclineGooglePlaySignIn";

LKGameCenterManager::LKGameCenterManager() : LinkedAccountOf({LoginType::GPGS, kUserId, nullptr, nullptr}) {}

void LKGameCenterManager::OnCreated()
{
    if (!Preferences::Has(kUses)) Preferences::SetInt(kUses, 1);
    AuthenticateTheFirstTime();
}
void LKGameCenterManager::AuthenticateTheFirstTime() { Services::Get().games.Authenticate(nullptr); }

std::string LKGameCenterManager::GameCenterID() const
{
    const PlatformGames& games = Services::Get().games;
    return games.IsAuthenticated() && !games.userId.empty() && games.userId != "1000" ? "gpgs_" + games.userId : "";
}

// ---- Signing in

void LKGameCenterManager::Setup()
{
    if (Preferences::GetInt(kUses, 1) > 0) SignIn(false);
}

void LKGameCenterManager::SignIn(bool forAchievements)
{
    const std::string id = GameCenterID(), known = Preferences::GetText(kUserId);
    if (!id.empty() && !known.empty() && id != known) SpindleStartUpScene::Instance()->IsCheckIDGameCenter = true;
    m_wantsAchievements = forAchievements;
    m_isSigningIn = true;
    if (Services::Get().games.IsAuthenticated()) return OnAnswer(true);
    Services::Get().games.Authenticate(Bind(this, &LKGameCenterManager::OnAnswer));
    if (forAchievements) StartRoutine(TimeOut());
}

Routine LKGameCenterManager::TimeOut()
{
    co_await Seconds(MiscParams::Instance().GPGSSignInTimeOut);
    if (m_isSigningIn) OnAnswer(false);
}

void LKGameCenterManager::OnAnswer(bool success)
{
    m_isSigningIn = false;
    Preferences::SetInt(kUses, success);
    TFUtils::SavePlayerPrefs();
    if (success) Link();
    if (!std::exchange(m_wantsAchievements, false)) return;
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Hide();
    if (success) Services::Get().games.ShowAchievements();
    else ShowNotLoggedInPrompt();
}

void LKGameCenterManager::ShowAchievementsUI()
{
    if (Services::Get().games.IsAuthenticated()) return Services::Get().games.ShowAchievements();
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->Show();
    SignIn(true);
}

void LKGameCenterManager::ShowNotLoggedInPrompt()
{
    const std::string platform = ZQXLocalization::Get("!!GOOGLE_PLAY");
    if (SimplePopupController::HasInstance())
        SimplePopupController::Instance()->ShowMessage(Format(ZQXLocalization::Get("!!ACHIEVEMENTS_NOT_LOGGED_IN_TITLE"), platform),
                                                       Format(ZQXLocalization::Get("!!ACHIEVEMENTS_NOT_LOGGED_IN_BODY"), platform));
    if (!Preferences::Has(kDeclined)) Preferences::SetInt(kDeclined, 1);
}

// ---- The account

void LKGameCenterManager::OnChecked(const Value& record)
{
    if (TFUtils::LoadBool(record, "connected", false)) SpindleStartUpScene::Instance()->IsCheckIDGameCenter = true;
}

void LKGameCenterManager::OnNewIdentity()
{
    if (SpindleStartUpScene::Instance()->IsCheckIDGameCenter) return QueueChoice(m_record, true);
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) return;
    Preferences::SetText(kUserId, GameCenterID());
    Connect();
}

void LKGameCenterManager::ShowPromptDialog()
{
    if (const auto chooser = UIManager::Instance()->GetScreen<CheckLoginManager_R49>()) UIManager::Instance()->DestroyScreenImmediate(chooser);
    QueueChoice(m_record, false);
}

void LKGameCenterManager::QueueChoice(const Value& record, bool isNew)
{
    const bool isInTutorial = TutorialController::HasInstance() && TutorialController::Instance()->IsAnyTutorialActive();
    const bool isAsked = UIManager::Instance()->GetScreen<CheckNewPlayerManager_R49>() || NewbieModularFTUEController::IsModularFTUECompleted();
    if (isInTutorial || !isAsked) return;
    UIManager::Instance()->QueuePush("frontEnd_Choose_User_Data_Popup",
        New<ScreenInfo>(ScreenInfo{{"userData", record}, {"loginType", LoginType::GPGS}, {"isNew", isNew}}));
}

void LKGameCenterManager::OnConfirmRemapOrRestoreUserData(bool keepsDevice)
{
    if (!keepsDevice) {
        Preferences::SetText(kUserId, GameCenterID());
        return OnConfirmLoadLinkedAccount();
    }
    if (SpindleStartUpScene::Instance()->IsCheckIDGameCenter) return SpindleStartUpScene::Instance()->ReloadGame();
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) return;
    Preferences::SetText(kUserId, GameCenterID());
    OnConfirmOverrideLinkedAccount();
}
