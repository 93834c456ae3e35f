#include "app/startup/CheckNewPlayerManager_R49.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/startup/SignInReport.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Text.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/UIManager.h"

DESCRIBE(CheckNewPlayerManager_R49)
{
    TEMPLATE("Prefabs/spindleStartUp_checkNewPlayer_r49");
    FIELDS(tosText)
    BUTTONS(OnclickNewPlayer, OnclickOptionLogin, OnClickClose)
}

static constexpr SignInScreen kScreen{"Pop_NewPlayer", "PopupCheckNewPlayer", "initial_login"};

Routine CheckNewPlayerManager_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    m_isNewPlayer = info && info->TryGet<bool>("isNewPlayer");
    if (info) ReportShown(kScreen, PreviousScreen(*info));
    if (tosText) ShowTerms(*tosText);
    co_await UIScreen::PushRoutine(info);
}

void BeginAsNewPlayer(bool isNewPlayer, bool reportsUI)
{
    SpindleStartUpScene& start = *SpindleStartUpScene::Instance();
    Preferences::SetText("isClickNewPlayer", "true"); // later starts don't ask again
    start.IsLoginNewFlow = false;
    start.InitBattleConnection();
    if (NewbieModularFTUEController::HasInstance()) NewbieModularFTUEController::Instance()->Populate(reportsUI);
    if (isNewPlayer && LKAnalyticsManager::HasInstance()) LKAnalyticsManager::Instance()->TrackStartingQuantities();
}

void CheckNewPlayerManager_R49::OnclickNewPlayer()
{
    if (std::exchange(m_clickedNewPlayer, true)) return;
    ReportTap(kScreen, "new_player_button");
    BeginAsNewPlayer(m_isNewPlayer, true);
    Close();
}

void CheckNewPlayerManager_R49::OnclickOptionLogin()
{
    SpindleStartUpScene::Instance()->IsLoginNewFlow = true;
    UIManager::Instance()->QueuePush("spindleStartUp_checkLogin_r49",
        New<ScreenInfo>(ScreenInfo{{"previous_screen_id", "Pop_NewPlayer"}, {"previous_screen_name", "PopupCheckNewPlayer"}, {"previous_screen_category", "game_load"}}));
    ReportTap(kScreen, "returning_laurel_button");
}
