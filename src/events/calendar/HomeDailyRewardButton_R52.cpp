#include "events/calendar/HomeDailyRewardButton_R52.h"

#include "app/home/HomeScreenEventHub.h"
#include "app/home/MiniTimer.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SceneFlowManager.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "events/calendar/CalendarRequests.h"
#include "events/league/DailyClaimRewardPopupManager_R52.h"
#include "net/SpindleNetworkManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

DESCRIBE(HomeDailyRewardButton_R52)
{
    FIELDS(button, claimableTag, TxtClaim, buttonImage, timer)
    OPTIONAL_FIELDS(claimableEffect, claimableSprite, normalSprite)
    BUTTONS(OnClickDailyRewardButton)
}

static Routine OpenDailyClaim(DeepLink)
{
    co_await Jump::ToHome();
    if (const Ref<HomeDailyRewardButton_R52> button = FindFirst<HomeDailyRewardButton_R52>()) button->OnClickDailyRewardButton();
}
static const DeepLinkTarget s_link("autoclaim", &OpenDailyClaim, SceneFlowManager::ReturnLocation::AutoClaim);

void HomeDailyRewardButton_R52::Refresh()
{
    if (const Ref<HomeDailyRewardButton_R52> button = FindFirst<HomeDailyRewardButton_R52>()) button->UpdateDailyRewardState();
}

void HomeDailyRewardButton_R52::OnCreated()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeDailyRewardButton_R52::OnShowHomeScreen));
}
void HomeDailyRewardButton_R52::OnFirstFrame()
{
    timer->onTimerFinish = Bind(this, &HomeDailyRewardButton_R52::UpdateDailyRewardState);
    UpdateDailyRewardState();
}
void HomeDailyRewardButton_R52::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_HOME_SCREEN, Bind(this, &HomeDailyRewardButton_R52::OnShowHomeScreen));
}

void HomeDailyRewardButton_R52::OnShowHomeScreen(const Any& shown)
{
    if (shown.Get<bool>()) return UpdateDailyRewardState();
    Switch(claimableTag, false);
    Switch(claimableEffect, false);
}

// ---- Looks

void HomeDailyRewardButton_R52::UpdateDailyRewardState()
{
    constexpr int kFromLeague = 2;
    Write(TxtClaim, ZQXLocalization::Get("!!R52_READY_BUTTON"));
    if (PlayerInfoScript::League().CurrentLeagueLevel() < kFromLeague) DisableDailyRewardButton();
    else EnableDailyReward();
}

void HomeDailyRewardButton_R52::DisableDailyRewardButton()
{
    timer->StopCountDown();
    Switch(button, false);
}

void HomeDailyRewardButton_R52::EnableDailyReward()
{
    isClaimable = PlayerInfoScript::State().HasClaimableRewards();
    Switch(button, true);
    const bool isReady = isClaimable || Preferences::GetInt(DailyClaim::kPending) == 1;
    Switch(claimableTag, isReady);
    Switch(claimableEffect, isReady);
    Switch(timer, !isReady);
    if (const Ptr<Sprite>& look = isReady ? claimableSprite : normalSprite) buttonImage->SetSprite(look);
    if (isReady) timer->StopCountDown();
    else timer->StartCountDown(DailyClaim::SecondsToNext());
}

// ---- The press

static bool IsPressExpected()
{
    const Ref<TutorialController>& tutorial = TutorialController::Instance();
    return !PlayerInfoScript::State().ActiveTutorialState ||
           (tutorial && (tutorial->IsBlockActive("NewPlayerDailyMissionR42") || tutorial->IsBlockActive("Reactivation")));
}

void HomeDailyRewardButton_R52::OnClickDailyRewardButton()
{
    if (!IsPressExpected()) return;
    if (!SpindleNetworkManager::IsOnline()) {
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"),
            ZQXLocalization::Get("!!WARNING_CONNECTIONERROR_DESC"), Bind(this, &HomeDailyRewardButton_R52::OnClickDailyRewardButton));
        return;
    }
    isClaimable = PlayerInfoScript::State().HasClaimableRewards();
    if (!isClaimable && Preferences::GetInt(DailyClaim::kPending) == 1) {
        Toast("!!R52_TOAST_RECLAIM_DAILY_REWARD");
        Multiplayer::GetAutoClaimReward()->Execute();
        return;
    }
    if (isClaimable) {
        Preferences::SetInt(DailyClaim::kPending, 1);
        TFUtils::SavePlayerPrefs();
    }
    UIManager::Instance()->QueuePush(
        DailyClaimRewardPopupManager_R52::kShortName, New<ScreenInfo>(ScreenInfo{{"hasClaimableRewards", isClaimable}}));
}
