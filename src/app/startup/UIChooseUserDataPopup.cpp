/*
 * Runs the dialogue that settles which of two games survives a login. PushRoutine takes the
 * account's data and login type from the screen info, and ShowChoice fills both cards or goes
 * straight to the final question. A confirmed final question closes the popup and hands the
 * decision to the LinkedAccount of that type; leaving undoes the login through CancelLogin. The
 * flags m_isFinal and m_isOnlyStep decide what the confirm, cancel and close buttons do, and the
 * IsCheckIDGameCenter flag of the start scene alters texts, preselection and cancelling.
 */
#include "app/startup/UIChooseUserDataPopup.h"

#include "app/startup/LinkedAccount.h"
#include "app/startup/R41_PlayerData.h"
#include "app/startup/SignInReport.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/UIManager.h"

DESCRIBE(UIChooseUserDataPopup)
{
    TEMPLATE("Prefabs/frontEnd_Choose_User_Data_Popup");
    FIELDS(deviceData, serverData, logginDesc, popupTitle)
    BUTTONS(OnSelectDataOnDevice, OnSelectDataOnServer, OnConfirmSelectUserData, OnClickCancel, OnclickClose)
}

using LoginType = UIChooseUserDataPopup::LoginType;

static constexpr SignInScreen kChoice{"Pop_Restore", "PopupRestoreProgress", "restore_progress_login"};
static constexpr SignInScreen kFinal{"Pop_Restore", "PopupRestoreProgress", "restore_progress_switch"};

static bool IsGameCenter(LoginType type) { return type == LoginType::GC || type == LoginType::GPGS; }

struct Login {
    LoginType type;
    const char *name, *choice, *last; // for reports; the texts of both questions
    const char *otherPlayer, *otherNewPlayer; // when somebody else is signed in to the device's game services
};
static constexpr Login kLogins[] = {
    {LoginType::FACEBOOK, "facebook", "!!R411_DAT_OVRWRT_CONF_WARN_BODYFB", "!!R411_DAT_OVRWRT_FINAL_CONF_BODYFB", nullptr, nullptr},
    {LoginType::APPLE, "apple", "!!R411_DAT_OVRWRT_CONF_WARN_BODYAPPLE", "!!R411_DAT_OVRWRT_FINAL_CONF_BODYAPPLE", nullptr, nullptr},
    {LoginType::GC, "game_center", "!!R493_DAT_OVRWRT_CONF_WARN_BODYGC", "!!R493_DAT_OVRWRT_FINAL_CONF_BODYGC", "!!R493_DAT_OVRWRT_CONF_WARN_BODYGC_GCDATA",
     "!!R493_DAT_OVRWRT_CONF_WARN_BODYGC_GCNEW"},
    {LoginType::GPGS, "google_play", "!!R493_DAT_OVRWRT_CONF_WARN_BODYGPGS", "!!R493_DAT_OVRWRT_FINAL_CONF_BODYGPGS",
     "!!R493_DAT_OVRWRT_CONF_WARN_BODYGPGS_GPGSDATA", "!!R493_DAT_OVRWRT_CONF_WARN_BODYGPGS_GPGSNEW"},
    {LoginType::NORVANEID, "norvane", "!!R505_DAT_OVRWRT_CONF_WARN_BODY_NORVANEID", "!!R505_DAT_OVRWRT_FINAL_CONF_BODY_NORVANEID", nullptr, nullptr},
};
// Gives null for a type outside the table, such as GENERIC. Callers then leave the description
// text as it is and report an empty login name.
static const Login* FindLogin(LoginType type)
{
    const auto* found = std::ranges::find(kLogins, type, &Login::type);
    return found == std::end(kLogins) ? nullptr : found;
}

static bool IsOtherPlayer() { return SpindleStartUpScene::Instance()->IsCheckIDGameCenter; }

void UIChooseUserDataPopup::ShowConfirmPopup(const Value& userData, LoginType type)
{
    // The keys must match those that PushRoutine reads back from the info.
    UIManager::Instance()->QueuePush("frontEnd_Choose_User_Data_Popup", New<ScreenInfo>(ScreenInfo{{"userData", userData}, {"loginType", type}}), true);
}

Routine UIChooseUserDataPopup::PushRoutine(Ptr<ScreenInfo> info)
{
    static bool isFirst = true;
    // The order of the conditions matters: isFirst is used up only once the install key exists, so
    // the flow order is recorded at most once per run of the program.
    if (Preferences::Has("IS_NOT_NEW_INSTALL") && std::exchange(isFirst, false)) Preferences::SetInt("RECOVERY_FLOW_ORDER", SpindleStartUpScene::Track_Flow_Order);
    m_userData = info->TryGet<Value>("userData");
    m_type = info->TryGet<LoginType>("loginType");
    m_isNew = info->TryGet<bool>("isNew");
    // Reset before ShowChoice, which may set it again by going straight to the final question.
    m_isOnlyStep = false;
    ShowChoice();
    co_await UIScreen::PushRoutine(info);
}

