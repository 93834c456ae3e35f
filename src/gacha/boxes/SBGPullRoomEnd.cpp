// What follows the last card: what came on top, the summary, boosts and points, one after the other.

#include "engine/system/Clock.h"
#include "gacha/boxes/SBGEvents.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/SkipAnimationManager.h"

static constexpr float kBetweenScreens = 0.3f; // seconds
static constexpr double kLongestWait = 15;

void SBGPullRoomController::OnClickSkipAll()
{
    if (IsPullEnd) return;
    _clickedSkipAll = true;
    m_course.StopWithStarted();
    if (const Ref<SkipAnimationManager>& taps = SkipAnimationManager::Instance()) taps->DisableSkipAnimation();
    SBGPullEnd();
}

void SBGPullRoomController::SBGPullEnd()
{
    if (std::exchange(IsPullEnd, true)) return;
    EnableCameraAndCanvas(false);
    Switch(endGround, true);
    StartRoutine(CloseRoom());
}

// A push may be dropped.
Routine SBGPullRoomController::ShowScreen(std::string name, Ptr<ScreenInfo> info)
{
    UIManager& screens = *UIManager::Instance();
    screens.QueuePush(name, info);
    co_await Until([&screens] { return screens.IsIdle(); });
    co_await Until([this, &screens] { return screens.IsIdle() && screens.TopScreen() == this; });
}

Routine SBGPullRoomController::CloseRoom()
{
    SBGManager& boxes = *SBGManager::Instance();
    if (!m_pull.bonusRewards.empty())
        co_await ShowScreen("frontEnd_sbg_pull_bonus_reward", New<ScreenInfo>(ScreenInfo{{"rewards", m_pull.bonusRewards}}));
    if (m_pull.Count() > 1) {
        co_await Seconds(kBetweenScreens);
        const List<Ptr<RewardEntry>> rewards = SBGPullResult::SortSummaryRewarded(m_pull.rewardsEntries);
        const List<RewardItem> items = PlayerInfoScriptExtension::GetRewardItemsFromRewardEntries_R32(rewards);
        co_await ShowScreen(
            "frontEnd_grabbag_summary", New<ScreenInfo>(ScreenInfo{{"rewards", rewards}, {"IsInventory", 1}, {"rewardItems", items}}));
    }
    if (ShouldShowBoostSummary()) co_await ShowBoostSummary();

    // The box itself celebrates a new level.
    if (!m_pull.HasPoints() || isLevelUp || boxes.IsLevelMax(m_pull.lastestPoint - m_pull.pointEarned)) {
        boxes.avoidUpdateWhenPulling = false;
    } else {
        co_await Seconds(kBetweenScreens);
        co_await ShowScreen("frontEnd_sbg_pointearning_popup",
            New<ScreenInfo>(ScreenInfo{{"pointEarned", m_pull.pointEarned}, {"lastestPoint", m_pull.lastestPoint}}));
    }
    boxes.isInPullSequence = false;
    CloseScreen();
}

// The answer shows the boosts, or says that there are none.
Routine SBGPullRoomController::ShowBoostSummary()
{
    using Purpose = SBGDetailsPurpose;
    Purpose::_gettingBoostSummaryInPullAnimation = true;
    Purpose::_gotEmptyBoost = false;
    const UnsentRequest request = Multiplayer::SBGGetBoxDetails(SBGManager::Instance()->selectedSBGEventID);
    request->IfLost([](bool) {
        Purpose::_gettingBoostSummaryInPullAnimation = false;
        Purpose::_gotEmptyBoost = true;
    });
    Multiplayer::ExecuteWithBlocking(request);
    UIManager& screens = *UIManager::Instance();
    const double end = Clock::Real() + kLongestWait;
    co_await Until([&] { return Purpose::_gotEmptyBoost || screens.TopScreen() != this || Clock::Real() > end; });
    co_await Until([&] { return Purpose::_gotEmptyBoost || (screens.IsIdle() && screens.TopScreen() == this); });
    Purpose::_gotEmptyBoost = false;
}
