#include "app/signin/CheckLoginManager_R43.h"

#include "app/signin/LKFacebookManager.h"
#include "app/signin/NorvaneIDManager.h"
#include "app/startup/SpindleStartUpScene.h"

DESCRIBE(CheckLoginManager_R43)
{
    TEMPLATE("Prefabs/frontEnd_CheckLogin_r43");
    FIELDS(ObjLoginApple, ObjLoginNorvaneID)
    BUTTONS(OnFacebookLoginButtonClicked, OnclickNorvaneIDLogin, OnclickAppleLogin, OnClickClose)
}

Routine CheckLoginManager_R43::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info) m_userId = info->TryGet<std::string>("userId");
    // The switch stands in the tables, which may still be on their way. The account may have no other link, so the button is offered.
    if (ObjLoginNorvaneID) ObjLoginNorvaneID->SetActive(!SpindleStartUpScene::IsBlueprintsLoaded() || NorvaneIDManager::IsEnable());
    co_await UIScreen::PushRoutine(info);
}

void CheckLoginManager_R43::OnFacebookLoginButtonClicked() { SignIn(*LKFacebookManager::Instance()); }
void CheckLoginManager_R43::OnclickNorvaneIDLogin() { SignIn(*NorvaneIDManager::Instance()); }

void CheckLoginManager_R43::SignIn(LinkedAccount& account)
{
    account.userId = m_userId;
    account.Link();
}
