#include "app/signin/UIChooseUserDataPopup.h"

#include "app/signin/DeviceIdentity.h"
#include "app/signin/LKGameCenterManager.h"
#include "app/signin/PlayGamesIdentity.h"
#include "app/signin/R41_PlayerData.h"
#include "app/startup/SpindleStartUpScene.h"
#include "app/startup/StartUpKeys.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/popups/ReadingPause.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIChooseUserDataPopup)
{
    TEMPLATE("Prefabs/frontEnd_Choose_User_Data_Popup");
    FIELDS(deviceData, serverData, logginDesc, popupTitle)
    BUTTONS(OnSelectDataOnDevice, OnSelectDataOnServer, OnConfirmSelectUserData)
    OPERATIONS(OnclickClose)
}

using LoginType = UIChooseUserDataPopup::LoginType;
using namespace StartUpKeys;

namespace {

struct Login {
    LoginType type;
    const char* name = "";                                 // for reports
    const char *choice = nullptr, *confirmation = nullptr; // the texts of both questions
    // In their place when somebody else is signed in to the device's game services.
    const char *otherChoice = nullptr, *otherConfirmation = nullptr;
};

constexpr Login kLogins[] = {
    {LoginType::FACEBOOK, "facebook", "!!R411_DAT_OVRWRT_CONF_WARN_BODYFB", "!!R411_DAT_OVRWRT_FINAL_CONF_BODYFB"},
    {LoginType::APPLE, "apple", "!!R411_DAT_OVRWRT_CONF_WARN_BODYAPPLE", "!!R411_DAT_OVRWRT_FINAL_CONF_BODYAPPLE"},
    {LoginType::GC, "game_center", "!!R493_DAT_OVRWRT_CONF_WARN_BODYGC", "!!R493_DAT_OVRWRT_FINAL_CONF_BODYGC",
        "!!R493_DAT_OVRWRT_CONF_WARN_BODYGC_GCDATA", "!!R493_DAT_OVRWRT_CONF_WARN_BODYGC_GCNEW"},
    {LoginType::GPGS, "google_play", "!!R493_DAT_OVRWRT_CONF_WARN_BODYGPGS", "!!R493_DAT_OVRWRT_FINAL_CONF_BODYGPGS",
        "!!R493_DAT_OVRWRT_CONF_WARN_BODYGPGS_GPGSDATA", "!!R493_DAT_OVRWRT_CONF_WARN_BODYGPGS_GPGSNEW"},
    {LoginType::NORVANEID, "norvane", "!!R505_DAT_OVRWRT_CONF_WARN_BODY_NORVANEID", "!!R505_DAT_OVRWRT_FINAL_CONF_BODY_NORVANEID"},
};

Login FindLogin(LoginType type)
{
    const Login* found = std::ranges::find(kLogins, type, &Login::type);
    return found == std::end(kLogins) ? Login{type} : *found;
}

bool IsGameCenter(LoginType type) { return type == LoginType::GC || type == LoginType::GPGS; }
bool HasChangedHands() { return SpindleStartUpScene::Instance()->IsCheckIDGameCenter; }
bool IsPastFirstSteps() { return NewbieModularFTUEController::IsModularFTUECompleted(); }

// The accounts of the device's previous owner no longer decide the login.
void ForgetPreviousOwner()
{
    DeviceIdentity::ForgetPreference();
    for (const char* key : {kGameCenterId, kFacebookId, kAppleId, kNorvaneId}) Preferences::Delete(key);
}

}

SignInScreen::Names UIChooseUserDataPopup::GetNames() const
{
    return {"Pop_Restore", "PopupRestoreProgress", m_step == Step::Choosing ? "restore_progress_login" : "restore_progress_switch"};
}

std::string UIChooseUserDataPopup::GetShownText() const { return logginDesc ? logginDesc->GetText() : ""; }

void UIChooseUserDataPopup::ShowConfirmPopup(const Value& userData, LoginType type)
{
    UIManager::Instance()->QueuePush(
        kShortName, New<ScreenInfo>(ScreenInfo{{"userData", userData}, {"loginType", type}}), /*showOnTop=*/true);
}