void UIChooseUserDataPopup::ShowChoice()
{
    m_isFinal = false;
    // The final question hides the card that is not kept, so coming back from it has to show both
    // again.
    for (const Ref<R41_PlayerData>& card : {deviceData, serverData})
        if (card) card->GetObject().SetActive(true);
    if (deviceData) deviceData->PopulatePlayerData(true, Value(), m_type);
    if (serverData) serverData->PopulatePlayerData(false, m_userData, m_type);
    if (popupTitle) popupTitle->SetText(ZQXLocalization::Get("!!R411_DAT_OVRWRT_CONF_WARN_HEADER"));
    const bool isPastBeginning = NewbieModularFTUEController::IsModularFTUECompleted();
    if (const Login* login = FindLogin(m_type); login && logginDesc)
        logginDesc->SetText(ZQXLocalization::Get(login->otherPlayer && IsOtherPlayer() && isPastBeginning ? login->otherPlayer : login->choice));
    // Coming back from the final question keeps the card that was picked before.
    Select(m_keepsDevice);

    // Where one of the games has hardly begun, there is nothing to choose.
    if (!isPastBeginning && !IsOtherPlayer()) {
        // The device's game has not passed the tutorial, so the account's game is preselected and
        // only the final question is put.
        Select(false);
        ShowFinalQuestion(true);
    } else if (IsOtherPlayer() && m_isNew) {
        // Here the other player's side is the new one, so the device's game is preselected
        // instead.
        Select(true);
        ShowFinalQuestion(true);
    } else {
        ReportShown(kChoice);
    }
}

void UIChooseUserDataPopup::Select(bool device)
{
    m_keepsDevice = device;
    if (deviceData) deviceData->OnSelected(device);
    if (serverData) serverData->OnSelected(!device);
}

void UIChooseUserDataPopup::ShowFinalQuestion(bool isOnlyStep)
{
    // Set before ReportShown and the button handlers depend on it: from here on a confirmation is
    // binding, and taps are reported under kFinal.
    m_isFinal = true;
    m_isOnlyStep = isOnlyStep;
    if (const Login* login = FindLogin(m_type); login && logginDesc)
        logginDesc->SetText(ZQXLocalization::Get(
            login->otherNewPlayer && IsOtherPlayer() && !NewbieModularFTUEController::IsModularFTUECompleted() ? login->otherNewPlayer : login->last));
    if (deviceData) deviceData->GetObject().SetActive(m_keepsDevice);
    if (serverData) serverData->GetObject().SetActive(!m_keepsDevice);
    ReportShown(kFinal);
}

void UIChooseUserDataPopup::OnConfirmSelectUserData()
{
    const Login* login = FindLogin(m_type);
    // Reported before the step changes, so the tap counts for the question that the player was
    // looking at.
    ReportTap(m_isFinal ? kFinal : kChoice, "ok_button", login ? login->name : "");
    // The first confirmation only leads to the second question, passing false so that leaving it
    // returns to the choice.
    if (!m_isFinal) return ShowFinalQuestion(false);
    Close();
    if (const Ref<LinkedAccount> account = LinkedAccount::Find(m_type)) account->OnConfirmRemapOrRestoreUserData(m_keepsDevice);
}

void UIChooseUserDataPopup::OnclickClose() { Leave("close_button"); }
void UIChooseUserDataPopup::OnClickCancel() { Leave("cancel_button"); }
void UIChooseUserDataPopup::Leave(const char* button)
{
    const Login* login = FindLogin(m_type);
    ReportTap(m_isFinal ? kFinal : kChoice, button, login ? login->name : "");
    // Leaving the second question goes one step back, but if it was the only one there is no
    // choice to return to, and the login is cancelled.
    if (m_isFinal && !m_isOnlyStep) return ShowChoice();
    CancelLogin();
    Close();
}

void UIChooseUserDataPopup::CancelLogin()
{
    const Ref<LinkedAccount> account = LinkedAccount::Find(m_type);
    if (!account) return;
    // Other logins are simply signed out; the rest of the method deals with the device's game
    // services.
    if (!IsGameCenter(m_type)) return account->Logout();
    // For GPGS the id is emptied at either question, for GC only at the final one. Where another
    // player is signed in, the branches below delete or overwrite this value.
    if (m_type == LoginType::GPGS || m_isFinal) Preferences::SetText("GC_USER_ID_KEY", "");
    SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
    // Reads and clears the flag in one step. Without another player, cancelling amounts to keeping
    // the device's game, and no reload is requested here.
    if (!std::exchange(start.IsCheckIDGameCenter, false)) return account->OnConfirmRemapOrRestoreUserData(true);
    if (m_isNew) {
        // The stored ids of all these logins go, so the reload below does not find them.
        for (const char* key : {"lastUserName", "GC_USER_ID_KEY", "FB_USER_ID_KEY", "apple_sign_in_user_id", "norvane_sign_in_key"}) Preferences::Delete(key);
    } else {
        Preferences::SetText("GC_USER_ID_KEY", "GC");
    }
    start.ReloadGame();
}

// Who leaves the game without an answer has not linked anything.
void UIChooseUserDataPopup::OnAppPause(bool)
{
    if (m_type == LoginType::FACEBOOK) Preferences::SetText("FB_USER_ID_KEY", "");
    if (m_type == LoginType::NORVANEID) Preferences::Delete("norvane_sign_in_key");
}
void UIChooseUserDataPopup::OnAppQuit()
{
    // A game service login is left untouched on quitting. For the other types CancelLogin
    // therefore ends at Logout and never reaches the reload.
    if (IsGameCenter(m_type)) return;
    Preferences::SetText("FB_USER_ID_KEY", "");
    CancelLogin();
}
