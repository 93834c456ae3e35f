#include "app/startup/LoginAccountNotFound_R49.h"

#include "app/startup/CheckLoginManager_R49.h"
#include "app/startup/CheckNewPlayerManager_R49.h"
#include "app/startup/SignInReport.h"
#include "app/startup/SpindleStartUpScene.h"
#include "ui/UIManager.h"

DESCRIBE(LoginAccountNotFound_R49)
{
    TEMPLATE("Prefabs/spindleStartUp_checkAccount_r49");
    BUTTONS(OnClickNewPlayer, OnClickTryAgain, OnClickClose)
}

static constexpr SignInScreen kScreen{"Pop_AccNotFound", "PopupLoginAccountNotFound", "unsuccessful_login"};

template <class T>
static void CloseAtOnce()
{
    if (const auto screen = UIManager::Instance()->GetScreen<T>()) UIManager::Instance()->DestroyScreenImmediate(screen);
}

Routine LoginAccountNotFound_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    m_isNewPlayer = info && info->TryGet<bool>("isNewPlayer");
    CloseAtOnce<CheckLoginManager_R49>();
    ReportShown({"spindleStartUp_checkAccount_r49", kScreen.name, kScreen.category},
                {.previousScreenId = "Pop_Login", .previousScreenName = "PopupLogin", .previousScreenCategory = "login"});
    co_await UIScreen::PushRoutine(info);
}

void LoginAccountNotFound_R49::OnClickNewPlayer()
{
    CloseAtOnce<CheckNewPlayerManager_R49>();
    ReportTap(kScreen, "new_player_button");
    BeginAsNewPlayer(m_isNewPlayer, false);
    Close();
}

void LoginAccountNotFound_R49::OnClickTryAgain()
{
    SpindleStartUpScene::Instance()->IsLoginNewFlow = true;
    UIManager::Instance()->QueuePush("spindleStartUp_checkLogin_r49", New<ScreenInfo>(ScreenInfo{{"previous_screen_id", "Pop_AccNotFound"},
        {"previous_screen_name", "PopupLoginAccountNotFound"}, {"previous_screen_category", "game_load"}}));
    ReportTap(kScreen, "try_again_button");
}
