#include "app/signin/CheckLoginManager_R49.h"

#include "app/signin/LKFacebookManager.h"
#include "app/signin/LoginAccountNotFound_R49.h"
#include "app/signin/NorvaneIDManager.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"

DESCRIBE(CheckLoginManager_R49)
{
    TEMPLATE("Prefabs/spindleStartUp_checkLogin_r49");
    FIELDS(ObjLoginApple, ObjLoginNorvaneID, txtContent, tosText)
    BUTTONS(OnFacebookLoginButtonClicked, OnNorvaneLoginButtonClicked, OnclickAppleLogin, OnClickClose)
}

// Before its first frame the label still holds the key.
std::string CheckLoginManager_R49::GetShownText() const { return txtContent ? ZQXLocalization::Get(txtContent->GetText()) : ""; }

Routine CheckLoginManager_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    DestroyScreen(ClassOf<LoginAccountNotFound_R49>());
    ReportLoad(info);
    ShowTerms(tosText);
    if (ObjLoginNorvaneID) ObjLoginNorvaneID->SetActive(NorvaneIDManager::IsEnable());
    co_await UIScreen::PushRoutine(info);
}

void CheckLoginManager_R49::OnFacebookLoginButtonClicked()
{
    LKFacebookManager::Instance()->Link();
    ReportTap("facebook_connect_button");
}

void CheckLoginManager_R49::OnNorvaneLoginButtonClicked()
{
    NorvaneIDManager::Instance()->Link();
    ReportTap("norvane_connect_button");
}

void CheckLoginManager_R49::OnClickClose()
{
    ReportTap("close_button");
    Close();
}