Routine UIChooseUserDataPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    static bool isFirstInProcess = true;
    if (Preferences::Has(kNotNewInstall) && std::exchange(isFirstInProcess, false))
        Preferences::SetInt(kRecoveryFlow, SpindleStartUpScene::Track_Flow_Order);

    m_parameters = info ? info : New<ScreenInfo>();
    m_type = m_parameters->TryGet<LoginType>("loginType");
    m_isNew = m_parameters->TryGet<bool>("isNew");
    ShowChoice();
    co_await UIScreen::PushRoutine(info);
}

// ---- The two questions

void UIChooseUserDataPopup::ShowChoice()
{
    m_step = Step::Choosing;
    deviceData->GetObject().SetActive(true);
    serverData->GetObject().SetActive(true);
    deviceData->PopulatePlayerData(true, nullptr, m_type);
    serverData->PopulatePlayerData(false, m_parameters->TryGet<Value>("userData"), m_type);
    popupTitle->SetText(ZQXLocalization::Get("!!R411_DAT_OVRWRT_CONF_WARN_HEADER"));
    const Login login = FindLogin(m_type);
    ShowText(login.otherChoice && HasChangedHands() && IsPastFirstSteps() ? login.otherChoice : login.choice);
    Select(m_choice);

    // Where one of the games has hardly begun, there is nothing to choose.
    if (!IsPastFirstSteps() && !HasChangedHands()) Select(Choice::Account);
    else if (HasChangedHands() && m_isNew) Select(Choice::Device);
    else return ReportLoad(m_parameters, "");
    ShowFinalQuestion(Step::OnlyConfirming);
}

void UIChooseUserDataPopup::ShowFinalQuestion(Step step)
{
    m_step = step;
    const Login login = FindLogin(m_type);
    ShowText(login.otherConfirmation && HasChangedHands() && !IsPastFirstSteps() ? login.otherConfirmation : login.confirmation);
    deviceData->GetObject().SetActive(m_choice == Choice::Device);
    serverData->GetObject().SetActive(m_choice == Choice::Account);
    ReportLoad(m_parameters, login.name);
    ReadingPause::Begin(); // the button that answers it is the one that has just chosen
}

void UIChooseUserDataPopup::ShowText(const char* key)
{
    if (key) logginDesc->SetText(ZQXLocalization::Get(key));
}

void UIChooseUserDataPopup::Select(Choice choice)
{
    m_choice = choice;
    deviceData->OnSelected(choice == Choice::Device);
    serverData->OnSelected(choice == Choice::Account);
}

void UIChooseUserDataPopup::OnConfirmSelectUserData()
{
    ReportTap("ok_button", FindLogin(m_type).name);
    if (m_step == Step::Choosing) return ShowFinalQuestion(Step::Confirming);
    Close();
    if (LinkedAccount* account = LinkedAccount::Find(m_type)) account->OnConfirmRemapOrRestoreUserData(m_choice == Choice::Device);
}

// ---- No answer

void UIChooseUserDataPopup::OnclickClose(bool isCancel)
{
    ReportTap(isCancel ? "cancel_button" : "close_button", FindLogin(m_type).name);
    if (m_step == Step::Confirming) return ShowChoice();
    Close();
    CancelLogin();
}

void UIChooseUserDataPopup::CancelLogin()
{
    if (IsGameCenter(m_type)) CancelGameCenterLogin();
    else if (LinkedAccount* account = LinkedAccount::Find(m_type)) account->Logout();
}

// The game cannot sign out of these services, so it notes whom not to ask about again. On the server nothing changes.
void UIChooseUserDataPopup::CancelGameCenterLogin()
{
    PlayGamesIdentity::Decline();
    SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
    if (!std::exchange(start.IsCheckIDGameCenter, false)) return;
    if (m_isNew) ForgetPreviousOwner();
    start.ReloadGame();
}

// A game that is left without an answer must not log in by the other account next time.
void UIChooseUserDataPopup::OnAppPause(bool)
{
    if (m_type == LoginType::FACEBOOK) Preferences::SetText(kFacebookId, "");
    if (m_type == LoginType::NORVANEID) Preferences::Delete(kNorvaneId);
}

void UIChooseUserDataPopup::OnAppQuit()
{
    if (m_type != LoginType::FACEBOOK && m_type != LoginType::APPLE && m_type != LoginType::NORVANEID) return;
    Preferences::SetText(kFacebookId, "");
    CancelLogin();
}
