#include "app/startup/CheckLoginManager_R49.h"

#include "app/startup/LKFacebookManager.h"
#include "app/startup/LoginAccountNotFound_R49.h"
#include "app/startup/NorvaneIDManager.h"
#include "app/startup/SignInReport.h"
#include "engine/ui/Text.h"
#include "ui/UIManager.h"

DESCRIBE(CheckLoginManager_R49)
{
    TEMPLATE("Prefabs/spindleStartUp_checkLogin_r49");
    FIELDS(ObjLoginNorvaneID, tosText)
    BUTTONS(OnFacebookLoginButtonClicked, OnNorvaneLoginButtonClicked, OnClickClose)
}
DESCRIBE(CheckLoginManager_R43)
{
    TEMPLATE("Prefabs/frontEnd_CheckLogin_r43");
    FIELDS(ObjLoginNorvaneID)
    BUTTONS(OnFacebookLoginButtonClicked, OnclickNorvaneIDLogin, OnClickClose)
}

static constexpr SignInScreen kScreen{"Pop_Login", "PopupLogin", "returning_player_login"};

Routine CheckLoginManager_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    if (const auto notFound = UIManager::Instance()->GetScreen<LoginAccountNotFound_R49>()) UIManager::Instance()->DestroyScreenImmediate(notFound);
    if (info) ReportShown(kScreen, PreviousScreen(*info));
    if (tosText) ShowTerms(*tosText);
    if (ObjLoginNorvaneID) ObjLoginNorvaneID->SetActive(NorvaneIDManager::IsEnable());
    co_await UIScreen::PushRoutine(info);
}
void CheckLoginManager_R49::OnFacebookLoginButtonClicked()
{
    LKFacebookManager::Instance()->Link();
    ReportTap(kScreen, "facebook_connect_button");
}
void CheckLoginManager_R49::OnNorvaneLoginButtonClicked()
{
    NorvaneIDManager::Instance()->Link();
    ReportTap(kScreen, "norvane_connect_button");
}
void CheckLoginManager_R49::OnClickClose()
{
    ReportTap(kScreen, "close_button");
    Close();
}

Routine CheckLoginManager_R43::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info) m_userId = info->TryGet<std::string>("userId");
    if (ObjLoginNorvaneID) ObjLoginNorvaneID->SetActive(NorvaneIDManager::IsEnable());
    co_await UIScreen::PushRoutine(info);
}
void CheckLoginManager_R43::OnFacebookLoginButtonClicked()
{
    LKFacebookManager::Instance()->userId = m_userId;
    LKFacebookManager::Instance()->Link();
}
void CheckLoginManager_R43::OnclickNorvaneIDLogin()
{
    NorvaneIDManager::Instance()->userId = m_userId;
    NorvaneIDManager::Instance()->Link();
}
